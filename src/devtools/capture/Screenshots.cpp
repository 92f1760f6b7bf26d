#include "devtools/capture/Screenshots.h"

#include <fmt/chrono.h>

#include "engine/Engine.h"
#include "engine/render/Graphics.h"
#include "manual/viewer/InteractiveManual.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

using engine::Quality;

constexpr int SMOOTH_SAMPLES = 8;

class PictureQuality {
public:
    explicit PictureQuality(bool antialiasing) {
        Quality::Level = level.value_or(engine::QualityLevel::High);
        Quality::Samples = antialiasing ? SMOOTH_SAMPLES : 1;
    }
    ~PictureQuality() {
        Quality::Level = level;
        Quality::Samples = samples;
    }

private:
    const std::optional<engine::QualityLevel> level = Quality::Level;
    const std::optional<int> samples = Quality::Samples;
};

}  // namespace

std::vector<std::string> Screenshots::Languages() {
    const std::vector<std::string> all = Localization::GetAllLanguageCodes();
    for (const std::string& code : OnlyLanguages)
        if (std::ranges::count(all, code) == 0)
            throw std::invalid_argument(
                fmt::format("There is no language \"{}\". There are: {}.", code, fmt::join(all, ", ")));
    return OnlyLanguages.empty() ? all : OnlyLanguages;
}

std::string Screenshots::InLanguage(std::string pattern, const std::string& languageCode) {
    constexpr std::string_view MARK = "LANG";
    for (std::size_t at = 0; (at = pattern.find(MARK, at)) != pattern.npos; at += languageCode.size())
        pattern.replace(at, MARK.size(), languageCode);
    return pattern;
}

glm::ivec2 Screenshots::Scaled(glm::ivec2 size) {
    return glm::max(glm::ivec2(glm::round(engine::Vec2(size) * Scale)), 1);
}

bool Screenshots::ArePagesOnTheirWay() {
    return std::ranges::any_of(engine::World::FindComponents<InteractiveManual>(), &InteractiveManual::IsLoading);
}

engine::Texture Screenshots::Render(engine::Camera& camera, glm::ivec2 size, bool antialiasing) {
    engine::Graphics::PrepareForPictures();
    const PictureQuality quality(antialiasing);
    return engine::Graphics::Render(camera, Scaled(size).x, Scaled(size).y);
}

std::filesystem::path Screenshots::NextFree(const std::filesystem::path& name, int number) {
    for (;; ++number) {
        const std::string file = name.string() + (number > 0 ? fmt::format("_{}.png", number) : ".png");
        if (!std::filesystem::exists(file)) return file;
    }
}

std::string Screenshots::Timestamp() {
    const std::time_t now = std::time(nullptr);
    return fmt::format("{:%Y-%m-%d_%H-%M-%S}", *std::localtime(&now));
}

}  // namespace game
