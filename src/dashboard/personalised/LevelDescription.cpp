/*
 * Turns one level of a programme, from either of two kinds of item, into the texts that a row
 * shows. Each Describe resolves title, time and description through the localisation context, then
 * Tell splits the description into preview and rest.
 */
#include "dashboard/personalised/LevelDescription.h"

#include "core/localisation/LocalizationContext.h"
#include "dashboard/shared/LevelNames.h"

namespace Tavro::UI {

using Status = Model::UserProgramItemStatus;

/// The first paragraph is the preview. A first level that has no more to say is where the learner comes from.
static void Tell(LevelDescription& level, const std::string& text, bool first) {
    // Only the first blank line splits: of three paragraphs, the last two both go to the rest.
    // Without one, npos makes substr take the whole text.
    auto blankLine = text.find("\n\n");
    level.preview = text.substr(0, blankLine);
    if (blankLine != text.npos)
        level.rest = text.substr(blankLine + 2);
    else if (first)
        level.days.clear();
}

LevelDescription Describe(const Model::UserProgramItem& item, bool first, const LocalizationContext& texts) {
    auto name = texts.GetString(LevelInSentence(item.userLevel));
    // The span, such as 3 to 9, is put into words first and then handed to the item's own text as
    // its argument.
    auto days = texts.GetString("{0} to {1}", item.firstPracticeDay, item.lastPracticeDay);
    LevelDescription level{.title = texts.GetString(item.title.OrEmpty(), name),
                           .days = texts.GetString(item.practiceDays.OrEmpty(), days),
                           .done = item.status == Status::Completed};
    Tell(level, texts.GetString(item.description.OrEmpty()), first);
    return level;
}

LevelDescription Describe(const Model::UserProgramV3DetailItem& item, bool first,
                          const LocalizationContext& texts) {
    auto name = texts.GetString(LevelInSentence(item.userLevel));
    auto weeks = texts.GetString(item.practiceWeeks.OrEmpty(), item.firstPracticeWeek, item.lastPracticeWeek);
    // The tick is settled before Tell may clear the days, so a first level with weeks keeps it.
    LevelDescription level{.title = texts.GetString(item.title.OrEmpty(), name),
                           .days = weeks,
                           .hasTick = !weeks.empty(),
                           .done = first || item.status == Status::Completed};
    Tell(level, texts.GetString(item.description.OrEmpty(), name), first);
    return level;
}

} // namespace Tavro::UI
