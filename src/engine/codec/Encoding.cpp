/*
 * Converts bytes to and from hexadecimal, Base64 and gzip. Both Base64 encoders share
 * ToBase64Digits and differ in alphabet and padding, while one decoder reads either form. Compress
 * and Decompress set up a zlib stream, and RunZlib drives it to its end, collecting the output
 * chunk by chunk. Malformed input to a decoder throws a CodecError.
 */
#include "engine/codec/Encoding.h"

#include <charconv>

#include <fmt/format.h>
#define ZLIB_CONST
#include <zlib.h>

#include "engine/codec/Value.h"

namespace {

constexpr std::string_view kBase64Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr std::string_view kBase64UrlDigits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
// Adding 16 to the window size is how zlib is asked for the gzip wrapper.
constexpr int kGzipWindowBits = MAX_WBITS + 16;
// deflateInit2 wants this spelled out; 8 is the level zlib uses by default.
constexpr int kGzipMemoryLevel = 8;

// Collects bits and emits a digit for every six. The byte 0x4d gives 19, "T", and its last two
// bits, filled up with zeros, give 16, "Q". Bits already used stay in `bits` until they shift out,
// and the mask hides them.
std::string ToBase64Digits(std::string_view bytes, std::string_view digits) {
    std::string text;
    uint32_t bits = 0;
    int bitCount = 0;
    for (const unsigned char byte : bytes) {
        bits = bits << 8 | byte;
        for (bitCount += 8; bitCount >= 6; bitCount -= 6) text += digits[bits >> (bitCount - 6) & 63];
    }
    if (bitCount > 0) text += digits[bits << (6 - bitCount) & 63];
    return text;
}

// Runs deflate or inflate over the whole input.
std::string RunZlib(z_stream& stream, int (*step)(z_stream*, int), std::string_view input, size_t limit) {
    stream.next_in = reinterpret_cast<const Bytef*>(input.data());
    stream.avail_in = static_cast<uInt>(input.size());
    std::string output;
    std::array<char, 16 << 10> chunk;
    // Each step asks to finish at once. A full chunk means there is more to come, so the loop goes
    // on with an empty one; stopping with room left means the input ended early or is faulty.
    for (int status = Z_OK; status != Z_STREAM_END;) {
        stream.next_out = reinterpret_cast<Bytef*>(chunk.data());
        stream.avail_out = chunk.size();
        status = step(&stream, Z_FINISH);
        const bool needsRoom = (status == Z_OK || status == Z_BUF_ERROR) && stream.avail_out == 0;
        if (status != Z_STREAM_END && !needsRoom) throw CodecError("the gzip data is damaged");
        output.append(chunk.data(), chunk.size() - stream.avail_out);
        // Checked after each chunk, so the output exceeds the limit by one chunk at most before
        // this throws.
        if (output.size() > limit) throw CodecError(fmt::format("the gzip data holds more than {} bytes", limit));
    }
    return output;
}

}  // namespace

std::string Hex::Encode(std::string_view bytes) {
    std::string text;
    for (const unsigned char byte : bytes) text += fmt::format("{:02x}", byte);
    return text;
}

std::string Hex::Decode(std::string_view text) {
    std::string bytes;
    for (; !text.empty(); text.remove_prefix(2)) {
        unsigned char byte = 0;
        // Both characters must be used up: "4g" stops after one, and an odd length leaves a single
        // character at the end. Upper and lower case are both accepted.
        if (text.size() < 2 || std::from_chars(text.data(), text.data() + 2, byte, 16).ptr != text.data() + 2) {
            throw CodecError("the text is not hexadecimal");
        }
        bytes += static_cast<char>(byte);
    }
    return bytes;
}

std::string Base64::Encode(std::string_view bytes) {
    std::string text = ToBase64Digits(bytes, kBase64Digits);
    // Rounds the length up to a multiple of four, so "TQ" becomes "TQ==".
    text.resize((text.size() + 3) / 4 * 4, '=');
    return text;
}

std::string Base64::EncodeUrl(std::string_view bytes) {
    return ToBase64Digits(bytes, kBase64UrlDigits);
}

std::string Base64::Decode(std::string_view text) {
    // Padding is optional. For text that is empty or all "=", npos + 1 wraps to 0 and nothing is
    // left to decode.
    text = text.substr(0, text.find_last_not_of('=') + 1);
    std::string bytes;
    uint32_t bits = 0;
    int bitCount = 0;
    for (const char character : text) {
        size_t digit = kBase64Digits.find(character);
        if (digit == text.npos) digit = kBase64UrlDigits.find(character);
        // One digit beyond a group of four holds just six bits, too few for a byte, so that length
        // can't be valid.
        if (digit == text.npos || text.size() % 4 == 1) throw CodecError("the text is not Base64");
        bits = bits << 6 | static_cast<uint32_t>(digit);
        // Emits a byte once eight bits are there: "TQ" gives 12 bits, the top eight are 0x4d, and
        // the four left over are dropped.
        for (bitCount += 6; bitCount >= 8; bitCount -= 8) bytes += static_cast<char>(bits >> (bitCount - 8));
    }
    return bytes;
}

bool Gzip::HasHeader(std::string_view bytes) {
    // These are the two gzip signature bytes and the number of the deflate method. The rest of the
    // data is not looked at.
    return bytes.starts_with("\x1f\x8b\x08");
}

std::string Gzip::Compress(std::string_view bytes) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, kGzipWindowBits, kGzipMemoryLevel,
                     Z_DEFAULT_STRATEGY) != Z_OK) {
        throw std::bad_alloc();
    }
    // Frees zlib's memory also when RunZlib throws. It is created only after the setup has
    // succeeded.
    const std::unique_ptr<z_stream, int (*)(z_stream*)> release(&stream, deflateEnd);
    return RunZlib(stream, deflate, bytes, std::numeric_limits<size_t>::max());
}

std::string Gzip::Decompress(std::string_view bytes, size_t limit) {
    z_stream stream{};
    if (inflateInit2(&stream, kGzipWindowBits) != Z_OK) throw std::bad_alloc();
    const std::unique_ptr<z_stream, int (*)(z_stream*)> release(&stream, inflateEnd);
    // Passes the stream by reference because zlib's inner state points back to it, so a copy would
    // not work.
    return RunZlib(stream, inflate, bytes, limit);
}
