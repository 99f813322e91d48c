/*
 * Shows two pictures in the same place, of which one is visible at a time. A click on the first
 * reveals the second, and a click on that closes the dialog.
 */
#include "pay/buy/FirestShowBuyGameDialog.h"

#include "ui/Build.h"
#include "ui/Spending.h"
#include "ui/focus/FocusManager.h"

bool FirestShowBuyGameDialog::init() {
  if (!Dialog::init()) return false;
  setDismissOnControllerKey(BUTTON_B);
  Layout* content = Layout::create();
  ImageView* gold = addPicture(content, "image/firest_show_buygame_gold_dialog.png", {0, 0, anchor::bottomLeft});
  ImageView* coin = addPicture(content, "image/firest_show_buygame_coin_dialog.png", {0, 0, anchor::bottomLeft});
  content->setContentSize(gold->getContentSize());
  setContentNode(content);
  // The pictures stand in for buttons, so touch and focus have to be switched on for them.
  for (ImageView* page : {gold, coin}) {
    page->setTouchEnabled(true);
    page->setFocusEnabled(true);
  }
  coin->setVisible(false);
  gold->addClickEventListener([gold, coin](Widget*) {
    if (!spending::hasPaused()) return;  // it comes once
    gold->setVisible(false);
    coin->setVisible(true);
    // The focus must move along, or it would stay on the picture that was just hidden.
    FocusManager::ChangeFocus(coin);
  });
  coin->addClickEventListener([this](Widget*) { dismiss(); });
  FocusManager::ChangeFocus(gold);
  return true;
}
