#pragma once

#include "engine/text/TextStyle.h"
#include "ui/theme/Colours.h"

namespace Tavro::UI {

/// The app's text styles, all Open Sans.
///
///     b.Text(Type::body.In(Colours::slate).Centred());
struct Type {
    float size;
    float line; ///< from line to line
    int weight = 400;
    Colour colour = Colours::ink;
    TextAlign align = TextAlign::Left;
    bool underline = false;
    bool capitals = false;
    int maxLines = 0;

    // Stands before its users: some compilers need that in constant expressions.
    template<class T>
    constexpr Type With(T Type::*member, T value) const {
        Type copy = *this;
        copy.*member = value;
        return copy;
    }

    constexpr Type In(Colour c) const { return With(&Type::colour, c); }
    constexpr Type Centred() const { return With(&Type::align, TextAlign::Centre); }
    constexpr Type Right() const { return With(&Type::align, TextAlign::Right); }
    constexpr Type Underlined() const { return With(&Type::underline, true); }
    constexpr Type Capitals() const { return With(&Type::capitals, true); }
    /// What doesn't fit ends in "…".
    constexpr Type Lines(int most) const { return With(&Type::maxLines, most); }
    constexpr Type Bold() const { return With(&Type::weight, 600); }
    /// For the few places where a style has another size.
    constexpr Type At(float newSize, float newLine) const {
        return With(&Type::size, newSize).With(&Type::line, newLine);
    }

    operator TextStyle() const {
        return {.size = size,
                .lineHeight = line,
                .weight = weight,
                .colour = colour,
                .align = align,
                .maxLines = maxLines,
                .underline = underline,
                .uppercase = capitals};
    }

    static const Type hero;      ///< lesson splash title
    static const Type title;     ///< page titles, questionnaire headings
    static const Type h1;        ///< sections, end screens, revealed answer, timer
    static const Type h2;        ///< cards, popups, questions, instructions
    static const Type sentence;  ///< the Spanish sentence to translate
    static const Type answer;    ///< what the learner types
    static const Type lead;      ///< field text
    static const Type graded;    ///< a text with its mistakes marked
    static const Type body;      ///< paragraphs, usually in slate
    static const Type bodyBold;  ///< names, menu items, links
    static const Type button;    ///< buttons, options, cards
    static const Type bubble;    ///< dialogue lines
    static const Type chat;      ///< chat lines
    static const Type small;     ///< descriptions, translations
    static const Type smallBold; ///< tooltips, tabs, quiet links
    static const Type label;     ///< over a text field
    static const Type caption;   ///< legal links, versions, day numbers
    static const Type captionBold;
    static const Type heading; ///< of lists, in capitals
    static const Type number;  ///< scores and ring values, 20 to 40
};

inline constexpr Type Type::hero{30, 36, 700};
inline constexpr Type Type::title{28, 35, 600};
inline constexpr Type Type::h1{24, 30, 600};
inline constexpr Type Type::h2{20, 26, 600};
inline constexpr Type Type::sentence{20, 28, 600};
inline constexpr Type Type::answer{22, 30, 600};
inline constexpr Type Type::lead{18, 26};
inline constexpr Type Type::graded{18, 32};
inline constexpr Type Type::body{16, 24};
inline constexpr Type Type::bodyBold{16, 24, 600};
inline constexpr Type Type::button{17, 22, 600};
inline constexpr Type Type::bubble{17, 24, 600};
inline constexpr Type Type::chat{17, 24};
inline constexpr Type Type::small{14, 20};
inline constexpr Type Type::smallBold{14, 20, 600};
inline constexpr Type Type::label{13, 18};
inline constexpr Type Type::caption{12, 16};
inline constexpr Type Type::captionBold{12, 16, 600};
inline constexpr Type Type::heading = Type{13, 16, 600}.Capitals();
inline constexpr Type Type::number{20, 26, 800};

} // namespace Tavro::UI
