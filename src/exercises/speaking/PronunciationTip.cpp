/*
 * Turns an item and the backend's answer into two paragraphs: how the sound was heard and how it
 * is made. SetData fills them, closes the tip, and decides whether it is empty and whether the
 * word can be tapped. Expand or ShowFirstPart then opens it, and ShowSecondPart adds the rest.
 */
#include "exercises/speaking/PronunciationTip.h"

#include "core/text/TagReplacer.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "ui/UIExtensions.h"

#include <algorithm>

namespace Tavro::UI {

void PronunciationTip::Look(Build b) {
    node.Add<LayoutElement>().SetFlexible({1, -1});
    node.Add<Shape>(Colours::air, Corners::All(Radius::largeCard));
    node.Add<VerticalGroup>(LinearStyle{.padding = {20, 18, 20, 20}, .spacing = 15});
    node.Add<Engine::Group>();
    howHeard = b.Add<TipParagraph>();
    howHeard->Word().node.name = "OwnWord";
    howMade = b.Add<TipParagraph>();
    howMade->Word().node.name = "ModelWord";
}

std::string FeedbackFor(const Model::SessionItemPronunciation& item, const Model::TalpenResponse& response) {
    // Targets and predictions are both read at 0 below, so empty lists have to leave here.
    if (item.multipleTargets || item.targets.empty() || response.predictions.empty()) return {};
    std::string heard = response.predictions[0].OrEmpty();
    if (heard.empty() || heard == "Correct" || heard == "Unclear") return {}; // not a known mistake
    auto& feedbacks = item.targets[0]->feedbacks;
    auto fits = [&](auto& feedback) { return feedback && feedback->key == heard; };
    auto found = std::ranges::find_if(feedbacks, fits);
    return found == feedbacks.end() ? "" : (*found)->content.OrEmpty();
}

/// Words in bold are in ink, too.
static std::string MarkupOf(const std::string& text) {
    static const std::string bold = "<font-weight=600><color=#" + HexOf(Colours::ink) + ">";
    static const Tag emphasis[] = {{"[b]", bold}, {"[/b]", "</color></font-weight>"}};
    // Emphasis goes first, so that [b] already carries the ink colour when the general tags are
    // replaced.
    return TagReplacer().Replace(TagReplacer(emphasis).Replace(text));
}

void PronunciationTip::SetData(const Data& next) {
    auto& item = *next.item;
    std::string feedback = FeedbackFor(item, *next.response);
    std::string howTo = item.tip ? item.tip->description.OrEmpty() : "";
    isEmpty = howTo.empty();
    showButtons = !isEmpty && !feedback.empty();
    // Feedback proves that the item has a first target, as FeedbackFor gives none without it.
    if (showButtons) {
        const std::string& word = *item.targets[0]->word;
        howHeard->SetText(MarkupOf(feedback) + ": ", Icons::replay, word, Colours::red,
                          next.onClickedUserMistake);
        howMade->SetText(MarkupOf(howTo) + ": ", Icons::listen, word, Colours::green, next.onClickedExample);
    } else {
        howHeard->SetText("");
        howMade->SetText(MarkupOf(howTo) + ".");
    }
    Shrink();
}

void PronunciationTip::Expand(float seconds) {
    node.SetActive(true);
    howMade->node.SetActive(true);
    auto& group = *node.Get<Engine::Group>();
    // A new opening starts from invisible, even if an earlier fade got to 1.
    group.SetAlpha(0);
    Change(fade, DOFade(group, 1, seconds));
}

void PronunciationTip::ShowFirstPart(float seconds) {
    Expand(seconds);
    // Expand switches the second part on, so hiding it has to come after.
    howMade->node.SetActive(false);
}

} // namespace Tavro::UI
