/*
 * Turns messages into frames and a stream of bytes back into messages. A frame is a header of
 * length, version and kind, followed by the object's bytes. A reader is fed through add and then
 * emptied by calling next until it returns nothing.
 */
#include "server_client/Wire.h"

namespace Sfs2X::Wire {

namespace {
constexpr uint8_t kVersion = 1;
}

ByteArray encode(Kind kind, const SFSObject& content) {
    const ByteArray body = content.ToBinary();
    const auto length = static_cast<uint32_t>(body.size());
    // Highest byte first: a body of 300 bytes gives 0, 0, 1, 44.
    ByteArray frame = {static_cast<uint8_t>(length >> 24),
                       static_cast<uint8_t>(length >> 16),
                       static_cast<uint8_t>(length >> 8),
                       static_cast<uint8_t>(length),
                       kVersion,
                       static_cast<uint8_t>(kind)};
    frame.insert(frame.end(), body.begin(), body.end());
    return frame;
}

void FrameReader::add(const uint8_t* bytes, size_t count) {
    // Frames already read are dropped here in one go, so next only has to move start_.
    buffer_.erase(buffer_.begin(), buffer_.begin() + static_cast<ptrdiff_t>(start_));
    start_ = 0;
    buffer_.insert(buffer_.end(), bytes, bytes + count);
}

std::optional<Frame> FrameReader::next() {
    const size_t available = buffer_.size() - start_;
    if (available < kHeaderSize) return std::nullopt;
    const uint8_t* header = buffer_.data() + start_;
    const size_t length = static_cast<size_t>(header[0]) << 24 | header[1] << 16 | header[2] << 8 | header[3];
    // The header is judged before the body is complete, so a false length cannot make the reader
    // wait for it.
    if (length > kLargestFrame) throw BadData("frame too large");
    if (header[4] != kVersion) throw BadData("unknown version");
    if (header[5] < 1 || header[5] > 5) throw BadData("unknown kind of frame");
    if (available < kHeaderSize + length) return std::nullopt;

    const ByteArray body(header + kHeaderSize, header + kHeaderSize + length);
    const Frame frame{static_cast<Kind>(header[5]), SFSObject::NewFromBinaryData(body)};
    start_ += kHeaderSize + length;
    return frame;
}

}  // namespace Sfs2X::Wire
