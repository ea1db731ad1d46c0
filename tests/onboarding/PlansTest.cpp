/*
 * Offers study plans on a stage, taps them and reads the colour of their cards, then checks the
 * summary card that shows a single plan. The fixture builds the group of plans in a page column,
 * counts the calls of onSelected and finds a card through a text on it. Colours change over time,
 * so a test has to advance the stage between a tap and a look at the final colour.
 */
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "onboarding/widgets/CardSchedule.h"
#include "onboarding/widgets/StudyScheduleRadioButton.h"
#include "onboarding/widgets/StudyScheduleRadioButtonGroup.h"
#include "ui/pages/PageColumn.h"
#include "ui/testing/Flaws.h"
#include "ui/testing/ToolkitStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using Model::Make;
using Plan = Model::Ref<Model::QuestionnaireStudySchedule>;
using testing::IsEmpty;

// The number of months is also the id, so two calls with the same arguments give separate but
// equal plans. The words in more go onto the end of each text, so PlanOf(6) can be tapped as "En
// 6" but PlanOf(6, more) can't.
Plan PlanOf(int months, const std::string& more = "") {
    return Make(Model::QuestionnaireStudySchedule{.id = months,
                                                  .months = months,
                                                  .monthsText = "meses" + more,
                                                  .monthsTextBottom = "En " + std::to_string(months) + more,
                                                  .minutesPerSession = 30,
                                                  .minutesPerSessionText = "minutos por día" + more,
                                                  .practiseDaysPerWeek = 3,
                                                  .practiseDaysPerWeekText = "días por semana" + more});
}

struct Plans : testing::Test {
    StudyScheduleRadioButtonGroup& Offer(Model::List<Plan> plans, const Plan& chosen = {}) {
        auto& group = page.Add<StudyScheduleRadioButtonGroup>(
            {.studySchedules = std::move(plans),
             .currentlySelectedSchedule = chosen,
             .replaceTagsCallback = [](const Model::Text& text) { return "<b>" + *text + "</b>"; }});
        // Set after the group has its data, so told leaves out anything reported while the group
        // was being built.
        group.onSelected = [this] { ++told; };
        stage.Advance();
        return group;
    }
    // Starts at the node with exactly this text and takes the fill of a Shape above it. A text
    // that isn't on the stage gives a default Colour.
    Colour CardColour(const char* text) {
        for (auto& thing : stage.Things())
            if (thing.text == text) return thing.node->GetInParents<Shape>()->Fill();
        return {};
    }

    // Has to stay above page, which is built from its root: members are initialised in the order
    // they are declared.
    ToolkitStage stage;
    PageColumn page{Build(stage.Root()).At(20, 60, Space::cardWidth, 0).Column()};
    int told = 0;
};

TEST_F(Plans, OneIsChosenAndItsColoursGlide) {
    // The missing plan in the middle must be passed over without disturbing the two around it.
    auto& group = Offer({PlanOf(6), nullptr, PlanOf(4)});
    EXPECT_FALSE(group.Selected());
    stage.Tap("En 6");
    // 0.05 s after the tap the glide is under way, so the colour is neither the old nor the new
    // one; 0.3 s later it has arrived.
    stage.Advance(0.05f);
    Colour halfWay = CardColour("En 6");
    EXPECT_NE(halfWay, Colours::white);
    EXPECT_NE(halfWay, Colours::blue);
    stage.Advance(0.3f);
    EXPECT_EQ(CardColour("En 6"), Colours::blue);

    stage.Tap("En 4");
    stage.Advance(0.3f);
    EXPECT_EQ(group.Selected()->months, 4);
    EXPECT_EQ(CardColour("En 6"), Colours::white);
    stage.Tap("En 4");
    EXPECT_EQ(told, 2) << "the chosen one takes no touch";
    stage.Tap("En 6");
    EXPECT_EQ(told, 3);
}

TEST_F(Plans, TheOneChosenBeforeIsThereAtOnce) {
    auto& group = Offer({PlanOf(6), PlanOf(4)}, PlanOf(4)); // equal, as it comes back from the backend
    EXPECT_EQ(group.Selected()->months, 4);
    // Blue after the one step in Offer, without the 0.3 s that a tapped card is given.
    EXPECT_EQ(CardColour("En 4"), Colours::blue);
    EXPECT_EQ(told, 0);
}

TEST_F(Plans, LongTextsMakeTheCardsHigher) {
    std::string more = " y todavía unas palabras más";
    // The chosen plan gets the same long texts as the offered one, so that the two stay equal.
    Offer({PlanOf(6, more), PlanOf(12, more)}, PlanOf(6, more));
    page.Add<CardSchedule>({PlanOf(12)});
    stage.Advance(0.3f);
    EXPECT_THAT(Flaws(stage.Root()), IsEmpty());
    EXPECT_THAT(Overlaps(stage), IsEmpty());
    stage.Shot("plans-long.png");
}

TEST_F(Plans, WithoutAPlanThereIsNoSummary) {
    auto& card = page.Add<CardSchedule>({});
    stage.Advance();
    EXPECT_FALSE(stage.Sees("Vas a completar tu programa en:"));
    // The numbers 6, 3 and 30 come from PlanOf, while "sesiones por semana" is in none of its
    // texts and has to come from the card.
    card.SetData({PlanOf(6)});
    stage.Advance();
    for (auto* text :
         {"Vas a completar tu programa en:", "6 meses", "3 sesiones por semana", "30 minutos por sesión"})
        EXPECT_TRUE(stage.Sees(text)) << text;
}

} // namespace
} // namespace Tavro::UI
