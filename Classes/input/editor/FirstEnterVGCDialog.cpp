/*
 * Leads the user through full-screen pictures, one step for each click or press of enter, and
 * closes after the last.
 */
#include "input/editor/FirstEnterVGCDialog.h"

#include "ui/Build.h"
#include "ui/Keys.h"

bool FirstEnterVGCDialog::init() {
  if (!Dialog::init()) return false;
  static constexpr const char* pages[] = {"image/first_enter_vgc_custom1.png", "image/first_enter_vgc_custom2.png",
                                          "image/first_enter_vgc_custom3.webp"};
  setDismissOnControllerKey(BUTTON_B);
  ImageView* picture = addPicture(nullptr, pages[0], {0, 0, {}, Director::designSize});
  const auto turn = [this, picture] {
    // The third page is left out over a game. With a count of 2, the step to index 1 loads the
    // second picture and the step to 2 dismisses.
    const size_t count = entrance_ == GameControllerDef::Entrance::game ? 2 : 3;
    ++page_ < count ? picture->loadTexture(pages[page_]) : dismiss();
  };
  picture->setTouchEnabled(true);
  picture->addClickEventListener(OnClick(turn));
  onKey(this, keys::enter, turn);
  setContentNode(picture);
  return true;
}
