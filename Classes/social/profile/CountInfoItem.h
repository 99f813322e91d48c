#pragma once

#include "ui/controls/Tile.h"

/// A figure of a player's page. The one with their state leads into the game that they play.
class CountInfoItem : public Tile {
 public:
  CountInfoItem(std::string title, std::string content) : title_(std::move(title)), content_(std::move(content)) {}
  bool init() override;

  /// Points out what a click does, until the user has tried it.
  void setContentString(const std::string& text);

 private:
  void clicked();
  bool says(const std::string& words) const { return content_.find(words) != std::string::npos; }

  const std::string title_;
  std::string content_;
  Text* value_ = nullptr;
  Node* tip_ = nullptr;
};
