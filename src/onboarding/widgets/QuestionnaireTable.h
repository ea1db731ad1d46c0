#pragma once

#include "core/log/Logger.h"
#include "model/service/QuestionnaireLeaves.h"
#include "onboarding/widgets/PageDelegates.h"
#include "ui/View.h"

namespace Tavro::UI {

/// Compares: texts in two columns, or ticks and crosses in the last three of four.
class QuestionnaireTable : public View {
public:
    struct Data {
        Model::Ref<Model::QuestionnaireTableContentOptions> tableOptions;
        ReplaceTags replaceTags;
    };
    /// Throws for a table of another width.
    void SetData(Data next);

private:
    static constexpr Logger log = LogFactory::Create<QuestionnaireTable>();
    void Look(Build b) override;
    Build AddRow(Colour ground) const;
    Build AddCell(Build row, size_t column) const;
    void FillHead(Build cell, const Model::QuestionnaireTableContentHeader& header) const;
    void Fill(Build cell, const Model::QuestionnaireTableContentCell& content, bool isFirst) const;
    bool HasTicks() const { return data.tableOptions->columns.size() == 4; }

    Handle<Node> rows;
    Data data;
};

} // namespace Tavro::UI
