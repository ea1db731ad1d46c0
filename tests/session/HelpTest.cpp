/*
 * Tests how the help centre is opened; the fixture is itself the HelpDesk and writes down what it
 * is told. The bundle identifier decides how the learner is made known: in production by address
 * and first name, on stage by a token fetched for the visit. The order in calls shows that the
 * identity is set before the centre opens.
 */
#include "SessionWorld.h"

#include "session/help/Zendesk.h"

namespace Tavro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct HelpTest : testing::Test, HelpDesk {
    HelpTest() {
        world.container.Bind<HelpDesk>().To<HelpDesk>(*this);
        world.SignIn();
    }
    void Open() {
        world.Get<Zendesk>().OpenHelpCenter(page);
        world.stage.Advance(3);
    }

    const Engine::Property<bool>& Initialized() const override { return initialized; }
    void SetAnonymousIdentity(const std::string& email, const std::string& firstName) override {
        calls.push_back(email + " " + firstName);
    }
    void SetTokenIdentity(const Model::Secret& token) override { calls.push_back("token " + *token); }
    void Open(View view) override { calls.push_back(view == View::HelpCenter ? "help centre" : "other"); }

    SessionWorld world;
    Engine::Lifetime page;
    Engine::Property<bool> initialized;
    std::vector<std::string> calls;
};

TEST_F(HelpTest, InProductionTheLearnerIsKnownByAddressAndName) {
    world.settings.bundleIdentifier = BuildSettings::bundleIdProd;
    Open();
    EXPECT_THAT(calls, IsEmpty()); // the service isn't ready
    // The wish to open isn't lost meanwhile: it is carried out once this turns true.
    initialized.Set(true);
    world.stage.Advance(0.1f);
    EXPECT_THAT(calls, ElementsAre("mariana@example.org Mariana", "help centre"));
    EXPECT_THAT(world.Paths(), IsEmpty());
}

TEST_F(HelpTest, ElsewhereEachVisitHasATokenOfItsOwn) {
    world.settings.bundleIdentifier = BuildSettings::bundleIdStage;
    initialized.Set(true);
    world.Answer("/jwt-zendesk", 200, R"({"jwt":"a"})");
    world.Answer("/jwt-zendesk", 200, R"({"jwt":"b"})");
    Open();
    Open();
    Open(); // isn't answered
    // The third visit adds nothing: without an answer the centre stays shut, and token b isn't
    // used again.
    EXPECT_THAT(calls, ElementsAre("token a", "help centre", "token b", "help centre"));
}

} // namespace
} // namespace Tavro
