// What the code names is supplied with the client.

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

#include "core/Base.h"
#include "core/text/NorvaLanguage.h"
#include "testing/Driver.h"

using testing::IsEmpty;

namespace {

/// The first group of each match.
std::set<std::string> findAll(const std::regex& regex, const std::string& text) {
  std::set<std::string> names;
  for (std::sregex_iterator match(text.begin(), text.end(), regex), end; match != end; ++match)
    names.insert((*match)[1]);
  return names;
}

/// In the client's sources, comments left out.
std::set<std::string> namesInCode(const std::string& pattern) {
  std::set<std::string> names;
  const std::regex regex(pattern);
  for (const auto& entry : std::filesystem::recursive_directory_iterator(NORVA_SOURCE_DIR "/Classes")) {
    const auto ending = entry.path().extension();
    if (ending != ".cpp" && ending != ".h") continue;
    std::ifstream file(entry.path());
    for (std::string line; std::getline(file, line);) {
      if (line.find('"') == std::string::npos || line.find_first_not_of(' ') == line.find("//")) continue;
      names.merge(findAll(regex, line));
    }
  }
  return names;
}

class ResourcesTest : public testing::Test {
 protected:
  ResourcesTest() {
    NorvaLanguage::getInstance()->setLanguage("zh-CN");
    SpriteFrameCache::getInstance().addSheet("image/texturepacker.plist");
  }
  ~ResourcesTest() override { NorvaLanguage::Destroy(); }

  static bool isThere(const std::string& name) {
    const bool inSheet = name.ends_with(".png") && name.find('/') == std::string::npos;
    return inSheet ? SpriteFrameCache::getInstance().find(name) != nullptr : files::exists(name);
  }

  Driver driver;
};

TEST_F(ResourcesTest, EveryTextIsThere) {
  // Keys of tables that are looked up elsewhere are told by their endings.
  std::set<std::string> keys = namesInCode(R"re(\btr\("(\w+)"\))re");
  keys.merge(namesInCode(R"re("([a-z0-9]+(?:_[a-z0-9]+)*_(?:lab|tips|hint))")re"));
  std::vector<std::string> missing;
  for (const std::string& key : keys)
    if (tr(key) == key && array_tr(key).empty()) missing.push_back(key);
  for (const std::string& key : namesInCode(R"re(\barray_tr\("(\w+)"\))re"))
    if (array_tr(key).empty()) missing.push_back(key);
  EXPECT_THAT(missing, IsEmpty()) << "add them to Resource/res/strings/zh-CN/strings.xml";
}

TEST_F(ResourcesTest, EveryPictureSceneAndSoundIsThere) {
  std::vector<std::string> missing;
  for (const std::string& name : namesInCode(R"re("([\w/-]*\w\.(?:png|jpg|webp|csb|mp3|plist))")re"))
    if (!isThere(name)) missing.push_back(name);
  const auto layout = files::read("vgc/vgc-default.json");
  ASSERT_TRUE(layout);
  for (const std::string& name : findAll(std::regex(R"re("(\w+\.png)")re"), *layout))
    if (!isThere("vgc/" + name)) missing.push_back("vgc/" + name);
  EXPECT_THAT(missing, IsEmpty()) << "add them to Resource/pictures/pictures.txt";
}

}  // namespace
