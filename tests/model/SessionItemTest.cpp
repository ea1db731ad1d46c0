/*
 * Checks the common view of an exercise: GetCurrentSessionItem picks the item present in an
 * envelope, and the view then offers its id, mode and pictures whatever the type behind it. On top
 * of that come the helpers that collect pictures for upcoming exercises, choose the follow-up for
 * a result and turn fractions into progress values. Inputs are mostly written as JSON, since many
 * cases depend on members that are absent.
 */
#include "model/content/ExerciseExtensions.h"
#include "model/content/ModeSessionItem.h"

#include <gtest/gtest.h>
#include <typeinfo>

namespace Tavro::Model {
namespace {

using Pictures = std::vector<Ref<Image>>;

Ref<SessionItemAlternatives> Envelope(std::string_view json) {
    return FromJson<SessionItemAlternatives>(json);
}
Pictures ImagesIn(std::string_view json) {
    return GetCurrentSessionItem(Envelope(json)).Images();
}
// Each call makes a new record; comparing the lists still works because references compare by the
// value they point to.
Ref<Image> Picture(const char* url) {
    return Make(Image{.url = url});
}

TEST(SessionItems, TheFirstPresentMemberIsTheItem) {
    // main comes first in the text, yet easy is chosen: the order is fixed by the code and not by
    // the document.
    const auto envelope = Envelope(R"({"main":{"id":"m"},"easy":{"id":"e","exerciseItemId":4}})");
    const auto item = GetCurrentSessionItem(envelope);
    EXPECT_EQ(item.ModeType(), ExerciseModeType::Easy);
    EXPECT_EQ(item.ExerciseItemId(), 4);
    // Id gives a reference into the record, so writing through the view changes the envelope too.
    item.Id() = "changed";
    EXPECT_EQ(envelope->easy->id, "changed") << "the view shows the record itself";
    EXPECT_TRUE(item.As<SessionItemEasy>().Is(envelope->easy));

    // An unknown kind of exercise is skipped in reading, which leaves an envelope with no item.
    // The view is then empty: its pictures are an empty list, but asking for the id throws.
    const auto unknown = GetCurrentSessionItem(Envelope(R"({"holographic":{"id":"h"}})"));
    EXPECT_FALSE(unknown);
    EXPECT_TRUE(unknown.Images().empty());
    EXPECT_THROW(unknown.Id(), AbsentValue);
}

TEST(SessionItems, CastsExerciseItemsOnly) {
    // The texts and lists are filled with empty values because Make refuses a record whose
    // required members are missing. The header picture has to come before that of the
    // interlocutor.
    EXPECT_EQ(CastToInterface(
                  Make(SessionItemRoleplayBot{
                      .headerImage = Picture("a"),
                      .title = Make(TranslatableText{.text = ""}),
                      .userInstruction = Make(TranslatableText{.text = ""}),
                      .exampleConversation = std::vector<Ref<RpbConversationLine>>(),
                      .interlocutorIdentity = "",
                      .interlocutorVoiceName = "",
                      .interlocutorImage = Picture("b"),
                      .words = std::vector<Ref<TranslatableTextWithAudio>>(),
                      .phrases = std::vector<Ref<TranslatableTextWithAudio>>(),
                      .errorCases = std::vector<Ref<TranslatableTextWithAudio>>(),
                      .giveUpLine = Make(TranslatableTextWithAudio{.text = "", .audio = Make(Audio{})})}))
                  .Images(),
              (Pictures{Picture("a"), Picture("b")}));
    // No record gives an empty view, whereas a record that is no exercise is a mistake of the
    // caller and throws.
    EXPECT_FALSE(CastToInterface({}));
    EXPECT_THROW(CastToInterface(Make(Fraction{})), std::bad_cast);
}

TEST(SessionItems, PicturesOfEachMode) {
    // Modes differ when a picture is missing: easy, main and nlpWriting list a null,
    // listeningComprehension lists nothing. In readingComprehension the blocks count only if the
    // item has a picture of its own, and an Image block without one adds a null. For matching,
    // neither l nor the picture on a side of type Text is listed, so r alone remains.
    const struct {
        const char* item;
        Pictures expected;
    } cases[] = {
        {R"({"easy":{}})", {nullptr}},
        {R"({"main":{}})", {nullptr}},
        {R"({"nlpWriting":{}})", {nullptr}},
        {R"({"conversation":{"profileImage":{"url":"a"}}})", {Picture("a")}},
        {R"({"mediumTyping":{}})", {}},
        {R"({"listeningComprehension":{}})", {}},
        {R"({"listeningComprehension":{"image":{"url":"a"}}})", {Picture("a")}},
        {R"({"sentenceEasy":{"tip":{}}})", {}},
        {R"({"readingComprehension":{"text":{"blocks":[{"type":"Image","image":{"url":"b"}}]}}})", {}},
        {R"({"readingComprehension":{"image":{"url":"a"},"text":{"blocks":[
            {"type":"Script"},{"type":"Image","image":{"url":"b"}},{"type":"Image"}]}}})",
         {Picture("a"), Picture("b"), nullptr}},
        {R"({"matching":{"options":[
            {"left":{"type":"Image","image":{"url":"l"}},"right":{"type":"Text","image":{"url":"t"}}},
            {"right":{"type":"Image","image":{"url":"r"}}},{}]}})",
         {Picture("r")}},
    };
    for (const auto& each : cases)
        EXPECT_EQ(ImagesIn(each.item), each.expected) << each.item;
}

