#include "core/util/Languages.h"

namespace Tavro {

EnumTable TableOf(StudyLanguage) {
    static constexpr EnumValue values[] = {{1, "EnGB", "en-GB"}, {2, "EnUS", "en-US"}, {3, "Fi", "fi"}};
    return values;
}

EnumTable TableOf(UiLanguage) {
    static constexpr EnumValue values[] = {{1, "Es419", "es-419"}};
    return values;
}

} // namespace Tavro
