#pragma once

#include "ninja/cards/NinjaRules.h"

/// A team while it is being built: the lead first, then up to two helpers. Each wears its chosen skin.
class NinjaTeam {
 public:
  enum Tokens { unsaid = -1, noToken = 0, oneToken = 1 };

  const std::vector<Ninja>& members() const { return members_; }
  int size() const { return static_cast<int>(members_.size()); }
  bool canFight() const { return size() >= 2; }
  bool isFull() const { return size() >= 3; }

  void add(const Ninja& ninja);
  void undo();

  /// Those who can take the next place.
  std::vector<Ninja> candidatesAmong(const std::vector<Ninja>& ninjas) const;
  /// As the lobby takes it for a fight, and the service to keep it. Empty until it can fight.
  std::string json(ptc::NinjaTeamConfig config, Tokens tokens) const;

 private:
  std::vector<Ninja> members_;
};
