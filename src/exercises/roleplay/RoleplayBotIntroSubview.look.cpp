/*
 * Builds the nodes of the intro and fits its header to the screen. Picture, sheet, lists and
 * tooltips go into the scrolling column, while the buttons and the swipe hint hang on the view
 * itself and so stay put when the column moves. The picture takes no part in the column's layout;
 * `FitHeader` makes room for it through the column's top padding instead. It runs from the
 * subscription to the screen's shape, which comes last in `Look` because it needs the scroll area
 * and the picture.
 */
#include "exercises/roleplay/RoleplayBotIntroSubview.h"
#include "engine/device/Display.h"
#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LayoutGroup.h"
#include "engine/layout/ScrollArea.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "exercises/clickable/NlpWritingCorrectionTooltip.h"
#include "exercises/roleplay/HighlightedClickableTextGroup.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonText.h"
#include "ui/controls/IconButtonBase.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/KeepsToTop.h"
#include "ui/widgets/Listeners.h"
#include "ui/widgets/Sizers.h"
#include "ui/widgets/SoftScroll.h"
#include "ui/widgets/SwipeIndicator.h"

namespace Tavro::UI {
namespace {

// The base height, to which `FitHeader` adds what the screen's shape gives.
constexpr float lowestHeader = 189.5f;
// How far the sheet covers the picture. Without extra height the column's top padding is 189.5 -
// 34 = 155.5, so the sheet begins there, over the picture's last 34 units.
constexpr float sheetOverHeader = 34;
constexpr NlpWritingCorrectionTooltip::Style translation{.text = Type::smallBold, .roomBelow = 8};

} // namespace

void RoleplayBotIntroSubview::Look(Build b) {
    scroll =
        b.At(0, 0, 375, 688, Hold::TopBottom)
            .Add<SoftScroll>(SoftScroll::Style{
                .column = {.padding = {0, 0, 0, 22}, .gap = 16}, .edge = 48, .bar = false, .bounces = true});
    Build page = scroll->Column();
    headerImage = page.Pin({0.5f, 1}, {375, lowestHeader}).Add<ImageContainerFetchedWithPlaceholder>();
    // Otherwise the column would give the picture a slot of its own and push the sheet down by its
    // height, on top of the padding from `FitHeader`.
    headerImage->node.GetOrAdd<LayoutElement>().SetIgnored(true);
    headerImage->node.Add<KeepsToTop>();

    Build sheet = page.Column({.plate = BoxStyle{.corners = Corners::Top(Radius::sheet)},
                               .padding = {Space::textMargin, 24, Space::textMargin, 0},
                               .gap = Space::titleToText});
    title = sheet.Text(Type::h1);
    instruction = sheet.Text(Type::body.In(Colours::slate));

    Build lists = page.Column({.padding = Edges::Sides(Space::cardMargin, 0), .gap = Space::cards});
    // One group over both panels, so that they can be faded as one.
    hiddenContent = lists.Target().Add<Engine::Group>();
    Build words = Panel(lists, Tr("Useful words"), 6, 10);
    wordPanel = words;
    clickableWords = words.Add<HighlightedClickableTextGroup>();
    Build phrases = Panel(lists, Tr("Useful sentences"), 17, 27);
    phrasePanel = phrases;
    clickableSentences = phrases.Add<HighlightedClickablePhrases>();

    wordTooltip = page.Add<NlpWritingCorrectionTooltip>(translation);
    sentenceTooltip = page.Add<NlpWritingCorrectionTooltip>(translation);
    // Reaches from 44 to 44 + 644 = 688, which is where the scroll area ends, above the buttons at
    // 700.
    tooltipBounds = b.At(0, 44, 375, 644, Hold::TopBottom).Box();

    completedButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    showChatButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    exitButton = b.At(12, 50, 44, 44, Hold::Top)
                     .Named("Exit")
                     .Add<IconButtonBase>(IconButtonStyle{.icon = Icons::close, .iconColour = Colours::ink});

    swipe = b.At(163.5f, 528, 48, 148, Hold::Bottom).Box().Add<SwipeIndicator>();

    scroll->Area().node.Add<DragListener>().SetData({.onEnd = [this] { OnEndDrag(); }});
    // Reacts to movement of the area from whatever cause, whereas the drag listener above reports
    // the end of a drag.
    scroll->Area().moved.Subscribe(life, [this](Vec2) { swipe->FadeOut(); });
    node.stage.device.display.screen.Subscribe(life,
                                               [this](const ScreenShape& screen) { FitHeader(screen.size); });
}

Build RoleplayBotIntroSubview::Panel(Build lists, const char* heading, float gap, float below) const {
    Build panel = lists.Column({.plate = Plate::textPanel, .padding = {20, 16, 20, below}, .gap = gap});
    panel.Translated(Type::heading.In(Colours::slate), heading);
    return panel;
}

/// The picture stands behind the sheet, which begins a little above its end.
void RoleplayBotIntroSubview::FitHeader(Vec2 screen) {
    float height = lowestHeader + ExtraHeaderHeight(screen);
    headerImage->node.rect.SetHeight(height);
    headerImage->node.rect.SetY(-height);
    // The padding is read, changed at the top and written back, so the other edges stay as `Look`
    // set them, such as the 22 at the bottom.
    auto* column = scroll->Column().Target().Get<LayoutGroup>();
    Edges padding = column->Padding();
    padding.top = height - sheetOverHeader;
    column->SetPadding(padding);
}

} // namespace Tavro::UI
