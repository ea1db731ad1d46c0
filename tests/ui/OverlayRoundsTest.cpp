#include "engine/scene/Factory.h"
#include "engine/text/Label.h"
#include "ui/controls/InputFieldPrimary.h"
#include "ui/overlays/PopoverGrammarTip.h"
#include "ui/overlays/PopupDeleteUser.h"
#include "ui/overlays/PopupError.h"
#include "ui/overlays/PopupTime.h"
#include "ui/overlays/Tooltips.h"
#include "ui/screens/SlidingScreenContainer.h"
#include "ui/testing/ToolkitStage.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

size_t CountNodes(const Node& top) {
    size_t count = 1;
    for (Node* child : top.Children())
        count += CountNodes(*child);
    return count;
}

TEST(Overlays, LeaveNothingBehind) {
    ToolkitStage stage;
    stage.device.display.screen.Set(ScreenShape::Plain({75, 162})); // little to draw
    Node& target = stage.Root().AddChild();
    auto create = [&]<class T>(const char* id = "") -> T& {
        return stage.container.Get<Factory<T>>(id)->Create(stage.Root());
    };
    auto round = [&](int i) {
        auto& popup = create.operator()<PopupDeleteUser>();
        popup.SetData({.titleText = "¿Seguro?", .buttonText = "Sí"});
        popup.Show();
        auto& sheet = create.operator()<PopoverGrammarTip>();
        sheet.SetData({.tip = Model::Make(Model::Tip{.title = "a", .description = "b"})});
        sheet.Show();
        auto& tip = create.operator()<TooltipTopOrBottom>("Top");
        tip.SetData({.text = "Aquí", .target = target, .showPrimaryClickIndicator = true, .animate = true});
        tip.Show();
        // Each is left at another moment of its life.
        stage.Advance(float(i % 5) * 0.15f + 0.02f);
        popup.Hide();
        sheet.Hide();
        tip.Hide();
        stage.Advance(float(i % 3) * 0.15f + 0.02f);
        for (Node* made : {&popup.node, &sheet.node, &tip.node})
            made->Destroy();
        stage.Advance();
    };
    round(0);
    size_t nodes = CountNodes(stage.Root());
    for (int i = 0; i < 1000; ++i)
        round(i);
    stage.Advance(0.3f); // touches are off for a moment
    EXPECT_EQ(CountNodes(stage.Root()), nodes);
    EXPECT_EQ(stage.stage.motion.TweenCount(), 0u);
    EXPECT_EQ(stage.stage.motion.RoutineCount(), 0u);
    EXPECT_FALSE(stage.stage.NeedsFrame());
}

TEST(Overlays, ADoubleTapThatOpensOrClosesThemDoesNothingMore) {
    ToolkitStage stage;
    int below = 0;
    Build(stage.Root()).Add<ButtonText>().SetData({.text = "Debajo", .onPointerClicked = [&] { ++below; }});
    auto open = [&](auto& overlay, auto data) {
        int closed = 0;
        data.onClose = [&] { ++closed; };
        overlay.SetData(data);
        overlay.Show();
        for (bool counts : {false, true}) {
            stage.Advance(0.25f);
            stage.TapAt({0, 380}); // beside it
            EXPECT_EQ(closed, counts);
        }
        overlay.Hide();
        for (bool counts : {false, true}) {
            stage.Advance(0.25f);
            below = 0;
            stage.TapAt({0, 0});
            EXPECT_EQ(below, counts);
        }
        stage.Advance(0.5f);
    };
    open(stage.container.Get<Factory<PopupDeleteUser>>()->Create(stage.Root()),
         PopupDeleteUser::Data{.titleText = "¿Seguro?", .buttonText = "Sí"});
    open(stage.container.Get<Factory<PopoverGrammarTip>>()->Create(stage.Root()),
         PopoverGrammarTip::Data{.tip = Model::Make(Model::Tip{.title = "a", .description = "b"})});
}

