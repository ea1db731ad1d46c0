#pragma once

#include "AppOnPhone.h"
#include "app/testing/QuestionnaireHands.h"

namespace Tavro {

/// Somebody who has just installed the app.
struct NewLearner : testing::Test, QuestionnaireHands {
    NewLearner() : QuestionnaireHands(device) {
        phone.Open();
        EXPECT_TRUE(phone.WaitFor("Empezar")) << phone.Describe();
    }

    Sandbox sandbox;
    AppOnPhone device{sandbox};
};

} // namespace Tavro
