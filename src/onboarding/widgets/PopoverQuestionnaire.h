#pragma once

#include "model/service/QuestionnaireContentOptions.h"
#include "ui/overlays/Popover.h"

namespace Tavro::UI {

/// A sheet that tells more. The page fills it, since it knows how.
class PopoverQuestionnaire : public Popover {
public:
    struct Data {
        Model::Ref<Model::QuestionnaireContentsGuaranteeOptionsModal> modal;
        std::function<void(Node& parent, const Model::List<Model::Ref<Model::QuestionnaireContents>>&)>
            createContents;
    };
    void SetData(const Data& data);

private:
    void LookOfSheet(Build sheet) override;
    Handle<Label> title;
    Handle<Node> contentTransform;
};

} // namespace Tavro::UI
