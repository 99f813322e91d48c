#pragma once

// What the lists of rooms and of games to watch have in common.

#include <span>

#include "core/threads/Timing.h"
#include "ui/dialog/Dialog.h"
#include "ui/focus/FocusManager.h"
#include "ui/list/LongList.h"

class LoadState;

/// Keeps a list from the lobby fresh while it is on stage: asks again when it has rested long enough, and at once on a
/// gamepad's Y. Answers that don't come are given up; the state says so in the place of an empty list.
class LobbyRefresh : public Node {
 public:
  /// `ask` sends the requests, and says how many have gone out; nothing if there is none to send.
  LobbyRefresh(float restSeconds, std::function<std::optional<int>()> ask, LoadState& state)
      : restSeconds_(restSeconds), ask_(std::move(ask)), state_(state) {}
  bool init() override;
  /// Asks at once when the list has rested long enough meanwhile, or an answer was missed.
  void onEnter() override;
  void onExit() override;
  /// Before the state says why the others don't come, the list may show what has.
  void setOnGivenUp(std::function<void()> function) { onGivenUp_ = std::move(function); }

  /// Now, while the user waits. Answers that are on their way will do.
  void force();
  bool awaitsAnswers() const { return pending_ > 0; }
  /// To be asked about each answer, also below another screen: whether it is to what was asked before that one came.
  bool isLate();
  /// True when it was the last, unless all were refused.
  bool countAnswer(int code, const std::string& message);

 private:
  void refresh();
  void giveUp(const std::string& why);
  void rest();

  const float restSeconds_;
  const std::function<std::optional<int>()> ask_;
  LoadState& state_;
  std::function<void()> onGivenUp_;
  GTimer rested_, asked_;
  int pending_ = 0, late_ = 0;
  bool anyAccepted_ = false, userWaits_ = false;
  RefPtr<Dialog> waiting_;
};

/// Cells side by side, `step` apart. A cell is a LongListItem with `size`, `Reset(entry)`, and `shows(entry)` also for
/// a newer state of it.
template <class Cell, int cellCount, int step>
class CellRow : public Layout, public LongListEntry {
 public:
  static constexpr int columns = cellCount;

  bool init() override {
    if (!Layout::init()) return false;
    setContentSize(step * (columns - 1) + Cell::size.width, Cell::size.height);
    for (int i = 0; i < columns; ++i)
      cells_[i] = add(this, make<Cell>(), {static_cast<float>(step * i), 0, anchor::bottomLeft});
    return true;
  }

  /// Shows the first entries, of which there is at least one, and hides the cells that are left over.
  template <class Entry>
  void Reset(std::span<const Entry> entries) {
    for (size_t i = 0; i < cells_.size(); ++i) {
      cells_[i]->setVisible(i < entries.size());
      if (i < entries.size())
        cells_[i]->Reset(entries[i]);
      else if (cells_[i]->isFocused())
        FocusManager::ChangeFocus(cells_[entries.size() - 1]);
    }
  }
  Cell* getCell(int column) const { return cells_[column]; }
  void setNear(bool isNear) override {
    for (Cell* cell : cells_) cell->setNear(isNear);
  }

 private:
  std::array<Cell*, columns> cells_{};
};

/// Such rows, which stay where they are when their entries change.
template <class Row>
class CellRows : public LongList {
 public:
  template <class Entry>
  void show(const std::vector<Entry>& entries) {
    const int focused = focusedIndex();
    const auto shown = std::ranges::find_if(
        entries, [&](const Entry& entry) { return focused >= 0 && getCell(focused)->shows(entry); });
    dropPresses(entries, focused >= 0 && shown == entries.end());
    const int rows = (static_cast<int>(entries.size()) + Row::columns - 1) / Row::columns;
    setItemCount(rows, [] { return make<Row>(); });
    for (int i = 0; i < rows; ++i) getRow(i)->Reset(std::span(entries).subspan(i * Row::columns));
    // The focus goes along with its entry, or Enter would choose another.
    const int place = static_cast<int>(shown - entries.begin());
    if (shown != entries.end() && place != focused) FocusManager::ChangeFocus(getCell(place));
  }
  /// Nothing in an empty list.
  void focusFirstCell() {
    if (getItemCount() > 0) FocusManager::ChangeFocus(getCell(0));
  }

 private:
  /// What is held was meant for an entry that has gone from under it.
  template <class Entry>
  void dropPresses(const std::vector<Entry>& entries, bool focusedOneGoes) {
    int index = 0;
    const auto stays = [&](const Entry& entry) { return getCell(index++)->shows(entry); };
    const int kept = std::min(getItemCount() * Row::columns, static_cast<int>(entries.size()));
    const bool isTouched = FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_TOUCH && !isDragging();
    if (focusedOneGoes || (isTouched && !std::all_of(entries.begin(), entries.begin() + kept, stays)))
      EventDispatcher::getInstance().endPresses(this);
  }
  auto* getCell(int index) const { return getRow(index / Row::columns)->getCell(index % Row::columns); }
  /// -1 when the focus is elsewhere, or hidden since the user touches the screen.
  int focusedIndex() const {
    if (FocusManager::getFocusMode() != FocusManager::FOCUS_MODE_KEY) return -1;
    int index = getItemCount() * Row::columns - 1;
    while (index >= 0 && !getCell(index)->isFocused()) --index;
    return index;
  }
  Row* getRow(int index) const { return static_cast<Row*>(getItem(index)); }
};

/// What stands in place of an empty list; hidden at first.
Node* addNothingListed(Node* parent, const std::string& text, float x);
