#include "ExercisePictures.h"
#include "Roleplays.h"

namespace Tavro::UI {
namespace {

/// A talk on the phone of the test's parameter, below the lesson's bar.
struct RoleplayPhone : RoleplayStage {
    RoleplayPhone() {
        if (ExercisePictures::GetParam() == 667) device.display.screen.Set(ScreenShape::Plain({750, 1334}));
        Get<ExerciseState>().userLevel = Model::UserLevel::Beginner;
    }
    void Save(const std::string& name) {
        Shot(std::filesystem::path(TAVRO_BUILD_DIR) / "shots" /
             (std::to_string(ExercisePictures::GetParam()) + "-roleplay-" + name + ".png"));
    }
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
    phone.Save("dots");
    phone.AdvanceUntil([&] { return phone.Get<SessionItemAudioController>().IsPlaying(); });
    phone.Advance(0.4f);
    phone.Save("partner");
    phone.AwaitTurn();
    phone.Advance(1);
    phone.Save("turn");
    phone.Say("Yes! What do we need?");
    phone.BotSays({.interlocutorLineText = "Two onions and some garlic. Can you buy the bread?"});
    phone.AwaitTurn();
    phone.Tap("Hint");
    phone.Advance(1);
    phone.Save("hints");

    phone.stage.input.Down(7, phone.PlaceOf(phone.microphone));
    phone.Advance(1.5f);
    phone.Save("recording");
    phone.Hear("", 2);
    phone.stage.input.Up(7, phone.PlaceOf(phone.microphone));
    phone.Advance(1.5f);
    phone.Save("writing");
    phone.AdvanceUntil([&] { return phone.Sees("No se entendió"); });
    phone.Advance(0.6f);
    phone.Save("unclear");
    phone.Say("I can buy the bread.");
    phone.AwaitContinue();
    phone.Advance(0.5f);
    phone.Save("end");
    phone.Tap("Ver comentarios");
    phone.Advance(1);
    phone.Save("feedback-waiting");
    phone.AdvanceUntil([&] { return phone.Sees("Reportar un error en los comentarios"); });
    phone.Advance(1.2f);
    phone.Save("feedback");
    phone.Tap("Escuchar la conversación");
    phone.Advance(0.5f);
    phone.Save("replay");
}

TEST_P(ExercisePictures, RoleplayLong) {
    RoleplayPhone phone;
    phone.BeginLong();
    phone.AdvanceUntil([&] { return phone.Get<SessionItemAudioController>().IsPlaying(); });
    phone.Save("long-partner");
    phone.AwaitTurn();
    phone.Advance(0.5f);
    phone.Save("long-turn");
    phone.Say(phone.longLine);
    phone.Advance(1.5f);
    phone.Save("long-answer");
    for (int errors = 0; errors < 3; ++errors)
        phone.SayInVain();
    phone.AwaitContinue();
    phone.Advance(0.5f);
    phone.Save("gave-up");
}

} // namespace Tavro::UI
