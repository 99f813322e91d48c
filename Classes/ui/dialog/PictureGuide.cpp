#include "ui/dialog/PictureGuide.h"

#include "ui/Build.h"
#include "ui/focus/FocusManager.h"

bool PictureGuide::init() {
  if (!Dialog::init()) return false;
  setDismissOnControllerKey(BUTTON_B);
  setOnDismissListener([this](Dialog*) { return setDue_(false), true; });

  ImageView* picture = addPicture(nullptr, pictures_.front(), {0, 0, anchor::bottomLeft, Director::designSize});
  picture->setTouchEnabled(true);
  picture->setFocusEnabled(true);
  picture->addClickEventListener([this, picture](Widget*) {
    if (++shown_ < pictures_.size())
      picture->loadTexture(pictures_[shown_]);
    else
      dismiss();
  });
  setContentNode(picture);
  FocusManager::ChangeFocus(picture);
  return true;
}
