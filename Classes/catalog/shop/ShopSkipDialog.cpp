/*
 * Offers a skin to try or to buy. Trying builds a skin record from the goods, whose colours come
 * as JSON text, and opens the profile with it; buying goes through buyGoods() and then offers a
 * jump to the user's profile. Either way the dialog closes without waiting for an answer.
 */
#include "catalog/shop/ShopSkipDialog.h"

#include <json/json.h>

#include "catalog/shop/ShopPurchase.h"
#include "core/Analytics.h"
#include "core/entries/Social.h"
#include "core/events/Catalog.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "protocol/Json.h"
#include "ui/Spending.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/player/SkinManagement.h"

/// Nothing when the text is no JSON object. A colour that is no text doesn't spoil the others.
static std::optional<ptc::skin::color> readColors(const std::string& json) {
  Json::Value given;
  if (!ptc::parseJson(json, given) || !given.isObject()) return {};
  Json::Value texts(Json::objectValue);
  // The values are turned into text one by one, because asString() throws on an object or array:
  // {"a":5,"b":[1]} becomes {"a":"5","b":""}.
  for (const std::string& name : given.getMemberNames())
    texts[name] = given[name].isObject() || given[name].isArray() ? "" : given[name].asString();
  ptc::skin::color colors;
  colors.from_json(texts.toStyledString());
  return colors;
}

bool ShopSkipDialog::init() {
  if (!Dialog::init()) return false;
  closeIfOutdated(this);
  Layout* panel = addFrame(this, {856, 500});
  addText(panel, offerText(goods_.get_goods_info().get_skin_name(), goods_), 36, {428, 300, anchor::bottom})
      ->setMaxLineWidth(760);
  CheckBoxItem* use = add(panel, CheckBoxItem::create(tr("gameshop_buy_tips")), {428, 55, anchor::bottom});
  use->setCheck(true, false);
  addButton(panel, smallTitleButton, tr("gameshop_test_skip"), {408, 115, anchor::bottomRight}, [this] { trySkin(); });
  FocusManager::ChangeFocus(addButton(panel, smallTitleButton, tr("gameshop_buy_skip"), {448, 115, anchor::bottomLeft},
                                      [this, use] { buy(use->isCheck()); }));
  return true;
}

void ShopSkipDialog::trySkin() {
  const ptc::GoodsInfo& info = goods_.get_goods_info();
  const auto colors = readColors(info.get_color());
  // Without a readable JSON object nothing is reported or opened, and the dialog stays.
  if (!colors) return;
  ptc::skin skin;
  skin.set_skin_id(std::to_string(info.get_skin_id()));
  skin.set_skin_name(info.get_skin_name());
  skin.set_color(*colors);
  skin.set_pic_url(info.get_pic_url());
  skin.set_plist_url(info.get_plist_url());
  NorvaAnalytics(191);
  // The price goes along with the skin, taken from the same goods that buy() would pay for.
  screens::tryProfileSkin(skin, goods_.get_chargepoint());
  dismiss();
}

void ShopSkipDialog::buy(bool use) {
  // Works on copies, since the dialog is dismissed before the purchase need be answered.
  buyGoods(parentNode(), goods_, [screen = parentNode(), goods = goods_, use] {
    emit(events::updata_skip_status, goods);
    if (use) SkinManagement::getInstance()->reportUserSkin(std::to_string(goods.get_goods_info().get_skin_id()));
    // The question comes whether or not the skin is put on.
    askUser(screen, tr("gameshop_skip_successTips"),
            {{tr("common_cancel")},
             {tr("gameshop_skip_jump"), [] { screens::openProfile(MyUser::getAccountID()); }, true}});
  });
  dismiss();
}
