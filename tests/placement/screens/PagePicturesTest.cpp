/*
 * Lays out sample pages of many kinds and checks that nothing overlaps and that the last option
 * can be reached. Each sample goes from JSON to an item, gets longer texts if asked, and is shown
 * under a bar that stays for the whole run. The page is photographed, checked as it opens and
 * again when scrolled, and then its last option is tapped. Stage and bar are shared by all samples
 * of a run, so what one leaves behind has to be cleared or put in order for the next.
 */
#include "PageStage.h"

#include "engine/layout/ScrollArea.h"
#include "ui/testing/Flaws.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::IsEmpty;

// The name goes into the picture's file name and the failure messages, so it has to differ from
// the others. The item is the JSON of the page.
struct Sample {
    const char* name;
    const char* item;
};
// Each sample needs at least one option, because the test taps the last one without asking whether
// there is any. Between them they cover plain texts, pictures, and descriptions with markers for
// lists, sounds, tips and levels.
const Sample samples[]{
    {"question", R"({"type": "LevelQuestion", "title": "¿Qué tal la lección?",
        "description": "Tu respuesta nos ayuda a encontrar tu nivel. No hay respuestas malas.",
        "image": {"url": "/images/flow-words.png"}, "styleAttributes": ["showCompletionTick"],
        "options": [{"id": 1, "description": "Fue muy fácil"}, {"id": 2, "description": "Justo para mí"},
                    {"id": 3, "description": "Todavía es difícil"}]})"},
    {"options", R"({"type": "InfoOption", "title": "¿Para qué quieres aprender inglés?",
        "description": "Elegiremos lecciones que te sirvan desde la primera semana.",
        "options": [{"id": 1, "description": "Para mi trabajo"}, {"id": 2, "description": "Para viajar"},
                    {"id": 3, "description": "Para mis estudios"}, {"id": 4, "description": "Para hablar con mi familia"}]})"},
    {"image-options", R"({"type": "ImageOption", "title": "¿Puedes escuchar y hablar ahora?",
        "description": "Hay partes con audio y partes con micrófono.", "image": {"url": "/images/flow-words.png"},
        "options": [{"id": 1, "description": "Sí, puedo"}, {"id": 2, "description": "Ahora no"},
                    {"id": 3, "description": "Solo puedo escuchar"}, {"id": 4, "description": "Prefiero verlo mañana"}]})"},
    {"icon-options", R"({"type": "IconOption", "title": "Si no sabes una respuesta, ¿qué haces?",
        "description": "La prueba busca lo que ya dominas.", "image": {"url": "/images/lesson-book.png"},
        "options": [{"id": 1, "description": "La salto"}, {"id": 2, "description": "Adivino"}]})"},
    {"info", R"({"type": "InfoPrimary", "title": "Gramática", "image": {"url": "/images/lesson-house.png"},
        "styleAttributes": ["imageAfterText"], "description": "Completa las frases con las palabras que faltan.",
        "options": [{"id": 1, "description": "Empezar"}]})"},
    {"image", R"({"type": "ImagePrimary", "title": "Vocabulario", "image": {"url": "/images/flow-words.png"},
        "description": "Elige y escribe palabras. Si las conoces, subimos el nivel.",
        "options": [{"id": 1, "description": "Empezar"}]})"},
    {"icon",
     R"({"type": "IconPrimary", "title": "Escucha", "styleAttributes": ["showCompletionTick"], "image": {"url": "/images/lesson-music.png"},
        "description": "Busca un lugar tranquilo o ponte audífonos.", "options": [{"id": 1, "description": "Empezar"}]})"},
    {"skills", R"({"type": "InfoPrimary", "title": "Seis habilidades",
        "description": "Cada una tiene su propio nivel. Así tu programa refuerza justo lo que te falta.#SKILL_LIST#",
        "options": [{"id": 1, "description": "Ver mi prueba"}]})"},
    {"sounds", R"({"type": "InfoPrimary", "title": "Así sonaste",
        "description": "Esto escuchamos en tus grabaciones:#V_SOUND_EVALUATION_IN_SLT_V4##θ_SOUND_EVALUATION_IN_SLT_V4#",
        "options": [{"id": 1, "description": "Terminar la prueba"}]})"},
    {"skip-tip", R"({"type": "InfoPrimary", "title": "Mejor sáltala",
        "description": "Si aciertas por suerte, el programa te quedará difícil.#SKIP_IMG#",
        "options": [{"id": 1, "description": "Entendido"}]})"},
    {"goals", R"({"type": "InfoPrimary", "title": "Tu plan",
        "description": "Estas son tus metas:GOAL_LISTCon estos niveles:LEVEL_LIST",
        "options": [{"id": 1, "description": "Continuar"}]})"},
    {"section-done",
     R"({"type": "InfoPrimary", "title": "¡Terminaste el primer día!", "styleAttributes": ["completionScreen"],
        "description": "Ya tienes tres partes listas:\n\nVocabulario #VOCABULARY_STARTING_LEVEL#\nGramática #GRAMMAR_STARTING_LEVEL#\nLectura #READING_STARTING_LEVEL#",
        "options": [{"id": 1, "description": "Continuar"}]})"},
    {"levels",
     R"({"type": "InfoPrimary", "title": "Esto es lo que ya sabes", "styleAttributes": ["skillLevelList"],
        "description": "Intermedio\n\nTu nivel en cada habilidad\n\nVocabulario #VOCABULARY_STARTING_LEVEL#\nGramática #GRAMMAR_STARTING_LEVEL#\nLectura #READING_STARTING_LEVEL#\nEscritura #WRITING_STARTING_LEVEL#\nEscucha #LISTENING_STARTING_LEVEL#\nHabla #SPEAKING_STARTING_LEVEL#\n\nEste es tu nivel general. Tu programa empieza aquí y llega hasta avanzado.",
        "options": [{"id": 1, "description": "Ver mi programa"}]})"},
};

