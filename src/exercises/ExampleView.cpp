#include "exercises/ExampleView.h"

#include "engine/draw/Group.h"
#include "engine/text/Label.h"
#include "lesson/ShrinkToFit.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconButtons.h"

namespace Tavro::UI {

static constexpr float lowestText = 616; // on low screens the button begins below it

void ExampleView::Look(Build b) {
    group = node.Add<Engine::Group>();
    listenButton = b.At(places.listen.x, places.listen.y, 52, 52, Hold::Centre).Add<ListenButton>();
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
    node.SetActive(false);
    title->SetPlainText(data.example ? data.example->target.OrEmpty() : "");
    description->SetPlainText(data.example ? data.example->translation.OrEmpty() : "");
    listenButton->SetData({.audio = data.audio, .onListen = data.onListen});
    hintButton->SetData({.onPointerClicked = [this] { ShowTip(); }});
    tip.SetTip(data.popupParent, data.tip, [this] {
        tip.Hide();
        auto proceed = data.onContinue;
        proceed();
    });
}

bool ExampleView::HasContent() const {
    return HasTip() || !title->ShownText().empty();
}

void ExampleView::Show(bool tipIsForced) {
    node.SetActive(true);
    group->SetAlpha(0);
    fade =
        Play(DOFade(*group, 1, animationParams->exampleFadeDuration).Ease(animationParams->exampleFadeEase));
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
