#pragma once

#include "core/screen/NorvaScene.h"

/// A pack of games that are sold together.
class PackageScene : public NorvaScene {
 public:
  explicit PackageScene(int pack) : pack_(pack) {}
  bool init() override;

 private:
  const int pack_;
};
