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
  // Ahead, or the screen would show through while the next one is decoded.
  const auto loadNext = [this] {
    if (shown_ + 1 < pictures_.size()) findPicture(pictures_[shown_ + 1]);
  };
  loadNext();
  picture->addClickEventListener([=, this](Widget*) {
    if (++shown_ >= pictures_.size()) return dismiss();
    picture->loadTexture(pictures_[shown_]);
    loadNext();
  });
  setContentNode(picture);
  FocusManager::ChangeFocus(picture);
  return true;
}
