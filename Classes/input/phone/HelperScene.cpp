/*
 * Builds the screen with a picture, a button for each of the two phone dialogs and, unless the
 * shop's code is hidden, a touch area that opens the shop.
 */
#include "input/phone/HelperScene.h"

#include "Android/Apps.h"
#include "core/Analytics.h"
#include "core/Utils.h"
#include "core/text/NorvaLanguage.h"
#include "input/PlainBackground.h"
#include "input/phone/HelperDialogs.h"
#include "input/phone/HelperServer.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusMoves.h"
#include "ui/hints/JoystickTipsWidget.h"

bool HelperScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addPlainBackground(this);
  addPicture(this, HideTaoBaoCode() ? "image/helper_content_notaobao_code.webp" : "image/helper_content.webp",
             {960, 540});
  addScreenTitle(this, tr("helper_title"));
  // Depends on the same condition as the picture, so there is no touch area where the picture
  // shows no code.
  if (!HideTaoBaoCode()) addTouchArea(this, {1221, 363, anchor::bottomLeft, {400, 400}}, [] { OpenNorvaTaobao(); });
  addButton(this, plainButton, tr("helper_down_helper_title"), {200, 140, anchor::left},
            [this] { make<NorvaTaoBaoDialog>(this)->show(); });
  cannotConnect_ = addButton(this, plainButton, tr("helper_cantconnect"), {687, 140, anchor::left},
                             [this] { make<HelperQRDialog>(this)->show(); });
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  // Starts the server if it isn't running and restarts it if the address has changed, so that a
  // phone can connect from here.
  HelperServer::getInstance()->followNetwork();
  NorvaAnalytics(39);
  return true;
}

void HelperScene::onEnter() {
  NorvaScene::onEnter();
  focusUnlessTaken(cannotConnect_);
}
