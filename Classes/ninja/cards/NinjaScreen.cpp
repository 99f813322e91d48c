/*
 * Builds the pieces that the card screens and dialogs have in common, from the frame of a whole
 * screen down to a line with a former price. The builders hang their nodes in the parent they are
 * given. whenFocused adds no node, but gives an existing widget a callback.
 */
#include "ninja/cards/NinjaScreen.h"

#include "core/screen/NorvaScene.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

void addNinjaFrame(NorvaScene* screen, const std::string& title) {
  screen->setBackEnable(true);
  addPicture(screen, "image/ninja_scene_bk.webp", {0, 0, anchor::bottomLeft, Director::designSize});
  addScreenTitle(screen, title);
  addUsualHints(screen);
}

Layout* addNinjaPanel(Dialog* dialog, const std::string& title) {
  return addFrame(dialog, {1149, 786}, title);
}

ListView* addSidewaysList(Node* parent, const Place& place) {
  ListView* list = ListView::create();
  list->setDirection(ScrollView::Axis::horizontal);
  list->setScrollBarEnabled(false);
  return add(parent, list, place);
}

void whenFocused(Widget* widget, std::function<void(const Rect&)> function) {
  widget->setFocusChangedCallback([widget, function = std::move(function)](Widget*, Widget* gained) {
    if (gained == widget && FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY)
      function(widget->getWorldBoundingBox());
  });
}

Layout* addFormerPrice(Node* parent, int gold, const Place& place) {
  Layout* line = addLayout(parent, place);
  // The label is measured first, because the price starts where it ends: a label 60 wide puts the
  // price at x 60, and the line gets 60 plus the price's width.
  const Size label = addText(line, tr("orgin_lab"), 26, {0, 0, anchor::bottomLeft}, colors::grey)->getContentSize();
  const Text* price = addStruckText(line, std::to_string(gold), 26, {label.width, 0, anchor::bottomLeft});
  line->setContentSize(label.width + price->getContentSize().width, label.height);
  return line;
}
