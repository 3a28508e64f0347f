#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "common/Singleton.h"

namespace Common {

std::string base64_encode(std::string_view bytes);
std::string base64_decode(std::string_view text);  // up to the first sign that doesn't belong there
std::string sha1(std::string_view bytes);          // 20 bytes

enum class EncrypAlgorithmType { None = 0, DES = 1, AES = 2 };

// Texts encrypted with a key that the caller supplies: AES with a key of 16 or 32 bytes, or the old DES with
// one of 8. An encrypted text begins with its plain length in ten signs and ends with the byte 255.
class EncrypHandler : public ISingleton<EncrypHandler> {
  public:
    void SetAlgorithm(EncrypAlgorithmType type) { type_ = type; }
    void SetKey(std::string key) { key_ = std::move(key); }
    // Empty without an algorithm, with a key of another length, and for a damaged text.
    std::string EncryptionString(const std::string& text) const;
    std::string DecryptionString(const std::string& text) const;

  private:
    EncrypAlgorithmType type_ = EncrypAlgorithmType::None;
    std::string key_;
};

// AES with the first 16 bytes of a key, without a header. 0, or a negative code and what is wrong.
int encrypt4aes(const std::string& plain, const std::string& key, std::string& out, std::string& error);
int decrypt4aes(const std::string& encrypted, const std::string& key, std::string& out, std::string& error);

}  // namespace Common
