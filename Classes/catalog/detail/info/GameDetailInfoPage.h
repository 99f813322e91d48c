#pragma once

#include "catalog/detail/GameRecord.h"
#include "core/Base.h"

class GameDetailNormalRightBtn;
class GameDetailPicLoopDisplayLayout;

/// The first page of a game: pictures and description on the left, a column of sections on the right. It scrolls to
/// what has the focus.
class GameDetailInfoPage : public ScrollView {
 public:
  static constexpr Size size{1310, 734};

  /// Where the focus goes when it leaves the page.
  struct Neighbours {
    Widget* above;
    Widget* left;
  };
  struct Actions {
    std::function<void(bool byTouch)> idlePlay;
    std::function<void()> openSaves;
  };

  static GameDetailInfoPage* create(Neighbours neighbours, Actions actions) {
    return make<GameDetailInfoPage>(neighbours, std::move(actions));
  }
  GameDetailInfoPage(Neighbours neighbours, Actions actions) : neighbours_(neighbours), actions_(std::move(actions)) {}
  bool init() override;

  /// Adds the sections that the game has and that aren't there yet. Offers that have ended go.
  void show(const GameRecord& game);
  /// Once, and not for an empty list.
  void showRanks(const std::vector<ptc::GameRankEntity>& ranks);
  bool hasRanks() const { return sections_.contains(Section::ranks); }
  bool offersIdlePlay() const { return sections_.contains(Section::idlePlay); }
  /// Where the focus enters; null before the first record.
  Widget* getFirstWidget() const;

 private:
  /// From the top of the left column to the foot of the right one.
  enum class Section { pictures, description, notes, binding, idlePlay, saves, controls, tags, plugIn, players, ranks };
  struct Part {
    Widget* box;
    std::vector<Widget*> stops;  ///< of the focus, from the top
  };
  class Description;

  bool lacks(Section section) const { return !sections_.contains(section); }
  template <class W>
  W* addSection(Section section, W* box, std::function<void()> onClick = nullptr);
  void drop(Section section);
  void addLeftSections(const GameRecord& game);
  void addRightSections(const GameRecord& game);
  void addIdlePlay();
  void layOut();
  void linkFocus();
  void focusMoved(const Widget* gained);

  const Neighbours neighbours_;
  const Actions actions_;
  std::map<Section, Part> sections_;
  GameDetailPicLoopDisplayLayout* carousel_ = nullptr;
  Description* description_ = nullptr;
};
