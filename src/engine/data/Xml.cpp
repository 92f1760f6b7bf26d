#include "engine/data/Xml.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <pugixml.hpp>

#include "engine/data/ContentError.h"

namespace engine {
namespace {

using describing::As;
using Kind = Type::Kind;
using Node = pugi::xml_node;

/// The name of an element that stands for a value by itself: as the root, in a list or in a dictionary.
std::string ElementName(const Type& type) {
    switch (type.Is) {
        case Kind::Bool: return "boolean";
        case Kind::Integer: return *type.Id == typeid(std::int64_t) ? "long" : "int";
        case Kind::Float: return "float";
        case Kind::Double: return "double";
        case Kind::Text: return "string";
        case Kind::Map: return "dictionary";
        case Kind::Optional: return ElementName(type.Element());
        case Kind::List: {
            std::string item = ElementName(type.Element());
            item[0] = static_cast<char>(std::toupper(item[0]));
            return "ArrayOf" + item;
        }
        default: return type.Name;
    }
}

[[noreturn]] void ThrowFormless(const Type& type) {
    throw std::logic_error("A " + type.Name + " has no XML form");
}

// Writing

void Write(Node node, const Type& type, const void* value);

const void* ContentOf(const Type& optional, const void* value) {
    const void* content = nullptr;
    optional.ForEach(value, [&content](const void*, const void* element) { content = element; });
    return content;
}

template <class Real>
std::string RealText(Real value) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value < 0 ? "-INF" : "INF";
    std::string text = fmt::format("{}", value);
    std::ranges::replace(text, 'e', 'E');
    return text;
}

std::string EnumText(const Type& type, const void* value) {
    const Enumerator* named = type.FindEnumerator(type.GetNumber(value));
    if (!named) throw ContentError(fmt::format("{} has no value {}", type.Name, type.GetNumber(value)));
    return named->Name;
}

void SetText(Node node, const std::string& text) {
    if (!text.empty()) node.text().set(text.c_str());
}

/// Writes a value as a document of its own would have it: so stand the root, and a dictionary's keys and values.
void WriteWhole(Node parent, const Type& type, const void* value) {
    Node node = parent.append_child(ElementName(type).c_str());
    if (type.Is == Kind::Record || type.Is == Kind::List || type.Is == Kind::Optional) {
        node.append_attribute("xmlns:xsd") = "http://www.w3.org/2001/XMLSchema";
        node.append_attribute("xmlns:xsi") = "http://www.w3.org/2001/XMLSchema-instance";
    }
    Write(node, type, value);
}

void WriteRecord(Node node, const Type& type, const void* record) {
    for (const Field& field : type.Fields) {
        const Type& fieldType = field.Type();
        const void* value = field.In(const_cast<void*>(record));
        if (fieldType.Is != Kind::Optional || ContentOf(fieldType, value))
            Write(node.append_child(field.Name), fieldType, value);
    }
}

void WriteList(Node node, const Type& type, const void* list) {
    const std::string name = ElementName(type.Element());
    type.ForEach(list, [&](auto, const void* item) { Write(node.append_child(name.c_str()), type.Element(), item); });
}

void WriteMap(Node node, const Type& type, const void* map) {
    type.ForEach(map, [&](const void* key, const void* element) {
        Node item = node.append_child("item");
        WriteWhole(item.append_child("key"), type.Key(), key);
        WriteWhole(item.append_child("value"), type.Element(), element);
    });
}

void Write(Node node, const Type& type, const void* value) {
    switch (type.Is) {
        case Kind::Bool: node.text().set(As<bool>(value)); break;
        case Kind::Integer: SetText(node, std::to_string(type.GetNumber(value))); break;
        case Kind::Float: SetText(node, RealText(As<float>(value))); break;
        case Kind::Double: SetText(node, RealText(As<double>(value))); break;
        case Kind::Text: SetText(node, As<std::string>(value)); break;
        case Kind::Enum: SetText(node, EnumText(type, value)); break;
        case Kind::Record: WriteRecord(node, type, value); break;
        case Kind::List: WriteList(node, type, value); break;
        case Kind::Map: WriteMap(node, type, value); break;
        case Kind::Optional:
            if (const void* content = ContentOf(type, value))
                Write(node, type.Element(), content);
            else
                node.append_attribute("xsi:nil") = true;
            break;
        case Kind::Reference:
        case Kind::Custom: ThrowFormless(type);
    }
}

struct TextWriter : pugi::xml_writer {
    std::string Text;

