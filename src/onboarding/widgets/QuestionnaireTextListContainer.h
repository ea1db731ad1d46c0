/*
 * Declares a list whose SetData replaces all its points, asking the caller which items to show and
 * how to fill the tags in their texts.
 */
#pragma once

#include "core/log/Logger.h"
#include "model/service/QuestionnaireLeaves.h"
#include "onboarding/widgets/PageDelegates.h"
#include "ui/View.h"

namespace Tavro::UI {

/// Points with bullets or numbers.
class QuestionnaireTextListContainer : public View {
public:
    struct Data {
        Model::List<Model::Ref<Model::QuestionnaireListItem>> listItems;
        std::string listType; ///< "normal" or "number"
        // Both this and replaceTags must be set, as items are put through them without a check.
        CheckRequirements checkRequirements;
        ReplaceTags replaceTags;
    };
    void SetData(const Data& data);

private:
    static constexpr Logger log = LogFactory::Create<QuestionnaireTextListContainer>();
    void Look(Build b) override;
};

} // namespace Tavro::UI
