/*
 * Sets the four fields of a SavedStory once, in its constructor, from the master record and the
 * player's list.
 */
#include "collection/stories/SavedStory.h"

#include <algorithm>

namespace rosarium {

SavedStory::SavedStory(const StorySpecial& master, const std::vector<OwnedStory>& userStories)
    : StorySpecial(master) {
    constexpr std::string_view words[] = {"prl", "prm", "epi", "his", "evt", "extra", "buy"};  // as in Types
    // The position is the enumerator: "his" stands at 3 and gives HIS, while an unknown word
    // leaves Unlisted.
    if (auto word = std::ranges::find(words, type); word != std::end(words)) TypeIndex = Types(word - words);
    MainFlag = std::ranges::count(MainTabTypes, TypeIndex) > 0;

    auto owned = std::ranges::find(userStories, special_story_cd, &OwnedStory::special_story_cd);
    GetFlag = owned != userStories.end();
    ReadFlag = GetFlag && owned->read_flg == 1;
}

}  // namespace rosarium
