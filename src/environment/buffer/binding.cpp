/*
 * Carries values between the application and the environment through one buffer, "Glimra", in
 * which values, undefined marks, validity states and requests lie side by side as entries under
 * their own keys. The XS routines trim the key, tidy or cut texts, and go on to the GlAi routines
 * or straight to the helpers put and get. These select the buffer, make the Bf call and then take
 * its failure with GlBufStatus, which turns it into an XsStatus. That order matters: a failure
 * left untaken would be charged to the next call.
 */
#include "environment/buffer/binding.h"

#include "base/callbyname.h"
#include "base/numbers.h"
#include "base/text.h"
#include "environment/outcome.h"
#include "platform/system.h"
#include "support/messages/messages.h"
#include "support/utilities/dates.h"
#include "support/utilities/system.h"

#include <algorithm>
#include <array>
#include <utility>

namespace {

XsPrint printSwitch = XsPrint::off;

constexpr std::string_view newTry = "XS New Try";

// The mark is an entry of its own: "Period" is marked by "GlUndefined_Period". That the entry
// exists is what counts, not its value.
std::string undefinedMark(std::string_view key) { return "GlUndefined_" + std::string(key); }
std::string validMark(std::string_view key) { return "GlValidate_" + std::string(key); }

void tellCut(std::initializer_list<std::string> lines) {
  const GlOutcomeAside aside;
  for (const std::string& line : lines) MSGPUT(line);
  MSGUSE(102);
}

// A call on the environment's buffer, and what became of it.
template <class Call>
XsStatus put(std::string_view key, Call call) {
  // The buffer is selected anew for each call, since other code may have made another one current.
  // Removing the mark here keeps a key from having a value and an undefined mark at once.
  GlBufSelect();
  BfDeleteEntry(undefinedMark(key));
  call();
  return GlBufStatus();
}

template <class Call>
auto get(Call call) -> XsValue<decltype(call())> {
  // On failure the value is what the Bf routine answers, 0 or empty, and the status tells why.
  GlBufSelect();
  auto value = call();
  return {std::move(value), GlBufStatus()};
}

// The numerical modules do not tell an empty text from blanks: it is kept as one blank, and handed out as empty.
std::string stored(std::string_view text) {
  text = trimEnd(text);
  return text.empty() ? " " : std::string(text);
}

// Answers whether more than blanks at the end was lost: with width 3, "ABC  " becomes "ABC" and
// gives false, "ABCD" becomes "ABC" and gives true. The trimming happens at every width, which
// also turns the one blank kept for an empty text back into an empty text. A negative width counts
// as 0.
bool cut(std::string& text, int width) {
  text.resize(trimEnd(text).size());
  const auto room = static_cast<std::size_t>(std::max(width, 0));
  if (text.size() <= room) return false;
  text.resize(firstBytes(text, room).size());
  return true;
}

XsValue<std::string> cutText(std::string_view key, XsValue<std::string> read, int width) {
  const std::string whole = read.value;
  // A failed read brings an empty text, which cut leaves alone, so its own status is passed on.
  if (!cut(read.value, width)) return read;
  tellCut({std::string(key) + ": \"" + whole + "\" truncated to " + integerText(width) + " characters"});
  read.status = XsStatus::cutText;
  return read;
}

// Keeps the first `room` values and says so.
template <class T>
void cutVector(std::string_view routine, std::string_view type, std::string_view key, int room,
               XsValue<std::vector<T>>& read) {
  // With room 10 and 14 values stored, the first 10 stay. A failed read has no values and keeps
  // its status.
  const auto kept = static_cast<std::size_t>(std::max(room, 0));
  const std::size_t all = read.value.size();
  if (all <= kept) return;
  read.value.resize(kept);
  read.status = XsStatus::cutVector;
  tellCut({"ERROR from " + std::string(routine) + ":", std::string(type) + " vector with key " + std::string(key),
           "truncated from " + integerText(static_cast<std::int64_t>(all)) + " values (stored) to " +
               integerText(static_cast<std::int64_t>(kept)) + " values (fetched)."});
}

// Adds a name to one list of requests and takes it out of the opposite one.
void request(std::string_view name, std::string_view list, std::string_view opposite) {
  // The last request wins: after XSSFLG("HaveWaves") and then XSCFLG("HaveWaves") the name stands
  // in "ClrAppFlag" alone. Blank names are passed over, and a name already listed keeps its first
  // spelling, as case is ignored.
  if (StrIsBlank(name)) return;
  // GlAiDefined is asked first, because reading a missing list would be told as a failure when the
  // print switch is at all.
  auto names = GlAiDefined(list) ? GlAiGetTvc(list).value : std::vector<std::string>();
  if (StrVecIndexNoCase(names, name) >= 0) return;
  names.emplace_back(name);
  GlAiPutTvc(list, names);
  if (!GlAiDefined(opposite)) return;
  auto others = GlAiGetTvc(opposite).value;
  // The opposite list may become an empty vector here. Its entry stays, but GlAiDefined counts it
  // as not there.
  if (std::erase_if(others, [&](const std::string& other) { return StrEqualNoCase(other, name); }) > 0)
    GlAiPutTvc(opposite, others);
}

} // namespace

