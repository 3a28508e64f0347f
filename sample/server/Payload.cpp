/*
 * Turns a params object into bytes inside a wrapper object, and back. "isc" records whether the
 * bytes were gzipped, and unwrap() relies on it alone to choose its way.
 */
#include "practice_server/Payload.h"

#include <zlib.h>

namespace practice {

using Sfs2X::Entities::Data::BadData;
using Sfs2X::Entities::Data::ByteArray;

namespace {
constexpr size_t kPlainUpTo = 64;
// zlib's largest window, 15, plus 16, which selects the gzip format.
constexpr int kGzipWindow = 31;
}  // namespace

ObjectPtr wrap(const SFSObject& params) {
    ByteArray bytes = params.ToBinary();
    const bool compress = bytes.size() > kPlainUpTo;
    if (compress) {
        z_stream stream{};
        deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, kGzipWindow, 8, Z_DEFAULT_STRATEGY);
        // Room for the worst case, so that a single deflate() with Z_FINISH is enough; total_out
        // then gives the real length.
        ByteArray packed(deflateBound(&stream, bytes.size()));
        stream.next_in = bytes.data();
        stream.avail_in = static_cast<uInt>(bytes.size());
        stream.next_out = packed.data();
        stream.avail_out = static_cast<uInt>(packed.size());
        deflate(&stream, Z_FINISH);
        packed.resize(stream.total_out);
        deflateEnd(&stream);
        bytes = std::move(packed);
    }
    return object({{"data", std::move(bytes)}, {"isc", compress}});
}

ObjectPtr unwrap(const SFSObject& wrapper, size_t largest) {
    ByteArray data = wrapper.GetByteArray("data");
    if (data.size() > largest) throw BadData("the payload is too long");
    if (!wrapper.GetBool("isc")) return SFSObject::NewFromBinaryData(data);
    // The buffer is the limit: data that unpacks to more than `largest` fills it before the stream
    // ends, so inflate() returns something other than Z_STREAM_END, as it does for truncated data.
    ByteArray bytes(largest);
    z_stream stream{};
    inflateInit2(&stream, kGzipWindow);
    stream.next_in = data.data();
    stream.avail_in = static_cast<uInt>(data.size());
    stream.next_out = bytes.data();
    stream.avail_out = static_cast<uInt>(bytes.size());
    const int end = inflate(&stream, Z_FINISH);
    bytes.resize(stream.total_out);
    inflateEnd(&stream);
    // Thrown only after inflateEnd(), or zlib's state would leak.
    if (end != Z_STREAM_END) throw BadData("the payload can't be unpacked");
    return SFSObject::NewFromBinaryData(bytes);
}

}  // namespace practice
