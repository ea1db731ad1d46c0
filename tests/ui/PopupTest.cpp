#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/input/InputField.h"
#include "engine/text/Label.h"
#include "ui/controls/SpinningRing.h"
#include "ui/overlays/PopupButtonList.h"
#include "ui/overlays/PopupDeleteUser.h"
#include "ui/overlays/PopupError.h"
#include "ui/overlays/Spinner.h"
#include "ui/testing/ToolkitStage.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

/// A popup of the factory that callers use, with notes of what it told.
template<class P>
struct Shown {
    explicit Shown(ToolkitStage& stage, const char* id = "")
        : popup(stage.container.Get<Factory<P>>(id)->Create(stage.Root())) {}

    typename P::Data Told(typename P::Data data) {
        data.onFadedIn = [this] { told += "in "; };
        data.onFadedOut = [this] { told += "out "; };
        return data;
    }
    /// -1 while there is none.
    float DimmerAlpha() const {
        auto found = popup->node.template GetInChildren<Dimmer>();
        return found.empty() ? -1 : found[0]->Alpha();
    }
    Handle<P> popup;
    std::string told;
};

TEST(Popup, ComesUpAndGoes) {
    ToolkitStage stage;
    Shown<PopupGeneric> shown(stage);
    auto& popup = *shown.popup;
    popup.SetData(
        shown.Told({.titleText = "Listo", .contentText = "Todo quedó guardado.", .buttonText = "Bien"}));
    EXPECT_FALSE(stage.Sees("Bien"));

    popup.Show();
    stage.Advance(0.25f);
    EXPECT_EQ(shown.told, "");
    stage.Advance(0.1f);
    EXPECT_EQ(shown.told, "in ");
    EXPECT_TRUE(stage.Sees("Bien"));
    EXPECT_EQ(shown.DimmerAlpha(), 0.5f);
    EXPECT_EQ(popup.node.GetInChildren<ButtonText>().size(), 1u);

    popup.Hide();
    popup.Hide();
    stage.Advance(0.4f);
    EXPECT_EQ(shown.told, "in out ");
    EXPECT_FALSE(stage.Sees("Bien"));
    EXPECT_EQ(shown.DimmerAlpha(), -1);
}

TEST(Popup, TakesTheKeyboardAway) {
    ToolkitStage stage;
    auto& field = Build(stage.Root()).Add<InputField>(Type::answer);
    field.keepsFocus = true;
    field.Select();
    Shown<PopupGeneric>(stage).popup->ShowMessage("Title", "The keyboard would cover its button");
    stage.Advance(1);
    EXPECT_FALSE(stage.stage.input.focus.Get());
}

TEST(Popup, LastCallWins) {
    ToolkitStage stage;
    Shown<PopupGeneric> shown(stage);
    auto& popup = *shown.popup;
    popup.SetData(shown.Told({.buttonText = "Bien"}));
    popup.Show();
    stage.Advance(0.5f);
    popup.Hide();
    stage.Advance(0.1f);
    popup.Show();
    stage.Advance(1);
    EXPECT_EQ(shown.told, "in in ");
    EXPECT_TRUE(stage.Sees("Bien"));
}

TEST(Popup, AtOnceItStandsInTheMiddle) {
    ToolkitStage stage;
    Shown<PopupGeneric> shown(stage);
    auto& popup = *shown.popup;
    popup.SetData(shown.Told({.titleText = "Listo", .buttonText = "Bien"}));
    popup.Show();
    stage.Advance(0.5f);
    popup.Hide();
    stage.Advance(0.5f);
    popup.ForceShow();
    stage.Advance();
    Node& pane = *popup.node.FindChild("Content");
    EXPECT_EQ(pane.rect.CanvasCentre(), Vec2());
    EXPECT_EQ(pane.rect.Scale(), Vec2(1, 1));
    EXPECT_EQ(pane.Get<Engine::Group>()->Alpha(), 1);
    popup.ForceHide();
    EXPECT_FALSE(pane.ActiveSelf());
}

