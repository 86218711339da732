// binding.h
//
// How the application reads what the user gave, and leaves its answers: the environment's data buffer.
//
// Before a callback the environment puts the values of the open dialog into the buffer, each under the Ident of its
// item; afterwards it takes them back. A get answers the value together with a status:
//
//     GlCbkStatus PCPRIF(GlActionText action) {
//       if (!XSTEST("ACC", action)) return 0;
//       auto count = XSGINT("Count");                         // Integer "Count" Ident "Count"
//       if (!count) return XSNTRY(1), 1;                      // nothing there: ask again
//       auto names = XSGTVC("Names", 10, 8);                  // at most 10 texts of at most 8 characters
//       if (names.status == XsStatus::cutVector) ...          // there were more; names.value holds the first 10
//       XSPREA("Height", 12.5f);                              // shown in the dialog, if its item has AppDef
//       XSPUND("Period");                                     // shown as empty
//       XSPTVC("SetAppFlag", {"HaveWaves"});                  // a request to the environment
//       ...
//
// A value that could not be had is 0, or an empty text or vector, never what stood there before. Texts have no blanks
// at their end. Keys match exactly: "Count" is not "COUNT". Which messages a failure shows is set in the Debug menu;
// a key that is merely missing shows none.

#pragma once

#include "environment/buffer/databuffer.h"
#include "environment/validity.h"

#include <cstdint>
#include <initializer_list>
#include <limits>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct VersionRecord; // base/callbyname.h

enum class XsStatus : int {
  ok = 0,
  noValue = 1,         // nothing under the key, or marked undefined
  wrongType = -2,      // the value has another type
  cutVector = -3,      // more values than the caller has room for; also an index outside the vector
  cutText = -4,        // the text is longer than the caller's width
  cutTexts = -5,       // the same for texts of a vector
  wrongFieldType = -7, // the converters of values.h
  noKey = -10,
  notAValue = -11,
  other = -90,
  noMemory = -99
};

template <class T>
struct XsValue {
  T value{};
  XsStatus status = XsStatus::ok;

  explicit operator bool() const { return status == XsStatus::ok; }
  bool missing() const { return status == XsStatus::noValue; }
};

inline constexpr int XsNoLimit = std::numeric_limits<int>::max();

// --- gets ----------------------------------------------------------------------------------------------------------

XsValue<std::int32_t> XSGINT(std::string_view key);
XsValue<float> XSGREA(std::string_view key);
XsValue<double> XSGDBL(std::string_view key);
XsValue<bool> XSGLOG(std::string_view key);
// A text longer than `width` is cut to it (cutText).
XsValue<std::string> XSGTXT(std::string_view key, int width = XsNoLimit);
// The label of the button chosen in an option menu or a radio box.
XsValue<std::string> XSGALT(std::string_view key, int width = XsNoLimit);
// The first `room` values. A single value counts as a vector of one.
XsValue<std::vector<std::int32_t>> XSGIVC(std::string_view key, int room = XsNoLimit);
XsValue<std::vector<float>> XSGRVC(std::string_view key, int room = XsNoLimit);
XsValue<std::vector<std::string>> XSGTVC(std::string_view key, int room = XsNoLimit, int width = XsNoLimit);
// One text of a vector; i counts from 1.
XsValue<std::string> XSGTV1(std::string_view key, int i, int width = XsNoLimit);

// How many values there are, and how long the longest text is (0 for numbers).
struct XsSize {
  int count = 0;
  int longest = 0;
  XsStatus status = XsStatus::ok;
};
XsSize XSGSIZ(std::string_view key);

// --- puts ----------------------------------------------------------------------------------------------------------
// A key keeps the type that it was first given. A put removes the undefined mark.

XsStatus XSPINT(std::string_view key, std::int32_t value);
XsStatus XSPREA(std::string_view key, float value);
XsStatus XSPDBL(std::string_view key, double value);
XsStatus XSPLOG(std::string_view key, bool value);
XsStatus XSPTXT(std::string_view key, std::string_view text);
XsStatus XSPALT(std::string_view key, std::string_view text);
XsStatus XSPIVC(std::string_view key, std::span<const std::int32_t> values);
XsStatus XSPRVC(std::string_view key, std::span<const float> values);
// Under "SetAppFlag", "ClrAppFlag", "SetAppState" and "ClrAppState" each text is a request, as with XSSFLG below.
// Without texts nothing happens.
XsStatus XSPTVC(std::string_view key, std::span<const std::string> texts);
XsStatus XSPTVC(std::string_view key, std::initializer_list<std::string_view> texts);