/// On two screens, and with texts twice as long.
struct PagePictures : testing::TestWithParam<std::tuple<float, bool>> {
    // Texts with a marker stay as they are, since doubling would repeat the list or picture too.
    // The search for "_LIST" catches markers written without hash signs, such as GOAL_LIST. "La
    // salto" becomes "La salto La salto", and an empty text stays empty rather than turning into a
    // blank.
    static std::string Twice(const std::string& text) {
        return text.empty() || text.find('#') != text.npos || text.find("_LIST") != text.npos
                   ? text
                   : text + " " + text;
    }
};

TEST_P(PagePictures, NothingOverlapsAndEverythingIsReached) {
    auto [height, isLong] = GetParam();
    PageStage stage(height);
    // The bar is built once, before any page, and filled to two thirds so that it takes part in
    // the overlap checks.
    auto& bar = Build(stage.Root()).Add<TopBarProgress>();
    bar.SetData({});
    bar.SlideInPrimaryButtons(false, true);
    bar.ShowProgress(true);
    bar.SetProgress(2.f / 3);
    // Has to be set before the first Show, which copies it into the page's data. The whole text
    // handed in is exchanged, not just the marker in it, and a text without such a marker comes
    // back unchanged.
    stage.replaceTags = [](const std::string& text) {
        return text.find("_STARTING_LEVEL#") == text.npos ? text : std::string("Intermedio alto");
    };
    for (auto& sample : samples) {
        // Parsed afresh for each sample, so the doubling below never touches the table.
        FlowItem item = Item(sample.item);
        if (isLong) {
            item.title = Twice(item.title);
            item.description = Twice(item.description);
            for (auto& option : item.options)
                option.description = Twice(option.description);
        }
        stage.Show(item);
        // The new page was added after the bar and would lie over it, so the bar is brought
        // forward again for each sample.
        bar.node.MoveToFront();
        // Long enough for the entry and for late arrivals such as the completion tick, so the
        // picture shows the page at rest.
        stage.Advance(4);
        // For example "flow-goals-long-667", so the four runs don't overwrite each other's
        // pictures.
        std::string name =
            std::string("flow-") + sample.name + (isLong ? "-long" : "") + "-" + std::to_string(int(height));
        stage.Shot(name + ".png");
        EXPECT_THAT(Flaws(stage.page->node), IsEmpty()) << name;
        EXPECT_THAT(Overlaps(stage), IsEmpty()) << name;
        // Position 0 is the end of the page. Taking the first scroll area relies on each page
        // having one.
        stage.page->node.GetInChildren<ScrollArea>().front()->SetVertical(0);
        // The new position needs a step of time before the places of things are compared again.
        stage.Advance();
        EXPECT_THAT(Overlaps(stage), IsEmpty()) << name << " at its end";
        // Emptied right before the tap, so that whatever is noted can only come from it.
        stage.told.clear();
        // The words are taken from the item, not from the sample, because they may have been
        // doubled. The page is still at its end here, where the last option should be in reach.
        stage.Tap(item.options.back().description);
        // Only asks that the tap led to something. Where each kind of page leads is not the matter
        // here.
        EXPECT_FALSE(stage.told.empty()) << name;
    }
}

// Two heights times two text lengths make four runs.
INSTANTIATE_TEST_SUITE_P(, PagePictures, testing::Combine(testing::Values(812.f, 667.f), testing::Bool()),
                         [](auto& info) {
                             // Gives names such as "812" and "667Long". GoogleTest accepts only
                             // letters, digits and underscores here and wants each name once, so
                             // the height is cut to a whole number to lose its decimal point.
                             return std::to_string(int(std::get<0>(info.param))) +
                                    (std::get<1>(info.param) ? "Long" : "");
                         });

} // namespace
} // namespace Tavro::UI
