#include "Hands.h"
#include "Looks.h"
#include "NewLearner.h"

#include "model/service/Questionnaire.h"

#include <fstream>
#include <ranges>
#include <regex>

namespace Tavro {
namespace {

using namespace Model;

struct Served {
    const char* name;
    int height;
    bool isLong = false; ///< every sentence twice
};

/// The served questionnaire, whose pages follow each other here: one road leads through all of them.
std::string OneRoad(bool isLong) {
    std::ifstream file(TAVRO_SOURCE_DIR "/assets/questionnaire/questionnaire_es-419_v62.json");
    std::string json(std::istreambuf_iterator<char>(file), {});
    static const std::regex sentence(R"~((: |\[|, )"([^"\n]* [^"\n]*)")~");
    if (isLong) json = std::regex_replace(json, sentence, R"($1"$2 $2")");
    auto questionnaire = FromJson<Questionnaire>(json);
    questionnaire->levelQuestionRules = {};
    int next = 0; // behind the last one
    for (auto& question : std::views::reverse(*questionnaire->questions)) {
        question->followUps = {};
        for (auto& option : question->options)
            option->followUpQuestion = next;
        for (auto& content : question->contents)
            for (auto& plan : content->studySchedules)
                plan->followUpQuestion = next;
        next = question->id;
    }
    return ToJson(questionnaire);
}

/// Goes through all pages and saves each as a picture, in the build folder, under "shots".
struct QuestionnairePictures : testing::TestWithParam<Served>, QuestionnaireHands {
    QuestionnairePictures() : QuestionnaireHands(device) {
        TakeScreen(device, GetParam().height);
        std::string json = OneRoad(GetParam().isLong);
        sandbox.Next(
            "/get-questionnaire",
            {.status = 200, .body = R"({"questionnaire":)" + json + R"(,"state":{"finished":false}})"});
        questionnaire = FromJson<Questionnaire>(json);
    }

    void Shoot(const std::string& name) {
        phone.Shot(std::filesystem::path(TAVRO_BUILD_DIR) / "shots" /
                   (std::string("questionnaire-") + GetParam().name + "-" + name + ".png"));
        for (auto& thing : phone.Things()) {
            auto* label = thing.node->Get<Engine::Label>();
            EXPECT_TRUE(!label || Fits(*label)) << name << ": \"" << thing.text << "\" doesn't fit";
        }
    }
    int PageNow() {
        std::string history = phone.Preferences().questionnaireHistory.Get();
        if (history.empty()) return 0;
        auto state = FromJson<QuestionnaireState>(history);
        return state->visitedQuestionIds[state->visitedQuestionIds.size() - 1];
    }
    /// What the page needs before its button works.
    void FillIn(int page, const std::string& name, const std::string& button) {
        switch (page) {
        case 120: Finds(button); return Shoot(name + "-end");
        case 130: Touch("6 meses"); return phone.Advance(1);
        case 140:
        case 150: // three are chosen already
            for (int day : page == 140 ? std::vector{0, 2, 4} : std::vector{1, 3})
                TapDay(day);
            return phone.Advance(1);
        case 170: return Write("Nombre", "", "Lucía", name);
        case 180: return Write("Correo electrónico", "lucia@", "lucia@example.com", name);
        case 190:
            Write("Contraseña", "una", "una-clave-larga", name);
            sandbox.Next("/signup", {.status = 409, .times = 3});
            phone.Tap(button);
            phone.WaitFor("Enviarme el enlace");
            phone.Advance(1);
            Shoot(name + "-account-exists");
            phone.TapAt({0, 300}); // beside it
            return phone.Advance(1);
        case 210: phone.AdvanceUntil([&] { return phone.Works(button); }, 20); return phone.Advance(1);
        default: return;
        }
    }
    /// At first something wrong.
    void Write(const char* field, const char* wrong, const char* right, const std::string& name) {
        phone.Fill(field, wrong);
        phone.Advance(1);
        phone.TapAt({0, 300}); // beside it
        phone.Advance(1);
        Shoot(name + "-error");
        phone.Fill(field, right);
        phone.Advance(1);
        Shoot(name + "-typed");
    }

    Sandbox sandbox;
    AppOnPhone device{sandbox};
    Hands keyboard{device}; ///< it is up while a field has it
    Ref<Questionnaire> questionnaire;
};

TEST_P(QuestionnairePictures, EveryPage) {
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Empezar"));
    phone.Tap("Empezar");
    for (auto& question : questionnaire->questions) {
        int page = question->id;
        ASSERT_TRUE(phone.AdvanceUntil([&] { return PageNow() == page; }, 30)) << page << phone.Describe();
        phone.Advance(1.5f);
        std::string name = (page < 100 ? "0" : "") + std::to_string(page);
        Shoot(name);
        std::string button = *question->options[0]->description;
        FillIn(page, name, button);
        if (page == 30 || page == 200 || page == 220) continue; // they move on by themselves
        if (page == 130 || page == 140 || page == 210) Shoot(name + "-ready");
        if (!phone.Sees(button)) {
            Finds(button);
            Shoot(name + "-end");
        }
        phone.Tap(button);
    }
    EXPECT_TRUE(phone.WaitFor("Tu prueba de nivel")) << phone.Describe();
}

INSTANTIATE_TEST_SUITE_P(, QuestionnairePictures,
                         testing::Values(Served{"812", 812}, Served{"667", 667}, Served{"long", 812, true}),
                         [](auto& info) { return std::string(info.param.name); });

} // namespace
} // namespace Tavro
