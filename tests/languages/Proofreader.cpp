#include "languages/Proofreader.h"

#include <fmt/ranges.h>
#include <fnmatch.h>

#include <span>

#include "engine/localization/Localize.h"
#include "engine/localization/Localizer.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/text/Text.h"
#include "engine/text/Unicode.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "languages/Placements.h"
#include "menus/diagrams/ControlsTerm.h"
#include "menus/widgets/FontSizeMatcher.h"

using namespace engine;

namespace {

struct Limit {
    const char* Device;
    float Least;  ///< the height of a capital
    const char* Unit;
    float PerPixel;
    /// What the terms of the controls end in.
    const char* Schemes;
};

/// By `Proofreader::Device`. The phone has 2340 x 1080 pixels on six inches.
constexpr Limit LIMITS[] = {
    {"desktop", 12, "px", 1, "?(Mouse|Gamepad)"},
    {"phone", 1.6f, "mm", 25.4f / 429.5f, "?(Touch|Gamepad)"},
    {"headset", 0.7f, "degrees", 0, "?(Gamepad|GamepadVR|Gaze|ThreeDOF|ThreeDOFTrigger|Motion|MotionSingleTrigger)"}};
/// For rounding, and for a held thing that has not quite come to rest.
constexpr float SLACK = 0.99f;

const Limit& LimitOf(Proofreader::Device device) {
    return LIMITS[static_cast<int>(device)];
}

bool IsLike(const std::string& text, const std::string& pattern) {
    return fnmatch(pattern.c_str(), text.c_str(), FNM_EXTMATCH) == 0;
}

bool IsLikeAny(const std::string& text, const std::vector<std::string>& patterns) {
    return std::ranges::any_of(patterns, [&](const std::string& pattern) { return IsLike(text, pattern); });
}

bool IsSmallPrint(const std::string& path, Proofreader::Device device) {
    return std::ranges::any_of(placements::SMALL_PRINT, [&](const auto& print) {
        return IsLike(path, print.first) && IsLike(LimitOf(device).Device, print.second);
    });
}

std::string PathBelow(const GameObject& root, const GameObject& object) {
    return &object == &root ? "" : PathBelow(root, *object.Parent()) + "/" + object.Name;
}

std::string OnOneLine(const std::string& words) {
    std::string line;
    for (const char letter : words) line += letter == '\n' ? "\\n" : std::string(1, letter);
    return line;
}

}  // namespace

Proofreader::Proofreader(Device device, std::vector<std::string> languages)
    : device(device), languages(std::move(languages)) {
    for (const auto& [term, entry] : Localizer::Sources().front()->Terms)
        if (entry.Translations.contains("en")) englishTerms.push_back(term);
}

Proofreader::View Proofreader::Eyes() const {
    return [this](Vec3 foot, Vec3 top) {
        const Camera& camera = *Camera::Main();
        const Limit& limit = LimitOf(device);
        if (device != Device::Headset)
            return glm::distance(Vec2(camera.WorldToScreenPoint(foot)), Vec2(camera.WorldToScreenPoint(top))) *
                   limit.PerPixel / limit.Least;
        const Vec3 eye = camera.Owner().Position();
        return glm::degrees(glm::distance(glm::normalize(foot - eye), glm::normalize(top - eye))) / limit.Least;
    };
}

Proofreader::View Proofreader::Flat(float height) const {
    return [height, &limit = LimitOf(device)](Vec3 foot, Vec3 top) {
        return glm::distance(foot, top) / height * Screen::Height() * limit.PerPixel / limit.Least;
    };
}

void Proofreader::Read(const std::string& name, const GameObject& root, const View& view, const Mat4& place) {
    for (const Text* text : root.GetComponentsInChildren<Text>(Search::WithInactive)) {
        const std::string path = name + PathBelow(root, text->Owner());
        const std::set<std::string> terms = TermsOf(text->Owner(), path);
        if (terms.empty() || !view || IsLikeAny(path, placements::PASSED_OVER)) continue;

        TextStyle style = *text;
        for (const auto* matcher : root.GetComponentsInChildren<game::FontSizeMatcher>(Search::WithInactive)) {
            if (std::ranges::count(matcher->TextGroup, text, &Ptr<Text>::Get) == 0) continue;
            style.Size = matcher->MaxSize;
            style.MinSize = matcher->MinSize;
        }
        const Mat4 toWorld = place * text->Owner().WorldMatrix();
        const float height = view(toWorld * Vec4(0, 0, 0, 1), toWorld * Vec4(0, 0, style.Size, 1));
        Check({path, style.Size / height, [&](const std::string&) { return style; },
               IsLikeAny(path, placements::GROWING)},
              terms);
    }
}

void Proofreader::ReadCanvas(const std::string& name, GameObject& root, bool isSeen) {
    for (Label* label : root.GetComponentsInChildren<Label>(Search::WithInactive)) {
        const std::string path = name + PathBelow(root, label->Owner());
        const std::set<std::string> terms = TermsOf(label->Owner(), path);
        if (terms.empty() || !isSeen) continue;

        for (GameObject* object = &label->Owner(); object; object = object->Parent()) object->SetActive(true);
        const auto styleWith = [label](const std::string& words) {
            label->Content = words;
            label->LayoutOnScreen();
            return TextStyle(*label);
        };
        const float pixelsPerUnit = label->Owner().GetComponentInParent<Canvas>()->PixelsPerUnit();
        Check({path, LimitOf(device).Least / LimitOf(device).PerPixel / pixelsPerUnit, styleWith}, terms);
    }
}

