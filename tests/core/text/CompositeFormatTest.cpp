/*
 * Checks that FormatComposite fills numbered holes and gives up the whole text, not just the hole,
 * when the format is faulty.
 */
#include "core/text/CompositeFormat.h"

#include <gtest/gtest.h>

namespace Tavro {
namespace {

TEST(CompositeFormatTest, FillsHoles) {
    const FormatArgument arguments[] = {"Ann", 3};
    // In "{{{0}}} }}{{" the doubled braces become single ones around hole 0. An index past the two
    // arguments, or too long for a number, gives no result.
    const struct {
        std::string_view format;
        std::optional<std::string> expected;
    } cases[] = {
        {"", ""},
        {"{1} for {0}{0}", "3 for AnnAnn"},
        {"{{{0}}} }}{{", "{Ann} }{"},
        {"{2}", std::nullopt},
        {"{99999999999999999999999}", std::nullopt},
        {"{-1}", std::nullopt},
        {"{}", std::nullopt},
        {"{name}", std::nullopt},
        {"{0", std::nullopt},
        {"{", std::nullopt},
        {"0}", std::nullopt},
        {"{0:N2}", std::nullopt},
    };
    for (const auto& [format, expected] : cases)
        EXPECT_EQ(FormatComposite(format, arguments), expected) << format;
}

} // namespace
} // namespace Tavro
