#pragma once

#include <memory>

#include "server_client/Data.h"

// The wrapper around every payload but the login's: {"data": bytes, "isc": compressed or not}.
class GZipHelper {
  public:
    using Object = std::shared_ptr<Sfs2X::Entities::Data::SFSObject>;

    static Object setGzipDes(const Object& params);
    // Throws BadData when the wrapper holds no object, or one that swells beyond a hundred times its size.
    static Object getDesGzip(const Object& wrapper);
};
