#pragma once

#include "core/log/Logger.h"
#include "core/text/HoleText.h"
#include "engine/inject/Inject.h"
#include "engine/input/Pointer.h"
#include "ui/AudioEffectController.h"
#include "ui/View.h"

#include <optional>

namespace Tavro::UI {

class NlpWritingCorrectionTooltip;

/// A text with places to tap. One of them is selected at most: it stands on a plate, and a tooltip tells of
/// it. A second tap, or one on the tooltip, ends that.
///
/// A kind of text hands in its places by `Show` and says what else follows a tap.
class HighlightedClickableText : public View, public ClickHandler {
public:
    struct Data {
        Handle<NlpWritingCorrectionTooltip> tooltip;    ///< may be shared with other texts
        std::function<void()> onHighlightedWordPressed; ///< a place becomes the selected one
    };
    /// Nothing is selected then.
    void SetData(Data next);
    /// Leaves the tooltip as it is, for texts that share one.
    void ClearSelection();

protected:
    struct Style {
        Type text;
        Colour link;
        Colour selected;                 ///< the plate
        std::optional<Colour> underline; ///< the link's without one
        float underlineWidth = 2;
        Edges platePadding{4.5f, 3, 4.5f, 3};
        float plateRadius = 4;
        bool isRunningText = true; ///< blanks beside the places keep their plates clear of other words
    };
    explicit HighlightedClickableText(const Style& style) : style(style) {}

    struct Place {
        std::string text;
        std::string message; ///< what the tooltip says
        /// Markup with a link of its own, in place of a text. A tap on it goes to `HandleSpecialClickIds`.
        bool isMarker = false;
    };
    /// There is one place for each hole.
    void Show(HoleText newText, std::vector<Place> newPlaces);

    void Look(Build b) override;
    virtual const TextLink* LinkUnder(const Pointer& pointer) const;
    /// Whether that is all that follows the tap.
    virtual bool HandleSpecialClickIds(const std::string&) { return false; }
    virtual void OnWordClicked(size_t place);

    Handle<Label> textField;
    Inject<AudioEffectController> audioEffectController;

private:
    static constexpr Logger log = LogFactory::Create<HighlightedClickableText>();

    void OnPointerClick(Pointer& pointer) final;
    void Select(size_t place, Vec2 point);
    void UpdateText();
    std::string MarkupOf(size_t place) const;

    Style style;
    Data data;
    HoleText text;
    std::vector<Place> places;
    std::optional<size_t> selected;
};

} // namespace Tavro::UI
