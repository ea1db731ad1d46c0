/*
 * Shows one line of a text with gaps, its translation, and a corner that holds either the
 * loudspeaker or the verdict. SetData has to come first: it sets the line's step, its first gap
 * and the sound to follow, and the other methods rest on these. Each way of showing the words
 * takes the list for the whole text, cuts out the line's own share and hands that to the answer
 * revealer.
 */
#include "exercises/dialogue/InteractiveTipStep.h"

#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"

namespace Tavro::UI {

static constexpr float besideText = 26; // for the loudspeaker and the verdict

void InteractiveTipStep::Look(Build b) {
    node.Add<VerticalGroup>(LinearStyle{.padding = {0, 12, 0, 16}, .spacing = 2});
    button = node.Add<ButtonNoLinkedGraphic>(false);
    answerRevealer = b.Column({.padding = {0, 0, besideText, 0}}).Add<AnswerRevealerSentence>(Type::bubble);
    translation = b.Text(Type::small.In(Colours::slate));

    Build place = b.Pin({1, 1}, {30, 30}, {5, -9}).Box();
    // Keeps the pinned corner out of the vertical group, which would otherwise place it as one
    // more row.
    place.Target().Add<LayoutElement>().SetIgnored(true);
    mark = place.Box();
    verdict = Build(*mark).Inset({}).Add<VerdictDisc>();
    audioStateIcon = place.Add<AudioStateIcon>();
    underline = b.Pin({0.5f, 0}, {295, 1}).Fill({.fill = Colours::track}).node;
    underline->Add<LayoutElement>().SetIgnored(true);
}

void InteractiveTipStep::SetData(Data next) {
    data = std::move(next);
    answerRevealer->SetInitialInteractiveTip(data.step->placeholder.OrEmpty(), data.isFirst);
    auto& answer = data.step->answer;
    translation->SetPlainText(answer ? answer->translation.OrEmpty() : "");
    translation->node.SetActive(data.showsTranslation && !translation->Text().empty());
    underline->SetActive(!data.isLast);
    button->SetData({data.onTapped});
    audioStateIcon->ClearAnimationState();
    verdict->Show(VerdictDisc::None);
    // The sound of the earlier data must no longer move the icon once the line has new data.
    following.End();
    following = data.audio->IsAudioPlaying().Subscribe(life, [this](bool playing) {
        audioStateIcon->ToggleAudioStateAnimation(playing);
        mark->SetActive(!playing);
    });
}

// Takes the words from firstGap up to, but without, EndOfGaps: with firstGap 2 and three gaps of
// its own, words 2, 3 and 4. So ofText has to be the list for the whole text.
SentenceWords InteractiveTipStep::OwnWords(const SentenceWords& ofText) const {
    return {ofText.begin() + std::ptrdiff_t(data.firstGap), ofText.begin() + std::ptrdiff_t(EndOfGaps())};
}

void InteractiveTipStep::ShowWords(const SentenceWords& ofText, std::optional<size_t> activeGap) {
    verdict->Show(VerdictDisc::None);
    // The revealer counts from the line's own first gap: gap 4 of the text is 2 in a line that
    // begins at 2. Without an active gap here it gets -1.
    bool isActive = activeGap && HasGap(*activeGap);
    answerRevealer->SetAnswerInteractiveTip(OwnWords(ofText),
                                            isActive ? int(*activeGap - data.firstGap) : -1);
}

void InteractiveTipStep::ShowVerdict(const SentenceWords& ofText) {
    answerRevealer->CheckAnswers(OwnWords(ofText), data.firstGap);
    // A line without gaps has nothing to judge and gets no verdict.
    if (answerRevealer->Target() > 0)
        verdict->Show(answerRevealer->Correct() ? VerdictDisc::Correct : VerdictDisc::Incorrect);
}

void InteractiveTipStep::ShowReplay(const SentenceWords& ofText, bool current) {
    verdict->Show(VerdictDisc::None);
    answerRevealer->ReplayAnswersInteractiveTip(OwnWords(ofText), current);
}

} // namespace Tavro::UI
