#pragma once

#include "core/text/TagReplacer.h"
#include "ui/View.h"

namespace Tavro::UI {

/// A sound of English, and how well the learner says it.
class PronunciationResultField : public View {
public:
    struct Data {
        std::string symbol; ///< or the name that speech recognition gives the sound
        std::string text;
    };
    void SetData(const Data& data);

private:
    void Look(Build b) override;

    TagReplacer tagReplacer;
    Handle<Label> symbol;
    Handle<Label> text;
};

} // namespace Tavro::UI
