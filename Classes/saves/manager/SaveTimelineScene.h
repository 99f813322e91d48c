#pragma once

#include "core/screen/NorvaScene.h"
#include "saves/SaveRules.h"

class SaveSerialItemLayout;

/// A serial's card above a timeline of saves.
class SaveTimelineScene : public NorvaScene {
 public:
  void SetGameId(int game) { gameId_ = game; }

 protected:
  explicit SaveTimelineScene(int game) : gameId_(game) {}
  /// Gives the title.
  Text* build(const std::string& title);
  /// Empty slots fill a short timeline up. The focus stays where it was, and goes to the next save when its own
  /// has gone; at first the newest gets it.
  void setData(std::vector<Save> saves, int serialId);
  virtual void showOptions(const Save& save) = 0;
  /// Lasts as long as the save that was chosen last: it owns what is asked about that.
  Node* chosen() const { return chosen_; }

  int gameId_;
  Layout* content_ = nullptr;  ///< all that needs the saves
  SaveSerialItemLayout* card_ = nullptr;

 private:
  void choose(const Save& save);

  ListView* timeline_ = nullptr;
  Node* chosen_ = nullptr;  // its tag is the save's id
};
