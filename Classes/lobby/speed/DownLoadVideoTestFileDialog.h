#pragma once

#include "ui/dialog/Dialog.h"

class ProcessWidget;

/// Fetches the recorded stream and its index into the temporary folder, then opens the test of the device's decoder.
class DownLoadVideoTestFileDialog : public Dialog {
 public:
  static DownLoadVideoTestFileDialog* create(Node* parent = nullptr) {
    return make<DownLoadVideoTestFileDialog>(parent);
  }
  explicit DownLoadVideoTestFileDialog(Node* parent) : Dialog(parent) {}
  bool init() override;
  void onEnter() override;

  /// What follows the last slash; empty when that names no file.
  static std::string getFileName(const std::string& url);

 private:
  void DownLoadIdxFile(const std::string& url);
  void DownLoadStreamFile(const std::string& url);
  /// Moves the bar through its part, and goes on once the file is there.
  void fetch(const std::string& url, float from, float to, std::function<void()> then);

  ProcessWidget* bar_ = nullptr;
  bool started_ = false;
};

/// A place for a benchmark of the processor; there is none, so the score is -1.
int CPUScoreTest();
