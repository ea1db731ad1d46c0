#include "Items.h"
#include "engine/input/InputField.h"
#include "engine/layout/ScrollArea.h"
#include "exercises/writing/NlpTextBox.h"
#include "exercises/writing/NlpWritingTypingView.h"
#include "exercises/writing/WrittenWordsCounter.h"
#include "media/testing/MediaStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using Model::SessionItemNlpWriting;
using Model::SessionItemNlpWritingWordLimits;

constexpr const char* longTask =
    "Cuenta qué hiciste el fin de semana pasado: dónde estuviste, con quién, qué comieron y qué fue lo "
    "mejor. Usa el pasado simple y conecta tus ideas con palabras como «then», «after that» o «because». "
    "Si no hiciste nada especial, inventa un fin de semana perfecto y descríbelo con todos los detalles "
    "que quieras: los lugares, las personas, el clima, la música y lo que sentiste en cada momento del día.";

std::string Words(int count) {
    std::string text;
    for (int i = 0; i < count; ++i)
        text += i % 40 == 39 ? "again.\n" : "soup ";
    return text;
}

struct Item : Component {
    ItemRun run;
};

struct Writing : testing::TestWithParam<int> {
    MediaStage stage;
    ItemRun& run = stage.Root().Add<Item>().run;
    NlpWritingTypingView& view = Build(stage.Root()).Add<NlpWritingTypingView>();
    std::vector<std::string> told;

    Writing() {
        stage.device.http.otherwise = [this](const HttpRequest&) {
            return HttpResponse{.status = 200, .body = PictureFile(stage.device.assets, "lesson-market")};
        };
        view.node.rect.Fill();
    }
    auto Note(const char* what) {
        return [this, what] { told.emplace_back(what); };
    }
    void Show(const char* description = "¿Qué hiciste el sábado y el domingo? Escribe en inglés.",
              int required = 3) {
        run.Begin();
        view.SetData({.run = &run,
                      .nlpWritingExerciseData = Make(SessionItemNlpWriting{
                          .image = Drawing("lesson-market"),
                          .title = "Un fin de semana rico",
                          .description = description,
                          .wordLimits = Make(SessionItemNlpWritingWordLimits{.min = 25, .max = 80}),
                          .requiredMinWordCount = required}),
                      .onFirstTimeTextInputSelected = Note("start"),
                      .onFirstTimeTypedText = Note("typed"),
                      .onSubmitText = [this](const std::string& text) { told.push_back("submit " + text); }});
        view.Activate();
        view.SetPositionToMiddle();
        stage.Advance(1);
    }
    void StartWriting() {
        stage.Tap("Empezar a escribir");
        stage.device.keyboard.height.Set(274.f / 812);
        stage.Advance(1);
    }
    InputField& Field() { return view.node.GetInChildren<NlpTextBox>(true)[0]->UserInputField(); }
};

struct WritingPictures : Writing {
    void Save(const std::string& name) {
        stage.Shot(std::filesystem::path(TAVRO_BUILD_DIR) / "shots" /
                   (std::to_string(GetParam()) + "-writing-" + name + ".png"));
    }
};

TEST_P(WritingPictures, OfEachState) {
    if (GetParam() == 667) stage.device.display.screen.Set(ScreenShape::Plain({750, 1334}));
    Show();
    Save("task");
    StartWriting();
    Save("empty");
    stage.Type("Last weekend I was go to the market with my sister. We buyed fruit and flowers, and then we "
               "cooked a big");
    stage.Advance(0.5f);
    Save("typing");
    stage.Type(Words(300));
    stage.Advance(1);
    Save("long");
    Show(longTask);
    Save("long-task");
}
INSTANTIATE_TEST_SUITE_P(Heights, WritingPictures, testing::Values(812, 667));

} // namespace
} // namespace Tavro::UI
