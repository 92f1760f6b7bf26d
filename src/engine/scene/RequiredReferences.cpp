#include "engine/scene/RequiredReferences.h"

#include <fmt/format.h>

#include "engine/data/Bundle.h"
#include "engine/data/ContentError.h"
#include "engine/scene/Component.h"

namespace engine {
namespace {

class EmptyReferences {
public:
    std::vector<std::string> Mistakes;

    explicit EmptyReferences(const std::string& file) : file(file) {}

    void Search(const GameObject& object) {
        for (const auto& each : object.Components()) {
            component = each.get();
            // A mod's template may use one to which the game has added classes of its own, which it fills in itself.
            if (const Type* type = component->Class(); type && Bundle::Current().MayHave(*type))
                Search(*type, dynamic_cast<const void*>(component));
        }
        for (const GameObject* child : object.Children()) Search(*child);
    }

private:
    static bool CanHoldReferences(const Type& type) {
        if (type.MayBeEmpty) return false;
        if (type.Element) return CanHoldReferences(type.Element());
        return type.Is == Type::Kind::Reference || type.Is == Type::Kind::Record;
    }

    void Search(const Type& type, const void* value) {
        if (!CanHoldReferences(type)) return;
        if (type.Is == Type::Kind::Reference) {
            if (!type.GetTarget(value)) Note("it must name a " + type.Name);
        } else if (type.Is == Type::Kind::Record) {
            for (const Field& field : type.Fields)
                SearchAt(field.Name, field.Type(), field.In(const_cast<void*>(value)));
        } else {
            int count = 0;
            type.ForEach(value,
                         [&](auto, const void* item) { SearchAt(fmt::format("[{}]", count++), type.Element(), item); });
            if (count == 0 && type.Is == Type::Kind::List && type.Element().Is == Type::Kind::Reference &&
                !type.Element().MayBeEmpty)
                Note("it must name at least one " + type.Element().Name);
        }
    }

    void SearchAt(std::string step, const Type& type, const void* value) {
        fields.push_back(std::move(step));
        Search(type, value);
        fields.pop_back();
    }

    void Note(const std::string& problem) {
        Mistakes.push_back(fmt::format("{}: {}: {}: {}: {}", file, component->Owner().Path(), component->Class()->Name,
                                       fmt::join(fields, ": "), problem));
    }

    const std::string& file;
    const Component* component = nullptr;
    std::vector<std::string> fields;
};

}  // namespace

void RequireReferences(const GameObject& root, const std::string& file) {
    EmptyReferences empty(file);
    empty.Search(root);
    if (!empty.Mistakes.empty()) throw ContentError(fmt::format("{}", fmt::join(empty.Mistakes, "\n")));
}

}  // namespace engine
