#pragma once

#include <string>
#include <string_view>

// Hashes, key derivation and secure randomness. Results are raw bytes: see Hex and Base64. Safe on any thread.
namespace Crypto {

std::string Sha256(std::string_view bytes);
// Only for formats that prescribe it.
std::string Md5(std::string_view bytes);
std::string HmacSha256(std::string_view key, std::string_view bytes);
std::string Pbkdf2HmacSha1(std::string_view passPhrase, std::string_view salt, int iterations, size_t size);
// Takes the same time wherever the two differ.
bool SecretsMatch(std::string_view a, std::string_view b);

// AES in CBC mode with PKCS #7 padding and a key of 16, 24 or 32 bytes. Bad input throws a CodecError.
std::string AesEncryptCbc(std::string_view plain, std::string_view key, std::string_view iv);
std::string AesDecryptCbc(std::string_view cipher, std::string_view key, std::string_view iv);

std::string RandomBytes(size_t count);
// A random GUID in lower case, as 8-4-4-4-12 digits.
std::string NewGuid();

}  // namespace Crypto
