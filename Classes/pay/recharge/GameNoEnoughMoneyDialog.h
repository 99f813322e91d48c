#pragma once

#include "core/Sale.h"
#include "ui/dialog/Dialog.h"

namespace ptc {
class PaymentInfoWithBlances;
}
struct MoneyChannel;

/// Where money is paid.
enum class PayPlace {
  orderPage,  ///< on a screen of its own
  inGame,     ///< in a dialog with a QR picture, while the game goes on
};

/// Says how much gold is missing for a sale, and lets the user pay the rest with money at once. It follows the balance,
/// and ends with the login.
class GameNoEnoughMoneyDialog : public Dialog {
 public:
  static GameNoEnoughMoneyDialog* create(PayPlace place, const Sale& sale, Node* parent = nullptr) {
    return make<GameNoEnoughMoneyDialog>(place, sale, parent);
  }
  GameNoEnoughMoneyDialog(PayPlace place, Sale sale, Node* parent)
      : Dialog(parent), place_(place), sale_(std::move(sale)) {}
  bool init() override;
  void onEnter() override;

 private:
  void followBalance();
  void showMissing();
  void GetPayConfig();
  /// Where the offer itself can't be paid with money.
  void offerRecharge();
  void showMethods(const std::vector<ptc::PaymentInfoWithBlances>& methods);
  void payOnPage(const MoneyChannel& channel, const ptc::PaymentInfoWithBlances& method);
  void payInGame(const MoneyChannel& channel, const ptc::PaymentInfoWithBlances& method);

  void addPromotion();
  void seePromotion();
  void openPromotion();

  const PayPlace place_;
  const Sale sale_;
  Layout* panel_ = nullptr;
  Text* missing_ = nullptr;
  Node* methods_ = nullptr;
  int balance_ = 0;  // for which the methods were asked for
  bool hasAsked_ = false;
  bool isGivingUpGame_ = false;
};