std::set<std::string> Proofreader::TermsOf(const GameObject& object, const std::string& path) {
    std::set<std::string> terms;
    const auto add = [&](const std::string& pattern) {
        terms.insert(TermsLike(pattern).begin(), TermsLike(pattern).end());
    };
    if (const auto* controls = object.GetComponent<game::ControlsTerm>()) {
        add(controls->Stem + LimitOf(device).Schemes);
        for (const Limit& limit : LIMITS)
            for (const std::string& term : TermsLike(controls->Stem + limit.Schemes)) placed.insert(term);
    } else if (const auto* localize = object.GetComponent<Localize>()) {
        terms.insert(localize->Term);
    }
    for (const auto& [paths, pattern] : placements::OTHER_TERMS)
        if (IsLike(path, paths)) add(pattern);
    placed.insert(terms.begin(), terms.end());
    terms.erase("");
    terms.erase("General/EMPTY");
    return terms;
}

void Proofreader::Check(const Place& seen, const std::set<std::string>& terms) {
    Place place = seen;
    const TextStyle style = place.StyleWith(Localizer::Translate(*terms.begin(), "en"));
    const std::string where = fmt::format("all: {} on the {}", place.Path, LimitOf(device).Device);
    if (IsSmallPrint(place.Path, device)) {
        place.LeastSize = std::min(place.LeastSize, style.Size * placements::LEAST_OF_SMALL_PRINT);
    } else if (style.Size < place.LeastSize * SLACK) {
        faults.insert(fmt::format("{}: is only {} high", where, Describe(style.Size / place.LeastSize)));
        return;
    }
    if (style.Box.x <= 0 || (style.WordWrap && style.Box.y <= 0 && !place.MayGrow))
        faults.insert(where + ": has no box");

    // Keys and lines that are alike are read once.
    const std::string look = fmt::format("{} {} {} {} {} {:.2g} ", style.Font, style.Size, style.Box.x, style.Box.y,
                                         style.WordWrap, place.LeastSize);
    for (const std::string& term : terms) {
        if (!checked.insert(look + term).second) continue;
        for (const std::string& language : languages)
            for (const std::string& words : WordingsOf(term, language)) CheckWords(place, language, term, words);
    }
}

void Proofreader::CheckWords(const Place& place, const std::string& language, const std::string& term,
                             const std::string& words) {
    TextStyle style = place.StyleWith(words);
    const float least = std::min(style.Size, std::max(place.LeastSize, style.MinSize > 0 ? style.MinSize : style.Size));
    style.Language = language;
    style.Size = least * SLACK;
    style.MinSize = least / 10;
    const float size = TextLayout::Of(words, style).Size;
    if (size >= style.Size) return;
    faults.insert(fmt::format("{}: {} in {} on the {}: fits only at {}, {:.0f} % too small: \"{}\"", language, term,
                              place.Path, LimitOf(device).Device, Describe(size / place.LeastSize),
                              std::ceil(100 - 100 * size / least), OnOneLine(words)));
}

std::set<std::string> Proofreader::WordingsOf(const std::string& term, const std::string& language) {
    const std::string text = Localizer::Translate(term, language);
    if (text.find("{[") == text.npos) return {text};

    TermParameters values;
    for (const auto& [name, sample] : placements::SAMPLES) values[name] = sample;
    for (const auto& [name, pattern, count] : placements::TRANSLATED_SAMPLES) {
        if (text.find(name) == text.npos) continue;
        std::vector<std::string> longest;
        for (const std::string& one : TermsLike(pattern)) longest.push_back(Localizer::Translate(one, language));
        std::ranges::sort(longest, std::greater(), [](const std::string& words) { return DecodeUtf8(words).size(); });
        values[name] = fmt::to_string(fmt::join(std::span(longest).first(count), "\n"));
    }
    values["MANUAL_VERSION"] = "1-" + language;

    std::set<std::string> wordings;
    for (const char* count : {"1", "2", "3", "5", "11"}) {
        for (const char* name : placements::COUNTS) values[name] = count;
        wordings.insert(Localizer::FillParameters(text, values, language));
    }
    if (wordings.begin()->find("{[") != text.npos) faults.insert("all: a parameter has no sample in " + term);
    return wordings;
}

const std::vector<std::string>& Proofreader::TermsLike(const std::string& pattern) {
    const auto [terms, isNew] = termsByPattern.try_emplace(pattern);
    if (!isNew) return terms->second;
    std::ranges::copy_if(englishTerms, std::back_inserter(terms->second),
                         [&](const std::string& term) { return IsLike(term, pattern); });
    return terms->second;
}

std::vector<std::string> Proofreader::UnplacedTerms() const {
    std::vector<std::string> unplaced;
    for (const std::string& term : englishTerms)
        if (!placed.contains(term) && !IsLikeAny(term, placements::ON_NO_SCREEN)) unplaced.push_back(term);
    return unplaced;
}

std::string Proofreader::Describe(float height) const {
    return fmt::format("{:.3g} {}", height * LimitOf(device).Least, LimitOf(device).Unit);
}
