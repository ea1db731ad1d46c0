#pragma once

#include "engine/draw/Colour.h"
#include "engine/draw/Image.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

enum class TextAlign { Left, Centre, Right };

/// How a text looks before any of its tags say otherwise. Sizes are canvas units.
struct TextStyle {
    float size = 16;
    float lineHeight = 0; ///< from line to line; 0 is the font's own
    int weight = 400;
    Colour colour = Colours::black;
    TextAlign align = TextAlign::Left;
    int maxLines = 0; ///< of a paragraph; what doesn't fit ends in "…"; 0 is any number
    float characterSpacing = 0;
    bool italic = false;
    bool underline = false;
    bool strikethrough = false;
    bool uppercase = false;
    float strokeWidth = 0;           ///< of lines under and through it; 0 goes with the size
    bool overrideColourTags = false; ///< everything in `colour`, whatever the tags say
    std::string font;                ///< a font asset's name; empty is the app's typeface

    bool operator==(const TextStyle&) const = default;
};

/// A small picture that stands in a text like a character, through `<sprite index=…>`. Without icon and
/// image it is a plain bar. Measures are in parts of the text's size.
struct TextSprite {
    std::string icon;
    ImageRef image;
    float width = 1;
    float height = 1;
    float rise = 0;   ///< of its lower edge over the baseline
    float margin = 0; ///< free room at each side

    bool operator==(const TextSprite&) const = default;
};

/// Named styles for `<style=Name>`: each is the tags that it stands for, such as "<font-weight=600>".
class StyleSheet {
public:
    void Set(std::string_view name, std::string tags);
    /// Null if there is none. Upper and lower case are the same.
    const std::string* Find(std::string_view name) const;

    /// The one that labels use unless they are given another.
    static StyleSheet& Default();

private:
    std::map<std::string, std::string, std::less<>> styles;
};

} // namespace Engine
