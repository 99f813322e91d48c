#include <gtest/gtest.h>

#include <iostream>
#include <sstream>

namespace {

/// Repeats the failures at the end of a program: a long log is often kept without its middle.
class Recap : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo& test) override {
    test_ = std::string(test.test_suite_name()) + "." + test.name();
  }
  void OnTestPartResult(const testing::TestPartResult& result) override {
    if (!result.failed()) return;
    failures_ << test_ << "\n"
              << result.file_name() << ":" << result.line_number() << "\n"
              << result.message() << "\n\n";
  }
  void OnTestProgramEnd(const testing::UnitTest& tests) override {
    if (tests.Failed()) std::cout << "\nOnce more, what failed:\n" << failures_.str() << std::flush;
  }

  std::string test_;
  std::ostringstream failures_;
};

[[maybe_unused]] const bool appended = [] {
  testing::UnitTest::GetInstance()->listeners().Append(new Recap);
  return true;
}();

}  // namespace
