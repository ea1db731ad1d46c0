/*
 * Checks the record of a talk without any screen: how answers, replies and errors change progress
 * and outcome, and what the requests to the server contain. About builds a conversation from an
 * item, the tests feed it with the Add methods and NextAfterError, and then they read Progress,
 * HowItEnds or one of the request builders. The order of the calls matters, because runs of
 * unheard answers and of errors are counted separately and reset by different events.
 */
#include "exercises/roleplay/RoleplayConversation.h"

#include "Roleplays.h"
#include "model/service/RoleplayBot.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using namespace Model;
using testing::ElementsAre;
using testing::IsEmpty;
using End = RoleplayConversation::End;
using Role = RpbConversationLineRole;

// The ids are fixed so that a test can find them again in the requests. A test that leaves the
// level out gets Basic there.
RoleplayConversation About(const SessionItemRoleplayBot& item, GoalLevel level = {}) {
    return {Make(item), Make(ItemMetaData{.lessonId = 1104, .sessionItemId = "a", .sessionId = "session"}),
            level};
}

// Gives the progress after each understood answer, for an example conversation with the given
// number of user lines. The bot's line and the null entry are added on purpose: neither may count
// as an expected answer.
std::vector<float> ProgressOf(int lines, int expected) {
    auto item = SoupForTwo();
    item.exampleConversation = std::vector(
        size_t(expected), Make(RpbConversationLine{.role = Role::User, .text = "I can buy the bread."}));
    item.exampleConversation.Add(Make(RpbConversationLine{.role = Role::Interlocutor, .text = "Hi!"}));
    item.exampleConversation.Add(nullptr);
    auto conversation = About(item);
    std::vector<float> progress;
    for (int i = 0; i < lines; ++i) {
        conversation.AddAnswer("Yes.");
        progress.push_back(conversation.Progress());
        // An unheard answer, a lost one and a reply all follow the understood one, and none of
        // them may move the progress.
        conversation.AddAnswer("");
        conversation.AddLostAnswer();
        conversation.AddReply("Good.");
        EXPECT_EQ(conversation.Progress(), progress.back()) << "Only what was understood counts";
    }
    return progress;
}

// Expected values are written with four decimals, so they can be off by 0.00005; the limit adds a
// little for float. For example 0.866667 against 0.8667 differs by 0.000033.
MATCHER_P(Rounded, value, "") {
    return std::abs(arg - value) < 0.00006f;
}

// The expected answers share the first 0.8 evenly, with four of them 0.2 each. After that an
// answer closes a third of the gap to 1: 0.8 + 0.2 / 3 = 0.8667, then 0.8667 + 0.1333 / 3 =
// 0.9111. So 1 is approached but not reached. With no expected answers the talk starts from 0.8 at
// once, without a division by zero.
TEST(RoleplayConversation, EachLineClosesAPartOfTheGap) {
    EXPECT_THAT(ProgressOf(8, 4),
                ElementsAre(Rounded(0.2f), Rounded(0.4f), Rounded(0.6f), Rounded(0.8f), Rounded(0.8667f),
                            Rounded(0.9111f), Rounded(0.9407f), Rounded(0.9605f)));
    EXPECT_THAT(ProgressOf(2, 0), ElementsAre(Rounded(0.8667f), Rounded(0.9111f)));
}

/// What happens, letter by letter: (u)nheard, (h)eard, (r)eply, (e)rror with the line that follows.
struct Course {
    const char* steps;
    const char* linesAfterErrors; ///< 1 and 2 are the item's error lines, ! gives up
    // What HowItEnds reports after the last step.
    End end;
};

TEST(RoleplayConversation, ThreeErrorsOrUnheardLinesAreTooMany) {
    for (auto& [steps, expected, end] : std::vector<Course>{
             {"hrhr", "", End::Completed},
             {"uurhr", "", End::Completed},
             {"ururur", "", End::Unheard},
             {"ururhur", "", End::Completed},
             {"eee", "12!", End::GivenUp},
             {"ereee", "112!", End::GivenUp},
             {"eehe", "12!", End::GivenUp},
             {"ueueue", "12!", End::Unheard},
             {"uuere", "11", End::Completed},
         }) {
        auto item = SoupForTwo();
        auto conversation = About(item);
        std::string lines;
        for (char step : std::string_view(steps)) {
            if (step == 'u') conversation.AddAnswer("");
            if (step == 'h') conversation.AddAnswer("Yes.");
            if (step == 'r') conversation.AddReply("Good.");
            if (step != 'e') continue;
            auto next = conversation.NextAfterError();
            // Any line other than the item's first error line is written as 2.
            lines += next.givesUp ? '!' : next.line->text == item.errorCases[0]->text ? '1' : '2';
        }
        EXPECT_EQ(lines, expected) << steps;
        EXPECT_EQ(int(conversation.HowItEnds()), int(end)) << steps;
    }
}

// Null entries and empty texts are passed over, which leaves one usable line here. It is repeated
// for the second error, and the third still gives up. With no lines at all the first error gives
// up, and there is a farewell to say even then.
TEST(RoleplayConversation, FewErrorLinesAreEnough) {
    auto item = SoupForTwo();
    item.errorCases = {nullptr, Said("Sorry?"), Said("")};
    auto one = About(item);
    EXPECT_EQ(one.NextAfterError().line->text, "Sorry?");
    EXPECT_EQ(one.NextAfterError().line->text, "Sorry?");
    EXPECT_TRUE(one.NextAfterError().givesUp);

    item.errorCases = std::vector<Ref<TranslatableTextWithAudio>>();
    auto none = About(item);
    auto next = none.NextAfterError();
    EXPECT_TRUE(next.givesUp);
    EXPECT_EQ(next.line->text, "Let's talk later!");
}

