#include "Backend.h"

#include <algorithm>

namespace Tavro::SandboxParts {

namespace {

Json Picture(const std::string& address) {
    return {{"url", address}};
}

Json Ratio(std::size_t numerator, std::size_t denominator) {
    return {{"numerator", numerator}, {"denominator", denominator}, {"unreduced", true}};
}

std::string Status(const Account& account, const Lesson& lesson) {
    const auto found = account.lessons.find(std::to_string(lesson.id));
    return found == account.lessons.end() ? "NotStarted" : found->second;
}

std::size_t CompletedLessons(const Account& account, const Course& course) {
    return std::count_if(course.lessons.begin(), course.lessons.end(),
                         [&](const Lesson& lesson) { return Status(account, lesson) == "Completed"; });
}

Json DescribeCourse(const Account& account, const Course& course) {
    Json lessons = Json::array();
    for (const Lesson& lesson : course.lessons) {
        const std::string status = Status(account, lesson);
        lessons.push_back({{"lessonId", lesson.id},
                           {"lessonNumber", lesson.number},
                           {"status", status},
                           {"progress", Ratio(status == "Completed", 1)},
                           {"name", lesson.name},
                           {"skillArea", lesson.skillArea}});
    }
    return {{"id", course.id},
            {"name", course.name},
            {"description", course.description},
            {"background", Picture(course.picture)},
            {"lessons", lessons},
            {"progress", Ratio(CompletedLessons(account, course), course.lessons.size())}};
}

Reply Dashboard(Backend& backend, Call& call) {
    const Account& account = *call.account;
    const Goal& first = backend.library.Goals().front();
    Json answer = {
        {"goals", Json::array()},
        {"selectedGoalId", account.selectedGoalId ? account.selectedGoalId : first.id},
        {"selectedCourseId", account.selectedCourseId ? account.selectedCourseId : first.courses.front().id}};
    for (const Goal& goal : backend.library.Goals()) {
        std::size_t completed = 0, lessons = 0;
        Json courses = Json::array();
        for (const Course& course : goal.courses) {
            courses.push_back(DescribeCourse(account, course));
            completed += CompletedLessons(account, course);
            lessons += course.lessons.size();
        }
        answer["goals"].push_back({{"id", goal.id},
                                   {"name", goal.name},
                                   {"description", goal.description},
                                   {"background", Picture(goal.picture)},
                                   {"level", goal.level},
                                   {"courses", courses},
                                   {"progress", Ratio(completed, lessons)}});
    }
    return answer;
}

Reply StartExercise(Backend& backend, Call& call) {
    const Lesson* lesson = backend.library.FindLesson(call.body.value("lessonId", 0));
    if (!lesson) throw Refusal(404, "no such lesson");
    const std::string studyType = call.body.value("studyType", "regular");
    const bool levelTest = studyType == "startingLevelTest";
    const auto part = studyType == "reviewOnly" ? LessonRun::Part::ReviewOnly
                      : studyType == "newOnly"  ? LessonRun::Part::NewOnly
                                                : LessonRun::Part::All;
    const std::string sessionId = RandomToken();
    LessonRun run(*lesson, sessionId, part, !levelTest);
    if (run.Over()) return 204;

    Account& account = *call.account;
    if (!levelTest) {
        // The app doesn't report a change of goal: the lesson last started tells which one is shown.
        account.selectedGoalId = call.body.value("goalId", 0);
        account.selectedCourseId = call.body.value("courseId", 0);
        std::string& status = account.lessons[std::to_string(lesson->id)];
        if (status != "Completed") status = "InProgress";
        backend.accounts.Save();
    }
    backend.sessions.insert({sessionId, {account.uuid, lesson, std::move(run), !levelTest, {}, {}}});
    return Json{
        {"sessionId", sessionId},
        {"sessionSplash", {{"review", lesson->review}, {"new", lesson->fresh}, {"reviewDone", false}}}};
}

/// The envelope of the item that the run stands at, without what may follow it.
Json Envelope(const LessonRun& run) {
    Json content = run.Current().content;
    content["id"] = run.CurrentId();
    content["sessionProgress"] = run.Progress();
    return {{run.Current().mode, content}};
}

/// What follows each result. The last item carries nothing: the lesson may only end when its result has
/// arrived, or the next dashboard wouldn't count it.
Json FollowingItems(const Session& session, const std::string& skip) {
    Json following = Json::array();
    for (const char* result : {"Correct", "NearCorrect", "Incorrect"}) {
        LessonRun next = session.run;
        next.Finish(result);
        next.Skip(skip);
        if (next.Over()) return Json::array();
        Json entry = {{"result", result}, {"sessionItem", Envelope(next)}};
        if (session.lesson->endReport.is_object()) entry["endReport"] = session.lesson->endReport;
        following.push_back(entry);
    }
    return following;
}

Json NextItem(const Session& session, const std::string& skip) {
    if (session.run.Over()) return Json::object();
    Json envelope = Envelope(session.run);
    envelope.front()["followingItems"] = FollowingItems(session, skip);
    return {{"sessionItem", envelope}};
}

Reply Exercise(Backend& backend, Call& call) {
    const auto found = backend.sessions.find(call.body.value("sessionId", ""));
    if (found == backend.sessions.end() || found->second.owner != call.account->uuid)
        throw Refusal(404, "no such session");
    Session& session = found->second;
    const std::string skip = call.body.value("skipVokon", "dontSkip");

    const auto result = call.body.find("results");
    if (result == call.body.end()) {
        session.run.Skip(skip);
        return NextItem(session, skip);
    }
    const std::string itemId = result->value("sessionItemId", "");
    if (const auto known = session.answers.find(itemId); known != session.answers.end()) return known->second;
    if (session.run.Over() || session.run.CurrentId() != itemId)
        throw Refusal(400, "this result is for an item that wasn't sent");
    const std::string code = result->value("resultCode", "");
    if (code != "Correct" && code != "NearCorrect" && code != "Incorrect")
        throw Refusal(400, "a result without a code");

    session.run.Finish(code);
    session.run.Skip(skip);
    if (session.run.Over() && session.counts) {
        call.account->lessons[std::to_string(session.lesson->id)] = "Completed";
        backend.accounts.Save();
    }
    return session.answers[itemId] = NextItem(session, skip);
}

const Operation operations[] = {
    {"POST", "/dashboard", true, Dashboard},
    {"POST", "/start-exercise", true, StartExercise},
    {"POST", "/exercise", true, Exercise},
};

} // namespace

std::span<const Operation> LessonOperations() {
    return operations;
}

} // namespace Tavro::SandboxParts
