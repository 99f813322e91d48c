/*
 * Keeps several pages on one panel, shows one at a time and lights the mark it belongs to.
 * addMarks() and addPage() must have run before showPage().
 */
#include "account/widgets/StepDialog.h"

#include "account/widgets/StepMarks.h"
#include "ui/focus/FocusManager.h"

void StepDialog::addMarks(const std::string& first, const std::string& second, const std::string& third, float y) {
  const std::vector<StepMarks::Step> steps{{first, 120}, {second, 440}, {third, 760}};
  marks_ = add(panel(), make<StepMarks>(steps, 36.f), {0, y});
}

Layout* StepDialog::addPage(size_t mark, float y) {
  return pages_.emplace_back(Page{addLayout(panel(), {22, y, anchor::bottomLeft, {1100, 500}}), mark}).layout;
}

void StepDialog::showPage(size_t index, Widget* focus) {
  shown_ = index;
  for (size_t i = 0; i < pages_.size(); ++i) pages_[i].layout->setVisible(i == index);
  // With pages added for marks 0, 1 and 1, index 2 shows the third page and lights the second
  // mark.
  marks_->setCurrent(pages_[index].mark);
  FocusManager::ChangeFocus(focus);
}
