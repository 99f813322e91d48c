#include "core/Logging.h"

#include <unistd.h>

#include <memory>

#include "streaming/Library.h"

namespace {
std::unique_ptr<Logging> instance;
}

Logging* Logging::getInstance() {
  if (!instance) instance.reset(new Logging);
  return instance.get();
}

Logging::Logging() {
  DiriziDara::Logging::Instance().Start();
}
Logging::~Logging() {
  DiriziDara::Logging::Instance().Close();
}

void Logging::Init(const std::string& program) {
  FLAGS_colorlogtostderr = isatty(STDERR_FILENO);
  FLAGS_stderrthreshold = google::GLOG_INFO;
  // The library keeps the pointer.
  static std::string name;
  name = program;
  google::InitGoogleLogging(name.c_str());
  // Files would pile up, three for each start.
  for (int level = google::GLOG_INFO; level < google::NUM_SEVERITIES; ++level) google::SetLogDestination(level, "");
  google::AddLogSink(DiriziDara::Logging::GetGlobalHandle());
  Close();
}

void Logging::Start() {
  FLAGS_minloglevel = google::GLOG_INFO;
  DiriziDara::Logging::Instance().Start();
}

void Logging::Close() {
  FLAGS_minloglevel = google::GLOG_WARNING;
  DiriziDara::Logging::Instance().Close();
}

void Logging::Destroy() {
  google::RemoveLogSink(DiriziDara::Logging::GetGlobalHandle());
  google::ShutdownGoogleLogging();
  instance.reset();
}
