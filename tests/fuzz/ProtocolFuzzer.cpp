// Feeds replies to the web protocol for as long as it is left running:
//
//   cmake --preset fuzz && cmake --build --preset fuzz && build/fuzz/tests/protocol_fuzzer
//
// An input is two bytes that choose the record, then its text. The run starts from an example of every record, and
// keeps what it finds beside them.
#include <glog/logging.h>
#include <json/json.h>

#include <cstdint>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "net/http/Secrets.h"
#include "protocol/AllProtocols.h"
#include "protocol/Json.h"

namespace {

/// What was read reads the same again after it was written.
template <class R>
void check(const std::string& text) {
  R record;
  if (!record.from_json(text)) return;
  const std::string written = record.to_json(ptc::Unset::LeaveOut);
  if (!record.from_json(written) || record.to_json(ptc::Unset::LeaveOut) != written) std::abort();
}

const std::pair<const char*, void (*)(const std::string&)> records[] = {
#define RECORD(R) {#R, &check<ptc::R>},
#include "protocol/AllRecords.inc"
};

void writeSeeds(const std::filesystem::path& folder) {
  Json::Value examples;
  std::ifstream(NORVA_PROTOCOL_EXAMPLES) >> examples;
  std::filesystem::create_directories(folder);
  for (size_t index = 0; index < std::size(records); ++index) {
    const char* name = records[index].first;
    std::ofstream(folder / name, std::ios::binary) << char(index >> 8) << char(index) << ptc::writeJson(examples[name]);
  }
}

}  // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
  FLAGS_minloglevel = google::GLOG_FATAL;
  static std::vector<char*> all(*arguments, *arguments + *count);
  // Somebody who names files or folders wants only those.
  if (std::any_of(all.begin() + 1, all.end(), [](const char* argument) { return argument[0] != '-'; })) return 0;
  static char corpus[] = NORVA_CORPUS;
  writeSeeds(corpus);
  all.push_back(corpus);
  *arguments = all.data();
  ++*count;
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  if (size < 2) return 0;
  const std::string text(reinterpret_cast<const char*>(data) + 2, size - 2);
  maskSecrets(text);
  records[size_t(data[0] << 8 | data[1]) % std::size(records)].second(text);
  return 0;
}
