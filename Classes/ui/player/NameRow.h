#pragma once

#include <map>

#include "ui/picture/AnyImageView.h"
#include "ui/player/Membership.h"

/// How large faith badges are shown, by the address of their picture. The login brings it.
inline std::map<std::string, Size> FaithInfoMap;

/// A player's name behind the marks of membership and faith. As wide as what it shows, so that it can be centred or
/// aligned by its anchor; laid out again when the badge's picture arrives.
class NameRow : public Layout {
 public:
  static NameRow* create(float fontSize = 36, float maximumWidth = 0) { return make<NameRow>(fontSize, maximumWidth); }
  /// Beyond the width the name is cut.
  explicit NameRow(float fontSize = 36, float maximumWidth = 0) : fontSize_(fontSize), maximumWidth_(maximumWidth) {}
  bool init() override;

  /// Below level 1 there is no badge.
  void show(const std::string& name, Membership membership, int faithLevel = 0, const std::string& faithIcon = "");
  void showOwn();
  /// Before show(): the marks stand on the right of the name, for a row left of its player's head.
  void setMirrored(bool mirrored) { mirrored_ = mirrored; }
  Text* getName() const { return name_; }

 private:
  void layOut();

  const float fontSize_, maximumWidth_;
  ImageView* mark_ = nullptr;
  AnyImageView* badge_ = nullptr;
  GlyphLabel* level_ = nullptr;
  Text* name_ = nullptr;
  bool mirrored_ = false;
};