TEST(Overlays, TimeIsAskedForWithoutADialog) {
    ToolkitStage stage;
    std::optional<TimeOfDay> answer;
    AskForTime(stage.container, {23, 55}, [&](TimeOfDay time) { answer = time; });
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("23") && stage.Sees("55"));
    for (Vec2 upArrow : {Vec2{-67, 50}, Vec2{67, 50}})
        stage.TapAt(upArrow);
    stage.Tap("Aceptar");
    EXPECT_EQ(answer, (TimeOfDay{0, 0}));

    stage.device.timeDialog.uses24Hours = false;
    AskForTime(stage.container, {11, 55}, [&](TimeOfDay time) { answer = time; });
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("11") && stage.Sees("55") && stage.Sees("AM"));
    stage.TapAt({89, 50});
    EXPECT_TRUE(stage.Sees("11") && stage.Sees("PM"));
    stage.Tap("Aceptar");
    EXPECT_EQ(answer, (TimeOfDay{23, 55}));
}

/// A form whose key shows what went wrong, and a way on to a page with a sheet.
class FormPage : public Screen {
public:
    std::function<void()> next;

private:
    void Look(Build b) override {
        auto& name = b.At(32, 120, 311, 54).Add<InputFieldPrimaryGeneric>();
        name.SetData({.label = "Nombre", .onSubmit = [this](const std::string& text) { Fail(text); }});
        b.At(32, 700, 311, 52).Add<ButtonText>().SetData({.text = "Continuar", .onPointerClicked = [this] {
                                                              next();
                                                          }});
    }
    void Fail(const std::string& typed) {
        PopupError::Data data;
        data.titleText = "Hola, " + typed;
        data.buttonText = "Entendido";
        auto& popup = errors->Create(node);
        popup.SetData(std::move(data));
        popup.Show();
    }
    Inject<Factory<PopupError>> errors;
};

class TipPage : public Screen {
public:
    std::function<void()> back;

private:
    void Look(Build b) override {
        b.At(32, 120, 311, 52).Add<ButtonText>().SetData({.text = "Consejo", .onPointerClicked = [this] {
                                                              sheet->Show();
                                                          }});
        b.At(32, 200, 311, 52).Add<ButtonText>().SetData({.text = "Volver", .onPointerClicked = [this] {
                                                              back();
                                                          }});
        sheet = tips->Create(b);
        sheet->SetData(
            {.tip = Model::Make(Model::Tip{.title = "Artículos"}), .onOk = [this] { sheet->Hide(); }});
    }
    Inject<Factory<PopoverGrammarTip>> tips;
    Handle<PopoverGrammarTip> sheet;
};

TEST(Journey, TypeFailReadASheetAndComeBack) {
    ToolkitStage stage;
    Build root = Build(stage.Root()).Named("Pages").Box();
    auto& pages = root.Add<SlidingScreenContainer>();
    auto& form = root.Add<FormPage>();
    form.next = [&] {
        auto& tip = root.Add<TipPage>();
        tip.back = [&] { pages.MoveBackToScreen(form); };
        pages.MoveToScreen(tip);
    };
    pages.SetInitialScreen(form);
    stage.Advance();

    stage.Tap("Field");
    stage.Advance(0.3f);
    stage.Type("Lucía");
    stage.Press(Key::Enter);
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Hola, Lucía"));
    stage.Tap("Entendido");
    stage.Advance(0.5f);
    EXPECT_FALSE(stage.Sees("Hola, Lucía"));

    stage.Tap("Continuar");
    stage.Advance(0.4f);
    stage.Tap("Consejo");
    stage.Advance(0.3f);
    EXPECT_TRUE(stage.Sees("ARTÍCULOS"));
    stage.Tap("Entendido");
    stage.Advance(0.3f);
    EXPECT_FALSE(stage.Sees("ARTÍCULOS"));
    stage.Tap("Volver");
    stage.Advance(0.4f);
    EXPECT_TRUE(stage.Sees("Lucía"));
}

} // namespace
} // namespace Tavro::UI
