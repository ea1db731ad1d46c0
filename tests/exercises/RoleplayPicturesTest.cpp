/*
 * Plays whole roleplay conversations and takes a picture at each stage, from the waiting dots to
 * the replay, once with an ordinary talk and once with very long lines. The test speaks for both
 * sides, and mostly waits for a condition such as the learner's turn before it moves on, then a
 * little longer until the animations have settled.
 */
#include "ExercisePictures.h"
#include "Roleplays.h"

namespace Tavro::UI {
namespace {

/// A talk on the phone of the test's parameter, below the lesson's bar.
struct RoleplayPhone : RoleplayStage {
    // May be built only inside a parameterised test, because it reads that test's height. 667
    // stands for a screen of 750 by 1334 pixels, which is 375 by 667 at double density. Other
    // heights keep the screen of the stage.
    RoleplayPhone() {
        if (ExercisePictures::GetParam() == 667) device.display.screen.Set(ScreenShape::Plain({750, 1334}));
        Get<ExerciseState>().userLevel = Model::UserLevel::Beginner;
    }
    void Shoot(const std::string& name) { ShootPage(*this, "roleplay-" + name); }
    void BeginLong() {
        auto item = SoupForTwo();
        item.openingLine = Said(longLine);
        Begin(item);
    }

    /// 300 characters.
    static constexpr auto longLine =
        "Hi there! I have been thinking about our dinner all day long, and I would really love to cook that "
        "wonderful vegetable soup with you tonight. The only problem is that my kitchen is nearly empty, "
        "because I haven't been to the market since last weekend. What do you think we should buy before "
        "seven o'clock?";
};

} // namespace

TEST_P(ExercisePictures, Roleplay) {
    RoleplayPhone phone;
    phone.Begin();
    phone.Advance(0.7f);
    phone.Shoot("dots");
    phone.AdvanceUntil([&] { return phone.Get<SessionItemAudioController>().IsPlaying(); });
    phone.Advance(0.4f);
    phone.Shoot("partner");
    phone.AwaitTurn();
    phone.Advance(1);
    phone.Shoot("turn");
    phone.Say("Yes! What do we need?");
    phone.BotSays({.interlocutorLineText = "Two onions and some garlic. Can you buy the bread?"});
    phone.AwaitTurn();
    phone.Tap("Hint");
    phone.Advance(1);
    phone.Shoot("hints");

    // Keeps a finger on the microphone across several pictures, so it is pressed and released by
    // hand instead of with Say.
    phone.stage.input.Down(7, phone.PlaceOf(phone.microphone));
    phone.Advance(1.5f);
    phone.Shoot("recording");
    // Nothing is understood in this recording, which leads to the "No se entendió" awaited below.
    phone.Hear("", 2);
    phone.stage.input.Up(7, phone.PlaceOf(phone.microphone));
    phone.Advance(1.5f);
    phone.Shoot("writing");
    phone.AdvanceUntil([&] { return phone.Sees("No se entendió"); });
    phone.Advance(0.6f);
    phone.Shoot("unclear");
    phone.Say("I can buy the bread.");
    phone.AwaitContinue();
    phone.Advance(0.5f);
    phone.Shoot("end");
    phone.Tap("Ver comentarios");
    phone.Advance(1);
    phone.Shoot("feedback-waiting");
    phone.AdvanceUntil([&] { return phone.Sees("Reportar un error en los comentarios"); });
    phone.Advance(1.2f);
    phone.Shoot("feedback");
    phone.Tap("Escuchar la conversación");
    phone.Advance(0.5f);
    phone.Shoot("replay");
}

TEST_P(ExercisePictures, RoleplayLong) {
    RoleplayPhone phone;
    phone.BeginLong();
    phone.AdvanceUntil([&] { return phone.Get<SessionItemAudioController>().IsPlaying(); });
    phone.Shoot("long-partner");
    phone.AwaitTurn();
    phone.Advance(0.5f);
    phone.Shoot("long-turn");
    phone.Say(phone.longLine);
    phone.Advance(1.5f);
    phone.Shoot("long-answer");
    // After three failed attempts in a row the conversation ends by itself, so Continue comes
    // without another answer.
    for (int errors = 0; errors < 3; ++errors)
        phone.SayInVain();
    phone.AwaitContinue();
    phone.Advance(0.5f);
    phone.Shoot("gave-up");
}

} // namespace Tavro::UI
