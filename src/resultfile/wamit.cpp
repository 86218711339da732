/*
 * Turns the files of a WAMIT run into a scratch results file. RSWAMI first settles whether the
 * files are in periods or frequencies, then takes length and gravity from the geometry file or
 * else from the present constants. After OPEN73 the body, the waves and the transfers of RWREAD
 * are written in that order. WamitImport carries run, scale and waves through these steps. When a
 * step fails after the force file was found, the user is told, CLOS73 is called and the answer is
 * false.
 */
#include "resultfile/wamit.h"

#include "base/numbers.h"
#include "base/text.h"
#include "database/settings.h"
#include "resultfile/constants.h"
#include "resultfile/openresults.h"
#include "resultfile/resultfile.h"
#include "resultfile/wamitwriters.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <functional>

namespace {

// Of the files without which there is no run.
const std::initializer_list<std::string_view> runExtensions = {".3", ".2", ".4"};

// Always false, so that callers can return it directly. The reason is told before CLOS73, as it
// may concern the results file that is then closed.
bool refuse(std::string_view reason) {
  refuseWamit("data from WAMIT files.", reason);
  CLOS73();
  return false;
}

// Issues the text with a path below it.
void tell(Severity severity, std::string_view text, std::string_view path, std::string_view more = {}) {
  MSGPUT(text);
  MSGPUT("");
  MSGAPP(0, path);
  if (!more.empty()) MSGPUT(more);
  MSGUSE(static_cast<int>(severity));
}

// The characteristic length and gravity are the two numbers behind the title of the geometry file.
void readGeometry(WamitFile& file, WamitScale& scale) {
  file.nextLine();
  std::string line;
  std::string_view rest;
  // Both numbers may share a line or stand on separate ones, with blank lines between. From "1.0
  // 9.81 ULEN GRAV" the first pass takes 1.0 and the second 9.81 from what rest still holds; the
  // other words are ignored. rest points into line, so line has to live outside the loop.
  for (float* value : {&scale.length, &scale.gravity}) {
    std::string_view word;
    while ((word = takeWord(rest)).empty()) {
      auto next = file.nextLine();
      if (!next) {
        // If the file could not be read, its earlier problem stays, because refuse keeps the first
        // one.
        file.refuse("the characteristic length and gravity are missing");
        return;
      }
      line = std::move(*next);
      rest = line;
    }
    if (!readNumber(word, *value) || *value <= 0) {
      file.refuse("length and gravity must be numbers above 0");
      return;
    }
  }
}

// A run does not say the density of its water, and without a geometry file not its length and gravity: they are those of
// the settings, which may be another ship's.
void tellScale(const WamitScale& scale, bool fromGeometry) {
  const ConstantOrigin gravity = fromGeometry ? ConstantOrigin{} : constantOrigin(Constant::gravity),
                       length = fromGeometry ? ConstantOrigin{} : constantOrigin(Constant::length),
                       density = constantOrigin(Constant::density);
  // One constant taken from results is enough to make the message a note instead of an info.
  const bool taken = gravity.fromResults || length.fromResults || density.fromResults;
  if (!taken) MSGPUT(" ");
  MSGPUT(fromGeometry ? "Gravity and characteristic length read from WAMIT files."
         : gravity.text.empty() && length.text.empty()
             ? "Default values for gravity and characteristic length used."
             : "Present values for gravity and characteristic length used.");
  const auto line = [](std::string_view text, float value, const ConstantOrigin& origin) {
    MSGPUT(text);
    MSGFRV(value);
    MSGAPP(0, origin.text);
  };
  line("Gravity:               $$$$$$$$G$$$", scale.gravity, gravity);
  line("Characteristic length: $$$$$$$$G$$$", scale.length, length);
  line("Water density:         $$$$$$$$G$$$", scale.density, density);
  MSGPUT("Water depth:               infinite");
  MSGUSE(static_cast<int>(taken ? Severity::note : Severity::info));
}

struct FixedRecord {
  std::string_view group;
  Record words;
};

// One body at rest.
bool describeBody(const WamitScale& scale) {
  // The first word of each record is its number of words: 32 here, which resize fills up with
  // zeros, and 5 or 7 below. The two must agree when a record is changed.
  Record body{32, 1, scale.length, 0, 0, 0, scale.volume};
  body.resize(32);
  for (const auto& [group, words] : {FixedRecord{"IDENT", {5, 1, 1, 0, 0}},
                                     {"WGLOBDEF", {5, scale.gravity, scale.density, 0, 0}},
                                     {"WBODCON", {7, 1, 1, 1, 1, 1, 0}},
                                     {"WBODY", body}})
    if (PRES73(group, words) != 0) return false;
  return true;
}

} // namespace

