#pragma once

#include "ui/picture/AnyImageView.h"
#include "ui/player/Membership.h"

/// A player's round picture in the ring of the membership, with the title's picture over both.
///
///   Avatar* avatar = add(this, Avatar::create(80), {56, 50, anchor::center});
///   avatar->show(membershipOf(user.get_vip_level(), user.get_svip_level()), user.get_avatar(), titleImage);
class Avatar : public Layout {
 public:
  static Avatar* create(float diameter, float titleSize = 0) { return make<Avatar>(diameter, titleSize); }
  /// The title's picture is 1.15 times as large unless told otherwise.
  explicit Avatar(float diameter, float titleSize = 0)
      : diameter_(diameter), titleSize_(titleSize > 0 ? titleSize : std::round(diameter * 1.15f)) {}
  bool init() override;

  /// Without a title's picture there is none. An avatar that is still on its way shows a stand-in.
  void show(Membership membership, const std::string& avatarUrl, const std::string& titleUrl);
  void showOwn();

 private:
  const float diameter_, titleSize_;
  ImageView* frame_ = nullptr;
  AnyImageView* picture_ = nullptr;
  AnyImageView* title_ = nullptr;
};

/// A remote picture cut to a circle around this place.
AnyImageView* addRoundPicture(Node* parent, float diameter, Point center);
