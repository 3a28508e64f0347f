/*
 * Stores each value in the user settings in base 64, beside a SHA-1 digest of encoded name and
 * value, and keeps an MD5 digest of the whole settings file in a file of its own. SaveData renews
 * both digests; GetData checks the first and IsDataFileValid the second.
 */
#include "common/spare/GameDataEncrytion.h"

#include "common/FileOperation.h"
#include "common/Logger.h"
#include "common/MD5.h"
#include "common/spare/Ciphers.h"
#include "common/spare/Conversions.h"
#include "engine/Files.h"

namespace Common {

namespace {

// Takes the name already encoded, as SaveData and GetData both pass it.
std::string digestName(const std::string& key) { return base64_encode(key + ".Verify"); }

std::string settingsDigest() {
    MD5 digest;
    digest.ComputMd5(
        engine::FileUtils::instance().read(engine::UserDefaults::instance().path()).value_or(""));
    return String2Upper(digest.GetMd5());
}

}  // namespace

void GameDataEncrytion::SaveData(const std::string& name, const std::string& value) {
    auto& settings = engine::UserDefaults::instance();
    const std::string key = base64_encode(name);
    settings.setString(key, base64_encode(value));
    settings.setString(digestName(key), sha1(key + value));
    // The settings must be on disk before SaveMD5, which reads the file itself and not the values
    // in memory.
    settings.flush();
    SaveMD5();
}

bool GameDataEncrytion::SaveMD5() const {
    const bool isSaved =
        engine::FileUtils::instance().write(FileOperation::getPathInWRDir("MD5"), settingsDigest());
    if (!isSaved) Logger::log_error("Can not write MD5 data to file!");
    return isSaved;
}

std::optional<std::string> GameDataEncrytion::GetData(const std::string& name) const {
    const auto& settings = engine::UserDefaults::instance();
    const std::string key = base64_encode(name);
    const std::string value = base64_decode(settings.getString(key));
    // An empty value that was saved can't be told from a missing one.
    if (value.empty()) {
        Logger::log_warn("GetData can not find data! Name = %s", key.c_str());
        return std::nullopt;
    }
    // The name is part of the digest, so a value copied under another name doesn't pass.
    if (settings.getString(digestName(key)) != sha1(key + value)) {
        Logger::log_warn("Data verify wrong! Name = %s", key.c_str());
        return std::nullopt;
    }
    Logger::log_info("Data verify right! Name = %s", key.c_str());
    return value;
}

bool GameDataEncrytion::IsDataFileValid() const {
    const std::string digest = FileOperation::GetStringFromFile(FileOperation::getPathInWRDir("MD5"));
    if (digest.empty()) Logger::log_error("Can not open MD5 data file!");
    return digest == settingsDigest();
}

}  // namespace Common