bool RWREAD(WamitImport& import, const WamitChoice& choice) {
  // These two must be done, whereas the transfers below only must not have failed.
  if (RWEXFO(import) != WamitTransfer::done || RWMATX(import) != WamitTransfer::done) return false;
  using Transfer = std::function<WamitTransfer()>;
  std::vector<Transfer> transfers;
  // Nothing is transferred yet: all_of runs the collected calls in this order and stops at the
  // first failure. They refer to import, choice and moves, so they must not outlive this function.
  const auto add = [&](bool wanted, const Transfer& transfer) {
    if (wanted) transfers.push_back(transfer);
  };
  // A speed of up to 1e-5 counts as none: RWMOTN runs in place of RWMOTU, and RWFLPR gets 0.
  const bool moves = choice.speed > 1e-5f;
  add(!moves, [&] { return RWMOTN(import); });
  add(moves, [&] { return RWMOTU(import, choice.speed); });
  add(true, [&] { return RWPANP(import); });
  add(choice.partsOfPressure, [&] { return RWPANP(import, PanelPressure::diffracted); });
  add(choice.partsOfPressure, [&] { return RWPANR(import); });
  add(true, [&] { return RWFLPR(import, moves ? choice.speed : 0); });
  add(true, [&] { return RWHDRF(import); });
  add(moves, [&] { return RWWDDM(import); });
  add(true, [&] { return RWMDRF(import); });
  // sum is captured by value, as the loop variable is gone when the transfers run. RWDGFO and
  // RWDGMO go with the differences only.
  for (const bool sum : {true, false}) {
    if (!(sum ? choice.sums : choice.differences)) continue;
    add(choice.secondForces > 0, [&, sum] { return RWQTF2(import, choice.secondForces, sum); });
    add(choice.secondForces > 0 && !sum, [&] { return RWDGFO(import); });
    add(choice.secondPressures, [&, sum] { return RWPAN2(import, sum); });
    add(choice.secondMotions, [&, sum] { return RWQTF2(import, 16, sum); });
    add(choice.secondMotions && !sum, [&] { return RWDGMO(import); });
  }
  return std::ranges::all_of(transfers, [](const Transfer& transfer) { return transfer() != WamitTransfer::failed; });
}

std::string wamitRunName(std::string_view prefix, std::string_view name) {
  return resultsName(prefix, name, runExtensions);
}

bool RSWAMI(std::string_view name, std::size_t mostFrequencies) {
  const auto [gravity, density, length] = currentConstants();
  WamitImport import{.run = {std::string(name)},
                     .scale = {.density = density, .length = length, .gravity = gravity},
                     .waves = {DAGERC("TOLER DIR DEG"), DAGERC("TOLERANCE FR")}};
  WamitFile forces(import.run, runExtensions);
  if (!forces.exists()) {
    tell(Severity::warning, "Error locating WAMIT results file:", import.run.name + ".4",
         "Transfer of data requires that FORCES or MOTIONS exist");
    return false;
  }
  // forces refers to import.run and has read no line yet, so the choice between periods and
  // frequencies made here still applies to all its lines.
  if (const std::string problem = findFirstColumn(import.run); !problem.empty()) return refuse(problem);

  WamitFile geometry(import.run, {".GDF"});
  // A geometry file that is there but cannot be opened refuses the run; the present constants
  // stand in only when there is none.
  if (geometry.exists()) {
    readGeometry(geometry, import.scale);
    if (!geometry.problem().empty()) return refuse(geometry.problem());
  } else {
    tell(Severity::note, "There is no geometry file:", import.run.name + ".GDF",
         "Unless its ULEN is " + generalText(length, 6) + " and gravity " + generalText(gravity, 6) +
             ", rotations and forces are wrong.");
  }
  tellScale(import.scale, geometry.exists());

  if (OPEN73("", "SCRATCH") == ResultFile::error || RSPTAB() < 0) {
    tell(Severity::warning, "Cannot open scratch TOQ file", whyRefused73());
    CLOS73();
    return false;
  }
  if (!describeBody(import.scale)) return refuse(whyRefused73());
  if (!import.waves.RWREFS(forces, mostFrequencies))
    return refuse(forces.problem().empty() ? whyRefused73() : forces.problem());
  if (!RWREAD(import)) return refuse(whyRefused73());
  // Set last, so that a run that fails leaves the setting as it was. Without a geometry file the
  // length came from the present constants, and there is nothing new to store.
  if (geometry.exists()) DAPURA("CHAR LENGTH", std::span(&import.scale.length, 1));
  return true;
}
