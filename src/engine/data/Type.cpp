#include "engine/data/Type.h"

#include <algorithm>
#include <boost/core/demangle.hpp>
#include <map>
#include <stdexcept>
#include <typeindex>
#include <unordered_map>

namespace engine {
namespace {

struct Registry {
    std::map<std::string_view, const Type*> ByName;
    std::unordered_map<std::type_index, const Type*> ById;
};

Registry& TheRegistry() {
    static Registry registry;
    return registry;
}

template <class Member>
const Member* FindNamed(const std::vector<Member>& members, std::string_view name) {
    const auto found = std::ranges::find_if(members, [name](const Member& member) { return member.Name == name; });
    return found == members.end() ? nullptr : &*found;
}

}  // namespace

const Field* Type::FindField(std::string_view name) const {
    return FindNamed(Fields, name);
}

const Method* Type::FindMethod(std::string_view name) const {
    return FindNamed(Methods, name);
}

const Enumerator* Type::FindEnumerator(std::string_view name) const {
    return FindNamed(Enumerators, name);
}

const Enumerator* Type::FindEnumerator(std::int64_t value) const {
    const auto found = std::ranges::find(Enumerators, value, &Enumerator::Value);
    return found == Enumerators.end() ? nullptr : &*found;
}

bool Type::DerivesFrom(const Type& base) const {
    return std::ranges::any_of(Bases, [&base](TypeGetter own) { return &own() == &base || own().DerivesFrom(base); });
}

std::string SimpleNameOf(const std::type_info& id) {
    std::string name = boost::core::demangle(id.name());
    name.resize(std::min(name.size(), name.find('<')));
    return name.substr(name.rfind(':') + 1);
}

const Type* Classes::Find(std::string_view name) {
    const auto found = TheRegistry().ByName.find(name);
    return found == TheRegistry().ByName.end() ? nullptr : found->second;
}

const Type* Classes::Find(const std::type_info& id) {
    const auto found = TheRegistry().ById.find(id);
    return found == TheRegistry().ById.end() ? nullptr : found->second;
}

std::vector<const Type*> Classes::DerivedFrom(const Type& base) {
    std::vector<const Type*> derived;
    for (const auto& [name, type] : TheRegistry().ByName)
        if (type->DerivesFrom(base)) derived.push_back(type);
    return derived;
}

bool Classes::Register(const Type& type) {
    if (!TheRegistry().ByName.emplace(type.Name, &type).second)
        throw std::logic_error("Two classes are registered as " + type.Name);
    TheRegistry().ById.emplace(*type.Id, &type);
    return true;
}

}  // namespace engine
