/*
 * Draws one save with its stretch of the timeline below. init() builds the parts once, and
 * setData() then chooses which of them show: an empty slot has only its ground, an unfinished or
 * failed upload a status line, and a whole save its figures and date. Anything that depends on
 * being pressed goes through showPressed(), which setData() calls again because the pictures also
 * depend on the save.
 */
#include "saves/manager/SaveItemLayout.h"

#include "core/events/Saves.h"
#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"
#include "core/threads/Timing.h"
#include "ui/Build.h"

bool SaveItemLayout::init() {
  if (!Tile::init()) return false;
  setContentSize(Size{298, 288});
  // Added before the ground and thus behind it. Both start at the same bottom, but this box is 200
  // high and the ground 160, so the upper 40 stick out and hold the remark.
  remarkBox_ = addNineSlice(this, "image/gamelist_item_normal.png", {0, 84, anchor::bottomLeft, {275, 200}});
  remark_ = addText(remarkBox_, "", 26, {137.5, 179})->setOneLine(255);
  ground_ = addNineSlice(this, "save_info_normal_bk.png", {0, 84, anchor::bottomLeft, {275, 160}});
  // Holds nothing but texts, which showPressed() relies on when it colours them.
  figures_ = addLayout(this, {0, 0});
  addText(figures_, tr("save_play_time_lab"), 26, {20, 212, anchor::left});
  sessionTime_ = addText(figures_, "", 26, {254, 212, anchor::right});
  addText(figures_, tr("save_play_total_time_lab"), 26, {20, 168, anchor::left});
  totalTime_ = addText(figures_, "", 26, {254, 168, anchor::right});
  size_ = addText(figures_, "", 26, {254, 120, anchor::right});
  status_ = addText(this, "", 26, {137.5, 166});
  badge_ = addPicture(this, "save_item_copy_icon.png", {20, 120, anchor::left});
  line_ = addNineSlice(this, "image/vr_slider.png", {23, 50, anchor::left, {275, 3}});
  point_ = addPicture(this, "played_timeline_normal_point.png", {0, 50, anchor::left});
  dateMarker_ = addNineSlice(this, "played_timeline_date_point.png", {8, 4, anchor::bottomLeft, {8, 32}});
  date_ = addText(this, "", 26, {24, 0, anchor::bottomLeft}, colors::grey);
  setLook([this](bool pressed) { showPressed(pressed); });

  // Each tile hears of each changed remark, and takes only the one for its own save.
  on(this, events::update_save_remark_action, [this](const Save& changed) {
    if (changed.get_id() == save_.get_id()) setData(changed);
  });
  return true;
}

void SaveItemLayout::setData(const Save& save) {
  save_ = save;
  // A filled slot that isn't whole is either still uploading or has failed.
  const bool filled = !isEmptySlot(save), whole = filled && !isUploading(save) && !hasFailedUpload(save);
  remarkBox_->setVisible(filled && !save.get_desc().empty());
  remark_->setString(save.get_desc());
  const std::string badge = filled ? badgeOf(save) : "";
  badge_->setVisible(!badge.empty());
  // Without a badge there is no name to load, so the hidden picture keeps its old texture.
  if (!badge.empty()) badge_->loadTexture(badge);

  status_->setVisible(filled && !whole);
  // Failure is asked first: a failed save without an upload time is then not reported as still
  // uploading.
  status_->setString(tr(hasFailedUpload(save) ? "save_upload_faile_tips" : "save_uploading_tips"));
  figures_->setVisible(whole);
  date_->setString(whole ? uploadDateText(save, getCurrentTime()) : "");
  if (whole) {
    // The session is the span from creation to upload. Only a whole save has it, as without an
    // upload time the difference would make no sense.
    sessionTime_->setString(LongTime2hourStr(save.get_upload_time() - save.get_create_time()));
    totalTime_->setString(LongTime2hourStr(save.get_total_play_time()));
    size_->setString(sizeText(save));
  }
  showPressed(isHighlighted());
}

// The newest save's line starts further right, as nothing comes before it, but both end at the
// tile's right edge: 85 + 213 and 23 + 275 are both 298.
void SaveItemLayout::setNewSave(bool newest) {
  newest_ = newest;
  line_->setContentSize(newest ? 213 : 275, 3);
  line_->setPositionX(newest ? 85 : 23);
  dateMarker_->setPositionX(newest ? 42.5 : 8);
  // Keeps the date 16 to the right of its marker: at 58.5 for the newest save, at 24 for others.
  date_->setPositionX(dateMarker_->getPosition().x + 16);
  setCurrentDatePointSelect(isHighlighted());
}

// The line itself stays, so the timeline runs on through tiles without a date.
void SaveItemLayout::ShowDateLab(bool show) {
  for (Node* part : std::initializer_list<Node*>{date_, point_, dateMarker_}) part->setVisible(show);
}

// Changes only the point on the timeline, so it can be marked without the tile looking pressed.
void SaveItemLayout::setCurrentDatePointSelect(bool selected) {
  if (newest_)
    point_->loadTexture(selected ? "new_save_select_icon.png" : "new_save_normal_icon.png");
  else
    point_->loadTexture(selected ? "played_timeline_current_point.png" : "played_timeline_normal_point.png");
}

void SaveItemLayout::showPressed(bool pressed) {
  setCurrentDatePointSelect(pressed);
  ground_->setNineSlice(!isEmptySlot(save_));  // an empty slot has a sign in its middle
  if (isEmptySlot(save_))
    ground_->loadTexture(pressed ? "save_empty_select.png" : "save_empty_normal.png");
  else
    ground_->loadTexture(pressed ? "save_info_select_bk.png" : "save_info_normal_bk.png");
  remarkBox_->loadTexture(pressed ? "image/gamelist_item_select.png" : "image/gamelist_item_normal.png");
  const Color ink = pressed ? colors::green : Color::white;
  status_->setTextColor(ink);
  // The cast is unchecked: a child of another type in figures_ would break it.
  for (const auto& figure : figures_->getChildren()) static_cast<Text*>(figure.get())->setTextColor(ink);
}
