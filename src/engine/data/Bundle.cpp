#include "engine/data/Bundle.h"

#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/data/ContentError.h"
#include "engine/data/Resources.h"

namespace engine {
namespace {

constexpr int DEEPEST_SCOPE = 64;
constexpr std::size_t MOST_MEGABYTES = 1024;
/// Many times what the game itself has, with all its languages.
constexpr std::size_t MOST_JSON_VALUES = 500'000;

Bundle* currentBundle = nullptr;
int scopeDepth = 0;

std::size_t ValuesIn(const Json& json) {
    std::size_t count = 1;
    if (json.is_structured())
        for (const Json& part : json) count += ValuesIn(part);
    return count;
}

}  // namespace

Bundle::Scope::Scope(Bundle& bundle) : before(currentBundle) {
    if (scopeDepth == DEEPEST_SCOPE)
        throw ContentError(fmt::format("more than {} files name each other in a chain", DEEPEST_SCOPE));
    ++scopeDepth;
    currentBundle = &bundle;
}

Bundle::Scope::~Scope() {
    --scopeDepth;
    currentBundle = before;
}

Bundle& Bundle::Game() {
    static Bundle& game = *new Bundle;  // never destroyed: other statics hold what was read from it
    return game;
}

Bundle& Bundle::Current() {
    return currentBundle ? *currentBundle : Game();
}

Bundle::Bundle(Files contents, Bundle& parent, std::string name) : Name(std::move(name)), parent(&parent) {
    std::size_t size = 0;
    for (const auto& [name, bytes] : contents) size += bytes.size();
    Charge(size);
    for (auto& [name, bytes] : contents) files[name] = std::make_shared<std::string>(std::move(bytes));
}

Bundle& Bundle::HolderOf(const std::string& file) {
    return !parent || Has(file) ? *this : parent->HolderOf(file);
}

bool Bundle::Has(const std::string& file) const {
    return parent ? files.contains(file) : Resources::Find(file).has_value();
}

std::string Bundle::Read(const std::string& file) const {
    return parent ? *Share(file) : Resources::Read(file);
}

std::shared_ptr<const std::string> Bundle::Share(const std::string& file) const {
    if (!parent) return std::make_shared<std::string>(Resources::Read(file));
    if (!Has(file)) throw ContentError(file, "there is no such file");
    if (!files.at(file)) throw ContentError(file, "its bundle has been released");
    return files.at(file);
}

std::string Bundle::ReadJsonText(const std::string& file) {
    std::string text = Read(file);
    // Each value follows one of these, but for the first.
    CountValues(std::ranges::count_if(text, [](char sign) { return sign == ',' || sign == '[' || sign == '{'; }));
    return text;
}

void Bundle::CountValues(const Json& document) {
    if (parent) CountValues(ValuesIn(document));
}

void Bundle::CountValues(std::size_t count) {
    if (!parent) return;
    if (parent->parent) return parent->CountValues(count);
    if (values + count > MOST_JSON_VALUES)
        throw ContentError(fmt::format("with the other files it lists more than {} values", MOST_JSON_VALUES));
    values += count;
}

void Bundle::ReleaseFiles() {
    for (auto& [name, bytes] : files) bytes = nullptr;
}

std::vector<std::string> Bundle::List(const std::string& folder, const std::string& ending) const {
    if (!parent) return Resources::List(folder, ending);
    std::vector<std::string> names;
    for (const auto& [name, bytes] : files)
        if (name.starts_with(folder + "/") && name.ends_with(ending)) names.push_back(name);
    return names;
}

void Bundle::Charge(std::size_t bytes) {
    if (!parent) return;
    if (parent->parent) return parent->Charge(bytes);
    if (charged + bytes > MOST_MEGABYTES << 20)
        throw ContentError(fmt::format("with its files it unfolds to more than {} MB", MOST_MEGABYTES));
    charged += bytes;
}

const Type* Bundle::FindClass(std::string_view name) const {
    const auto own = classes.find(name);
    if (own != classes.end()) return own->second;
    const Type* inherited = parent ? parent->FindClass(name) : nullptr;
    return inherited && MayHave(*inherited) ? inherited : nullptr;
}

bool Bundle::MayHave(const Type& type) const {
    const Classes::Users users = Classes::UsersOf(type);
    return !IsStrangers || users == Classes::Users::All || (users == Classes::Users::Code && HasCode());
}

}  // namespace engine
