#pragma once

#include "ui/controls/Tile.h"

/// A row that is a text, framed while it has the focus.
class TitledRow : public Tile {
 public:
  void setTitle(const std::string& title) { label_->setString(title); }

 protected:
  /// The frame and the text; what else the row has goes on top.
  void build(Size size, const std::string& title, float x, Point textAnchor);

 private:
  Text* label_ = nullptr;
};

/// A row of the profile's menu. The right key clicks it, too.
class UserCenterModifyDilaogItem : public TitledRow {
 public:
  static UserCenterModifyDilaogItem* create(const std::string& text);
};

/// The field that shows the kind of contact.
class UserContactModifyDilaogItem : public TitledRow {
 public:
  static UserContactModifyDilaogItem* create(const std::string& title);
};

/// A kind of contact in that field's list.
class UserContactModifyDilaogListItem : public TitledRow {
 public:
  static UserContactModifyDilaogListItem* create(const std::string& title);
};