TEST(SessionItems, PicturesOfWhatMayComeNext) {
    const auto envelope = Envelope(R"({"easy":{"image":{"url":"a"},"followingItems":[
        {"sessionItem":{"main":{"image":{"url":"b"},"followingItems":[
            {"sessionItem":{"easy":{"image":{"url":"too far"}}}}]}}},
        {"sessionItem":{"main":{}}}, {}, null]}})");
    // The search takes the item and its direct follow-ups, one step and no further, so "too far"
    // stays out. Missing pictures are dropped here, unlike the nulls that Images may return.
    EXPECT_EQ(ExerciseExtensions::RecursiveImages(envelope), (Pictures{Picture("a"), Picture("b")}));
    EXPECT_TRUE(ExerciseExtensions::RecursiveImages(nullptr).empty());
}

TEST(SessionItems, TheFirstFollowUpOfTheResultApplies) {
    using enum SessionItemResultCode;
    // Two entries are for Incorrect, so that the test can tell the first from the second.
    const auto entries = FromJson<SessionItemEasy>(R"({"followingItems":[
        {"result":"Correct","sessionItem":{}}, {"result":"Incorrect","endReport":{}}, {"result":"Incorrect"}, {}]})")
                             ->followingItems;
    EXPECT_TRUE(FindFollowingItem(entries, Correct).Is(entries[0]));
    EXPECT_TRUE(FindFollowingItem(entries, Incorrect).Is(entries[1]));
    // No result matches the entry without a result, which is not a fallback: NearCorrect below
    // finds nothing although that entry exists.
    EXPECT_TRUE(FindFollowingItem(entries, {}).Is(entries[3]));
    EXPECT_FALSE(FindFollowingItem(entries, NearCorrect));
    EXPECT_FALSE(FindFollowingItem({}, {}));
}

TEST(SessionItems, ProgressIsANumberFromZeroToOne) {
    EXPECT_EQ(AsFloat(Fraction{3, 4}), 0.75f);
    // 5 / 4 = 1.25 is held down to 1, and -1 / 4 is raised to 0.
    EXPECT_EQ(AsFloat(Fraction{5, 4}), 1);
    EXPECT_EQ(AsFloat(Fraction{-1, 4}), 0);
    // A zero denominator gives 0 instead of a division by zero.
    EXPECT_EQ(AsFloat(Progress{3, 0}), 0);
    // An absent current counts as 0 and is not filled in from reviewEnd.
    EXPECT_EQ(CurrentAsFloat(Make(SessionProgress{.reviewEnd = Make(Fraction{1, 2})})), 0);
    EXPECT_EQ(ReviewEndAsFloat(Make(SessionProgress{.reviewEnd = Make(Fraction{1, 2})})), 0.5f);
}

} // namespace
} // namespace Tavro::Model
