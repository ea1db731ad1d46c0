/*
 * Checks the reader of compiled catalogues on bytes made by CatalogueFile: lookups in both byte
 * orders, plural forms, moving, and damaged input, which may only end in a CatalogueError or a
 * normal answer.
 */
#include "core/localisation/MoCatalogue.h"

#include "core/localisation/CatalogueFile.h"

#include <gtest/gtest.h>

namespace Tavro {
namespace {

using Testing::CatalogueFile;

TEST(MoCatalogueTest, ReadsBothByteOrders) {
    for (bool swapped : {false, true}) {
        const MoCatalogue catalogue(
            CatalogueFile({{"", "Language: es\n"}, {"Yes", "Sí"}, {"No", ""}}, swapped));
        EXPECT_EQ(catalogue.Find("Yes"), "Sí");
        EXPECT_EQ(catalogue.Find("No"), std::nullopt) << "not translated yet";
        EXPECT_EQ(catalogue.Find(""), std::nullopt) << "the header is no text";
        EXPECT_EQ(catalogue.Find("yes"), std::nullopt);
    }
}

TEST(MoCatalogueTest, KeepsTheFirstOfPluralForms) {
    using namespace std::string_literals;
    // The s suffix keeps the zero byte inside the literals; without it the strings would end at
    // "day" and "día".
    const MoCatalogue catalogue(CatalogueFile({{"day\0days"s, "día\0días"s}}));
    EXPECT_EQ(catalogue.Find("day"), "día");
}

TEST(MoCatalogueTest, SurvivesBeingMoved) {
    MoCatalogue first(CatalogueFile({{"a", "b"}}));
    const MoCatalogue second = std::move(first);
    // Lookups must not depend on where the first object was.
    EXPECT_EQ(second.Find("a"), "b");
}

TEST(MoCatalogueTest, RefusesDamagedFiles) {
    // The head takes 28 bytes and the two tables 2 × 2 × 8 = 32, which makes the 60 that are
    // damaged below.
    const auto whole = CatalogueFile({{"Yes", "Sí"}, {"Thanks", "Gracias"}});
    for (std::size_t size = 0; size < whole.size() - 1; ++size) // the last byte ends a text and isn't read
        EXPECT_THROW(MoCatalogue(whole.substr(0, size)), CatalogueError) << size;

    // Any number of the head and the tables may be wrong: it is refused, or read without leaving the buffer.
    for (std::size_t at = 0; at < 60; ++at)
        for (char wrong : {'\xff', '\x7f', '\x00'}) {
            auto damaged = whole;
            damaged[at] = wrong;
            try {
                MoCatalogue{damaged}.Find("Yes");
            } catch (const CatalogueError&) {
            }
        }
    EXPECT_THROW(MoCatalogue("<html>Not found</html>"), CatalogueError);
}

} // namespace
} // namespace Tavro
