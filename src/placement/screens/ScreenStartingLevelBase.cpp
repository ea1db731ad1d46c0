/*
 * Lays out one page of a flow and can fill it again with further items. Look builds what lasts,
 * the picture at the back and an empty content group, so it has to come before SetData. SetData
 * stores the item, begins a run and builds the content anew, through virtual methods that pages
 * override for their texts and foot. MakeRoom then measures the result and shifts space between
 * picture, texts and foot. Buttons and delayed sounds hang on the run, which LeadOn finishes and
 * OnAnimatingOut ends.
 */
#include "placement/screens/ScreenStartingLevelBase.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "session/FeatureVersions.h"
#include "session/state/LoginState.h"
#include "ui/AudioEffectController.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonText.h"
#include "ui/controls/IconBadges.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/Sizers.h"
#include "ui/widgets/SoftScroll.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float pictureHeight = 332.5f;
constexpr float veilHeight = 150;
constexpr float plainVeil = 84.f / 150;
constexpr float badgeSize = 100; ///< with its white rim
constexpr float badgeRim = 6;
constexpr float drawingSize = 140;
constexpr float topBar = 100;
constexpr float noTopBar = 52;
constexpr float pageEnd = 752;

constexpr float aboveTitle = 40;
constexpr float badgeToTitle = 13.5f;
constexpr float titleToText = 28;
constexpr float leastToFoot = 16; ///< once the texts scroll
// Together with the spacing of 16 before the foot, these 30 make a gap of 46.
constexpr float belowTexts = 46 - leastToFoot;
constexpr float leastPicture = 160;
constexpr float leastRoomForTexts = 96;
constexpr float endless = 100000;

constexpr float tickDelay = 0.2f;
constexpr float tickSound = 1;
constexpr float fadeSeconds = 0.3f;

/// Keeps the ground that it was drawn on: where it is too high, its sky is beyond the screen's upper edge.
class StandingPicture : public ImageContainerFetchedWithPlaceholder {
    void Arrange(Vec2 picture) override {
        proportion = picture.y / picture.x;
        OnResized();
    }
    void OnResized() override {
        // The picture is as wide as its node, and the height left over goes above the upper edge.
        // At a width of 375 and a proportion of 1.2 it is 450 high, so a node of 332.5 puts 117.5
        // out of sight.
        float beyond = std::max(node.rect.Width() * proportion - node.rect.Height(), 0.f);
        image->node.rect.Fill({0, -beyond, 0, 0});
    }

    // Zero until a picture is arranged; `beyond` is then zero and the image just fills its node.
    float proportion = 0; ///< height by width
};

} // namespace

void ScreenStartingLevelBase::Look(Build b) {
    if (HasPicture()) LookOfPicture(Build(node));
    content = b.Named("Content").Box().Target().Add<Engine::Group>();
}

/// Behind what fades when a page with the same picture follows.
void ScreenStartingLevelBase::LookOfPicture(Build page) {
    Build back = page.Named("Picture").Box();
    back.Target().MoveToBack();
    imageFetched = back.At(0, 0, 375, pictureHeight, Hold::TopCentre).Box().Inset({}).Add<StandingPicture>();
    Gradient white{Colours::white.WithAlpha(0.94f), Colours::white.WithAlpha(0)};
    white.start = plainVeil;
    Shape& shade = back.At(0, 0, 375, veilHeight, Hold::Top).Fill({.gradient = white});
    shade.solid = false;
    veil = shade.node;
    backPlate = back.At(4, 50, Space::touch, Space::touch, Hold::Top).Plate(Plate::disc);
}

// ---- A new item

