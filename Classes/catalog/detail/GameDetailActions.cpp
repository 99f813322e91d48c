// What can be done on a game's page besides starting it.

#include "Android/Advertisements.h"
#include "Android/Apps.h"
#include "Android/Toast.h"
#include "catalog/detail/GameDetailLayer.h"
#include "catalog/detail/GameSetting900PDialog.h"
#include "catalog/detail/info/GameDetailInfoPage.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/entries/Account.h"
#include "core/entries/Pay.h"
#include "core/entries/Saves.h"
#include "core/entries/Social.h"
#include "core/entries/Tasks.h"
#include "core/events/Tasks.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "protocol/WebProtocol6.h"
#include "protocol/WebProtocol9.h"
#include "ui/Spending.h"
#include "ui/WhenShown.h"
#include "ui/dialog/DialogMessage.h"

// Fits requests that take the game as a number through set_gameid, along with the version; the
// favourites and ranks requests take it as text through set_game_id and are filled by hand.
template <class Request>
static Request requestAbout(int game) {
  Request request;
  request.set_gameid(game);
  request.set_ver(Global::getVersionCode());
  return request;
}

/// Another device may have done already what the service refuses.
void GameDetailLayer::refused(const ServerFailure& failure) {
  // Code 0 means that the service did answer, so the page is loaded again to show what it now
  // holds; after other failures it stays as it is.
  if (failure.code == 0) GetGameInfo();
}

void GameDetailLayer::FavoritesGame() {
  // Taken before the request, so the answer flips the state that the user saw when pressing, and
  // the same value picks the action to send.
  const bool wasFavorite = game_.get_is_favorites() == 1;
  ptc::FavoritesGameHttp request;
  request.set_game_id(std::to_string(gameId_));
  const auto answered = [this, wasFavorite](const ptc::FavoritesGameHttp::response& reply) {
    game_.set_is_favorites(!wasFavorite);
    showFavorite();
    PopToast(reply.get_msg());
  };
  // Another device may have done it, or this one without hearing the answer.
  askServer(this, {Global::WEB_M_GET_GAME_LIST, wasFavorite ? "cancel_collect_game" : "collect_game"}, request,
            answered, [this] { GetGameInfo(); });
}

void GameDetailLayer::GetRankList() {
  // Ranks that are there are not fetched twice; a failure is silent and leaves none, so the next
  // call tries again.
  if (info_->hasRanks()) return;
  ptc::get_ranklist request;
  request.set_game_id(std::to_string(gameId_));
  const auto show = [this](const ptc::get_ranklist::response& reply) { info_->showRanks(reply.get_data().get_list()); };
  askServer(this, request, show, FAILURE_SILENT);
}

void GameDetailLayer::ShareGamePic() {
  const auto share = [this] { screens::showShareTitled(tr("share_game_title"), {"", "", shareUrl_, ""}); };
  if (!shareUrl_.empty()) return share();
  askServer(this, requestAbout<ptc::GetShareGamePic>(gameId_),
            [this, share](const ptc::GetShareGamePic::response& reply) {
              shareUrl_ = reply.get_data().get_share_url();
              // An answer without an address counts as unreadable; shareUrl_ stays empty, and the
              // next press asks afresh.
              if (shareUrl_.empty()) return toastFailure({ptc::REPLY_UNREADABLE});
              whenShown(this, "share", share);
            });
}

// --- Free play in idle hours

void GameDetailLayer::idlePressed(bool byTouch) {
  constexpr int forIdlePlay = 2, anyAdvert = -1;
  NorvaAnalytics(94);
  // Checked before an advert is asked for, so that nobody watches one for a game whose lock still
  // stands.
  if (locksOf(game_, MyUser::getLevel()).buy) return explainLock();
  // Only a touch screen can play the advert.
  byTouch ? screens::GetPlayVideoAd(forIdlePlay, anyAdvert, gameId_) : offerIdlePlay();
}

