/*
 * Runs the plotter as a device: chooses the model, opens the line or file, answers what it can do,
 * and looks after paper and pens. Orders for colour and page set flags, and wake() carries them
 * out before something is drawn, the sheet first and then the pen. Questions go through ask(); a
 * missing answer turns toFile_ on, which ends the waiting loops and leaves the paper to the
 * built-in table. Attributes kept here are written by the drawing methods when they need them.
 */
#include "graphics/drivers/hpgl/penplotter.h"

#include "graphics/kernel/plotfiles.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <optional>
#include <utility>

namespace {

struct Area { // that the pens reach
  int left, bottom, right, top;
};

Area around(int x, int y) { return {-x, -y, x, y}; } // large plotters count from the middle of the paper

// The size to assume when the plotter gives none. The 7475 and 7550 know two papers, and each code
// but 3 means the smaller. For 4030 the sides are 40 * 200 = 8000 units either way from the
// middle, so 16000 or 40 cm in all.
Area areaOf(int model, int paper) {
  if (model == 7475) return paper == 3 ? Area{0, 0, 16158, 11040} : Area{0, 0, 11040, 7721};
  if (model == 7550) return paper == 3 ? Area{0, 0, 15970, 10870} : Area{0, 0, 10870, 7600};
  switch (paper) {
  case 0: return around(22790, 16340);
  case 1: return around(15720, 11360);
  case 2: return model == 7580 ? around(10880, 7860) : around(7475, 11385);
  case 3: return around(7380, 5430);
  case 4: return around(3300, 5430);
  default: return around(paper / 100 * 200, paper % 100 * 200); // centimetres: 4030 is 40 x 30
  }
}

// There is at least one number, so callers may read the first even from an empty answer, where it
// is 0. Any character but digits and minus starts another number: "-12,5" gives -12 and 5. Digits
// that would make a number too large are dropped.
std::vector<int> numbersIn(const std::string& answer) {
  std::vector<int> numbers(1);
  bool negative = false;
  for (const char character : answer) {
    constexpr int largest = 99999999;
    if (character >= '0' && character <= '9') {
      const int digit = character - '0';
      if (std::abs(numbers.back()) < largest / 10) numbers.back() = 10 * numbers.back() + (negative ? -digit : digit);
    } else if (character == '-') {
      negative = true;
    } else {
      numbers.push_back(0);
      negative = false;
    }
  }
  return numbers;
}

// What a plotter's answers to ESC.O and OS mean.
bool isIdle(int status) { return (status & 48) == 0 && (status & 8) != 0; } // with nothing left to draw
bool isDone(int status) { return (status & 4) != 0; } // the paper has moved on, or the operator has pressed ENTER

} // namespace

// Orders that set a colour or line type do not wake the plotter, so several colours in a row cost
// one pen change at most.
int PenPlotter::order(const graphics::Order& raw) {
  switch (PictureOrder(raw).action) { // a new sheet may be larger or smaller: first the sheet, then the point on it
  case Action::move:
  case Action::draw:
  case Action::endPoint:
  case Action::topPoint:
  case Action::text:
  case Action::arc:
  case Action::marker:
  case Action::markerSize: wake(); break;
  default: break;
  }
  return PlotDriver::order(raw);
}

void PenPlotter::handle(const PictureOrder& order) {
  switch (order.action) {
  case Action::lineType: lineType_ = order.value; break;
  case Action::dashTenth:
    dash_ = dashScaleOf(order);
    // writeLineType() compares types and not dash lengths; forgetting the known type makes it
    // write LT again.
    if (dash_ != knownDash_ && knownLineType_ > 2) knownLineType_ = -1;
    break;
  case Action::markerSize: {
    const float size = order.real(0) * picture_.map.unit();
    const float centimetres = size / 400;
    // Small plotters keep units and the others centimetres. A size too small to see becomes the
    // default of open(), 80 units or 0.3 cm.
    markerSize_ = isSmall() ? (size < 5 ? 80 : size) : (centimetres < 0.1f ? 0.3f : centimetres);
    break;
  }
  case Action::colour:
    pen_ = order.integer(0);
    // On a 7470 that answers, higher numbers stay, because the operator can put in further pens;
    // see changePen().
    if (pen_ > pens_ && (toFile_ || model_ != 7470)) pen_ = 1;
    attributesChanged_ = penChanged_ = true;
    break;
  case Action::beginPicture: beginPicture(); break;
  case Action::endPicture: endPicture(); break;
  case Action::nextPage: pageChanged_ = attributesChanged_ = true; break;
  default: break;
  }
}

void PenPlotter::flush() { descriptor_ == 1 ? switchPlotter(false) : out_.flush(); }

void PenPlotter::release() {
  if (manualChange_) return;
  switchPlotter(true);
  command("SP");
  // Small plotters have no command for a new sheet here, so the pen just goes to the origin, out
  // of the way.
  if (isSmall()) {
    writePoint({}, false);
  } else if (model_ == 7550 || rollPaper_) {
    out_.text(model_ == 9001 ? "AH" : "PG");
  } else {
    out_.text("NR");
  }
  out_.text(";");
  switchPlotter(false);
  // switchPlotter() returns early for the 7440 and writes nothing, so the buffer needs its own
  // flush.
  out_.flush();
}