void ScreenStartingLevelBase::SetData(Data next) {
    data = std::move(next);
    // Comes before BuildBody, whose buttons and sounds are tied to this run, and after `data` is
    // stored, since the steps below read it.
    run.Begin();
    // A picture that is there already stays.
    if (imageFetched && imageFetched->Url() != PictureUrl()) imageFetched->LoadFromUrl(PictureUrl());
    if (HasPicture()) {
        imageFetched->node.SetActive(!PictureUrl().empty());
        veil->SetActive(data.showsProgress);
        backPlate->SetActive(data.showsBack && !data.showsProgress);
    }
    content->node.DestroyChildren();
    BuildBody();
}

std::string ScreenStartingLevelBase::PictureUrl() const {
    auto& image = data.question.image;
    if (!image || !image->url || image->url->empty()) return {};
    return imageUrlResolver->UrlForStartingLevelTestImageId(*image->url);
}

void ScreenStartingLevelBase::BuildBody() {
    // The body gets what is left down to 752: 419.5 below a picture, 652 below the bar, 700
    // without either.
    float top = HasPicture() ? pictureHeight : HasTopBar() ? topBar : noTopBar;
    Build place = Build(content->node)
                      .At(0, top, 375, pageEnd - top, HasPicture() ? Hold::CentreBottom : Hold::TopBottom)
                      .Box();
    Build below = place.Named("Below").Box();
    bool hasBadge = HasPicture() && ShowsTick();
    // Half of the badge's 100 stands over the picture, and the body starts 50 lower to clear the
    // other half. Taking the rim of 6 off the margin puts the badge inside it in line with the
    // texts.
    if (hasBadge) AddTick(below.At(Space::textMargin - badgeRim, -badgeSize / 2, badgeSize, badgeSize));
    Build body = below.Inset({0, hasBadge ? badgeSize / 2 : 0, 0, 0}).Box();
    body.Target().Add<VerticalGroup>(LinearStyle{.spacing = leastToFoot, .align = Align::UpperCentre});

    BoxStyle page = Page();
    SetPage(page);
    SoftScroll& window = body.Add<SoftScroll>(SoftScroll::Style{
        .column = {.padding = {Space::cardMargin, AboveTexts(), Space::cardMargin, belowTexts},
                   .align = Align::UpperCentre},
        .groundAbove = page.gradient ? page.gradient->from : page.fill});
    Node& column = window.Column();
    window.node.Add<LayoutElement>().SetFlexible({1, FootFollowsTexts() ? 0.f : 1.f});
    window.node.Add<AdaptablePreferredHeight>(endless).SetContentToGrowWith(column);
    BuildTexts(PageColumn(column));

    Build foot = TextColumn(body.Named("Foot").Box(), Space::options);
    BuildFoot(foot);
    // A page may add nothing. Its empty foot is switched off before MakeRoom measures.
    foot.Target().SetActive(foot.Target().ChildCount() > 0);
    MakeRoom(below, window.node, column, foot);
}

/// For texts that don't fit. The picture gives way first; then they scroll; and where that would leave them
/// hardly any room, the foot scrolls with them.
void ScreenStartingLevelBase::MakeRoom(Node& below, const Node& window, Node& column, Node& foot) {
    // The heights read below must come from a finished layout, so it is rebuilt here and again
    // once the picture has given way.
    node.RebuildLayout();
    if (imageFetched) {
        float most = imageFetched->node.Parent()->rect.Height() - leastPicture;
        // What the texts lack, leaving out their lower padding of 30: a column of 400 in a window
        // of 300 lacks 70. From a frame of 332.5 the picture gives up at most 172.5, which leaves
        // it 160.
        float rise = std::clamp(column.rect.Height() - belowTexts - window.rect.Height(), 0.f, most);
        below.rect.Fill({0, -rise, 0, 0});
        imageFetched->node.rect.Fill({0, 0, 0, rise});
        node.RebuildLayout();
    }
    // A column shorter than 96 needs no more than its own height.
    if (window.rect.Height() >= std::min(leastRoomForTexts, column.rect.Height())) return;
    foot.SetParent(column, Node::Keep::Layout);
    node.RebuildLayout();
}

