#pragma once

#include <functional>
#include <string>
#include <vector>

namespace google {
class LogSink;
}

namespace DiriziDara {

/// Before everything else of the library, once.
void Init();
/// After everything else of the library.
void Fini();
const char* DiriziDaraVersion();

/// The H.264 hardware decoders that are known to work, as the service lists them.
extern std::vector<std::string> _AvcList;

/// Takes the process's log lines through a glog sink. While it is closed, only warnings and errors.
class Logging {
 public:
  static Logging& Instance();
  void Start();
  void Close();
  /// Where the lines go, on whatever thread wrote them. Nowhere at first: glog itself writes to the error
  /// stream.
  void SetOutput(std::function<void(const std::string& line)> output);
  /// From any thread.
  static google::LogSink* GetGlobalHandle();
};

class GoogleAnalytics {
 public:
  static GoogleAnalytics& Instance();
  /// May come more than once.
  void Fini() {}
};

}  // namespace DiriziDara