    void write(const void* data, std::size_t size) override { Text.append(static_cast<const char*>(data), size); }
};

// Reading

void Read(Node node, const Type& type, void* value);

[[noreturn]] void Fail(Node node, const std::string& problem) {
    throw ContentError(node.path(), problem);
}

[[noreturn]] void Expected(const std::string& wanted, Node node) {
    Fail(node, fmt::format("expected {}, found \"{:.40}\"", wanted, node.child_value()));
}

bool IsNil(Node node) {
    return std::ranges::any_of(node.attributes(), [](pugi::xml_attribute attribute) {
        return std::string_view(attribute.name()).ends_with(":nil") && attribute.as_bool();
    });
}

/// The node, or the first of its later siblings, that is an element.
Node ElementFrom(Node node) {
    while (node && node.type() != pugi::node_element) node = node.next_sibling();
    return node;
}

/// The element at or after `from`, which must have this name.
Node Require(const std::string& name, Node from, Node parent) {
    const Node found = ElementFrom(from);
    if (name != found.name()) Fail(found ? found : parent, "expected <" + name + ">");
    return found;
}

std::string_view Word(Node node) {
    constexpr const char* BLANKS = " \t\r\n";
    std::string_view text = node.child_value();
    text.remove_prefix(std::min(text.find_first_not_of(BLANKS), text.size()));
    return text.substr(0, text.find_last_not_of(BLANKS) + 1);
}

template <class Number>
Number ReadNumber(Node node, const char* wanted) {
    std::string_view text = Word(node);
    if (text.starts_with('+')) text.remove_prefix(1);
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) Expected(wanted, node);
    return number;
}

bool ReadBool(Node node) {
    const std::string_view text = Word(node);
    if (text != "true" && text != "1" && text != "false" && text != "0") Expected("true or false", node);
    return text == "true" || text == "1";
}

void ReadEnum(Node node, const Type& type, void* value) {
    const Enumerator* named = type.FindEnumerator(Word(node));
    if (!named) Expected("a value of " + type.Name, node);
    type.SetNumber(value, named->Value);
}

void ReadRecord(Node node, const Type& type, void* record) {
    for (const Node child : node.children())
        if (const Field* field = type.FindField(child.name())) Read(child, field->Type(), field->In(record));
}

void ReadList(Node node, const Type& type, void* list) {
    type.Clear(list);
    const std::string name = ElementName(type.Element());
    for (const Node child : node.children(name.c_str()))
        type.Add(list, [&](void*, void* item) { Read(child, type.Element(), item); });
}

void ReadWhole(Node parent, const Type& type, void* value) {
    Read(Require(ElementName(type), parent.first_child(), parent), type, value);
}

void ReadMap(Node node, const Type& type, void* map) {
    type.Clear(map);
    for (Node item = ElementFrom(node.first_child()); item; item = ElementFrom(item.next_sibling())) {
        const Node keyNode = Require("key", Require("item", item, node).first_child(), item);
        const Node valueNode = Require("value", keyNode.next_sibling(), item);
        const auto fill = [&](void* key, void* element) {
            ReadWhole(keyNode, type.Key(), key);
            ReadWhole(valueNode, type.Element(), element);
        };
        if (!type.Add(map, fill)) Fail(keyNode, "this key stands twice");
    }
}

void Read(Node node, const Type& type, void* value) {
    if (type.Is == Kind::Optional) type.Clear(value);
    if (IsNil(node)) return;
    switch (type.Is) {
        case Kind::Bool: As<bool>(value) = ReadBool(node); break;
        case Kind::Integer:
            if (!type.SetNumber(value, ReadNumber<std::int64_t>(node, "a whole number")))
                Expected("a smaller number", node);
            break;
        case Kind::Float: As<float>(value) = ReadNumber<float>(node, "a number"); break;
        case Kind::Double: As<double>(value) = ReadNumber<double>(node, "a number"); break;
        case Kind::Text: As<std::string>(value) = node.child_value(); break;
        case Kind::Enum: ReadEnum(node, type, value); break;
        case Kind::Record: ReadRecord(node, type, value); break;
        case Kind::List: ReadList(node, type, value); break;
        case Kind::Map: ReadMap(node, type, value); break;
        case Kind::Optional: type.Add(value, [&](void*, void* content) { Read(node, type.Element(), content); }); break;
        case Kind::Reference:
        case Kind::Custom: ThrowFormless(type);
    }
}

}  // namespace

std::string WriteXmlText(const Type& type, const void* value) {
    pugi::xml_document document;
    Node declaration = document.append_child(pugi::node_declaration);
    declaration.append_attribute("version") = "1.0";
    declaration.append_attribute("encoding") = "utf-8";
    WriteWhole(document, type, value);

    TextWriter writer;
    document.save(writer, "  ", pugi::format_indent | pugi::format_write_bom, pugi::encoding_utf8);
    writer.Text.pop_back();  // no line break follows the root
    return std::move(writer.Text);
}

void ReadXmlText(std::string_view text, const Type& type, void* value) {
    pugi::xml_document document;
    const auto parsed =
        document.load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
    if (!parsed) {
        const auto line = 1 + std::ranges::count(text.substr(0, static_cast<std::size_t>(parsed.offset)), '\n');
        throw ContentError(fmt::format("line {}", line), parsed.description());
    }
    if (IsNil(document.document_element())) Fail(document.document_element(), "the document holds nothing");
    ReadWhole(document, type, value);
}

}  // namespace engine
