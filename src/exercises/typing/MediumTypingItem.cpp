#include "exercises/typing/MediumTypingItem.h"

#include "core/text/TextUtilities.h"
#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "exercises/typing/CheckedInputResults.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"
#include "ui/widgets/FlowLayoutGroup.h"

#include <sstream>

namespace Tavro::UI {
namespace {

constexpr float fadeSeconds = 0.5f;
constexpr float betweenWords = 4.7f; // a blank
constexpr float besideMark = 36;

constexpr size_t usualPhrase = 36; // in 16-bit units
constexpr float emptyWidth = 20;
constexpr ChunkStyle gapStyle{.lettering = Type::lead.Bold(), .plateHeight = 28, .inside = 6, .isGap = true};

/// In small letters, on the base line of the words around it: an invisible one in full size holds it there.
std::string Small(std::string_view text) {
    return "\u2060<size=" + std::to_string(int(Type::small.size)) + ">" +
           Coloured(EscapeMarkup(text), Colours::slate) + "</size>";
}

/// In brackets, word by word.
std::vector<std::string> MeaningOf(const Model::SessionItemMediumTypingOption& gap) {
    std::vector<std::string> words;
    std::istringstream translation(gap.text->translation.OrEmpty());
    for (std::string word; translation >> word;)
        words.push_back(word);
    if (words.empty()) return {};
    words.front().insert(0, "(");
    words.back() += ")";
    return words;
}

} // namespace

void MediumTypingItem::Look(Build b) {
    node.Add<VerticalGroup>(LinearStyle{.padding = {besideMark, 0, 0, 0}});
    group = node.Add<Engine::Group>(0.f);
    button = node.Add<ButtonNoLinkedGraphic>(false);

    Build place = b.Pin({0, 1}, {30, 30}, {-3, -1}).Box();
    place.Target().Add<LayoutElement>().SetIgnored(true);
    Build marks = place.Box();
    mark = marks;
    sound = marks.Icon(Icons::listen, Colours::rest, 20).node;
    verdict = marks.Inset({}).Add<VerdictDisc>();
    speaker = place.Add<AudioStateIcon>();

    Build words = b.Box();
    words.Target().Add<FlowLayoutGroupBody>(FlowStyle{.spacingX = betweenWords, .align = Align::MiddleLeft});
    gaps = words.Target().Add<GapGroup>();
    whole = b.Text(Type::graded);
    translation = b.Text(Type::small.In(Colours::slate));
}

void MediumTypingItem::SetData(ScreenRun& run, Data next) {
    data = std::move(next);
    gaps->SetData(run, {.mostChecks = data.mostChecks,
                        .untilNext = 0.25f,
                        .untilSpeltRight = 1,
                        .showsLastMistakes = true,
                        .onAllTyped = data.onAllTyped});
    if (data.isTyped)
        for (auto& word : GapWordsOf(data.step->placeholder.OrEmpty()))
            AddWord(word);

    auto& answer = data.step->answer;
    whole->SetPlainText(answer ? answer->target.OrEmpty() : "");
    whole->node.SetActive(!data.isTyped);
    translation->SetPlainText(answer ? answer->translation.OrEmpty() : "");
    translation->node.SetActive(false);
    button->SetData({data.onTapped});
    button->SetInteractable(false);
    speaker->ClearAnimationState();
    sound->SetActive(!data.isTyped);
    node.SetActive(false);
}

void MediumTypingItem::AddWord(const GapWord& word) {
    Build words(gaps->node);
    if (!word.hasGap) {
        words.Text(Type::graded, EscapeMarkup(word.before));
        return;
    }
    auto& option = *data.step->options[gaps->Count()];
    std::string answer = AnswerOf(gaps->Count());
    auto alternatives = CleanAlternatives(option.alternatives);
    auto meaning = MeaningOf(option);
    std::string after = EscapeMarkup(word.after);
    // Punctuation never stands alone: after the gap it keeps to the meaning, or to the gap if there is none.
    bool endsWithGap = meaning.empty() && !after.empty();

    Build place = endsWithGap || !word.before.empty() ? words.Row() : words;
    auto addBeside = [&place](const std::string& text) { // a long answer shrinks, not what stands beside it
        auto& label = place.Text(Type::graded, text);
        label.node.GetOrAdd<LayoutElement>().SetMinWidth(label.PreferredWidth());
    };
    if (!word.before.empty()) addBeside(EscapeMarkup(word.before));
    gaps->Add(place.Add<ChunkInput>(gapStyle),
              {.longestText = LongestAnswer(usualPhrase, answer, alternatives),
               .leastWidth = emptyWidth,
               .doOnValueChanged = data.onValueChanged},
              answer, alternatives);
    if (endsWithGap) addBeside(after);
    for (auto& piece : meaning)
        words.Text(Type::graded, Small(piece) + (&piece == &meaning.back() ? after : ""));
}

void MediumTypingItem::Appear() {
    node.SetActive(true);
    fade = Play(DOFade(*group, 1, fadeSeconds));
}

// ---- While it is typed

std::vector<GradedGap> MediumTypingItem::Check(bool listened) {
    graded = gaps->Check(listened);
    bool right = ResultOf(graded) != Model::SessionItemResultCode::Incorrect;
    verdict->Show(right ? VerdictDisc::Correct : VerdictDisc::Incorrect);
    return graded;
}

void MediumTypingItem::TryAgain() {
    verdict->Show(VerdictDisc::None);
    gaps->TryAgain();
}

std::string MediumTypingItem::AnswerOf(size_t gap) const {
    return TextUtilities::CleanAnswer(*data.step->options[gap]->text->target);
}

void MediumTypingItem::ShowExpected() {
    for (size_t gap = 0; gap < graded.size(); ++gap)
        gaps->Field(gap).ShowCorrectAnswer(EscapeMarkup(AnswerOf(gap)), !graded[gap].IsRight());
}

// ---- As a whole

void MediumTypingItem::ShowWhole() {
    if (data.isTyped) whole->SetText(WholeText());
    gaps->node.SetActive(false);
    whole->node.SetActive(true);
    translation->node.SetActive(!translation->Text().empty());
    button->SetInteractable(true);
}

/// What the learner knew is green.
std::string MediumTypingItem::WholeText() const {
    std::string text;
    size_t gap = 0;
    for (auto& word : GapWordsOf(data.step->placeholder.OrEmpty())) {
        text += (text.empty() ? "" : " ") + EscapeMarkup(word.before);
        if (!word.hasGap) continue;
        std::string answer = "<font-weight=600>" + EscapeMarkup(AnswerOf(gap)) + "</font-weight>";
        text +=
            (graded[gap++].IsRight() ? Coloured(answer, Colours::green) : answer) + EscapeMarkup(word.after);
    }
    return text;
}

void MediumTypingItem::ShowSpeaking(bool speaking) {
    whole->SetTint(speaking ? Colours::blue : Colours::ink);
    translation->SetTint(speaking ? Colours::lightBlue : Colours::slate);
    mark->SetActive(!speaking);
    speaker->ToggleAudioStateAnimation(speaking);
}

} // namespace Tavro::UI
