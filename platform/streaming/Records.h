#pragma once

#include <tuple>
#include <utility>
#include <variant>

namespace DiriziDara {

/// Stands in a list of records for a message that carries none.
using NoRecord = std::monostate;

/// The record that the message of this number carries.
template <class Records, int type>
using RecordOf = std::tuple_element_t<type, Records>;

/// Calls `visitor(record)` with the record as its real type; false when the number has no record.
/// This is how a message is copied for another thread without a case for every number:
///   VisitRecord<NlsRecords>(type, data, [&](auto& record) { post([type, copy = record]() mutable {...}); });
template <class Records, class Visitor>
bool VisitRecord(int type, void* data, Visitor&& visitor) {
  const auto visit = [&]<int number>() {
    using Record = RecordOf<Records, number>;
    if constexpr (std::is_same_v<Record, NoRecord>) {
      return false;
    } else {
      if (type != number || !data) return false;
      visitor(*static_cast<Record*>(data));
      return true;
    }
  };
  return [&]<int... numbers>(std::integer_sequence<int, numbers...>) {
    return (visit.template operator()<numbers>() || ...);
  }
  (std::make_integer_sequence<int, std::tuple_size_v<Records>>());
}

}  // namespace DiriziDara
