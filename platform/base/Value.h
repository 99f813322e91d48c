#pragma once

#include <string>
#include <variant>
#include <vector>

namespace engine {

/// A value that carries its type: nothing, bool, int, text, list or pointer. Reading another type gives the
/// type's empty value.
class Value {
 public:
  using List = std::vector<Value>;

  Value() = default;
  Value(bool value) : data_(value) {}
  Value(int value) : data_(value) {}
  Value(std::string value) : data_(std::move(value)) {}
  Value(const char* value) : data_(std::string(value)) {}
  Value(List value) : data_(std::move(value)) {}
  Value(void* value) : data_(value) {}

  bool isNull() const { return data_.index() == 0; }
  bool asBool() const { return get<bool>(); }
  int asInt() const { return get<int>(); }
  std::string asString() const { return get<std::string>(); }
  List asList() const { return get<List>(); }
  void* asPointer() const { return get<void*>(); }

  friend bool operator==(const Value&, const Value&) = default;

 private:
  template <class T>
  T get() const {
    const T* value = std::get_if<T>(&data_);
    return value ? *value : T{};
  }

  std::variant<std::monostate, bool, int, std::string, List, void*> data_;
};

}  // namespace engine
