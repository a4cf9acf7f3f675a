#include <gmock/gmock.h>

#include "engine/codec/Crypto.h"
#include "engine/codec/Encoding.h"
#include "engine/codec/Jwt.h"
#include "engine/codec/Rijndael.h"

TEST(RijndaelTest, MatchesThePublishedAnswersForWideBlocks) {
    const std::string zeros(64, '0');
    const std::array<std::string, 3> cases[] = {
        {zeros, zeros, "c6227e7740b7e53b5cb77865278eab0726f62366d9aabad908936123a1fc8af3"},
        {"2b7e151628aed2a6abf7158809cf4f3c762e7160f38b4da56a784d9045190cfe",
         "3243f6a8885a308d313198a2e03707344a4093822299f31d0082efa98ec4e6c8",
         "a49406115dfb30a40418aafa4869b7c6a886ff31602a7dd19c889dc64f7e4e7a"}};
    for (const auto& [key, block, expected] : cases) {
        const Rijndael rijndael(Hex::Decode(key), 32);
        const std::string cipher = rijndael.EncryptCbc(Hex::Decode(block), Hex::Decode(zeros));
        EXPECT_EQ(Hex::Encode(cipher.substr(0, 32)), expected);
        EXPECT_EQ(Hex::Encode(rijndael.DecryptCbc(cipher, Hex::Decode(zeros))), block);
        EXPECT_THROW(rijndael.DecryptCbc(cipher.substr(0, 32), Hex::Decode(zeros)), CodecError);
        EXPECT_THROW(rijndael.DecryptCbc(cipher.substr(1), Hex::Decode(zeros)), CodecError);
    }
}

TEST(RijndaelTest, IsAesForNarrowBlocks) {
    for (const size_t keySize : {16, 24, 32}) {
        for (const size_t length : {0, 15, 16, 1000}) {
            const std::string key = Crypto::RandomBytes(keySize), iv = Crypto::RandomBytes(16),
                              plain = Crypto::RandomBytes(length);
            const std::string cipher = Crypto::AesEncryptCbc(plain, key, iv);
            EXPECT_EQ(Rijndael(key, 16).EncryptCbc(plain, iv), cipher);
            EXPECT_EQ(Rijndael(key, 16).DecryptCbc(cipher, iv), plain);
            EXPECT_EQ(Crypto::AesDecryptCbc(cipher, key, iv), plain);
        }
    }
}

TEST(CryptoTest, MatchesKnownAnswers) {
    EXPECT_EQ(Hex::Encode(Crypto::Sha256("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    EXPECT_EQ(Hex::Encode(Crypto::Md5("abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(Hex::Encode(Crypto::HmacSha256("Jefe", "what do ya want for nothing?")),
              "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");
    EXPECT_EQ(Hex::Encode(Crypto::Pbkdf2HmacSha1("password", "salt", 2, 20)),
              "ea6c014dc72d6f8ccd1ed92ace1d41f0d8de8957");
    EXPECT_THAT(Crypto::NewGuid(),
                testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
}

TEST(EncodingTest, Base64AndTokens) {
    const std::pair<const char*, const char*> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"foo", "Zm9v"}, {"\xfb\xff", "+/8="}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(Base64::Encode(bytes), text);
        EXPECT_EQ(Base64::Decode(text), bytes);
        EXPECT_EQ(Base64::Decode(Base64::EncodeUrl(bytes)), bytes);
    }
    EXPECT_THROW(Base64::Decode("Zg=a"), CodecError);
    EXPECT_THROW(Hex::Decode("0g"), CodecError);
    EXPECT_EQ(Jwt::UnverifiedPayload("e30.eyJleHAiOjV9.x")["exp"], 5);
    EXPECT_THROW(Jwt::UnverifiedPayload("e30"), CodecError);
}

TEST(EncodingTest, GzipIsBoundedAndNoticesDamage) {
    for (const std::string& bytes : {std::string(), std::string(16 << 10, 'z'), Crypto::RandomBytes(100'000)}) {
        const std::string packed = Gzip::Compress(bytes);
        EXPECT_TRUE(Gzip::HasHeader(packed));
        EXPECT_EQ(Gzip::Decompress(packed, bytes.size()), bytes);
        EXPECT_THROW(Gzip::Decompress(packed.substr(0, packed.size() - 1)), CodecError);
    }
    EXPECT_THROW(Gzip::Decompress(Gzip::Compress(std::string(100'000, 'z')), 99'999), CodecError);
}
