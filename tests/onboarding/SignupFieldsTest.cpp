/*
 * Checks the fields for name, e-mail and password on the page that makes an account. Add() puts a
 * field and the line with the terms into a column and counts submissions, Error() reads the
 * message between them, and Leave() taps beside them. The tests cover when a message comes and
 * goes, what Enter submits, how typed and pasted text is tidied, and which build settings fill a
 * field in advance.
 */
#include "core/settings/BuildSettings.h"
#include "onboarding/widgets/QuestionnaireInputContainer.h"
#include "onboarding/widgets/QuestionnaireTextWithLinks.h"
#include "ui/pages/PageColumn.h"
#include "ui/testing/ToolkitStage.h"
#include "ui/widgets/ListLabels.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using Kind = Model::QuestionnaireContentsType;
using testing::ElementsAre;
using testing::MatchesRegex;

/// The page that makes an account, with its field and the line below.
struct SignupFields : testing::Test {
    QuestionnaireInputContainer& Add(Kind kind, bool prefill = false) {
        // Each call makes a column of its own, so destroying the field's parent removes field,
        // terms and message together.
        PageColumn column(Build(stage.Root()).At(20, 200, Space::cardWidth, 0).Column());
        auto& field = column.Add<QuestionnaireInputContainer>(
            {.fieldType = kind, .onSubmitCallback = [this] { ++submitted; }, .prefillFields = prefill});
        auto& terms = column.Here().Add<QuestionnaireTermsAndPrivacyPolicy>();
        // Lets the learner touch the terms without leaving the field, which would bring up the
        // message.
        field.StaySelectedOn(terms.node);
        line = terms.node;
        stage.Advance();
        return field;
    }
    /// What stands between field and line.
    std::string Error() {
        // The message is recognised by its LabelBulletpoint, and without one the result is empty.
        for (auto& thing : stage.Things())
            if (thing.node->GetInParents<LabelBulletpoint>()) return thing.text;
        return "";
    }
    // The tap goes to an empty place, and the time after it lets the message appear.
    void Leave() {
        stage.TapAt({0, -300});
        stage.Advance(0.3f);
    }
    float LineTop() { return line->rect.BoundsIn(stage.Root().rect).Top(); }

    ToolkitStage stage;
    Handle<Node> line;
    int submitted = 0;
};

TEST_F(SignupFields, SayWhatIsWrongWhenTheLearnerIsDone) {
    struct Case {
        Kind kind;
        const char* wrong; ///< may stay empty
        const char* rest;  ///< makes it right
        const char* error;
    };
    for (auto& [kind, wrong, rest, error] : {
             // The rest is typed after the wrong text: "1234567" and "8" make the eight characters
             // a password needs. For a name a single blank is enough.
             Case{Kind::SignupName, "", " ", "Este campo es obligatorio"},
             Case{Kind::SignupEmail, "", "a@b.c", "Este campo es obligatorio"},
             Case{Kind::SignupEmail, "lucia@example", ".com", "Escribe un correo válido"},
             Case{Kind::SignupPassword, "", "12345678", "Este campo es obligatorio"},
             Case{Kind::SignupPassword, "1234567", "8", "Usa al menos 8 caracteres"},
         }) {
        auto& field = Add(kind);
        float lineTop = LineTop();
        stage.Tap("Field");
        stage.Type(wrong);
        stage.Advance();
        EXPECT_FALSE(field.IsValid().Get());
        EXPECT_EQ(Error(), "") << "not while typing";
        Leave();
        EXPECT_EQ(Error(), error);
        // The line below moves down to make room, and down means a smaller y.
        EXPECT_LT(LineTop(), lineTop) << "it has its own room";

        stage.Tap("Field");
        stage.Type(rest);
        stage.Advance();
        EXPECT_TRUE(field.IsValid().Get());
        EXPECT_EQ(Error(), "") << "gone at once";
        EXPECT_EQ(LineTop(), lineTop);
        EXPECT_EQ(field.InputValue(), std::string(wrong) + rest);
        // The next case looks for "Field" by its name again, so this one has to be gone.
        field.node.Parent()->Destroy();
    }
}

