/*
 * Writes bytes as base 64 text and back, takes SHA-1 digests, and encrypts with AES or DES.
 * EncrypAlgorithm frames a text as length field, encrypted blocks and end byte, and leaves the
 * blocks to run, which AES and DES supply; EncrypHandler passes its calls to whichever of them was
 * chosen. InnerDES, encrypt4aes and decrypt4aes work without that frame. The layouts differ, so a
 * text must be decrypted by the counterpart of what encrypted it, with the same key.
 */
#include "common/spare/Ciphers.h"

#include <openssl/evp.h>

#include <algorithm>
#include <stdexcept>

#include "common/CommonHelper.h"
#include "common/spare/Conversions.h"
#include "common/spare/Rijndael.h"

namespace Common {

namespace {

// A sign's place in this row is its value of six bits, so the order must stay.
constexpr std::string_view kAlphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr size_t kLengthField = 10;
constexpr char kEnd = '\xff';
constexpr int kBlock = 16, kDesBlock = 8;

const unsigned char* bytesOf(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

// AES in blocks by themselves, with the first bytes of the key.
CRijndael simpleAes(const std::string& key) {
    CRijndael cipher;
    // A key of 32 bytes gets past refuse, but works here just like its first 16 bytes alone.
    cipher.MakeKey(key.substr(0, kBlock), std::string(kBlock, '\0'));
    return cipher;
}

// Checks the arguments as both directions do.
int refuse(const std::string& text, const std::string& key, std::string& out, std::string& error) {
    // This comes before the checks, so out must not be the same string as text: the input would be
    // emptied and the answer would be -1.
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
    // Each three bytes, or what is left of them, take four signs: 4 bytes give (4 + 2) / 3 * 4 =
    // 8. EVP_EncodeBlock also writes a closing zero, which falls on the string's own terminator.
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytesOf(bytes),
                    static_cast<int>(bytes.size()));
    return text;
}

std::string base64_decode(std::string_view text) {
    std::string bytes;
    unsigned bits = 0;
    int count = 0;
    // Six bits come in with each sign, and a byte goes out once eight are there. "QQ==" brings 16
    // twice: 16 << 6 | 16 is 1040, twelve bits, and 1040 >> 4 is 65, an "A". The "=" then ends the
    // loop, and the four bits left over are dropped.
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

std::string EncrypAlgorithm::EncryptionString(const std::string& text) const {
    const auto length = static_cast<int>(text.size());
    std::string filled = text;
    // 5 bytes are filled up to 16, and 17 up to 32. Only the length field can tell these zeros
    // from zeros of the text itself.
    filled.resize(static_cast<size_t>(std::max(kBlock, GenBufferSize(length, kBlock))), '\0');
    std::string field = std::to_string(length);
    // A length of 5 becomes "5.00000000": the point ends the number, and the zeros behind it only
    // fill the ten signs.
    if (field.size() < kLengthField) field += '.';
    field.resize(std::max(field.size(), kLengthField), '0');
    const std::string encrypted = run(filled, false);
    return encrypted.empty() ? encrypted : field + encrypted + kEnd;
}

std::string EncrypAlgorithm::DecryptionString(const std::string& text) const {
    if (text.size() < kLengthField + kBlock) return {};
    const auto length =
        static_cast<size_t>(std::max(0, CommonHelper::String2Int(text.substr(0, text.find('.')))));
    // The division drops the end byte: a text of 27 bytes has 17 after the field, and 17 / 16 * 16
    // leaves 16.
    const size_t blocks = (text.size() - kLengthField) / kBlock * kBlock;
    const std::string plain = run(text.substr(kLengthField, blocks), true);
    return length > plain.size() ? "" : plain.substr(0, length);
}

std::string AES::run(const std::string& blocks, bool decrypts) const {
    // A key of 24 bytes leaves 8 over and throws, though encrypt4aes takes one.
    if (GetKey().size() % kBlock != 0) throw std::runtime_error("Key length error!");
    CRijndael cipher;
    cipher.MakeKey(GetKey(), std::string(kBlock, '\0'));
    return decrypts ? cipher.Decrypt(blocks, CRijndael::CBC) : cipher.Encrypt(blocks, CRijndael::CBC);
}

std::string DES::run(const std::string& blocks, bool decrypts) const {
    std::string result;
    // A key shorter than 8 bytes is refused by CDesEnter. The empty result then makes
    // EncryptionString return an empty text too, without field and end byte.
    return InnerDES::CDesEnter(blocks, result, GetKey(), decrypts) ? result : "";
}

void EncrypHandler::SetAlgorithm(EncrypAlgorithmType type) {
    // The key belongs to the old object and goes with it, so SetKey has to follow each
    // SetAlgorithm. Without an algorithm SetKey does nothing.
    algorithm_.reset();
    if (type == EncrypAlgorithmType::DES) algorithm_ = std::make_unique<DES>();
    if (type == EncrypAlgorithmType::AES) algorithm_ = std::make_unique<AES>();
}

void EncrypHandler::SetKey(const std::string& key) {
    if (algorithm_) algorithm_->SetKey(key);
}

std::string EncrypHandler::EncryptionString(const std::string& text) const {
    return algorithm_ ? algorithm_->EncryptionString(text) : "";
}

std::string EncrypHandler::DecryptionString(const std::string& text) const {
    return algorithm_ ? algorithm_->DecryptionString(text) : "";
}

bool InnerDES::CDesEnter(const std::string& in, std::string& out, const std::string& key, bool decrypts) {
    // A refusal here leaves out as it was; a failure further down empties it.
    if (in.empty() || key.size() < kDesBlock || (decrypts && in.size() % kDesBlock != 0)) return false;
    std::string blocks = in;
    // 9 bytes become (9 + 7) / 8 * 8 = 16. The added zeros stay in the text after decryption, as
    // no length is kept.
    blocks.resize((in.size() + kDesBlock - 1) / kDesBlock * kDesBlock, '\0');
    // Triple DES with three equal keys is DES.
    const std::string single = key.substr(0, kDesBlock), triple = single + single + single;
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    // With padding off and whole blocks, the update alone delivers everything, so no final call
    // follows. The size is cut to what was really written afterwards.
    out.assign(blocks.size() + kDesBlock, '\0');
    int length = 0;
    const bool done = EVP_CipherInit_ex(context.get(), EVP_des_ede3_ecb(), nullptr, bytesOf(triple), nullptr,
                                        !decrypts) == 1 &&
                      EVP_CIPHER_CTX_set_padding(context.get(), 0) == 1 &&
                      EVP_CipherUpdate(context.get(), reinterpret_cast<unsigned char*>(out.data()), &length,
                                       bytesOf(blocks), static_cast<int>(blocks.size())) == 1;
    out.resize(done ? static_cast<size_t>(length) : 0);
    return done;
}

bool InnerDES::CDesMac(const std::string& data, std::string& mac, const std::string& key) {
    if (data.size() < 2 * kDesBlock || data.size() % kDesBlock != 0) return false;
    mac.assign(kDesBlock, '\0');
    // Each block is mixed with the encrypted one before it, the first with zeros. So the last
    // result, which is the check value, depends on all blocks and their order.
    for (size_t at = 0; at < data.size(); at += kDesBlock) {
        std::string block = data.substr(at, kDesBlock);
        for (size_t i = 0; i < kDesBlock; ++i)
            block[i] = static_cast<char>(block[i] ^ mac[i]);
        if (!CDesEnter(block, mac, key, false)) return false;
    }
    return true;
}

int encrypt4aes(const std::string& plain, const std::string& key, std::string& out, std::string& error) {
    if (const int code = refuse(plain, key, out, error)) return code;
    // The fill is 1 to 16 bytes, each holding their number: 5 bytes get eleven times 11, and 16
    // bytes get a whole block more. There is always a last byte from which decrypt4aes can read
    // how much to cut.
    const size_t fill = kBlock - plain.size() % kBlock;
    out = simpleAes(key).Encrypt(plain + std::string(fill, static_cast<char>(fill)), CRijndael::ECB);
    return 0;
}

int decrypt4aes(const std::string& encrypted, const std::string& key, std::string& out, std::string& error) {
    if (const int code = refuse(encrypted, key, out, error)) return code;
    // Any other size leaves out empty, so fill is 0 and the answer is -3.
    if (encrypted.size() % kBlock == 0) out = simpleAes(key).Decrypt(encrypted, CRijndael::ECB);
    const size_t fill = out.empty() ? 0 : static_cast<unsigned char>(out.back());
    // Only the last byte is looked at. After -3 out may still hold decrypted bytes, so callers
    // must go by the code.
    if (fill >= 1 && fill <= kBlock) {
        out.resize(out.size() - fill);
        return 0;
    }
    error = "not encrypted with this key!!";
    return -3;
}

}  // namespace Common
