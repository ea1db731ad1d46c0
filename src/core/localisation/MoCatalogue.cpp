/*
 * Reads a gettext MO file from memory into a map from source to translation. The constructor
 * checks the header, then walks the table of sources and the table of translations in step, and
 * Find looks up the result. MoReader checks each read against the file's size and throws a
 * CatalogueError when it reaches too far. The texts it returns are views into the bytes that the
 * catalogue holds.
 */
#include "core/localisation/MoCatalogue.h"

#include <cstdint>
#include <cstring>

namespace Tavro {

namespace {

constexpr std::uint32_t magic = 0x950412de;
// The same mark with its four bytes reversed, as read from a file of the other byte order.
constexpr std::uint32_t swappedMagic = 0xde120495;

class MoReader {
public:
    explicit MoReader(std::string_view file) : file(file) {
        // Read while `swapped` is still false, so the mark comes as it stands; later numbers are
        // turned round if needed.
        const auto mark = Number(0);
        if (mark != magic && mark != swappedMagic) throw CatalogueError("Not a text catalogue");
        swapped = mark == swappedMagic;
    }

    std::uint32_t Number(std::uint64_t offset) const {
        if (offset + 4 > file.size()) throw CatalogueError("The text catalogue is cut short");
        std::uint32_t number = 0;
        // An offset from the file needn't be aligned for a uint32_t, so the bytes are copied.
        std::memcpy(&number, file.data() + offset, 4);
        return swapped ? __builtin_bswap32(number) : number;
    }

    /// The text that the table at `table` names in its row `index`. Of a text with plural forms the first.
    std::string_view Text(std::uint64_t table, std::uint64_t index) const {
        // A row is 8 bytes, length then offset: row 2 of a table at 28 has them at 44 and 48. Held
        // in 64 bits, their sum can't wrap round and slip past the check below.
        const std::uint64_t length = Number(table + index * 8);
        const std::uint64_t offset = Number(table + index * 8 + 4);
        if (offset + length > file.size())
            throw CatalogueError("A text reaches beyond the end of its catalogue");
        const auto text = file.substr(offset, length);
        // Plural forms are separated by a zero byte. Without one, `find` gives npos and the whole
        // text stays.
        return text.substr(0, text.find('\0'));
    }

private:
    std::string_view file;
    bool swapped = false;
};

} // namespace

MoCatalogue::MoCatalogue(std::string bytes) : file(std::make_shared<const std::string>(std::move(bytes))) {
    const MoReader reader(*file);
    // The upper 16 bits hold the major version; 0 and 1 are accepted.
    if (reader.Number(4) >> 16 > 1) throw CatalogueError("The text catalogue is of an unknown version");
    const std::uint64_t count = reader.Number(8);
    const std::uint64_t sources = reader.Number(12);
    const std::uint64_t translations = reader.Number(16);
    // A text needs a row of 8 bytes in both tables, so 1600 bytes hold at most 100 texts. Checked
    // before `reserve`, so that a damaged count can't demand huge memory.
    if (count > file->size() / 16)
        throw CatalogueError("The text catalogue names more texts than it can hold");

    texts.reserve(count);
    for (std::uint64_t i = 0; i < count; ++i) {
        const auto source = reader.Text(sources, i);
        const auto translation = reader.Text(translations, i);
        // A source with an empty translation is left out too, so Find treats it like one that
        // isn't there.
        if (!source.empty() && !translation.empty())
            texts.emplace(source, translation); // the empty one is a header
    }
}

std::optional<std::string_view> MoCatalogue::Find(std::string_view source) const {
    const auto found = texts.find(source);
    if (found == texts.end()) return std::nullopt;
    return found->second;
}

} // namespace Tavro
