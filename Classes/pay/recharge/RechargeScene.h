#pragma once

#include "core/screen/NorvaScene.h"
#include "pay/recharge/MoneyChannel.h"

class RechargePage;
class TabColumn;

/// How an offer is paid that the recharge screen is opened for.
enum class GoldMethod { goldFirst = 0, goldIfEnough = 1, money = 2 };

/// Where gold is recharged: a tab for each way to pay that the service has. Opened for an offer, it goes straight on to
/// buy that with gold, or to its order page.
class RechargeScene : public NorvaScene {
 public:
  /// Beside PAYTYPE's numbers: the tabs that can be asked for.
  enum Preset { NO_PRESET = -1, PHONE_CARD_TAB = 2, SHOP_TAB = 3, REDEEM_TAB = 4 };

  explicit RechargeScene(int payType = NO_PRESET, std::string redeemCode = "")
      : payType_(payType), redeemCode_(std::move(redeemCode)) {}
  RechargeScene(int chargePoint, int payType, int cents, GoldMethod method, std::string name);
  RechargeScene(int payType, GoldMethod method, ChargePoint item);
  bool init() override;
  void onEnter() override;

 private:
  void GetPayListConfig();
  void addPages(const std::vector<ptc::PaymentGoldWithTypeEntity>& types);
  RechargePage* addPage(const ptc::PaymentGoldWithTypeEntity& type);
  RechargePage* addShopPage();
  void SelectRechargeType(int tab, bool entered);
  void showBalance();

  void askHowToPay();
  void pay(const std::vector<ptc::PaymentInfoWithBlances>& methods);
  void BuyChargepoint(const Bill& bill) const;
  void BuyChargepointWithGold(const ChargePoint& item, const Bill& otherwise);

  const int payType_;
  const std::string redeemCode_;
  ChargePoint item_;
  int cents_ = -1;
  GoldMethod method_ = GoldMethod::goldFirst;
  bool isPending_ = false;  // the offer, until the service has said how it can be paid

  TabColumn* column_ = nullptr;
  std::vector<RechargePage*> pages_;
  RichText* balance_ = nullptr;
};
