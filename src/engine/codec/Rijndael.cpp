#include "engine/codec/Rijndael.h"

#include <algorithm>
#include <bit>
#include <cstring>

#include "engine/codec/Value.h"

namespace {

// Multiplies by x in the cipher's field, GF(2^8).
constexpr uint8_t FieldDouble(uint8_t byte) {
    return static_cast<uint8_t>(byte << 1 ^ (byte >> 7) * 0x1b);
}

struct SubstitutionBoxes {
    uint8_t forward[256]{};
    uint8_t inverse[256]{};
};

// Each byte maps to an affine function of its inverse in the field. The powers of 3 run through the whole field.
constexpr SubstitutionBoxes kBoxes = [] {
    uint8_t powers[255] = {1};
    for (int i = 1; i < 255; ++i) powers[i] = powers[i - 1] ^ FieldDouble(powers[i - 1]);
    SubstitutionBoxes boxes;
    for (int i = 0; i < 255; ++i) {
        for (int turn = 0; turn < 5; ++turn) boxes.forward[powers[i]] ^= std::rotl(powers[(255 - i) % 255], turn);
    }
    for (int byte = 0; byte < 256; ++byte) boxes.inverse[boxes.forward[byte] ^= 0x63] = static_cast<uint8_t>(byte);
    return boxes;
}();

void MixColumn(uint8_t* column) {
    const uint8_t first = column[0];
    const uint8_t all = column[0] ^ column[1] ^ column[2] ^ column[3];
    for (int row = 0; row < 4; ++row)
        column[row] ^= all ^ FieldDouble(column[row] ^ (row < 3 ? column[row + 1] : first));
}

// The inverse matrix is the forward one times a much simpler one.
void UnmixColumn(uint8_t* column) {
    const uint8_t even = FieldDouble(FieldDouble(column[0] ^ column[2]));
    const uint8_t odd = FieldDouble(FieldDouble(column[1] ^ column[3]));
    for (int row = 0; row < 4; ++row) column[row] ^= row % 2 ? odd : even;
    MixColumn(column);
}

void XorBytes(uint8_t* target, const void* source, size_t count) {
    for (size_t i = 0; i < count; ++i) target[i] ^= static_cast<const uint8_t*>(source)[i];
}

bool IsRijndaelSize(size_t size) {
    return size == 16 || size == 24 || size == 32;
}

}  // namespace

Rijndael::Rijndael(std::string_view key, size_t blockSize)
    : blockSize(blockSize), rounds(std::max(key.size(), blockSize) / 4 + 6) {
    if (!IsRijndaelSize(key.size()) || !IsRijndaelSize(blockSize))
        throw CodecError("keys and blocks have 16, 24 or 32 bytes");
    for (size_t i = 0; i < blockSize; ++i) {
        const size_t row = i % 4;
        const size_t columnsShifted = blockSize == kLargestBlock && row >= 2 ? row + 1 : row;
        shiftSource[i] = static_cast<uint8_t>((i + 4 * columnsShifted) % blockSize);
    }
    ExpandKey(key);
}

std::string Rijndael::EncryptCbc(std::string_view plain, std::string_view iv) const {
    if (iv.size() != blockSize) throw CodecError("the initialisation vector is not one block long");
    const size_t padding = blockSize - plain.size() % blockSize;
    std::string cipher = std::string(plain).append(padding, static_cast<char>(padding));
    for (size_t at = 0; at < cipher.size(); at += blockSize) {
        auto* block = reinterpret_cast<uint8_t*>(&cipher[at]);
        XorBytes(block, at == 0 ? iv.data() : &cipher[at - blockSize], blockSize);
        EncryptBlock(block);
    }
    return cipher;
}

std::string Rijndael::DecryptCbc(std::string_view cipher, std::string_view iv) const {
    if (iv.size() != blockSize) throw CodecError("the initialisation vector is not one block long");
    if (cipher.empty() || cipher.size() % blockSize != 0) throw CodecError("the enciphered data is cut short");
    std::string plain(cipher);
    for (size_t at = 0; at < plain.size(); at += blockSize) {
        auto* block = reinterpret_cast<uint8_t*>(&plain[at]);
        DecryptBlock(block);
        XorBytes(block, at == 0 ? iv.data() : &cipher[at - blockSize], blockSize);
    }
    const size_t padding = static_cast<uint8_t>(plain.back());
    if (padding == 0 || padding > blockSize || !plain.ends_with(std::string(padding, plain.back()))) {
        throw CodecError("the data is damaged or was enciphered with another key");
    }
    plain.resize(plain.size() - padding);
    return plain;
}

void Rijndael::ExpandKey(std::string_view key) {
    roundKeys.assign(key.begin(), key.end());
    uint8_t roundConstant = 1;
    for (size_t at = key.size(); at < (rounds + 1) * blockSize; at += 4) {
        std::array<uint8_t, 4> word;
        std::memcpy(word.data(), &roundKeys[at - 4], 4);
        const size_t placeInKey = at % key.size();
        if (placeInKey == 0 || (key.size() == 32 && placeInKey == 16)) {
            for (uint8_t& byte : word) byte = kBoxes.forward[byte];
        }
        if (placeInKey == 0) {
            std::rotate(word.begin(), word.begin() + 1, word.end());
            word[0] ^= std::exchange(roundConstant, FieldDouble(roundConstant));
        }
        XorBytes(word.data(), &roundKeys[at - key.size()], 4);
        roundKeys.insert(roundKeys.end(), word.begin(), word.end());
    }
}

void Rijndael::EncryptBlock(uint8_t* block) const {
    uint8_t before[kLargestBlock];
    const uint8_t* source = shiftSource.data();
    AddRoundKey(block, 0);
    for (size_t round = 1; round <= rounds; ++round) {
        std::memcpy(before, block, blockSize);
        for (size_t i = 0; i < blockSize; ++i) block[i] = kBoxes.forward[before[source[i]]];
        for (size_t i = 0; i < blockSize && round < rounds; i += 4) MixColumn(block + i);
        AddRoundKey(block, round);
    }
}

void Rijndael::DecryptBlock(uint8_t* block) const {
    uint8_t before[kLargestBlock];
    const uint8_t* source = shiftSource.data();
    for (size_t round = rounds; round >= 1; --round) {
        AddRoundKey(block, round);
        for (size_t i = 0; i < blockSize && round < rounds; i += 4) UnmixColumn(block + i);
        std::memcpy(before, block, blockSize);
        for (size_t i = 0; i < blockSize; ++i) block[source[i]] = kBoxes.inverse[before[i]];
    }
    AddRoundKey(block, 0);
}

void Rijndael::AddRoundKey(uint8_t* block, size_t round) const {
    XorBytes(block, &roundKeys[round * blockSize], blockSize);
}
