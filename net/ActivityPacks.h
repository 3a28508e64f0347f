#pragma once

#include "common/Singleton.h"
#include "net/ActivityRecords.h"

// Fetches the packs of promotions; answered by 64 or 65 with the activity as the extra payload.
class ActivityAssetsDLMgr : public Common::ISingleton<ActivityAssetsDLMgr> {
  public:
    void startDownload(const ST_ActivityInfo& activity);
    // Whether the edition that is here is the current one.
    static bool isHere(const ST_ActivityInfo& activity);
};
