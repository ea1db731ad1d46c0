/*
 * Replaces a finished exercise by its example sentence and leads the learner on, through the
 * grammar tip where it is forced. SetData fills the texts and buttons while the view is hidden;
 * Show then fades the exercise out and the example in, and gives the screen's continue button its
 * new task. So SetData must come before Show, which uses the nodes and functions kept in `data`.
 */
#include "exercises/ExampleView.h"

#include "engine/draw/Group.h"
#include "engine/text/Label.h"
#include "lesson/ShrinkToFit.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconButtons.h"

namespace Tavro::UI {

static constexpr float lowestText = 616; // on low screens the button begins below it

void ExampleView::Look(Build b) {
    // It is added before the box, so it lies outside `news` and takes no part in that group's
    // fade.
    listenButton = b.At(places.listen.x, places.listen.y, 52, 52, Hold::Centre).Add<ListenButton>();
    b = b.Box();
    news = b.Target().Add<Engine::Group>();
    hintButton = b.At(places.hint.x, places.hint.y, 52, 52, Hold::Centre).Add<IconButtonBasicSmallHint>(52);

    Build texts =
        b.At(32, places.texts, 311, lowestText - places.texts, Hold::Centre).Box().Column({.gap = 8});
    texts.Target().Add<ShrinkToFit>();
    title = texts.Text(Type::h2.Centred());
    description = texts.Text(Type::body.In(Colours::slate).Centred());
}

void ExampleView::SetData(Data next) {
    data = std::move(next);
    fade = Tween();
    data.exercise->node.SetActive(true);
    node.SetActive(false);
    title->SetPlainText(data.example ? data.example->target.OrEmpty() : "");
    description->SetPlainText(data.example ? data.example->translation.OrEmpty() : "");
    listenButton->SetData({.audio = data.audio, .onListen = data.onListen});
    hintButton->SetData({.onPointerClicked = [this] { ShowTip(); }});
    tip.SetTip(data.popupParent, data.tip, [this] {
        tip.Hide();
        // A copy is called: going on may lead to SetData, which replaces `data` and would destroy
        // the function while it runs.
        auto proceed = data.onContinue;
        proceed();
    });
}

// The title stays empty without an example, so a translation alone doesn't count.
bool ExampleView::HasContent() const {
    return HasTip() || !title->ShownText().empty();
}

void ExampleView::Show(bool tipIsForced) {
    node.SetActive(true);
    news->SetAlpha(0);
    auto fadeTo = [this](Engine::Group& group, float alpha) {
        return DOFade(group, alpha, animationParams->exampleFadeDuration)
            .Ease(animationParams->exampleFadeEase);
    };
    Sequence change; // one after the other: their texts stand in the same place
    change.Append(fadeTo(*data.exercise, 0).OnComplete([this] { data.exercise->node.SetActive(false); }));
    change.Append(fadeTo(*news, 1));
    fade = Play(change);
    // A forced tip takes over the continue button, so this one would only be a second way to the
    // same sheet.
    hintButton->node.SetActive(HasTip() && !tipIsForced);
    if (tipIsForced)
        data.continueButton->SetData({.text = localizationContext->GetString("See the tip"),
                                      .onPointerClicked = [this] { ShowTip(); }});
    else
        data.continueButton->SetData({.onPointerClicked = data.onContinue});
}

void ExampleView::ShowTip() {
    if (data.onTip) data.onTip();
    tip.Show();
}

} // namespace Tavro::UI
