#include "environment/help/debugmenu.h"

#include "base/output.h"
#include "base/text.h"
#include "environment/buffer/binding.h"
#include "environment/callbacks.h"
#include "environment/items/item.h"
#include "platform/frontend.h"

#include <array>
#include <span>

namespace {

constexpr std::array<std::string_view, 3> levels = {"Off", "Error", "All"};
constexpr std::array<std::string_view, 4> dumps = {"Off", "From Glimra", "To Glimra", "All"};

// One of the three switches of the dialog.
struct Switch {
  std::string_view key;
  std::string_view name; // in messages
  std::string_view shortName;
  std::span<const std::string_view> texts;
  bool otherTextIsOff;
  int (*get)();
  void (*set)(int);
};

constexpr std::array<Switch, 3> switches = {{
    {"Header", "Callback Header Debug option", "Header value", levels, false, [] { return int{GlTrace().header}; },
     [](int value) { GlTrace().header = static_cast<GlCbkTrace::Header>(value); }},
    {"XSPr", "XS print switch", "XS print switch", levels, true, [] { return static_cast<int>(GlXsPrint()); },
     [](int value) { GlSetXsPrint(static_cast<XsPrint>(value)); }},
    {"Buffer", "data buffer dump switch", "data buffer dump switch", dumps, true, [] { return int{GlTrace().dump}; },
     [](int value) { GlTrace().dump = static_cast<GlCbkTrace::Dump>(value); }},
}};

// The menu "Debug", when the menu bar has one.
GlItem* debugMenu() {
  const GlItem* bar = GlTheTree().menuBar;
  if (!bar) return nullptr;
  for (const auto& menu : bar->children)
    if (StrEqualNoCase(trim(menu->labelText()), "Debug"))
      return menu->type == GlItemType::PullDown ? menu.get() : nullptr;
  return nullptr;
}

void tell(int channel, std::string_view text, std::string_view more = {}) {
  const GlItem* menu = debugMenu();
  GlOutput(channel, std::string(text) + std::string(more) + "\n", {true, menu ? menu->control : nullptr});
}

GlCbkStatus GlDebugVisCbk(GlActionText text) {
  GlItem* menu = debugMenu();
  const bool hide = text == "Dbg+Hid+Acc";
  if (!menu || (!hide && text != "Dbg+Vis+Acc")) return GlCbkStop;
  if (menu->obsolete != hide) {
    menu->obsolete = hide;
    frontEnd().WinUpdate(*GlTheTree().menuBar);
  }
  return GlCbkDone;
}

void readSwitch(const Switch& option) {
  const auto chosen = GlAiGetTxt(option.key);
  if (!chosen) return tell(channelError, "Cannot get ", option.shortName);
  int value = option.get();
  if (option.otherTextIsOff) value = 0;
  for (size_t i = 0; i < option.texts.size(); ++i)
    if (option.texts[i] == chosen.value) value = static_cast<int>(i);
  if (value == option.get()) return;
  option.set(value);
  tell(channelNormal, "Setting " + std::string(option.name) + " to: ", chosen.value);
}

GlCbkStatus GlDebugCbkCbk(GlActionText text) {
  if (text == "Dbg+Cbk+Upd") {
    for (const Switch& option : switches)
      if (GlAiPutTxt(option.key, option.texts[static_cast<size_t>(option.get())]) != XsStatus::ok)
        tell(channelWarning, "Cannot set default ", option.shortName);
    return GlCbkDone;
  }
  if (text == "Dbg+Cbk+Acc") {
    for (const Switch& option : switches) readSwitch(option);
    return GlCbkDone;
  }
  tell(channelError,
       text.empty() ? "GlDebugCbkCbk called with NULL Action text" : "GlDebugCbkCbk called with illegal Action: ",
       text);
  return GlCbkStop;
}

} // namespace

void GlDebugRegister() {
  GlRegistryAdd("GlDebugVisCbk", GlDebugVisCbk);
  GlRegistryAdd("GlDebugCbkCbk", GlDebugCbkCbk);
}
