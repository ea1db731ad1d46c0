#pragma once

#include "core/log/Logger.h"
#include "model/service/QuestionnaireLeaves.h"
#include "onboarding/widgets/PageDelegates.h"
#include "ui/View.h"

namespace Tavro::UI {

/// How the columns share the width of their table. Throws for one of another kind.
std::vector<float> SharesOf(const Model::QuestionnaireTableContentOptions& table);

/// Compares: texts in two columns, or ticks and crosses in the last three of four.
class QuestionnaireTable : public View {
public:
    struct Data {
        Model::Ref<Model::QuestionnaireTableContentOptions> tableOptions;
        ReplaceTags replaceTags;
    };
    /// Throws for a table that isn't one of these.
    void SetData(Data next);

private:
    static constexpr Logger log = LogFactory::Create<QuestionnaireTable>();
    void Look(Build b) override;
    Build AddRow(Colour ground) const;
    void AddHead(Build row, size_t column, const Model::QuestionnaireTableContentHeader& header) const;
    void AddCell(Build row, size_t column, const Model::QuestionnaireTableContentCell& cell) const;
    Build AddPlace(Build row, size_t column) const;
    void AddText(Build place, size_t column, const Type& lettering, const Model::Text& text) const;
    bool IsCentred(size_t column) const { return hasTicks && column > 0; }

    Handle<Node> rows;
    Data data;
    std::vector<float> shares;
    bool hasTicks = false;
};

} // namespace Tavro::UI