TEST(Popup, DimmerStaysAsItsOwnerWants) {
    struct Case {
        DimBackgroundBehaviour behaviour;
        float whileShown, afterOk, afterClose;
    };
    using enum DimBackgroundBehaviour;
    for (auto& [behaviour, whileShown, afterOk, afterClose] :
         {Case{NotEnabled, -1, -1, -1}, Case{EnabledAndAlwaysFadeOut, 0.5f, -1, -1},
          Case{EnabledAndNeverFadeOut, 0.5f, 0.5f, 0.5f},
          Case{EnabledAndFadeOutOnCancelAndClose, 0.5f, 0.5f, -1}}) {
        for (bool closed : {false, true}) {
            ToolkitStage stage;
            Shown<PopupGeneric> shown(stage);
            auto hide = [&] { shown.popup->Hide(); };
            shown.popup->SetData(shown.Told(
                {.buttonText = "Bien", .onOk = hide, .onClose = hide, .dimBackgroundBehaviour = behaviour}));
            shown.popup->Show();
            stage.Advance(0.5f);
            EXPECT_EQ(shown.DimmerAlpha(), whileShown);
            if (closed && whileShown < 0) continue;
            closed ? stage.TapAt({0, 380}) : stage.Tap("Bien");
            stage.Advance(0.5f);
            EXPECT_EQ(shown.DimmerAlpha(), closed ? afterClose : afterOk) << int(behaviour) << closed;
        }
    }
}

TEST(PopupError, SaysWhatHappenedAndGoes) {
    ToolkitStage stage;
    stage.container.Get<BuildSettings>()->isDebugMode = true;
    Shown<PopupError> shown(stage);
    PopupError::Data data;
    data.errorType = PopupError::ErrorType::NetworkIssue;
    data.errorSource = "Dashboard";
    data.buttonText = "Bien";
    data.exception = std::make_exception_ptr(std::runtime_error("<b>timeout</b>"));
    shown.popup->SetData(data);
    shown.popup->Show();
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("No hay conexión"));
    EXPECT_TRUE(stage.Sees("Dashboard: <b>timeout</b>"));
    EXPECT_EQ(stage.Sounds().played, (std::vector<std::string>{"Popup", "ErrorPopup"}));
    stage.Tap("Bien");
    stage.Advance(0.5f);
    EXPECT_FALSE(shown.popup);
}

TEST(PopupDeleteUser, LetsNobodyHurry) {
    ToolkitStage stage;
    Shown<PopupDeleteUser> shown(stage);
    int deleted = 0;
    auto data = shown.Told({.buttonText = "Eliminar", .onOk = [&] { ++deleted; }});
    shown.popup->SetData(data);
    shown.popup->Show();
    stage.Advance(0.54f);
    EXPECT_EQ(shown.told, "");
    EXPECT_TRUE(stage.Sees("Eliminar (15)"));
    stage.Tap("Eliminar (15)");
    stage.Advance(0.03f);
    EXPECT_EQ(shown.told, "in ");
    stage.Advance(13.5f);
    EXPECT_TRUE(stage.Sees("Eliminar (1)"));
    stage.Advance(1);
    stage.Tap("Eliminar");
    EXPECT_EQ(deleted, 1);

    shown.popup->Cancel();
    stage.Advance(1);
    EXPECT_EQ(stage.stage.motion.RoutineCount(), 0u);
}

TEST(PopupButtonList, ACallbackMayDestroyIt) {
    ToolkitStage stage;
    Shown<PopupButtonList> shown(stage);
    shown.popup->SetData({.onOptions = {{"Uno", [&] { shown.popup->node.Destroy(); }}, {"Dos", {}}}});
    shown.popup->Show();
    stage.Advance(0.5f);
    stage.Tap("Dos");
    stage.Tap("Uno");
    EXPECT_FALSE(shown.popup);
    stage.Advance();
}

TEST(Spinner, TurnsOnlyWhileItIsThere) {
    ToolkitStage stage;
    auto& spinner = stage.container.Get<Factory<Spinner>>("spinner")->Create(stage.Root());
    spinner.Show(stage.Root());
    stage.Advance(0.5f);
    spinner.Hide();
    stage.Advance(0.1f);
    spinner.Show(stage.Root());
    stage.Advance(1);
    EXPECT_EQ(spinner.node.Get<Engine::Group>()->Alpha(), 1);
    spinner.Hide();
    stage.Advance(0.5f);
    EXPECT_FALSE(stage.stage.NeedsFrame());
}

TEST(SpinningRing, TurnsOnTheSpotWhereverItIsPinned) {
    ToolkitStage stage;
    auto& spinner = Build(stage.Root()).Pin({0.5f, 0}, {36, 36}, {0, 100}).Add<SpinningRing>();
    const Node& ring = spinner.node.GetInChildren<Engine::Meter>()[0]->node;
    auto middle = [&] { return ring.rect.BoundsIn(stage.Root().rect).Centre(); };
    stage.Advance(0.1f);
    Engine::Vec2 before = middle();
    stage.Advance(0.4f);
    EXPECT_NEAR(middle().x, before.x, 0.1f);
    EXPECT_NEAR(middle().y, before.y, 0.1f);
}

} // namespace
} // namespace Tavro::UI
