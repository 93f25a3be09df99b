/*
 * Walks the avatar scenes once for each of three screen shapes and takes seven pictures a round,
 * named from the shape's index and a letter, so "av1-c" is her dressed doll on the tall phone; it
 * makes no expectations of its own, the pictures are its result.
 */
#include <gtest/gtest.h>
#include "tests/journeys/Journey.h"
TEST(AvatarLook, All) {
    int n = 0;
    for (auto shape : {Play::phone, Play::tallPhone, Play::tablet}) {
        std::string s = std::to_string(n++);
        auto j = Journey::At("AvatarTopScene", {}, {.shape = shape});
        j.Wait(1); j.Picture("av" + s + "-a");
        j.Open("MyAvatarClothesScene"); j.Wait(1); j.Picture("av" + s + "-b");
        j.Tap("mav_00"); j.Wait(1); j.Tap("m_head_0002"); j.Wait(0.4); j.Tap("m_hand_0002"); j.Wait(0.3); j.Picture("av" + s + "-c");
        j.Tap("決定"); j.Wait(4); j.Picture("av" + s + "-d");
        j.Tap("_anywhere"); j.Wait(2);
        j.Open("PartnerAvatarClothesScene"); j.Tap("ChangePartnerButton"); j.Wait(1); j.Picture("av" + s + "-e");
        j.Open("RoomAvatarClothesScene"); j.Wait(1); j.Picture("av" + s + "-f");
        j.Tap("rav_03"); j.Wait(1); j.Tap("r_table_tea"); j.Wait(1); j.Picture("av" + s + "-g");
    }
}
