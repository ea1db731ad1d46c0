#pragma once

// With these members every exercise item begins.
#define ITEM_MEMBERS                                                                                         \
    IF_SET(Text, id)                                                                                         \
    IF_SET(int, exerciseItemId)                                                                              \
    IF_SET(List<Ref<struct FollowingItem>>, followingItems)                                                  \
    IF_SET(Ref<struct SessionProgress>, sessionProgress)
