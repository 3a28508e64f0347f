#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "common/Singleton.h"

namespace Common {

std::string base64_encode(std::string_view bytes);
std::string base64_decode(std::string_view text);  // up to the first sign that doesn't belong there
std::string sha1(std::string_view bytes);          // 20 bytes

// Texts encrypted with a key that the caller supplies. An encrypted text begins with its plain length in ten
// signs and ends with the byte 255; a damaged one reads as empty.
class EncrypAlgorithm {
  public:
    virtual ~EncrypAlgorithm() = default;
    void SetKey(std::string key) { key_ = std::move(key); }
    const std::string& GetKey() const { return key_; }
    std::string EncryptionString(const std::string& text) const;
    std::string DecryptionString(const std::string& text) const;

  protected:
    // Whole blocks of 16 bytes.
    virtual std::string run(const std::string& blocks, bool decrypts) const = 0;

  private:
    std::string key_;
};

// With a key of 16 or 32 bytes; std::runtime_error for others.
class AES : public EncrypAlgorithm {
  protected:
    std::string run(const std::string& blocks, bool decrypts) const override;
};

// The old one, with the first 8 bytes of the key. For what was written with it: it protects nothing any more.
class DES : public EncrypAlgorithm {
  protected:
    std::string run(const std::string& blocks, bool decrypts) const override;
};

enum class EncrypAlgorithmType { None = 0, DES = 1, AES = 2 };

// One of them, as a setting says. Empty texts without one.
class EncrypHandler : public ISingleton<EncrypHandler> {
  public:
    void SetAlgorithm(EncrypAlgorithmType type);
    void SetKey(const std::string& key);
    std::string EncryptionString(const std::string& text) const;
    std::string DecryptionString(const std::string& text) const;

  private:
    std::unique_ptr<EncrypAlgorithm> algorithm_;
};

// DES without a header.
class InnerDES {
  public:
    // A last block that isn't full is filled with zeros; only whole blocks can be decrypted.
    static bool CDesEnter(const std::string& in, std::string& out, const std::string& key, bool decrypts);
    // A check value of two blocks or more.
    static bool CDesMac(const std::string& data, std::string& mac, const std::string& key);
};

// AES with the first 16 bytes of a key, without a header. 0, or a negative code and what is wrong.
int encrypt4aes(const std::string& plain, const std::string& key, std::string& out, std::string& error);
int decrypt4aes(const std::string& encrypted, const std::string& key, std::string& out, std::string& error);

}  // namespace Common
