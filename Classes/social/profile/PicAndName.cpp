/*
 * Builds the picture tiles of a profile page, and the pictures that stand in for absent ones. The
 * clickable tiles start from createFrame, which gives them their size, highlight and click
 * handler; picture and caption are then added on top. The tile for more videos and the
 * placeholders take their colours from the skin whenever one is announced.
 */
#include "social/profile/PicAndName.h"

#include "core/text/Encoding.h"
#include "social/profile/SkinLook.h"
#include "ui/picture/AnyImageView.h"

PicAndName* PicAndName::createFrame(Size size, OnClick onClick) {
  PicAndName* tile = add(nullptr, make<PicAndName>(), {0, 0, {}, size});
  // The highlight reaches 5 units beyond the tile on every side: a tile of 403 by 228 gets a frame
  // of 413 by 238.
  ImageView* frame = addNineSlice(tile, "image/gamelist_item_select.png",
                                  {-5, -5, anchor::bottomLeft, {size.width + 10, size.height + 10}});
  tile->setLook([frame](bool pressed) { frame->setVisible(pressed); });
  tile->addClickEventListener(onClick);
  return tile;
}

PicAndName* PicAndName::create(Size size, const std::string& picture, const std::string& caption, OnClick onClick) {
  PicAndName* tile = createFrame(size, std::move(onClick));
  add(tile, AnyImageView::create(), {0, 0, anchor::bottomLeft, size})->setImageURL(picture);
  // The caption comes after the picture, so that its bar lies over the lower edge instead of
  // behind it.
  tile->setTitleName(caption);
  return tile;
}

void PicAndName::setTitleName(const std::string& caption) {
  const Size size = getContentSize();
  Layout* bar = addLayout(this, {0, 0, anchor::bottomLeft, {size.width, 49}});
  bar->setBackgroundColor({0, 0, 0, 120});
  // The text sits at half the bar's height of 49, and the 16 taken off the width leave 8 on either
  // side.
  addText(bar, caption, 37, {8, 24.5, anchor::left})->setOneLine(size.width - 16);
}

PicAndName* PicAndName::createMoreVideos(OnClick onClick) {
  // Static, so the skin listener can still use it after this function has returned.
  static const std::string usualColor = "389bf7";
  PicAndName* tile = createFrame(usualSize, std::move(onClick));
  Layout* ground = addLayout(tile, {0, 0, anchor::bottomLeft, usualSize});
  ground->setBackgroundColor(HexToRGB(usualColor));
  addPicture(tile, "image/more_wonderfu_video.png", {0, 0, anchor::bottomLeft, usualSize});
  on(tile, events::USER_PROFILE_UPDATE_SKIN, [ground](const ptc::skin& skin) {
    const std::string& color = skin.get_color().get_more_video_placeholder();
    ground->setBackgroundColor(HexToRGB(isBuiltIn(skin) || color.empty() ? usualColor : color));
  });
  return tile;
}

Node* PicAndName::createPlaceholder(Missing what, Size size) {
  const bool game = what == Missing::game;
  ImageView* picture = addPicture(nullptr, game ? "image/no_recent_game.png" : "image/no_video.png", {0, 0, {}, size});
  on(picture, events::USER_PROFILE_UPDATE_SKIN, [=](const ptc::skin& skin) {
    const auto& colors = skin.get_color();
    const Color tint = skinColor(skin, game ? colors.get_no_recent_placeholder() : colors.get_no_video_placeholder());
    // Black is swapped for white, since a black tint would blot out the picture and a white one
    // leaves it as drawn.
    picture->setColor(tint == Color::black ? Color::white : tint);
  });
  return picture;
}
