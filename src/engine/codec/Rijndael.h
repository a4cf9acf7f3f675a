#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// The Rijndael cipher with keys and blocks of 16, 24 or 32 bytes, in CBC mode with PKCS #7 padding. AES is its
// 16-byte-block case, and libraries offer no other, while cached content uses 32. Bad input throws a CodecError.
class Rijndael {
public:
    Rijndael(std::string_view key, size_t blockSize);

    // The initialisation vector is one block long.
    std::string EncryptCbc(std::string_view plain, std::string_view iv) const;
    std::string DecryptCbc(std::string_view cipher, std::string_view iv) const;

private:
    static constexpr size_t kLargestBlock = 32;

    void ExpandKey(std::string_view key);
    void EncryptBlock(uint8_t* block) const;
    void DecryptBlock(uint8_t* block) const;
    void AddRoundKey(uint8_t* block, size_t round) const;

    size_t blockSize;
    size_t rounds;
    std::vector<uint8_t> roundKeys;
    // For each byte of a block, the position that shifting the rows takes it from.
    std::array<uint8_t, kLargestBlock> shiftSource{};
};
