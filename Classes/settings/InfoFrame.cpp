/*
 * Turns a screen into a plain information page: the usual background gives way to a full-size one
 * that can be found by its name.
 */
#include "settings/InfoFrame.h"

#include "core/screen/NorvaScene.h"
#include "pay/Look.h"
#include "ui/controls/ScreenFrame.h"

void addInfoFrame(NorvaScene* screen, const std::string& title, const std::string& picture) {
  screen->setBackGroudPic(false);
  addPicture(screen, "image/aboutus_bg.webp", {960, 540, {}, Director::designSize})->setName(plainGround);
  if (!picture.empty()) addPicture(screen, picture, {960, 540});
  addScreenTitle(screen, title);
  addUsualHints(screen);
  screen->setBackEnable(true);
}
