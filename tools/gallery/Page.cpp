#include "Page.h"

#include <algorithm>

#include "ui/Build.h"

namespace {
std::vector<const Page*>& pages() {
  static std::vector<const Page*> all;
  return all;
}
}  // namespace

Page::Page(std::string name, std::string title, Fill fill)
    : name(std::move(name)), title(std::move(title)), fill(std::move(fill)) {
  const auto after = [](const Page* a, const Page* b) { return a->name < b->name; };
  pages().insert(std::upper_bound(pages().begin(), pages().end(), this, after), this);
}

const std::vector<const Page*>& Page::all() {
  return pages();
}

Layout* panel(Layout* page, const std::string& heading, const Rect& box) {
  addNineSlice(page, "sample_panel.png", {box.x, box.y, anchor::bottomLeft, box.size()}, Rect(20, 20, 24, 24));
  addText(page, heading, 24, {box.x + 20, box.top() - 26, anchor::left}, colors::grey);
  return addLayout(page, {box.x, box.y, anchor::bottomLeft, box.size()});
}
