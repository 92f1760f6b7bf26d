#pragma once

#include "manual/binder/DetailPage.h"
#include "manual/binder/IAdditionalPageSelectable.h"

namespace game {

/// The page of a mission with a bomb: its story, its measures and the best time.
class MissionDetailPage : public DetailPage, public IAdditionalPageSelectable {
public:
    engine::Ptr<engine::Text> TextTime;
    engine::Ptr<engine::Text> TextModuleCount;
    engine::Ptr<engine::Text> TextStrikes;
    engine::Ptr<engine::Text> TextBestTime;
    engine::OptionalPtr<engine::GameObject> StampSpawn;

    bool StartMission() override;
    Selectable* ParentSelectable() const override;
    std::function<bool()> OnCancel() override;

private:
    void OnCreated() override;
    bool ShowMission(const Mission& mission) override;
    void ResetText() override;

    void ShowBestTime(const Mission& mission) const;

    engine::Ptr<engine::GameObject> defusedStamp;
    bool canStartMission = false;

    BOOST_DESCRIBE_CLASS(MissionDetailPage, (DetailPage),
                         (TextTime, TextModuleCount, TextStrikes, TextBestTime, StampSpawn), (), ())
};

}  // namespace game