// --- the environment's side ----------------------------------------------------------------------------------------

BfBuffer& GlBufSelect() {
  BfCurrentBuffer(); // "DEFAULT" comes first
  BfBuffer& buffer = BfSelectBuffer("Glimra");
  buffer.exactKeys = true;
  return buffer;
}

XsStatus GlBufStatus() {
  const BfFailure failure = BfTakeFailure();
  const bool missing = failure.code == -1;
  // A missing key is told just when the switch is at all; other failures are told whatever it
  // says.
  if (failure.code != 0 && (!missing || printSwitch == XsPrint::all)) {
    for (const std::string& line : failure.lines) MSGPUT(line);
    MSGUSE(102);
  }
  // Only -1 needs translating, to noValue, which is 1. The other codes are cast: -2 is wrongType
  // and -3 cutVector on both sides.
  return missing ? XsStatus::noValue : static_cast<XsStatus>(failure.code);
}

XsPrint GlXsPrint() { return printSwitch; }
void GlSetXsPrint(XsPrint level) { printSwitch = level; }

XsStatus GlAiPutInt(std::string_view key, std::int32_t value) {
  return put(key, [&] { BfPutInt(key, value); });
}
XsStatus GlAiPutRea(std::string_view key, float value) {
  return put(key, [&] { BfPutRea(key, value); });
}
XsStatus GlAiPutDbl(std::string_view key, double value) {
  return put(key, [&] { BfPutDbl(key, value); });
}
XsStatus GlAiPutTxt(std::string_view key, std::string_view value) {
  return put(key, [&] { BfPutTxt(key, value); });
}
// Kept as INT 0 or 1, so the buffer cannot tell a logical from an integer.
XsStatus GlAiPutLog(std::string_view key, bool value) { return GlAiPutInt(key, value ? 1 : 0); }
XsStatus GlAiPutIvc(std::string_view key, std::span<const std::int32_t> values) {
  return put(key, [&] { BfPutIvc(key, values); });
}
XsStatus GlAiPutRvc(std::string_view key, std::span<const float> values) {
  return put(key, [&] { BfPutRvc(key, values); });
}
XsStatus GlAiPutDvc(std::string_view key, std::span<const double> values) {
  return put(key, [&] { BfPutDvc(key, values); });
}
XsStatus GlAiPutTvc(std::string_view key, std::span<const std::string> values) {
  return put(key, [&] { BfPutTvc(key, values); });
}

