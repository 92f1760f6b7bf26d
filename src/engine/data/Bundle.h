#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/data/Type.h"

namespace engine {

/// A source of files laid out like `content/`, with all that has been read from them, and the classes that they may
/// name. The game's own bundle is the `Resources`. Any other has a parent, in which a name is looked up that the bundle
/// itself lacks; a parent never sees what its children have.
///
/// `Templates::Get` and its kin ask the current bundle, which is the game's unless a `Scope` says otherwise.
class Bundle {
public:
    /// Bytes by name, such as "models/lamp.glb".
    using Files = std::map<std::string, std::string>;

    /// Makes a bundle the current one, for the length of a call. Files are read inside one, so it also throws when they
    /// name each other in too long a chain.
    class Scope {
    public:
        explicit Scope(Bundle& bundle);
        Scope(const Scope&) = delete;
        ~Scope();

    private:
        Bundle* before;
    };

    static Bundle& Game();
    static Bundle& Current();

    /// The parent must outlive it.
    Bundle(Files files, Bundle& parent, std::string name = {});
    Bundle(const Bundle&) = delete;

    /// Whose it is, for messages; empty for the game's.
    const std::string Name;
    /// Its templates may have only some of the game's classes (`Classes::Users`), since others could do harm.
    bool IsStrangers = false;
    /// None for the game's.
    Bundle* Parent() const { return parent; }
    /// The nearest bundle that has the file, from this one upwards; the game's when none has.
    Bundle& HolderOf(const std::string& file);

    // Its own files. The const ones may be called on any thread.
    bool Has(const std::string& file) const;
    /// Throws a `ContentError` when the file is missing.
    std::string Read(const std::string& file) const;
    /// The same without a copy, for who keeps the bytes.
    std::shared_ptr<const std::string> Share(const std::string& file) const;
    /// The same for a file whose values become objects of ours, each of which takes more than its few bytes. Throws
    /// once the bundle and its relatives, the game's aside, have had their share.
    std::string ReadJsonText(const std::string& file);
    /// Counts the values of a document in the same way, for one that grows as it is read.
    void CountValues(const Json& document);
    /// The names of all files in and below a folder that have this ending, sorted.
    std::vector<std::string> List(const std::string& folder, const std::string& ending = {}) const;
    /// Frees the bytes that nobody shares. The names and all that was made from them stay, but none can be read again.
    void ReleaseFiles();

    /// What has been made from its files, by name. Each kind of asset keeps entries of a type of its own here.
    template <class Entry>
    std::map<std::string, Entry>& Cache() {
        std::shared_ptr<void>& cache = caches[typeid(Entry)];
        if (!cache) cache = std::make_shared<std::map<std::string, Entry>>();
        return *static_cast<std::map<std::string, Entry>*>(cache.get());
    }
    /// Counts the memory that an asset takes, beside that of the files. Small ones can unfold without end, so this
    /// throws once the bundle and its relatives, the game's aside, have had their share.
    void Charge(std::size_t bytes);

    /// Its own class of this name, or else its parent's, if it may have that.
    const Type* FindClass(std::string_view name) const;
    bool MayHave(const Type& type) const;
    /// False when it has one of this name already.
    bool AddClass(const Type& type) { return classes.emplace(type.Name, &type).second; }
    /// The mistakes that loading has passed over, such as an unknown class in a template.
    std::vector<std::string> Warnings;

private:
    Bundle() = default;
    void CountValues(std::size_t count);
    bool HasCode() const { return parent && (!classes.empty() || parent->HasCode()); }

    Bundle* parent = nullptr;
    std::map<std::string, std::shared_ptr<const std::string>> files;
    std::map<std::string_view, const Type*> classes;
    std::map<std::type_index, std::shared_ptr<void>> caches;
    std::size_t charged = 0, values = 0;
};

}  // namespace engine
