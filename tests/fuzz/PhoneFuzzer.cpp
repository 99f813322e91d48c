// Nothing that a phone sends stops the client, and it doesn't matter how it is split. The first byte says how.

#include <glog/logging.h>

#include <cstdlib>

#include "input/phone/HelperProtocol.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  FLAGS_minloglevel = google::GLOG_FATAL;
  if (size == 0) return 0;
  const size_t step = data[0] + 1;
  const std::string stream(data + 1, data + size);
  HelperFrames frames;
  std::vector<std::string> texts;
  for (size_t at = 0; at < stream.size(); at += step)
    for (std::string& text : frames.parse(stream.substr(at, step))) texts.push_back(std::move(text));
  if (texts != HelperFrames().parse(stream)) std::abort();
  for (const std::string& text : texts) readHelperMessage(text);
  return 0;
}