XsValue<std::int32_t> GlAiGetInt(std::string_view key) {
  return get([&] { return BfGetInt(key); });
}
XsValue<float> GlAiGetRea(std::string_view key) {
  return get([&] { return BfGetRea(key); });
}
XsValue<double> GlAiGetDbl(std::string_view key) {
  return get([&] { return BfGetDbl(key); });
}
XsValue<std::string> GlAiGetTxt(std::string_view key) {
  return get([&] { return BfGetTxt(key); });
}
XsValue<std::vector<std::int32_t>> GlAiGetIvc(std::string_view key) {
  return get([&] { return BfGetIvc(key); });
}
XsValue<std::vector<float>> GlAiGetRvc(std::string_view key) {
  return get([&] { return BfGetRvc(key); });
}
XsValue<std::vector<double>> GlAiGetDvc(std::string_view key) {
  return get([&] { return BfGetDvc(key); });
}
XsValue<std::vector<std::string>> GlAiGetTvc(std::string_view key) {
  return get([&] { return BfGetTvc(key); });
}

void GlAiBeginPuts() {
  for (BfEntry& entry : GlBufSelect().entries) entry.isNew = false;
}

bool GlAiWasPut(std::string_view key) {
  GlBufSelect();
  // Both keys are looked up, because marking a value as undefined deletes its entry and leaves
  // just the mark to tell of it. What was deleted since counts as not put.
  return std::ranges::any_of(std::array{std::string(key), undefinedMark(key)}, [](const std::string& each) {
    const BfEntry* entry = BfFindEntry(each);
    return entry && entry->isNew;
  });
}

bool GlAiDefined(std::string_view key) {
  GlBufSelect();
  // An empty vector counts 0 and so is not defined, while an empty text counts 1 and is.
  return BfCount(key) > 0 || BfCount(undefinedMark(key)) > 0;
}

void GlAiDelete(std::string_view key) {
  GlBufSelect();
  BfDeleteEntry(key);
  BfDeleteEntry(undefinedMark(key));
}

std::string GlAiTypeName(std::string_view key) {
  GlBufSelect();
  if (BfCount(key) > 0) return std::string(BfEntryTypeName(key));
  return BfCount(undefinedMark(key)) > 0 ? "UND" : "";
}

XsStatus GlAiSetUndefined(std::string_view key) {
  GlBufSelect();
  BfPutInt(undefinedMark(key), 0);
  // The type goes with the value: a key that held an INT can next be given a text.
  BfDeleteEntry(key);
  return GlBufStatus();
}

XsStatus GlAiPutValid(std::string_view key, int state) { return GlAiPutInt(validMark(key), state); }

// A state that was put goes before the value. An undefined mark counts as defined, so a marked key
// without a state answers -1.
int GlAiValidState(std::string_view key) {
  if (GlAiDefined(validMark(key))) return GlAiGetInt(validMark(key)).value;
  return GlAiDefined(key) ? -1 : 0;
}

int GlNewTryCount() { return GlAiDefined(newTry) ? GlAiGetInt(newTry).value : 0; }

void GlBindingReset() {
  GlBufSelect();
  BfClearBuffer();
  // Throws away a failure not yet taken, which the next call would otherwise answer as its own.
  BfTakeFailure();
  printSwitch = XsPrint::off;
}

// --- gets ----------------------------------------------------------------------------------------------------------

XsValue<std::int32_t> XSGINT(std::string_view key) { return GlAiGetInt(trimEnd(key)); }
XsValue<float> XSGREA(std::string_view key) { return GlAiGetRea(trimEnd(key)); }
XsValue<double> XSGDBL(std::string_view key) { return GlAiGetDbl(trimEnd(key)); }

XsValue<bool> XSGLOG(std::string_view key) {
  auto read = XSGINT(key);
  return {read.value != 0, read.status};
}

XsValue<std::string> XSGTXT(std::string_view key, int width) { return cutText(key, GlAiGetTxt(trimEnd(key)), width); }
XsValue<std::string> XSGALT(std::string_view key, int width) { return XSGTXT(key, width); }

