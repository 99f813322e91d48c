#pragma once

#include "core/screen/NorvaScene.h"

class TabColumn;

/// A screen with a column of tabs, each with a list of wide rows. The triggers turn the list's pages; the back key
/// leads from a row to its tab, and from there out of the screen.
class RowPagesScene : public NorvaScene {
 protected:
  void build(const std::string& title);
  /// A tab for each list, with this picture under the focus. None is open.
  void setTabs(const std::vector<std::string>& titles, const std::vector<ListView*>& lists, const char* picture);
  /// It gets the focus, too.
  void openTab(int index);
  virtual void tabOpened(int /*index*/) {}
  /// Null while none is open.
  ListView* shownList() const;
  void focusFirstRow();

  TabColumn* column_ = nullptr;
  std::vector<ListView*> lists_;

 private:
  void turnPage(int direction);
};
