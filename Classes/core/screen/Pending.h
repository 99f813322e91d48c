#pragma once

#include <optional>

#include "core/GameServerOffer.h"
#include "protocol/WebProtocol1.h"
#include "protocol/WebProtocol3.h"
#include "protocol/WebProtocol7.h"

/// What the rest of the client leaves for the next screen that enters; each is shown once.
struct Pending {
  inline static bool _NeedShowArenaWaitDialog = false;  ///< asks the lobby what the account plays; stays set
  /// A web page, which lies above all dialogs, goes for it. NLS drops it when the login ends.
  inline static std::optional<GameServerOffer> _ShowConnectGS;
  inline static bool _SaveShortVideoTips = false;
  inline static bool _ShowShareDialog = false;
  inline static ptc::get_messagelist::response::messagelist::message_entity::actionParams _ActionParams;
  inline static bool _ChatConverstationDialog = false;
  inline static bool _ShowBuyVipDialog = false;
  inline static bool _ShowBuyVipDialogFoceseSvip = false;
  inline static bool _PlayVideo = false;
  inline static ptc::GetVideoInfoById::response _PlayVideoParams;
  inline static bool _ShowYoumiDialog = false;
  inline static int _VideoAdId = 0;
  inline static bool _ShowVideoAdDialog = false;
  inline static bool offerWall = false;

  /// The arena game that the account waits for; none with an id below 1.
  inline static ptc::gameentity _arenaGameEntity;

  /// It was left for the user who was logged in.
  static void clear() {
    _NeedShowArenaWaitDialog = _SaveShortVideoTips = _ShowShareDialog = _ChatConverstationDialog = _ShowBuyVipDialog =
        _ShowBuyVipDialogFoceseSvip = _PlayVideo = _ShowYoumiDialog = offerWall = _ShowVideoAdDialog = false;
    _arenaGameEntity = {};
  }
};
