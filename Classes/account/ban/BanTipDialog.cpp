/*
 * Shows the reason for a ban in a view that the up and down keys scroll, and offers an appeal.
 * showBanNotice() puts the parts together: it makes the notice, sets title and buttons, and shows
 * it.
 */
#include "account/ban/BanTipDialog.h"

#include "core/text/Markup.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Keys.h"

BanTipDialog::BanTipDialog(const std::string& reason) : reason_(withoutMarkup(reason)) {}

bool BanTipDialog::init() {
  if (!BigDialog::init()) return false;
  constexpr Size size{947, 482};
  setTitle(tr("welcome_account_ban_title"));
  view_ = add(getContainer(), ScrollView::create(), {575, 153, anchor::bottom, size});
  Text* text =
      addText(view_, reason_, 36, {0, 0, anchor::topLeft, {size.width, 0}}, Color::white, HorizontalAlignment::left);
  const float textHeight = text->getContentSize().height;
  view_->setInnerContainerSize({size.width, textHeight});
  // Read back because the container is never lower than the view: a text of 241 gets 482, and is
  // then placed at the top of that.
  const float height = view_->getInnerContainerSize().height;
  text->setPositionY(height);
  // A text longer than the view moves by 0.2, so five presses cover the whole way.
  step_ = 0.2f * textHeight / height;
  onKey(this, keys::up | keys::down, [this](int key) { scroll(keys::down.contains(key)); });
  return true;
}

void BanTipDialog::scroll(bool down) {
  position_ = std::clamp(position_ + (down ? step_ : -step_), 0.f, 1.f);
  view_->scrollToPercent(position_ * 100, 1);
}

void showBanNotice(const std::string& title, const std::string& reason, const std::string& account,
                   BanAppealDialog::Type type) {
  BanTipDialog* notice = BanTipDialog::create(reason);
  // Replaces the title that init() has set.
  notice->setTitle(title);
  notice->setButton(tr("common_sure"), true);
  notice->setButton(tr("welcome_appeal"), [=] {
    BanAppealDialog::create(account, type)->show();
    notice->dismiss();
  });
  notice->show();
}
