#pragma once

#include "manual/binder/DetailPage.h"

namespace game {

/// The page of a tutorial: its story and a photograph. It leads to the screens that a newcomer sees first.
class TutorialDetailPage : public DetailPage {
public:
    engine::MaterialPtr DefaultPhotoMaterial;
    engine::Ptr<engine::Renderer> Photo;

    bool StartMission() override;

private:
    bool ShowMission(const Mission& mission) override;
    void ResetText() override;

    BOOST_DESCRIBE_CLASS(TutorialDetailPage, (DetailPage), (DefaultPhotoMaterial, Photo), (), ())
};

}  // namespace game
