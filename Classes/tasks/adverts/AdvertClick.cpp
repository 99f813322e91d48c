/*
 * Reports a click on a list's advert in two steps, first for the list and then for the picture.
 * The touch positions are filled in only in touch mode; otherwise the touch goes out without them.
 */
#include "tasks/adverts/AdvertClick.h"

#include "Android/Advertisements.h"
#include "core/Analytics.h"
#include "protocol/WebProtocol1.h"
#include "ui/focus/FocusManager.h"

void reportAdvertClick(const std::string& picture, const Widget* cell, int list) {
  ptc::InfoListItemTouch touch;
  if (FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_TOUCH) {
    touch.set_down_x(static_cast<int>(cell->getTouchBeganPosition().x));
    touch.set_down_y(static_cast<int>(cell->getTouchBeganPosition().y));
    touch.set_up_x(static_cast<int>(cell->getTouchEndPosition().x));
    touch.set_up_y(static_cast<int>(cell->getTouchEndPosition().y));
  }
  InfoAdAnalytics(list);
  InfoItemClick(picture, touch.to_json());
}