float ScreenStartingLevelBase::AboveTexts() const {
    return HasPicture() && ShowsTick() ? badgeToTitle : aboveTitle;
}

void ScreenStartingLevelBase::BuildTexts(const PageColumn& column) {
    if (!data.question.title.empty()) column.Text("Title", ReplaceTags(data.question.title), Type::title);
    if (data.question.description.empty()) return;
    column.Gap(titleToText);
    BuildDescription(column);
}

Build ScreenStartingLevelBase::BuildDrawing(const PageColumn& column, const std::string& url) {
    Build place = column.Here().Sized(Space::textWidth, drawingSize).Box();
    place.Pin({0, 0.5f}, {drawingSize, drawingSize})
        .Add<ImageContainerFetched>(Fit::Inside, Corners::All(Radius::card))
        .LoadFromUrl(url);
    return place;
}

void ScreenStartingLevelBase::BuildIcon(const PageColumn& column) {
    if (PictureUrl().empty()) return;
    Build place = BuildDrawing(column, PictureUrl());
    column.Gap(titleToText);
    if (!ShowsTick()) return;
    // 140 - 50 - 6 = 84, so the badge's box of 100 reaches past the drawing's lower right corner;
    // it is then scaled to half.
    float corner = drawingSize - badgeSize / 2 - badgeRim;
    Build badge = place.At(corner, corner, badgeSize, badgeSize).Box();
    badge.Target().rect.SetScale(0.5f);
    AddTick(badge);
}

void ScreenStartingLevelBase::FadeInContent() {
    content->SetAlpha(0);
    fadeIn = Play(DOFade(*content, 1, fadeSeconds));
}

ButtonText& ScreenStartingLevelBase::AddButton(Build foot, const FlowItemOption& option, ButtonType type,
                                               std::function<void()> onClick) {
    auto& button = foot.Add<ButtonText>(type);
    button.SetData(
        {.text = ReplaceTags(option.description), .onPointerClicked = run.Guard(std::move(onClick))});
    FitHeight(button);
    return button;
}

void ScreenStartingLevelBase::LeadOn(int nextId, int optionId) {
    if (!run.Finish()) return;
    // Called through a copy because SetData may assign a new `data` during the call, which would
    // destroy the stored function while it runs.
    auto lead = data.nextQuestion; // the next item may be shown here
    if (lead) lead(nextId, optionId);
}

std::string ScreenStartingLevelBase::ReplaceTags(const std::string& text) const {
    // The flow's own replacement goes first, so tags in what it returns are replaced as well.
    return tagReplacer.Replace(data.replaceTags ? data.replaceTags(text) : text);
}

// ---- The badge

void ScreenStartingLevelBase::AddTick(Build place) {
    Build rim = place.Plate(Plate::Round(Colours::white));
    tick = rim.Add<IconBadgeCompleteTick>();
    tick->node.SetActive(false); // until it is drawn
}

bool ScreenStartingLevelBase::ShowsTick() const {
    // In version 4 the item's style decides; otherwise level questions have the tick.
    if (data.sltV4) return HasStyle(StyleAttributeType::ShowCompletionTick);
    return data.question.type == Model::InfoFlowItemType::LevelQuestion;
}

// ---- Arriving and leaving

void ScreenStartingLevelBase::OnAnimatingIn() {
    Screen::OnAnimatingIn();
    tavroAnalytics->TrackStartingLevelView(data.question.id, TestVersion(*loginState));
}

void ScreenStartingLevelBase::OnAnimatedIn() {
    Screen::OnAnimatedIn();
    if (!tick) return;
    tick->node.SetActive(true);
    tick->DOAnimation(tickDelay);
    // Played through the run, unlike the drawing of the tick, so it belongs to the item that is
    // showing.
    run.After(tickSound, [this] { audioEffectController->PlayCourseComplete(); });
}

void ScreenStartingLevelBase::OnAnimatingOut() {
    Screen::OnAnimatingOut();
    run.End();
}

} // namespace Tavro::UI
