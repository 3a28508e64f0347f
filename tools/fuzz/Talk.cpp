/*
 * Plays a client that logs in to a practice server and then sends it what the input holds. The
 * server is made once and serves all inputs of the process, while each input gets its own
 * connection.
 */
#include <algorithm>
#include <cctype>

#include "practice_server/Answers.h"
#include "practice_server/Server.h"

using namespace Sfs2X;
using practice::object;
using practice::text;

namespace {

// Either what comes from the network, or a command, an end of line and the object that goes with it.
void talk(LocalConnection& client, const uint8_t* bytes, size_t count) {
    // For example, "ab", an end of line and three more bytes become the command "ab" with those
    // three bytes as its data. Input that starts with no letter, or has no end of line, is read as
    // raw frames.
    const auto* end = std::find(bytes, bytes + count, '\n');
    if (count > 0 && std::isalpha(*bytes) && end != bytes + count) {
        const auto params = object({{"data", Wire::ByteArray(end + 1, bytes + count)}, {"isc", false}});
        client.received({Wire::Kind::Extension, object({{"cmd", text({bytes, end})}, {"params", params}})});
        return;
    }
    Wire::FrameReader reader;
    reader.add(bytes, count);
    while (const auto frame = reader.next())
        client.received(*frame);
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t count) {
    // Seed and clock are constants, so neither depends on when an input is run.
    static practice::Server server({.seed = 1, .now = [] { return int64_t{1'800'000'000'000'000}; }});
    const auto client = server.accept([](const Wire::Frame&) {}, [] {});
    client->received({Wire::Kind::Login, object({{"user", text("me")}, {"zone", text("slots")}})});
    // BadData is an expected answer to malformed bytes and ends only this input; other exceptions
    // get through and count as failures.
    try {
        talk(*client, bytes, count);
    } catch (const Wire::BadData&) {
    }
    return 0;
}
