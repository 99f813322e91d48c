#pragma once

#include <string>

/// The bytes of a file, read piece by piece.
class FileData {
 public:
  /// Reading begins anew.
  void SetData(std::string bytes) {
    bytes_ = std::move(bytes);
    position_ = 0;
  }
  /// How many were copied; 0 at the end.
  size_t ReadData(void* to, size_t count) {
    const size_t read = bytes_.copy(static_cast<char*>(to), count, position_);
    position_ += read;
    return read;
  }
  void ReleaseData() {
    std::string().swap(bytes_);
    position_ = 0;
  }

 private:
  std::string bytes_;
  size_t position_ = 0;
};