// ---- Opening

void PenPlotter::selectModel(int device, int wanted) {
  const auto [model, pens] = [device]() -> std::pair<int, int> {
    switch (device) {
    case 4: return {7475, 6};
    case 9: return {7470, 2};
    case 18: return {7580, 8};
    case 80: return {7550, 8};
    case 83: return {7440, 8};
    default: return {0, 0};
    }
  }();
  model_ = model;
  pens_ = pens;
  // The model can be chosen for files alone. 7586 means roll paper and -7586 the same model with
  // single sheets.
  if (device == 18 && toFile_) {
    const int choice = std::abs(wanted);
    if (choice == 7586 || wanted == 7585 || wanted == 9001) model_ = choice;
    rollPaper_ = wanted == 7586 || wanted == 9001;
    if (paperCode_ < 0 || (model_ == 7580 && paperCode_ == 0)) paperCode_ = 1;
  }
  if (device == 4 || device == 80) paperCode_ = std::clamp(paperCode_, 3, 4);
}

void PenPlotter::open(ControlOrder& order) {
  const auto option = [&order](std::size_t k) { return openOption(order, k); };
  descriptor_ = openDescriptor(order);
  out_ = HpglText(descriptor_);
  picture_.proportions = {0.67f, 0.5f};
  order.words[5] = 1;
  order.words[6] = 1; // colour table

  toFile_ = option(3) != 0;
  paperCode_ = option(4);
  enhanced_ = toFile_ && option(4) == 1;
  fixedDashes_ = option(6) == 0;
  // Needs toFile_ and paperCode_, which have to be set before; isSmall() is valid from here on.
  selectModel(order.words[3].integer() / 256, option(5));
  dashLength_ = fixedDashes_ ? 1.623f : 2;
  markerSize_ = isSmall() ? 80 : 0.3f;
  picture_.map = PageMap(7649); // the small ones have one size of paper
  attributesChanged_ = pageChanged_ = isSmall();

  switchPlotter(true);
  out_.text("\x1B.I30;;17:").flush();
  wait();
  out_.text("\x1B.N;19;:").text("\x1B.M;0;10:").flush();
  wait();
  if (model_ == 7550 && !toFile_) {
    out_.text("\x1B.T;;;;1000:");
    ask("\x1B.L");
  }
  out_.text(isSmall() ? "DF" : "DFAP7CA5").text("DT").text(endOfLabel).text("VS;");
  // The ninth character of the answer tells whether the extension is there, and with it arcs. For
  // a file, option 4 decided that above.
  if (model_ == 7440 && !toFile_) {
    const std::string extensions = ask("OO;");
    enhanced_ = extensions.size() > 8 && extensions[8] == '1';
  }
  if (model_ == 7550) out_.text("CV0;");
  if (isLarge() && !toFile_) {
    rollPaper_ = (numbersIn(ask("\x1B.O"))[0] & 1) != 0;
    // toFile_ is tested again because ask() sets it when no answer comes; then there is no
    // operator to wait for.
    if (!toFile_ && !rollPaper_) attributesChanged_ = pageChanged_ = true; // the operator is asked for a sheet
  }
  // With a page change due, a large plotter is measured later by changePage(), once the sheet is
  // in.
  if (model_ == 7475 || (model_ >= 7550 && !pageChanged_)) measurePaper();
  flush();
}

void PenPlotter::capabilities(ControlOrder& order) {
  if (!isSmall() && pageChanged_) { // how large the new sheet is
    // The sheet must be in before its size is known, but the pen can wait. Its flag is held back
    // during wake() and set again afterwards, together with attributesChanged_, without which
    // wake() would skip it.
    const bool penChanged = std::exchange(penChanged_, false);
    wake();
    attributesChanged_ = penChanged_ = penChanged;
    if (!pictureOpen_ && descriptor_ == 1) switchPlotter(false);
  }
  const int integers[] = {0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 33, 1, drawsArcs(), 1, 0, pens_, 0, 0, 0, 0, 0, 0};
  if (model_ <= 7470) {
    constexpr float reals[] = {1.424f, 1, 10000, 0.19125f, 0.0001307f, 0.6f};
    return order.answer(integers, reals);
  }
  const float unit = picture_.map.unit();
  const float metres = model_ == 7475 ? 0.000024875622f : 0.000025f;
  const float reals[] = {paper_.x / unit, paper_.y / unit, 10000, unit * metres, 1 / unit, 0.6f};
  order.answer(integers, reals);
}

// ---- Talking with the plotter

void PenPlotter::switchPlotter(bool on) {
  if (std::exchange(on_, on) == on || model_ == 7440) return;
  if (on) wait();
  out_.text(on ? "\x1B.(" : "\x1B.)").flush();
}

