#pragma once

// Numbers by which testers override what the stream would use; -1 overrides nothing.

#include "ui/dialog/Dialog.h"

/// A whole number that fits an int, with its sign; 0 for any other text.
int readTestValue(const std::string& text);

struct TestValue {
  std::string label;
  int (*get)();
  std::function<void(int)> set;
};

class TestValueDialog : public Dialog {
 public:
  bool init() override;

 protected:
  explicit TestValueDialog(std::vector<TestValue> values) : values_(std::move(values)) {}

 private:
  const std::vector<TestValue> values_;
};

struct ReportTestSpeedDialog : TestValueDialog {
  ReportTestSpeedDialog();
};
struct SetTestBitRateDialog : TestValueDialog {
  SetTestBitRateDialog();
};
struct SetTestFPSDialog : TestValueDialog {
  SetTestFPSDialog();
};
struct SetTestResolutionDialog : TestValueDialog {
  SetTestResolutionDialog();
};

/// Gives the dialog a plain dark box, with two buttons at its foot: one closes it, the other asks `confirm` first.
Layout* addTesterBox(Dialog* dialog, Size size, std::function<bool()> confirm);
