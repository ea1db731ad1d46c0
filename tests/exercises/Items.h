#pragma once

#include "engine/text/Label.h"
#include "lesson/testing/ExerciseStage.h"
#include "model/content/ChoiceItems.h"
#include "model/record/Record.h"
#include "ui/UIExtensions.h"

#include <array>

namespace Tavro::UI {

inline Model::Ref<Model::Audio> Sound(const char* name) {
    return Make(Model::Audio{.url = "https://content/" + std::string(name) + ".mp3"});
}

inline Model::Ref<Model::Image> Drawing(const char* name) {
    return Make(Model::Image{.url = "https://content/" + std::string(name) + ".png"});
}

inline Model::Ref<Model::TranslatedString> Answer(const char* target, const char* translation) {
    return Make(Model::TranslatedString{.target = target, .translation = translation});
}

/// The right ones begin with "+".
inline Model::List<Model::Ref<Model::SessionItemOption>> Options(std::vector<const char*> texts) {
    Model::List<Model::Ref<Model::SessionItemOption>> options;
    for (std::string_view text : texts) {
        bool correct = text.starts_with('+');
        options.Add(Make(Model::SessionItemOption{.correct = correct, .text = text.substr(correct)}));
    }
    return options;
}

/// What stands in this colour within a longer text.
inline std::string TextIn(Colour colour, TestStage& stage) {
    std::string begin = "<color=#" + HexOf(colour).substr(0, 6); // some markup names the opacity, too
    for (auto& thing : stage.Things()) {
        auto* label = thing.node->Get<Label>();
        size_t at = label ? label->Text().find(begin) : std::string::npos;
        if (at == std::string::npos) continue;
        std::string text = label->Text().substr(label->Text().find('>', at) + 1);
        return text.substr(0, text.find("</color"));
    }
    return {};
}

/// What stands in the colour of right answers.
inline std::string GreenText(TestStage& stage) {
    return TextIn(Colours::green, stage);
}

/// A part of a form that was sent.
inline std::string PartOf(const HttpRequest& form, std::string_view name) {
    return *std::ranges::find(form.parts, name, &HttpPart::name)->bytes;
}

} // namespace Tavro::UI
