#include "exercises/reacting/ReactBySpeakingResultDisplay.h"

#include "engine/draw/Group.h"
#include "engine/text/Label.h"
#include "exercises/reacting/ReactBySpeakingHistory.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

using Model::SpeechResultType;

ReactBySpeakingResultDisplay::CorrectnessState
ReactBySpeakingResultDisplay::DetermineCorrectnessState(SpeechResultType resultType, bool isLastStep,
                                                        bool wasFirstReply) {
    if (resultType == SpeechResultType::PassClose) return CorrectnessState::WellDone;
    if (resultType == SpeechResultType::PassExact)
        return isLastStep ? CorrectnessState::ExcellentConfetti : CorrectnessState::Excellent;
    return wasFirstReply ? CorrectnessState::IncorrectFirst : CorrectnessState::IncorrectSecond;
}

void ReactBySpeakingResultDisplay::Look(Build b) {
    canvasGroup = node.Add<Engine::Group>();
    text = b.Text(Type::h1.Centred());
}

void ReactBySpeakingResultDisplay::Initialize() {
    canvasGroup->SetAlpha(0);
    node.SetActive(false);
}

Tween ReactBySpeakingResultDisplay::ShowResult(SpeechResultType resultType, bool, bool, float seconds) {
    node.SetActive(true);
    text->SetText(localizationContext->GetString(IsPass(resultType) ? Tr("Well done!") : Tr("Nice try")));
    return DOFade(*canvasGroup, 1, seconds);
}

Tween ReactBySpeakingResultDisplay::HideResult(float seconds) {
    return DOFade(*canvasGroup, 0, seconds).OnComplete([this] { node.SetActive(false); });
}

} // namespace Tavro::UI
