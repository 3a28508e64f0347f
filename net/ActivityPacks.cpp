/*
 * Hands a promotion's pack to the downloader and remembers which edition was unpacked. The setting
 * under activityname joins the two methods: startDownload has the edition written there, and
 * isHere compares it.
 */
#include "net/ActivityPacks.h"

#include <memory>

#include "common/AssetsDLMgr.h"
#include "engine/Files.h"

using namespace Common;

void ActivityAssetsDLMgr::startDownload(const ST_ActivityInfo& activity) {
    // A copy, shared by the download and its callback, because the caller's activity may be gone
    // before the pack has arrived.
    const auto record = std::make_shared<ST_ActivityInfo>(activity);
    PackDownloader::getInstance().start({.id = activity.activityname,
                                         .url = activity.activitypicture,
                                         .folder = "assets/Activity/",
                                         .md5 = "",
                                         .record = record,
                                         .readyMessage = LOCAL_LOBBY_FINISH_DOWNLOAD_ACTIVITY_ASSETS,
                                         .readyDelay = 1,
                                         .failedMessage = LOCAL_LOBBY_ERROR_DOWNLOAD_ACTIVITY_ASSETS,
                                         .keepsOld = true,
                                         .unpacked = [record] {
                                             auto& settings = engine::UserDefaults::instance();
                                             // Written only on unpacking, so until then isHere
                                             // doesn't take an older pack for the new edition.
                                             settings.setString(record->activityname, record->editionnum);
                                             settings.flush();
                                         }});
}

bool ActivityAssetsDLMgr::isHere(const ST_ActivityInfo& activity) {
    // Both tests are needed: the folder of edition "3" is still there when "4" is current, and the
    // setting can outlast a deleted folder.
    return engine::FileUtils::instance().folderExists(activity.activity_path) &&
           engine::UserDefaults::instance().getString(activity.activityname) == activity.editionnum;
}
