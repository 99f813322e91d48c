#pragma once

#include <gtest/gtest.h>

#include "core/Base.h"
#include "core/user/UserProfile.h"
#include "testing/Driver.h"

/// A client without settings and files of its own, and with the resources that the test gives it.
class ClientTest : public testing::Test {
 protected:
  ClientTest() {
    files::clearSearchPaths();
    files::addSearchPath(files::writablePath() + "res");
  }
  ~ClientTest() override { UserProfile::Destroy(); }

  static void addResource(const std::string& name, const std::string& content) {
    const std::string path = files::writablePath() + "res/" + name;
    files::createFolder(path.substr(0, path.rfind('/')));
    files::write(path, content);
  }

  Driver driver;
};
