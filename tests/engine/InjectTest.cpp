/*
 * Checks a container that builds objects from bindings and fills their Inject members by type and
 * id. The small types below are wired to each other in different ways, two of them in circles, and
 * the tests ask the container for them and compare the objects or the error's text.
 */
#include "engine/inject/Inject.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

struct Rule {
    virtual ~Rule() = default;
    virtual std::string Name() const = 0;
};
struct EmailRule : Rule {
    std::string Name() const override { return "email"; }
};
struct NameRule : Rule {
    std::string Name() const override { return "name"; }
};
struct Form {
    Inject<Rule, "email"> email;
    Inject<Rule, "name"> name;
};
struct Hen;
// Names Hen before it is defined, which a circle can't avoid. As both sides are Inject, neither
// can be finished first.
struct Egg {
    Inject<Hen> hen;
};
struct Hen {
    Inject<Egg> egg;
};
struct Talker;
struct Listener {
    // The lazy side breaks the circle: it needn't have its Talker while the Listener is being
    // built.
    InjectLazy<Talker> talker;
};
struct Talker {
    Inject<Listener> listener;
};

// Without an error the text lacks what the tests search for, so they fail. Exceptions of other
// types pass through.
std::string ErrorOf(const std::function<void()>& work) {
    try {
        work();
        return "no error";
    } catch (const InjectError& e) {
        return e.what();
    }
}

} // namespace

TEST(Container, FillsMembersByTypeAndId) {
    Container container;
    container.Bind<Rule>("email").One<EmailRule>();
    container.Bind<Rule>("name").Each<NameRule>();
    container.Bind<Form>().Each();
    auto form = container.Get<Form>();
    EXPECT_EQ(form->email->Name() + form->name->Name(), "emailname");
    auto second = container.Get<Form>();
    // One() shares a single object between both forms, Each() makes a new one for each.
    EXPECT_EQ(form->email.Shared(), second->email.Shared());
    EXPECT_NE(form->name.Shared(), second->name.Shared());
}

TEST(Container, NamesWhatIsMissingAndWhoNeedsIt) {
    Container container;
    container.Bind<Rule>("email").One<EmailRule>();
    container.Bind<Form>().One();
    // Nobody has asked for a Form; ResolveAll() finds the gap all the same.
    std::string error = ErrorOf([&] { container.ResolveAll(); });
    EXPECT_NE(error.find("Rule \"name\""), std::string::npos) << error;
    EXPECT_NE(error.find("needed by"), std::string::npos) << error;
    EXPECT_NE(error.find("Form"), std::string::npos) << error;
}

TEST(Container, ACircleIsAnErrorUnlessOneSideIsLazy) {
    Container container;
    container.Bind<Hen>().One();
    container.Bind<Egg>().One();
    EXPECT_NE(ErrorOf([&] { container.Get<Hen>(); }).find("needs itself"), std::string::npos);
    container.Bind<Talker>().One();
    container.Bind<Listener>().One();
    auto talker = container.Get<Talker>();
    // Once it is used, the lazy member leads back to the very object that started the chain.
    EXPECT_EQ(&*talker->listener->talker, talker.get());
}

TEST(Container, StartsEagerObjectsInOrderAndALaterBindingWins) {
    Container container;
    std::string started;
    container.Bind<EmailRule, Rule>().One<EmailRule>().OnStart([&](EmailRule&) { started += "email "; });
    container.Bind<NameRule>().One().OnStart([&](NameRule&) { started += "name "; });
    container.Bind<NameRule>().One().OnStart([&](NameRule&) { started += "test "; });
    container.Start();
    // The first binding of NameRule is replaced, so its "name " is missing. EmailRule is bound
    // under two types but starts once.
    EXPECT_EQ(started, "email test ");
    EXPECT_EQ(container.Get<Rule>().get(), container.Get<EmailRule>().get());
}
