#pragma once

#include "Hands.h"
#include "model/content/ModeSessionItem.h"
#include "sandbox/Sandbox.h"

/// So that a test that misses a mode tells its name.
namespace Tavro::Model {
inline void PrintTo(ExerciseModeType mode, std::ostream* out) {
    *out << Name(mode);
}
} // namespace Tavro::Model

namespace Tavro {

/// The exercises of the sandbox, for somebody who has read them before.
class KnownCourse {
public:
    explicit KnownCourse(const Sandbox& sandbox);

    Model::IModeSessionItem Exercise(int exerciseItemId) const;
    std::vector<Model::Ref<Model::SessionItemAlternatives>> OfMode(Model::ExerciseModeType mode) const;

private:
    std::vector<Model::Ref<Model::SessionItemAlternatives>> exercises;
    std::vector<Model::Ref<Model::SessionItemAlternatives>> ofLevelTest;
};

enum class Manner {
    Right,
    Mistaken,     ///< listens first, makes a mistake, and tries again where the mode lets them
    NotListening, ///< right, but what has to be heard is put off
    NotSpeaking,  ///< right, but what has to be said is put off
};

/// Answers the exercise on the screen as a learner does, who knows what it asks for and touches what they
/// see. It ends when nothing is left but to go on.
void Answer(Hands& learner, const Model::IModeSessionItem& exercise, Manner manner);

/// The modes that `Answer` knows.
std::vector<Model::ExerciseModeType> AnsweredModes();

} // namespace Tavro
