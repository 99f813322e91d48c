/*
 * Tests reading files, removing the oldest and choosing the default folder, on the real file
 * system of Linux. Folders carry the process ID in their names, so that runs side by side do not
 * share them, and are removed at the end.
 */
#include "storage/Files.h"

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>

#include "storage/OldFiles.h"

using namespace engine;

TEST(FilesTest, AFileThatCannotBeReadToItsEndIsNone) {
  EXPECT_FALSE(files::read("/proc/self/mem")) << "its first page can't be read";
  // A reader that trusted the reported size would return nothing, so it must read until the end.
  // The text is the name of the test program itself.
  EXPECT_EQ(files::read("/proc/self/comm"), "engine_tests\n") << "tells no size";
}

TEST(FilesTest, TheLongestUnusedGoFirst) {
  const std::string folder = testing::TempDir() + "old" + std::to_string(getpid());
  files::createFolder(folder);
  for (const auto& [name, age] : {std::pair("a", 9), {"b", 8}, {"c", 7}, {"d", 6}}) {
    files::write(folder + "/" + name, "");
    const auto now = std::filesystem::file_time_type::clock::now();
    std::filesystem::last_write_time(folder + "/" + name, now - std::chrono::days(age));
  }
  // "a" was the oldest at 9 days and becomes the newest. To keep two files, "b" and "c" have to
  // go.
  files::touch(folder + "/a");
  EXPECT_EQ(files::removeOldest(folder, 2).size(), 2u);
  EXPECT_EQ(files::list(folder), (std::vector<std::string>{"a", "d"}));
  files::remove(folder);
}

TEST(FilesTest, TheDefaultFolderIsTheUsersOwn) {
  const std::string before = files::writablePath(), home = testing::TempDir() + "home" + std::to_string(getpid());
  const std::string oldHome = std::getenv("HOME") ? std::getenv("HOME") : "";
  setenv("HOME", home.c_str(), 1);
  // A relative XDG_DATA_HOME is passed over in favour of .local/share under HOME; an absolute one
  // is used.
  const std::pair<std::string, std::string> cases[] = {
      {"", home + "/.local/share/norva/"}, {"relative", home + "/.local/share/norva/"}, {home, home + "/norva/"}};
  for (const auto& [data, expected] : cases) {
    setenv("XDG_DATA_HOME", data.c_str(), 1);
    files::setWritablePath("");
    EXPECT_EQ(files::writablePath(), expected);
    struct stat status {};
    ASSERT_EQ(::stat(expected.c_str(), &status), 0);
    // The mask leaves only the permission bits, and 0700 admits the owner alone.
    EXPECT_EQ(status.st_mode & 0777, 0700u) << "it holds a phone number";
  }
  unsetenv("XDG_DATA_HOME");
  setenv("HOME", oldHome.c_str(), 1);
  files::setWritablePath(before);
  files::remove(home);
}
