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

const char* EnumText(const Type& type, const void* value) {
    const Enumerator* named = type.FindEnumerator(type.GetNumber(value));
    if (!named) throw ContentError(fmt::format("{} has no value {}", type.Name, type.GetNumber(value)));
    return named->Name;
}

/// Writes straight into the text: a tree of nodes would only cost time.
class Writer {
public:
    std::string Text = "\xEF\xBB\xBF<?xml version=\"1.0\" encoding=\"utf-8\"?>";

    /// Writes a value as a document of its own would have it: so stand the root, and a dictionary's keys and values.
    void WriteWhole(const Type& type, const void* value) {
        const bool mayHoldNil = type.Is == Kind::Record || type.Is == Kind::List || type.Is == Kind::Optional;
        Write(ElementName(type), type, value, mayHoldNil ? NAMESPACES : "");
    }

private:
    static constexpr std::string_view NAMESPACES =
        R"( xmlns:xsd="http://www.w3.org/2001/XMLSchema" xmlns:xsi="http://www.w3.org/2001/XMLSchema-instance")";

    void Write(std::string_view name, const Type& type, const void* value, std::string_view attributes = "") {
        if (type.Is != Kind::Optional)
            WriteElement(name, attributes, [&] { WriteContent(type, value); });
        else if (const void* content = ContentOf(type, value))
            Write(name, type.Element(), content, attributes);
        else
            WriteElement(name, std::string(attributes) + R"( xsi:nil="true")", [] {});
    }

    template <class Fill>
    void WriteElement(std::string_view name, std::string_view attributes, Fill fill) {
        BeginLine();
        Text.append("<").append(name).append(attributes).append(">");
        const std::size_t opened = Text.size();
        ++depth;
        fill();
        --depth;
        if (Text.size() == opened) {
            Text.insert(opened - 1, " /");
            return;
        }
        if (Text.back() == '>') BeginLine();  // it holds elements: a text has that sign escaped
        Text.append("</").append(name).append(">");
    }

    void BeginLine() { Text.append("\n").append(2 * depth, ' '); }

    void WriteContent(const Type& type, const void* value) {
        switch (type.Is) {
            case Kind::Bool: Text += As<bool>(value) ? "true" : "false"; break;
            case Kind::Integer: Text += std::to_string(type.GetNumber(value)); break;
            case Kind::Float: Text += RealText(As<float>(value)); break;
            case Kind::Double: Text += RealText(As<double>(value)); break;
            case Kind::Text: WriteEscaped(As<std::string>(value)); break;
            case Kind::Enum: Text += EnumText(type, value); break;
            case Kind::Record: WriteRecord(type, value); break;
            case Kind::List: WriteList(type, value); break;
            case Kind::Map: WriteMap(type, value); break;
            default: ThrowFormless(type);
        }
    }

    void WriteEscaped(std::string_view text) {
        for (const char letter : text) {
            switch (letter) {
                case '<': Text += "&lt;"; break;
                case '>': Text += "&gt;"; break;
                case '&': Text += "&amp;"; break;
                case '\r': Text += "&#xD;"; break;
                case '\0': break;  // XML has no way to write it
                default: Text += letter;
            }
        }
    }

    void WriteRecord(const Type& type, const void* record) {
        for (const Field& field : type.Fields) {
            const Type& fieldType = field.Type();
            const void* value = field.In(const_cast<void*>(record));
            if (fieldType.Is != Kind::Optional || ContentOf(fieldType, value)) Write(field.Name, fieldType, value);
        }
    }

    void WriteList(const Type& type, const void* list) {
        const std::string name = ElementName(type.Element());
        type.ForEach(list, [&](const void*, const void* item) { Write(name, type.Element(), item); });
    }

    void WriteMap(const Type& type, const void* map) {
        type.ForEach(map, [&](const void* key, const void* element) {
            WriteElement("item", "", [&] {
                WriteElement("key", "", [&] { WriteWhole(type.Key(), key); });
                WriteElement("value", "", [&] { WriteWhole(type.Element(), element); });
            });
        });
    }

    std::size_t depth = 0;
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
    for (auto attribute = node.first_attribute(); attribute; attribute = attribute.next_attribute())
        if (std::string_view(attribute.name()).ends_with(":nil")) return attribute.as_bool();
    return false;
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
    Writer writer;
    writer.Text.reserve(256 * 1024);  // memory costs time when it is first touched, and growing touches it twice
    writer.WriteWhole(type, value);
    return std::move(writer.Text);
}

void ReadXmlText(std::string_view text, const Type& type, void* value) {
    pugi::xml_document document;
    constexpr unsigned OPTIONS = pugi::parse_default | pugi::parse_ws_pcdata_single | pugi::parse_embed_pcdata;
    const auto parsed = document.load_buffer(text.data(), text.size(), OPTIONS);
    if (!parsed) {
        const auto line = 1 + std::ranges::count(text.substr(0, static_cast<std::size_t>(parsed.offset)), '\n');
        throw ContentError(fmt::format("line {}", line), parsed.description());
    }
    if (IsNil(document.document_element())) Fail(document.document_element(), "the document holds nothing");
    ReadWhole(document, type, value);
}

}  // namespace engine
