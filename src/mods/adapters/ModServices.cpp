#include "mods/adapters/ModServices.h"

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/data/Resources.h"
#include "input/QvInputManager.h"
#include "mods/adapters/Proxy.h"
#include "mods/api/JxAudio.h"
#include "mods/api/JxGamepad.h"
#include "mods/api/JxModSettings.h"
#include "mods/loading/ModSoundMap.h"

namespace game {
namespace {

using engine::GameObject;
using engine::PadControl;

const engine::Logger modSettingsLog("ModSettings");

/// What repeats ends with its place, or a module would hum on after the explosion.
engine::Voice PlayOn(const std::string& group, const GameObject& place) {
    return engine::Audio::PlayFollowing(group, place);
}

JxAudio::Ref RefTo(engine::Voice voice) {
    const auto ref = std::make_shared<JxAudio::JxAudioRef>();
    ref->StopSound.Add([voice] { voice.Stop(); });
    return ref;
}

JxAudio::Ref PlayGameSound(JxAudio::SoundEffect sound, const GameObject& place) {
    const std::string group = ModSoundMap::GroupOf(sound);
    return group.empty() ? std::make_shared<JxAudio::JxAudioRef>() : RefTo(PlayOn(group, place));
}

const engine::InputDevice* DeviceOf(int controller) {
    const auto& others = QvInputManager::CurrentSecondScreenDevices;
    if (controller == 0) return QvInputManager::CurrentDevice.get();
    return controller > 0 && controller <= std::ssize(others) ? others[controller - 1].get() : nullptr;
}

engine::ControlState StateOfButton(JxGamepad::ButtonEnum button, int controller) {
    using enum JxGamepad::ButtonEnum;
    static const std::map<JxGamepad::ButtonEnum, PadControl> controls{
        {A, PadControl::Action1},     {B, PadControl::Action2},       {X, PadControl::Action3},
        {Y, PadControl::Action4},     {LB, PadControl::LeftBumper},   {RB, PadControl::RightBumper},
        {LEFT, PadControl::DPadLeft}, {RIGHT, PadControl::DPadRight}, {UP, PadControl::DPadUp},
        {DOWN, PadControl::DPadDown}};
    const engine::InputDevice* device = DeviceOf(controller);
    if (device && button == START) return device->Command();
    return device && controls.contains(button) ? device->Control(controls.at(button)) : engine::ControlState();
}

float ValueOfAxis(JxGamepad::AxisEnum axis, int controller) {
    const engine::InputDevice* device = DeviceOf(controller);
    if (!device) return 0;
    switch (axis) {
        case JxGamepad::AxisEnum::LEFT_X: return device->LeftStick().x;
        case JxGamepad::AxisEnum::LEFT_Y: return device->LeftStick().y;
        case JxGamepad::AxisEnum::RIGHT_X: return device->RightStick().x;
        case JxGamepad::AxisEnum::RIGHT_Y: return device->RightStick().y;
        case JxGamepad::AxisEnum::LT: return device->Control(PadControl::LeftTrigger).Value;
        case JxGamepad::AxisEnum::RT: return device->Control(PadControl::RightTrigger).Value;
    }
    return 0;
}

}  // namespace

ENGINE_REGISTER(ModAudio);
ENGINE_REGISTER(ModGamepad);
ENGINE_REGISTER(ModService);

void ModAudio::OnCreated() {
    const auto assign = [this](auto& event, auto handler) {
        event.Clear();
        event.Add(this, handler);
    };
    auto& proxy = ProxyOf<JxAudio>(*this);
    assign(proxy.HandlePlaySoundAtTransform,
           [this](const std::string& name, GameObject& place) { PlayOn(ModName + "_" + name, place); });
    assign(proxy.HandlePlaySoundAtTransformWithRef, [this](const std::string& name, GameObject& place, bool loop) {
        const engine::Voice voice = PlayOn(ModName + "_" + name, place);
        return RefTo(voice.SetLooping(loop));
    });
    assign(proxy.HandlePlayGameSoundAtTransform, PlayGameSound);
    assign(proxy.HandlePlayGameSoundAtTransformWithRef, PlayGameSound);
}

void ModGamepad::OnCreated() {
    auto& proxy = ProxyOf<JxGamepad>(*this);
    proxy.OnGetAxisValue.Add(ValueOfAxis);
    proxy.OnGetButtonDown.Add(
        [](JxGamepad::ButtonEnum button, int controller) { return StateOfButton(button, controller).WasPressed(); });
    proxy.OnGetButtonUp.Add(
        [](JxGamepad::ButtonEnum button, int controller) { return StateOfButton(button, controller).WasReleased(); });
}

namespace adapters {

ENGINE_REGISTER(ModSettings);

void ModSettings::OnCreated() {
    ProxyOf<JxModSettings>(*this).OnRefreshSettings.Add(this, &ModSettings::RefreshSettings);
    RefreshSettings();
}

void ModSettings::RefreshSettings() const {
    auto& proxy = ProxyOf<JxModSettings>(*this);
    const std::optional<std::string> text = engine::ReadFile(proxy.SettingsPath);
    if (!text) modSettingsLog.Debug("Couldn't find modSettings.json file at path: {0}", proxy.SettingsPath);
    proxy.Settings = text.value_or("");
}

}  // namespace adapters
}  // namespace game
