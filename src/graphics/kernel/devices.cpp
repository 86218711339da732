/*
 * Opens, selects, clears and releases graphics devices, each of which lives in a slot of the
 * kernel that counts as free while it has no driver. NITDEV brings the parts together: it reduces
 * the number to a device, looks it up among the names, the open slots and the makers of drivers,
 * makes the driver and asks it to open. Control orders go to the current device, so a slot has to
 * be selected before its driver can be addressed that way. Options gathered by NITOPT and DEVOPT
 * wait in the kernel until NITDEV has used them.
 */
#include "graphics/kernel/devices.h"

#include "graphics/kernel/kernel.h"
#include "graphics/kernel/plotfiles.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <cstddef>
#include <functional>
#include <iterator>
#include <map>
#include <string>
#include <utility>

using graphics::controlOrder;
using graphics::Kernel;
using graphics::kernel;
using graphics::sendControl;
using graphics::Slot;

namespace {

// All device numbers that there are, with the letters under which a missing driver is known in the log.
struct DeviceName {
  int device;
  std::string_view code;
};

// Not sorted by number, so it has to be searched from the start. Codes need not be unique: 20 and
// 21 share one.
constexpr DeviceName devices[] = {
    {0, "DEV0"},  {1, "NONE"},  {2, "SNAP"},  {3, "META"},  {4, "H004"},  {5, "HP20"},  {6, "WPRN"},  {94, "ZPPM"},
    {8, "CMDF"},  {9, "H009"},  {10, "TX63"}, {11, "HP21"}, {12, "TX62"}, {13, "NEUT"}, {14, "KING"}, {15, "VERS"},
    {16, "PRIN"}, {18, "H018"}, {19, "CC81"}, {20, "TX14"}, {21, "TX14"}, {22, "TX44"}, {95, "SVGF"}, {33, "APOL"},
    {40, "C600"}, {41, "ALTK"}, {51, "HP48"}, {52, "RAMT"}, {53, "TX27"}, {54, "TX25"}, {55, "TD22"}, {57, "REGI"},
    {58, "TX42"}, {59, "TX43"}, {61, "IRGW"}, {62, "TX05"}, {63, "TDGO"}, {64, "REGI"}, {65, "WW32"}, {66, "WW32"},
    {67, "TX29"}, {68, "TPAZ"}, {69, "WWGM"}, {80, "H080"}, {81, "CPCI"}, {82, "CNA2"}, {83, "H083"}, {84, "TA10"},
    {85, "VCOL"}, {86, "CC81"}, {87, "LASR"}, {70, "TPAZ"}, {88, "CCOL"}, {71, "RUBY"}, {89, "TX45"}, {35, "CGMD"},
    {72, "WIND"}, {90, "POST"}, {74, "REGI"}, {92, "GTEC"}, {91, "NDLA"}, {93, "HPG2"}};

const DeviceName* findDevice(int device) {
  const auto* found = std::ranges::find(devices, device, &DeviceName::device);
  return found == std::end(devices) ? nullptr : found;
}

// Device 1 takes everything and does nothing with it.
class EmptyDevice : public Driver {
public:
  int order(const graphics::Order&) override { return 0; }
  void control(ControlOrder& order) override {
    // Word 6 is the one that openDevice takes over as the capabilities.
    if (order.letter() == '@') order.words[6] = hasColourTable;
  }
};

// Device 0 would keep the pictures drawn on it in a store. There is none: it can be asked, not drawn on.
class PictureStore : public Driver {
public:
  int order(const graphics::Order&) override { return 0; }
  void control(ControlOrder& order) override {
    if (order.letter() == '@') {
      order.words[4] = 1;
      order.words[6] = hasColourTable;
    } else if (order.letter() == 'A') {
      // Answers the order that DATDEV sends. A seventh real is not among these, which is the case
      // that DATDEV treats at its end by taking the fifth.
      constexpr std::array<int, 16> integers{0, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 5};
      constexpr std::array<float, 6> reals{1, 1, 10000, 1, 1e-5f, 1};
      order.answer(integers, reals);
    }
  }
};

using MakeDriver = std::function<std::unique_ptr<Driver>()>;

// The map is made at the first call, so installDriver works even while static objects of other
// files are being initialised.
std::map<int, MakeDriver>& drivers() {
  static std::map<int, MakeDriver> all{{0, [] { return std::make_unique<PictureStore>(); }},
                                       {1, [] { return std::make_unique<EmptyDevice>(); }}};
  return all;
}

constexpr int releaseMode = 255;

// Cuts off the variant: 1290 gives device 90. Whoever needs the variant has to keep the full
// number, as NITDEV does for openDevice. The calling routine must have been entered before, since
// the argument is noted in the error record.
int checkedDevice(int device) {
  errorRecord().argument = 1;
  return ZPIRNG(device, 0, 9999) % 100;
}

Slot* findSlot(int device) {
  for (Slot& slot : kernel().slots) {
    if (slot.driver && slot.device == device) return &slot;
  }
  return nullptr;
}

// A null slot is allowed and leaves no device current. During a picture the device that is left
// gets a last order, which has to go out before k.current changes.
void select(Slot* slot) {
  Kernel& k = kernel();
  if (slot == k.current) return;
  if (slot && k.current && k.picture != 0) {
    ControlOrder flush = controlOrder(0, 'G');
    sendControl(flush);
  }
  k.current = slot;
  k.missingDeviceTold = false;
}

// The device made current until the end of the block. Not open: error 13.
class Selected {
public:
  explicit Selected(int device) : before_(kernel().current), slot_(findSlot(checkedDevice(device))) {
    if (!slot_) ZPERRS(133, device);
    select(slot_);
  }
  // The block may have released the very device that was current before. Its slot is then emptied
  // in place, so the pointer is still good but the driver is gone, and no device is current
  // afterwards.
  ~Selected() { select(before_ && before_->driver ? before_ : nullptr); }
  Selected(const Selected&) = delete;
  Selected& operator=(const Selected&) = delete;
  Slot& slot() const { return *slot_; }

private:
  Slot* before_;
  Slot* slot_;
};

// Asks the driver to open its device: 0, or the error with which it refuses.
int openDevice(Slot& slot, int device) {
  // The slot must be the current one already, because the opening order goes out through
  // sendControl.
  const Kernel& k = kernel();
  slot.driver->initialise();
  ControlOrder open = controlOrder(16, '@');
  const auto number = static_cast<int>(&slot - k.slots.data());
  // The variant and the slot share a word: device 1290 in the second slot gives 12 + 1 * 4096 =
  // 4108.
  open.words[1] = device / 100 + number * 4096;
  open.words[3] = slot.device * 256 + 2;
  // Only the first ten integer options travel with the order; a driver can read the rest through
  // ZPGOPT.
  for (std::size_t i = 0; i < 10; ++i) open.words[7 + i] = k.options.integers[i];
  sendControl(open);
  const int status = graphics::deviceStatus();
  // The last digit decides: 234 refuses the device, while a status ending in 1 or 2 is reported
  // and the opening goes on.
  if (status % 10 >= 3) return status;
  if (status != 0) ZPERRS(status, slot.device);

  slot.segmentKind = open.words[4].integer();
  slot.textCapabilities = open.words[5].integer();
  slot.capabilities = open.words[6].integer();
  // Four bits from the shift on hold the number less 2: capabilities of 384 give (384 >> 7) & 15 =
  // 3, so 5 patterns.
  const auto styles = [&slot](int shift) { // 0 and 15: as many as there are
    const int field = (slot.capabilities >> shift) & 15;
    return field == 0 || field == 15 ? 127 : field + 2;
  };
  slot.patterns = styles(7);
  slot.hatches = styles(11);
  return 0;
}

} // namespace

