#include "core/widgets/WidgetGenerator.h"

#include "engine/Engine.h"
#include "mods/loading/ModManager.h"

namespace game {
namespace {

const engine::Logger widgetGeneratorLog("WidgetGenerator");

constexpr int OPTIONAL_WIDGETS_ON_ITS_OWN = 5;

}  // namespace

ENGINE_REGISTER(WidgetGenerator);

void WidgetGenerator::OnStarted() {
    if (Areas.empty()) return;
    Init(Areas);
    GenerateWidgets(ownManager, OPTIONAL_WIDGETS_ON_ITS_OWN);
}

void WidgetGenerator::Init(const std::vector<engine::Ptr<engine::GameObject>>& areas) {
    if (ModManager::Instance) {
        // Once only, or a seed would give another bomb when it is not the generator's first.
        for (Widget* widget : ModManager::Instance->GetWidgets())
            if (std::count(Widgets.begin(), Widgets.end(), widget) == 0) Widgets.push_back(widget);
    }
    zones.clear();
    for (const auto& area : areas) zones.push_back(WidgetZone::CreateZone(*area));
}

void WidgetGenerator::GenerateWidgets(WidgetManager& widgetManager, int optionalWidgetsToGenerate) {
    for (const auto& required : RequiredWidgets) CreateWidget(*required, widgetManager);
    for (int i = 0; i < optionalWidgetsToGenerate && !Widgets.empty(); ++i)
        CreateWidget(*Widgets[engine::Random::Logic().Index(Widgets.size())], widgetManager);
}

void WidgetGenerator::CreateWidget(const Widget& widgetTemplate, WidgetManager& widgetManager) {
    // A widget draws when it is created, so it is made before it is known to fit.
    Widget& widget = engine::Instantiate(widgetTemplate);
    engine::GameObject& object = widget.Owner();
    const std::optional<WidgetZone> zone = TakeZone(widget.SizeX, widget.SizeZ);
    if (!zone) return engine::Destroy(&object);

    const engine::GameObject& area = *zone->Parent;
    object.SetRotation(area.Rotation());
    object.SetPosition(area.TransformPoint(zone->LocalPosition()));
    object.SetParent(area.Parent());
    widgetGeneratorLog.Debug("Added widget: {0} at {1}, {2}", engine::SimpleNameOf(typeid(widget)), zone->X, zone->Z);

    widgetManager.AddWidget(widget);
    widget.InitWidget(widgetManager);
}

std::optional<WidgetZone> WidgetGenerator::TakeZone(int width, int depth) {
    std::vector<int> candidates;
    for (int i = 0; i < std::ssize(zones); ++i)
        if (zones[i].SizeX >= width && zones[i].SizeZ >= depth) candidates.push_back(i);
    if (candidates.empty()) return std::nullopt;

    engine::Random& random = engine::Random::Logic();
    const int index = candidates[random.Index(candidates.size())];
    const WidgetZone zone = zones[index];
    zones.erase(zones.begin() + index);

    const int left = random.Range(0, zone.SizeX - width + 1);
    const int below = random.Range(0, zone.SizeZ - depth + 1);
    const int right = zone.SizeX - width - left;
    const int above = zone.SizeZ - depth - below;
    const int x = zone.X + left, z = zone.Z + below;
    if (left > 0) zones.push_back(zone.Piece(zone.X, zone.Z, left, zone.SizeZ));
    if (below > 0) zones.push_back(zone.Piece(x, zone.Z, width, below));
    if (right > 0) zones.push_back(zone.Piece(x + width, zone.Z, right, zone.SizeZ));
    if (above > 0) zones.push_back(zone.Piece(x, z + depth, width, above));
    return zone.Piece(x, z, width, depth);
}

}  // namespace game
