#pragma once

#include "practice_server/Answers.h"

namespace practice {

// The wrapper around extension payloads: {"data", "isc"}, gzip above 64 bytes. Unwrapping throws on damaged
// data, and on more bytes than `largest`.
ObjectPtr wrap(const SFSObject& params);
ObjectPtr unwrap(const SFSObject& wrapper, size_t largest = 1024 * 1024);

}  // namespace practice
