#pragma once

#include "core/Base.h"
#include "java/JavaHost.h"

// As the Java side calls the client. The headers of its functions are made by javac.

/// A text for a native method, until the end of the statement.
struct JavaText {
  explicit JavaText(const std::string& text) : value(static_cast<jstring>(JavaHost::newString(text).l)) {}
  JavaText(const JavaText&) = delete;
  ~JavaText() { JavaHost::getInstance().env()->DeleteLocalRef(value); }
  operator jstring() const { return value; }
  const jstring value;
};

template <class Native, class... Arguments>
void tellClient(Native native, const Arguments&... arguments) {
  native(JavaHost::getInstance().env(), nullptr, arguments...);
}
