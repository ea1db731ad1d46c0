/*
 * Answers any supported exercise on the phone, using the exercise's own record to know what is
 * right. `KnownCourse` reads the records from the sandbox and finds them by id or by mode.
 * `Answer` takes such a record, deals with putting off and listening, and looks up the mode in
 * `ways`; the function found there picks texts from the record and taps, types or speaks them
 * through `Hands`. Pages are expected in a fixed order, so a row has to follow the steps of its
 * page exactly, also after a mistake.
 */
#include "Answers.h"

#include "exercises/matching/MatchingItem.h"
#include "model/content/ChoiceItems.h"
#include "model/content/ComprehensionItems.h"
#include "model/content/ConversationItems.h"
#include "model/content/ReactBySpeakingItem.h"
#include "model/content/ReactionItems.h"
#include "model/content/RoleplayBotItem.h"
#include "model/content/SpeakingItems.h"
#include "model/content/TypingItems.h"
#include "model/content/WritingItem.h"
#include "model/record/Json.h"
#include "model/record/Record.h"

#include <algorithm>
#include <map>

namespace Tavro {
namespace {

using namespace Model;
using Mode = ExerciseModeType;
using Way = std::function<void(Hands&, const IModeSessionItem&, bool mistaken)>;

/// How exercises with this record are answered.
template<class Item>
Way For(void (*answer)(Hands&, const Item&, bool mistaken)) {
    // Hides the record type, so that functions for different records fit into one table. The cast
    // is used unchecked: a row has to name the record that belongs to its mode.
    return [answer](auto& learner, auto& exercise, bool mistaken) {
        answer(learner, *exercise.template As<Item>(), mistaken);
    };
}

/// A right option or a wrong one.
template<class Options>
std::string Pick(const Options& options, bool correct) {
    // Takes the first option of the wanted kind. There has to be one, as the end of the list isn't
    // considered.
    auto found = std::ranges::find_if(options, [&](auto& option) { return option->correct == correct; });
    return *(*found)->text;
}

// Touches the left card with one id and the right card with the other. `TapPair(learner, 1, 1)`
// makes a match, `TapPair(learner, 1, 2)` a mistake.
void TapPair(Hands& learner, int left, int right) {
    for (auto* card : learner.phone.Root().GetInChildren<UI::MatchingItem>()) {
        bool isChoice = card->Id() == (card->IsLeft() ? left : right);
        // Cards that already show a result are passed over, since their ids can still be the ones
        // looked for.
        if (isChoice && card->CurrentState() != UI::MatchingItem::State::Result) learner.Tap(card->node);
    }
}

/// Words that know their gaps. A mistaken learner mixes up the first two.
template<class Options>
void FillGaps(Hands& learner, const Options& options, bool mistaken) {
    // Collects the words in the order of the gaps, not of the options. With "is" for gap 1, "am"
    // for gap 0 and "go" for none, this gives "am", "is" and stops at gap 2. Words without a gap
    // are never chosen.
    std::vector<std::string> words;
    for (int gap = 0;; ++gap) {
        auto fits = [gap](auto& option) { return std::ranges::count(option->indices, gap) > 0; };
        auto right = std::ranges::find_if(options, fits);
        if (right == options.end()) break;
        words.push_back(*(*right)->text);
    }
    // Needs at least two gaps. "am", "is" is then tapped as "is", "am".
    if (mistaken) std::swap(words[0], words[1]);
    for (auto& word : words)
        learner.Tap(word);
    if (!mistaken) return;
    learner.Tap("Intentar de nuevo");
    // The words are still swapped, so the second entry belongs into the first gap. Words after the
    // first two were right and aren't tapped again.
    learner.Tap(words[1]);
    learner.Tap(words[0]);
}

/// As long as there is something to say. The backend says how it went.
template<class Item>
void SayAll(Hands& learner, const Item&, bool) {
    // `Speak` does the work and tells whether there was something to say, so the body stays empty.
    while (learner.Speak()) {
    }
}

/// The phone may speak English, and so do some pages to those who write well.
void TapEither(Hands& learner, std::string_view spanish, std::string_view english) {
    // Tries again as time passes until one of the two can be tapped, so the caller needn't know
    // the language of the page.
    learner.Await([&] { return learner.TapAny({spanish, english}); });
}

/// What the learner does in each mode. A new mode adds its row.
const std::map<Mode, Way> ways = {
    {Mode::Easy, For<SessionItemEasy>([](auto& learner, auto& item, bool mistaken) {
         learner.Tap(Pick(item.options, !mistaken));
     })},
    {Mode::Listening, For<SessionItemListening>([](auto& learner, auto& item, bool mistaken) {
         learner.Tap(Pick(item.options, !mistaken));
     })},
    {Mode::Main, For<SessionItemMain>([](auto& learner, auto& item, bool mistaken) {
         if (mistaken && item.alternatives.empty()) return learner.Write("Sorry?"); // it comes again
         // An alternative answer gets an explanation first, which has to be closed before the
         // retry. The target below then finishes both the mistaken and the right way.
         if (mistaken) {
             learner.Write(*item.alternatives[0]->text);
             learner.Tap("Entendido");
             learner.Tap("Intentar de nuevo");
         }
         learner.Write(*item.answer->target);
     })},
    {Mode::SentenceEasy, For<SessionItemSentenceEasy>([](auto& learner, auto& item, bool mistaken) {
         FillGaps(learner, item.options, mistaken);
     })},
    {Mode::InteractiveTip, For<SessionItemInteractiveTip>([](auto& learner, auto& item, bool mistaken) {
         FillGaps(learner, item.options, mistaken);
     })},
    {Mode::SentenceMedium, For<SessionItemSentenceMedium>([](auto& learner, auto& item, bool mistaken) {
         // Only the first step goes wrong. The loop begins with that same step again, because a
         // wrong option doesn't lead on.
         if (mistaken) learner.Tap(Pick(item.steps[0]->options, false));
         for (auto& step : item.steps)
             learner.Tap(Pick(step->options, true));
     })},
    {Mode::EasyTyping, For<SessionItemEasyTyping>([](auto& learner, auto& item, bool mistaken) {
         // Kept for the second try. A mistaken learner writes as many x as the word has bytes,
         // "xxx" for "tea", and fills the other gaps correctly, so only this one is written again.
         std::string first = *item.options[0]->text;
         for (auto& option : item.options)
             learner.Write(mistaken && option == item.options[0] ? std::string(first.size(), 'x')
                                                                 : *option->text);
         if (!mistaken) return;
         learner.Tap("Intentar de nuevo");
         learner.Write(first);
     })},
    {Mode::MediumTyping, For<SessionItemMediumTyping>([](auto& learner, auto& item, bool mistaken) {
         // Begins with the second step; the first one asks for nothing here. The mistake is made
         // anew in the first gap of every later step.
         for (size_t i = 1; i < item.steps.size(); ++i) {
             auto& gaps = item.steps[i]->options;
             for (auto& gap : gaps)
                 learner.Write(mistaken && gap == gaps[0] ? "something" : *gap->text->target);
             if (!mistaken) continue;
             learner.Tap("Intentar de nuevo");
             // The second try uses an alternative where there is one, so that this way is walked
             // too. It brings an explanation to close, which the target doesn't.
             if (gaps[0]->alternatives.empty()) {
                 learner.Write(*gaps[0]->text->target);
             } else {
                 learner.Write(*gaps[0]->alternatives[0]->text);
                 learner.Tap("Entendido");
             }
         }
     })},
    {Mode::Matching, For<SessionItemMatching>([](auto& learner, auto& item, bool mistaken) {
         // With ids 1 and 2 a mistaken learner joins left 1 to right 2 and then left 2 to right 1.
         // After that every row is matched correctly, including these two.
         int first = item.options[0]->left->matchId, second = item.options[1]->left->matchId;
         if (mistaken) TapPair(learner, first, second);
         if (mistaken) TapPair(learner, second, first);
         for (auto& row : item.options)
             TapPair(learner, row->left->matchId, row->left->matchId);
     })},
    {Mode::ListeningComprehension,
     For<SessionItemListeningComprehension>([](auto& learner, auto& item, bool mistaken) {
         // One touch on whichever comes first, the player or the way to the questions. If neither
         // shows up within 20 seconds, the first answer below fails to be tapped.
         auto begin = [&learner] { return learner.TapAny({"play", "Responder las preguntas"}); };
         learner.phone.AdvanceUntil(begin, 20);
         for (auto& step : item.steps) {
             // The question stays after a wrong option, so the right one follows in both cases.
             // Only the mistake brings a transcript to leave.
             if (mistaken) learner.Tap(Pick(step->options, false));
             learner.Tap(Pick(step->options, true));
             if (mistaken) learner.Tap("Continuar"); // the transcript
         }
     })},
    {Mode::ReadingComprehension,
     For<SessionItemReadingComprehension>([](auto& learner, auto& item, bool mistaken) {
         learner.Tap("Leer el texto");
         // Drags until the end of the text frees the button. The limit of 20 keeps a page that
         // never does so from hanging the test; the tap after it then reports the failure.
         for (int i = 0; i < 20 && !learner.CanTap("Continuar"); ++i)
             learner.phone.DragFrom({0, 0}, {0, 250});
         learner.Tap("Continuar");
         for (auto& step : item.steps) {
             if (mistaken) learner.Tap(Pick(step->options, false));
             learner.Tap(Pick(step->options, true));
         }
     })},
    {Mode::Conversation, For<SessionItemConversation>([](auto& learner, auto& item, bool mistaken) {
         // Steps without options ask for nothing and are passed over. A mistaken learner mixes up
         // the words in each of the others, so each of those needs two gaps.
         for (auto& step : item.steps)
             if (!step->options.empty()) FillGaps(learner, step->options, mistaken);
     })},
    {Mode::Reaction, For<SessionItemReaction>([](auto& learner, auto& item, bool mistaken) {
         // Only the learner's own steps are answered. A wrong choice is not repeated here.
         for (auto& step : item.steps)
             if (step->isUser) learner.Tap(Pick(step->options, !mistaken));
     })},
    {Mode::Speaking, For<SessionItemSpeaking>(SayAll)},
    {Mode::RecitedConversation, For<SessionItemRecitedConversation>(SayAll)},
    {Mode::ReactBySpeaking, For<SessionItemReactBySpeaking>([](auto& learner, auto& item, bool mistaken) {
         // Speech is judged by the backend and `SayAll` ignores the flag, so asking for help is
         // what sets a mistaken learner apart.
         if (mistaken) learner.Tap("Ayuda");
         SayAll(learner, item, mistaken);
     })},
    {Mode::RoleplayBot, For<SessionItemRoleplayBot>([](auto& learner, auto& item, bool mistaken) {
         TapEither(learner, "Ver palabras útiles", "See useful words");
         TapEither(learner, "Empezar a conversar", "Start the conversation");
         if (mistaken) learner.Tap("Hint");
         SayAll(learner, item, mistaken);
     })},
    {Mode::Pronunciation, For<SessionItemPronunciation>([](auto& learner, auto&, bool) {
         while (learner.Speak()) {
             learner.phone.Advance(4);
             // The next round may begin only when the page shows a tip, the way on or a microphone
             // again.
             learner.Await([&] { // the verdict may take longer
                 return learner.CanTap("OwnWord") || learner.CanTap("Continuar") || learner.Microphone();
             });
             if (learner.TapAny({"OwnWord"}))
                 learner.Tap("ModelWord"); // a tip, and the first has to be heard
         }
     })},
    {Mode::NlpWriting, For<SessionItemNlpWriting>([](auto& learner, auto&, bool mistaken) {
         TapEither(learner, "Empezar a escribir", "Start writing");
         // The mistaken text is full of errors on purpose, so that there is something to correct;
         // the other is meant to pass.
         learner.phone.Type(
             mistaken ? "Last weekend I was go to the market. We buyed tomatos and eated with all "
                        "family. People is very nice there. I am agree!"
                      : "Last weekend I went to the market with my sister. We bought fresh fruit and "
                        "a big cake, and then we ate with the whole family.");
         TapEither(learner, "Corregir mi texto", "Correct my text");
     })},
};

} // namespace

// Reads everything once. The two lists stay apart because `OfMode` looks at the course alone,
// while `Exercise` looks at both.
KnownCourse::KnownCourse(const Sandbox& sandbox) {
    for (auto& exercise : sandbox.Exercises())
        exercises.push_back(FromJson<SessionItemAlternatives>(exercise));
    for (auto& exercise : sandbox.TestExercises())
        ofLevelTest.push_back(FromJson<SessionItemAlternatives>(exercise));
}

IModeSessionItem KnownCourse::Exercise(int exerciseItemId) const {
    for (auto* known : {&exercises, &ofLevelTest})
        for (auto& exercise : *known) {
            // A record holds alternatives, and the id is compared with the current one, which is
            // also what is returned.
            auto item = GetCurrentSessionItem(exercise);
            if (item.ExerciseItemId() == exerciseItemId) return item;
        }
    throw std::runtime_error("The course has no exercise " + std::to_string(exerciseItemId));
}

std::vector<Ref<SessionItemAlternatives>> KnownCourse::OfMode(ExerciseModeType mode) const {
    std::vector<Ref<SessionItemAlternatives>> found;
    std::ranges::copy_if(exercises, std::back_inserter(found),
                         [&](auto& exercise) { return GetCurrentSessionItem(exercise).ModeType() == mode; });
    // An empty list would let a test loop over nothing and pass, so it is an error instead.
    if (found.empty()) throw std::runtime_error("No course of the sandbox has an exercise of " + Name(mode));
    return found;
}

/// By this link, if the exercise has it.
static bool PutOff(Hands& learner, std::string_view link) {
    // Not every exercise offers the link. After three seconds without it the result is false, and
    // the caller answers the exercise normally.
    bool possible = learner.phone.AdvanceUntil([&] { return learner.CanTap(link); }, 3);
    if (possible) learner.Tap(link);
    return possible;
}

// An unknown mode throws before anything is touched. Putting off ends the answer at once; where it
// isn't possible, the learner goes on and answers correctly, because only `Mistaken` is passed on
// as a mistake.
void Answer(Hands& learner, const IModeSessionItem& exercise, Manner manner) {
    auto way = ways.find(exercise.ModeType());
    if (way == ways.end())
        throw std::runtime_error("Nobody knows how to answer " + Name(exercise.ModeType()));
    if (manner == Manner::NotListening && PutOff(learner, "Ahora no puedo escuchar")) return;
    if (manner == Manner::NotSpeaking && PutOff(learner, "Ahora no puedo hablar")) return;
    if (manner == Manner::Mistaken) {
        learner.phone.Advance(3);
        // Its result is ignored, as many exercises have nothing to listen to.
        learner.TapAny({"ListenButton"});
    }
    way->second(learner, exercise, manner == Manner::Mistaken);
}

// Read from the table itself, so a new row is included without further work. The order is that of
// the map's keys.
std::vector<ExerciseModeType> AnsweredModes() {
    std::vector<ExerciseModeType> modes;
    for (auto& [mode, way] : ways)
        modes.push_back(mode);
    return modes;
}

} // namespace Tavro
