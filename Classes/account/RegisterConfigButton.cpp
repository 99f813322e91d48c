/*
 * Builds a button from two frames that lie on each other, a flag, a label and a triangle, and
 * shows one frame or the other as the press state changes. init() makes the parts and gives them a
 * first width; setData() fills the flag and the label afterwards.
 */
#include "account/RegisterConfigButton.h"

#include "ui/AnyImageView.h"
#include "ui/Build.h"

static constexpr float height = 75;

bool RegisterConfigButton::init() {
  if (!Layout::init()) return false;
  setTouchEnabled(true);
  setFocusEnabled(true);
  normal_ = addNineSlice(this, "general_input_normal.png", {0, 0, anchor::center});
  selected_ = addNineSlice(this, "general_input_selected.png", {0, 0, anchor::center});
  flag_ = add(this, AnyImageView::create(), {35, height / 2, anchor::left, {50, 40}});
  text_ = addText(this, "", 36, {100, height / 2, anchor::left});
  triangle_ = addPicture(this, "pop_list_triangle.png", {0, 0, anchor::right});
  // Needs both frames and the triangle, so it follows their creation.
  SetButtonWidth(380);
  showFrame(false);
  return true;
}

void RegisterConfigButton::SetButtonWidth(int width) {
  const Size size{static_cast<float>(width), height};
  setContentSize(size);
  for (ImageView* frame : {normal_, selected_}) {
    frame->setContentSize(size);
    frame->setPosition(size.width / 2, height / 2);
  }
  // The triangle is anchored at its right edge: with a width of 380 it ends at 370.
  triangle_->setPosition(size.width - 10, height / 2);
}

void RegisterConfigButton::setData(const std::string& picture, const std::string& label, bool local) {
  if (local)
    flag_->loadTexture(picture);
  else
    flag_->setImageURL(picture);
  text_->setString(label);
}

void RegisterConfigButton::showFrame(bool selected) {
  if (!selected_) return;  // the base's init() is running
  normal_->setVisible(!selected);
  selected_->setVisible(selected);
}
