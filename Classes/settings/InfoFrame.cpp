#include "settings/InfoFrame.h"

#include "core/screen/NorvaScene.h"
#include "pay/Look.h"
#include "ui/controls/ScreenFrame.h"

void addInfoFrame(NorvaScene* screen, const std::string& title, const std::string& picture) {
  const Place whole{0, 0, anchor::bottomLeft, Director::designSize};
  screen->setBackGroudPic(false);
  addPicture(screen, "image/aboutus_bg.webp", whole)->setName(plainGround);
  if (!picture.empty()) addPicture(screen, picture, whole);
  addScreenTitle(screen, title);
  addUsualHints(screen);
  screen->setBackEnable(true);
}
