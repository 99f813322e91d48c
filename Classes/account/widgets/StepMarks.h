#pragma once

#include "core/Base.h"

/// The numbered steps of a form in a row, with the one that the user is at in green. Four at most.
class StepMarks : public Layout {
 public:
  struct Step {
    std::string label;
    float x;  ///< of its number's left edge
  };

  explicit StepMarks(std::vector<Step> steps, float fontSize) : steps_(std::move(steps)), fontSize_(fontSize) {}
  bool init() override;
  void setCurrent(size_t index);

 private:
  const std::vector<Step> steps_;
  const float fontSize_;
  std::vector<std::pair<ImageView*, Text*>> marks_;
};