// An empty maker removes the driver, another one replaces what was there. Devices already open
// keep the driver they have. NITDEV looks up the number modulo 100, so a larger one would not be
// found.
void installDriver(int device, MakeDriver make) {
  if (make) {
    drivers()[device] = std::move(make);
  } else {
    drivers().erase(device);
  }
}

// NITDEV clears the options only after openDevice has returned, so a driver can read them here
// while it opens.
const DeviceOptions& ZPGOPT() { return kernel().options; }

// ---- Opening and releasing

bool NITDEV(int device) {
  if (!enterRoutine(1, Needs::noPicture)) return false;
  Kernel& k = kernel();
  const int number = checkedDevice(device);
  const DeviceName* name = findDevice(number);
  Slot* slot = std::ranges::find_if(k.slots, [](const Slot& one) { return !one.driver; });
  // One error covers three cases: an unknown number, a device that is open already, and no free
  // slot. The options are kept then.
  if (!name || findSlot(number) || slot == k.slots.end()) {
    ZPERRS(133, number);
    return false;
  }
  const auto make = drivers().find(number);
  if (make == drivers().end()) {
    // Cleared here as well, or the options meant for this device would reach the next one.
    k.options = {};
    ZPINPR(std::string(name->code) + "-Driver not impl. or at least not loaded", 0);
    message(Severity::warning, "There is no driver for graphics device $$", number);
    return false;
  }
  constexpr int noDevice = 234;
  Slot* before = k.current;
  *slot = Slot();
  slot->driver = make->second();
  slot->device = number;
  // Selecting comes before opening, so that the opening order reaches the new driver. A maker may
  // also return nothing; that counts as error 234.
  if (slot->driver) select(slot);
  const int error = slot->driver ? openDevice(*slot, device) : noDevice;
  k.options = {};
  if (error == 0) return true;
  *slot = Slot();
  // The slot has been emptied, but k.current still points to it until this call.
  select(before);
  // The last digit is only the severity that openDevice tests, so 234 is shown as 23.
  message(Severity::warning, "Graphics device $$ cannot be opened (error $$$)", number, error / 10);
  return false;
}

