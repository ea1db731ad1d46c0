/*
 * Lays out matching cards in a grid, with a row for each state and a column each for text, picture
 * and audio. Cards start in their row's state and step through the others when touched.
 */
#include "devtools/playground/Pages.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Stage.h"
#include "exercises/matching/MatchingItem.h"
#include "media/audio/SessionItemAudioController.h"
#include "ui/theme/Art.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI::Playground {

/// A row for each state. A touch brings the next state.
void MatchingCards(Build page) {
    using Kind = Model::SessionItemMatchingOptionType;
    // Has to agree with the number of values in MatchingItem::State, because 0 to 5 are cast to
    // it. As a constant it can be used in the callback below without a capture.
    constexpr int states = 6;
    for (int state = 0; state < states; ++state) {
        float x = 20;
        for (Kind kind : {Kind::Text, Kind::Image, Kind::Audio}) {
            auto option = Make(Model::SessionItemMatchingOption{.type = kind, .text = "the train"});
            // Columns start at 20, 136 and 252, rows at 120 to 555.
            Node& place = page.At(x, 120 + 87 * float(state), 103, 75).Box();
            MatchingItem& card = MatchingItem::Make(place, *option);
            card.node.rect.Fill();
            card.SetData({.option = option,
                          .onTouched =
                              [](MatchingItem& touched) {
                                  // After state 5 comes (5 + 1) % 6 = 0 again.
                                  int next = (int(touched.CurrentState()) + 1) % states;
                                  touched.SetState(MatchingItem::State(next));
                              },
                          .onDragged = [](MatchingItem&) {}});
            card.SetState(MatchingItem::State(state));
            for (auto* picture : card.node.GetInChildren<ImageContainerFetched>()) {
                // The option has just a type and a text, so the drawing is put into the picture
                // directly and made opaque.
                picture->GetImageRef().Show(page.Target().stage.container.Get<Art>()->Get("lesson-train"));
                picture->GetImageRef().SetAlpha(1);
            }
            x += 116;
        }
    }
}

} // namespace Tavro::UI::Playground
