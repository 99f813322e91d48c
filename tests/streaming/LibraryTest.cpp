/*
 * Checks that log lines reach the output while logging is started, and that outside that time only
 * warnings do.
 */
#include "streaming/Library.h"

#include <glog/logging.h>
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

TEST(Logging, WhileClosedTakesOnlyWarnings) {
  std::vector<std::string> lines;
  auto& logging = DiriziDara::Logging::Instance();
  logging.SetOutput([&](const std::string& line) { lines.push_back(line); });
  google::AddLogSink(DiriziDara::Logging::GetGlobalHandle());
  LOG(INFO) << "hidden";
  LOG(WARNING) << "first";
  logging.Start();
  LOG(INFO) << "second";
  logging.Close();
  LOG(INFO) << "hidden";
  // Sink and output are removed because the logging object outlives `lines`, which the output
  // writes to.
  google::RemoveLogSink(DiriziDara::Logging::GetGlobalHandle());
  logging.SetOutput(nullptr);
  EXPECT_THAT(lines, ElementsAre(HasSubstr("first"), HasSubstr("second")));
}
