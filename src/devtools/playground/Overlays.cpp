/*
 * Puts popups, sheets and tooltips on sample pages. Make creates an overlay through its factory
 * and ties its life to the page. Most popups and sheets then pass through OfferClosing, which
 * wires their closing callbacks, and Offer, which adds a button to show them again. The others set
 * their own data, and the tooltips are shown without a button.
 */
#include "devtools/playground/Pages.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "ui/controls/IconButtons.h"
#include "ui/overlays/PopoverErrorMessage.h"
#include "ui/overlays/PopoverFirstTime.h"
#include "ui/overlays/PopoverGrammarTip.h"
#include "ui/overlays/PopoverSelectLanguage.h"
#include "ui/overlays/PopupButtonList.h"
#include "ui/overlays/PopupDeleteUser.h"
#include "ui/overlays/PopupError.h"
#include "ui/overlays/PopupLogin.h"
#include "ui/overlays/PopupTime.h"
#include "ui/overlays/Tooltips.h"
#include "ui/widgets/TopBarProgress.h"

namespace Tavro::UI::Playground {
namespace {

/// Popups leave the page for a canvas of their own: this takes them along when the page goes.
class Belonging : public Component {
public:
    explicit Belonging(Node& overlay) : overlay(overlay) {}

private:
    void OnDestroyed() override {
        // The handle is checked first, as the overlay may already be gone when the page is
        // destroyed.
        if (overlay) overlay->Destroy();
    }
    Handle<Node> overlay;
};

// The id picks one of several variants of the same type, such as "twoButtonPrimaryLink" for a
// popup with two buttons; the empty one is the default. Belonging is added to the page, not to the
// overlay, because it is the page's end that has to take the overlay along.
template<class T>
T& Make(Node& page, const char* id = "") {
    T& made = page.stage.container.Get<Factory<T>>(id)->Create(page);
    page.Add<Belonging>(made.node);
    return made;
}

/// An exercise, for something to lie behind.
void Exercise(Build page, float progress) {
    auto& bar = page.Add<TopBarProgress>();
    bar.SetData({});
    bar.SlideInPrimaryButtons(true, true);
    bar.ShowProgress(true);
    bar.SetProgress(progress);
    page.At(10, 120.5f, 355, 355, Hold::Centre).Art("lesson-coffee", Fit::Cover);
}

/// The sample comes up with the page and again with a tap.
template<class T>
void Offer(Build page, T& overlay) {
    // The button keeps a reference to the overlay, which Belonging leaves alive as long as the
    // page.
    page.At(32, 700, 311, 52, Hold::Bottom)
        .Add<ButtonText>()
        .SetData({.text = "Mostrar", .onPointerClicked = [&overlay] { overlay.Show(); }});
    // The overlay was made before the button, so it is brought to the front before it is shown.
    overlay.node.MoveToFront();
    overlay.Show();
}

// Takes the data by value in order to fill in the callbacks. An onOk, onClose or onFadedOut set by
// the caller is overwritten; a second button's action is left alone, so callers give that
// themselves.
template<class T, class Data>
void OfferClosing(Build page, T& overlay, Data data) {
    data.onOk = data.onClose = [&overlay] { overlay.Hide(); };
    data.onFadedOut = [] {}; // it stays to be shown again
    overlay.SetData(std::move(data));
    Offer(page, overlay);
}

} // namespace

void PopupWithText(Build page) {
    Exercise(page, 0.47f);
    OfferClosing(page, Make<PopupGeneric>(page),
                 PopupGeneric::Data{.titleText = "Sabías un sinónimo",
                                    .contentText =
                                        "Recuerda que también puedes decir:\n\n"
                                        "<b><color=#050505>I'd like a coffee, please.</color></b>\n"
                                        "en vez de\n"
                                        "<b><color=#050505>I'll have a coffee, please.</color></b>\n\n"
                                        "Para ampliar tu vocabulario, practiquemos la otra respuesta.",
                                    .buttonText = "Entendido"});
}

void PopupWithTwoButtons(Build page) {
    Exercise(page, 0.2f);
    // Named before the data is built, because the second button's action needs the popup to hide
    // it.
    auto& popup = Make<PopupGeneric>(page, "twoButtonPrimaryLink");
    OfferClosing(page, popup,
                 PopupGeneric::Data{.titleText = "¿Quieres dejar la lección?",
                                    .contentText = "Lo que ya respondiste queda guardado.",
                                    .buttonText = "Seguir practicando",
                                    .secondButtonText = "Salir de la lección",
                                    .secondButtonAction = [&popup] { popup.Hide(); }});
}

void PopupWithError(Build page) {
    Exercise(page, 0.2f);
    // Only the error type and the button's text are set here; title and content are left to the
    // popup.
    PopupError::Data data;
    data.errorType = PopupError::ErrorType::NetworkIssue;
    data.buttonText = "Entendido";
    OfferClosing(page, Make<PopupError>(page), data);
}

void PopupToDelete(Build page) {
    // Takes the data of PopupGeneric. The main button gets the hiding callback from OfferClosing,
    // while the action for "Cancelar" is empty and adds nothing to what the popup does itself.
    OfferClosing(page, Make<PopupDeleteUser>(page),
                 PopupGeneric::Data{.titleText = "¿Quieres eliminar tu cuenta?",
                                    .contentText = "Perderás tu avance y no podrás recuperarlo.",
                                    .buttonText = "Eliminar mi cuenta",
                                    .secondButtonText = "Cancelar",
                                    .secondButtonAction = [] {}});
}

void PopupToLogIn(Build page) {
    auto& popup = Make<PopupLogin>(page);
    // Goes to Offer directly, so no callbacks for OK or closing are set on this popup.
    popup.SetData({.titleText = "Entra otra vez",
                   .contentText = "Tu sesión terminó. Escribe tu contraseña para seguir donde te quedaste.",
                   .buttonText = "Entrar"});
    Offer(page, popup);
}

void PopupWithList(Build page) {
    auto& popup = Make<PopupButtonList>(page);
    // One callback serves the three options and the closing, so whichever is chosen hides the list
    // and "Mostrar" brings it back.
    auto hide = [&popup] { popup.Hide(); };
    popup.SetData({.text = "¿Qué quieres practicar?",
                   .onOptions = {{"Escuchar", hide}, {"Hablar", hide}, {"Escribir", hide}},
                   .onClose = hide});
    Offer(page, popup);
}

void PopupForTime(Build page) {
    auto& popup = Make<PopupTime>(page);
    // Ask opens the popup itself, and the chosen time is dropped. There is no "Mostrar" here to
    // open it again.
    popup.Ask({7, 5}, [](TimeOfDay) {});
}

void SheetWithTip(Build page) {
    Exercise(page, 0.86f);
    Model::Tip tip;
    tip.example = "Could I have the recipe?";
    tip.description = "Usa [semi]could[/semi] para pedir algo con cortesía. Con amigos también puedes decir "
                      "[semi]can[/semi]: suena más directo, pero nunca grosero.";
    // Model::Make wraps the local tip for the sheet's data, unlike the Make above, which creates
    // overlays.
    OfferClosing(page, Make<PopoverGrammarTip>(page), PopoverGrammarTip::Data{.tip = Model::Make(tip)});
}

void SheetWithError(Build page) {
    page.Fill({.fill = Colours::blue});
    page.At(139.5f, 200, 96, 96, Hold::Top).Art("logo-white");
    auto& sheet = Make<PopoverErrorMessage>(page);
    sheet.SetData({.title = "No hay conexión",
                   .content = "Revisa tu internet y vuelve a intentarlo. Tu avance está a salvo.",
                   .buttonText = "Reintentar",
                   .buttonAction = [&sheet] { sheet.Hide(); }});
    // Shown without Offer, so the page has no button to bring the sheet back once "Reintentar" has
    // hidden it.
    sheet.ForceShow();
}

void SheetForFirstTime(Build page) {
    Exercise(page, 0);
    // The data stays empty but for the callbacks that OfferClosing adds; the variant is chosen by
    // the id.
    OfferClosing(page, Make<Popover>(page, "easyExercise"), Popover::Data());
}

void SheetWithLanguages(Build page) {
    OfferClosing(page, Make<PopoverSelectLanguage>(page), PopoverSelectLanguage::Data());
}

void Tooltips(Build page) {
    // Each call adds a new listen button of 44 by 44 and returns its node for a tooltip to point
    // at.
    auto target = [&](float x, float y) -> Node& {
        return page.At(x, y, 44, 44).Add<IconButtonBasicSmallListen>().node;
    };
    // The left and right tooltips share this target, with offsets of -14 and 14 to their own side.
    Node& middle = target(165, 100);
    auto& left = Make<TooltipLeft>(page);
    left.SetData(
        {.text = "Toca para oír", .target = middle, .offset = {-14, 0}, .pivotX = TooltipPivot::Left});
    left.Show();
    auto& right = Make<TooltipRight>(page);
    right.SetData({.text = "Continuar", .target = middle, .offset = {14, 0}, .pivotX = TooltipPivot::Right});
    right.Show();

    Node& second = target(165, 300);
    // The first pair names its types, and the braces after it follow them. The id picks the
    // variant, while the pivot also selects the text, short or long, and gives the click indicator
    // to the top one alone.
    for (auto [id, pivot] : {std::pair{"Top", TooltipPivot::Top}, {"Bottom", TooltipPivot::Bottom}}) {
        auto& tip = Make<TooltipTopOrBottom>(page, id);
        tip.SetData({.text = pivot == TooltipPivot::Top
                                 ? "Empieza por aquí"
                                 : "No te preocupes: podrás intentarlo otra vez más tarde, cuando quieras",
                     .target = second,
                     .showPrimaryClickIndicator = pivot == TooltipPivot::Top,
                     .pivotY = pivot});
        tip.Show();
    }

    struct Corner {
        const char* id;
        float x, y;
        TooltipPivot pivot;
    };
    // The four variants pair two positions with two pivots. 41 and 290 mirror each other on a page
    // 375 wide, as 290 + 44 = 334 leaves 41 to the right edge.
    for (Corner corner :
         {Corner{"", 290, 490, TooltipPivot::Top}, Corner{"ArrowUp", 290, 490, TooltipPivot::Bottom},
          Corner{"ArrowLeftBottom", 41, 490, TooltipPivot::Top},
          Corner{"ArrowTopLeftCorner", 41, 490, TooltipPivot::Bottom}}) {
        bool above = corner.pivot == TooltipPivot::Top;
        auto& tip = Make<TooltipWithCornerArrow>(page, corner.id);
        tip.SetData({.text = "Escucha",
                     .target = target(corner.x, corner.y),
                     .offset = {0, above ? 14.f : -14.f},
                     .pivotY = corner.pivot,
                     .animate = false});
        tip.Show();
    }

    auto& bubble = Make<TooltipTopBubble>(page);
    bubble.SetData({.text = "Traduce esta frase al inglés"});
    // This tooltip takes its target when shown, not with its data.
    bubble.Show({.target = target(311, 690), .pivotY = TooltipPivot::Top, .offset = {0, 14}});
}

} // namespace Tavro::UI::Playground
