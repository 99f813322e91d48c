/*
 * Builds the parts that video cards share: the plate, the thumbnail, clipped text lines, a corner
 * tag and a row with likes and a status. The children are made once, during init. Later calls to
 * the show methods change only texts, pictures, sizes and visibility, so one card can serve
 * several entries in turn.
 */
#include "video/VideoCard.h"

#include "ui/controls/LabelFadeout.h"
#include "ui/picture/AnyImageView.h"

ImageView* addCardGround(Tile* tile, const Place& place) {
  ImageView* ground = addNineSlice(tile, "image/gamelist_item_normal.png", place);
  tile->setLook(pictures(ground, "image/gamelist_item_normal.png", "image/gamelist_item_select.png"));
  return ground;
}

LabelFadeout* addLine(Node* parent, int fontSize, const Place& place, Color color) {
  LabelFadeout* line = add(parent, LabelFadeout::create(), place);
  line->setFontSize(fontSize);
  line->setColor(color);
  return line;
}

bool CornerLabel::init() {
  if (!ImageView::init()) return false;
  loadTexture("gameitem_superscript_bk.png");
  setNineSlice(true);
  text_ = addText(this, "", 26, {5, 5, anchor::bottomLeft})->setOneLine(290);
  setVisible(false);
  return true;
}

void CornerLabel::show(const std::string& text) {
  setVisible(!text.empty());
  text_->setString(text);
  // Measured after setString, because the tag follows its new text: a text of 100 by 30 gives a
  // tag of 110 by 40, with 5 free on each side.
  setContentSize(text_->getContentSize().width + 10, text_->getContentSize().height + 10);
}

bool VideoCard::init() {
  if (!Tile::init()) return false;
  setContentSize(840, 190);
  addCardGround(this, {0, 0, anchor::bottomLeft, getContentSize()});
  thumbnail_ = add(this, AnyImageView::create(), {5, 5, anchor::bottomLeft, {320, 180}});
  return true;
}

void VideoCard::showThumbnail(const std::string& url, const std::string& standIn) {
  thumbnail_->reuse(standIn, url);
}

VideoCard::Counts VideoCard::addCounts() {
  Layout* row = addLayout(this, {0, 0});
  addPicture(row, "support_icon_normal.png", {343, 19, anchor::bottomLeft});
  // Both texts are children of the row, so hiding the row hides them too.
  return {row, addText(row, "", 26, {390, 22, anchor::bottomLeft}),
          addText(row, "", 26, {822, 22, anchor::bottomRight}, colors::grey)};
}

void VideoCard::Counts::show(int likeCount, const std::string& text) const {
  likes->setString(std::to_string(likeCount));
  status->setString(text);
}
