#pragma once

// The steps between the wish to play or watch and the game's screen. They run one after the other on the main thread,
// behind a waiting dialog, up to the first that fails; that one has told the user why.
//
//   startGame(watchedGame(game), {GamePrecedeGameInfoItem(), GamePrecedeRequestObseverItem(),
//   GamePrecedeStartupGameItem()});

#include "core/Base.h"
#include "stream/GameSceneParam.h"
#include "ui/WhenShown.h"

/// What the steps read and fill.
struct PrecedeParam {
  int gameId = -1;
  GameSceneParam session;
  std::string password;                      ///< of the room
  DiriziDara::NlsRunningGames runningGames;  ///< once the lobby has been asked
};

// What a start begins with.
PrecedeParam handedOut(const DiriziDara::NlsConnectGSInfo& server);
PrecedeParam watchedGame(const GameSceneParam::ObservableGame& game, const GameSceneParam::ObserveGsInfo& seat = {});
PrecedeParam roomGame(const GameSceneParam::Room& room, const std::string& password = "");
/// What the account plays, or else what it watches.
PrecedeParam runningGame(const DiriziDara::NlsRunningGames& games);

/// The owner's side of a chain: it keeps what the steps gather, and tells the owner how far they have come.
class PrecedeParamHelper {
 public:
  /// Hears PrecedeList::START, the name of each step that has succeeded, and PrecedeList::END.
  using Complete = std::function<void(const PrecedeParam&, std::string_view name)>;

  PrecedeParamHelper(PrecedeParam value, Complete complete)
      : value_(std::move(value)), complete_(std::move(complete)) {}

  PrecedeParam& OnItemParam() { return value_; }
  void OnItemComplete(std::string_view name) const { complete_(value_, name); }

 private:
  PrecedeParam value_;
  Complete complete_;
};

class PrecedeList;

/// A step's hold on its chain. Copies go into the callbacks from which the step may end. The first report counts, and
/// when the last copy goes without one the step has failed: so no way out of a dialog leaves the user waiting. Reports
/// to a chain that has ended do nothing.
class PrecedeStep {
 public:
  explicit PrecedeStep(PrecedeList* list);

  void report(bool succeeded) const;
  void succeed() const { report(true); }
  void fail() const { report(false); }

  // Only while the chain lives, as in callbacks that end with owner().
  PrecedeParam& param() const;
  /// For the step's requests, listeners, timers and dialogs. It ends with the step.
  Node* owner() const;
  /// Until the report, for a step that shows a dialog ...
  void hideWaiting() const;
  /// ... or until it asks the service again.
  void waitAgain() const;
  /// Another screen has come up since the start.
  bool isElsewhere() const;

 private:
  struct Hold;
  std::shared_ptr<Hold> hold_;
};

struct PrecedeListItem {
  const char* NAME;
  std::function<void(const PrecedeStep&)> Do;
  bool hasPrice = false;  ///< the user would lose something if the chain ended here
};

/// One run of a chain. It lies above all screens, and ends with the user's login at the latest.
class PrecedeList : public Node {
 public:
  static constexpr std::string_view START = "PRECEDELIST_START", END = "PRECEDELIST_END";

  static PrecedeList* create(const PrecedeParamHelper& param) { return make<PrecedeList>(param); }
  explicit PrecedeList(const PrecedeParamHelper& param) : param_(param) {}

  void AddItem(PrecedeListItem item) { items_.push_back(std::move(item)); }
  void Do();
  /// For a wish that the user has left behind when another screen comes up. Its last step goes on, and any with a
  /// price.
  void endWithScreen();

 private:
  friend class PrecedeStep;
  void takeReport(bool succeeded);
  void goOn();
  void end();

  PrecedeParamHelper param_;
  std::vector<PrecedeListItem> items_;
  size_t next_ = 0;
  Node* waiting_ = nullptr;
  Node* stepOwner_ = nullptr;
  const ScreenMark screen_;
};

/// Runs when all steps have succeeded, and the waiting dialog has gone.
using OnStarted = std::function<void(const PrecedeParam&)>;
PrecedeList* startGame(const PrecedeParam& source, const std::vector<PrecedeListItem>& steps,
                       OnStarted onStarted = nullptr);
