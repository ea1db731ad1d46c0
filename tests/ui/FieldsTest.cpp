/*
 * Types into text fields and text areas and checks labels, callbacks, focus and the way areas move
 * for the keyboard. Callbacks write words into one list, so both the events and their order can be
 * compared. Selecting comes first, since typed text and keys go to the field that holds the focus.
 * The simulated keyboard's height is a share of the screen, and the expected lift comes from the
 * same function that has its own table of cases.
 */
#include "engine/draw/Picture.h"
#include "engine/input/InputField.h"
#include "engine/text/Label.h"
#include "ui/controls/InputFieldPrimary.h"
#include "ui/controls/TextArea.h"
#include "ui/testing/ToolkitStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Fields : testing::Test {
    ToolkitStage stage;
    Build root{stage.Root()};
    std::vector<std::string> told;

    std::vector<std::string> Take() { return std::exchange(told, {}); }
    // Copies the word into the callback, which outlives this call, and writes to the fixture's
    // list.
    auto Note(std::string what) {
        return [this, what] { told.push_back(what); };
    }
    InputFieldPrimaryGeneric& AddName() {
        auto& field = root.Add<InputFieldPrimaryGeneric>();
        field.SetData({.label = "Nombre",
                       .onSelected = Note("selected"),
                       .onDeselected = Note("deselected"),
                       .onSubmit = [this](std::string text) { told.push_back("submit " + text); }});
        stage.Advance();
        return field;
    }
    // Above 1 the label fills the empty field as a large prompt; at 1 it has made room for the
    // text.
    float LabelScale(InputFieldBase& field) { return field.node.FindChild("Text")->rect.Scale().x; }
};

TEST_F(Fields, TheLabelMakesRoomForTheText) {
    auto& field = AddName();
    EXPECT_GT(LabelScale(field), 1);
    stage.Tap("Field");
    stage.Advance(0.3f);
    EXPECT_EQ(LabelScale(field), 1);
    stage.Type("Lu");
    EXPECT_EQ(field.onChanged.Get(), "Lu");
    stage.Press(Key::Backspace);
    stage.Press(Key::Backspace);
    EXPECT_EQ(LabelScale(field), 1) << "it stays while the field is selected";
    // A tap well below the field takes the focus away. Only now, empty and unselected, does the
    // label grow back.
    stage.TapAt({0, -300});
    stage.Advance(0.3f);
    EXPECT_GT(LabelScale(field), 1);

    // Set by code, the text moves the label without a step of the stage.
    field.SetText("Lucía");
    EXPECT_EQ(LabelScale(field), 1);
    EXPECT_TRUE(field.IsValid());
    EXPECT_EQ(field.node.GetInChildren<Icon>()[0]->Tint(), Colours::green);
}

TEST_F(Fields, OnlyTheKeyboardsKeySubmits) {
    AddName();
    stage.Tap("Field");
    stage.Type("Ana");
    // Leaving the field reports the loss of focus but submits nothing, although text was typed.
    // With Enter the field is deselected first and submits after that.
    stage.TapAt({0, -300});
    EXPECT_THAT(Take(), ElementsAre("selected", "deselected"));
    stage.Tap("Field");
    stage.Press(Key::Enter);
    EXPECT_THAT(Take(), ElementsAre("selected", "deselected", "submit Ana"));
}

TEST_F(Fields, TheKeyLeadsToTheNextField) {
    auto& name = AddName();
    auto& password = root.At(32, 100, 311, 54).Add<InputFieldPrimaryPassword>();
    name.SetNextField(password);
    stage.Advance();
    name.Select();
    stage.Press(Key::Enter);
    stage.Type("mango");
    EXPECT_EQ(password.Text(), "mango");
}

TEST_F(Fields, TheEyeShowsThePasswordAndKeepsTheKeyboard) {
    auto& field = root.Add<InputFieldPrimaryPassword>();
    field.SetData({.label = "Contraseña", .isNewPassword = true});
    stage.Advance();
    auto& native = *field.node.FindChild("Field")->Get<InputField>();
    EXPECT_EQ(native.autofill, InputField::Autofill::NewPassword);
    field.Select();
    stage.Type("mango");
    Node& eye = field.node.GetInChildren<Icon>()[0]->node;
    // The first tap on the eye shows the text and the second hides it again. The field must stay
    // selected both times, or the keyboard would close.
    for (auto content : {InputField::Content::Standard, InputField::Content::Password}) {
        stage.TapAt(eye.rect.CanvasCentre());
        EXPECT_EQ(native.ContentType(), content);
        EXPECT_TRUE(native.Selected());
    }
    EXPECT_GT(native.Style().characterSpacing, 0);
}

