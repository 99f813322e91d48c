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
  /// Without a text it begins with one of the presets.
  SendDanmuDialog(const DanmuPlace& place, std::string text, std::vector<std::string> presets, OnSent onSent)
      : place_(place), unconfirmed_(std::move(text)), presets_(std::move(presets)), onSent_(std::move(onSent)) {}
  bool init() override;
  /// What nobody knows to have arrived, when the dialog has closed.
  const std::string& getUnconfirmed() const { return unconfirmed_; }

 private:
  void suggestAnother();
  void SendDanMu(const std::string& text);

  const DanmuPlace place_;
  std::string unconfirmed_;
  const std::vector<std::string> presets_;
  const OnSent onSent_;
  int presetIndex_ = -1;
  TextInput* input_ = nullptr;
};
