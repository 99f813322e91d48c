#pragma once

#include "core/Screens.h"
#include "core/screen/NorvaScene.h"
#include "protocol/WebProtocol1.h"

/// The first screen, and the way back in: the start animation, then the guide pages, the login page, or a login without
/// either. Opened again for a new login it shows the login page alone.
class WelcomScene : public NorvaScene, public ScreenOfKind {
 public:
  /// In bind mode the user, a visitor so far, makes a real account.
  explicit WelcomScene(bool relogin = false, bool bindMode = false)
      : ScreenOfKind(ScreenKind::welcome), relogin_(relogin), bindMode_(bindMode) {}
  bool init() override;

  /// In bind mode: the token that the visitor had. It isn't stored any more.
  const std::string& visitorToken() const { return visitorToken_; }

  // What the last login brought, for other screens.
  inline static ptc::BalanceAction _BalanceAction;

 private:
  const bool relogin_, bindMode_;
  std::string visitorToken_;
};
