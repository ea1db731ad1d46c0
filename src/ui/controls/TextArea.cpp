/*
 * Adds validity and keyboard avoidance to the writing pad. Each change of text goes through
 * OnValueChanged, which updates the placeholder, then `onChanged`, then `isValid`. The place
 * without a keyboard is noted on the first frame; from then on every change of the keyboard's
 * share starts a slide that sets the lift step by step.
 */
#include "ui/controls/TextArea.h"

#include "engine/input/InputField.h"
#include "engine/layout/LayoutElement.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float blockHeight = 667;
constexpr float belowArea = 86;
constexpr float aboveKeyboard = 20;
constexpr float highestMargin = 473;

constexpr float areaHeight = 160;
constexpr float slideSeconds = 0.1f;
constexpr float keyboardMayComeBack = 0.25f;

} // namespace

// A canvas 800 high with a share of 0.4 has a gutter of 66.5 and a keyboard of 320, so the area
// rises 320 - 66.5 - 86 + 20 = 187.5. With a share of 0.1 the sum is negative and the lower limit
// of 86 holds.
float TextAreaMargin(float canvasHeight, float keyboardShare) {
    float gutter = (canvasHeight - blockHeight) / 2;
    float keyboard = canvasHeight * keyboardShare;
    return std::clamp(keyboard - gutter - belowArea + aboveKeyboard, belowArea, highestMargin);
}

TextAreaBase::TextAreaBase() : WritingPad(Type::lead, {20, 16, 20, 16}) {}

void TextAreaBase::Look(Build b) {
    node.rect.SetSize({Space::textWidth, areaHeight});
    node.Add<LayoutElement>().SetPreferred({Space::textWidth, areaHeight}).SetFlexible({1, -1});
    WritingPad::Look(b);
}

void TextAreaBase::OnCreated() {
    WritingPad::OnCreated();
    inputField->ended.Subscribe(life, [this](InputField::End) { onEndEditing.Fire(); });
}

void TextAreaBase::OnFirstFrame() {
    lowerLeft = node.rect.OffsetMin();
    upperRight = node.rect.OffsetMax();
    spare = std::max(0.f, node.rect.Height() - areaHeight);
    keyboardHeightHandler->ratioChanged.Subscribe(life, [this](float share) { OnKeyboard(share); });
}

// ---- Text

void TextAreaBase::OnValueChanged(const std::string& text) {
    WritingPad::OnValueChanged(text);
    // A listener of `onChanged` may take this area away, so `self` is asked before `isValid` is
    // touched.
    Handle<TextAreaBase> self = this;
    onChanged.Set(text);
    if (self) isValid.Set(validator ? validator->Validate(text) : !text.empty());
}

void TextAreaBase::SetValidator(std::shared_ptr<Validator> next) {
    validator = std::move(next);
    // Judges the present text at once by the new rule, instead of waiting for the next key.
    OnValueChanged(Text());
}

// ---- Keyboard

void TextAreaBase::OnKeyboard(float share) {
    float canvasHeight = node.stage.CanvasSize().y;
    float target = share > 0 ? TextAreaMargin(canvasHeight, share) : 0;
    log.Debug("{height}/{share}/{bottom}", canvasHeight, share, target);

    auto move = To(*this, &TextAreaBase::Lift, &TextAreaBase::SetLift, target, slideSeconds);
    // Going down waits a moment, so that a keyboard that returns within it finds the area still
    // raised.
    if (share <= 0) move.Delay(keyboardMayComeBack);
    Change(slide, move);
}

void TextAreaBase::SetLift(float next) {
    lift = next;
    // Gives up spare height before the top moves. An area 220 high has 60 to spare: a lift of 50
    // raises only the lower edge, while 100 raises the upper one by 40 and leaves 160.
    node.rect.SetOffsets(lowerLeft + Vec2{0, lift}, upperRight + Vec2{0, std::max(0.f, lift - spare)});
}

} // namespace Tavro::UI
