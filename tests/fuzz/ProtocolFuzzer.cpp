// Feeds replies to the web protocol for as long as it is left running:
//
//   cmake --preset fuzz && cmake --build --preset fuzz && build/fuzz/tests/protocol_fuzzer
#include <glog/logging.h>

#include <cstdint>
#include <cstdlib>

#include "net/http/Secrets.h"
#include "protocol/WebProtocol2.h"
#include "protocol/WebProtocol6.h"

extern "C" int LLVMFuzzerInitialize(int*, char***) {
  FLAGS_minloglevel = google::GLOG_FATAL;
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  const std::string text(reinterpret_cast<const char*>(data), size);
  maskSecrets(text);

  // What was read reads the same again after it was written.
  const auto check = [&](auto reply) {
    if (!reply.from_json(text)) return;
    const std::string written = reply.to_json(ptc::Unset::LeaveOut);
    if (!reply.from_json(written) || reply.to_json(ptc::Unset::LeaveOut) != written) std::abort();
  };
  check(ptc::get_gamelist::response());
  check(ptc::homepage_content::response());
  check(ptc::GetUserInfo::response());
  return 0;
}
