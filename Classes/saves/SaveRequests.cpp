/*
 * Requests and messages shared by the screens of saves. Changes go out through deleteSave() or
 * copySave(), and news of them travels as a lobby push, which announceSavesChanged() imitates so
 * that listeners need only one path. The questions before a deletion or a copy share one helper,
 * which closes the options once the user says yes.
 */
#include "saves/SaveRequests.h"

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/entries/Input.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol5.h"
#include "ui/Listen.h"
#include "ui/dialog/DialogMessage.h"

static constexpr int savesChanged = 2;  // among the lobby's pushes

static ptc::get_my_serial_list serialsOf(int game) {
  ptc::get_my_serial_list request;
  request.set_gameid(game);
  request.set_ver(Global::getVersionCode());
  return request;
}

void loadSerials(Node* page, int game, std::function<void(const std::vector<Serial>&)> onSerials) {
  loadSaves(page, serialsOf(game),
            [onSerials](const ptc::get_my_serial_list::response& reply) { onSerials(reply.get_serialssave()); });
}

void deleteSave(Node* owner, const std::string& action, int game, const Save& save, std::function<void()> readAnew) {
  // When either check refuses, nothing is sent and readAnew isn't called.
  if (screens::refusesPress() || !spending::hasPaused()) return;
  ptc::savedel request;
  request.set_gameid(game);
  request.set_saveid(save.get_id());
  const auto deleted = [readAnew](const ptc::savedel::response&) {
    noteDeed();
    NorvaAnalytics(98);
    PopToast(tr("save_del_success_tips"));
    readAnew();
  };
  // readAnew is also the failure handler, so the list is refreshed on both outcomes.
  askServer(owner, {"GameSave", action}, request, deleted, FAILURE_RETRY, readAnew);
}

void whenCopyArrives(Node* screen, int game, std::function<int()> target, const std::vector<Serial>& before,
                     std::function<void()> copied) {
  whenInDoubt(screen, [=](std::function<void()> known) {
    const auto compare = [=](int, const std::string&, const ptc::get_my_serial_list::response* reply) {
      // The doubt stays open after a failed answer, because known() is called only once a good
      // list is there to compare.
      if (!reply || reply->get_ret() != 0) return;
      known();
      // The target is asked for now and not at registration, as the last copy may have gone to
      // another serial since.
      if (hasNewSave(target(), before, reply->get_serialssave())) copied();
    };
    ptc::send(screen->lifetime(), serialsOf(game), compare);
  });
}

void onSavesChanged(Node* node, std::function<void()> function) {
  on<I_NlsNotify::kPush>(node, [function](const DiriziDara::NlsNotify& push) {
    if (push.subType == savesChanged) function();
  });
}

void announceSavesChanged() {
  // The event carries the address of this local push, so listeners may use it only while emit()
  // runs.
  const DiriziDara::NlsNotify push{savesChanged, ""};
  emit(Messages<I_NlsNotify::MSG_DATA_TYPE>::event, NLSEventData(I_NlsNotify::kPush, &push));
}

bool checkUploaded(const Save& save) {
  if (isUploading(save)) PopToast(tr("gameinfo_save_uploading_tips"));
  return !isUploading(save);
}

// The no button has no function of its own, so the options stay open behind the question.
static void confirm(Node* owner, Dialog* options, const std::string& question, const std::string& no,
                    const std::string& yes, std::function<void()> action) {
  // The reference keeps the options alive for as long as the question can still be answered with
  // yes.
  const auto goOn = [options = RefPtr(options), action] {
    options->dismiss();
    action();
  };
  askUser(aboveAll(owner), question, {{no}, {yes, goOn}})->setDismissOnControllerKey(BUTTON_B);
}

void askToDelete(Node* owner, Dialog* options, std::function<void()> yes) {
  confirm(owner, options, tr("save_del_tips"), tr("common_cancel"), tr("common_sure"), std::move(yes));
}

void askToCopy(Node* owner, Dialog* options, std::function<void()> yes) {
  confirm(owner, options, tr("save_userdialog_copy_dialog_message"), tr("cancel_copy"), tr("continue_copy"),
          std::move(yes));
}
