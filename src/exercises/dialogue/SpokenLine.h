#pragma once

#include "media/audio/AudioStateIcon.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"

namespace Engine {
class HorizontalGroup;
}

namespace Tavro::UI {

/// A line of a dialogue at its speaker's side, with a loudspeaker beside it. It fills a row of its column,
/// and a touch anywhere in it asks to hear the line.
class SpokenLine : public View {
public:
    static constexpr float width = 285;

protected:
    /// What stands on the plate, from top to bottom.
    virtual void LookOfPlate(Build plate) = 0;
    void SetSide(bool isUser);
    void SetMargins(Edges margins);
    /// The loudspeaker stands only beside lines that can be heard.
    void OfferSound(const std::shared_ptr<AudioHandle>& sound);

    Handle<HorizontalGroup> row;
    Handle<Shape> bubble; ///< the plate
    Handle<Node> loudspeaker;
    Handle<AudioStateIcon> audioState; ///< sends out waves over it
    Handle<ButtonNoLinkedGraphic> button;

private:
    void Look(Build b) final;
};

} // namespace Tavro::UI
