/*
 * Checks the ciphers and the SHA-1 hash in three ways: against fixed texts, by a round trip
 * through each cipher, and with input that has to give none. The fixed texts are needed beside the
 * round trip, which would also succeed if both directions were wrong in the same way.
 */
#include <gtest/gtest.h>

#include "foundations/Crypt.h"

namespace rosarium {
namespace {

constexpr std::string_view key16 = "0123456789abcdef", iv16 = "fedcba9876543210";

// The expected texts were made with the openssl command.
TEST(Crypt, WritesWhatOthersCanRead) {
    EXPECT_EQ(Crypt::EncryptUTF8Base64("宵月のロザリウム", key16, iv16),
              "SKVEwCYm2vpkoEJ9hXpj/O+Yq3cAU5pioLdN1/OabJA=");
    EXPECT_EQ(Crypt::ToBase64(*Crypt::EncryptDes("a : b : System.String", "01234567")),
              "BXMXG1GyQMlecfBR5G93TftbofQ1URfr");
    EXPECT_EQ(Hash::MakeSHA1("宵月"), "f073430f398155bbffa71dfbbcd24de9d9b99544");
}

TEST(Crypt, ReadsBackWhatItWrote) {
    for (std::string text : {"a", "fifteen letters", "sixteen letters.", "宵月のロザリウム"}) {
        auto hidden = Crypt::Encrypt(text, "0123456789abcdef0123456789abcdef", iv16);
        // Padding adds 1 to 16 bytes, so the 15 bytes of "fifteen letters" become 16, while the 16
        // of "sixteen letters." become 32.
        EXPECT_EQ(hidden->size(), text.size() / 16 * 16 + 16);
        EXPECT_EQ(Crypt::Decrypt(*hidden, "0123456789abcdef0123456789abcdef", iv16), text);
        EXPECT_EQ(Crypt::DecryptDes(*Crypt::EncryptDes(text, "01234567"), "01234567"), text);
    }
}

TEST(Crypt, GivesNoneForWhatItCannotTakeApart) {
    std::string good = *Crypt::EncryptUTF8Base64("secret", key16, iv16);
    // The key ending in X has the right length, so only what comes out of the decryption can give
    // it away. "QUJD" is sound Base64, but its three bytes are no whole cipher block.
    std::string_view cases[][3] = {
        {"", key16, iv16},      {good, "0123456789abcdeX", iv16}, {good, "too short", iv16},
        {good, key16, "short"}, {"not Base64!!", key16, iv16},    {"abc", key16, iv16},
        {"QUJD", key16, iv16}};
    for (auto [text, key, iv] : cases)
        EXPECT_TRUE(Crypt::DecryptUTF8Base64(text, key, iv).IsEmpty()) << text << " " << key;
    EXPECT_TRUE(Crypt::EncryptUTF8Base64("", key16, iv16).IsEmpty());
}

}  // namespace
}  // namespace rosarium
