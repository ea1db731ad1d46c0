#include "LevelTestTaker.h"

namespace Tavro {
namespace {

TEST(LevelTestJourney, LeadsToTheDashboard) {
    for (const char* who : {getenv("WHO")})
        for (bool right : {getenv("RIGHT") != nullptr}) {
            Sandbox sandbox;
            LevelTestTaker taker(sandbox);
            taker.answersRight = right;
            taker.Begin(who);
            try {
                taker.TakeAll();
            } catch (const std::exception& e) {
                std::cout << e.what() << "\n";
                taker.Shot(std::string(who) + ".png");
            }
            taker.Advance(3);
            std::cout << who << right << ": " << testing::PrintToString(taker.way) << "\n" << taker.Describe().substr(0, 900) << "\n";
            auto& s = *taker.Test().State();
            std::cout << Name(s.userLevel) << " " << s.resultGoals.size() << "\n";
            for (auto& line : taker.device.console.Lines())
                if (line.kind == Engine::ConsoleLine::Kind::Error || line.kind == Engine::ConsoleLine::Kind::Exception) std::cout << line.text << "\n";
        }
}

} // namespace
} // namespace Tavro
