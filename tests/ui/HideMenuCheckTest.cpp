/*
 * Enters codes by key, by corner taps and by pad, and counts how often the hidden menu opens. The
 * codes come from an XML file that the test writes itself, so the file and its search path have to
 * be there before loadCodes().
 */
#include "ui/focus/HideMenuCheck.h"

#include <gtest/gtest.h>

#include "core/Global.h"
#include "core/entries/Settings.h"
#include "ui/Stage.h"

namespace {

TEST(HideMenuCheckTest, OpensWithAWholeCodeOfOneKind) {
  UiStage stage;
  const std::string folder = files::writablePath() + "build/";
  ASSERT_TRUE(files::createFolder(folder + "version"));
  ASSERT_TRUE(
      files::write(folder + "version/version.xml",
                   "<resources><HideMenuKeyboardCode>28,28,29,29,26,27,26,27,28,29,10</HideMenuKeyboardCode>"
                   "<HideMenuControllerCode>1010,1011</HideMenuControllerCode>"
                   "<HideMenuTouchCode>1,2,3,4,1,2,3,4,1,2,3,4,1,2,3,4,1,1,1,2</HideMenuTouchCode></resources>"));
  files::clearSearchPaths();
  files::addSearchPath(folder);
  Global::init();
  gHideMenuCheck.loadCodes();
  int opened = 0;
  screens::showHideMenu = [&] { ++opened; };

  const int code[] = {28, 28, 29, 29, 26, 27, 26, 27, 28, 29, 10};
  const auto typeCode = [&](int keys) {
    for (int i = 0; i < keys; ++i) stage.key(code[i]);
  };
  // A tap between the tenth key and the last spoils the code.
  typeCode(10);
  stage.tap(Point{960, 540});
  stage.key(10);
  EXPECT_EQ(opened, 0);
  // Five right keys and a wrong one don't get in the way of a whole code typed after them.
  typeCode(5);
  stage.key(KEY_A);
  typeCode(11);
  EXPECT_EQ(opened, 1);

  // Index 0 is a filler, so that the digits of the touch code pick their corners directly.
  const Point corners[] = {{}, {50, 1030}, {1870, 1030}, {50, 50}, {1870, 50}};
  for (const int corner : {1, 2, 3, 4, 1, 2, 3, 4, 1, 2, 3, 4, 1, 2, 3, 4, 1, 1, 1, 2}) {
    stage.tap(corners[corner]);
    stage.tap(Point{960, 540});  // elsewhere doesn't count
  }
  EXPECT_EQ(opened, 2);

  stage.pad(BUTTON_DPAD_UP);  // a code that is too short is none
  stage.pad(BUTTON_DPAD_DOWN);
  EXPECT_EQ(opened, 2);
  // The function refers to opened, which ends with this test.
  screens::showHideMenu = nullptr;
}

TEST(HideMenuCheckTest, KnowsTheCorners) {
  // The borders themselves are outside: x 99 and 1821 belong to a corner, 100 and 1820 don't, and
  // likewise y 981 and 980.
  const struct {
    Point point;
    HideMenuCheck::Corner corner;
  } cases[] = {{{99, 981}, HideMenuCheck::CORNER_TOP_LEFT},   {{1821, 981}, HideMenuCheck::CORNER_TOP_RIGHT},
               {{99, 99}, HideMenuCheck::CORNER_BOTTOM_LEFT}, {{1821, 99}, HideMenuCheck::CORNER_BOTTOM_RIGHT},
               {{100, 99}, HideMenuCheck::CORNER_NONE},       {{1820, 99}, HideMenuCheck::CORNER_NONE},
               {{99, 980}, HideMenuCheck::CORNER_NONE},       {{99, 100}, HideMenuCheck::CORNER_NONE}};
  for (const auto& [point, corner] : cases) EXPECT_EQ(HideMenuCheck::cornerAt(point), corner) << point.x;
}

}  // namespace