TEST_F(Fields, WithoutALabelOnlyTheCallbacksAreTaken) {
    auto& field = AddName();
    // Without a label the content type is ignored and the old label stays. The new callback
    // replaces the old one, otherwise "selected" would be in the list.
    field.SetData({.contentType = InputField::Content::Email, .onSelected = Note("new")});
    field.Select();
    EXPECT_THAT(Take(), ElementsAre("new"));
    EXPECT_TRUE(stage.Sees("Nombre"));
    EXPECT_EQ(field.node.FindChild("Field")->Get<InputField>()->ContentType(), InputField::Content::Standard);
}

TEST(TextArea, RisesAsFarAsTheKeyboardNeeds) {
    struct Case {
        float height, share, margin;
    };
    // The first margin is 667 * 0.4 = 266.8 less 66. The same sum would give 534 for the second
    // and a negative number for the last, where 367.5 and 86 are expected, so the lift is limited
    // at both ends.
    for (auto& c : {Case{667, 0.4f, 200.8f}, {1000, 0.6f, 367.5f}, {1000, 0.9f, 473}, {812, 0.05f, 86}})
        EXPECT_NEAR(TextAreaMargin(c.height, c.share), c.margin, 0.01f);
}

TEST_F(Fields, ATextAreaWaitsBeforeItComesDown) {
    auto& area = root.Add<TextAreaPrimary>();
    stage.Advance();
    float start = area.node.rect.OffsetMin().y;
    float height = area.node.rect.Height();
    auto bottom = [&] { return area.node.rect.OffsetMin().y - start; };
    auto& keyboard = stage.device.keyboard.height;

    keyboard.Set(0.4f);
    stage.Advance(0.15f);
    float up = bottom();
    EXPECT_NEAR(up, TextAreaMargin(812, 0.4f), 0.5f);
    EXPECT_EQ(area.node.rect.Height(), height);
    keyboard.Set(0);
    // The keyboard is gone for 0.2 s and returns, as when the focus changes fields, and the area
    // must not dip. When it stays away, the area is still up after 0.2 s and down after 0.4 s.
    stage.Advance(0.2f);
    keyboard.Set(0.4f);
    stage.Advance(0.5f);
    EXPECT_EQ(bottom(), up);
    keyboard.Set(0);
    stage.Advance(0.2f);
    EXPECT_EQ(bottom(), up);
    stage.Advance(0.2f);
    EXPECT_EQ(bottom(), 0);
}

TEST_F(Fields, FromFieldToFieldThePageStaysAboveTheKeyboard) {
    auto& first = root.Named("First").At(32, 300, 311, 160).Add<TextAreaPrimary>();
    auto& second = root.Named("Second").At(32, 500, 311, 160).Add<TextAreaPrimary>();
    stage.Advance();
    float start = second.node.rect.OffsetMin().y;
    stage.TapAt(first.node.rect.CanvasCentre());
    stage.device.keyboard.height.Set(0.4f);
    stage.Advance(1);
    // The keyboard keeps its height here, so the second area can't wait for a change of height to
    // rise.
    stage.TapAt(second.node.rect.CanvasCentre());
    stage.Advance(1);
    EXPECT_NEAR(second.node.rect.OffsetMin().y - start, TextAreaMargin(812, 0.4f), 0.5f);
}

TEST_F(Fields, ATextAreaTakesSeveralLines) {
    auto& area = root.Add<TextAreaPrimary>();
    area.SetPlaceholder("Cuéntanos");
    stage.Advance();
    EXPECT_FALSE(area.IsValid().Get());
    stage.Tap("Field");
    stage.Type("uno");
    // Enter breaks the line here and does not submit. An area counts as valid once it has text,
    // and clearing it brings the placeholder back.
    stage.Press(Key::Enter);
    stage.Type("dos");
    EXPECT_EQ(area.Text(), "uno\ndos");
    EXPECT_TRUE(area.IsValid().Get());
    EXPECT_FALSE(stage.Sees("Cuéntanos"));
    area.ClearInput();
    stage.Advance();
    EXPECT_TRUE(stage.Sees("Cuéntanos"));
}

} // namespace
} // namespace Tavro::UI
