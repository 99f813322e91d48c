/*
 * Moves values between JSON and records by means of the records' field tables, without knowing
 * their classes. readRecord() looks up each key of the table and has the value stored at the
 * field's offset; writeRecord() takes the same way back. Both come back to themselves through
 * readValue() and writeValue() for nested records. Offsets are applied to raw memory, so a table
 * must belong to the very class of the record passed with it.
 */
#include "protocol/Record.h"

#include <json/value.h>

#include <cstring>

#include "protocol/Fields.h"
#include "protocol/Json.h"

namespace ptc {

namespace {
void* at(void* record, size_t offset) {
  return static_cast<char*>(record) + offset;
}
const void* at(const void* record, size_t offset) {
  return static_cast<const char*>(record) + offset;
}

template <class T>
bool store(void* value, const std::optional<T>& read) {
  // T must be the exact type that lies at `value`, as the cast checks nothing. Without a result
  // the old value stays.
  if (read) *static_cast<T*>(value) = *read;
  return read.has_value();
}

bool readValue(const Json::Value& json, void* value, const FieldType& type) {
  switch (type.kind) {
    case Kind::Int32: {
      // Read into a 64-bit local first, since store() writes a whole int64_t. 4294967295 ends up
      // as -1.
      int64_t number = 0;
      if (!store(&number, WEBPROTOCOL_JSON_TO_INT64(json, type.key))) return false;
      *static_cast<int32_t*>(value) = static_cast<int32_t>(number);  // the low 32 bits
      return true;
    }
    case Kind::Int64:
      return store(value, WEBPROTOCOL_JSON_TO_INT64(json, type.key));
    case Kind::Double:
      return store(value, WEBPROTOCOL_JSON_TO_DOUBLE(json, type.key));
    case Kind::String:
      *static_cast<std::string*>(value) = WEBPROTOCOL_JSON_TO_STRING(json);
      return true;
    case Kind::Record:
      return readRecord(json, value, type.record->fields());
  }
  return false;
}

/// The service writes some empty lists as {}; those count as missing. An empty list leaves the flag clear.
bool readList(const Json::Value& json, void* list, bool& has, const FieldType& type) {
  if (json.isObject()) return true;
  if (!json.isArray()) return false;
  // New elements go behind those already there: a list of 2 that reads 3 more fills the indices 2
  // to 4.
  size_t index = type.list->size(list);
  type.list->resize(list, index + json.size());
  for (const Json::Value& element : json) {
    if (!readValue(element, type.list->at(list, index), type)) {
      // Cuts off the unsuitable element and the unread ones after it. If the second of three fails
      // in a list that was empty, one element remains and the flag is set.
      type.list->resize(list, index);
      return false;
    }
    ++index;
    has = true;
  }
  return true;
}

void writeValue(Json::Value& json, const void* value, const FieldType& type, Unset unset) {
  switch (type.kind) {
    case Kind::Int32:
      json = *static_cast<const int32_t*>(value);
      break;
    case Kind::Int64:
      json = Json::Int64(*static_cast<const int64_t*>(value));
      break;
    case Kind::Double:
      json = *static_cast<const double*>(value);
      break;
    case Kind::String:
      json = *static_cast<const std::string*>(value);
      break;
    case Kind::Record:
      writeRecord(json, value, type.record->fields(), unset);
      break;
  }
}
}  // namespace

bool readRecord(const Json::Value& json, void* record, Fields fields) {
  if (!json.isObject()) return false;
  for (const FieldType& type : fields) {
    const Json::Value* member = json.find(type.key, type.key + std::strlen(type.key));
    // A null counts as missing: value and flag stay as they were. Keys that are not in the table
    // are never looked at.
    if (!member || member->isNull()) continue;
    void* value = at(record, type.value);
    bool& has = *static_cast<bool*>(at(record, type.has));
    if (type.list) {
      if (!readList(*member, value, has, type)) return false;
      continue;
    }
    // Reading only adds to a record, so fields of the earlier value that the new one lacks would
    // survive in a mixture of both. Lists are not renewed but grow.
    if (type.record && has) type.record->renew(value);
    // The first value that doesn't fit ends the reading. Fields stored before it keep their new
    // values, and this one's flag is not set.
    if (!readValue(*member, value, type)) return false;
    has = true;
  }
  return true;
}

void writeRecord(Json::Value& json, const void* record, Fields fields, Unset unset) {
  // Makes a record without any written field come out as {} instead of null. An object that
  // already has members keeps them.
  if (json.isNull()) json = Json::Value(Json::objectValue);
  for (const FieldType& type : fields) {
    const void* value = at(record, type.value);
    // JsonCpp keeps the pointer of a StaticString instead of copying the key, so the key must
    // outlive the JSON value. The table's keys are string literals.
    const Json::StaticString key(type.key);
    if (type.list) {
      // The key is created with the first element, so an empty list leaves no trace, whatever
      // `unset` says. The const_cast only serves the signature of at(); the element is just read.
      for (size_t i = 0, size = type.list->size(value); i < size; ++i)
        writeValue(json[key].append({}), type.list->at(const_cast<void*>(value), i), type, unset);
    } else if (unset == Unset::Write || *static_cast<const bool*>(at(record, type.has))) {
      writeValue(json[key], value, type, unset);
    }
  }
}

bool readRecord(const std::string& text, void* record, Fields fields) {
  Json::Value json;
  // A text that can't be parsed leaves the record untouched.
  return parseJson(text, json) && readRecord(json, record, fields);
}

std::string writeRecord(const void* record, Fields fields, Unset unset) {
  Json::Value json;
  writeRecord(json, record, fields, unset);
  return writeJson(json);
}

void readArray(const std::string& text, const std::function<void(const Json::Value&)>& readElement) {
  Json::Value json;
  if (!parseJson(text, json) || !json.isArray()) return;
  for (const Json::Value& element : json) readElement(element);
}

}  // namespace ptc
