#pragma once

#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>

namespace Tavro {

struct CatalogueError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// The texts of one compiled gettext catalogue.
class MoCatalogue {
public:
    /// Knows no text.
    MoCatalogue() = default;
    /// Reads a whole file, of either byte order; raises `CatalogueError` when anything in it is off.
    explicit MoCatalogue(std::string file);

    /// The translation; lives as long as the catalogue.
    std::optional<std::string_view> Find(std::string_view source) const;
    std::size_t Size() const { return texts.size(); }

private:
    std::shared_ptr<const std::string> file; // holds what `texts` points to
    std::unordered_map<std::string_view, std::string_view> texts;
};

} // namespace Tavro