// Marks the value as undefined: its item is shown empty.
XsStatus XSPUND(std::string_view key);
// Removes that mark.
void XSDUND(std::string_view key);
// Whether an item that has Validate can be used (environment/validity.h).
XsStatus XSPVAL(std::string_view key, int state);

// --- questions and requests ----------------------------------------------------------------------------------------

// The test by which callbacks find out what is wanted of them. By kind, in any case:
//     "ACC", "FIL", "PCK", "UPD"   the action text ends with it: XSTEST("ACC", "Pri+STS+Acc")
//     "FLAG", "APPSTATE"           this flag or state is set
//     "IDENT"                      there is a value under the key, or an undefined mark
//     "TEXT", "ALT", "LOG", "INT", "REA", "RVC", "UND" ...   and it has this type
bool XSTEST(std::string_view kind, std::string_view text);
// "REA", "TVC" ...; "UND" for a value marked undefined; empty when there is neither.
std::string XSGTYP(std::string_view key);

// After input that a callback refuses: line mode goes back this many levels and asks again.
XsStatus XSNTRY(int levels);

// Flags and states to be set or cleared after the callback.
void XSSFLG(std::string_view name);
void XSCFLG(std::string_view name);
void XSSSTA(std::string_view name);
void XSCSTA(std::string_view name);

// Empties the buffer.
void XSCLRB();

// Puts a module's version texts into the buffer ("Module", "Version ID" ...), and with flag 0 also what is known of
// the installation ("Access Time", "Computer", "User Name" ...).
void XSVERS(int flag, const VersionRecord& version);

// ===================================================================================================================
// The environment's own side of the same buffer. Texts and keys are taken as they are.
// ===================================================================================================================

// Makes the environment's buffer "Glimra" current. All routines of this file do that themselves.
BfBuffer& GlBufSelect();
// The status of the calls on the buffer since the last question. Their messages are shown as the print switch says.
XsStatus GlBufStatus();

// The print switch of the Debug menu: which failures of this binding are told.
enum class XsPrint { off, error, all };
XsPrint GlXsPrint();
void GlSetXsPrint(XsPrint level);

XsStatus GlAiPutInt(std::string_view key, std::int32_t value);
XsStatus GlAiPutRea(std::string_view key, float value);
XsStatus GlAiPutDbl(std::string_view key, double value);
XsStatus GlAiPutTxt(std::string_view key, std::string_view value);
XsStatus GlAiPutLog(std::string_view key, bool value);
// Without values an existing entry becomes empty.
XsStatus GlAiPutIvc(std::string_view key, std::span<const std::int32_t> values);
XsStatus GlAiPutRvc(std::string_view key, std::span<const float> values);
XsStatus GlAiPutDvc(std::string_view key, std::span<const double> values);
XsStatus GlAiPutTvc(std::string_view key, std::span<const std::string> values);

XsValue<std::int32_t> GlAiGetInt(std::string_view key);
XsValue<float> GlAiGetRea(std::string_view key);
XsValue<double> GlAiGetDbl(std::string_view key);
XsValue<std::string> GlAiGetTxt(std::string_view key);
XsValue<std::vector<std::int32_t>> GlAiGetIvc(std::string_view key);
XsValue<std::vector<float>> GlAiGetRvc(std::string_view key);
XsValue<std::vector<double>> GlAiGetDvc(std::string_view key);
XsValue<std::vector<std::string>> GlAiGetTvc(std::string_view key);

// What was put since GlAiBeginPuts, whatever the value, or marked as undefined.
void GlAiBeginPuts();
bool GlAiWasPut(std::string_view key);

// There is a value that is not empty, or an undefined mark.
bool GlAiDefined(std::string_view key);
// Deletes the value and its undefined mark.
void GlAiDelete(std::string_view key);
// As XSGTYP.
std::string GlAiTypeName(std::string_view key);
XsStatus GlAiSetUndefined(std::string_view key);
XsStatus GlAiPutValid(std::string_view key, int state);
// The state that was put; without one -1 (valid) when the value is defined, else 0.
int GlAiValidState(std::string_view key);

// What XSNTRY asked for; 0 without a request.
int GlNewTryCount();

// All values of the environment's buffer gone, and the print switch off. For tests.
void GlBindingReset();
