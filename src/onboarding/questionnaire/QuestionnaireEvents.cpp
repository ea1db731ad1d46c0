/*
 * Reports what happens in the questionnaire: that it was loaded, which page is shown, what was
 * answered and which plan was picked. Each report is one request handed to events, whose eventType
 * matches the one part that is filled in. The controller is only read, at the moment of the call,
 * so it has to be loaded before and in the state that the report is about.
 */
#include "onboarding/questionnaire/QuestionnaireEvents.h"

#include "model/service/User.h"
#include "onboarding/questionnaire/QuestionContents.h"
#include "onboarding/questionnaire/QuestionnaireController.h"
#include "session/state/ConfigState.h"
#include "session/state/LoginState.h"

namespace Tavro {

using namespace Model;
using Kind = SendEventRequestEventType;

// Before there is a user, the id from the configuration stands in. It is looked up anew for each
// event, so those sent once a user is there carry the user's own.
Uuid QuestionnaireEvents::LearnerUuid() const {
    auto& user = loginState->User().Get();
    return user ? user->uuid : configState->ConfigUuid();
}

void QuestionnaireEvents::Loaded(const QuestionnaireController& questionnaire) {
    events.Send({.eventType = Kind::GetQuestionnaire,
                 .getQuestionnaire = Make(SendEventRequestGetQuestionnaire{
                     .questionnaireVersion = questionnaire.GetQuestionnaire().id, .uuid = LearnerUuid()})});
}

// Call it only while a page is shown: a closed questionnaire has no current question to take the
// id from.
void QuestionnaireEvents::QuestionShown(const QuestionnaireController& questionnaire) {
    events.Send({.eventType = Kind::QuestionnaireQuestionShown,
                 .questionnaireQuestionShown = Make(SendEventRequestQuestionnaireQuestionShown{
                     .questionnaireVersion = questionnaire.GetQuestionnaire().id,
                     .uuid = LearnerUuid(),
                     .questionId = questionnaire.GetCurrentQuestion()->id})});
}

// Page and option are passed in, so the controller may already have moved on to the next page.
// Whether a title or description applies is still judged by the answers it holds at this moment.
void QuestionnaireEvents::Answered(const QuestionnaireController& questionnaire,
                                   const QuestionnaireQuestion& question, const QuestionnaireOption& option) {
    auto text = [&](QuestionnaireContentsType type) { return TextOf(questionnaire, question, type); };
    events.Send({.eventType = Kind::QuestionnaireAnswer,
                 .questionnaireAnswer = Make(SendEventRequestQuestionnaireAnswer{
                     .questionnaireVersion = questionnaire.GetQuestionnaire().id,
                     .uuid = LearnerUuid(),
                     .question = Make(SendEventRequestQuestionnaireAnswerQuestion{
                         .id = question.id,
                         .type = question.type,
                         .title = text(QuestionnaireContentsType::Title),
                         .description = text(QuestionnaireContentsType::Description)}),
                     .option = Make(SendEventRequestQuestionnaireAnswerOption{
                         .id = option.id, .type = option.type, .description = option.description})})});
}

static Text FirstCaption(const QuestionnaireQuestion& question) {
    // Only the first slideshow and its first slide count; if either is missing, the caption is
    // empty.
    auto content = FindContent(question, QuestionnaireContentsType::Slideshow);
    auto slides = content ? content->slideshowOptions : nullptr;
    return slides && !slides->items.empty() && slides->items[0] ? slides->items[0]->text : Text();
}

/// The last one that was there. A page without a title has that of its slideshow.
std::string QuestionnaireEvents::TextOf(const QuestionnaireController& questionnaire,
                                        const QuestionnaireQuestion& question,
                                        QuestionnaireContentsType type) const {
    Text text;
    // Goes on to the end instead of stopping at a match: of two titles that this learner may see,
    // the second is taken, even if it is empty. In that case the caption steps in, but a
    // description has no such substitute.
    for (auto& content : question.contents)
        if (content && content->type == type && questionnaire.CheckRequirements(content->requirements))
            text = content->text;
    if (type == QuestionnaireContentsType::Title && text.OrEmpty().empty()) text = FirstCaption(question);
    return texts.ReplaceTags(text, questionnaire);
}

// The length is sent as text with its unit: 6 months become "6M".
void QuestionnaireEvents::StudyScheduleSelected(const QuestionnaireStudySchedule& plan) {
    events.Send({.eventType = Kind::StudyScheduleSelected,
                 .studyScheduleSelected = Make(
                     SendEventRequestStudyScheduleSelected{.uuid = LearnerUuid(),
                                                           .programLength = std::to_string(plan.months) + "M",
                                                           .practiseDaysPerWeek = plan.practiseDaysPerWeek,
                                                           .sessionLength = plan.minutesPerSession})});
}

} // namespace Tavro
