#pragma once

#include <functional>
#include <string>
#include <vector>

#include "java/JavaMachine.h"

namespace engine {

/// Stands in for the Java virtual machine where there is none: a table of static methods by class, name and signature,
/// filled by the host and by tests. Any thread.
///
/// As strict as a machine that checks its callers: a call while an exception is pending, or bytes that are not JNI's
/// modified UTF-8, end the program.
class JavaHost {
 public:
  struct Call {
    std::string className;  ///< with slashes
    std::string method;
    std::string signature;
    std::vector<jvalue> arguments;
    /// The arguments that are texts, at their places; good after the call, too.
    std::vector<std::string> texts;

    const std::string& text(size_t index) const { return texts.at(index); }
  };
  /// Object results are made by newString() and the like, or null. A `std::exception` is thrown on as Java's.
  using Method = std::function<jvalue(const Call&)>;

  static JavaHost& getInstance();

  void set(const std::string& className, const std::string& method, const std::string& signature, Method function);
  void remove(const std::string& className, const std::string& method);
  void clear();
  /// Hears every call. A missing method is heard when it is looked up, without arguments.
  void setRecorder(std::function<void(const Call&)> recorder);

  /// Results for methods. A text belongs to the calling thread until that drops it or ends.
  /// Null, 0 or false. Not `jvalue{}`: that clears the first member alone.
  static jvalue none();
  static jvalue newString(const std::string& text);
  static jvalue number(jint value);
  static jvalue flag(bool value);

  /// The stand-in's environment, for any thread.
  JNIEnv* env();

 private:
  JavaHost();
  ~JavaHost() = delete;  // lives as long as the process: any thread may still call
  struct State;
  friend struct Environment;
  State* state_;
};

}  // namespace engine
