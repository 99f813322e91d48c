#pragma once

#include "core/screen/NorvaScene.h"
#include "pay/recharge/MoneyChannel.h"

class RechargePage;
class TabColumn;

/// How a sale is paid that the recharge screen is opened for. The service has the first three numbers, too.
enum class GoldMethod {
  goldFirst = 0,  ///< money only for what the balance lacks
  goldIfEnough = 1,
  money = 2,
  rest = 3,  ///< like goldFirst, when the balance is known not to reach
};
struct Payment {
  bool withGold = false;
  int cents = 0;  ///< else; 0 leaves it to the service
};
/// `asked`: the cents that the service wants for it by this method; 0 if it doesn't say.
Payment paymentFor(const Sale& sale, GoldMethod method, int balance, int asked);

/// Where gold is recharged: a tab for each way to pay that the service has. Opened for a sale, it asks whether to buy
/// that with gold, or goes straight on to its order page.
class RechargeScene : public NorvaScene {
 public:
  /// Beside PAYTYPE's numbers: the tabs that can be asked for.
  enum Preset { NO_PRESET = -1, PHONE_CARD_TAB = 2, SHOP_TAB = 3, REDEEM_TAB = 4 };

  explicit RechargeScene(int payType = NO_PRESET, std::string redeemCode = "")
      : payType_(payType), redeemCode_(std::move(redeemCode)) {}
  RechargeScene(int payType, GoldMethod method, Sale sale);
  bool init() override;
  void onEnter() override;

 private:
  void GetPayListConfig();
  void addPages(std::vector<ptc::PaymentGoldWithTypeEntity> types);
  RechargePage* addPage(const ptc::PaymentGoldWithTypeEntity& type);
  RechargePage* addShopPage();
  void SelectRechargeType(int tab, bool entered);
  void showBalance();

  void askHowToPay();
  void pay(const std::vector<ptc::PaymentInfoWithBlances>& methods);
  void BuyChargepoint(const Bill& bill) const;
  void askToPayWithGold(const Bill& otherwise);
  void BuyChargepointWithGold(const Bill& otherwise);

  const int payType_;
  const std::string redeemCode_;
  const Sale sale_;
  const GoldMethod method_ = GoldMethod::goldFirst;
  bool isPending_ = false;  // the sale, until the service has said how it can be paid

  TabColumn* column_ = nullptr;
  std::vector<RechargePage*> pages_;
  RichText* balance_ = nullptr;
};
