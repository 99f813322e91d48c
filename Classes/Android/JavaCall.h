#pragma once

#include <initializer_list>
#include <string>
#include <utility>
#include <variant>

/// Static methods of the app's Java side.
namespace java {

inline constexpr char util[] = "app/activity/Util";
inline constexpr char activity[] = "app/activity/AppActivity";

/// An argument or a result. What it holds also tells the JNI type; nothing stands for void.
using Value = std::variant<std::monostate, bool, int, float, std::string>;

bool exists(const char* owner, const char* name, const Value& result, std::initializer_list<Value> arguments);
/// Gives the result that it got when there is no such method, or when it throws.
Value call(const char* owner, const char* name, Value result, std::initializer_list<Value> arguments);

template <class Signature>
class Method;

/// Called like a function, from any thread. A method that the Java side lacks is normal: the call does nothing and
/// gives the default.
template <class Result, class... Arguments>
class Method<Result(Arguments...)> {
 public:
  constexpr Method(const char* owner, const char* name, int missing = 0)
      : owner_(owner), name_(name), missing_(missing) {}

  bool exists() const { return java::exists(owner_, name_, missing(), {Value(std::in_place_type<Arguments>)...}); }

  Result operator()(const Arguments&... arguments) const {
    Value result = call(owner_, name_, missing(), {Value(std::in_place_type<Arguments>, arguments)...});
    if constexpr (!std::is_void_v<Result>) return std::get<Result>(std::move(result));
  }

 private:
  Value missing() const {
    if constexpr (std::is_void_v<Result>)
      return {};
    else if constexpr (std::is_same_v<Result, int>)
      return missing_;
    else
      return Result();
  }

  const char* owner_;
  const char* name_;
  int missing_;
};

template <size_t>
using TextAt = std::string;
template <size_t... index>
auto methodOfTexts(std::index_sequence<index...>) -> Method<void(TextAt<index>...)>;
/// Takes so many texts.
template <size_t count>
using TextMethod = decltype(methodOfTexts(std::make_index_sequence<count>()));

}  // namespace java
