// No text stops the layout reader, and what is written of a layout can be read again.

#include <cstdlib>

#include "input/virtual/ControllerLayout.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  const auto layout = ControllerLayout::parse({data, data + size});
  if (layout && !ControllerLayout::parse(layout->write())) std::abort();
  return 0;
}
