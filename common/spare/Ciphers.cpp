#include "common/spare/Ciphers.h"

#include <openssl/evp.h>

#include <algorithm>

#include "common/CommonHelper.h"

namespace Common {

namespace {

constexpr std::string_view kAlphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr size_t kLengthField = 10;
constexpr char kEnd = '\xff';
constexpr int kBlock = 16;

const unsigned char* bytesOf(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

enum class Direction { Decrypt = 0, Encrypt = 1 };

// Whole blocks, or any length when `pads`. Empty when the cipher refuses.
std::string run(const EVP_CIPHER* cipher, Direction direction, std::string_view key, std::string_view input,
                bool pads) {
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    constexpr unsigned char kFirstChain[kBlock] = {};
    std::string output(input.size() + kBlock, '\0');
    auto* out = reinterpret_cast<unsigned char*>(output.data());
    int length = 0, last = 0;
    const bool done =
        EVP_CipherInit_ex(context.get(), cipher, nullptr, bytesOf(key), kFirstChain,
                          static_cast<int>(direction)) == 1 &&
        EVP_CIPHER_CTX_set_padding(context.get(), pads) == 1 &&
        EVP_CipherUpdate(context.get(), out, &length, bytesOf(input), static_cast<int>(input.size())) == 1 &&
        EVP_CipherFinal_ex(context.get(), out + length, &last) == 1;
    output.resize(done ? static_cast<size_t>(length + last) : 0);
    return output;
}

struct Method {
    const EVP_CIPHER* cipher = nullptr;
    std::string key;
};

Method methodOf(EncrypAlgorithmType type, const std::string& key) {
    if (type == EncrypAlgorithmType::AES && key.size() == 16) return {EVP_aes_128_cbc(), key};
    if (type == EncrypAlgorithmType::AES && key.size() == 32) return {EVP_aes_256_cbc(), key};
    // Triple DES with three equal keys is DES.
    if (type == EncrypAlgorithmType::DES && key.size() >= 8) {
        const std::string single = key.substr(0, 8);
        return {EVP_des_ede3_ecb(), single + single + single};
    }
    return {};
}

// Checks the arguments as both directions do.
int refuse(const std::string& text, const std::string& key, std::string& out, std::string& error) {
    out.clear();
    error.clear();
    if (text.empty() || key.empty()) {
        error = "indata or key is empty!!";
        return -1;
    }
    if (key.size() != 16 && key.size() != 24 && key.size() != 32) {
        error = "aes key invalid!!";
        return -2;
    }
    return 0;
}

}  // namespace

std::string base64_encode(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytesOf(bytes),
                    static_cast<int>(bytes.size()));
    return text;
}

std::string base64_decode(std::string_view text) {
    std::string bytes;
    unsigned bits = 0;
    int count = 0;
    for (const char sign : text) {
        const size_t value = kAlphabet.find(sign);
        if (value == std::string_view::npos) break;
        bits = bits << 6 | static_cast<unsigned>(value);
        count += 6;
        if (count >= 8) bytes.push_back(static_cast<char>(bits >> (count -= 8) & 0xff));
    }
    return bytes;
}

std::string sha1(std::string_view bytes) {
    std::string digest(20, '\0');
    EVP_Digest(bytes.data(), bytes.size(), reinterpret_cast<unsigned char*>(digest.data()), nullptr,
               EVP_sha1(), nullptr);
    return digest;
}

std::string EncrypHandler::EncryptionString(const std::string& text) const {
    const Method method = methodOf(type_, key_);
    if (!method.cipher) return {};
    const auto length = static_cast<int>(text.size());
    std::string filled = text;
    filled.resize(static_cast<size_t>(std::max(kBlock, CommonHelper::GenBufferSize(length, kBlock))), '\0');
    std::string field = std::to_string(length);
    if (field.size() < kLengthField) field += '.';
    field.resize(std::max(field.size(), kLengthField), '0');
    const std::string encrypted = run(method.cipher, Direction::Encrypt, method.key, filled, false);
    return encrypted.empty() ? encrypted : field + encrypted + kEnd;
}

std::string EncrypHandler::DecryptionString(const std::string& text) const {
    const Method method = methodOf(type_, key_);
    if (!method.cipher || text.size() < kLengthField + kBlock) return {};
    const auto length =
        static_cast<size_t>(std::max(0, CommonHelper::String2Int(text.substr(0, text.find('.')))));
    const size_t blocks = (text.size() - kLengthField) / kBlock * kBlock;
    std::string plain =
        run(method.cipher, Direction::Decrypt, method.key, text.substr(kLengthField, blocks), false);
    if (length > plain.size()) return {};
    plain.resize(length);
    return plain;
}

int encrypt4aes(const std::string& plain, const std::string& key, std::string& out, std::string& error) {
    if (const int code = refuse(plain, key, out, error)) return code;
    out = run(EVP_aes_128_ecb(), Direction::Encrypt, key, plain, true);
    return 0;
}

int decrypt4aes(const std::string& encrypted, const std::string& key, std::string& out, std::string& error) {
    if (const int code = refuse(encrypted, key, out, error)) return code;
    out = run(EVP_aes_128_ecb(), Direction::Decrypt, key, encrypted, true);
    if (!out.empty()) return 0;
    error = "not encrypted with this key!!";
    return -3;
}

}  // namespace Common
