#pragma once

#include <string>
#include <string_view>

// The digest by which packs are checked: 32 lower-case hexadecimal digits.
class MD5 {
  public:
    void ComputMd5(std::string_view bytes);
    const std::string& GetMd5() const { return digest_; }

  private:
    std::string digest_;
};
