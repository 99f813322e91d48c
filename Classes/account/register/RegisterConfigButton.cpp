/*
 * Shows the current choice of the area picker as a picture and a label on a tile, with a triangle
 * at the right.
 */
#include "account/register/RegisterConfigButton.h"

#include "ui/Build.h"
#include "ui/picture/AnyImageView.h"

static constexpr float height = 75;

bool RegisterConfigButton::init() {
  if (!Tile::init()) return false;
  frame_ = addNineSlice(this, "general_input_normal.png", {0, 0, anchor::bottomLeft, {380, height}});
  text_ = addText(this, "", 36, {100, height / 2, anchor::left});
  triangle_ = addPicture(this, "pop_list_triangle.png", {0, 0, anchor::right});
  flag_ = add(this, AnyImageView::create(), {35, height / 2, anchor::left, {50, 40}});
  // Comes after the frame and the triangle exist, as it sizes the one and moves the other: at 380
  // the triangle's right edge is at 370.
  SetButtonWidth(380);
  setLook(pictures(frame_, "general_input_normal.png", "general_input_selected.png"));
  return true;
}

void RegisterConfigButton::SetButtonWidth(int width) {
  setContentSize(static_cast<float>(width), height);
  frame_->setContentSize(getContentSize());
  triangle_->setPosition(getContentSize().width - 10, height / 2);
}

void RegisterConfigButton::setData(const std::string& picture, const std::string& label, bool local) {
  // A local picture is passed as the image itself with no address; one from the net goes second,
  // with the default image in first place.
  flag_->reuse(local ? picture : "image/norva_default_image.png", local ? "" : picture);
  text_->setString(label);
}
