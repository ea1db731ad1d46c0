#pragma once

#include "engine/inject/Inject.h"
#include "model/service/PersonalizedDashboard.h"
#include "ui/View.h"

namespace Tavro {
class LocalizationContext;
struct SignedInLearner;
} // namespace Tavro

namespace Tavro::UI {

struct LevelDescription;

/// The programme of the first version, a card for each level. The learner's own is open and shows the way
/// through it.
class ProgramView : public View {
public:
    void SetData(const Model::Ref<Model::UserProgram>& userProgram);

private:
    void Look(Build b) override;
    void AddLevel(const Model::UserProgramItem& item);
    void LookOfCurrentLevel(Build card, const LevelDescription& level,
                            const Model::UserProgramItem& item) const;

    Handle<Label> title;
    Handle<Node> cards;
    Inject<LocalizationContext> localizationContext;
    Inject<SignedInLearner> signedIn;
};

} // namespace Tavro::UI
