/*
 * Collects the pictures of an item and of those that may follow it, and turns progress into
 * numbers for display. The picture functions find the envelope's current item and ask it for its
 * images. The overloads for references treat null as nothing: no pictures, or 0.
 */
#include "model/content/ExerciseExtensions.h"

#include "model/content/ModeSessionItem.h"

#include <algorithm>

namespace Tavro::Model {
namespace {

float Ratio(int numerator, int denominator) {
    if (denominator == 0) return 0;
    // 3 of 4 gives 0.75, while 5 of 4 is held at 1 and a negative ratio at 0.
    return std::clamp(static_cast<float>(numerator) / static_cast<float>(denominator), 0.0f, 1.0f);
}

} // namespace

namespace ExerciseExtensions {

std::vector<Ref<Image>> Images(const Ref<SessionItemAlternatives>& item) {
    auto images = GetCurrentSessionItem(item).Images();
    // Some modes list their picture even when it is absent, so null entries are taken out here.
    std::erase(images, nullptr);
    return images;
}

std::vector<Ref<Image>> Images(const Ref<FollowingItem>& item) {
    return item ? Images(item->sessionItem) : std::vector<Ref<Image>>();
}

std::vector<Ref<Image>> RecursiveImages(const Ref<SessionItemAlternatives>& item) {
    auto images = Images(item);
    const auto current = GetCurrentSessionItem(item);
    // An envelope without an item ends here, before its following items are asked for.
    if (!current) return images;
    // Calls Images and not itself, which limits the search to one step. Pictures that occur twice
    // stay twice.
    for (const auto& following : current.FollowingItems())
        std::ranges::copy(Images(following), std::back_inserter(images));
    return images;
}

} // namespace ExerciseExtensions

float AsFloat(const Fraction& fraction) {
    return Ratio(fraction.numerator, fraction.denominator);
}
float AsFloat(const Ref<Fraction>& fraction) {
    return fraction ? AsFloat(*fraction) : 0;
}
float AsFloat(const Progress& progress) {
    return Ratio(progress.numerator, progress.denominator);
}

float CurrentAsFloat(const Ref<SessionProgress>& progress) {
    return progress ? AsFloat(progress->current) : 0;
}
float ReviewEndAsFloat(const Ref<SessionProgress>& progress) {
    return progress ? AsFloat(progress->reviewEnd) : 0;
}

} // namespace Tavro::Model
