/*
 * Lists the one-time hints and declares the table that gives their names. TutorialTracker builds
 * its store keys from those names, so the spelling of an entry matters beyond the code.
 */
#pragma once

#include "core/util/Enumeration.h"

namespace Tavro {

/// The hints that a learner sees once. Their names are keys in the store and values in analytics.
enum class TutorialType {
    // Counted from 0, so an entry put in between shifts the numbers after it, except the last one,
    // which is written out. A renamed entry gets a new key, "TutorialShown_" and the new name, and
    // its hint counts as unseen again.
    DashboardTutorial,
    EasyExercisePopupTutorial,
    EasyExerciseFirstWordLearnedTutorial,
    EasyExerciseDontAlwaysListenTutorial,
    EasyExerciseTryThisTutorial,
    MainExerciseFirstTimeTutorial,
    MainExerciseButtonTutorial,
    MainExerciseListenTutorial,
    EasySentenceFirstTimeTutorial,
    EasySentenceButtonTutorial,
    MediumSentenceFirstTimeTutorial,
    InteractiveTipFirstTimeTip,
    ConversationFirstTimeTutorial,
    ConversationBubbleAudioTutorial,
    RecitedConversationFirstTimeTutorial,
    RecitedConversationBubbleAudioTutorial,
    RecitedConversationBubbleAudioUnclearTutorial,
    IntroConversation,
    IntroEasySentence,
    IntroMediumSentence,
    IntroSpeaking,
    IntroListening,
    IntroRecitedConversation,
    IntroReaction,
    IntroPronunciation,
    IntroEasyTyping,
    IntroMediumTyping,
    IntroListeningComprehension,
    SpeakingRecord,
    SpeakingSpeakOutLoud,
    PronunciationExpandTipButton,
    PronunciationTipAudioButtonClick,
    PronunciationTipDelayedRecordButtonTutorial,
    EasyTypingFirstTimeTutorial,
    EasyTypingAnswerTooLongTutorial,
    EasyTypingIdleHintButtonTutorial,
    MediumTypingFirstTimeTutorial,
    PronunciationTipTutorialV2,
    ListeningComprehensionFirstTimeFullTutorial,
    ListeningComprehensionFirstTimeQuestionTutorial,
    MainV2TranslateIntoEnglishTutorial,
    MainV2RepetitionReminderTutorial,
    IntroMainV2,
    ReadingComprehensionFirstTimeQuestionTutorial,
    IntroReadingComprehension,
    IntroMatching,
    IntroReactBySpeaking,
    ReactBySpeakingTryListening,
    ReactBySpeakingNeedHelp,
    ReactBySpeakingResultExampleTab,
    ReactBySpeakingTapSpeechBubbleToListen,
    RoleplayBotIntroSubviewTutorial,
    RoleplayBotInitialRecordTutorial,
    // The entry above is 52, so without its own number this one would become 53.
    RoleplayBotWordHintsSwipeTutorial = 54, // 53 was given up
};
// Only the argument's type matters: it picks this overload among the tables of other enumerations.
EnumTable TableOf(TutorialType);

} // namespace Tavro
