#pragma once

#include "exercises/matching/MatchingItem.h"

namespace Engine {
class Group;
}

namespace Tavro::UI {

/// The cards, in two columns that stand on the lower edge of their rows. Found pairs gather in the rows that
/// become free at the top.
class MatchingGroup : public View {
public:
    struct Data {
        Model::List<Model::Ref<Model::SessionItemMatchingOptionsRandomPair>> rows;
        std::function<void(MatchingItem&)> onTouched;
        std::function<void(MatchingItem&)> onDragged;
    };
    void SetData(const Data& data);

    /// Ends when the pair has arrived among the found ones.
    Routine MoveToResults(Handle<MatchingItem> left, Handle<MatchingItem> right);
    /// No card can be touched any more.
    void Lock();
    /// To where the instruction was.
    void AnimateUpwards(float seconds);

private:
    void Look(Build b) override;
    void Add(const Model::Ref<Model::SessionItemMatchingOption>& option, bool isLeft, size_t row,
             const Data& data);
    void TakeOut(const Handle<MatchingItem>& card);
    void SlideIn(MatchingItem& card, size_t row);

    void SetWidth(MatchingItem& card, float margin) const;
    float TopOf(size_t row) const { return -float(row) * rowHeight; }

    Handle<Node> all;
    Handle<Engine::Group> touches;
    std::vector<Handle<MatchingItem>> cards; ///< still to be matched, from the top
    size_t rowCount = 0;
    float rowHeight = 0;
    bool withPictures = false; ///< at the right
    size_t found = 0;
    TweenSlot rising;
};

} // namespace Tavro::UI
