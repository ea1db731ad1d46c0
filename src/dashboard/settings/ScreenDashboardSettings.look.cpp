/*
 * Builds the settings page: a title with a way back, the learner's email, a card of rows and the
 * app version below it. The rows are made by small local helpers that each add one part, and their
 * taps go to methods of the screen or straight to an injected service. The sound switch writes its
 * state to the audio effects at once; no step here saves the page as a whole.
 */
#include "dashboard/settings/ScreenDashboardSettings.h"
#include "core/device/ExternalUrls.h"
#include "core/localisation/LocalizeTextBehaviour.h"
#include "core/settings/BuildSettings.h"
#include "dashboard/settings/RowButton.h"
#include "dashboard/settings/SettingsPage.h"
#include "dashboard/settings/SettingsSlide.h"
#include "model/service/User.h"
#include "session/AuthenticateUser.h"
#include "session/VersionText.h"
#include "session/state/LoginState.h"
#include "ui/controls/Switch.h"
#include "ui/widgets/Divider.h"
#include "ui/widgets/SoftScroll.h"

namespace Tavro::UI {
namespace {

constexpr float chevron = 24;

} // namespace

void ScreenDashboardSettings::Look(Build b) {
    SetPage(Plate::airPage);
    slide = node.Add<SettingsSlide>(*dashboardTransform);
    auto& page = b.Inset({}).Add<SettingsPage>(Tr("Settings"), [this] { Hide(); });
    content = page.node;
    Label& userName = page.Description();
    // Tied to the life of the label, because the callback holds a reference to it. Without a user
    // the last email stays.
    loginState->User().Subscribe(userName.life, [&userName](auto& user) {
        if (user) userName.SetPlainText(user->email.OrEmpty()); // stays while the page leaves
    });

    Build column = page.Scroll().Column();
    LookOfRows(column.Column({.plate = Plate::card}));
    ShowTranslated(column.Text(Type::caption.In(Colours::slate).Centred()), Tr("App version {0}"),
                   WithoutLetter(buildSettings->VersionLong()));
    // Comes last: the page is built in full but stays unseen until it is shown.
    node.SetActive(false);
}

void ScreenDashboardSettings::LookOfRows(Build card) {
    // The first row gets no divider, so the eight rows of this card have seven lines between them.
    bool first = true;
    auto item = [&] {
        Build item = card.Column();
        if (!first) item.Add<Divider>();
        first = false;
        return item;
    };
    auto name = [](Build row, const char* text, Colour colour = Colours::ink) {
        row.Inset(Edges::Sides(Space::cardMargin, 0))
            .Translated(Type::body.In(colour), text)
            .SetPlace(TextPlace::Middle);
    };
    // The helpers capture locals by reference and are used within this function alone. What
    // outlives it is the action, which is moved into the button and captures the screen instead.
    auto row = [&](Build item, const char* text, std::function<void()> action, Colour colour = Colours::ink) {
        auto& button = item.Sized(Space::cardWidth, SettingsPage::rowHeight).Add<RowButton>();
        button.SetData({.onPointerClicked = std::move(action)});
        Build row(button.node);
        name(row, text, colour);
        return row;
    };
    auto leadsOn = [](Build row) {
        // The icon is 24 wide and stands 12 from the right edge, so it takes up the last 36 units
        // of the row.
        row.Pin({1, 0.5f}, {chevron, chevron}, {-12, 0}).Icon(Icons::forward, Colours::rest, chevron);
    };

    row(item(), Tr("Log out"), [this] { LogOut(); });

    Build language = row(item(), Tr("App language"), [this] { ShowSelectLanguagePopover(); });
    leadsOn(language);
    // The inset of 40 keeps the right-aligned language name clear of the 36 units that the chevron
    // takes.
    Label& chosen = language.Inset({0, 0, 40, 0}).Text(Type::body.In(Colours::slate).Right());
    chosen.SetPlace(TextPlace::Middle);
    chosen.node.Add<LocalizeTextBehaviour>().Show([](const LocalizationContext& texts) {
        // There are two outcomes: "es" reads as Spanish, and whatever else is set reads as
        // English.
        bool spanish = texts.uiLanguage.Get() == "es";
        return texts.GetString(spanish ? Tr("Spanish") : Tr("English"));
    });

    Build sound = item().Sized(Space::cardWidth, SettingsPage::rowHeight).Box();
    name(sound, Tr("Sounds"));
    auto& switchSound = sound.Inset(Edges::Sides(Space::cardMargin, 0)).Named("Sound").Add<SwitchBasic>();
    // Set before the callback is given, so that a call on appearing writes back the value that was
    // already stored.
    switchSound.SetToggledState(audioEffectController->AudioEffects());
    switchSound.SetData({.onToggled = [this](bool on) {
        log.Debug("OnClickToggleSound {on}", on);
        audioEffectController->SetAudioEffects(on);
    }});

    Build notifications = item();
    // Keeps the item and not the row that is put into it, because the divider belongs to the item.
    notificationsItem = notifications;
    leadsOn(row(notifications, Tr("Practice reminders"), [this] { ShowReminderScreen(); }));

    row(item(), Tr("Privacy policy"), [this] { externalUrls->OpenPrivacyPolicy(); });
    row(item(), Tr("Terms of use"), [this] { externalUrls->OpenTermsOfUse(); });
    row(item(), Tr("Licenses"), [this] { externalUrls->OpenLicenses(); });
    row(
        item(), Tr("Delete user"), [this] { OnDeleteUser(); }, Colours::red);
}

} // namespace Tavro::UI
