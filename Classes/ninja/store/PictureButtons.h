#pragma once

// Buttons whose pictures come from the service.

#include "ninja/store/StoreRecords.h"
#include "ui/Build.h"

/// Below a result. As large as its picture, once that has come.
class NinjaStoreTurnButton : public Layout {
 public:
  static NinjaStoreTurnButton* create(const std::string& normal, const std::string& pressed) {
    return make<NinjaStoreTurnButton>(normal, pressed);
  }
  NinjaStoreTurnButton(std::string normal, std::string pressed)
      : normal_(std::move(normal)), pressed_(std::move(pressed)) {}
  bool init() override;

  void SetButtonEvent(OnClick onClick) { button_->addClickEventListener(onClick); }
  Button* getButton() const { return button_; }

 private:
  const std::string normal_, pressed_;
  Button* button_ = nullptr;
};

/// Below the board, with its price above it and a note beneath.
class NinjaStoreDailyLuckyButton : public Layout {
 public:
  static NinjaStoreDailyLuckyButton* create(const ptc::NinjaStoreButton& info) {
    return make<NinjaStoreDailyLuckyButton>(info);
  }
  explicit NinjaStoreDailyLuckyButton(const ptc::NinjaStoreButton& info) : info_(info) {}
  bool init() override;

  /// The button itself stays, and keeps the focus.
  void UpdateInfo(const ptc::NinjaStoreButton& info);
  Button* getButton() const { return button_; }

  std::function<void()> clickFunc;

 private:
  void InitUI();

  ptc::NinjaStoreButton info_;
  Button* button_ = nullptr;
  Layout* captions_ = nullptr;
};
