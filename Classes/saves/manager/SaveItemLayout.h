#pragma once

#include "saves/SaveRules.h"
#include "ui/controls/Tile.h"

/// A save, or an empty slot, on its piece of the timeline.
class SaveItemLayout : public Tile {
 public:
  static SaveItemLayout* create() { return make<SaveItemLayout>(); }
  bool init() override;

  void setData(const Save& save);
  const Save& getData() const { return save_; }
  /// The timeline begins at the newest save.
  void setNewSave(bool newest);
  void ShowDateLab(bool show);
  void setCurrentDatePointSelect(bool selected);

 private:
  void showPressed(bool pressed);

  Save save_;
  bool newest_ = false;
  ImageView* remarkBox_ = nullptr;
  Text* remark_ = nullptr;
  ImageView* ground_ = nullptr;
  Layout* figures_ = nullptr;
  Text* sessionTime_ = nullptr;
  Text* totalTime_ = nullptr;
  Text* size_ = nullptr;
  Text* status_ = nullptr;
  ImageView* badge_ = nullptr;
  ImageView* line_ = nullptr;
  ImageView* point_ = nullptr;
  ImageView* dateMarker_ = nullptr;
  Text* date_ = nullptr;
};