// Puts the speaker before the text so that one comparison covers roles, texts and order. An absent
// text reads as empty.
std::vector<std::string> TextsIn(const List<Ref<RpbConversationLine>>& lines) {
    std::vector<std::string> texts;
    for (auto& line : lines)
        texts.push_back((line->role == Role::User ? "me: " : "bot: ") + line->text.OrEmpty());
    return texts;
}

std::vector<std::string> Plain(const List<Text>& texts) {
    std::vector<std::string> plain;
    for (auto& text : texts)
        plain.push_back(text.OrEmpty());
    return plain;
}

// All five requests carry the same conversation, including the unheard answer as an empty line,
// and the tags exactly as they were said. Leaving the empty line out would shift the places of the
// lines after it.
TEST(RoleplayConversation, EachRequestTellsAllThatWasSaid) {
    auto item = SoupForTwo();
    auto conversation = About(item, GoalLevel::Advanced);
    conversation.AddWrittenLine(*item.openingLine);
    conversation.AddAnswer("Yes <b>please</b>.");
    conversation.AddReply("Good.");
    conversation.AddAnswer("");

    // Generic because the requests have different types that share these members. The translation
    // request goes through this check but not through the one for the material.
    auto check = [&](const auto& request) {
        EXPECT_THAT(
            TextsIn(request.conversationSoFar),
            ElementsAre("bot: Hi! Do you like soup?", "me: Yes <b>please</b>.", "bot: Good.", "me: "));
        EXPECT_EQ(request.itemData->speakingItemId, 7);
        EXPECT_EQ(request.itemData->speakingItemIndex, 4);
        EXPECT_EQ(request.itemMetaData->lessonId, 1104);
        EXPECT_EQ(request.itemMaterial->userInstructionEn, item.userInstruction->text);
    };
    auto checkMaterial = [](const auto& material) {
        EXPECT_EQ(material.level, GoalLevel::Advanced);
        EXPECT_THAT(Plain(material.wordsEn), ElementsAre("onion", "garlic", "bread", "soup"));
        EXPECT_EQ(material.phrasesEn.size(), 3u);
    };
    auto line = conversation.InterlocutorLineRequest();
    check(*line);
    checkMaterial(*line->itemMaterial);
    EXPECT_EQ(line->itemMaterial->exampleConversation.size(), 5u);
    EXPECT_EQ(line->itemMaterial->interlocutorVoiceName, "emma");

    auto hints = conversation.HintsRequest();
    check(*hints);
    checkMaterial(*hints->itemMaterial);

    auto feedback = conversation.FeedbackRequest();
    check(*feedback);
    checkMaterial(*feedback->itemMaterial);
    EXPECT_EQ(feedback->feedbackData->feedbackLanguage, RpbLanguage::Es419);

    auto translation = conversation.TranslationRequest("Good.");
    check(*translation);
    EXPECT_EQ(translation->translationData->lineToTranslate, "Good.");

    // The recognition input isn't a request of the same form: the conversation and the material
    // lie one level deeper, in rpbMeta.
    auto recognition = conversation.TranscriptionInput();
    EXPECT_EQ(recognition->speechRecognitionService, SpeechRecognitionService::Rpb);
    EXPECT_EQ(recognition->rpbMeta->conversationSoFar.size(), 4u);
    checkMaterial(*recognition->rpbMeta->itemMaterial);
}

// Null words are dropped and empty parts stay empty, so an incomplete item still yields requests
// that can be sent.
TEST(RoleplayConversation, AnItemMayLackMuch) {
    auto item = SoupForTwo();
    item.words = {nullptr, Said("bread")};
    item.exampleConversation = std::vector<Ref<RpbConversationLine>>();
    item.userInstruction = Make(TranslatableText{.text = "", .translation = ""});
    auto conversation = About(item);
    EXPECT_THAT(conversation.InterlocutorLineRequest()->conversationSoFar, IsEmpty());
    auto hints = conversation.HintsRequest();
    EXPECT_EQ(hints->itemMaterial->level, GoalLevel::Basic); // there is no goal
    EXPECT_EQ(hints->itemMaterial->userInstructionEn, "");
    EXPECT_THAT(Plain(hints->itemMaterial->wordsEn), ElementsAre("bread"));
    // A line with neither text nor translation still takes its place in the conversation, and both
    // are read back as empty strings.
    conversation.AddWrittenLine({});
    EXPECT_EQ(conversation.TranslationOf(0), "");
    EXPECT_EQ(conversation.HintsRequest()->conversationSoFar[0]->text, ""); // an absent one can't be sent
}

// The boundary lies between Elementary and Intermediate. A missing title gives an empty text, so
// callers needn't check for it.
TEST(RoleplayConversation, BeginnersReadTheScenarioInSpanish) {
    auto title = SoupForTwo().title;
    for (auto level : {UserLevel::Beginner, UserLevel::Elementary})
        EXPECT_EQ(ScenarioText(title, level), "Una sopa para dos");
    EXPECT_EQ(ScenarioText(title, UserLevel::Intermediate), "Soup for two");
    EXPECT_EQ(ScenarioText(nullptr, UserLevel::Beginner), "");
}

} // namespace
} // namespace Tavro::UI
