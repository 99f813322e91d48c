#pragma once

// What the lists of rooms and of games to watch have in common.

#include "ui/Build.h"
#include "ui/focus/FocusManager.h"

class Dialog;

/// Keeps a list from the lobby fresh while it is on stage: asks again when it has rested long enough, and at once on a
/// gamepad's Y. Answers that don't come are given up.
class LobbyRefresh : public Node {
 public:
  /// `ask` sends the requests, and says how many have gone out.
  LobbyRefresh(float restSeconds, std::function<int()> ask) : restSeconds_(restSeconds), ask_(std::move(ask)) {}
  bool init() override;
  void onExit() override;

  /// Now, while the user waits. Answers that are on their way will do.
  void force();
  bool awaitsAnswers() const { return pending_ > 0; }
  /// True when it was the last.
  bool countAnswer();

 private:
  void refresh();
  void rest();

  const float restSeconds_;
  const std::function<int()> ask_;
  int pending_ = 0;
  Dialog* waiting_ = nullptr;
};

/// Rows of cells that stay where they are when their entries change. A cell has `size` and `Reset(entry)`.
template <class Cell>
class CellRows : public ListView {
 public:
  CellRows(int columns, float step) : columns_(columns), step_(step) {}

  template <class Entry>
  void show(const std::vector<Entry>& entries) {
    const int count = static_cast<int>(entries.size()), rows = (count + columns_ - 1) / columns_;
    while (getItemCount() > rows) removeItem(getItemCount() - 1);
    while (getItemCount() < rows) addRow();
    for (int i = 0; i < rows * columns_; ++i) {
      Cell* cell = getCell(i);
      cell->setVisible(i < count);
      if (i < count)
        cell->Reset(entries[i]);
      else if (cell->isFocused())
        FocusManager::ChangeFocus(getCell(count - 1));
    }
  }
  /// Null beyond the last row.
  Cell* getCell(int index) const {
    const Widget* row = getItem(index / columns_);
    return row ? static_cast<Cell*>(row->getChildren()[index % columns_].get()) : nullptr;
  }

 private:
  void addRow() {
    Layout* row = addLayout(
        nullptr, {0, 0, {}, {step_ * static_cast<float>(columns_ - 1) + Cell::size.width, Cell::size.height}});
    for (int i = 0; i < columns_; ++i) add(row, make<Cell>(), {step_ * static_cast<float>(i), 0, anchor::bottomLeft});
    pushBackItem(row);
  }

  const int columns_;
  const float step_;
};

/// In hours and minutes.
std::string playTimeText(int seconds);
/// What stands in place of an empty list; hidden at first.
Node* addNothingListed(Node* parent, const std::string& text, float x);
