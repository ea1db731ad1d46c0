/*
 * Checks text editing in two layers: first the bare TextEdit, from strings in which marks stand
 * for caret and selection, then InputField on a stage that is tapped, typed on and dragged. Parse
 * turns a marked string into an edit and Marked turns it back, so a case reads as before, change,
 * after. The Field fixture writes what its fields tell into one list, in the order it was told.
 * Heard empties that list, so an expectation covers just what came since the last one.
 */
#include "engine/input/InputField.h"
#include "engine/layout/ScrollArea.h"
#include "engine/testing/TestStage.h"

#include <gmock/gmock.h>

namespace Engine {
namespace {

using testing::ElementsAre;

// ---- Editing. In the cases "|" is the caret and "^" the other end of the selection.

TextEdit Parse(std::string_view marked) {
    std::string text;
    // Positions count code points, not bytes. An anchor of -1 means that no "^" was met.
    int caret = 0, anchor = -1, at = 0;
    for (char c : marked) {
        if (c == '|')
            caret = at;
        else if (c == '^')
            anchor = at;
        else {
            text += c;
            // A UTF-8 byte of the form 10xxxxxx continues a character, so it adds no position: "ñ"
            // has two bytes and moves `at` by one.
            if ((c & 0xC0) != 0x80) ++at;
        }
    }
    TextEdit edit;
    edit.SetText(text, true);
    // Without "^" the anchor falls on the caret and nothing is selected; "^uno| dos" gives anchor
    // 0 and caret 3.
    edit.Select(anchor < 0 ? caret : anchor, caret);
    return edit;
}

std::string Marked(const TextEdit& edit) {
    // Decoded first, because caret and anchor count code points and would be wrong as byte
    // offsets.
    std::u32string text = edit.Text();
    int caret = edit.Caret();
    if (edit.HasSelection()) {
        text.insert(text.begin() + edit.Anchor(), U'^');
        // The "^" just put in shifts what stands behind it. With anchor 1 and caret 2 in "abcd"
        // the caret goes to 3, which gives "a^b|cd"; a caret in front of the anchor stays.
        if (edit.Anchor() < caret) ++caret;
    }
    text.insert(text.begin() + caret, U'|');
    return Unicode::Encode(text);
}

// Inserted text is cleaned: without `lines` a tab or a line break becomes one blank, with it each
// kind of break becomes "\n". A zero width joiner stays between emoji and is dropped between
// letters. A step by Character takes a whole cluster, so an emoji joined from three code points
// goes in one stroke.
TEST(TextEdit, Edits) {
    using Step = TextEdit::Step;
    struct Case {
        std::string before;
        std::function<void(TextEdit&)> change;
        std::string after;
    };
    auto insert = [](std::string text, bool lines = false) {
        // Captures copies, since the returned function runs after the parameters are gone.
        return [=](TextEdit& e) { e.Insert(text, lines); };
    };
    auto erase = [](Step step, bool forwards) { return [=](TextEdit& e) { e.Erase(step, forwards); }; };
    auto move = [](Step step, bool forwards, bool select = false) {
        return [=](TextEdit& e) { e.MoveCaret(step, forwards, select); };
    };
    // A selection is erased alone, whatever the step, and a plain move only collapses it to its
    // near end. SetCaret never lands inside a cluster: 3 in an emoji that spans 1 to 4 becomes 1.
    // Behind the end it is cut, 99 to 2 for "ab".
    for (auto& [before, change, after] : std::vector<Case>{
             {"ma|na", insert("ñ"), "mañ|na"},
             {"^uno| dos", insert("tres"), "tres| dos"},
             {"|", insert("a\tb\r\nc\nd\x01\xff"), "a b c d|"},
             {"|", insert("a\r\nb\rc", true), "a\nb\nc|"},
             {"<|>", insert("\u00a0\u202aana@\u200bcorreo\ufeff.com\u202c\u3000\r\n"), "<ana@correo.com|>"},
             {"<|>", insert("a\u00a0b\u2003\n", true), "<a b \n|>"},
             {"I|am", insert("\u00a0"), "I |am"},
             {"a |", insert(" b "), "a  b |"},
             {"w|s", insert("\u200dork\u00ad"), "work|s"},
             {"|", insert("q\u03011️⃣❤️‍🔥👩🏽‍🚀🏴󠁧󠁢󠁥󠁮󠁧󠁿\u200b"),
              "q\u03011️⃣❤️‍🔥👩🏽‍🚀🏴󠁧󠁢󠁥󠁮󠁧󠁿|"},
             {"👩|👦", [](TextEdit& e) { e.Insert("\u200d", false), e.Insert("👧", false); }, "👩\u200d👧|👦"},
             {"a|o", insert("n\u0303"), "añ|o"},
             {"^xe|s", [](TextEdit& e) { e.Insert("e", false), e.Insert("\u0301", false); }, "é|s"},
             {"ni\u00f1o|", erase(Step::Character, false), "niñ|"},
             {"a👩‍👧|b", erase(Step::Character, false), "a|b"},
             {"a|🇨🇴b", erase(Step::Character, true), "a|b"},
             {"q\u0301|", erase(Step::Character, false), "|"},
             {"|", erase(Step::Character, false), "|"},
             {"el perro,  |no", erase(Step::Word, false), "el |no"},
             {"^el| perro", erase(Step::Word, true), "| perro"},
             {"a👩‍👧|b", move(Step::Character, false), "a|👩‍👧b"},
             {"a^bc|d", move(Step::Character, false), "a|bcd"},
             {"a|bcd", move(Step::Character, true, true), "a^b|cd"},
             {"it's| ok", [](TextEdit& e) { e.SelectWordAt(2); }, "^it's| ok"},
             {"a👩‍👧b|", [](TextEdit& e) { e.SetCaret(3); }, "a|👩‍👧b"},
             {"ab|", [](TextEdit& e) { e.SetCaret(99); }, "ab|"},
         }) {
        TextEdit edit = Parse(before);
        change(edit);
        EXPECT_EQ(Marked(edit), after) << "from " << before;
    }
}

// Too long a text is shortened to the limit, not refused as a whole.
TEST(TextEdit, AHugePasteIsCut) {
    TextEdit edit;
    edit.Insert(std::string(1000000, 'x'), false);
    EXPECT_EQ(edit.Length(), int(TextEdit::maxLength));
}

// ---- The field on the screen

class Field : public testing::Test {
protected:
    // Fields are 30 high, so with y at -100 or above a tap at {0, -200} meets none of them.
    InputField& Add(std::string name, float y) {
        Node& node = stage.Root().AddChild(std::move(name));
        node.rect.SetSize({200, 30});
        node.rect.SetY(y);
        auto& field = node.Add<InputField>();
        auto& life = field.life;
        // Read back from the node, as `name` was moved from above. The handlers keep copies of it.
        std::string who = node.name;
        field.changed.Subscribe(life, [=, this](auto& text) { heard.push_back(who + " text " + text); });
        field.caretMoved.Subscribe(life, [=, this] { heard.push_back(who + " caret"); });
        field.selected.Subscribe(life, [=, this](bool on) { heard.push_back(who + (on ? " on" : " off")); });
        field.ended.Subscribe(life, [=, this](InputField::End end) {
            // Indexed by the value of InputField::End, so the order here must follow the order
            // there.
            const char* names[] = {"done", "next", "cancel", "programmatic", "elsewhere"};
            heard.push_back(who + " " + names[int(end)]);
        });
        field.submitted.Subscribe(life, [=, this](auto& text) { heard.push_back(who + " submit " + text); });
        return field;
    }
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }

