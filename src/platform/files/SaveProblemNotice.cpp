#include "platform/files/SaveProblemNotice.h"

#include "engine/Engine.h"
#include "engine/ui/Canvas.h"
#include "platform/localization/Localization.h"

namespace game {

ENGINE_REGISTER(SaveProblemNotice);

void SaveProblemNotice::Show(const SaveProblem& problem) {
    if (instance) {
        // A folder that cannot be written fails for every file, and that is one piece of news.
        const bool isKnown = problem.Is == SaveProblem::Kind::NotSaved &&
                             std::ranges::count(instance->problems, problem.Is, &SaveProblem::Is) > 0;
        if (!isKnown) instance->problems.push_back(problem);
        return;
    }
    instance = &engine::Instantiate(engine::Templates::Get("All/SaveProblemNotice")).NeedComponent<SaveProblemNotice>();
    engine::World::KeepAcrossScenes(instance->Owner());
    instance->problems.push_back(problem);
    instance->StartTask(instance->ShowAll());
}

engine::Task SaveProblemNotice::ShowAll() {
    for (; !problems.empty(); problems.pop_front()) {
        Localization::SetTerm("Misc/save_" + engine::NameOf(problems.front().Is), *Message);
        Localization::SetParameter("FILE", problems.front().File.filename().string(), *Message);
        for (float shown = 0; shown < Seconds; shown += engine::Time::RealDelta()) {
            Group->Alpha = std::min({shown, Seconds - shown, FadeSeconds}) / FadeSeconds;
            co_await engine::NextFrame();
        }
    }
    engine::Destroy(&Owner());
}

}  // namespace game
