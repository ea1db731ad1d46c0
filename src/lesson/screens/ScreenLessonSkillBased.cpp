/*
 * Presents a skill lesson before it starts and again when it is completed, with isCompleted
 * choosing between the two. SetData fills the shared button, builds the matching page through
 * ShowStart or ShowEnd, and then lets SetPoints write the lists into whichever holder that page
 * provides. The title travels from one page to the other through PersonalizedDashboardState, not
 * through the data. Appear tracks the view and, on the completed page, starts the sound and the
 * animations, so it needs SetData to have run.
 */
#include "lesson/screens/ScreenLessonSkillBased.h"

#include "core/text/TagReplacer.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "lesson/screens/Celebration.h"
#include "lesson/screens/SkillAreas.h"
#include "lesson/screens/SkillBasedCompleted.h"
#include "lesson/screens/SkillBasedLessonIcon.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/BulletPointList.h"
#include "ui/widgets/TextParagraph.h"

namespace Tavro::UI {
namespace {

constexpr Vec2 moon{92.5f, 98}; ///< from the picture's middle
constexpr float moonSize = 108;
constexpr float pictureSeconds = 0.3f;

constexpr float titleToPoints = 22;
constexpr float barWidth = 6;
constexpr float barToList = 16;

constexpr float buttonBelow = 200;
constexpr float buttonDelay = 1.4f;
constexpr float buttonSeconds = 0.6f;

} // namespace

using Model::SkillArea;

void ScreenLessonSkillBased::LookOfContent(Build b) {
    Build start = b.Box();
    // Holds everything that belongs to the start page alone, so that ShowEnd can clear it in one
    // go. The main button lives outside it and survives.
    content = start;
    Build sky(LookOfNight(start));
    headerImage = sky.Pin({0.5f, 0.5f}, {moonSize, moonSize}, moon).Picture(Fit::Cover, Corners::Round());
    // Starts invisible, because ShowStart fades it in once the picture for the skill area is set.
    headerImage->SetAlpha(0);

    Build texts = start.At(32, 392, 311, 248, Hold::Rising).Scroll({.gap = titleToPoints});
    Build heading = texts.Column();
    skillBasedLessonIcon = heading.Add<SkillBasedLessonIcon>();
    title = heading.Text(Type::hero.In(Colours::white));
    bulletPoints = texts.Column({.gap = titleToPoints});
    cantListenOrSpeak = start.At(32, 648, 311, 44, Hold::Bottom).Add<ButtonText>(ButtonType::LinkLight);
}

void ScreenLessonSkillBased::SetData(Data next) {
    data = std::move(next);
    // A revision lesson, which has no skill area, says Continue at its start as well as at its
    // end.
    bool goesOn = data.isCompleted || data.skillArea == SkillArea::NotDefined;
    Fill({goesOn ? localizationContext->GetString("Continue") : localizationContext->GetString("Let's go"),
          data.onClickedNext, data.onClickedBack});
    if (data.isCompleted)
        ShowEnd();
    else
        ShowStart();
    // Comes last because ShowEnd points bulletPoints at a new holder, and because SetPoints may
    // change the button text that Fill has just set.
    SetPoints();
}

void ScreenLessonSkillBased::ShowStart() {
    // Stored for later: the completed page reads its title from here, and the mastery page may do
    // so too.
    personalizedDashboardState->skillBasedLessonTitle = data.title;
    headerImage->Show(art->Get(SkillAreaPicture(data.skillArea)));
    Change(pictureFade, DOFade(*headerImage, 1, pictureSeconds));
    skillBasedLessonIcon->SetData(data.skillArea);
    title->SetText(ReplaceTags(Title(), contentEmphasis));
    SetCantButton();
}

void ScreenLessonSkillBased::ShowEnd() {
    // Destroys the widgets of the start page, among them the picture, the title and the button for
    // those who can't listen or speak. Code that runs for a completed lesson must not touch their
    // handles.
    content->DestroyChildren();
    SetPage(celebrationPage);
    skillBasedCompleted = Build(*content).Inset({}).Add<SkillBasedCompleted>();
    skillBasedCompleted->SetData(data.skillArea);
    bool isRevision = data.skillArea == SkillArea::NotDefined;
    // The name is shown without emphasis, so its tags are stripped rather than replaced. A
    // revision lesson has no area to name and leaves the detail empty.
    skillBasedCompleted->SetTexts(
        {.name = TagReplacer::Strip().Replace(Title()),
         .title = localizationContext->GetString("{0} complete", localizationContext->GetString("Lesson")),
         .detail = isRevision ? "" : localizationContext->GetString(SkillAreaName(data.skillArea))});
    bulletPoints = skillBasedCompleted->Lists();
}

std::string ScreenLessonSkillBased::Title() const {
    return data.skillArea == SkillArea::NotDefined ? localizationContext->GetString("Revision lesson")
                                                   : personalizedDashboardState->skillBasedLessonTitle;
}

// ---- What the lesson is about

void ScreenLessonSkillBased::SetPoints() {
    bulletPoints->DestroyChildren();
    // Stands in for a missing splash, so that the code below sees empty lists and needs no null
    // checks.
    static const Model::SessionSplash nothing;
    auto& splash = data.sessionSplash ? *data.sessionSplash : nothing;

    if (data.skillArea == SkillArea::RoleplayBot) {
        // A roleplay shows its first news item as a paragraph, not as a list, and ignores the
        // others. Without news it says that the bot is unavailable.
        if (!splash.news.empty())
            return AddParagraph(ReplaceTags(splash.news[0].OrEmpty(), contentEmphasis, data.isCompleted));
        AddParagraph(localizationContext->GetString("Unfortunately, the roleplay bot is not available at the "
                                                    "moment. Your program continues in the next lesson."));
        // The completed page already says Continue, and its cantListenOrSpeak was destroyed in
        // ShowEnd, so it must leave here.
        if (data.isCompleted) return;
        button->SetText(localizationContext->GetString("Continue"));
        cantListenOrSpeak->node.SetActive(false);
        return;
    }
    AddList(localizationContext->GetString("New"), splash.news);
    if (data.skillArea != SkillArea::NotDefined) return;
    auto review = splash.review;
    for (auto& point : review)
        point = WithAreaName(point.OrEmpty());
    AddList(localizationContext->GetString("Review"), review);
    // AddList draws nothing for an empty list, not even the heading, so this sentence fills the
    // gap.
    if (splash.review.empty())
        AddParagraph(localizationContext->GetString("There is nothing to review today."));
}

void ScreenLessonSkillBased::AddList(std::string heading, const Model::List<Model::Text>& points) {
    if (points.empty()) return;
    BulletPointList::Data list{.title = std::move(heading), .done = data.isCompleted};
    for (auto& point : points)
        list.points.push_back(ReplaceTags(point.OrEmpty(), contentEmphasis, data.isCompleted));
    Build place(*bulletPoints);
    // The completed page gets a card of its own style; the start page gets a row with a coloured
    // bar to the left of the list.
    if (data.isCompleted)
        return place.Add<BulletPointList>(BulletPointList::Ground::Card).SetData(std::move(list));
    Build row = place.Row({.gap = barToList});
    // The bar keeps its width of 6 and has no height of its own; the flexible height lets it
    // stretch to that of the list beside it.
    row.Disc(Colours::barBlue).node.Add<LayoutElement>().SetPreferred({barWidth, 0}).SetFlexible({0, 1});
    row.Add<BulletPointList>().SetData(std::move(list));
}

/// Reviews begin with the area that they belong to.
std::string ScreenLessonSkillBased::WithAreaName(std::string point) const {
    // Looks up what stands before the first colon and swaps only that part for the translated area
    // name. In "abc: def" the colon is at 3, so three characters are replaced and ": def" stays. A
    // point without a colon, or with an unknown area, comes back unchanged.
    size_t colon = point.find(':');
    const char* area = colon == std::string::npos ? nullptr : SkillAreaName(point.substr(0, colon));
    if (area) point.replace(0, colon, localizationContext->GetString(area, false));
    return point;
}

void ScreenLessonSkillBased::AddParagraph(const std::string& text) {
    Build(*bulletPoints)
        .Add<TextParagraph>()
        .SetData({.text = text,
                  .style = Type::body.In(data.isCompleted ? Colours::slate : Colours::white),
                  .textAlignment = data.isCompleted ? TextAlign::Centre : TextAlign::Left});
}

void ScreenLessonSkillBased::SetCantButton() {
    bool listens = data.skillArea == SkillArea::Listening;
    bool speaks = data.skillArea == SkillArea::Speaking || data.skillArea == SkillArea::RoleplayBot;
    // Visible for listening, speaking and roleplay. The other areas get a label and handler too,
    // but the button stays hidden.
    cantListenOrSpeak->node.SetActive(listens || speaks);
    cantListenOrSpeak->SetData(
        {.text = listens ? localizationContext->GetString("Can't listen now")
                         : localizationContext->GetString("Can't speak now"),
         .onPointerClicked = [cannot = data.onCantListenOrSpeakNow, back = data.onClickedBack] {
             if (cannot) cannot();
             if (back) back();
         }});
}

// ---- Coming and going

void ScreenLessonSkillBased::HideSkeleton() {
    // The base goes first, so the skeleton is dealt with before the view is tracked and the
    // animations start. OnAnimatingIn leads to Appear as well.
    ScreenLessonStartBase::HideSkeleton();
    Appear();
}

std::string ScreenLessonSkillBased::ViewName() const {
    if (data.skillArea != SkillArea::NotDefined)
        return data.isCompleted ? "ScreenLessonEndSkillBased" : "ScreenLessonIntroSkillBased";
    if (data.isCompleted) return "ScreenLessonEndRevisionSkillBased";
    // A missing splash counts as having no review.
    bool hasReview = data.sessionSplash && !data.sessionSplash->review.empty();
    return hasReview ? "ScreenLessonRevisionSkillBased" : "ScreenLessonNoRevisionSkillBased";
}

void ScreenLessonSkillBased::Appear() {
    TrackScreenView(ViewName());
    if (!data.isCompleted) return;
    delayedLessonCompleteSound = PlayLessonComplete();
    skillBasedCompleted->AnimateLinesCompleted();
    // Moved away before the tween is created, so the button is out of place during the delay too.
    // It waits 1.4 seconds, rises for 0.6 and is in place after two.
    bottomHolder->rect.SetY(-buttonBelow);
    buttonRise = Play(DOMoveY(*bottomHolder, 0, buttonSeconds).Delay(buttonDelay));
}

Routine ScreenLessonSkillBased::PlayLessonComplete() {
    co_await NextFrame();
    audioEffectController->PlayLessonComplete();
}

void ScreenLessonSkillBased::OnClickedGetStarted() {
    // Clears the pending sound before the callback leads on to what comes next.
    delayedLessonCompleteSound = Routine();
    ScreenLessonStartBase::OnClickedGetStarted();
}

} // namespace Tavro::UI
