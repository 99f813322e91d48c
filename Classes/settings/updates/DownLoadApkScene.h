#pragma once

#include "core/screen/NorvaScene.h"

class ProcessWidget;

/// Shows how far a package has come, and hands it to the installer.
class DownLoadApkScene : public NorvaScene {
 public:
  DownLoadApkScene(std::string url, std::string description)
      : url_(std::move(url)), description_(std::move(description)) {}
  bool init() override;
  void update(float seconds) override;

 private:
  void start();

  const std::string url_, description_;
  ProcessWidget* bar_ = nullptr;
  Text* percent_ = nullptr;
};
