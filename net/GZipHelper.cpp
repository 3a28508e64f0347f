/*
 * Wraps payloads for the wire and unwraps them, with gzip for the larger ones. setGzipDes turns an
 * object into bytes, packs them if that pays and records the choice in "isc"; getDesGzip follows
 * that flag back to an object. Failures of zlib surface as BadData.
 */
#include "net/GZipHelper.h"

#include <zlib.h>

#include <algorithm>

#include "server_client/Wire.h"

using Sfs2X::Entities::Data::BadData;
using Sfs2X::Entities::Data::ByteArray;
using Sfs2X::Entities::Data::SFSObject;

namespace {

// 64 bytes still go plain and 65 are packed; gzip's own header and trailer would eat up the gain
// on less.
constexpr size_t kPlainUpTo = 64;
constexpr size_t kMostGrowth = 100;
// For zlib this is the largest window, 15, plus 16 to choose the gzip format.
constexpr int kGzipWindow = 31;

ByteArray packed(ByteArray source) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, kGzipWindow, 8, Z_DEFAULT_STRATEGY) !=
        Z_OK) {
        throw BadData("the payload can't be compressed");
    }
    // deflateBound gives room for the worst case, so a single deflate call can finish.
    ByteArray result(deflateBound(&stream, source.size()));
    stream.next_in = source.data();
    stream.avail_in = static_cast<uInt>(source.size());
    stream.next_out = result.data();
    stream.avail_out = static_cast<uInt>(result.size());
    const int end = deflate(&stream, Z_FINISH);
    result.resize(stream.total_out);
    // Runs before the check, so zlib's memory is freed on failure too.
    deflateEnd(&stream);
    if (end != Z_STREAM_END) throw BadData("the payload can't be compressed");
    return result;
}

ByteArray unpacked(ByteArray source) {
    z_stream stream{};
    if (inflateInit2(&stream, kGzipWindow) != Z_OK) throw BadData("the payload can't be unpacked");
    // No more than the server could say without packing it: else one message fills the memory.
    ByteArray result(std::min(source.size() * kMostGrowth, Sfs2X::Wire::kLargestFrame));
    stream.next_in = source.data();
    stream.avail_in = static_cast<uInt>(source.size());
    stream.next_out = result.data();
    stream.avail_out = static_cast<uInt>(result.size());
    const int end = inflate(&stream, Z_FINISH);
    result.resize(stream.total_out);
    inflateEnd(&stream);
    // Output that outgrows the buffer ends here as well: 10 packed bytes may unfold to 1000 at
    // most.
    if (end != Z_STREAM_END) throw BadData("the payload can't be unpacked");
    return result;
}

}  // namespace

GZipHelper::Object GZipHelper::setGzipDes(const Object& params) {
    ByteArray bytes = params->ToBinary();
    const bool compress = bytes.size() > kPlainUpTo;
    auto wrapper = SFSObject::NewInstance();
    // May empty bytes, so compress has to be settled before.
    wrapper->PutByteArray("data", compress ? packed(std::move(bytes)) : std::move(bytes));
    wrapper->PutBool("isc", compress);
    return wrapper;
}

GZipHelper::Object GZipHelper::getDesGzip(const Object& wrapper) {
    const ByteArray data = wrapper->GetByteArray("data");
    return SFSObject::NewFromBinaryData(wrapper->GetBool("isc") ? unpacked(data) : data);
}
