// What the code names is supplied with the client.

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

#include "app/Subsystems.h"
#include "core/NumberedActions.h"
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

/// A text in quotes in the client's sources.
struct Literal {
  std::string text;
  // Empty outside all parentheses, and "+" for a text that is joined or compared, which is no
  // whole name.
  std::string call;  ///< the function of which it is a whole argument, or a branch of one
  std::string place;
};

// Walks through the source letter by letter instead of parsing it. The stack calls holds the name
// before each open parenthesis, so its top is the function whose arguments are being read.
void addLiterals(const std::filesystem::path& path, std::vector<Literal>& literals) {
  std::ifstream file(path);
  const std::string code(std::istreambuf_iterator<char>(file), {});
  const auto isWord = [](unsigned char letter) { return std::isalnum(letter) || letter == '_'; };
  // The empty name at the bottom is never popped, so back() is valid even with a surplus closing
  // parenthesis.
  std::vector<std::string> calls{""};
  int line = 1;
  for (size_t at = 0; at < code.size(); ++at) {
    if (code[at] == '\n') {
      ++line;
    } else if (code.compare(at, 2, "//") == 0) {
      // Stops just before the line's end, so that the loop's next step meets the line break and
      // counts it.
      at = std::min(code.find('\n', at), code.size()) - 1;
    } else if (code[at] == '(') {
      size_t start = at;
      while (start > 0 && isWord(code[start - 1])) --start;
      // A parenthesis with no name before it belongs to the call around it: in tr(x ? "a" : ("b"))
      // both texts get "tr".
      calls.push_back(start == at ? calls.back() : code.substr(start, at - start));
    } else if (code[at] == ')' && calls.size() > 1) {
      calls.pop_back();
    } else if (code[at] == '"' || (code[at] == '\'' && !isWord(code[at - 1]))) {
      // Letters in single quotes are walked over too, or '"' would open a text. A single quote
      // after a letter or digit, as in 10'000, doesn't come here.
      const size_t start = at++;
      while (at < code.size() && code[at] != code[start] && code[at] != '\n') at += code[at] == '\\' ? 2 : 1;
      // A quote that isn't closed on its line is given up; the loop then steps over the line
      // break, so it is counted here.
      if (at >= code.size() || code[at] == '\n') ++line;
      if (at >= code.size() || code[at] != '"') continue;
      const char before = code[code.find_last_not_of(" \n", start - 1)];
      const char after = code[std::min(code.find_first_not_of(" \n", at + 1), code.size())];
      // In "image/" + name the text is only a piece, so it gets "+" instead of the call.
      const bool whole = before != '+' && code.compare(start - 3, 3, "== ") != 0 && after != '+';
      literals.push_back({code.substr(start + 1, at - start - 1), whole ? calls.back() : "+",
                          path.string() + ":" + std::to_string(line)});
    }
  }
}

const std::vector<Literal>& literalsInCode() {
  // Read once and shared by the tests that need it.
  static const auto literals = [] {
    std::vector<Literal> all;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(NORVA_SOURCE_DIR "/Classes"))
      if (entry.path().extension() == ".cpp" || entry.path().extension() == ".h") addLiterals(entry.path(), all);
    return all;
  }();
  return literals;
}

class ResourcesTest : public testing::Test {
 protected:
  ResourcesTest() {
    NorvaLanguage::getInstance()->setLanguage("zh-CN");
    SpriteFrameCache::getInstance().addSheet("image/texturepacker.plist");
  }
  ~ResourcesTest() override { NorvaLanguage::Destroy(); }

  static bool isThere(const std::string& name) {
    // A bare a.png or a.jpg is looked for in the sprite sheet, while a name with a folder or
    // another ending must be a file.
    const bool inSheet = (name.ends_with(".png") || name.ends_with(".jpg")) && name.find('/') == std::string::npos;
    return inSheet ? SpriteFrameCache::getInstance().find(name) != nullptr : files::exists(name);
  }

  Driver driver;
};

TEST_F(ResourcesTest, EveryTextIsThere) {
  // Keys of tables that are looked up elsewhere are told by their endings.
  const std::regex key("[a-z0-9]+(_[a-z0-9]+)*_(lab|tips|hint)");
  std::string missing;
  for (const auto& [text, call, place] : literalsInCode()) {
    if (text.empty() || !array_tr(text).empty()) continue;
    // tr() giving back its argument counts as a missing text. Inside other calls only what looks
    // like a key is judged: "start_tips" is, "start" isn't. Pieces of a longer text are left out,
    // as their full key isn't known here.
    if (call == "array_tr" || (tr(text) == text && (call == "tr" || (call != "+" && std::regex_match(text, key)))))
      missing += place + ": " + text + "\n";
  }
  EXPECT_TRUE(missing.empty()) << missing << "add them to a file in Resource/texts/zh-CN";
}

TEST_F(ResourcesTest, EveryPictureSceneAndSoundIsThere) {
  // Needs at least one letter, digit or underscore before the dot, so a bare ".png" is no file
  // name.
  const std::regex file(R"([\w/-]*\w\.(png|jpg|webp|csb|mp3|plist))");
  const std::regex comesWithSkins(R"((skin|PerSkin)_\w+\.\w+)");
  std::string missing;
  for (const auto& [text, call, place] : literalsInCode())
    if (call != "+" && std::regex_match(text, file) && !std::regex_match(text, comesWithSkins) && !isThere(text))
      missing += place + ": " + text + "\n";
  const auto layout = files::read("vgc/vgc-default.json");
  // The layout is dereferenced below, so the test can't go on without it.
  ASSERT_TRUE(layout);
  // The layout names its pictures without their folder, hence the prefix.
  for (const std::string& name : findAll(std::regex(R"re("(\w+\.png)")re"), *layout))
    if (!isThere("vgc/" + name)) missing += "vgc/" + name + "\n";
  EXPECT_TRUE(missing.empty()) << missing << "add them to a list in Resource/pictures/lists";
}

TEST_F(ResourcesTest, NoActionNumberIsTakenTwice) {
  registerSubsystems();
  EXPECT_THAT(clientActions().doubles(), IsEmpty());
  EXPECT_THAT(pageActions().doubles(), IsEmpty());

  // Shows that doubles() does find a number that is added twice, and names the place; otherwise
  // the empty lists above would prove little.
  NumberedActions actions;
  actions.add({1}, nullptr);
  actions.add({1}, nullptr);
  EXPECT_THAT(actions.doubles(), testing::ElementsAre(testing::HasSubstr("ResourcesTest.cpp:")));
}

}  // namespace
