#pragma once

#include <memory>
#include <string>
#include <string_view>

struct evp_md_ctx_st;

// The digest by which packs are checked: 32 lower-case hexadecimal digits.
class MD5 {
  public:
    void ComputMd5(std::string_view bytes);
    // The same of bytes that come piece by piece.
    void init();
    void UpdateMd5(std::string_view bytes);
    void Finalize();

    const std::string& GetMd5() const { return digest_; }

  private:
    std::shared_ptr<evp_md_ctx_st> running_;
    std::string digest_;
};
