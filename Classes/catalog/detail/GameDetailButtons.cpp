/*
 * Builds the buttons and panels of a game's page. They add their pictures and texts in init and
 * give setLook a function that changes them when pressed. The panels share a base that draws a
 * frame and a veil and fits both to the panel whenever its size changes, so subclasses add their
 * content after the base's init. Lock veils start hidden.
 */
#include "catalog/detail/GameDetailButtons.h"

#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"

/// The lock stands at `x`, clear of the button's words.
static Node* addLockVeil(Node* button, const std::string& lock, Size size, float x) {
  const Size whole = button->getContentSize();
  Node* veil = addNineSlice(button, "diaphaneity_50.png", {whole.width / 2, whole.height / 2, anchor::center, size});
  // The lock is a child of the veil, so one switch shows or hides both, and x counts from the
  // veil's left edge.
  addPicture(veil, lock, {x, size.height / 2, anchor::center});
  veil->setVisible(false);
  return veil;
}

bool GameDetailStartGameBtn::init() {
  if (!Tile::init()) return false;
  setContentSize(405, 93);
  ImageView* ground = addPicture(this, "gamd_detail_start_normal.png", {0, 0, anchor::bottomLeft, getContentSize()});
  setLook(pictures(ground, "gamd_detail_start_normal.png", "gamd_detail_start_select.png"));
  veil_ = addLockVeil(this, "button_gamebtn_lock.png", getContentSize(), 362);
  redPoint_ = addPicture(this, "redpoint_img.png", {230, 70, anchor::bottomLeft});
  showRedPoint(false);
  return true;
}

bool GameDetailSceneBtn::init() {
  if (!Tile::init()) return false;
  setContentSize(420, 110);
  ImageView* ground = addNineSlice(this, "diaphaneity_10.png", {0, 0, anchor::bottomLeft, getContentSize()});
  iconView_ = addPicture(this, icon_, {420, 0, anchor::bottomRight});
  title_ = addText(this, titleText_, 32, {12, 79, anchor::left});
  detail_ = addText(this, "", 26, {12, 26, anchor::left}, colors::grey)->setOneLine(320);
  veil_ = addLockVeil(this, "gamdetail_button_lock_icon.png", {416, 106}, 298);
  // The icon names are read at each change of look, not copied, so a later setIcon takes hold here
  // too.
  setLook([this, ground](bool pressed) {
    ground->loadTexture(pressed ? "gamedetail_new_btn_press.png" : "diaphaneity_10.png");
    iconView_->loadTexture(pressed ? pressedIcon_ : icon_);
  });
  return true;
}

void GameDetailSceneBtn::setIcon(const std::string& icon) {
  icon_ = pressedIcon_ = icon;
  iconView_->loadTexture(icon);
}

// --- Panels

bool GameDetailPanel::init() {
  if (!Tile::init()) return false;
  veil_ = addNineSlice(this, "diaphaneity_90.png", {2, 2, anchor::bottomLeft});
  frame_ = addNineSlice(this, "searchscene_game_press.png", {0, 0, anchor::bottomLeft});
  // Both pictures must exist by now, because the size change is what stretches them.
  setContentSize(firstSize_);
  // Gives the frame its switching even where a subclass adds no look of its own.
  addLook([](bool) {});
  return true;
}

void GameDetailPanel::addLook(Look look) {
  setLook([this, look = std::move(look)](bool pressed) {
    frame_->setVisible(pressed);
    look(pressed);
  });
}

void GameDetailPanel::onSizeChanged() {
  Tile::onSizeChanged();
  // The size can change before init has made the pictures. The frame is made last, so once it
  // exists the veil does too.
  if (!frame_) return;
  const Size size = getContentSize();
  frame_->setContentSize(size);
  // The veil starts at 2, 2, so 4 less leaves a border of 2 on each side: 400 by 100 gives 396 by
  // 96.
  veil_->setContentSize(size.width - 4, size.height - 4);
}

bool GameDetailSteamBtn::init() {
  if (!GameDetailPanel::init()) return false;
  ImageView* icon = addPicture(this, "gamedetail_steam_normal.png", {653, 64.5, anchor::left});
  addLook(pictures(icon, "gamedetail_steam_normal.png", "gamedetail_steam_select.png"));
  addText(this, tr("gameinfo_steam_tips"), 26, {18, 74, anchor::bottomLeft});
  addText(this, tr("gameinfo_steam_tips2"), 26, {18, 33, anchor::bottomLeft});
  return true;
}

bool GameDetailTipsBtn::init() {
  if (!GameDetailPanel::init()) return false;
  addText(this, tr("gameinfo_special_tips"), 26, {18, 99, anchor::bottomLeft});
  addText(this, text_, 26, {18, 86, anchor::topLeft, {828, 78}}, Color::white, HorizontalAlignment::left,
          VerticalAlignment::top);
  return true;
}

bool GameDetailNormalRightBtn::init() {
  if (!GameDetailPanel::init()) return false;
  head_ = addLayout(this, {0, 0});
  // Title and arrow line up with the icon's middle: an icon 40 high at 10 gives 30.
  const float middle = addPicture(head_, icon_, {18, 10, anchor::bottomLeft})->getBoundingBox().center().y;
  addText(head_, title_, 30, {79, middle, anchor::left});
  // Without an arrow the plain look from the base stays.
  if (!arrow_.empty())
    addLook(pictures(addPicture(head_, arrow_, {380, middle, anchor::right}), arrow_, pressedArrow_));
  addLayout(head_, {width / 2, 0, anchor::bottom, {389, 2}})->setBackgroundColor(colors::grey);
  setHeight(getContentSize().height);
  return true;
}

void GameDetailNormalRightBtn::setHeight(float height) {
  setContentSize(width, height);
  // Keeps the head at the top as the panel grows: a height of 200 puts it at 132, leaving 68 for
  // it.
  head_->setPositionY(height - 68);
}