XsValue<std::string> XSGTV1(std::string_view key, int i, int width) {
  // The buffer counts from 0: i = 1 asks for index 0, and i = 0 becomes -1, which is refused with
  // cutVector and an empty text.
  return cutText(key, get([&] { return BfGetTv1(trimEnd(key), i - 1); }), width);
}

XsValue<std::vector<std::int32_t>> XSGIVC(std::string_view key, int room) {
  auto read = GlAiGetIvc(trimEnd(key));
  cutVector("XSGIVC", "INT", key, room, read);
  return read;
}

XsValue<std::vector<float>> XSGRVC(std::string_view key, int room) {
  auto read = get([&] { return BfGetRvc(trimEnd(key)); });
  cutVector("XSGRVC", "REA", key, room, read);
  return read;
}

XsValue<std::vector<std::string>> XSGTVC(std::string_view key, int room, int width) {
  auto read = GlAiGetTvc(trimEnd(key));
  cutVector("XSGTVC", "TXT", key, room, read);
  // cut shortens the texts while they are counted. {"ABCD", "AB", "ABCDE"} with room 2 and width 3
  // gives {"ABC", "AB"}: both messages are told, and the status is cutTexts, which replaces
  // cutVector.
  const auto tooLong = std::ranges::count_if(read.value, [&](std::string& text) { return cut(text, width); });
  if (tooLong > 0) {
    tellCut({std::string(key) + ": " + integerText(tooLong) + " entries truncated to " + integerText(width) +
             " characters"});
    read.status = XsStatus::cutTexts;
  }
  return read;
}

XsSize XSGSIZ(std::string_view key) {
  GlBufSelect();
  key = trimEnd(key);
  // The count is 0 for a missing key, a marked one and an empty vector alike, and BfCount notes no
  // failure for them. A text that XSPTXT kept as one blank has length 1.
  const int count = BfCount(key);
  if (count == 0) return {0, 0, XsStatus::noValue};
  return {count, BfMaxTextLen(key), XsStatus::ok};
}

// --- puts ----------------------------------------------------------------------------------------------------------

XsStatus XSPINT(std::string_view key, std::int32_t value) { return GlAiPutInt(trimEnd(key), value); }
XsStatus XSPREA(std::string_view key, float value) { return GlAiPutRea(trimEnd(key), value); }
XsStatus XSPDBL(std::string_view key, double value) { return GlAiPutDbl(trimEnd(key), value); }
XsStatus XSPLOG(std::string_view key, bool value) { return GlAiPutLog(trimEnd(key), value); }
XsStatus XSPTXT(std::string_view key, std::string_view text) { return GlAiPutTxt(trimEnd(key), stored(text)); }
XsStatus XSPALT(std::string_view key, std::string_view text) { return XSPTXT(key, text); }
XsStatus XSPIVC(std::string_view key, std::span<const std::int32_t> values) {
  return GlAiPutIvc(trimEnd(key), values);
}
XsStatus XSPRVC(std::string_view key, std::span<const float> values) { return GlAiPutRvc(trimEnd(key), values); }

XsStatus XSPTVC(std::string_view key, std::span<const std::string> texts) {
  using Request = void (*)(std::string_view);
  // Under these keys the texts are merged into the lists of requests, where a plain put would
  // replace what was asked before.
  constexpr std::pair<std::string_view, Request> requests[] = {
      {"SetAppFlag", XSSFLG}, {"ClrAppFlag", XSCFLG}, {"SetAppState", XSSSTA}, {"ClrAppState", XSCSTA}};
  key = trimEnd(key);
  for (const auto& [list, add] : requests)
    if (key == list) {
      for (const std::string& name : texts) add(name);
      return XsStatus::ok;
    }
  // An existing value or undefined mark stays as it is, unlike with XSPIVC and XSPRVC, which empty
  // the entry.
  if (texts.empty()) return XsStatus::ok;
  const auto isStoredAsItIs = [](std::string_view text) {
    return !text.empty() && trimEnd(text).size() == text.size();
  };
  // Texts that need no tidying go on as they are, which saves a second copy. Otherwise {"A ", ""}
  // is kept as {"A", " "}.
  if (std::ranges::all_of(texts, isStoredAsItIs)) return GlAiPutTvc(key, texts); // thousands of names
  std::vector<std::string> kept;
  for (const std::string& text : texts) kept.push_back(stored(text));
  return GlAiPutTvc(key, kept);
}

