/*
 * Checks how the sandbox judges speech, plays a roleplay and marks writing. A test first calls
 * Reach, which works through a lesson to an item of the wanted kind and remembers the session and
 * the item; the helpers then build each request from these two. The recordings are silent, so the
 * verdicts come from the lesson's content and depend on how often an item has been tried or on the
 * conversation sent along. Several tests also fix that places in a text are counted in UTF-16
 * units, with the end exclusive.
 */
#include "Client.h"

namespace Tavro {

namespace {

/// One second of silence.
std::string Recording(int bits = 16) {
    // The dots fill the four bytes of the RIFF size, which the sandbox accepts as they are.
    std::string wave = "RIFF....WAVEfmt ";
    // Writes the lowest byte first, as WAVE wants it: 8000 is 0x1F40, so with size 4 it becomes 40
    // 1F 00 00.
    auto number = [&](std::uint32_t value, int size) {
        for (int i = 0; i < size; ++i)
            wave += static_cast<char>(value >> 8 * i);
    };
    // In order: length of this chunk, PCM, one channel, samples a second, bytes a second, bytes a
    // sample, bits a sample. 8000 samples of 2 bytes make the 16000 bytes of one second. Another
    // value for bits changes that one field and leaves the rest as for 16.
    number(16, 4), number(1, 2), number(1, 2), number(8000, 4), number(16000, 4), number(2, 2),
        number(bits, 2);
    wave += "data";
    number(16000, 4);
    return wave + std::string(16000, '\0');
}

class SpeechTest : public testing::Test {
protected:
    SpeechTest() { client.SignIn("lucia"); }

    /// Goes through a lesson up to its item of this mode.
    Json Reach(int lesson, const std::string& mode) {
        // Starts a new session and replaces session and item, so it has to run before MetaData,
        // ItemData, Judge or Ask.
        session = client.Post("/start-exercise", {{"lessonId", lesson}}).Data()["sessionId"];
        Json answer = client.Post("/exercise", {{"sessionId", session}}).Data();
        // The session item is an object whose key is its mode. When the lesson ends without the
        // wanted one, at() throws and the test fails, where [] would add a null and go on.
        while (!answer.at("sessionItem").contains(mode)) {
            const Json result = {{"sessionItemId", answer["sessionItem"].front()["id"]},
                                 {"resultCode", "Correct"}};
            answer = client.Post("/exercise", {{"sessionId", session}, {"results", result}}).Data();
        }
        return item = answer["sessionItem"][mode];
    }

    Json MetaData(const std::string& service, const Json& input) const {
        // The sandbox finds the input under a key made from the service: "asr" puts it in
        // "asrMeta". The session item's own id goes with the session, the exerciseItemId with the
        // content.
        return {{"itemData", ItemData()},
                {"itemMetaData", {{"sessionId", session}, {"sessionItemId", item["id"]}}},
                {"speechRecognition", {{"speechRecognitionService", service}, {service + "Meta", input}}}};
    }

    Json ItemData() const { return {{"speakingItemId", item["exerciseItemId"]}}; }

    // Counts as a try at the item, so the same call can give another verdict the next time.
    Json Judge(const std::string& service, const Json& input) {
        return client.Upload("/vokon", Recording(), MetaData(service, input)).Data();
    }

    Json Ask(const std::string& operation, Json body) {
        // The body is a copy, so the caller's stays without itemData.
        body["itemData"] = ItemData();
        return client.Post("/rpb/" + operation, body).Data();
    }

