/*
 * Builds a dialogue line as a speech plate and folds it by one share, from 0 (open, with room for
 * the listen disc) to 1 (only the bubble's margins). Look makes the panel and the disc that
 * SetFolded and SetListening go through, so it has to run before them.
 */
#include "exercises/speaking/AnswerRevealerRecited.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "exercises/dialogue/ConversationBubble.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr float roomForButton = Space::touch + 6;

void AnswerRevealerRecited::Look(Build b) {
    node.Add<LayoutElement>().SetFlexible({1, -1});
    node.Add<HorizontalGroup>(LinearStyle{.align = Align::UpperRight});

    Build line = b.Column({.width = ConversationBubble::width, .plate = Plate::Speech(Colours::sky, true)});
    line.Target().Get<LayoutElement>()->SetFlexible({0, -1});
    panel = line;
    background = *panel->Get<Shape>();
    button = panel->Add<ButtonNoLinkedGraphic>(false);
    discs = line;
    speechBubbleButton = AddDisc("ListenInLine", Icons::listen);
    Node& disc = speechBubbleButton->node;
    // The column leaves the disc out, so it can stand in the corner; its room comes from the top
    // padding that SetFolded sets.
    disc.GetOrAdd<LayoutElement>().SetIgnored(true);
    disc.Add<Engine::Group>();
    disc.rect.SetAnchors({0, 1});
    disc.rect.SetPivot({0, 1});
    disc.rect.SetPosition({ConversationBubble::margins.left, -ConversationBubble::margins.top});
    AddTexts(line, Type::bubble);
    SetFolded(0);
}

Tween AnswerRevealerRecited::Fold(float seconds) {
    return To(*this, &AnswerRevealerRecited::Folded, &AnswerRevealerRecited::SetFolded, 1, seconds);
}

void AnswerRevealerRecited::SetFolded(float share) {
    folded = share;
    Edges padding = ConversationBubble::margins;
    padding.top += roomForButton * (1 - share);
    panel->Get<LayoutGroup>()->SetPadding(padding);
    auto& disc = *speechBubbleButton->node.Get<Engine::Group>();
    // A share of 0.25 gives an alpha of 0.5; past 0.5 it would fall below 0 without the max.
    disc.SetAlpha(std::max(0.f, 1 - 2 * share)); // before the text comes to its place
    disc.blocksTouches = share == 0;
}

void AnswerRevealerRecited::SetListening(const ListenButton::Data& listening) {
    speechBubbleButton->SetData(listening);
    // A click on the plate is passed on to the disc, so both start the same listening.
    button->SetData({.onPointerClicked = [button = speechBubbleButton] { button->DoButtonPressed(); }});
}

} // namespace Tavro::UI
