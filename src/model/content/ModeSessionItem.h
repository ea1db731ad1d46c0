#pragma once

#include "model/content/Envelope.h"
#include "model/content/ExerciseModeType.h"

#include <vector>

namespace Tavro::Model {

// What all exercise items have in common, whatever their mode: a view of the item's own record, or of
// nothing.
class IModeSessionItem {
public:
    IModeSessionItem() = default;
    template<class Item>
    IModeSessionItem(ExerciseModeType mode, const Ref<Item>& item)
        : record(item),
          mode(mode),
          id(&item->id),
          exerciseItemId(&item->exerciseItemId),
          followingItems(&item->followingItems),
          sessionProgress(&item->sessionProgress) {}

    explicit operator bool() const { return static_cast<bool>(record); }

    ExerciseModeType ModeType() const { return mode; }
    Text& Id() const { return Present(id); }
    int& ExerciseItemId() const { return Present(exerciseItemId); }
    List<Ref<FollowingItem>>& FollowingItems() const { return Present(followingItems); }
    Ref<Model::SessionProgress>& SessionProgress() const { return Present(sessionProgress); }

    // The pictures to fetch ahead. Entries may be absent.
    std::vector<Ref<Image>> Images() const;

    // The item's own record, for the screen of its mode.
    template<class Item>
    Ref<Item> As() const {
        return record.As<Item>();
    }

private:
    template<class Member>
    static Member& Present(Member* member) {
        if (!member) ThrowAbsent("exercise item");
        return *member;
    }

    Any record;
    ExerciseModeType mode{};
    Text* id = nullptr;
    int* exerciseItemId = nullptr;
    List<Ref<FollowingItem>>* followingItems = nullptr;
    Ref<Model::SessionProgress>* sessionProgress = nullptr;
};

// The item in the envelope, or nothing.
IModeSessionItem GetCurrentSessionItem(const SessionItemAlternatives& envelope);
IModeSessionItem GetCurrentSessionItem(const Ref<SessionItemAlternatives>& envelope);

// Nothing gives nothing; a record that is no exercise item throws std::bad_cast.
IModeSessionItem CastToInterface(const Any& item);

// The entry that applies after this result: the first one for the same code, or the first without a code for
// a result without one. Nothing means that no entry applies; an entry without an item ends the session.
Ref<FollowingItem> FindFollowingItem(const List<Ref<FollowingItem>>& entries,
                                     Opt<SessionItemResultCode> result);

} // namespace Tavro::Model
