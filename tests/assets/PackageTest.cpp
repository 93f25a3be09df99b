#include "tests/assets/PackageFixture.h"

using namespace rosarium;

namespace {

using PackageTest = PackageFixture;

TEST_F(PackageTest, WhatTheServersOfferCanBeRead) {
    Offer(PackageTextureCard, {{"names/1.txt", "old"}, {"names/2.txt", "two"}});
    Offer(PackageTextureCard, {{"names/1.txt", "one"}}, 2);
    ASSERT_TRUE(Load({PackageTextureCard, PackageTextureItem}));
    EXPECT_EQ(Read(PackageTextureCard, "/names/1.txt"), "one");
    EXPECT_EQ(Read(PackageTextureCard, "names/2.txt"), "two");
    EXPECT_EQ(Read(PackageTextureCard, "names/3.txt"), "");
    EXPECT_EQ(Read(PackageTextureItem, "names/1.txt"), "");
    EXPECT_EQ(Read(PackageTextureGacha, "names/1.txt"), "") << "never loaded";
}

}  // namespace
