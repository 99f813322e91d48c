#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/player/Avatar.h"

/// The two players of a battle with their scores below them, on either side of a "vs" that lies at the row's position.
class VersusRow : public Node {
 public:
  struct Shape {
    float diameter, spread;  ///< of a head; from the middle to it
    float scoreY;
    float gap;  ///< between a score and its mark
  };
  static VersusRow* create(const Shape& shape) { return make<VersusRow>(shape); }
  explicit VersusRow(const Shape& shape) : shape_(shape) {}
  bool init() override;

  void show(const ptc::ArenaVideoListItemEntity& video);

 private:
  struct Side {
    Avatar* avatar;
    ImageView* mark;
    Text* score;
  };
  void show(const Side& side, const ptc::ArenaVideoListItemEntity::ArenaVideoUserInfo& player) const;

  const Shape shape_;
  std::vector<Side> sides_;
};
