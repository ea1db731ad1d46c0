#include "placement/screens/ScreenStartingLevelInfoOptions.h"

#include "ui/controls/OptionButton.h"

namespace Tavro::UI {

void ScreenStartingLevelInfoOptions::BuildFoot(Build foot) {
    for (size_t i = 0; i < data.question.options.size(); ++i)
        foot.Add<OptionButton>(OptionButton::Template::Wide)
            .SetData({.text = ReplaceTags(data.question.options[i].description),
                      .onPointerClicked = [this, i] { OnOption(i); }});
}

} // namespace Tavro::UI
