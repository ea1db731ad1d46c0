/*
 * Finds which exercise an envelope or an untyped value holds and gives access to it through one
 * interface. The rows of Modes.list are expanded into a case or a test for each mode, pairing the
 * mode with its record type. Images then picks the fitting ImagesOf by that type. A new mode thus
 * needs its row in the list and, if it has pictures, an overload here.
 */
#include "model/content/ModeSessionItem.h"

#include <typeinfo>

namespace Tavro::Model {
namespace {

using Pictures = std::vector<Ref<Image>>;

// Modes without pictures.
template<class Item>
Pictures ImagesOf(const Item&) {
    // Chosen for a type only if no overload of its own exists, so a mode whose overload is
    // forgotten compiles and shows no pictures.
    return {};
}

// These always list their one picture, present or not.
Pictures ImagesOf(const SessionItemConversation& item) {
    // A null picture still makes a list of one; ExerciseExtensions::Images removes such entries.
    return {item.profileImage};
}
Pictures ImagesOf(const SessionItemRecitedConversation& item) {
    return {item.profileImage};
}
Pictures ImagesOf(const SessionItemReaction& item) {
    return {item.profileImage};
}
Pictures ImagesOf(const SessionItemReactBySpeaking& item) {
    return {item.InterlocutorImage};
}
Pictures ImagesOf(const SessionItemMain& item) {
    return {item.image};
}
Pictures ImagesOf(const SessionItemEasy& item) {
    return {item.image};
}
Pictures ImagesOf(const SessionItemNlpWriting& item) {
    return {item.image};
}
Pictures ImagesOf(const SessionItemRoleplayBot& item) {
    // Two entries in a fixed order, header first, each of which may be null.
    return {item.headerImage, item.interlocutorImage};
}

Pictures IfPresent(const Ref<Image>& image) {
    return image ? Pictures{image} : Pictures{};
}

Pictures ImagesOf(const SessionItemMediumTyping& item) {
    return IfPresent(item.image);
}
Pictures ImagesOf(const SessionItemListeningComprehension& item) {
    return IfPresent(item.image);
}

// Without a title picture the blocks load theirs when they are shown.
Pictures ImagesOf(const SessionItemReadingComprehension& item) {
    auto images = IfPresent(item.image);
    // The blocks are searched only when the title picture is absent and there is a text.
    if (images.empty() || !item.text) return images;
    for (const auto& block : item.text->blocks)
        if (block && block->type == SessionItemReadingComprehensionTextBlockType::Image)
            images.push_back(block->image);
    return images;
}

// The left column shows no pictures.
Pictures ImagesOf(const SessionItemMatching& item) {
    Pictures images;
    // Rows without a right side, and those whose right side isn't a picture, are passed over. An
    // option of type Image is listed even if its picture is null.
    for (const auto& row : item.options)
        if (row && row->right && row->right->type == SessionItemMatchingOptionType::Image)
            images.push_back(row->right->image);
    return images;
}

} // namespace

std::vector<Ref<Image>> IModeSessionItem::Images() const {
    // An empty item has no record to look into, so its mode is not consulted.
    if (!record) return {};
    switch (mode) {
// Each row of the list becomes one case. As<Item> relies on `mode` and `record` having been set
// together, as the functions below do.
#define MODE(member, Item, Type)                                                                             \
    case ExerciseModeType::Type:                                                                             \
        return ImagesOf(*record.As<Item>());
#include "model/content/Modes.list"
#undef MODE
    }
    return {};
}

IModeSessionItem GetCurrentSessionItem(const SessionItemAlternatives& envelope) {
// Tests the members in the order of the list; if several are set, the first one wins.
#define MODE(member, Item, Type)                                                                             \
    if (envelope.member) return {ExerciseModeType::Type, envelope.member};
#include "model/content/Modes.list"
#undef MODE
    // No member is set: the result has no record, and its Images are empty.
    return {};
}

IModeSessionItem GetCurrentSessionItem(const Ref<SessionItemAlternatives>& envelope) {
    return envelope ? GetCurrentSessionItem(*envelope) : IModeSessionItem();
}

IModeSessionItem CastToInterface(const Any& item) {
    // Nothing at all gives an empty item, whereas a value of a type that isn't in the list raises
    // std::bad_cast below.
    if (!item) return {};
#define MODE(member, Item, Type)                                                                             \
    if (item.Holds<Item>()) return {ExerciseModeType::Type, item.As<Item>()};
#include "model/content/Modes.list"
#undef MODE
    throw std::bad_cast();
}

Ref<FollowingItem> FindFollowingItem(const List<Ref<FollowingItem>>& entries,
                                     Opt<SessionItemResultCode> result) {
    // Null entries are skipped, and of several entries with the same result the first is taken.
    for (const auto& entry : entries)
        if (entry && entry->result == result) return entry;
    // Without a match the reference is null, so callers have to check it.
    return {};
}

} // namespace Tavro::Model
