/*
 * Computes an MD5 digest with OpenSSL, in one call or piece by piece, and keeps it as text until
 * the next one is finished.
 */
#include "common/MD5.h"

#include <openssl/evp.h>

#include <algorithm>

#include "common/CommonHelper.h"

void MD5::ComputMd5(std::string_view bytes) {
    init();
    UpdateMd5(bytes);
    Finalize();
}

void MD5::init() {
    running_.reset(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    EVP_DigestInit_ex(running_.get(), EVP_md5(), nullptr);
}

void MD5::UpdateMd5(std::string_view bytes) {
    // Finalize drops the context, so a piece that comes without init starts a new digest.
    if (!running_) init();
    EVP_DigestUpdate(running_.get(), bytes.data(), bytes.size());
}

void MD5::Finalize() {
    // With nothing begun, the earlier digest stays.
    if (!running_) return;
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_DigestFinal_ex(running_.get(), digest, &length);
    running_.reset();
    digest_ = Common::CommonHelper::String2Hex({reinterpret_cast<const char*>(digest), length});
    std::transform(digest_.begin(), digest_.end(), digest_.begin(),
                   [](unsigned char c) { return std::tolower(c); });
}