XsStatus XSPTVC(std::string_view key, std::initializer_list<std::string_view> texts) {
  return XSPTVC(key, std::vector<std::string>(texts.begin(), texts.end()));
}

XsStatus XSPUND(std::string_view key) { return GlAiSetUndefined(trimEnd(key)); }

void XSDUND(std::string_view key) {
  GlBufSelect();
  BfDeleteEntry(undefinedMark(trimEnd(key)));
}

XsStatus XSPVAL(std::string_view key, int state) { return GlAiPutValid(trimEnd(key), state); }

// --- questions and requests ----------------------------------------------------------------------------------------

bool XSTEST(std::string_view kindAsGiven, std::string_view text) {
  const std::string kind = StrUpperDup(trimEnd(kindAsGiven));
  // Three letters decide, so "ACCEPT" asks the same as "ACC".
  const std::string_view call = std::string_view(kind).substr(0, 3);
  text = trimEnd(text);
  if (call == "ACC" || call == "FIL" || call == "PCK" || call == "UPD")
    return text.size() >= 3 && StrEqualNoCase(text.substr(text.size() - 3), call);

  if (kind == "FLAG" || kind == "APPSTATE") {
    // Looks at what is set now: a request made with XSSFLG does not show here until "CurAppFlag"
    // itself is changed.
    const std::string_view list = kind == "FLAG" ? "CurAppFlag" : "CurAppState";
    return GlAiDefined(list) && StrVecIndexNoCase(GlAiGetTvc(list).value, text) >= 0;
  }

  const std::string type = XSGTYP(text);
  if (kind == "IDENT") return !type.empty();
  if (kind == "TEXT" || kind == "ALT") return type == "TXT";
  if (kind == "LOG") return type == "INT";
  return !type.empty() && type == kind;
}

std::string XSGTYP(std::string_view key) { return GlAiTypeName(trimEnd(key)); }

XsStatus XSNTRY(int levels) { return GlAiPutInt(newTry, levels); }

void XSSFLG(std::string_view name) { request(trim(name), "SetAppFlag", "ClrAppFlag"); }
void XSCFLG(std::string_view name) { request(trim(name), "ClrAppFlag", "SetAppFlag"); }
void XSSSTA(std::string_view name) { request(trim(name), "SetAppState", "ClrAppState"); }
void XSCSTA(std::string_view name) { request(trim(name), "ClrAppState", "SetAppState"); }

// Marks, validity states and requests are entries too and go with the values; the print switch
// stays.
void XSCLRB() {
  GlBufSelect();
  BfClearBuffer();
}

void XSVERS(int flag, const VersionRecord& version) {
  // An empty text becomes an undefined mark, so that its item is shown empty.
  auto putOrMark = [](std::string_view key, const std::string& text) {
    if (text.empty())
      XSPUND(key);
    else
      XSPTXT(key, text);
  };
  XSPTXT("Module", version.module);
  putOrMark("Subtitle", version.subtitle.substr(0, 80));
  XSPTXT("Version ID", version.version);
  XSPTXT("Version Date", version.date);
  putOrMark("Impl Update", version.implementation);
  if (flag != 0) return;
  const Installation& installation = UTINST();
  XSPTXT("Access Time", UTDATE() + ' ' + UTTIME());
  XSPTXT("Computer", installation.processor);
  XSPTXT("Oper System", installation.system);
  XSPTXT("Installation", installation.installation);
  XSPINT("CPU Id", installation.machine);
  XSPTXT("User Name", userName());
}
