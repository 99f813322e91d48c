#include <gtest/gtest.h>
#include <unistd.h>

#include "core/Base.h"

// All tests share one folder of the client's own files, and one of resources that some of them fill.
class ClientFolder : public testing::Environment {
 public:
  void SetUp() override {
    files::createFolder(folder_ + "res/");
    files::setWritablePath(folder_);
    files::addSearchPath(folder_ + "res/");
    runPosted();
  }
  void TearDown() override { files::remove(folder_); }

 private:
  const std::string folder_ = "/tmp/norva_core_" + std::to_string(getpid()) + "/";
};

static auto* const folder = testing::AddGlobalTestEnvironment(new ClientFolder);
