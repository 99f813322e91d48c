/*
 * Shows the client's version and leads to a newer one through the shared updater. Each entry hides
 * the buttons and shows what the updater knows; an optional update is then checked against the
 * server, while a forced one brings up the tips dialog or the progress at once. The event that
 * ends a check leads either to the new state or to another check later. A press on the update
 * button goes by market, network and finished package before anything is downloaded.
 */
#include "settings/updates/CheckUpdateScene.h"

#include "Android/Apps.h"
#include "Android/Device.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/events/Core.h"
#include "core/text/NorvaLanguage.h"
#include "core/update/NorvaUpdateTipsDialog.h"
#include "core/update/UpdateNotice.h"
#include "core/update/Updater.h"
#include "settings/InfoFrame.h"
#include "settings/updates/CheckUpdateDialogs.h"
#include "ui/Build.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"

static Updater& updater() {
  return *Updater::getInstance();
}

static bool isForced() {
  return updater().needUpdate() && updater().isForceUpdate();
}

static ptc::updateinfo::response::version knownVersions() {
  ptc::updateinfo::response reply;
  updater().getCheckResponse(reply);
  return reply.get_ver();
}

bool CheckUpdateScene::init() {
  if (!NorvaScene::init()) return false;
  addInfoFrame(this, tr("checkupdate_title"), "image/checkupdate_content.png");
  addText(this, sf("%s%s(%d)", tr("checkupdate_curver"), Global::getVersionName(), Global::getVersionCode()), 40,
          {960, 725});
  state_ = addText(this, "", 36, {960, 465})->setOneLine(1100);
  update_ = addButton(this, plainButton, tr("checkupdate_update"), {960, 370}, [this] { startUpdate(); });
  notes_ = addButton(this, {}, "", {960, 260}, [this] { showNotes(); });
  // Asked at each press, not once here, because the check may find a forced update while the scene
  // shows.
  setOnBackFunc([this] {
    if (!isForced()) Director::getInstance().removeScene(this);
  });
  NorvaAnalytics(43);

  // The event says only that a check has ended; isChecked() tells whether it succeeded.
  on(this, events::updater_event_checkfinish, [this] { updater().isChecked() ? changeUpdateState() : checkFailed(); });
  on(this, events::norvaupdatetips_event_yes, [this] { showProgress(); });
  return true;
}

void CheckUpdateScene::onEnter() {
  NorvaScene::onEnter();  // starts the check if none has succeeded
  // Hidden until changeUpdateState() knows the result: the notes button has no pictures before
  // that.
  for (Widget* part : {update_, notes_}) part->setVisible(false);
  state_->setString(tr("checkupdate_checking"));
  if (!updater().isChecked()) return;
  changeUpdateState();
  if (!isForced()) return checkUpdate();
  if (!getChildByName(UpdateNotice::dialogName)) {  // one may have waited below another screen
    auto* tips = NorvaUpdateTipsDialog::create(this);
    tips->setName(UpdateNotice::dialogName);
    tips->setVersionInfo(knownVersions().get_latest().get_desc());
    tips->show();
  }
  // A market update or mobile data needs the user's consent first, unless a download is already
  // running. Otherwise the progress dialog opens without starting anything: it only watches, and
  // turns to its retry question if the updater is neither busy nor done.
  const bool asksFirst = updater().isMarketUpdate() || Global::getNetworkState() == Global::NETWORK_MOBILE;
  if (!asksFirst || updater().isBusy()) showProgress();
}

/// What the updater knows may be as old as the process.
void CheckUpdateScene::checkUpdate() {
  ptc::updateinfo request;
  request.set_product(0);
  request.set_client_type(GetClientType());
  request.set_pid(Global::getChannelName());
  request.set_ver(std::to_string(Global::getVersionCode()));
  // Sent apart from the updater, which keeps its state until the answer proves it out of date.
  ptc::send(lifetime(), request, [this](int, const std::string&, const auto* reply) {
    if (!isRunning()) return;  // a game may have stopped the update; who comes back asks anew
    if (!reply || reply->get_ret() != 0 || !reply->has_ver()) {
      if (updater().needUpdate()) return;  // there is a newer version all the same
      updater().reset();
      return checkFailed();
    }
    const int latest = reply->get_ver().get_latest().get_ver();
    // With client 120 and 125 known to the updater, an answer of 125 changes nothing. An answer of
    // 126, or of 120, drops what is known and checks again. The end of that check leads to
    // changeUpdateState(), not back here, so it doesn't go round in circles.
    if (Global::getVersionCode() < latest && latest == knownVersions().get_latest().get_ver()) return;
    updater().reset();
    updater().checkAndDownload();
  });
}

void CheckUpdateScene::checkFailed() {
  state_->setString(tr("checkupdate_checkfailed"));
  // A check that fails again ends with the same event and comes back here, so the attempts go on
  // at intervals of five seconds.
  scheduleOnce("again", 5, [](float) { updater().checkAndDownload(); });
}

void CheckUpdateScene::changeUpdateState() {
  const bool newer = updater().needUpdate();
  // Without a newer version the notes are those of the current one, so the notes button has
  // something to show either way.
  releaseNotes_ = (newer ? knownVersions().get_latest() : knownVersions().get_current()).get_desc();
  state_->setString(newer ? tr("checkupdate_findnewver") + knownVersions().get_latest().get_name()
                          : tr("checkupdate_nonewver"));
  if (newer)
    notes_->loadTextures("image/checkupdate_newverinfo_normal.png", "image/checkupdate_newverinfo_press.png");
  else
    notes_->loadTextures("image/checkupdate_verinfo_normal.png", "image/checkupdate_verinfo_press.png");
  notes_->setVisible(true);
  update_->setVisible(newer);
  // Last, so that the focus goes to a button that has just been made visible.
  FocusManager::ChangeFocus(newer ? update_ : notes_);
}

void CheckUpdateScene::showNotes() {
  auto* dialog = make<CheckUpdateInfoDialog>(this);
  dialog->setVersionInfo(releaseNotes_);
  dialog->show();
}

void CheckUpdateScene::startUpdate() {
  // Before the network is looked at: a market update needs no download from here.
  if (updater().isMarketUpdate()) return UpdateForMarket();
  switch (Global::getNetworkState()) {
    case Global::NETWORK_NONE:
      return PopToast(tr("checkupdate_networkdisconnected"));
    case Global::NETWORK_MOBILE:
      askUser(this, tr("checkupdate_networkmobile"),
              {{tr("common_cancel"), nullptr, true}, {tr("common_sure"), [this] { download(); }}});
      return;
    default:
      // A package that has already arrived is installed, not fetched again.
      updater().isDownloadFinish() ? updater().setup() : download();
  }
}

void CheckUpdateScene::download() {
  showProgress();  // first: a download may fail at once
  updater().startDownload();
}

void CheckUpdateScene::showProgress() {
  constexpr char name[] = "progress";
  // The update button, the tips dialog and onEnter() may each ask for it; the name keeps it to one
  // at a time.
  if (getChildByName(name)) return;
  // Goes back through startUpdate(), so the network is looked at anew. If the updater no longer
  // knows of an update, the check has to come first.
  const auto retry = [this] { updater().needUpdate() ? startUpdate() : updater().checkAndDownload(); };
  auto* dialog = make<CheckUpdateProgressDialog>(this, retry);
  dialog->setName(name);
  dialog->show();
}
