/*
 * Saves the choices behind a display as settings and later replays them through the same routine
 * that drew it. keep and putBack are mirror images: for each kind they must use the same key and
 * matching calls, or a value is saved that cannot be restored. repeatDisplay clears the data
 * buffer, fills it from the settings and calls the display with the kept action text. The plot
 * destination is a setting as well, changed just for the length of that call.
 */
#include "envfatigue/lastdisplay.h"

#include "base/text.h"
#include "database/settings.h"
#include "drawing/drawing.h"
#include "environment/actions.h"
#include "support/messages/messages.h"

namespace {

void keep(const KeptItem& item) {
  const std::string key = displayKey(item.ident);
  switch (item.kind) {
  case KeptAs::text:
    if (const auto text = XSGTXT(item.ident)) DACHTC(key, text.value);
    break;
  case KeptAs::alternative:
    if (const auto label = XSGALT(item.ident)) DACHTC(key, label.value);
    break;
  case KeptAs::integer:
    if (const auto number = XSGINT(item.ident)) DACHIC(key, number.value);
    break;
  case KeptAs::real:
    if (const auto number = XSGREA(item.ident)) DACHRC(key, number.value);
    break;
  case KeptAs::texts:
    // Lists are deleted before they are written, even when nothing follows. An empty choice then
    // leaves no earlier list behind for putBack to find.
    DADETA(key);
    if (const auto texts = XSGTVC(item.ident); !texts.value.empty()) DAPUTA(key, texts.value);
    break;
  case KeptAs::integers:
    DADEIA(key);
    if (const auto numbers = XSGIVC(item.ident); !numbers.value.empty()) DAPUIA(key, numbers.value);
    break;
  case KeptAs::reals:
    DADERA(key);
    if (const auto numbers = XSGRVC(item.ident); !numbers.value.empty()) DAPURA(key, numbers.value);
    break;
  }
}

template <class Value, class Put>
XsStatus putUnlessEmpty(std::string_view ident, const Value& value, Put put) {
  // An empty value counts as success, so repeatDisplay goes on and the item stays without a value
  // in the cleared buffer.
  return value.empty() ? XsStatus::ok : put(ident, value);
}

XsStatus putBack(const KeptItem& item) {
  const std::string key = displayKey(item.ident);
  switch (item.kind) {
  case KeptAs::text: return putUnlessEmpty(item.ident, DAGETC(key), XSPTXT);
  case KeptAs::alternative: return putUnlessEmpty(item.ident, DAGETC(key), XSPALT);
  case KeptAs::integer: return XSPINT(item.ident, DAGEIC(key));
  case KeptAs::real: return XSPREA(item.ident, DAGERC(key));
  case KeptAs::texts:
    return putUnlessEmpty(item.ident, DAGETA(key).values,
                          [](std::string_view ident, const auto& texts) { return XSPTVC(ident, texts); });
  case KeptAs::integers: return putUnlessEmpty(item.ident, DAGEIA(key).values, XSPIVC);
  case KeptAs::reals: return putUnlessEmpty(item.ident, DAGERA(key).values, XSPRVC);
  }
  // Reached only by a value that is none of the enumerators.
  return XsStatus::other;
}

// Where displays go: the screen, or the plot file.
class DestinationScope {
public:
  ~DestinationScope() { DACHIC(key, before_); }
  static void toPlotFile() {
    constexpr int plotFile = 2;
    DACHIC(key, plotFile);
  }

private:
  static constexpr std::string_view key = "DISP DESTINA";
  // Read when the scope is made, so the scope has to exist before toPlotFile is called. Otherwise
  // the plot file itself would be remembered and restored.
  int before_ = DAGEIC(key);
};

} // namespace

std::string displayKey(std::string_view ident) {
  constexpr std::size_t longest = 16;
  std::string key = "DISPLAY ID " + std::string(ident);
  // "DISPLAY ID " takes 11 characters, which leaves five for the ident. "WavDi1" makes 17 and
  // becomes "DISPLAY ID WavD1"; "WavDir" ends in no digit and is returned whole, and its first 16
  // characters, "DISPLAY ID WavDi", are still different.
  if (char last = key.back(); key.size() > longest && isDigit(last)) {
    key.resize(longest);
    key.back() = last;
  }
  return key;
}

GlCbkStatus displayAnswer(GlCbkStatus status) { return DWNOSC() && status == GlCbkStop ? GlCbkDone : status; }

void keepDisplay(std::string_view origin, GlActionText action, std::span<const KeptItem> items) {
  DACHTC("DISPLAY ORIGIN", origin);
  DACHTC("DISPLAY ACTION", action);
  for (const KeptItem& item : items) keep(item);
}

GlCbkStatus repeatDisplay(std::string_view callback, GlActionText action, std::span<const KeptItem> items,
                          GlCbkStatus (*display)(GlActionText)) {
  const bool plot = action == "Plo+Acc" || action == "Fil+Plo+Acc";
  if (!plot && action != "Dis+Ref+Acc") return GlIllegalAction(callback, action);
  const std::string last = DAGETC("DISPLAY ACTION");
  if (last.empty()) {
    message(Severity::warning, "No display has been performed");
    return GlCbkStop;
  }
  // Clears out what the Plot or Refresh dialog left in the buffer, so that the display sees the
  // kept items alone.
  XSCLRB();
  for (const KeptItem& item : items)
    if (putBack(item) != XsStatus::ok) return GlCbkStop;
  // Also made for a refresh, where it just writes back the same destination.
  const DestinationScope destination;
  if (plot) DestinationScope::toPlotFile();
  // The display runs before the destructor of destination, so the old destination returns only
  // when the drawing is done, whatever the status.
  return display(last);
}
