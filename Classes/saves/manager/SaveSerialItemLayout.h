/*
 * Declares a card that is created empty and filled through setData; init sets its pointers, so
 * setData needs a card whose init has run.
 */
#pragma once

#include "saves/SaveRules.h"
#include "ui/controls/Tile.h"

class AnyImageView;

/// A serial as a wide card.
class SaveSerialItemLayout : public Tile {
 public:
  static SaveSerialItemLayout* create() { return make<SaveSerialItemLayout>(); }
  bool init() override;
  void setData(const Serial& serial, bool isDefault);

 private:
  AnyImageView* picture_ = nullptr;
  Text* name_ = nullptr;
  Text* description_ = nullptr;
  ImageView* defaultMark_ = nullptr;
  ImageView* boughtMark_ = nullptr;
  ImageView* newMark_ = nullptr;
};
