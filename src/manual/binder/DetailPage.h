#pragma once

#include "engine/text/Text.h"

namespace game {

class BombBinder;
class MissionIdentifierText;
class Selectable;
struct Mission;

/// A page of the binder that tells what a mission is, and starts it.
class DetailPage : public engine::Component {
public:
    engine::Ptr<game::BombBinder> BombBinder;
    engine::Ptr<MissionIdentifierText> TextTitle;
    engine::Ptr<engine::Text> TextDescription;
    engine::Ptr<Selectable> StartButton;
    engine::Ptr<Selectable> BackButton;

    /// The parent is the node of the line that was chosen, and the two numbers say where that stands in the binder.
    void SetMission(std::shared_ptr<Mission> mission, Selectable& parent, int curToCIndex, int curTOCPage);
    virtual bool StartMission() = 0;
    bool Back();
    /// Turns back to the table of contents, in place of a cancel.
    bool OnExit();

protected:
    void OnCreated() override;

    /// Fills the page in; false for a mission of a kind that it cannot show.
    virtual bool ShowMission(const Mission& mission) = 0;
    virtual void ResetText();

    void ShowStory(const Mission& mission) const;
    void PlayStartPress() const;
    /// The binder will open at the same page after the round.
    void RememberPosition() const;

    std::shared_ptr<Mission> currentMission;

private:
    void SetupSelectable(const Selectable& parent) const;

    int currentTOCIndex = 0;
    int currentTOCPage = 0;

    BOOST_DESCRIBE_CLASS(DetailPage, (engine::Component),
                         (BombBinder, TextTitle, TextDescription, StartButton, BackButton), (), ())
};

}  // namespace game
