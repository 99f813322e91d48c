#include "social/profile/TestSkinShade.h"

#include "core/entries/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/Spending.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"

static void returnToShop() {
  Director::getInstance().popScene();
}

bool TestSkinShade::init() {
  if (!Dialog::init()) return false;
  setName("TestSkinShade");
  setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  Layout* content = addTouchArea(nullptr, {0, 0, {}, Director::designSize}, [this] { offer(); });
  content->setFocusEnabled(true);
  setContentNode(content);
  FocusManager::ChangeFocus(content);
  onKey(content, keys::back, returnToShop);
  whenInDoubt(this, [](std::function<void()> known) {
    known();
    returnToShop();  // which reads anew what is owned
  });

  ImageView* bar = addNineSlice(content, "game_trialtip_background.png", {1846, 986, anchor::right, {660, 65}});
  RichText* tip = add(bar, RichText::create(), {330, 32.5, anchor::center});
  const bool byTouch = FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_TOUCH;
  tip->append(RichText::text(tr(byTouch ? "test_skin_tip_touch" : "test_skin_tip_joystick"), 36));
  if (!byTouch) tip->append(RichText::picture("test_skin_a.png"));
  return true;
}

void TestSkinShade::offer() {
  CheckBoxItem* wear = CheckBoxItem::create(tr("test_skin_buy_and_dress"));
  wear->setCheck(true, false);
  const auto buy = [this, wear = RefPtr<CheckBoxItem>(wear)] {
    wearAfterBuying = wear->isCheck();
    screens::BuyChargePointUtils(plainSaleOf(offer_), this, Currency::gold, nullptr);
  };
  DialogMessage* prompt =
      askUser(aboveAll(this), sf(tr("test_skin_dialog_title"), skin_.get_skin_name(), offer_.get_gold()),
              {{tr("test_skin_return_shop"), returnToShop}, {tr("test_skin_buy_confirm"), buy, true}});
  add(prompt->getContainer(), wear, {prompt->getContainer()->getContentSize().width / 2, 196, anchor::bottom});
}
