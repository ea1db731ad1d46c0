/*
 * Checks that Uuid::Parse accepts five spellings, which ToString gives back in lower case with
 * hyphens, and yields no value for texts that break the form.
 */
#include "core/util/Uuid.h"

#include <gtest/gtest.h>

namespace Tavro {
namespace {

TEST(Uuid, ReadsTheCommonSpellings) {
    const std::string text = "0f8fad5b-d9cb-469f-a165-70867728950e";
    for (const auto spelling :
         {"0f8fad5b-d9cb-469f-a165-70867728950e", "0F8FAD5B-D9CB-469F-A165-70867728950E",
          "0f8fad5bd9cb469fa16570867728950e", "{0f8fad5b-d9cb-469f-a165-70867728950e}",
          "(0f8fad5b-d9cb-469f-a165-70867728950e)"}) {
        const auto uuid = Uuid::Parse(spelling);
        ASSERT_TRUE(uuid) << spelling;
        EXPECT_EQ(uuid->ToString(), text);
    }
}

// The right length isn't enough: a hyphen one place off, a letter past f and brackets of two kinds
// are refused too.
TEST(Uuid, RefusesAnythingElse) {
    for (const auto text : {"", "0f8fad5b", "0f8fad5b-d9cb-469f-a165-70867728950g",
                            "0f8fad5bd-9cb-469f-a165-70867728950e", "{0f8fad5b-d9cb-469f-a165-70867728950e)"})
        EXPECT_FALSE(Uuid::Parse(text)) << text;
}

} // namespace
} // namespace Tavro
