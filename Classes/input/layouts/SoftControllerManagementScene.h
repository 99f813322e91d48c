#pragma once

#include "core/screen/NorvaScene.h"

class LayoutList;
class VGCThumbnail;

/// The user's layouts of the on-screen controller: which one is in use, and making, naming, editing and deleting them.
class SCFLayer : public Layer {
 public:
  bool init() override;
  void onEnter() override;

 private:
  void use(const std::string& name);
  void showThumbnail();
  void askForName(bool rename);

  LayoutList* list_ = nullptr;
  VGCThumbnail* thumbnail_ = nullptr;
};

class SoftControllerManagementScene : public NorvaScene {
 public:
  bool init() override;
};