TEST_F(SignupFields, TheKeyboardSubmitsOnlyWhatIsRight) {
    Add(Kind::SignupPassword);
    // The second round adds to the first. Enter with seven characters shows the message and
    // submits nothing, and with the eighth it submits once.
    for (auto* typed : {"1234567", "8"}) {
        stage.Tap("Field");
        stage.Type(typed);
        EXPECT_EQ(submitted, 0);
        stage.Press(Key::Enter);
        stage.Advance(0.5f);
        EXPECT_EQ(Error(), submitted ? "" : "Usa al menos 8 caracteres");
    }
    EXPECT_EQ(submitted, 1);
}

TEST_F(SignupFields, ASuggestedAddressComesWithABlank) {
    // The same typing for both: the blank at the end is dropped from an address but kept in a
    // password, where it may be meant.
    for (auto& [kind, value] : {std::pair{Kind::SignupEmail, "a@b.c"}, {Kind::SignupPassword, "a@b.c "}}) {
        auto& field = Add(kind);
        stage.Tap("Field");
        stage.Type("a@b.c ");
        EXPECT_EQ(field.InputValue(), value);
        field.node.Parent()->Destroy();
    }
}

TEST_F(SignupFields, WhatWasCopiedCanBeTypedAgain) {
    // The direction marks, zero-width spaces and line ends that come along with copied text are
    // removed. A no-break space inside a password becomes a plain blank, and one at its end goes,
    // unlike a blank that was typed.
    for (auto& [kind, copied, value] :
         {std::tuple{Kind::SignupEmail, "\u202aana@\u200bcorreo.com\u202c\n", "ana@correo.com"},
          {Kind::SignupPassword, "una\u00a0clave \u200blarga\u00a0\r\n", "una clave larga"}}) {
        auto& field = Add(kind);
        stage.device.clipboard.Copy(copied);
        stage.Tap("Field");
        stage.Press(Key::Paste);
        EXPECT_EQ(field.InputValue(), value);
        field.node.Parent()->Destroy();
    }
}

TEST_F(SignupFields, TheTermsCanBeReadWhileTyping) {
    Add(Kind::SignupPassword);
    stage.Tap("Field");
    // Three characters are too few, so leaving the field would show a message. Tapping both links
    // opens them and shows none.
    stage.Type("123");
    stage.TapWords("Términos de uso");
    stage.Advance(0.3f);
    stage.TapWords("Política de privacidad");
    stage.Advance();
    EXPECT_THAT(stage.device.browser.opened,
                ElementsAre(testing::HasSubstr("terminos"), testing::HasSubstr("privacidad")));
    EXPECT_EQ(Error(), "") << "the learner hasn't left the field";
}

TEST_F(SignupFields, OnlyBuildsWithTestAccountsKnowATestIdentity) {
    auto settings = stage.container.Get<BuildSettings>();
    // Debug mode alone fills in nothing, even when asked to.
    settings->isDebugMode = true;
    EXPECT_EQ(Add(Kind::SignupEmail, true).InputValue(), "");

    // With this identifier and a test account the e-mail and password are filled in without being
    // asked for. Each field gets a new address, so accounts don't collide.
    settings->bundleIdentifier = BuildSettings::bundleIdStage;
    settings->testAccountDomain = "test.example";
    settings->testAccountPassword = "a-test-password";
    auto& first = Add(Kind::SignupEmail);
    EXPECT_THAT(first.InputValue(), MatchesRegex("abtester_[A-Z0-9]{8}@test\\.example"));
    EXPECT_TRUE(first.IsValid().Get());
    EXPECT_NE(Add(Kind::SignupEmail).InputValue(), first.InputValue());
    EXPECT_EQ(Add(Kind::SignupPassword).InputValue(), "a-test-password");

    // A name is filled in only on request, and that doesn't depend on debug mode.
    settings->isDebugMode = false;
    EXPECT_EQ(Add(Kind::SignupName).InputValue(), "");
    EXPECT_EQ(Add(Kind::SignupName, true).InputValue(), "AB Tester");
}

} // namespace
} // namespace Tavro::UI
