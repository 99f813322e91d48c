#pragma once

#include "ui/controls/Tile.h"

/// Shows the chosen kind of feedback, and opens the list of them.
class FeedBackButton : public Tile {
 public:
  bool init() override;
  void setData(const std::string& text) { label_->setString(text); }

 private:
  Text* label_ = nullptr;
};

class FeedBackInfoListItem : public Tile {
 public:
  void setData(const std::string& text);
};
