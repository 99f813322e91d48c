#pragma once

#include "tasks/invitations/InviteRules.h"
#include "ui/dialog/Dialog.h"

/// What one invited player's tasks bring, and the button that collects it.
class InviteGetAwardUserDialog : public Dialog {
 public:
  InviteGetAwardUserDialog(Node* parent, const ptc::InviteReward& reward, const ptc::InviteAccountInfo& account)
      : Dialog(parent), reward_(reward), account_(account) {}
  bool init() override;

 private:
  void ExchangeAward();

  const ptc::InviteReward reward_;
  const ptc::InviteAccountInfo account_;
};

/// What points buy.
class InvitePointExchangeDialog : public Dialog {
 public:
  InvitePointExchangeDialog(Node* parent, const ptc::InviteSelfInfo& own) : Dialog(parent), own_(own) {}
  bool init() override;

 private:
  void addOffer(ListView* list, const PointAward& award);

  const ptc::InviteSelfInfo own_;
};

/// Asks before points are spent.
class ExchangeTipsDilaog : public Dialog {
 public:
  explicit ExchangeTipsDilaog(const PointAward& award) : award_(award) {}
  bool init() override;

 private:
  void ExchangeAward();

  const PointAward award_;
};
