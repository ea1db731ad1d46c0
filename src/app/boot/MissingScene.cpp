/*
 * Fills the gaps among the app's scenes with a placeholder page. It tells the learner that the
 * part isn't ready, shows the account in use and offers to log out. RegisterMissingScenes goes
 * through the table of scenes and registers the page for those without an entry, so it has to run
 * after the real scenes have been registered.
 */
#include "app/boot/MissingScene.h"

#include "core/localisation/LocalizationContext.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "lesson/LevelTestFlow.h"
#include "model/service/User.h"
#include "session/AuthenticateUser.h"
#include "session/state/LoginState.h"
#include "ui/controls/ButtonText.h"
#include "ui/theme/Art.h"

namespace Tavro::UI {

MissingScene::MissingScene(Scene scene) : SceneTransition(scene) {}
MissingScene::~MissingScene() = default;

void MissingScene::Look(Build b) {
    auto& user = loginState->User().Get();
    // Goes into a text with markup, so characters of the address that have a meaning there must be
    // escaped. Without a user or an email it is empty.
    std::string email = EscapeMarkup(user ? user->email.OrEmpty() : std::string());
    node.rect.Fill();
    b.Plate(Plate::page);
    // The x values centre things on a layout 375 wide: 67.5 + 240 + 67.5 here, 32 + 311 + 32
    // below.
    b.At(67.5f, 140, 240, 240, Hold::Top)
        .Picture(Fit::Cover, Corners::All(Radius::sheet))
        .Show(node.stage.container.Get<UI::Art>()->Get("lesson-house"));
    Build texts = b.At(32, 412, 311, 0, Hold::Top).Column({.gap = 8});
    texts.Translated(Type::title, Tr("This part isn't ready yet"));
    texts.Text(Type::body.In(Colours::slate),
               localizationContext->GetString("You are logged in as {0}.", email));
    b.At(32, 700, 311, 52, Hold::Bottom)
        .Add<ButtonText>(ButtonType::Outline)
        .SetData({.text = localizationContext->GetString("Log out"),
                  .onPointerClicked = [this] { authenticateUser->LogOut(); }});
}

/// The test's last page covers all until its learner's dashboard is there.
void MissingScene::OnCreated() {
    SceneTransition::OnCreated();
    callback.Subscribe(life, [this] { levelTestFlow->HideAndClear(); });
}

void RegisterMissingScenes(Scenes& scenes) {
    for (auto& entry : TableOf(Scene())) {
        // Keeps the placeholder from taking the name of a scene that has its own page.
        if (scenes.Known(entry.name)) continue;
        scenes.Register(std::string(entry.name),
                        [scene = Scene(entry.number)](Node& node) { Build(node).Add<MissingScene>(scene); });
    }
}

} // namespace Tavro::UI
