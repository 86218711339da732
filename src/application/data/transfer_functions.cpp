/*
 * Finds, stores and converts transfer functions, each held as one control row in TRC that leads to
 * a TRD row for each pair of direction and Froude number. A read looks up the control row by name,
 * lets pairData pick the pair, and only then unpacks the arrays. Storing needs the same order: the
 * control data must be written by RSTRCC before RSTRDP can attach data to them. The functions at
 * the end touch no stored transfer function; they calculate from settings.
 */
#include "application/data/transfer_functions.h"

#include "application/data/tables.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "envfatigue/sorting.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

db::Row findControl(std::string_view name, std::string_view consequence = {}) {
  return findOrTell(TRC::NAM, name, "Transfer function named $$$$$$$$ does not exist", consequence);
}

// The frequencies set the length. They are cut to mostFrequencies, then both value arrays are cut
// or filled up with zeros to match, so the three arrays returned have the same size: with 3
// frequencies and 2 real parts, the third real part is 0.
TransferFunctionData readData(db::Row row) {
  TransferFunctionData data{row.get(TRD::FRQ), row.get(TRD::REA), row.get(TRD::IMA)};
  data.frequencies.resize(std::min<std::size_t>(data.frequencies.size(), mostFrequencies));
  data.real.resize(data.frequencies.size());
  data.imaginary.resize(data.frequencies.size());
  return data;
}

// An empty row means that the name or the pair is missing. Either case has been told by then, so
// callers only test the row.
db::Row findData(std::string_view name, float direction, float froude) {
  constexpr std::string_view consequence = "No transfer function data returned";
  const db::Row control = findControl(name, consequence);
  if (!control) return {};
  const db::Row data = pairData(transferFunctions, control, direction, froude);
  if (!data) tellMissingPair("Transfer function $$$$$$$$", name, direction, froude, consequence);
  return data;
}

} // namespace

// ---- Control data -------------------------------------------------------------------------------------------------

std::optional<TransferFunctionControl> RSTRCC(std::string_view name) {
  const db::Row row = findControl(name, "No transfer function control data returned");
  if (!row) return {};
  return TransferFunctionControl{row.get(TRC::TYP), row.first<3>(TRC::TXT), row.get(TRC::CPX) != 0,
                                 row.get(TRC::DEP)};
}

db::Row RSTRCC(std::string_view name, const TransferFunctionControl& control) {
  const db::Row row = findOrMake(TRC::table, TRC::NAM, name);
  if (!row) return row;
  // Only these four fields are written. DIR, FWS and TFD are left alone, which is how an existing
  // transfer function keeps its pairs.
  row.put(TRC::TYP, control.type);
  row.put(TRC::TXT, control.texts);
  row.put(TRC::CPX, control.complex ? 1 : 0);
  row.put(TRC::DEP, control.depth);
  return row;
}

std::optional<DirectionsAndSpeeds> RSTRCL(std::string_view name) {
  const db::Row control = findControl(name);
  if (!control) return {};
  return distinctPairs(transferFunctions, control);
}

// ---- Data ---------------------------------------------------------------------------------------------------------

std::optional<TransferFunctionData> RSTRDG(std::string_view name, float direction, float froude) {
  const db::Row row = findData(name, direction, froude);
  return row ? std::optional(readData(row)) : std::nullopt;
}

std::optional<TransferFunctionData> storedTransferFunction(std::string_view name, float direction, float froude) {
  // Searches with db::find instead of findControl, and leaves out tellMissingPair, because those
  // two are what produce the messages.
  const db::Row control = db::find(TRC::NAM, name);
  const db::Row row = control ? pairData(transferFunctions, control, direction, froude) : db::Row();
  return row ? std::optional(readData(row)) : std::nullopt;
}

bool RSTRDP(std::string_view name, float direction, float froude, const TransferFunctionData& data) {
  const db::Row control = findControl(name, "No transfer function data stored");
  if (!control) return false;
  PairList pairs(transferFunctions, control);
  const bool stored = RSTRDP(pairs, direction, froude, data);
  // The list is stored once, after the pair was handled. A caller with many pairs uses the other
  // overload and calls store itself after the last one.
  pairs.store();
  return stored;
}

bool RSTRDP(PairList& pairs, float direction, float froude, const TransferFunctionData& data) {
  const db::Row row = pairs.dataToWrite(direction, froude);
  if (!row) return false;
  row.put(TRD::FRQ, data.frequencies);
  row.put(TRD::REA, data.real);
  row.put(TRD::IMA, data.imaginary);
  return true;
}

std::optional<std::complex<float>> RSTRDF(std::string_view name, float direction, float froude, float frequency) {
  const db::Row row = findData(name, direction, froude);
  if (!row) return {};
  // Nothing is interpolated: the frequency must match a stored one within the tolerance, and a
  // negative place means that none does.
  const int found = EFFNDV(frequency, row.get(TRD::FRQ), DAGERC("TOLERANCE FR"));
  if (found < 0) return {};
  const auto place = static_cast<std::size_t>(found);
  const std::vector<float> real = row.get(TRD::REA), imaginary = row.get(TRD::IMA);
  // These arrays come straight from the row, without the evening out of readData, so one of them
  // can be shorter than the frequencies.
  if (place >= real.size() || place >= imaginary.size()) return {};
  return std::complex(real[place], imaginary[place]);
}

float encounterFactor(float froude, float heading) {
  const float gravity = DAGERC("GRAVITY");
  const float length = DAGERA("CHAR LENGTH", DSCDIR().directory, 1).first(1);
  const float speed = froude * std::sqrt(length * gravity);
  // With length 100, gravity 9.81 and Froude number 0.2 the speed is 0.2 * sqrt(981) = 6.26, and
  // the factor for waves from ahead is 6.26 / 9.81 = 0.64.
  return speed / gravity * std::cos(heading);
}

void RSENCF(float froude, float heading, std::span<float> frequencies) {
  const float factor = encounterFactor(froude, heading);
  // Changes the caller's values in place. For waves from astern the factor is negative: with
  // -0.64, 0.5 becomes 0.34 but 2 becomes -0.56, so ascending frequencies need not stay ascending.
  for (float& frequency : frequencies) frequency += factor * frequency * frequency;
}

float shownScale(std::string_view name) {
  // Only these exact names count as rotations; a combination under a name of its own keeps the
  // factor 1.
  const bool isRotation = name == "ROLL" || name == "PITCH" || name == "YAW";
  constexpr int degrees = 2;
  return isRotation && DAGEIC("ORDINATE UNITS") == degrees ? 180 / std::numbers::pi_v<float> : 1;
}
