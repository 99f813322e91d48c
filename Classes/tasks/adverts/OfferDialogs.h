#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/Build.h"
#include "ui/dialog/Dialog.h"

/// An advert with a picture and two buttons, of which the left one has the focus and the right one a green title.
class OfferDialog : public Dialog {
 protected:
  using Dialog::Dialog;
  Button* addLeftButton(const std::string& title, float x, OnClick onClick = {});
  Button* addRightButton(const std::string& title, float x, OnClick onClick = {});
  void addAdvert(ImageView* picture, const Place& place, OnClick onClick);
  /// The advert kits work by touch only: a key gets a hint in place of the action.
  void needTouch(Button* button, std::function<void()> action);

  Layout* panel_ = nullptr;
};

/// What the service itself promotes.
class ShowNorvaAdDialog : public OfferDialog {
 public:
  static ShowNorvaAdDialog* create(const ptc::BalanceAction& promotion) { return make<ShowNorvaAdDialog>(promotion); }
  explicit ShowNorvaAdDialog(const ptc::BalanceAction& promotion) : promotion_(promotion) {}
  bool init() override;

 private:
  const ptc::BalanceAction promotion_;
};

/// A video that brings a reward.
class ShowVideoAdTipsDialog : public OfferDialog {
 public:
  ShowVideoAdTipsDialog(Node* parent, int advertType, std::string imageUrl, std::string text)
      : OfferDialog(parent), advertType_(advertType), imageUrl_(std::move(imageUrl)), text_(std::move(text)) {}
  bool init() override;

 private:
  void startVideo();
  void followLoading(Button* go);

  const int advertType_;
  const std::string imageUrl_, text_;
};

/// The wall of offers on which coins are earned.
class ShowYoumiAdTipsDialog : public OfferDialog {
 public:
  explicit ShowYoumiAdTipsDialog(Node* parent) : OfferDialog(parent) {}
  bool init() override;
  void onEnter() override;

 private:
  void getCountCoinNum();

  RichText* coins_ = nullptr;
};
