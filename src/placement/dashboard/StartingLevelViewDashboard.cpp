/*
 * Builds the test's page and fills it from one `Data`. `Look` creates the header, the sheet for
 * the days and the footer; `SetData` then keeps the data, writes the texts and adds a card or row
 * per part. `AddDay` records the node of each part in `views`, through which `GetCourseRect`,
 * `LessonButton` and `ShowHint` find it again. `Page` and `ShowHint` read the stored data, so
 * `SetData` has to come first. The second variant replaces the header and leaves out the picture.
 */
#include "placement/dashboard/StartingLevelViewDashboard.h"

#include "core/localisation/LocalizationContext.h"
#include "dashboard/shared/DayHeading.h"
#include "dashboard/shared/HeaderOnTiles.h"
#include "dashboard/shared/Invitation.h"
#include "dashboard/shared/PersonalTexts.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "lesson/FlowTutorialController.h"
#include "media/pictures/ImageUrlResolver.h"
#include "placement/dashboard/SkillBasedSLTDashboardGroup.h"
#include "placement/dashboard/StartingLevelItemDashboard.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonText.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/KeepsToTop.h"

namespace Tavro::UI {
namespace {

constexpr float sheetOverlap = 34; ///< it covers the picture's lower edge
constexpr float headerPictureHeight = 262;
constexpr float roomForMenu = 22; ///< with the shade
constexpr float shadeAboveText = 80;
constexpr float shadeStrength = 0.7f; ///< white is readable on it, whatever is below

constexpr float headerToDay = 24;
constexpr float betweenDays = 20;
constexpr float dayToRows = 6;
constexpr float dayToCards = 12;
constexpr float textToButton = 24;
constexpr float hintToButton = 8;

} // namespace

// ---- Look

void StartingLevelViewDashboard::Look(Build b) {
    node.Add<VerticalGroup>();
    LookOfHeader(b);
    Build sheet = b.Column({.plate = BoxStyle{.fill = Colours::air, .corners = Corners::Top(Radius::sheet)},
                            .padding = {0, headerToDay, 0, 0}});
    coursesContainer = sheet.Named("Courses").Column({.gap = betweenDays});
    LookOfFooter(sheet);
}

/// The picture may be light where the texts stand.
void StartingLevelViewDashboard::LookOfHeader(Build b) {
    Build header = b.Column({.padding = {0, roomForMenu, 0, betweenDays}, .align = Align::LowerLeft});
    // At least 262 - 34 = 228 high. The picture reaches 34 further down, which makes up its full
    // 262, and the sheet covers that strip.
    header.Target().GetOrAdd<LayoutElement>().SetMinHeight(headerPictureHeight - sheetOverlap);
    Build picture = header.Inset({0, 0, 0, -sheetOverlap}).Box();
    // Taken out of the layout, so that the column is sized by its texts and the picture merely
    // stretches with it.
    picture.Target().Add<LayoutElement>().SetIgnored(true);
    goalImage = picture.Inset({}).Add<ImageContainerFetched>();
    goalImage->GetImageRef().node.Add<KeepsToTop>();

    Build texts = header.Column({.padding = {Space::headingMargin, shadeAboveText, Space::headingMargin, 0},
                                 .gap = Space::titleToText});
    // Extends 20 + 34 = 54 below the texts, past the header's lower padding and the overlap, and
    // so ends level with the picture.
    Build shade = texts.Inset({0, 0, 0, -betweenDays - sheetOverlap}).Box();
    shade.Target().Add<LayoutElement>().SetIgnored(true);
    constexpr Colour night = Colours::night.WithAlpha(shadeStrength);
    // A gradient fills the top 80 and ends in the colour and strength with which the plain fill
    // below it starts, so no edge shows between the two.
    shade.Pin({0.5f, 1}, {Stage::canvasWidth, shadeAboveText})
        .Fill({.gradient = Gradient{night.WithAlpha(0), night}});
    shade.Inset({0, shadeAboveText, 0, 0}).Fill({.fill = night});
    preTitle = texts.Text(Type::title.In(Colours::white));
    preDescription = texts.Text(Type::small.In(Colours::white));
}

// Leaves `goalImage` unset, which is why this variant also overrides `LoadPicture` and
// `GoalImage`: the base versions dereference it.
void StartingLevelViewDashboardV2::LookOfHeader(Build b) {
    Build header = HeaderOnTiles(b);
    preTitle = header.Text(Type::title);
    preDescription = header.Text(Type::small.In(Colours::slate));
}

void StartingLevelViewDashboard::LookOfFooter(Build b) {
    Build footer =
        b.Named("End").Column({.padding = {Space::headingMargin, Space::blocks, Space::headingMargin, 0},
                               .gap = Space::titleToText});
    postTitle = footer.Text(Type::h2);
    postDescription = footer.Text(Type::body.In(Colours::slate));
    // The footer is already inset by the heading margin, so only the difference is added to bring
    // the button to the text margin.
    float side = Space::textMargin - Space::headingMargin;
    // The column's own gap already lies above the button; subtracting it here keeps the whole
    // distance at 24.
    button = footer.Column({.padding = {side, textToButton - Space::titleToText, side, 0}}).Add<ButtonText>();
}

// ---- Data

void StartingLevelViewDashboard::SetData(Data next) {
    // Stored before anything else, because `FillFooter` and `AddDay` read from the member. Days
    // are appended and earlier ones are not removed, so a view is to be filled once.
    data = std::move(next);
    auto& page = data->page;
    preTitle->SetText(ReplaceTags(page.header.title, Emphasis()));
    preDescription->SetText(ReplaceTags(page.header.description, Emphasis()));
    LoadPicture(data->picture);
    for (auto& day : page.days)
        AddDay(day);
    FillFooter();
    button->SetData(
        {.text = localizationContext->GetString(page.button), .onPointerClicked = data->onStartPostFlow});
    // The button is there from the start but reacts only once the test is finished.
    button->SetInteractable(page.finished);
}

// Puts in the learner's personal texts first, then this page's own tags, and last the tags that
// `TagReplacer` knows by default. `[emphasis]` and `[white]` both take the colour passed in, so
// text marked white turns to ink where the header stands on a light ground.
std::string StartingLevelViewDashboard::ReplaceTags(const Model::Text& text, Colour emphasis) const {
    std::string colour = "<color=#" + HexOf(emphasis) + ">";
    const Tag own[]{
        {"[emphasis]", colour}, {"[/emphasis]", "</color>"}, {"[white]", colour}, {"[/white]", "</color>"}};
    std::string personal = PersonalText(text.OrEmpty(), signedIn->CurrentLearner().Get());
    return TagReplacer().Replace(TagReplacer(own).Replace(personal));
}

void StartingLevelViewDashboard::FillFooter() {
    auto& [title, description] = data->page.footer;
    postTitle->SetText(ReplaceTags(title, Colours::ink));
    // The level is itself a key of the catalogue, so it is translated before it goes into the
    // description.
    const FormatArgument level[]{localizationContext->GetString(data->page.level)};
    auto text = description.OrEmpty();
    // If the description can't be formatted, it is shown as it stands, with its tags still
    // replaced.
    postDescription->SetText(ReplaceTags(FormatComposite(text, level).value_or(text), Colours::ink));
}

void StartingLevelViewDashboard::LoadPicture(const Model::Ref<Model::Image>& picture) {
    static const auto usual = Make(Model::Image{.url = "/starting-level-test/StartingLevel.jpg"});
    // No picture means the usual one. If no address comes out for it, nothing is loaded and the
    // image stays as it is.
    if (auto url = imageUrlResolver->UrlForImage(picture ? picture : usual); !url.empty())
        goalImage->LoadFromUrl(url);
}

Handle<Node> StartingLevelViewDashboard::GoalImage() const {
    return goalImage->node;
}

// ---- Parts

void StartingLevelViewDashboard::AddDay(const StartingLevelPage::Day& day) {
    // From version 8 on a day is a group of rows; before that, each part is a card of its own.
    bool rows = data->version > 7;
    Build column = Build(*coursesContainer).Column({.gap = rows ? dayToRows : dayToCards});
    column.Add<DayHeading>().SetData(day.number);
    Build parts = column.Column({.padding = Edges::Sides(Space::cardMargin, 0), .gap = Space::cards});
    if (rows) {
        auto& group = parts.Add<SkillBasedSLTDashboardGroup>();
        group.SetData(day, data->onStartCourse);
        // The rows are collected only after `SetData`, which is given the parts. Their steps serve
        // as keys where the cards use part ids, so both are looked up alike.
        for (auto* row : group.node.GetInChildren<SkillBasedLessonButton>())
            views[row->Step()] = row->node;
        return;
    }
    for (auto& part : day.parts) {
        auto& card = AddCard(parts);
        // The call is virtual: through the base reference, a card with an icon still sets up its
        // disc.
        card.SetData({part, data->onStartCourse});
        views[part.item->id] = card.node;
    }
}

// Version 1 gets the first card, 2 and 3 the one that keeps its height, and 4 to 7 the one with an
// icon. Later versions take the branch with rows and don't come here.
StartingLevelItemDashboard& StartingLevelViewDashboard::AddCard(Build b) const {
    if (data->version == 1) return b.Add<StartingLevelItemDashboard>();
    if (data->version < 4) return b.Add<StartingLevelItemDashboardV2>();
    return b.Add<StartingLevelItemDashboardV4>();
}

Node& StartingLevelViewDashboard::GetCourseRect(int id) const {
    auto found = views.find(id);
    // An id without a view, such as `none` when no part is current, leads to the button.
    // `ShowHint` relies on this to point there at the end.
    return found == views.end() ? button->node : *found->second;
}

SkillBasedLessonButton* StartingLevelViewDashboard::LessonButton(int id) const {
    return GetCourseRect(id).Get<SkillBasedLessonButton>();
}

void StartingLevelViewDashboard::ShowHint() {
    auto& page = data->page;
    std::string text = localizationContext->GetString(page.hint);
    Node& target = GetCourseRect(page.current);
    // A target that has its own invitation shows the text itself, and the tutorial's tips are left
    // alone.
    if (auto* invitation = target.Get<Invitation>()) return invitation->Show(text);
    tutorialController->RemoveOldTips();
    // Without an invitation, a tooltip appears only at the end of the test; before that, old tips
    // are just removed.
    if (page.finished)
        tutorialController->ShowTooltipBottom({.text = text,
                                               .target = target,
                                               .offset = {0, hintToButton},
                                               .showSecondaryClickIndicator = true,
                                               .animate = true});
}

} // namespace Tavro::UI