void RLSDEV(int device) {
  if (!enterRoutine(2, Needs::noPicture)) return;
  const Selected selected(device);
  graphics::sendOrder(graphics::orderWord(8, 4, releaseMode));
  selected.slot().driver->release();
  // Destroys the driver, so it has to come after the last order and release(). The destructor of
  // selected then finds out whether this was the current device.
  selected.slot() = Slot();
}

void SELDEV(int device) {
  if (!enterRoutine(3, Needs::noPicture)) return;
  Slot* slot = findSlot(checkedDevice(device));
  if (!slot) ZPERRS(133, device);
  select(slot);
}

void CLRDEV(int device, int mode) {
  if (!enterRoutine(4, Needs::noPicture)) return;
  const Selected selected(device);
  // Has to follow the selection, in which checkedDevice sets the argument to 1.
  errorRecord().argument = 2;
  graphics::sendOrder(graphics::orderWord(8, 4, ZPIRNG(mode, 0, 255)));
}

// Talks to the drivers directly instead of selecting each device, so it also works during a
// picture, which it ends on the current device first. The plot files are closed after the drivers
// have released their devices.
void graphics::releaseAllDevices() {
  Kernel& k = kernel();
  if (k.picture != 0 && k.current) k.current->driver->order({10, {}});
  k.picture = 0;
  for (Slot& slot : k.slots) {
    if (!slot.driver) continue;
    slot.driver->order({orderWord(8, 4, releaseMode), {}});
    slot.driver->release();
    slot = Slot();
  }
  k.current = nullptr;
  closePlotFiles();
}

void ZORP() {
  packageState().fill(0);
  enterRoutine(17, Needs::nothing);
}

// ---- Asking and options

int INQDRV(int device) {
  if (!enterRoutine(5, Needs::noPicture)) return -2;
  // Only the check of the range is wanted. The result is dropped, so 190 gives -2 although 90 is
  // known.
  checkedDevice(device);
  if (!findDevice(device)) return -2;
  return drivers().contains(device) ? 1 : -1;
}

// Enters no routine and reports no error, unlike the checks through checkedDevice.
bool deviceIsOpen(int device) { return findSlot(device % 100) != nullptr; }

void NITOPT(std::span<const int> options) {
  enterRoutine(14, Needs::nothing);
  const auto count = static_cast<std::size_t>(ZPIRNG(static_cast<int>(options.size()), 0, 10));
  // Only integers 1 to 10 are reset; integers 11 to 20, reals and texts set by DEVOPT stay.
  std::array<int, 20>& integers = kernel().options.integers;
  std::fill_n(integers.begin(), 10, 0);
  std::copy_n(options.begin(), count, integers.begin());
}

namespace {

// Turns an option counted from 1 into an index from 0. The upper limit also tells the forms of
// DEVOPT apart: 10 is that for texts, which notes argument 6 in the error record.
std::size_t optionIndex(int option, int highest) {
  enterRoutine(19, Needs::nothing);
  errorRecord().argument = highest == 10 ? 6 : 2;
  return static_cast<std::size_t>(ZPIRNG(option, 1, highest)) - 1;
}

} // namespace

// Integers, reals and texts have arrays of their own, so option 3 can be set in each form without
// disturbing the others.
void DEVOPT(int option, int value) {
  const std::size_t index = optionIndex(option, 20);
  kernel().options.integers[index] = value;
}

void DEVOPT(int option, float value) {
  const std::size_t index = optionIndex(option, 20);
  kernel().options.reals[index] = value;
}

void DEVOPT(int option, std::string_view value) {
  const std::size_t index = optionIndex(option, 10);
  kernel().options.texts[index] = value;
}

void DATDEV(std::span<int> integers, std::span<float> reals) {
  if (!enterRoutine(300, Needs::device)) return;
  ControlOrder order = controlOrder(4, 'A');
  order.words[1] = ZPIRNG(static_cast<int>(integers.size()), 0, 80);
  order.words[2] = 1;
  order.words[3] = ZPIRNG(static_cast<int>(reals.size()), 0, 40);
  order.words[4] = 81;
  order.integers = integers;
  order.reals = reals;
  // The defaults are written before the order goes out, so whatever the driver leaves alone keeps
  // them.
  std::ranges::fill(integers, 0);
  std::ranges::fill(reals, 1.0f);
  sendControl(order);
  if (reals.size() >= 7 && reals[6] > 0.99f) reals[6] = reals[4]; // no resolution in y: that in x
}

void SELDWI(int window) {
  if (!enterRoutine(403, Needs::deviceNoPicture)) return;
  graphics::sendOrder(graphics::orderWord(2, 3, window));
  if (const int status = graphics::deviceStatus(); status != 0) ZPERRS(status, window);
}
