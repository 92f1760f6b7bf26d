#pragma once

#include <functional>
#include <set>

#include "engine/scene/GameObject.h"
#include "engine/text/TextBlock.h"

/// Lays out every text of a screen with every term that it can show, in every language, and notes what overflows its
/// box or has to shrink below what can be read. Nothing is drawn.
class Proofreader {
public:
    enum class Device { Desktop, Phone, Headset };
    /// How high a capital between these two points looks, as a multiple of the least that the device allows.
    using View = std::function<float(engine::Vec3 foot, engine::Vec3 top)>;

    Proofreader(Device device, std::vector<std::string> languages);

    /// Through the player's eyes, as they are now.
    View Eyes() const;
    /// Flat on the screen, with so many units from its bottom to its top.
    View Flat(float height) const;
    /// From as near as one likes: only the box and the text's own `MinSize` count.
    static View CloseUp() {
        return [](engine::Vec3, engine::Vec3) { return 1000.0f; };
    }
    /// For what is never looked at on this device: its terms only count as placed.
    static View Unseen() { return nullptr; }

    /// Reads the texts on and below the object, hidden ones too. It may be a prototype, put in a place by the matrix.
    void Read(const std::string& name, const engine::GameObject& root, const View& view,
              const engine::Mat4& place = engine::Mat4(1));
    /// The same for a living canvas, all of which is switched on for it.
    void ReadCanvas(const std::string& name, engine::GameObject& root, bool isSeen = true);

    /// Sorted by language.
    std::vector<std::string> Faults() const { return {faults.begin(), faults.end()}; }
    /// The English terms that no text has had, and that are not known to be on no screen.
    std::vector<std::string> UnplacedTerms() const;

private:
    /// A text, and how it is seen.
    struct Place {
        std::string Path;
        float LeastSize;  ///< in its own units
        /// Its style when it shows these words: a label's box may depend on them.
        std::function<engine::TextStyle(const std::string&)> StyleWith;
        bool MayGrow = false;
    };

    std::set<std::string> TermsOf(const engine::GameObject& object, const std::string& path);
    void Check(const Place& place, const std::set<std::string>& terms);
    void CheckWords(const Place& place, const std::string& language, const std::string& term, const std::string& words);
    /// The term with its parameters at their longest, once for each plural form.
    std::set<std::string> WordingsOf(const std::string& term, const std::string& language);
    const std::vector<std::string>& TermsLike(const std::string& pattern);
    /// Such as "12.5 px", for a multiple of the least height.
    std::string Describe(float height) const;

    const Device device;
    const std::vector<std::string> languages;
    std::vector<std::string> englishTerms;
    std::map<std::string, std::vector<std::string>> termsByPattern;
    std::set<std::string> placed, checked, faults;
};
