/*
 * Enciphers bytes under a pass phrase. Encrypt puts the salt and the initialisation vector in
 * front of the result and Decrypt reads them from there, so the pass phrase is all a caller has to
 * keep.
 */
#include "state/cache/StringCipher.h"

#include "engine/codec/Crypto.h"
#include "engine/codec/Rijndael.h"
#include "engine/codec/Value.h"

namespace {

// In bits, of the key, the block, the salt and the initialisation vector alike.
constexpr size_t Keysize = 256;
constexpr size_t kKeyBytes = Keysize / 8;
constexpr int DerivationIterations = 1000;

// The block is 32 bytes like the key, twice that of AES, so an AES routine cannot read the result.
// The iteration count belongs to the format too: another count turns the same pass phrase into a
// different key.
Rijndael CipherFor(std::string_view passPhrase, std::string_view salt) {
    return {Crypto::Pbkdf2HmacSha1(passPhrase, salt, DerivationIterations, kKeyBytes), kKeyBytes};
}

}  // namespace

std::string StringCipher::Encrypt(std::string_view bytes, std::string_view passPhrase) {
    const std::string salt = Crypto::RandomBytes(kKeyBytes);
    const std::string iv = Crypto::RandomBytes(kKeyBytes);
    return salt + iv + CipherFor(passPhrase, salt).EncryptCbc(bytes, iv);
}

std::string StringCipher::Decrypt(std::string_view bytes, std::string_view passPhrase) {
    // The salt takes bytes 0 to 31 and the vector 32 to 63, so anything under 64 bytes cannot be
    // split.
    if (bytes.size() < 2 * kKeyBytes) throw CodecError("the enciphered bytes are cut short");
    const std::string_view salt = bytes.substr(0, kKeyBytes);
    const std::string_view iv = bytes.substr(kKeyBytes, kKeyBytes);
    return CipherFor(passPhrase, salt).DecryptCbc(bytes.substr(2 * kKeyBytes), iv);
}
