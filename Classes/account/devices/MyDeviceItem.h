#pragma once

#include "protocol/WebProtocol4.h"
#include "ui/controls/Tile.h"
#include "ui/list/RowPopup.h"

/// A device's row. A click slides its menu in.
class MyDeviceItem : public Tile {
 public:
  using Device = ptc::device_list::response::device;

  MyDeviceItem(Device device, bool divider) : device_(std::move(device)), divider_(divider) {}
  bool init() override;

 private:
  void openMenu();

  const Device device_;
  const bool divider_;
};

namespace MyDevice {

/// Renames or unbinds the device of the row that it lies in.
class Popup : public RowPopup {
 public:
  explicit Popup(const MyDeviceItem::Device& device) : device_(device) {}
  bool init() override;

 private:
  void askToUnbind();
  void unbind();

  const MyDeviceItem::Device& device_;
};

}  // namespace MyDevice
