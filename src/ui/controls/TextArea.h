#pragma once

#include "client/Validator.h"
#include "core/log/Logger.h"
#include "engine/reactive/Property.h"
#include "ui/controls/WritingPad.h"

namespace Tavro::UI {

/// How far a text area rises so that the keyboard, which covers a share of the canvas, leaves it free. Text
/// areas stand in the 667 high block in the middle of the screen.
float TextAreaMargin(float canvasHeight, float keyboardShare);

/// A field of several lines that keeps above the keyboard.
class TextAreaBase : public WritingPad {
public:
    const Property<bool>& IsValid() const { return isValid; }
    /// Without a validator, anything but nothing is valid.
    void SetValidator(std::shared_ptr<Validator> next);

    Property<std::string> onChanged;
    Event<> onEndEditing;

protected:
    TextAreaBase();
    void Look(Build b) override;
    void OnCreated() override;
    void OnFirstFrame() override;

private:
    static constexpr Logger log = LogFactory::Create<TextAreaBase>();

    void OnValueChanged(const std::string& text) override;
    void OnKeyboard(float share);
    float Lift() const { return lift; }
    void SetLift(float next);

    std::shared_ptr<Validator> validator;
    Property<bool> isValid{false};
    // As it stands without a keyboard.
    Vec2 lowerLeft;
    Vec2 upperRight;
    float spare = 0; ///< height that it can do without; then its upper edge rises, too
    float lift = 0;
    TweenSlot slide;
};

class TextAreaPrimary : public TextAreaBase {
public:
    struct Data {
        std::function<void()> onSelected;
        std::function<void()> onDeselected;
    };
    void SetData(Data next) { data = std::move(next); }

private:
    void DoOnSelect() override {
        if (auto callback = data.onSelected) callback();
    }
    void DoOnDeselect() override {
        if (auto callback = data.onDeselected) callback();
    }
    Data data;
};

} // namespace Tavro::UI
