/*
 * Wraps OpenSSL in functions that take and return byte strings. Each one sizes its result, lets
 * OpenSSL write into it and turns a failure into a CodecError through RequireCrypto. Both AES
 * directions share RunAes, the two hashes share Digest, and NewGuid is built on RandomBytes.
 */
#include "engine/codec/Crypto.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include "engine/codec/Encoding.h"
#include "engine/codec/Value.h"

namespace {

constexpr size_t kAesBlockSize = 16;

// An empty view may hold a null pointer, which OpenSSL can take as an argument left out, so a
// valid pointer is passed instead.
const unsigned char* InputBytes(std::string_view bytes) {
    return reinterpret_cast<const unsigned char*>(bytes.empty() ? "" : bytes.data());
}

// The string must already have its full size, as writing through this pointer doesn't lengthen it.
unsigned char* OutputBytes(std::string& bytes) {
    return reinterpret_cast<unsigned char*>(bytes.data());
}

void RequireCrypto(bool succeeded, const char* problem) {
    if (!succeeded) throw CodecError(problem);
}

std::string Digest(const EVP_MD* method, std::string_view bytes) {
    std::string digest(EVP_MD_get_size(method), '\0');
    // The length output is left null because the string was sized from the same method.
    RequireCrypto(EVP_Digest(bytes.data(), bytes.size(), OutputBytes(digest), nullptr, method, nullptr),
                  "hashing failed");
    return digest;
}

// Picks the cipher by key length in bytes: 16 gives AES-128, 24 AES-192 and 32 AES-256.
const EVP_CIPHER* AesForKey(std::string_view key) {
    switch (key.size()) {
        case 16: return EVP_aes_128_cbc();
        case 24: return EVP_aes_192_cbc();
        case 32: return EVP_aes_256_cbc();
        default: throw CodecError("an AES key has 16, 24 or 32 bytes");
    }
}

std::string RunAes(std::string_view input, std::string_view key, std::string_view iv, bool encrypt) {
    // OpenSSL gets only a pointer to the vector and reads a whole block from it, so the length has
    // to be checked here.
    RequireCrypto(iv.size() == kAesBlockSize, "an AES initialisation vector has 16 bytes");
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes, so one extra block is enough: 16 bytes of input become 32, and
    // 20 also become 32.
    std::string output(input.size() + kAesBlockSize, '\0');
    int body = 0, tail = 0;
    // The steps must run in this order, and && stops at the first failure. Final writes the last
    // block after `body`; when deciphering it also checks the padding and fails if that is wrong.
    RequireCrypto(context && EVP_CipherInit(context.get(), AesForKey(key), InputBytes(key), InputBytes(iv), encrypt) &&
                      EVP_CipherUpdate(context.get(), OutputBytes(output), &body, InputBytes(input),
                                       static_cast<int>(input.size())) &&
                      EVP_CipherFinal(context.get(), OutputBytes(output) + body, &tail),
                  "the data is damaged or was enciphered with another key");
    // Cuts off the unused room, so deciphering returns the text without its padding.
    output.resize(body + tail);
    return output;
}

}  // namespace

std::string Crypto::Sha256(std::string_view bytes) {
    return Digest(EVP_sha256(), bytes);
}

std::string Crypto::Md5(std::string_view bytes) {
    return Digest(EVP_md5(), bytes);
}

std::string Crypto::HmacSha256(std::string_view key, std::string_view bytes) {
    std::string code(EVP_MD_get_size(EVP_sha256()), '\0');
    RequireCrypto(HMAC(EVP_sha256(), InputBytes(key), static_cast<int>(key.size()), InputBytes(bytes), bytes.size(),
                       OutputBytes(code), nullptr),
                  "signing failed");
    return code;
}

std::string Crypto::Pbkdf2HmacSha1(std::string_view passPhrase, std::string_view salt, int iterations, size_t size) {
    std::string key(size, '\0');
    RequireCrypto(
        PKCS5_PBKDF2_HMAC_SHA1(passPhrase.data(), static_cast<int>(passPhrase.size()), InputBytes(salt),
                               static_cast<int>(salt.size()), iterations, static_cast<int>(size), OutputBytes(key)),
        "deriving a key failed");
    return key;
}

bool Crypto::SecretsMatch(std::string_view a, std::string_view b) {
    // The sizes must agree first, because the comparison reads a.size() bytes from both.
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

std::string Crypto::AesEncryptCbc(std::string_view plain, std::string_view key, std::string_view iv) {
    return RunAes(plain, key, iv, true);
}

std::string Crypto::AesDecryptCbc(std::string_view cipher, std::string_view key, std::string_view iv) {
    return RunAes(cipher, key, iv, false);
}

std::string Crypto::RandomBytes(size_t count) {
    std::string bytes(count, '\0');
    // RAND_bytes may also return -1, which would count as true without the comparison to 1.
    RequireCrypto(RAND_bytes(OutputBytes(bytes), static_cast<int>(count)) == 1, "the system has no secure randomness");
    return bytes;
}

std::string Crypto::NewGuid() {
    std::string bytes = RandomBytes(16);
    // These bits mark it as version 4 in the standard layout.
    bytes[6] = static_cast<char>((bytes[6] & 0x0f) | 0x40);
    // Keeps the low six bits and sets the top two to 10, so 0xff becomes 0xbf and the 17th digit
    // is 8, 9, a or b.
    bytes[8] = static_cast<char>((bytes[8] & 0x3f) | 0x80);
    std::string text = Hex::Encode(bytes);
    // The positions are those in the finished text, so the dashes must go in from left to right:
    // after the one at 8, four digits fill 9 to 12 and the next dash lands at 13.
    for (const size_t dash : {8, 13, 18, 23}) text.insert(dash, 1, '-');
    return text;
}
