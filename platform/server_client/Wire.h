#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <optional>

#include "server_client/Data.h"

// How client and server cut their talk into frames; WIRE.md describes it. Both sides use this.
namespace Sfs2X::Wire {

using Entities::Data::BadData;
using Entities::Data::ByteArray;
using Entities::Data::SFSObject;

constexpr uint16_t kDefaultPort = 9933;
constexpr size_t kHeaderSize = 6;
constexpr size_t kLargestFrame = 4 * 1024 * 1024;

enum class Kind : uint8_t {
    Login = 1,         // {user, password, zone, params}
    Extension = 2,     // {cmd, params}, both ways
    Ping = 3,          // {time}, sent back as it came
    LoginDone = 4,     // {zone}
    LoginRefused = 5,  // {reason}
};

struct Frame {
    Kind kind;
    std::shared_ptr<SFSObject> content;
};

ByteArray encode(Kind kind, const SFSObject& content);

// Puts arriving bytes together again. Throws BadData on anything that is no frame.
class FrameReader {
  public:
    void add(const uint8_t* bytes, size_t count);
    std::optional<Frame> next();
    bool isWithinFrame() const { return start_ < buffer_.size(); }

  private:
    ByteArray buffer_;
    size_t start_ = 0;
};

}  // namespace Sfs2X::Wire
