#include "common/MD5.h"

#include <openssl/evp.h>

#include <algorithm>

#include "common/CommonHelper.h"

void MD5::ComputMd5(std::string_view bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &length, EVP_md5(), nullptr);
    digest_ = Common::CommonHelper::String2Hex({reinterpret_cast<const char*>(digest), length});
    std::transform(digest_.begin(), digest_.end(), digest_.begin(),
                   [](unsigned char c) { return std::tolower(c); });
}
