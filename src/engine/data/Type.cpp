#include "engine/data/Type.h"

#include <algorithm>
#include <boost/core/demangle.hpp>
#include <stdexcept>
#include <unordered_map>

#include "engine/data/Bundle.h"

namespace engine {
namespace {

struct KnownClass {
    const Type* Class;
    std::string Origin;
    Classes::Users Users;
};

/// Two mods may each have a class of one name, and only the addresses of their `type_info`s tell those apart.
std::unordered_map<const std::type_info*, KnownClass>& ClassesById() {
    static std::unordered_map<const std::type_info*, KnownClass> classes;
    return classes;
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
    return Bundle::Current().FindClass(name);
}

const Type* Classes::Find(const std::type_info& id) {
    const auto found = ClassesById().find(&id);
    return found == ClassesById().end() ? nullptr : found->second.Class;
}

std::string Classes::OriginOf(const Type& type) {
    const auto found = ClassesById().find(type.Id);
    return found == ClassesById().end() ? "" : found->second.Origin;
}

Classes::Users Classes::UsersOf(const Type& type) {
    const auto found = ClassesById().find(type.Id);
    return found == ClassesById().end() ? Users::Game : found->second.Users;
}

bool Classes::Register(const Type& type, Users users) {
    Bundle& bundle = Bundle::Current();
    ClassesById().emplace(type.Id, KnownClass{&type, bundle.Name, bundle.Parent() ? Users::All : users});
    if (bundle.AddClass(type)) return true;
    const std::string mistake = "Two classes are registered as " + type.Name;
    if (!bundle.Parent()) throw std::logic_error(mistake);
    bundle.Warnings.push_back(mistake);  // the library's other classes are still wanted
    return false;
}

}  // namespace engine
