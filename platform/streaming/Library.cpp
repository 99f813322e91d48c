/*
 * Holds what the library shares across the process: the service, the log and the names of
 * decoders. Log lines arrive from glog at a single LogOutput, which passes them to the function
 * the client has set; the Logging methods only change that object, under its mutex.
 */
#include "streaming/Library.h"

#include <glog/logging.h>

#include <mutex>

#include "streaming/Service.h"

namespace DiriziDara {

void Init() {}

void Fini() {
  // A Connection that has started holds a reference of its own, so its service outlives this call.
  SetService(nullptr);
}

const char* DiriziDaraVersion() {
  return "DiriziDara 1.0";
}

std::vector<std::string> _AvcList;

namespace {

class LogOutput : public google::LogSink {
 public:
  void send(google::LogSeverity severity, const char*, const char* file, int line, const google::LogMessageTime& time,
            const char* message, size_t length) override {
    // Held while the output runs, so the output must neither log nor call Logging, or it would
    // wait for itself. In return, the old output is no longer running once SetOutput() is back.
    std::lock_guard lock(mutex);
    // While closed, warnings and errors still get through.
    if (output && (open || severity >= google::GLOG_WARNING))
      output(ToString(severity, file, line, time, message, length));
  }

  std::mutex mutex;
  std::function<void(const std::string&)> output;
  bool open = false;
};

// Never destroyed: threads may still log while the process ends.
LogOutput& logOutput() {
  static auto* instance = new LogOutput;
  return *instance;
}

}  // namespace

Logging& Logging::Instance() {
  static Logging instance;
  return instance;
}

void Logging::Start() {
  std::lock_guard lock(logOutput().mutex);
  logOutput().open = true;
}

void Logging::Close() {
  std::lock_guard lock(logOutput().mutex);
  logOutput().open = false;
}

void Logging::SetOutput(std::function<void(const std::string& line)> output) {
  std::lock_guard lock(logOutput().mutex);
  logOutput().output = std::move(output);
}

google::LogSink* Logging::GetGlobalHandle() {
  // Only lends the sink; the caller must not delete it.
  return &logOutput();
}

GoogleAnalytics& GoogleAnalytics::Instance() {
  static GoogleAnalytics instance;
  return instance;
}

const char* DecodeTypeName(int type) {
  switch (type) {
    case kDecodeNone:
      return "None";
    case kDecodeAdaptive:
      return "Adaptive";
    case kDecodeMediaCodec:
      return "MediaCodec";
    case kDecodeSoftware:
      return "FFMpeg";
    case kDecodeMediaCodecHevc:
      return "MediaCodecHevc";
    case kDecodeMediaCodecAsync:
      return "MediaCodecAsync";
    default:
      // Both ends are excluded: 201 and 299 are a HwDecoder, while 200 and 300 are one only if
      // kDecodeHardware has that value.
      return type == kDecodeHardware || (type > 200 && type < 300) ? "HwDecoder" : "Unknown";
  }
}

}  // namespace DiriziDara
