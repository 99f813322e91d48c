#pragma once

#include "core/Base.h"
#include "ninja/cards/NinjaRules.h"
#include "ui/controls/Tile.h"

class AnyImageView;

/// The card of one ninja in one of its skins.
class NinjaListItemLayout : public Tile {
 public:
  /// A compact card has none of the marks for skins, upgrade and souls.
  static NinjaListItemLayout* create(bool compact, bool showsUpgrade, int game) {
    return make<NinjaListItemLayout>(game, compact, showsUpgrade);
  }
  explicit NinjaListItemLayout(int game, bool compact = false, bool showsUpgrade = false)
      : game_(game), compact_(compact), showsUpgrade_(showsUpgrade) {}
  bool init() override;

  /// With the skin at this place of its list; -1 is the default one.
  void setData(const Ninja& ninja, int skin = -1);
  /// `grey`: whether one that isn't recruited shows so. It does unless told otherwise.
  void setData(const Ninja& ninja, bool grey);
  void setItemSelect(bool selected) { selected_->setVisible(selected); }
  /// Another ground, without stars.
  void setNinjaBk(const std::string& file);
  /// A picture in place of a ninja.
  void setNinjaLocalPic(const std::string& name, PictureSource source = PictureSource::automatic);

  /// Wears the skin on show.
  const Ninja& getOrignData() const { return ninja_; }
  /// The same, and has no other skin.
  Ninja getData() const;

 private:
  void showMarks();
  void showStars();

  const int game_;
  const bool compact_, showsUpgrade_;
  bool grey_ = true;
  Ninja ninja_;
  ImageView* ground_ = nullptr;
  AnyImageView* picture_ = nullptr;
  ImageView* selected_ = nullptr;
  ImageView* upgrade_ = nullptr;
  ImageView* skinCount_ = nullptr;
  Layout* stars_ = nullptr;
  ImageView* soulMark_ = nullptr;
  GlyphLabel* souls_ = nullptr;
};

/// A row of up to four cards.
class NinjaListHorItemLayout : public Layout {
 public:
  static constexpr size_t length = 4;

  static NinjaListHorItemLayout* create(int game) { return make<NinjaListHorItemLayout>(game); }
  explicit NinjaListHorItemLayout(int game) : game_(game) {}
  bool init() override;

  void setData(const std::vector<Ninja>& ninjas);
  const std::vector<NinjaListItemLayout*>& cards() const { return cards_; }

 private:
  const int game_;
  std::vector<NinjaListItemLayout*> cards_;
};
