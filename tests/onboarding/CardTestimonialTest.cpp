/*
 * Puts one testimonial card with a long quote, name and country on a stage that serves its
 * picture, and looks for flaws and overlaps once the layout has settled.
 */
#include "onboarding/widgets/CardTestimonial.h"

#include "media/testing/MediaStage.h"
#include "ui/testing/Flaws.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::IsEmpty;

TEST(CardTestimonial, GrowsWithWhatIsTold) {
    MediaStage stage;
    stage.Serve("https://content/questionnaire/v2/person-valeria.png",
                PictureFile(stage.device.assets, "person-valeria"));
    // Height 0 leaves the card to find its own height from the texts, at a fixed width.
    auto& card = Build(stage.Root()).At(20, 100, Space::cardWidth, 0).Add<CardTestimonial>();
    card.SetData({Make(Model::QuestionnaireContentsTestimonialOptions{
        .text =
            "“Ayer atendí mi primera llamada en inglés. Sin apuntes, sin prisa y con una broma al final.”",
        .name = "María Fernanda Valeria Ortiz de la Vega",
        .country = "República Dominicana",
        .image = "person-valeria"})});
    stage.Advance(1);
    EXPECT_THAT(Flaws(stage.Root()), IsEmpty());
    EXPECT_THAT(Overlaps(stage), IsEmpty());
    // Going on for a second must not ask for the picture again.
    EXPECT_EQ(stage.RequestsFor("person-valeria"), 1u);
    stage.Shot("testimonial-long.png");
}

} // namespace
} // namespace Tavro::UI
