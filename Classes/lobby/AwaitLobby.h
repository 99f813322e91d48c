#pragma once

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/SignOut.h"
#include "ui/Listen.h"

/// For an answer that the user waits for; its request has been sent. The function hears each message of this type until
/// it says true: that one was the answer. When the link is lost or the lobby stays silent, the user is told so and
/// `onSilence` runs.
template <auto type, class F>
void awaitLobby(Node* asker, F take, std::function<void()> onSilence) {
  Node* wait = Node::create();
  asker->addChild(wait);
  on<type>(wait, [wait, take = std::move(take)](const DiriziDara::RecordOf<DiriziDara::NlsRecords, type>& answer) {
    if (take(answer)) wait->removeFromParent();
  });
  const auto giveUp = [wait, onSilence = std::move(onSilence)](const char* why) {
    PopToast(tr(why));
    wait->removeFromParent();
    onSilence();
  };
  on<I_NlsNotify::kLinkLost>(wait, [giveUp] { giveUp("nls_unconnect_tips"); });
  wait->scheduleOnce("silence", Global::HTTP_REQUEST_TIMEOUT / 1000.f,
                     [giveUp](float) { giveUp("nls_request_server_timeout"); });
}

/// For an answer that the lobby's client tells the user of, on whatever screen they are by then.
template <auto type>
void tellOfSilence() {
  Node* asker = Node::create();
  addUntilSignOut(asker);
  const auto end = [asker] { asker->removeFromParent(); };
  const auto take = [end](const auto&) {
    end();
    return true;
  };
  awaitLobby<type>(asker, take, end);
}
