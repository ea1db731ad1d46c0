#pragma once

#include "exercises/typing/GapGroup.h"
#include "exercises/typing/GapWords.h"

namespace Tavro::UI {

/// A word that lacks some letters. Its gap takes as many as are missing; what has another length is submitted
/// only when the learner insists.
class EasyTypingWord : public View {
public:
    struct Data {
        GapWord word;
        std::string answer; ///< the missing letters
        std::function<void()> onValueChanged;
        std::function<void()> onSubmit;
        std::function<void()> onTooLong;
        std::function<void()> onTooShort;
    };
    /// Puts the word's gap into the sentence.
    void SetData(Data next, GapGroup& gaps);

private:
    void Look(Build b) override;

    Handle<Label> before;
    Handle<ChunkInput> gap;
    Handle<Label> after;
};

} // namespace Tavro::UI
