#pragma once

#include <algorithm>
#include <vector>

namespace Tavro::UI {

/// The pages from `start` on, as long as `next` names one that wasn't there yet. 0 ends the way.
template<class Next>
std::vector<int> FollowPages(int start, Next next) {
    std::vector<int> pages;
    for (int page = start; page != 0 && std::ranges::count(pages, page) == 0; page = next(page))
        pages.push_back(page);
    return pages;
}

} // namespace Tavro::UI
