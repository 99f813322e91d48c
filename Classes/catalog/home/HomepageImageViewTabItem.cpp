/*
 * Shows a tile's picture, opens its target on a click, and marks it as new until the user has
 * opened it. The constructor works out the key for the "new" flag, updateNewFlag looks it up in
 * the database with each update of the news, and onClick stores it.
 */
#include "catalog/home/HomepageImageViewTabItem.h"

#include <algorithm>
#include <boost/algorithm/string/case_conv.hpp>

#include "Android/Apps.h"
#include "catalog/home/HomepageReddot.h"
#include "core/DBUtil.h"
#include "core/events/Catalog.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"

HomepageImageViewTabItem::HomepageImageViewTabItem(const Item& item, bool isReflection)
    : HomepageTabItem(item, isReflection) {
  // Only a tile with an end but no start can be new. The key hashes place, size, picture and
  // target, so a change to one of them makes the tile new again.
  if (!item.has_hide_after() || item.has_show_after()) return;
  newFlagKey = MD5(sf("%d-%d-%d-%d-%s-%d-%d-%s", item.get_x(), item.get_y(), item.get_width(), item.get_height(),
                      item.get_image(), item.get_item_id(), item.get_function(), item.get_param()));
}

void HomepageImageViewTabItem::onInit() {
  loadPicture();
  addClickEventListener([this](Widget*) { onClick(); });
  on(this, events::HOMEPAGE_REDDOT_UPDATE, [this] { updateNewFlag(); });
}

void HomepageImageViewTabItem::loadPicture() {
  // A locked tile without a lock picture keeps its usual one.
  const bool lockPicture = isLocked() && !item.get_lock_image().empty();
  const std::string url = boost::to_lower_copy(lockPicture ? item.get_lock_image() : item.get_image());
  if (url.starts_with("http"))
    showRemotePicture(url);
  else if (!item.get_image().empty())
    loadTexture(item.get_image());
}

void HomepageImageViewTabItem::updateNewFlag() {
  SetNewFlagVisible(!newFlagKey.empty() && !DBUtil::getInstance()->HasHomepageNewFlagSign(newFlagKey));
}

void HomepageImageViewTabItem::onClick() {
  constexpr int gameDetails = 1, helper = 12, controllerEditor = 40;
  if (isLocked()) {
    tellUser(aboveAll(), item.get_lock_tips());
    return;
  }
  const int function = item.get_function();
  if (function == gameDetails) AnalyticsEvent("HomeItemToGameDetailScene");
  if (function == helper) AnalyticsEvent("HomeToHelperScene");
  // The controller editor opens only in touch mode; otherwise the user gets a notice, and the
  // click is not reported.
  if (function == controllerEditor && FocusManager::getFocusMode() != FocusManager::FOCUS_MODE_TOUCH) {
    askUser(aboveAll(), tr("game_controller_edit_waring"), {{tr("game_controller_edit_sure")}});
    return;
  }
  ReportClick();
  GoAnyWhere(function, item.get_param());
  if (newFlagKey.empty() || !GetNewFlagVisible()) return;
  // Stored before the update, as updateNewFlag reads the database.
  DBUtil::getInstance()->InsertHomepageNewFlagSign(newFlagKey);
  HomepageUpdateReddot();
}