void PenPlotter::wait() const {
  if (!toFile_) ZpSleep(500);
}

std::string PenPlotter::ask(std::string_view question) {
  if (toFile_) return {};
  // The question must leave the buffer before the answer is read.
  out_.text(question).flush();
  constexpr int longest = 80;
  const std::optional<std::string> answer = ZpReadLine(descriptor_, longest);
  toFile_ = !answer;
  return answer.value_or("");
}

// If the answer stays away, ask() sets toFile_, the status counts as 0, wait() returns at once and
// the loop ends.
void PenPlotter::waitUntil(bool (*reached)(int status), std::string_view question) {
  while (!toFile_ && !reached(numbersIn(ask(question))[0])) wait();
}

void PenPlotter::waitForOperator() {
  if (toFile_) return;
  if (std::exchange(down_, false)) out_.text("PU");
  command("DP;");
  waitUntil(isDone, "OS;");
  ask("OD;"); // the point: only that there is one matters
}

void PenPlotter::measurePaper() {
  Area area = areaOf(model_, paperCode_);
  if (!toFile_) {
    if (model_ >= 7550) ask("\x1B.L");
    waitUntil(isIdle, "\x1B.O");
    // Anything but four numbers keeps the size from the table.
    if (const std::vector<int> limits = numbersIn(ask("OH;")); limits.size() == 4)
      area = {limits[0], limits[1], limits[2], limits[3]};
  }
  const auto distance = [](int a, int b) { return std::abs(static_cast<float>(a) - static_cast<float>(b)); };
  paper_ = {distance(area.left, area.right), distance(area.bottom, area.top)};
  // The corners may come in either order, so the lower left one is sought here.
  const Point corner{static_cast<float>(std::min(area.left, area.right)),
                     static_cast<float>(std::min(area.bottom, area.top))};
  picture_.map.setPage(std::max(std::min(paper_.x, paper_.y), 1.0f), isLarge() ? corner : Point{});
  next_ = Next::absolute;
  if (!fixedDashes_) return;
  // Dash lengths are per cent of the diagonal, so 50 divided by it makes a pattern half a
  // centimetre long on any sheet. Paper 1 of the 7580 has 78.6 by 56.8 cm, less 3 each a diagonal
  // of 92.8, and so .539 per cent.
  const auto centimetres = [](float side) { return side / 400 - 3; };
  if (isLarge())
    dashLength_ = 50 / std::hypot(centimetres(paper_.x), centimetres(paper_.y));
  else
    dashLength_ = area.top <= 10000 ? 1.623f : 1.099f;
}

// ---- Paper and pens

void PenPlotter::wake() {
  switchPlotter(true);
  if (!std::exchange(attributesChanged_, false)) return;
  if (!isSmall() && std::exchange(down_, false)) command("PU");
  // changePage() forgets the known pen, so changePen() has to come after it and then selects even
  // the same number again.
  if (std::exchange(pageChanged_, false)) changePage();
  if (std::exchange(penChanged_, false)) changePen();
}

void PenPlotter::changePage() {
  // In a file nobody can be asked to change the sheet.
  if (isSmall() && toFile_) return;
  knownPen_ = -1; // plotters put the pen away while they take a new sheet
  if (isSmall()) {
    writePoint({}, false);
    waitForOperator();
    next_ = Next::absolute;
    return;
  }
  const std::string_view newPage = model_ == 7550 ? "PG1;" : !rollPaper_ ? "NR;" : model_ == 9001 ? "AH;" : "PG;";
  command(newPage).flush();
  // Measuring makes sense once the roll has moved on.
  if (rollPaper_) waitUntil(isDone, "\x1B.O");
  measurePaper();
}

void PenPlotter::changePen() {
  if (pen_ == knownPen_) return;
  knownPen_ = pen_;
  if (isSmall()) {
    writePoint({0, model_ == 7470 ? 3820 : 0}, false);
    // The pen has left the drawing, so the next line must first return to last_.
    pending_ = Pending::move;
  }
  if (model_ != 7470) {
    command("SP").integer(pen_);
    return;
  }
  // The 7470 holds two pens. For any other one the operator puts it into place, and takes it away again later.
  if (manualChange_) {
    waitForOperator();
    if (pen_ > 2) return;
  }
  command("SP");
  manualChange_ = pen_ > 2;
  manualChange_ ? waitForOperator() : void(out_.integer(pen_));
}

// ---- Pictures

void PenPlotter::beginPicture() {
  picture_.map.prepare();
  // Nothing is written yet. knownPen_ stays, so a pen 1 still in the holder is not fetched again.
  next_ = Next::absolute;
  lineType_ = pen_ = 1;
  dash_ = 1;
  attributesChanged_ = penChanged_ = true;
  pictureOpen_ = true;
}

void PenPlotter::endPicture() {
  switchPlotter(true);
  out_.text("PU;");
  // PU was written directly and not by writePoint(), so down_ is put right by hand.
  down_ = pictureOpen_ = false;
  flush();
}
