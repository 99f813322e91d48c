/*
 * Shows the state of the daily sign-in as one third of a picture strip with a day count on it, and
 * signs the user in on a click. The wallet reply drives this: it sets state, number and picture,
 * and is asked for on entering, on a push and after a sign-in. A click fetches the wallet once
 * more, then signs in at once or offers to renew a broken streak. A renewal that succeeds runs on
 * into the same sign-in and hands over its experience.
 */
#include "catalog/home/HomepageSigninTabItem.h"

#include "Android/Toast.h"
#include "catalog/home/HomepageReddot.h"
#include "catalog/home/RenewSigninDialog.h"
#include "core/Analytics.h"
#include "core/Purchase.h"
#include "core/entries/Account.h"
#include "core/entries/Pay.h"
#include "core/entries/Tasks.h"
#include "core/events/Catalog.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "net/NetImageCache.h"
#include "pay/LowBalance.h"
#include "ui/Listen.h"
#include "ui/Spending.h"
#include "ui/WhenShown.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/PressRules.h"

void HomepageSigninTabItem::onInit() {
  const Point frame = isSquare() ? Point{145, 175} : Point{100, 95};
  dayFrame_ = addPicture(this, "homepage_signin_frame.png", {frame.x, frame.y, anchor::center});
  days_ = add(this, GlyphLabel::create("0", "image/signinnumber.png", 32, 43), {frame.x, frame.y - 20, anchor::center});
  on<I_NlsNotify::kPush>(this, [this] { refreshWallet(); });
  whenInDoubt(this, [this](std::function<void()> known) { refreshWallet(std::move(known)); });
  addClickEventListener([this](Widget*) { onClick(); });
  SetNullState(true);
}

void HomepageSigninTabItem::onEnter() {
  HomepageTabItem::onEnter();
  refreshWallet();
}

void HomepageSigninTabItem::SetNullState(bool empty) {
  days_->setVisible(!empty);
  dayFrame_->setVisible(!empty);
  showPlaceholder(empty);
}

void HomepageSigninTabItem::refreshWallet(std::function<void()> known) {
  const auto show = [this, known](int, const std::string&, const ptc::my_wallet::response* reply) {
    if (!reply || reply->get_ret() != 0) return;
    showWallet(reply->get_my_wallet_info());
    if (known) known();
  };
  // News from the lobby doesn't end a reading that somebody waits for.
  ptc::send(lifetime(), ptc::my_wallet(), show, known ? "wallet in doubt" : "wallet");
}

void HomepageSigninTabItem::showWallet(const Wallet& wallet) {
  wallet_ = wallet;
  // A broken streak goes before a sign-in made today. The numbers of the states matter, since they
  // pick the third of the strip below.
  state_ = wallet.get_is_continue() >= 1 ? State::broken : wallet.get_is_sign_today() > 0 ? State::done : State::due;
  days_->setString(std::to_string(
      countOf(state_ == State::broken ? wallet.get_last_continuously_day() : wallet.get_continuously_day())));
  emit(events::HOMEPAGE_TAB_REDDOT_UPDATE);

  NetImageCache::getInstance()->DownloadFile(lifetime(), item.get_image(), [this](int code, const std::string& path) {
    if (code != 0) return;
    Texture* strip = TextureCache::getInstance().load(path);
    if (!strip) return void(files::remove(path));  // damaged: the next wallet brings it anew
    const Size third = isSquare() ? Size{290, 290} : Size{390, 190};
    // Day count and frame appear together with the strip, so no number stands on the placeholder
    // while the picture is loading.
    SetNullState(false);
    setNineSlice(false);
    // On a wide tile State::done, which is 1, starts at y = 190 and shows the second 390 by 190
    // part.
    setSpriteFrame(SpriteFrame::create(strip, {{0, third.height * static_cast<float>(state_)}, third}));
  });
}

void HomepageSigninTabItem::onClick() {
  ReportClick();
  // What shows may be yesterday's, or never have come.
  askServer(this, ptc::my_wallet(), [this](const ptc::my_wallet::response& reply) {
    showWallet(reply.get_my_wallet_info());
    signInOrRenew();
  });
}

void HomepageSigninTabItem::signInOrRenew() {
  // A negative price means that no renewal is on offer, and a broken streak then signs in
  // directly. A price of zero still brings up the dialog.
  const bool isRenewalSold = wallet_.get_renew_gold() >= 0;
  if (state_ != State::broken || !isRenewalSold) return signIn(0);
  whenShown(this, "renewal", [this] {
    RenewSigninDialog::create(
        wallet_, [this] { signIn(0); }, [this] { renew(); })
        ->ownedBy(this)
        ->show();
    noteUnaskedOffer();
  });
}

// The experience passed in is added to what the sign-in itself brings: 5 from a renewal and 10
// from the sign-in float up as one "+15EXP".
void HomepageSigninTabItem::signIn(int experience) {
  const auto done = [this, experience](const ptc::sign_in::response& reply) {
    const auto& record = reply.get_record();
    PopToast(reply.get_msg());
    NorvaAnalytics(90);
    whenShown(this, "signed in", [gained = record.get_gain_coupon()] {
      screens::inviteVisitor();
      if (!gained.get_coupon().empty()) screens::showGainedCoupons(gained);
    });
    HomepageUpdateReddot();
    walletChanged();
    showExperience(experience + countOf(record.get_add_exp()));
  };
  // Another device may have signed in.
  spend(this, ptc::sign_in(), done, FAILURE_PLAIN_TOAST, [this] { walletChanged(); });
}

// Renews first and signs in from the success handler, so a failed renewal never leads to a
// sign-in.
void HomepageSigninTabItem::renew() {
  const auto done = [this](const ptc::renew_signin::response& reply) {
    PopToast(reply.get_msg());
    signIn(countOf(reply.get_record().get_add_exp()));
  };
  const auto failed = [this](const ServerFailure& failure) {
    // The wallet is read again on failure too, as the state shown may be what the server disagreed
    // with.
    walletChanged();
    if (refusalOf(failure.ret) == Refusal::balanceTooLow) return askToRecharge({.at = SoldAt::balance});
    if (failure.code == 0) toastFailure(failure);
  };
  spend(this, ptc::renew_signin(), done, FAILURE_SILENT, failed);
}

void HomepageSigninTabItem::walletChanged() {
  refreshWallet();
  // The reflection holds a wallet of its own and asks for it itself. The cast gives null for a
  // tile without a reflection.
  if (auto* reflection = dynamic_cast<HomepageSigninTabItem*>(getReflection())) reflection->refreshWallet();
}

void HomepageSigninTabItem::showExperience(int experience) {
  constexpr float seconds = 0.8f;
  if (experience <= 0) return;
  const Point from = isSquare() ? Point{145, 210} : Point{195, 95}, to = isSquare() ? Point{145, 275} : Point{195, 175};
  Text* text = addText(this, sf("+%dEXP", experience), 42, {from.x, from.y, anchor::center});
  text->runAction(action::together({action::moveTo(seconds, to), action::fadeOut(seconds)}));
  // Removal waits as long as the fade, so the label goes when it can't be seen and repeated
  // sign-ins don't pile up labels.
  text->scheduleOnce("gone", seconds, [text](float) { text->removeFromParent(); });
}