    Sandbox sandbox;
    Client client{sandbox};
    std::string session;
    Json item;
};

TEST_F(SpeechTest, VerdictsFollowTheItemsListThenEverythingIsRight) {
    const Json answer = Reach(1105, "speaking")["answer"];
    const Json first = Judge("asr", {{"target", answer["target"]}});
    EXPECT_EQ(first["errorClass"], "MisRecognized");
    EXPECT_NE(first["taggedTargetString"].get<std::string>().find("<red>"), std::string::npos);
    // Compares the whole answer: a correct one has no marked text.
    EXPECT_EQ(Judge("asr", {{"target", answer["target"]}}), Json({{"errorClass", "Correct"}}));
}

TEST_F(SpeechTest, SoundsGetOneLabelEachAndTheInputComesBack) {
    Reach(1105, "pronunciation");
    // The extra pair of braces makes targets a list holding one object; with one pair fewer it
    // would be the object itself.
    const Json input = {{"taggedTranscript", item["answer"]["target"]},
                        {"targets", {{{"word", "very"}, {"phoneme", "v"}}}}};
    const Json first = Judge("talpen", input)["talpenResponse"];
    EXPECT_EQ(first["talpenMeta"], input);
    // The first label comes from the item's own feedback for its first target, then Unclear and
    // Correct follow.
    EXPECT_EQ(first["predictions"][0], item["targets"][0]["feedbacks"][0]["key"]);
    EXPECT_EQ(Judge("talpen", input)["talpenResponse"]["predictions"], Json({"Unclear"}));
    EXPECT_EQ(Judge("talpen", input)["talpenResponse"]["predictions"], Json({"Correct"}));
}

TEST_F(SpeechTest, AReplyIsMarkedAgainstTheModelAnswer) {
    Reach(1106, "reactBySpeaking");
    const Json input = {{"target", "Can I help you?"}, {"modelAnswers", Json::array()}};
    EXPECT_EQ(Judge("rbs", input)["reactBySpeakingResponse"]["resultType"], "PassExact");
    EXPECT_EQ(Judge("rbs", input)["reactBySpeakingResponse"]["resultType"], "FailForbidden");
    const Json close = Judge("rbs", input)["reactBySpeakingResponse"];
    EXPECT_EQ(close["resultType"], "PassClose");
    EXPECT_EQ(close["resultText"]["fullResultString"], "Can I to help you?");
    const Json& operations = close["resultText"]["textOperationsToReachModelAnswer"];
    ASSERT_EQ(operations.size(), 3u);
    // The full string holds both what was said and what should have been. "Can I " fills 0 to 5,
    // so the "to" that has to go is at 6 and 7, and 8 is the end.
    EXPECT_EQ(operations[1], Json({{"operationType", "Delete"}, {"startIndex", 6}, {"endIndex", 8}}));
}

TEST_F(SpeechTest, UnclearRepliesHaveNoTextAndMarksCountSixteenBitUnits) {
    Reach(2301, "reactBySpeaking");
    const Json input = {{"target", "I work in a store."}, {"modelAnswers", Json::array()}};
    // The first three tries aren't recognized and the answer holds nothing but the target; the
    // fourth is close.
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(Judge("rbs", input)["reactBySpeakingResponse"],
                  Json({{"resultType", "NotRecognized"}, {"target", "I work in a store."}}));
    const Json close = Judge("rbs", input)["reactBySpeakingResponse"];
    EXPECT_EQ(close["userTextEstimate"], "I work in a café.");
    EXPECT_EQ(close["resultText"]["fullResultString"], "I work in a café. store.");
    const Json& operations = close["resultText"]["textOperationsToReachModelAnswer"];
    ASSERT_EQ(operations.size(), 3u);
    // "café." starts at 12 and ends before 17, as é counts once; in UTF-8 it is two bytes and the
    // end would be 18. "store." follows the space, from 18 to 24.
    EXPECT_EQ(operations[1], Json({{"operationType", "Delete"}, {"startIndex", 12}, {"endIndex", 17}}));
    EXPECT_EQ(operations[2], Json({{"operationType", "Insert"}, {"startIndex", 18}, {"endIndex", 24}}));
}

TEST_F(SpeechTest, OnlyAWaveFileIsJudged) {
    Reach(1105, "speaking");
    const Json metaData = MetaData("asr", {{"target", "x"}});
    EXPECT_EQ(client.Upload("/vokon", "ID3 not a wave file", metaData).status, 400);
    // Differs from the accepted recording below in the bits field alone.
    EXPECT_EQ(client.Upload("/vokon", Recording(8), metaData).status, 400);
    EXPECT_EQ(client.Upload("/vokon", Recording(), metaData).status, 200);
}

TEST_F(SpeechTest, TheRoleplayFollowsItsExampleToTheEnd) {
    Reach(1106, "roleplayBot");
    Json talk = {{{"role", "interlocutor"}, {"text", item["openingLine"]["text"]}}};
    bool over = false;
    while (!over) {
        // Each round adds two lines to the first, 1, 3, 5 and so on, so a talk that doesn't end
        // fails at 21 lines instead of running forever.
        ASSERT_LT(talk.size(), 20u);
        EXPECT_FALSE(Ask("hints", {{"conversationSoFar", talk}})["hints"].empty());
        const Json heard =
            client.Upload("/rpb/transcription", Recording(), MetaData("rpb", {{"conversationSoFar", talk}}))
                .Data();
        // The learner's line has to be in the talk before the next one is asked for, since the
        // reply follows from the conversation sent.
        talk.push_back({{"role", "user"}, {"text", heard["transcription"]}});
        const Json line = Ask("interlocutor-line", {{"conversationSoFar", talk}});
        EXPECT_GT(line["interlocutorLineAudio"].get<std::string>().size(), 1000u);
        EXPECT_FALSE(
            Ask("translation",
                {{"translationData", {{"lineToTranslate", line["interlocutorLineText"]}}}})["translation"]
                .empty());
        talk.push_back({{"role", "interlocutor"}, {"text", line["interlocutorLineText"]}});
        over = line["endOfConversation"];
    }
    EXPECT_EQ(talk, item["exampleConversation"]);
    EXPECT_FALSE(Ask("feedback", {{"conversationSoFar", talk}})["feedback"].empty());
}

TEST_F(SpeechTest, ALineThatWasntHeardIsAskedForAgainAndTheThirdEndsTheTalk) {
    Reach(2302, "roleplayBot");
    Json talk = {{{"role", "interlocutor"}, {"text", item["openingLine"]["text"]}}};
    auto hear = [&] {
        return client
            .Upload("/rpb/transcription", Recording(), MetaData("rpb", {{"conversationSoFar", talk}}))
            .Data()["transcription"];
    };
    // Adds the learner's line and the reply to talk, and returns the reply with whether the talk
    // is over.
    auto answer = [&](const Json& heard) {
        talk.push_back({{"role", "user"}, {"text", heard}});
        const Json line = Ask("interlocutor-line", {{"conversationSoFar", talk}});
        talk.push_back({{"role", "interlocutor"}, {"text", line["interlocutorLineText"]}});
        return std::pair(line["interlocutorLineText"], line["endOfConversation"].get<bool>());
    };
    const Json& again = item["errorCases"];
    EXPECT_EQ(answer(hear()), std::pair(item["exampleConversation"][2]["text"], false));
    EXPECT_EQ(answer(hear()), std::pair(again[0]["text"], false));
    EXPECT_EQ(answer(hear()), std::pair(item["exampleConversation"][4]["text"], true));

    // Leaves five lines, one of them unheard. The next empty line is then the second and gets the
    // second error case, and the third ends the talk.
    talk.erase(talk.end() - 2, talk.end()); // as if this hadn't been heard, either
    EXPECT_EQ(answer(""), std::pair(again[1]["text"], false));
    EXPECT_EQ(answer(""), std::pair(item["giveUpLine"]["text"], true));
}

Json Grade(Client& client, const std::string& text) {
    return client.Post("/nlp-writing", {{"data", {{"text", text}, {"analysers", Json::object()}}}})
        .Data()["grammarAndSpelling"];
}

TEST_F(SpeechTest, WritingLosesPointsForEachMistake) {
    const std::string text = "Last weekend I was go to the market with my sister. We buyed fruit and "
                             "flowers, and then we cooked a big "
                             "dinner for all family members. People is very nice there!";
    const Json grade = Grade(client, text);
    // Compared with a tolerance, as the score is a floating-point number.
    EXPECT_NEAR(grade["score"].get<double>(), 0.82, 1e-9);
    ASSERT_EQ(grade["matches"].size(), 3u);
    EXPECT_EQ(grade["matches"][0]["replacements"][0], "went");
    EXPECT_EQ(grade["matches"][2]["replacements"][0], "People are very");
    // The text is plain ASCII, so UTF-16 places and byte places agree and substr can use them.
    for (const Json& match : grade["matches"])
        EXPECT_EQ(text.substr(match["offset"], match["errorLength"]),
                  match["erroneousSegment"].get<std::string>());
}

TEST_F(SpeechTest, PlacesInWritingCountSixteenBitUnits) {
    // J, o, s, é and the space take 0 to 4, the emoji takes two units, 5 and 6, and the next space
    // 7. Counted in bytes "goed" would start at 11, in code points at 7.
    EXPECT_EQ(Grade(client, "José 😀 goed")["matches"][0]["offset"], 8);
    const Json asPhonesType = Grade(client, "It’s late, and he don’t know.")["matches"][0];
    // The curly apostrophe is one unit but three bytes, and the suggestion keeps it curly.
    EXPECT_EQ(asPhonesType["offset"], 15);
    EXPECT_EQ(asPhonesType["errorLength"], 8);
    EXPECT_EQ(asPhonesType["erroneousSegment"], "he don’t");
    EXPECT_EQ(asPhonesType["replacements"][0], "he doesn’t");
    // Wrong forms count as whole words only: "goed" inside "foregoed" isn't one, nor is a
    // possessive.
    for (const char* right : {"It was foregoed.", "Peoples’ names", "Peoples' names"})
        EXPECT_EQ(Grade(client, right)["matches"].size(), 0u) << right;
    // 50 times "and " makes 200 characters without the end of a sentence, reported as one wall of
    // text.
    std::string wall;
    for (int i = 0; i < 50; ++i)
        wall += "and ";
    EXPECT_EQ(Grade(client, wall + "so on.")["wallOfTextCharIds"].size(), 1u);
}

} // namespace

} // namespace Tavro
