#pragma once

#include <string>
#include <string_view>

// Enciphers under a pass phrase: a fresh salt, a fresh initialisation vector, and the bytes in Rijndael with 256-bit
// blocks. Safe on any thread.
namespace StringCipher {

std::string Encrypt(std::string_view bytes, std::string_view passPhrase);
// Throws a CodecError for bytes that are damaged, or enciphered under another pass phrase.
std::string Decrypt(std::string_view bytes, std::string_view passPhrase);

}  // namespace StringCipher
