#pragma once

#include <json/forwards.h>

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <type_traits>
#include <vector>

namespace ptc {

/// What a writer does with fields that were never set. The client writes them with their start values. A
/// service leaves them out: to the client, "present" often means "on".
enum class Unset { Write, LeaveOut };

template <class T>
T startValue() {
  if constexpr (std::is_integral_v<T>)
    return -1;
  else
    return {};
}

/// A value and whether it was ever set.
template <class T>
struct Field {
  T value = startValue<T>();
  bool has = false;

  void set(const T& newValue) {
    value = newValue;
    has = true;
  }
  T& fill() {
    has = true;
    return value;
  }
};

struct FieldType;
using Fields = std::span<const FieldType>;

// The rules for all records; the generated ones only bring their table of fields.
bool readRecord(const Json::Value& json, void* record, Fields fields);
void writeRecord(Json::Value& json, const void* record, Fields fields, Unset unset);
bool readRecord(const std::string& text, void* record, Fields fields);
std::string writeRecord(const void* record, Fields fields, Unset unset);
/// Calls for each element of an array.
void readArray(const std::string& text, const std::function<void(const Json::Value&)>& readElement);

/// What every record can do besides its accessors. A generated one has a static fields().
template <class Self>
class Record {
 public:
  /// Starts from a fresh record. After false it may hold what was read before the fault.
  bool from_json(const std::string& text) {
    self() = Self();
    return readRecord(text, &self(), Self::fields());
  }
  /// Those elements that are such records, in order.
  static std::vector<Self> from_json_array(const std::string& text) {
    std::vector<Self> records;
    readArray(text, [&](const Json::Value& element) {
      if (!records.emplace_back().read(element)) records.pop_back();
    });
    return records;
  }
  std::string to_json(Unset unset = Unset::Write) const { return writeRecord(&self(), Self::fields(), unset); }

  /// Adds to what the record holds.
  bool read(const Json::Value& json) { return readRecord(json, &self(), Self::fields()); }
  void write(Json::Value& json, Unset unset = Unset::Write) const { writeRecord(json, &self(), Self::fields(), unset); }

 private:
  Self& self() { return static_cast<Self&>(*this); }
  const Self& self() const { return static_cast<const Self&>(*this); }
};

}  // namespace ptc
