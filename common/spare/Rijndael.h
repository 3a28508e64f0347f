#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

// Rijndael as it was published: AES, and blocks of 24 and 32 bytes beside its 16.
class CRijndael {
  public:
    enum Mode { ECB = 0, CBC = 1, CFB = 2 };

    // Blocks as long as `chain`, which begins the chain of CBC and CFB. std::runtime_error for other lengths
    // than 16, 24 and 32 of either.
    void MakeKey(const std::string& key, const std::string& chain);
    // Whole blocks; std::runtime_error for anything else, and before MakeKey().
    std::string Encrypt(const std::string& plain, Mode mode) const { return run(plain, mode, false); }
    std::string Decrypt(const std::string& encrypted, Mode mode) const { return run(encrypted, mode, true); }

    void EncryptBlock(uint8_t* block) const;
    void DecryptBlock(uint8_t* block) const;

  private:
    void check(const std::string& data) const;
    std::string run(const std::string& data, Mode mode, bool decrypts) const;
    std::string chain_;
    std::vector<std::array<uint8_t, 32>> rounds_;  // keys
};
