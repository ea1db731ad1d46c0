/*
 * Shows the lesson's number and up to two lists, review and new, with a coloured block beside the
 * one that comes now. SetData fills the frame and title, then SetLists replaces the lists and
 * places the block, or lets SlideMark move it from review to new. The practice day page builds on
 * the same steps and adds its own labels and a coloured title.
 */
#include "lesson/screens/ScreenLesson.h"

#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float blockWidth = 6;
// The lists are indented by this much, which leaves the block of width 6 a free strip on their
// left.
constexpr float blockToList = 22;
constexpr float betweenLists = 23;
constexpr float learnerSeesReview = 1.4f;
constexpr float blockMoveSeconds = 0.2f;

} // namespace

void ScreenLesson::LookOfContent(Build b) {
    LookOfNight(b);
    Build page = b.At(32, 392, 311, 292, Hold::Rising).Box();
    texts = page;
    Build heading = page.At(0, 24, 311, 37).Row({.align = Align::LowerLeft});
    titleGroup = heading;
    title = heading.Text(Type::hero.In(Colours::white));
    Build lists = page.Inset({0, 83, 0, 0}).Scroll({.padding = {blockToList, 0, 0, 0}, .gap = betweenLists});
    content = lists;
    lessonStateBlock = lists.Named("StateBlock").Fill(Plate::Round(Colours::reviewRed));
    // The block is a child of the scrolled column, so it moves with the lists, but it is placed by
    // hand. The layout has to skip it, or it would be given a row of its own.
    lessonStateBlock->node.Add<LayoutElement>().SetIgnored(true);
    // Anchor and pivot are both the upper left corner, so a list's upper edge can be used directly
    // as the block's position.
    lessonStateBlock->node.rect.SetAnchors({0, 1});
    lessonStateBlock->node.rect.SetPivot({0, 1});
    lessonStateBlock->node.SetActive(false);
}

void ScreenLesson::SetData(Data next) {
    Fill({localizationContext->GetString("Let's go"), std::move(next.onClickedNext),
          std::move(next.onClickedBack)});
    title->SetText(localizationContext->GetString("Lesson {0}", next.lessonNumber));
    SetLists(next);
}

void ScreenLesson::SetLists(const Data& data) {
    // SetData can come more than once on a page, so the old lists go first. Without a splash the
    // page then stays without lists and block.
    for (auto& list : {reviewList, newList})
        if (list) list->node.Destroy();
    reviewList = newList = nullptr;
    lessonStateBlock->node.SetActive(false);
    if (!data.sessionSplash) return;

    auto& splash = *data.sessionSplash;
    if (!splash.review.empty()) {
        // The change to done is animated only if there is a new part to move on to.
        reviewList =
            AddList(splash.review, {.title = localizationContext->GetString("Review"),
                                    .done = data.reviewComplete,
                                    .doneAnimation = data.reviewCompleteAnimation && !splash.news.empty(),
                                    .review = true,
                                    .reviewColor = Colours::reviewRed});
    }
    if (!splash.news.empty())
        newList = AddList(splash.news, {.title = localizationContext->GetString("New")});
    // Mark and SlideMark read the lists' heights and edges, which are right only after the layout
    // has run.
    content->RebuildLayout();

    if (reviewList && newList && data.reviewCompleteAnimation) {
        blockSlide = SlideMark();
        return;
    }
    // With both lists, the block is red beside the review until reviewComplete, then blue beside
    // the new part. A single list gets the block whatever the flags say.
    if (newList && (!reviewList || data.reviewComplete))
        Mark(*newList, Colours::barBlue);
    else if (reviewList)
        Mark(*reviewList, Colours::reviewRed);
}

BulletPointList& ScreenLesson::AddList(const Model::List<Model::Text>& points, BulletPointList::Data data) {
    // The tags are replaced with the emphasis of the list's kind, and done is passed on so that
    // the text suits a finished list.
    for (auto& point : points) {
        data.points.push_back(
            ReplaceTags(point.OrEmpty(), data.review ? revisionEmphasis : contentEmphasis, data.done));
    }
    auto& list = Build(*content).Add<BulletPointList>();
    list.SetData(std::move(data));
    return list;
}

// ---- The block beside the list that comes now

void ScreenLesson::Mark(BulletPointList& active, Colour colour) {
    Node& block = lessonStateBlock->node;
    block.SetActive(true);
    block.rect.SetSize({blockWidth, active.node.rect.Height()});
    block.rect.SetPosition({0, active.node.rect.OffsetMax().y});
    lessonStateBlock->SetFill(colour);
}

Routine ScreenLesson::SlideMark() {
    // Starts from the state before the move: red beside the review, which is then shown as done
    // and stays marked for 1.4 seconds.
    Mark(*reviewList, Colours::reviewRed);
    reviewList->ShowDone();
    co_await Seconds(learnerSeesReview);
    Node& block = lessonStateBlock->node;
    Node& target = newList->node;
    // Position, height and colour are joined, so they change together within 0.2 seconds and the
    // block arrives with the new list's size.
    Sequence move;
    move.Join(DOMoveY(block, target.rect.OffsetMax().y, blockMoveSeconds));
    move.Join(DOHeight(block, target.rect.Height(), blockMoveSeconds));
    move.Join(To(*lessonStateBlock, &Shape::Fill, &Shape::SetFill, Colours::barBlue, blockMoveSeconds));
    blockMove = Play(move);
}

// ---- ScreenLessonPD

void ScreenLessonPD::LookOfContent(Build b) {
    // Has to come first, since it creates the texts and titleGroup that the two labels are put
    // into.
    ScreenLesson::LookOfContent(b);
    practiceday = Build(*texts).At(0, 0, 311, 24).Text(Type::bodyBold.In(Colours::white));
    additionalTitle = Build(*titleGroup).Text(Type::lead.At(18, 28).In(Colours::skyDeep));
}

void ScreenLessonPD::SetData(Data next) {
    auto emphasised = [](int number) {
        return std::string("<color=") + contentEmphasis + ">" + std::to_string(number) + "</color>";
    };
    // Field order must match ScreenLesson::Data, as the values are given without names. This call
    // also sets a plain title, so the coloured one must be set after it.
    ScreenLesson::SetData({next.lessonNumber, next.sessionSplash, std::move(next.onClickedNext),
                           std::move(next.onClickedBack), next.reviewComplete, next.reviewCompleteAnimation});
    title->SetText(localizationContext->GetString("Lesson {0}", emphasised(next.lessonNumber)));
    practiceday->SetText(localizationContext->GetString("Practice day {0}", emphasised(next.practiceDay)));
    additionalTitle->SetText(localizationContext->GetString("/{0}", next.lessonNumberMax));
}

} // namespace Tavro::UI
