#pragma once

#include "core/Base.h"

/// Where the process's log lines go: the error stream and the streaming library's own log.
class Logging {
 public:
  static Logging* getInstance();
  /// Sets logging up under this name, for warnings and errors alone.
  void Init(const std::string& program);
  void Start();  ///< all lines from now on
  void Close();  ///< warnings and errors alone
  static void Destroy();
  ~Logging();

 private:
  Logging();
};
