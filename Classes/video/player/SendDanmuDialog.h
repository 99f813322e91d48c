#pragma once

#include "ui/dialog/Dialog.h"
#include "video/player/PlayList.h"

class TextInput;

/// Where in which video a bullet comment is written. Times are in seconds.
struct DanmuPlace {
  int video;
  ShortVideoType type;
  int second, duration;

  /// When it will fly.
  int showTime() const;
};

class SendDanmuDialog : public Dialog {
 public:
  using OnSent = std::function<void(const std::string& text)>;
  SendDanmuDialog(const DanmuPlace& place, std::vector<std::string> presets, OnSent onSent)
      : place_(place), presets_(std::move(presets)), onSent_(std::move(onSent)) {}
  bool init() override;

 private:
  void suggestAnother();
  void SendDanMu(const std::string& text);

  const DanmuPlace place_;
  const std::vector<std::string> presets_;
  const OnSent onSent_;
  int presetIndex_ = -1;
  TextInput* input_ = nullptr;
};
