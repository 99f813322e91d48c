#pragma once

#include <algorithm>
#include <vector>

/// Bytes that are written at one end and read at the other. Who uses it keeps to the sizes that it tells.
class FixedBuffer {
 public:
  explicit FixedBuffer(unsigned size) : data_(size) {}

  unsigned active() const { return write_ - read_; }  ///< ready to be read, from here:
  char* active_header() { return data_.data() + read_; }
  unsigned avaiable() const { return size() - write_; }  ///< free at the end, from here:
  char* avaiable_header() { return data_.data() + write_; }

  void pushed(unsigned count) { write_ += count; }
  void pop(unsigned count) {
    read_ += count;
    arrange();
  }
  void reset() { read_ = write_ = 0; }
  /// Moves what is left to the front when the end gets narrow.
  void arrange() {
    if (read_ == write_) return reset();
    if (avaiable() >= size() / 8) return;
    std::copy(data_.begin() + read_, data_.begin() + write_, data_.begin());
    write_ -= read_;
    read_ = 0;
  }

 private:
  unsigned size() const { return static_cast<unsigned>(data_.size()); }

  std::vector<char> data_;
  unsigned read_ = 0;
  unsigned write_ = 0;
};
