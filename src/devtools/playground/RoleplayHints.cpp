/*
 * Builds one page with a scrolling chat under a sticky header, a skeleton and a hint bar that
 * changes from turn to turn. RoleplayHints binds the tutorial services first and then adds the
 * three parts. TurnsWithHints counts the turns and answers each request for hints from that count,
 * and AskForHints plays the tap on the page that asks for them.
 */
#include "core/preferences/TutorialTracker.h"
#include "devtools/playground/Pages.h"
#include "engine/scene/Stage.h"
#include "exercises/roleplay/RoleplayBotHints.h"
#include "exercises/roleplay/RoleplayBotScrollViewStickyHeader.h"
#include "exercises/roleplay/RoleplayBotSkeleton.h"
#include "ui/controls/ButtonText.h"
#include "ui/screens/ScreenRun.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI::Playground {
namespace {

using Hints = Model::List<Model::Text>;

/// Each turn has other hints: few, many, and then none.
class TurnsWithHints : public View {
public:
    // The run has begun before Look hands its address to the hints.
    TurnsWithHints() { run.Begin(); }

private:
    void Look(Build b) override {
        node.rect.Fill();
        nextTurn = b.At(127, 690, 216, 52, Hold::Bottom).Add<ButtonText>(ButtonType::Basic);
        hints = b.Inset({}).Add<RoleplayBotHints>();
        // The old words fade and the button comes back before the count moves on. A request made
        // after the first tap sees turn 1 and gets the three long hints, after the second it gets
        // an empty list, and after the third the short ones return.
        nextTurn->SetData({.text = "Siguiente turno", .onPointerClicked = [this] {
                               hints->FadeOutWords();
                               hints->ShowButtonAndResetShownState(0);
                               ++turn;
                           }});
        // The hints keep a pointer to run, which is a member here and so lasts as long as this
        // view. Answer picks its list at the moment of the request and only the delivery waits
        // 1.5, so a turn changed meanwhile does not change the list under way.
        hints->SetData({.run = &run,
                        .onBarShowing = [] {},
                        .onBarHiding = [] {},
                        .hideAndResetTooltips = [] {},
                        .getHints = [this] { return Answer().Delay(*scheduler, 1.5); }});
        hints->ShowButtonAndResetShownState(0);
    }
    Stream<Hints> Answer() const {
        // The remainder makes the three cases repeat without end: turns 0, 3 and 6 give the same
        // hints.
        switch (turn % 3) {
        case 0: return Stream<Hints>::Of({"how many", "of course", "white or brown?"});
        case 1:
            return Stream<Hints>::Of(
                {"I would like two onions", "where can I buy the bread?", "see you at seven"});
        default: return Stream<Hints>::Of({});
        }
    }

    Inject<Scheduler> scheduler;
    ScreenRun run;
    Handle<ButtonText> nextTurn;
    Handle<RoleplayBotHints> hints;
    int turn = 0;
};

void ChatWithHeader(Build page) {
    // The chat and the header below share the same left edge, top and width, so the header's 78
    // lie over the first part of the 330 that scroll.
    Build chat =
        page.At(0, 100, 375, 330).Box().Scroll({.padding = Edges::Sides(Space::cardMargin, 8), .gap = 12});
    chat.Text(Type::h1, "Una sopa para dos");
    auto& picture = chat.Sized(Space::cardWidth, 60)
                        .Box()
                        .Pin({0.5f, 0.5f}, {60, 60})
                        .Add<ImageContainerFetchedWithPlaceholder>(Fit::Cover, Corners::Round());
    auto& header = page.At(0, 100, 375, 78).Add<RoleplayBotScrollViewStickyHeader>();
    // The chat is the content inside the scroll area, so the area itself has to be looked for
    // among its parents. The picture is passed too, so it must be made before this call.
    header.Follow(*chat.Target().GetInParents<ScrollArea>(), picture);
    header.LoadFromUrl("https://content/person-emma.png");
    for (const char* line : {"Hi! Do you like soup?", "Yes! What do we need?", "Two onions and some garlic.",
                             "Can you buy the bread?"}) {
        Build bubble =
            chat.Column({.plate = Plate::Speech(Colours::pale, false), .padding = Edges::Sides(20, 17)});
        bubble.Text(Type::body, line);
        // Called again for each new line from top to bottom, so the last call names "Can you buy
        // the bread?".
        header.SetLowestChatBubble(bubble);
    }
}

} // namespace

void RoleplayHints(Build page) {
    Container& container = page.Target().stage.container;
    // Both bindings come before any part is added, so that parts can find them while they are
    // being built.
    container.Bind<TutorialTracker>().One();
    container.Bind<FlowTutorialController>().One();
    ChatWithHeader(page);
    page.At(32, 470, 311, 60)
        .Add<RoleplayBotSkeleton>(RoleplayBotSkeleton::Style{{{120, 90}, {200}, {60, 150}}});
    page.Add<TurnsWithHints>();
}

void AskForHints(Input& input) {
    // Turns a place measured from the upper left of a 375 by 812 page into one measured from the
    // middle with y upwards: 84 across and 716 down become -103.5 and -310. If the hint button
    // moves, these numbers must follow.
    Vec2 button{84 - 375 / 2.f, 812 / 2.f - 716};
    input.Down(1, button);
    input.Up(1, button);
}

} // namespace Tavro::UI::Playground
