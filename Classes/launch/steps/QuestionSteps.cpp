/*
 * Builds the steps that ask the user something or check a condition before a game starts. The
 * PrecedeListItem functions only wrap a lambda; it runs when the chain reaches it, and ends
 * through its PrecedeStep, often from a dialog's callback. What they ask about lies in the shared
 * param(), so the steps that fill it must come earlier. A step that waits for an answer in a
 * dialog hides the waiting dialog first.
 */
#include "Android/Toast.h"
#include "core/Utils.h"
#include "core/entries/Catalog.h"
#include "core/entries/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "input/gamepad/JoystickManager.h"
#include "launch/rooms/RoomPasswdInputDialog.h"
#include "launch/rooms/Rooms.h"
#include "launch/steps/Steps.h"
#include "lobby/speed/RegionSpeed.h"
#include "lobby/speed/SpeedSingleTestDialog.h"
#include "protocol/Send.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/player/PlayerMarks.h"

// `refuses` is asked at the click and not when the question appears, so it judges the state at
// that moment. If it returns true, the yes counts as a failure; the default lets each yes succeed.
static void confirm(
    const PrecedeStep& step, const std::string& question, const std::string& yes,
    bool (*refuses)() = [] { return false; }) {
  step.hideWaiting();
  askUser(aboveAll(step.owner()), question,
          {{tr("common_cancel"), [step] { step.fail(); }}, {yes, [step, refuses] { step.report(!refuses()); }, true}})
      ->setDismissOnBackKey(false)
      ->setDismissOnTouchOutside(false);
}

PrecedeListItem GamePrecedeJoinGameTipsItem() {
  // __func__ stands outside the lambda and so gives this function's name, which the chain logs and
  // reports. Inside, it would name the lambda's call operator.
  return {__func__, [](const PrecedeStep& step) {
            const GameSceneParam& session = step.param().session;
            confirm(step, sf(tr("room_join_game_tips"), session.getRoomName(), session.getGameName()),
                    tr("common_sure"), refusesRoom);
          }};
}

PrecedeListItem GamePrecedeObserveGameTipsItem(const std::string& nickname) {
  return {__func__, [nickname](const PrecedeStep& step) {
            confirm(step, sf(tr("userprofile_observe_tip"), shownName(nickname)), tr("userprofile_observe"));
          }};
}

PrecedeListItem GamePrecedeJoinGamePasswdItem() {
  return {__func__, [](const PrecedeStep& step) {
            step.hideWaiting();
            RoomPasswdInputDialog* dialog = RoomPasswdInputDialog::create("", tr("room_passwd_enter_room"));
            dialog->setOnPasswdCompleteFunc([step](bool confirmed, const std::string& password) {
              step.param().password = password;
              if (confirmed && password.empty()) tellUser(aboveAll(), tr("room_passwd_empty"));
              // The order matters: refusesRoom() is asked only about a confirmed password that is
              // not empty. An empty one fails after the message above, a cancelled dialog fails
              // without it.
              step.report(confirmed && !password.empty() && !refusesRoom());
            });
            dialog->ownedBy(step.owner())->show();
          }};
}

PrecedeListItem GamePrecedeServerSpeedItem(int id) {
  return {__func__, [id](const PrecedeStep& step) {
            const bool isExclusive = !step.param().session.game().get_region_list().empty();
            const Server* server = Server::getInstance();
            const auto region = isExclusive ? server->GetExclusiveRegionByID(id) : server->GetRegionByID(id);
            if (!region) PopToast(tr("speed_not_found_region"));
            // A speed of 0 or more counts as measured: at 0 the step succeeds without a test, at
            // -1 the test follows. An unknown region fails here, so *region below has a value.
            if (!region || speedOf(*region) >= 0) return step.report(region.has_value());

            step.hideWaiting();
            SpeedSingleTestDialog* test = SpeedSingleTestDialog::create(*region);
            test->setOnComplete1Func(tr("common_cancel"), [step](const auto&...) { step.fail(); });
            test->setOnComplete2Func(tr("common_complete"), [step](const auto&...) { step.succeed(); });
            test->setOnStopFunc([step] { step.fail(); });
            test->show();
          }};
}

PrecedeListItem GamePrecedeBuyGameItem() {
  return {__func__, [](const PrecedeStep& step) {
            const GameSceneParam& session = step.param().session;
            // The report is only posted, so the chain and `session` still exist for the lines
            // below.
            step.report(!session.WhetherGameExpired());
            if (!session.WhetherGameExpired()) return;
            // The game is copied, because the chain and its param() have ended by the time the
            // user presses the button. The question is not hung on the step's owner for the same
            // reason.
            const auto buy = [game = session.game()] {
              screens::GameBuyDialog(game.get_chargepoints(), game.get_svip_level() > 0, game.get_forbid_gift() == 0,
                                     false);
            };
            askUser(aboveAll(), tr("room_no_time"), {{tr("common_cancel")}, {tr("room_no_time_buy"), buy, true}});
          }};
}

PrecedeListItem GamePrecedeCheckGameController(int account) {
  return {__func__, [account](const PrecedeStep& step) {
            if (FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_TOUCH || Utils::ISPHONE ||
                JoystickManager::getInstance()->getValidCount() > 0)
              return step.succeed();
            ptc::GetUserInfo request;
            request.set_account_ids(std::to_string(account));
            request.set_extra("h");
            ptc::send(step.owner()->lifetime(), request,
                      [step](int, const std::string&, const ptc::GetUserInfo::response* reply) {
                        std::string picture;  // which isn't worth a failure
                        if (reply && !reply->get_users_info().empty())
                          if (const auto& played = reply->get_users_info().front().get_history_games(); !played.empty())
                            picture = played.front().get_title_pic();
                        // Hidden only now, so that the waiting dialog covers the time of the
                        // request.
                        step.hideWaiting();
                        screens::showNoGamepad(step.owner(), picture, [step] { step.succeed(); });
                      });
          }};
}

PrecedeListItem GamePrecedeWin32CheckGameController() {
  return {__func__, [](const PrecedeStep& step) { step.succeed(); }};
}
