#include "common/spare/GameDataEncrytion.h"

#include "common/CommonHelper.h"
#include "common/FileOperation.h"
#include "common/Logger.h"
#include "common/MD5.h"
#include "common/spare/Ciphers.h"
#include "engine/Files.h"

namespace Common {

namespace {

std::string digestName(const std::string& key) { return base64_encode(key + ".Verify"); }

std::string settingsDigest() {
    MD5 digest;
    digest.ComputMd5(
        engine::FileUtils::instance().read(engine::UserDefaults::instance().path()).value_or(""));
    return CommonHelper::String2Upper(digest.GetMd5());
}

}  // namespace

void GameDataEncrytion::SaveData(const std::string& name, const std::string& value) {
    auto& settings = engine::UserDefaults::instance();
    const std::string key = base64_encode(name);
    settings.setString(key, base64_encode(value));
    settings.setString(digestName(key), sha1(key + value));
    settings.flush();
    FileOperation::SaveFile(FileOperation::getPathInWRDir("MD5"), settingsDigest());
}

std::optional<std::string> GameDataEncrytion::GetData(const std::string& name) const {
    const auto& settings = engine::UserDefaults::instance();
    const std::string key = base64_encode(name);
    const std::string value = base64_decode(settings.getString(key));
    if (!value.empty() && settings.getString(digestName(key)) == sha1(key + value)) return value;
    Logger::log_warn("GetData can not find data! Name = %s", key.c_str());
    return std::nullopt;
}

bool GameDataEncrytion::IsDataFileValid() const {
    return FileOperation::GetStringFromFile(FileOperation::getPathInWRDir("MD5")) == settingsDigest();
}

}  // namespace Common
