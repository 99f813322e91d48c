#pragma once

#include "catalog/home/HomepageTabItem.h"
#include "protocol/WebProtocol4.h"

/// The daily sign-in: whether it is due, and for how many days in a row it was done.
class HomepageSigninTabItem : public HomepageTabItem {
 public:
  using HomepageTabItem::HomepageTabItem;
  void onEnter() override;
  bool GetReddotValid() const override { return state_ == State::due || state_ == State::broken; }

 protected:
  void onInit() override;

 private:
  /// The last three in the order of their pictures.
  enum class State { unknown = -1, due, done, broken };
  using Wallet = ptc::my_wallet::response::my_wallet_info;

  void SetNullState(bool empty);
  /// `known` may be empty.
  void refreshWallet(std::function<void()> known = nullptr);
  /// Here and in the reflection.
  void walletChanged();
  void showWallet(const Wallet& wallet);
  void onClick();
  void signInOrRenew();
  /// With the experience that a renewal has brought before it.
  void signIn(int experience);
  void renew();
  void showExperience(int experience);
  bool isSquare() const { return item.get_width() <= 290; }

  State state_ = State::unknown;
  Wallet wallet_;
  Node* dayFrame_ = nullptr;
  GlyphLabel* days_ = nullptr;
};
