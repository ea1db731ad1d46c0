/*
 * Slides a menu in from the left while the dashboard moves aside and is dimmed. Look builds the
 * panel, its items and the settings page, then switches the menu off until Show. Show and Close
 * run the same Slide in opposite directions, and the node stays active until the closing one has
 * ended. Items and closing ask AtRest first, so they do nothing while the menu moves or the
 * settings cover it.
 */
#include "dashboard/settings/ScreenDashboardMenu.h"

#include "core/localisation/LocalizeTextBehaviour.h"
#include "core/settings/BuildSettings.h"
#include "dashboard/settings/RowButton.h"
#include "dashboard/settings/ScreenDashboardSettings.h"
#include "engine/draw/Group.h"
#include "model/service/User.h"
#include "session/VersionText.h"
#include "session/help/Zendesk.h"
#include "session/state/LoginState.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconButtons.h"
#include "ui/overlays/Dimmer.h"

namespace Tavro::UI {
namespace {

constexpr float width = 272;
constexpr float dashboardGivesWay = 136;
constexpr float dimmed = 0.6f;
constexpr Corners corners{0, Radius::sheet, Radius::sheet, 0};

} // namespace

ScreenDashboardMenu::ScreenDashboardMenu(Node& dashboard) : dashboardTransform(dashboard) {}

void ScreenDashboardMenu::Look(Build b) {
    SetPage({.fill = Colours::clear});
    bgDimmer = b.Inset({}).Add<Dimmer>();
    bgDimmer->SetData({.onPointerClicked = [this] { Hide(); }});

    Build all = b.Named("Menu").Box();
    panel = all;
    all.At(0, 0, width, 812, Hold::TopBottom).Plate({.corners = corners, .shadow = Shadows::high});
    Build tiles = all.At(0, 0, width, 812, Hold::TopBottom).Box();
    // The mask has a box of its own: it cuts the picture, 375 wide, to the panel's 272 and its
    // round corners, but leaves the plate's shadow whole.
    tiles.Target().Add<Mask>(corners);
    tiles.Pin({0, 0}, {375, 112.5f}).Art("mosaic");
    LookOfItems(all);

    // Added last, so that it lies over the panel and its items.
    screenSettings = b.Inset({}).Add<ScreenDashboardSettings>(*dashboardTransform);
    node.SetActive(false);
}

void ScreenDashboardMenu::LookOfItems(Build b) {
    b.At(24, 62, 101.8f, 34, Hold::Top).Art("wordmark");
    b.At(220, 56, 44, 44, Hold::Top)
        .Named("Exit")
        .Add<IconButtonBasicSmallExit>()
        .SetData({.onPointerClicked = [this] { Hide(); }});
    Label& email = b.At(24, 116, 224, 0, Hold::Top).Text(Type::small.In(Colours::slate).Lines(2));
    // Bound to the label's life, because the callback holds the label by reference.
    loginState->User().Subscribe(email.life, [&email](auto& user) {
        if (user) email.SetPlainText(user->email.OrEmpty()); // stays while the page leaves
    });

    Build items = b.At(12, 164, 248, 0, Hold::Top).Column({.gap = 4});
    auto item = [&](const char* icon, const char* text, void (ScreenDashboardMenu::*action)()) {
        auto& button = items.Sized(248, 56).Add<RowButton>();
        button.SetData({.onPointerClicked = [this, action] {
            if (AtRest()) (this->*action)();
        }});
        Build row(button.node);
        row.At(8, 8, 40, 40).Disc(Colours::sky);
        row.At(17, 17, 22, 22).Icon(icon, Colours::blue, 22);
        row.At(62, 16, 182, 24).Translated(Type::bodyBold, text);
        return Handle<Node>(button.node);
    };
    changeGoal = item(Icons::goal, Tr("Change goal"), &ScreenDashboardMenu::OnMoveToGoal);
    // Stays hidden until SetData brings a way to the goals.
    changeGoal->SetActive(false);
    item(Icons::settings, Tr("Settings"), &ScreenDashboardMenu::OnShowSettings);
    item(Icons::help, Tr("Help and feedback"), &ScreenDashboardMenu::OnShowFeedBack);

    ShowTranslated(b.Pin({0, 0}, {224, 16}, {24, 128}).Text(Type::caption.In(Colours::slate)),
                   Tr("App version {0}"), WithoutLetter(buildSettings->VersionLong()));
}

void ScreenDashboardMenu::SetData(Data next) {
    data = std::move(next);
    changeGoal->SetActive(bool(data.scrollToBottom));
}

// ---- Coming and going

bool ScreenDashboardMenu::AtRest() const {
    return node.ActiveSelf() && !slide->Running() && !screenSettings->node.ActiveSelf();
}

void ScreenDashboardMenu::Show() {
    // Also true during the closing slide, so the menu can't be reopened before it has gone.
    if (node.ActiveSelf()) return;
    node.SetActive(true);
    // Starts just outside the left edge, at -272, from where the slide takes it to 0.
    panel->rect.SetX(-width);
    bgDimmer->TurnOn();
    slide = Play(Slide(true, animationParams->dashboardMenuShowDuration));
}

void ScreenDashboardMenu::ActiveIfPaused() {
    if (clock->Scale() == 0) clock->SetScale(1);
}

void ScreenDashboardMenu::Close(std::function<void()> then) {
    // Comes before the check: a slide halted by stopped time would keep AtRest false for good. Now
    // it can finish, and a later tap works.
    ActiveIfPaused();
    if (!AtRest()) return;
    untilNextStep.End();
    // Runs when the slide has ended. The follow-up comes last, so that it finds the menu switched
    // off and the dashboard back in its place.
    auto gone = [this, then = std::move(then)] {
        bgDimmer->Gone();
        node.SetActive(false);
        if (then) then();
    };
    slide = Play(Slide(false, animationParams->dashboardMenuHideDuration).OnComplete(gone));
}

Sequence ScreenDashboardMenu::Slide(bool in, float seconds) {
    Sequence all;
    // The three movements run side by side and take equally long, so panel, dashboard and dimmer
    // arrive together.
    all.Append(DOMoveX(*panel, in ? 0 : -width, seconds));
    all.Join(DOMoveX(*dashboardTransform, in ? dashboardGivesWay : 0, seconds));
    all.Join(DOFade(*bgDimmer, in ? dimmed : 0, seconds));
    return all;
}

// ---- The items

void ScreenDashboardMenu::OnMoveToGoal() {
    Close(data.scrollToBottom);
}

void ScreenDashboardMenu::OnShowSettings() {
    untilNextStep.End();
    ActiveIfPaused();
    screenSettings->Show();
}

void ScreenDashboardMenu::OnShowFeedBack() {
    // Tied to a lifetime that closing the menu or opening the settings ends.
    zendesk->OpenHelpCenter(untilNextStep);
}

} // namespace Tavro::UI
