#pragma once

#include <cstddef>
#include <new>

#include "protocol/Record.h"

// The tables that the generated classes consist of, and their way to the values.

namespace ptc {

struct RecordType {
  Fields (*fields)();
  void (*renew)(void* record);
};

template <class R>
constexpr RecordType recordType = {
    &R::fields,
    [](void* record) {
      static_cast<R*>(record)->~R();
      new (record) R;
    },
};

struct ListType {
  size_t (*size)(const void* list);
  void (*resize)(void* list, size_t size);
  void* (*at)(void* list, size_t index);
};

template <class T>
constexpr ListType listType = {
    [](const void* list) { return static_cast<const std::vector<T>*>(list)->size(); },
    [](void* list, size_t size) { static_cast<std::vector<T>*>(list)->resize(size); },
    [](void* list, size_t index) -> void* { return static_cast<std::vector<T>*>(list)->data() + index; },
};

enum class Kind : uint8_t { Int32, Int64, Double, String, Record };

struct FieldType {
  const char* key;
  Kind kind;                 // of the value, or of a list's elements
  const RecordType* record;  // for Kind::Record
  const ListType* list;      // for lists
  size_t value, has;         // where they lie in the record

  template <class T>
  static constexpr Kind kindOf() {
    if constexpr (std::is_same_v<T, int64_t>)
      return Kind::Int64;
    else if constexpr (std::is_same_v<T, double>)
      return Kind::Double;
    else if constexpr (std::is_same_v<T, std::string>)
      return Kind::String;
    else if constexpr (std::is_class_v<T>)
      return Kind::Record;
    else
      return Kind::Int32;  // enumerations too
  }

  template <class T>
  static constexpr const RecordType* recordOf() {
    if constexpr (kindOf<T>() == Kind::Record)
      return &recordType<T>;
    else
      return nullptr;
  }

  template <class T>
  static constexpr FieldType make(const char* key, size_t offset, const Field<T>*) {
    return {key, kindOf<T>(), recordOf<T>(), nullptr, offset, offset + offsetof(Field<T>, has)};
  }
  template <class T>
  static constexpr FieldType make(const char* key, size_t offset, const Field<std::vector<T>>*) {
    return {key, kindOf<T>(), recordOf<T>(), &listType<T>, offset, offset + offsetof(Field<std::vector<T>>, has)};
  }
};

/// One line of a table; inside a member function of the class.
#define PTC_FIELD(CLASS, NAME) \
  FieldType::make(#NAME, offsetof(CLASS, NAME##_), static_cast<const decltype(NAME##_)*>(nullptr))

}  // namespace ptc