/// On stage only: an advert that is watched on another screen is not for this game.
void GameDetailLayer::listenToAdverts() {
  on(this, events::encourage_video_rules, [this](int source) {
    constexpr int own = 1, adMob = 2;
    // The event brings a source but no game, so this and the two handlers below first check that
    // this page offers idle play.
    if (!info_->offersIdlePlay()) return;
    // A source that has no advert to play here goes straight to the offer.
    if (source != own && source != adMob) return offerIdlePlay();
    const auto play = [source] { source == own ? GetVideoAd() : GetAdMobVideoAd(); };
    askUser(this, tr("gameinfo_idel_video_ad_tips"),
            {{tr("common_cancel")}, {tr("gameinfo_idel_video_ad_play"), play, true}});
  });
  on(this, events::get_video_ad_award_success, [this] {
    if (info_->offersIdlePlay()) getIdleGame();
  });
  // Without an advert the offer dialog takes its place, so idle play can still be claimed.
  on(this, events::no_video_ad, [this] {
    if (info_->offersIdlePlay()) offerIdlePlay();
  });
}

void GameDetailLayer::offerIdlePlay() {
  askUser(this, game_.get_free_msg(),
          {{tr("gameinfo_idle_rule_lab"), [this] { screens::openWebPage(game_.get_free_rules()); }},
           {tr("gameinfo_idel_get_game_lab"), [this] { getIdleGame(); }, true}});
}

// Reached from the offer's button and from the award event of an advert. Success loads the page
// again to show the new state, and a failure goes to refused.
void GameDetailLayer::getIdleGame() {
  const auto received = [this](const ptc::GetIdleGame::response& reply) {
    PopToast(spending::successText(reply.get_msg()));
    NorvaAnalytics(93);
    GetGameInfo();
  };
  spend(this, requestAbout<ptc::GetIdleGame>(gameId_), received, std::bind_front(&GameDetailLayer::refused, this));
}

// --- The premium mode

void GameDetailLayer::premiumPressed() {
  premiumHint_->setVisible(false);
  if (game_.get_allow_receive_fluxer() == 1) UserProfile::SetFluxerFreeTips(false);

  const auto buy = [this] { screens::openBuyGame(game_, true); };
  if (game_.get_in_fluxer_level() > 0) {
    Dialog* settings = GameSetting900PDialog::create(game_, this);
    settings->setOnDismissListener([this](Dialog*) {
      showPremiumButton();
      return true;
    });
    settings->show();
  } else if (game_.get_allow_receive_fluxer() >= 1) {
    const std::string& offer = game_.get_allow_receive_fluxer_desc();
    askUser(this, offer.empty() ? tr("fluxer_test_tips") : offer,
            {{tr("fluxer_buy_lab"), buy, true}, {tr("fluxer_get_free_lab"), [this] { GetFreeFluxer(); }}});
  } else {
    askUser(this, tr("gameinfo_buy_fluxer_tips"),
            {{tr("common_cancel")}, {tr("gameinfo_buy_fluxer_btn_lab"), buy, true}});
  }
}

void GameDetailLayer::GetFreeFluxer() {
  const auto received = [this](const ptc::HttpGetBase::response& reply) {
    PopToast(spending::successText(reply.get_msg()));
    GetGameInfo();
  };
  spend(this, requestAbout<ptc::HttpGetBase>(gameId_), received, std::bind_front(&GameDetailLayer::refused, this));
}

// --- Other screens

void GameDetailLayer::BuyGame() {
  if (!mayBuy(game_)) return PopToast(sf(tr("can_not_buy_game_tips"), game_.get_game_name()));
  NorvaAnalytics(75);
  // False asks for the game itself; premiumPressed opens the same screen with true.
  screens::openBuyGame(game_, false);
}

void GameDetailLayer::savesPressed() {
  // The reload must set hasRecord_ before it calls back, or this would ask again and again.
  if (!hasRecord_) return GetGameInfo([this] { savesPressed(); });
  // Here the lock on playing counts, whereas idlePressed looks at the lock on buying.
  if (locksOf(game_, MyUser::getLevel()).play) return explainLock();
  AnalyticsEvent("SaveBtnWithGameDetail");
  openSaves();
}

// Even one save on sale leads to the market; at 0 the game's saves open instead.
void GameDetailLayer::openSaves() const {
  game_.get_onsale_save_count() > 0 ? screens::openSaveMarket(game_) : screens::openSaves(gameId_, std::nullopt);
}
