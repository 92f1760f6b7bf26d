#include "manual/binder/BombBinderLeaderboardEntry.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/localization/Localize.h"
#include "platform/localization/Localization.h"
#include "platform/services/AbstractServices.h"

namespace game {

ENGINE_REGISTER(BombBinderLeaderboardEntry);

void BombBinderLeaderboardEntry::SetData(int rankValue, std::string name, std::string time, bool isMe) {
    ShowTexts(true);
    Highlight->SetActive(isMe);
    const bool isPercentage = AbstractServices::Instance().UsePercentageRanks();
    Rank->NeedComponent<engine::Localize>().SetEnabled(isPercentage);
    if (isPercentage)
        Localization::SetParameter("RANK_PERCENT", std::to_string(rankValue), Rank->Owner());
    else
        Rank->Content = std::to_string(rankValue);
    Name->Content = std::move(name);
    Time->Content = std::move(time);
}

void BombBinderLeaderboardEntry::Hide() {
    ShowTexts(false);
    Highlight->SetActive(false);
}

void BombBinderLeaderboardEntry::ShowTexts(bool shown) const {
    for (const auto& text : {Rank, Name, Time}) text->Owner().SetActive(shown);
}

}  // namespace game
