/*
 * Runs a lesson over two calls. StartExercise chooses the part to play, opens a session and
 * answers with its id; Exercise takes one result at a time, moves the session's run on, and sends
 * the next item with what would follow each possible result. Sessions keep their answers by item,
 * so a repeated result doesn't move the run again. Outside the starting-level test, the start and
 * the end are also recorded in the account and saved.
 */
#include "PracticeDays.h"

namespace Tavro::SandboxParts {

namespace {

/// A lesson of the starting-level test that this learner began and didn't finish.
Session* LeftHalfway(Backend& backend, const Account& account, const Lesson& lesson) {
    for (auto& [id, session] : backend.sessions) {
        // StartExercise leaves the name empty for the level test, which tells its sessions from
        // the others. Comparing addresses is enough, as lessons stay in place in the library.
        if (session.owner == account.uuid && session.lesson == &lesson && session.nameInRecord.empty() &&
            !session.abandoned && !session.run.Over())
            return &session;
    }
    return nullptr;
}

Json Opening(const std::string& sessionId, const Lesson& lesson) {
    return {{"sessionId", sessionId},
            {"sessionSplash", {{"review", lesson.review}, {"new", lesson.fresh}, {"reviewDone", false}}}};
}

Reply StartExercise(Backend& backend, Call& call) {
    const Lesson* lesson = backend.library.FindLesson(call.body.value("lessonId", 0));
    if (!lesson) throw Refusal(404, "no such lesson");
    const std::string studyType = call.body.value("studyType", "regular");
    const bool levelTest = studyType == "startingLevelTest";
    const bool revision = studyType == "reviewOnly";
    Account& account = *call.account;
    // The app then skips them one by one, and the lesson counts.
    const bool skipsRoleplays = account.hasNoRoleplaysLeft && lesson->skillArea == "RoleplayBot";
    // The used-up quota goes before whatever study type the app asked for.
    const auto part = skipsRoleplays           ? LessonRun::Part::RoleplaysOnly
                      : revision               ? LessonRun::Part::ReviewOnly
                      : studyType == "newOnly" ? LessonRun::Part::NewOnly
                                               : LessonRun::Part::All;
    if (levelTest) {
        if (Session* left = LeftHalfway(backend, account, *lesson)) {
            // The old session goes on under its id; a call of Exercise without results then gets
            // the item it stands at.
            if (!call.body.value("resetLesson", false)) return Opening(left->run.SessionId(), *lesson);
            // The session stays in the map, but LeftHalfway passes over it from now on.
            left->abandoned = true;
        }
    }
    // Nothing more comes for a finished lesson once the next one begins.
    std::erase_if(backend.sessions, [&](const auto& entry) {
        return entry.second.owner == account.uuid && entry.second.run.Over();
    });
    const std::string sessionId = RandomToken();
    LessonRun run(*lesson, sessionId, part, !levelTest && !skipsRoleplays);
    // Comes before any change to the account, so a start with nothing to play leaves no session
    // and no trace in the record.
    if (run.Over() || (revision && account.hasNothingToReview)) return 204;

    std::string nameInRecord;
    if (!levelTest) {
        // The app doesn't report a change of goal: the lesson last started tells which one is shown.
        account.selectedGoalId = call.body.value("goalId", 0);
        account.selectedCourseId = call.body.value("courseId", 0);
        nameInRecord = revision ? RevisionOf(lesson->id) : std::to_string(lesson->id);
        std::string& status = LessonRecord(account)[nameInRecord];
        // A completed lesson stays completed when it is taken again; a new entry is an empty
        // string until this line.
        if (status != "Completed") status = "InProgress";
        backend.accounts.Save();
    }
    backend.sessions.insert({sessionId, {account.uuid, lesson, std::move(run), nameInRecord, {}, {}}});
    Json opening = Opening(sessionId, *lesson);
    if (skipsRoleplays) opening["metaData"] = {{"quotaLimiter", "User"}};
    return opening;
}

/// The envelope of the item that the run stands at, without what may follow it.
Json Envelope(const LessonRun& run) {
    // A copy, because the item belongs to the library and serves all sessions.
    Json content = run.Current().content;
    content["id"] = run.CurrentId();
    content["sessionProgress"] = run.Progress();
    return {{run.Current().mode, content}};
}

/// What follows each result. Where the lesson ends, the entry has no item.
Json FollowingItems(const Session& session, const std::string& skip) {
    Json following = Json::array();
    for (const char* result : {"Correct", "NearCorrect", "Incorrect"}) {
        // Each result is tried on a copy of the run, so looking ahead doesn't move the session.
        LessonRun next = session.run;
        next.Finish(result);
        next.Skip(skip);
        Json entry = {{"result", result}};
        if (!next.Over()) entry["sessionItem"] = Envelope(next);
        if (session.lesson->endReport.is_object()) entry["endReport"] = session.lesson->endReport;
        following.push_back(entry);
    }
    return following;
}

Json NextItem(const Session& session, const std::string& skip) {
    if (session.run.Over()) return Json::object();
    Json envelope = Envelope(session.run);
    // The envelope has a single member, named after the mode, so front() is the content of the
    // item.
    envelope.front()["followingItems"] = FollowingItems(session, skip);
    return {{"sessionItem", envelope}};
}

Reply Exercise(Backend& backend, Call& call) {
    const auto found = backend.sessions.find(call.body.value("sessionId", ""));
    // A session of another learner gets the same answer as one that doesn't exist.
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
    // Has to come before the checks below: after a result the run stands at another item or is
    // over, and a repeated one would be refused.
    if (const auto known = session.answers.find(itemId); known != session.answers.end()) return known->second;
    if (session.run.Over() || session.run.CurrentId() != itemId)
        throw Refusal(400, "this result is for an item that wasn't sent");
    const std::string code = result->value("resultCode", "");
    // Checked before Finish, so a refused call leaves the run where it was.
    if (code != "Correct" && code != "NearCorrect" && code != "Incorrect")
        throw Refusal(400, "a result without a code");

    session.run.Finish(code);
    session.run.Skip(skip);
    // Asked only after Skip, since skipping may pass over the items that were left. Repeated
    // results return earlier and don't complete the lesson twice.
    if (session.run.Over() && !session.nameInRecord.empty()) {
        CompleteLesson(backend, *call.account, session.nameInRecord);
        backend.accounts.Save();
    }
    return session.answers[itemId] = NextItem(session, skip);
}

} // namespace

std::span<const Operation> LessonOperations() {
    // Static, because the returned span only points to the array.
    static const Operation operations[] = {
        {"POST", "/start-exercise", true, StartExercise},
        {"POST", "/exercise", true, Exercise},
    };
    return operations;
}

} // namespace Tavro::SandboxParts
