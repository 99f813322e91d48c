#pragma once

#include <functional>
#include <memory>

namespace engine {

/// A caller's function that may be replaced while it runs, and that keeps what it remembers from call to call.
template <class... Arguments>
class Handler {
 public:
  using Function = std::function<void(Arguments...)>;

  Handler() = default;
  Handler(Function function) : function_(function ? std::make_shared<const Function>(std::move(function)) : nullptr) {}

  const Function& get() const {
    static const Function none;
    return function_ ? *function_ : none;
  }
  void operator()(Arguments... arguments) const {
    if (const auto kept = function_) (*kept)(arguments...);
  }

 private:
  std::shared_ptr<const Function> function_;
};

}  // namespace engine