    std::vector<std::string> heard; // outlives the stage, whose fields say good-bye
    // Has to stay below `heard`: members are destroyed in reverse order.
    TestStage stage;
};

// The order is part of the promise: "off" comes before the reason, the reason before "submit", and
// the next field turns on last.
TEST_F(Field, TellsWhatTheLearnerDoesInOrder) {
    InputField& name = Add("name", 100);
    InputField& mail = Add("mail", 0);
    name.next = mail;
    stage.Tap("name");
    stage.Type("sí");
    EXPECT_THAT(Heard(), ElementsAre("name on", "name text s", "name caret", "name text sí", "name caret"));
    stage.Press(Key::Enter);
    EXPECT_THAT(Heard(), ElementsAre("name off", "name next", "name submit sí", "mail on"));
    stage.TapAt({0, -200});
    EXPECT_THAT(Heard(), ElementsAre("mail off", "mail elsewhere"));
    mail.Select();
    mail.Deselect();
    EXPECT_THAT(Heard(), ElementsAre("mail on", "mail off", "mail programmatic"));
    mail.Select();
    // No next field is set here, so Enter ends with "done". The text is empty, which leaves the
    // blank behind "submit".
    stage.Press(Key::Enter);
    EXPECT_THAT(Heard(), ElementsAre("mail on", "mail off", "mail done", "mail submit "));
    mail.Select();
    // Switching the node off has to give up the focus too, without a call to Deselect.
    mail.node.SetActive(false);
    EXPECT_FALSE(stage.stage.input.focus.Get());
}

// Only `next` is set, and the way back must be found from it. The first press leads from password
// to mail, the repeated one does nothing, the third leads to name and the fourth changes nothing.
TEST_F(Field, ShiftAndTabLeadBack) {
    InputField& name = Add("name", 100);
    InputField& mail = Add("mail", 0);
    InputField& password = Add("password", -100);
    name.next = mail;
    mail.next = password;
    password.Select();
    auto back = [&](bool repeated) {
        // Shift and the repeat flag need the whole key event, so it goes straight to the input.
        stage.stage.input.Press({.key = Key::Tab, .shift = true, .repeated = repeated});
        stage.Advance();
    };
    back(false);
    back(true);
    EXPECT_TRUE(mail.Selected());
    back(false);
    back(false);
    EXPECT_TRUE(name.Selected()) << "nothing stands before the first";
}

TEST_F(Field, CopiesAnewWhatAnotherProgramReplaced) {
    InputField& field = Add("field", 0);
    field.SetText("hola");
    field.Select();
    stage.Press(Key::SelectAll);
    stage.Press(Key::Copy);
    // Changed on the device, without a word to the field. If the field skipped the write because
    // it had copied the same "hola" before, "adiós" would remain.
    stage.device.clipboard.text = "adiós";
    stage.Press(Key::Cut);
    EXPECT_EQ(stage.device.clipboard.text, "hola");
}

TEST_F(Field, KeepsTheKeyboardIfTold) {
    InputField& answer = Add("answer", 0);
    answer.keepsFocus = true;
    stage.Tap("answer");
    stage.TapAt({0, -200});
    stage.Press(Key::Enter);
    // There is no "off" in the list: Enter still tells its end and submits, but neither it nor the
    // tap outside deselects.
    EXPECT_THAT(Heard(), ElementsAre("answer on", "answer done", "answer submit "));
    EXPECT_TRUE(answer.Selected());
    answer.SetInteractable(false);
    stage.Type("x");
    EXPECT_EQ(answer.Text(), "");
}

TEST_F(Field, ListenersMayCorrectTheText) {
    InputField& answer = Add("answer", 0);
    // Calls SetText from inside the signal, so the field must bear a change while it tells of one.
    // "abcd" is cut to "abc", and a text of three needs no further cut, which ends any recursion.
    answer.changed.Subscribe(answer.life, [&](const std::string& text) {
        if (text.size() > 3) answer.SetText(text.substr(0, 3));
    });
    stage.Tap("answer");
    stage.Type("abcdef");
    EXPECT_EQ(answer.Text(), "abc");
    EXPECT_EQ(answer.Caret(), 3);
}

TEST_F(Field, PointerSetsCaretAndSelection) {
    InputField& field = Add("field", 0);
    field.SetText("uno dos tres");
    // A canvas point one unit inside the left edge of a character, so that the caret goes in front
    // of it. Boxes count from the layout's origin, hence the sum.
    auto over = [&](int character) {
        Rect box = field.Layout().Characters()[size_t(character)].box;
        return field.node.rect.ToCanvas(field.LayoutOrigin() + Vec2{box.x + 1, box.Centre().y});
    };
    stage.TapAt(over(5));
    EXPECT_EQ(field.Caret(), 5);
    // The second tap at the same spot marks the word: "dos" spans 4 to 7.
    stage.TapAt(over(5));
    EXPECT_EQ(field.SelectionStart(), 4);
    EXPECT_EQ(field.SelectionEnd(), 7);
    // Keeps the press of the drag from counting as one more tap.
    stage.Advance(1);
    // Takes a distance, not an end point. Characters 1 to 8 are "no dos ", so the cut leaves "u"
    // and "tres".
    stage.DragFrom(over(1), over(8) - over(1));
    EXPECT_EQ(field.SelectionStart(), 1);
    EXPECT_EQ(field.SelectionEnd(), 8);
    stage.Press(Key::Cut);
    EXPECT_EQ(field.Text(), "utres");
    EXPECT_EQ(stage.device.clipboard.Text(), "no dos ");
}

TEST_F(Field, AsksForTheEditBarBesideTheCaret) {
    InputField& field = Add("field", 0);
    auto& bar = stage.device.keyboard.editBar;
    Rect box = field.node.rect.BoundsIn(stage.Root().rect);
    stage.Tap("field");
    EXPECT_FALSE(bar.Get()) << "the first touch opens the keyboard";
    stage.Advance(1);
    stage.Tap("field");
    // While the field is empty the bar is asked for at the whole field.
    EXPECT_EQ(bar.Get(), box);

    stage.Type("hola");
    EXPECT_FALSE(bar.Get());
    stage.Advance(1);
    // Typing left the caret at 4 and this tap at the left edge takes it to 0. The next one finds
    // it there already, and that brings the bar.
    stage.TapAt({box.x, 0});
    EXPECT_FALSE(bar.Get()) << "it moved the caret";
    stage.Advance(1);
    stage.TapAt({box.x, 0});
    ASSERT_TRUE(bar.Get());
    EXPECT_NEAR(bar.Get()->Centre().x, box.x, 0.1f);
    // Follows without a pause, so it counts as a double tap and marks the word.
    stage.TapAt({box.x, 0});
    EXPECT_TRUE(field.SelectionEnd() > 0 && bar.Get()) << "what is selected can be copied";
    field.Deselect();
    EXPECT_FALSE(bar.Get());
}

TEST_F(Field, PasswordsStayHidden) {
    InputField& field = Add("field", 0);
    field.SetContent(InputField::Content::Password);
    stage.Tap("field");
    stage.Type("sé");
    // One dot for each character, not for each byte: "sé" has three bytes.
    EXPECT_EQ(field.Layout().Text(), "••");
    stage.Press(Key::SelectAll);
    stage.Press(Key::Copy);
    stage.Press(Key::Cut);
    EXPECT_EQ(stage.device.clipboard.Text(), "");
    // Cut must not delete either, as the text would be lost without a copy.
    EXPECT_EQ(field.Text(), "sé");
}

TEST_F(Field, LongTextFollowsTheCaret) {
    InputField& field = Add("field", 0);
    stage.Tap("field");
    stage.Type("una frase que es mucho más larga que su campo");
    Rect box = field.node.rect.Box();
    auto inside = [&] {
        float x = field.CaretBox().Centre().x;
        return x >= box.x - 0.1f && x <= box.Right() + 0.1f;
    };
    EXPECT_TRUE(inside());
    // The text begins left of the field, pushed out so that its end can be seen.
    EXPECT_LT(field.LayoutOrigin().x, box.x);
    stage.Press(Key::Home);
    EXPECT_TRUE(inside());
    EXPECT_FLOAT_EQ(field.LayoutOrigin().x, box.x);
}

TEST_F(Field, SeveralLinesGrowAndCanBeWalked) {
    InputField& field = Add("field", 0);
    field.multiline = true;
    stage.Tap("field");
    // Taken while the field is empty, as the need of a single line.
    float one = field.Needs(Axis::Vertical).preferred;
    stage.Type("uno\ndos\ntres");
    EXPECT_NEAR(field.Needs(Axis::Vertical).preferred, 3 * one, 1);
    // The caret stands at 12, behind "tres". The line above is shorter, so it lands at that line's
    // end, 7. The next Up leads to 3, and one more from the first line to 0.
    stage.Press(Key::Up);
    EXPECT_EQ(field.Caret(), 7);
    stage.Press(Key::Up);
    stage.Press(Key::Up);
    EXPECT_EQ(field.Caret(), 0);
    stage.Press(Key::Enter);
    EXPECT_EQ(field.Text(), "\nuno\ndos\ntres");
}

TEST_F(Field, HomeAndEndGoToTheEndsOfTheLineThatIsShown) {
    InputField& field = Add("field", 0);
    field.multiline = true;
    field.SetText("una frase que es mucho más larga que su campo\ny otra");
    field.Select();
    auto shown = field.Layout().Lines();
    std::vector<TextLine> lines(shown.begin(), shown.end());
    // The one break gives two lines; more than two prove that the text was wrapped as well.
    ASSERT_GT(lines.size(), 2u);
    for (auto& line : lines) {
        // Compares addresses, so `line` has to stay a reference into `lines`.
        bool isLast = &line == &lines.back();
        int end = line.characters.End() - (isLast ? 0 : 1); // behind its last blank the next one begins
        field.SetCaret(line.characters.first + 2);
        stage.Press(Key::End);
        EXPECT_EQ(field.Caret(), end);
        // A second End must not run on into the next shown line.
        stage.Press(Key::End);
        EXPECT_EQ(field.Caret(), end);
        // Shift keeps the anchor at the end, so the selection reaches back to the line's first
        // character.
        stage.stage.input.Press({Key::Home, true});
        stage.Advance();
        EXPECT_EQ(field.SelectionStart(), line.characters.first);
        EXPECT_EQ(field.SelectionEnd(), end);
    }
}

TEST_F(Field, DragsScrollThePageAroundItIfTold) {
    InputField& field = Add("field", 0);
    field.multiline = true;
    field.dragsMark = false;
    field.node.rect.SetHeight(2000);
    auto& page = stage.Root().Add<ScrollArea>();
    page.SetContent(field.node);
    field.SetText("uno dos");
    // Ten units right of and below the origin, inside "uno".
    Vec2 word = field.node.rect.ToCanvas(field.LayoutOrigin() + Vec2{10, -10});
    stage.TapAt(word);
    stage.TapAt(word);
    ASSERT_EQ(field.SelectionEnd(), 3) << "a word can still be marked by taps";

    float before = page.Vertical();
    stage.DragFrom({0, 0}, {30, 200});
    EXPECT_NE(page.Vertical(), before);
    // The drag scrolls and leaves nothing marked, not even the word from before, yet the field
    // keeps the keyboard.
    EXPECT_EQ(field.SelectionStart(), field.SelectionEnd());
    EXPECT_TRUE(field.Selected());
}

TEST_F(Field, AButtonAboveTheKeyboardStaysUnderTheFinger) {
    struct Button : Component, ClickHandler {
        int clicks = 0;
        void OnPointerClick(Pointer&) override { ++clicks; }
    };
    InputField& field = Add("field", 100);
    Node& row = stage.Root().AddChild("row");
    Node& button = row.AddChild("button");
    button.rect.SetSize({100, 50});
    auto& pressed = button.Add<Button>();
    // Plays a row that rides on the keyboard: up while the field is selected, 200 lower when it is
    // not.
    field.selected.Subscribe(field.life, [&](bool on) { row.rect.SetY(on ? 0 : -200); });

    stage.Tap("field");
    // The press deselects the field, so the button has moved away before the finger lifts.
    stage.Hold("button", 0.2f);
    EXPECT_EQ(pressed.clicks, 0) << "it sank with the keyboard";
    // From here on a press inside the row leaves the field selected; presses elsewhere still end
    // it.
    field.StaySelectedOn(row);
    stage.Tap("field");
    stage.Hold("button", 0.2f);
    EXPECT_EQ(pressed.clicks, 1);
    EXPECT_TRUE(field.Selected());
    stage.TapAt({0, -200});
    EXPECT_FALSE(field.Selected());
}

} // namespace
} // namespace Engine
