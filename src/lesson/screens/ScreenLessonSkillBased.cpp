#include "lesson/screens/ScreenLessonSkillBased.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/text/Label.h"
#include "lesson/screens/SkillAreas.h"
#include "lesson/screens/SkillBasedCompleted.h"
#include "ui/UIExtensions.h"
#include "ui/overlays/TextParagraph.h"
#include "ui/widgets/ListLabels.h"

namespace Tavro::UI {
namespace {

constexpr float dimmedTitle = 0.3f;
constexpr float dimmedPoints = 0.2f;

constexpr float buttonBelow = 200;
constexpr float buttonDelay = 1.4f;
constexpr float buttonSeconds = 0.6f;

} // namespace

using Model::SkillArea;

void ScreenLessonSkillBased::LookOfContent(Build b) {
    headerImage = b.At(99.5f, 112, 176, 176, Hold::Top).Picture(Fit::Cover, Corners::Round());
    skillBasedCompleted = b.At(0, 76, 375, 220, Hold::Top).Add<SkillBasedCompleted>();
    skillBasedCompleted->node.SetActive(false); // the lesson is only about to start

    Build texts = b.At(32, 388, 311, 252, Hold::Rising).Scroll({.gap = 14});
    Build heading = texts.Column({.gap = 8});
    titleGroup = heading.Target().Add<Engine::Group>();
    skillBasedLessonIcon = heading.Add<SkillBasedLessonIcon>();
    title = heading.Text(Type::title.In(Colours::white));
    bulletPoints = texts.Column({.gap = 6});
    bulletPointsGroup = bulletPoints->Add<Engine::Group>();

    cantListenOrSpeak = b.At(32, 648, 311, 44, Hold::Bottom).Add<ButtonText>(ButtonType::LinkLight);
}

void ScreenLessonSkillBased::SetData(Data next) {
    data = std::move(next);
    bool goesOn = data.isCompleted || data.skillArea == SkillArea::NotDefined;
    Fill({goesOn ? localizationContext->GetString("Continue") : localizationContext->GetString("Let's go"),
          data.onClickedNext, data.onClickedBack});

    headerImage->node.SetActive(!data.isCompleted);
    headerImage->Show(art->Get(SkillAreaPicture(data.skillArea)));
    skillBasedCompleted->node.SetActive(data.isCompleted);
    skillBasedCompleted->SetData(data.skillArea);
    skillBasedLessonIcon->SetData(data.skillArea);
    titleGroup->SetAlpha(data.isCompleted ? dimmedTitle : 1);
    bulletPointsGroup->SetAlpha(data.isCompleted ? dimmedPoints : 1);
    SetTitle();
    SetCantButton();
    SetPoints();
}

void ScreenLessonSkillBased::SetTitle() {
    std::string& remembered = personalizedDashboardState->skillBasedLessonTitle;
    if (!data.isCompleted) remembered = data.title;
    title->SetText(data.skillArea == SkillArea::NotDefined ? localizationContext->GetString("Revision lesson")
                                                           : ReplaceTags(remembered, contentEmphasis));
}

// ---- What the lesson is about

void ScreenLessonSkillBased::SetPoints() {
    bulletPoints->DestroyChildren();
    static const Model::SessionSplash nothing;
    auto& splash = data.sessionSplash ? *data.sessionSplash : nothing;

    if (data.skillArea == SkillArea::RoleplayBot) {
        if (!splash.news.empty()) return AddParagraph(ReplaceTags(splash.news[0].OrEmpty(), contentEmphasis));
        AddParagraph(localizationContext->GetString("Unfortunately, the roleplay bot is not available at the "
                                                    "moment. Your program continues in the next lesson."));
        if (!data.isCompleted) button->SetText(localizationContext->GetString("Continue"));
        cantListenOrSpeak->node.SetActive(false);
        return;
    }
    for (auto& point : splash.news)
        AddPoint(point.OrEmpty());
    if (data.skillArea != SkillArea::NotDefined) return;

    for (auto& point : splash.review) {
        std::string text = point.OrEmpty();
        size_t colon = text.find(':');
        const char* area = colon == std::string::npos ? nullptr : SkillAreaName(text.substr(0, colon));
        if (area) text.replace(0, colon, localizationContext->GetString(area, false));
        AddPoint(std::move(text));
    }
    if (!splash.review.empty()) return;
    AddParagraph(localizationContext->GetString("There is nothing to review today."));
}

void ScreenLessonSkillBased::AddPoint(std::string text) {
    TalkingPoint::Data point{.text = ReplaceTags(std::move(text), contentEmphasis, data.isCompleted)};
    Build list(*bulletPoints);
    if (data.isCompleted)
        list.Add<TalkingPointDone>().SetData(std::move(point));
    else
        list.Add<TalkingPoint>().SetData(std::move(point));
}

void ScreenLessonSkillBased::AddParagraph(const std::string& text) {
    Build(*bulletPoints).Add<TextParagraph>().SetData({.text = text, .style = Type::body.In(Colours::white)});
}

void ScreenLessonSkillBased::SetCantButton() {
    bool listens = data.skillArea == SkillArea::Listening;
    bool speaks = data.skillArea == SkillArea::Speaking || data.skillArea == SkillArea::RoleplayBot;
    cantListenOrSpeak->node.SetActive((listens || speaks) && !data.isCompleted);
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
    ScreenLessonStartBase::HideSkeleton();
    Appear();
}

std::string ScreenLessonSkillBased::ViewName() const {
    if (data.skillArea != SkillArea::NotDefined)
        return data.isCompleted ? "ScreenLessonEndSkillBased" : "ScreenLessonIntroSkillBased";
    if (data.isCompleted) return "ScreenLessonEndRevisionSkillBased";
    bool hasReview = data.sessionSplash && !data.sessionSplash->review.empty();
    return hasReview ? "ScreenLessonRevisionSkillBased" : "ScreenLessonNoRevisionSkillBased";
}

void ScreenLessonSkillBased::Appear() {
    TrackScreenView(ViewName());
    if (!data.isCompleted) return;
    delayedLessonCompleteSound = PlayLessonComplete();
    skillBasedCompleted->AnimateLinesCompleted({titleGroup, bulletPointsGroup});
    bottomHolder->rect.SetY(-buttonBelow);
    buttonRise = Play(DOMoveY(*bottomHolder, 0, buttonSeconds).Delay(buttonDelay));
}

Routine ScreenLessonSkillBased::PlayLessonComplete() {
    co_await NextFrame();
    audioEffectController->PlayLessonComplete();
}

void ScreenLessonSkillBased::OnClickedGetStarted() {
    delayedLessonCompleteSound = Routine();
    ScreenLessonStartBase::OnClickedGetStarted();
}

} // namespace Tavro::UI
