#pragma once

#include "core/Base.h"
#include "core/Purchase.h"
#include "core/Sale.h"
#include "protocol/WebProtocol6.h"

/// The road from "start" to a place in the lobby's battle queue: play time, regions, the request, and the waiting
/// dialog when the lobby has taken it. A child of the screen that has the start button; its questions lie on that.
///
///   join_ = add(this, ArenaJoin::create(game, {.onSent = [this] { leave(); }}), {});
///   join_->StartGame(team.to_json());
class ArenaJoin : public Node {
 public:
  using OwnRecord = ptc::GetArenaInfo::response::ArenaInfo::MyArenaInfo;
  /// What the screens differ in.
  struct Options {
    /// Analytics events, for a user who goes to buy the membership that the game needs.
    std::string vipEvent = "BuyVipWithGameArenaScene", svipEvent = "BuySvipWithGameArenaScene";
    bool reportsRegionChoice = false;
    std::function<void()> onSent = nullptr;
  };

  /// The record names the arena and its room type.
  static ArenaJoin* create(const ptc::gameentity& game, Options options) {
    return make<ArenaJoin>(game, std::move(options));
  }
  ArenaJoin(ptc::gameentity game, Options options) : game_(std::move(game)), options_(std::move(options)) {}
  bool init() override;

  const ptc::gameentity& game() const { return game_; }
  /// What the service says of the arena now.
  void take(const OwnRecord& own);

  /// A card arena's team goes along as JSON.
  void StartGame(const std::string& team = "");
  /// Lets the user edit the choice of regions, and joins nothing.
  void changeRegions();
  void BuyGame();

 private:
  void start(const std::string& team);
  void readExpiry(std::function<void()> known);
  /// False when the user was asked to buy time or to test the regions first.
  bool isReady();
  void SelectArenaServer(bool join, const std::string& team);
  void joinChosen(const std::string& team);
  void send(const std::vector<int>& regions, const std::string& team);
  void joined();

  void buy(Sale sale, Currency currency);
  /// True when the game is sold for coins to members only, and the user was told so.
  bool offersMembership();

  ptc::gameentity game_;
  const Options options_;
};

/// Tests the regions that host the game; the choice among them follows.
void SpeedAllServer(const ptc::gameentity& game);
