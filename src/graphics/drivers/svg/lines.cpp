// Lines, their attributes and arcs.
//
// Lines with the same attributes share one path element. It stays open until something else comes, or until it holds more
// than 500 points.

#include "graphics/drivers/svg/svg.h"

#include <algorithm>
#include <cmath>

namespace {

// The limits come before the conversion, as a float beyond the range of int has no defined result.
int whole(float value) { return static_cast<int>(std::clamp(value, -999999.0f, 999999.0f)); }

} // namespace

Pixel Svg::rounded(Point point) const { return {whole(point.x + 0.5f), whole(point.y + 0.5f)}; }

// The mark is left open because the attributes that may follow in writePath() each begin by
// closing the one before.
PlotText& Svg::writeOpenColour(int index) {
  const Rgb colour = colours_[index];
  out_.text("\"#");
  for (const int part : {colour.red, colour.green, colour.blue}) out_.hexadecimal(part);
  return out_;
}

PlotText& Svg::writeColour(int index) { return writeOpenColour(index).put('"'); }

PlotText& Svg::writePoint(Pixel point) { return out_.integer(point.x).put(' ').integer(height_ - point.y); }

// ---- Paths

void Svg::draw(Point to) {
  PathDriver::draw(to);
  if (style_ == 0) arcOpen_ = textOpen_ = false;
}

// Turns the collected points into path data. start_ decides what comes first: a new element with
// its attributes, the head of an area, a move inside the open element, or nothing where the data
// simply go on. Without close the d attribute stays open, so that an arc or more lines can be
// added.
void Svg::writePath(bool close) {
  const bool area = start_ == Start::area || start_ == Start::areaGoesOn;
  const bool dots = lineType_ == 2 && !area;
  const int thickness = std::max(whole(lineWidth_), 1);
  // A line without length might not show, so it gets the length of its own thickness: 8 units at x
  // = 100 run from 96 to 104. After Start::goesOn the first point is already in the file and can't
  // be moved.
  if (!area && lineType_ == 1 && path_.size() == 2 && start_ != Start::goesOn && path_[0] == path_[1]) {
    path_[0].x -= thickness / 2; // a dot
    path_[1].x = path_[0].x + thickness;
  }

  if (start_ == Start::fresh) {
    out_.text("<path fill=\"none\" stroke=");
    writeOpenColour(colour_);
    // The usual width is inherited from the picture's group.
    if (lineWidth_ != usualWidth_) out_.text("\" stroke-width=\"").real(lineWidth_, 1);
    if (lineType_ > 2) {
      const int length = whole(dash_ * 2 * millimetre_);
      // The lower limit of 1 keeps a gap when the line is thicker than the dash. With length 78
      // and thickness 7, type 3 gives 7,71 and type 5 gives 78,36,7,35, where the last three again
      // fill one length.
      const int gap = std::max(length - thickness, 1);
      const int half = std::max(length / 2 - thickness / 2, 1);
      out_.wrap(60).text("\" stroke-dasharray=\"");
      if (lineType_ == 3) out_.integer(thickness).put(',').integer(gap);
      if (lineType_ == 4) out_.integer(length).put(',').integer(length);
      if (lineType_ == 5) {
        out_.integer(length).put(',').integer(half).put(',').integer(thickness).put(',');
        out_.integer(std::max(length / 2 + thickness / 2 - thickness, 1));
      }
    }
    out_.put('"').wrap(60);
  }
  if (start_ == Start::area) writeAreaHead();
  if (start_ == Start::fresh || start_ == Start::area) {
    out_.wrap(60).text(" d=\"M");
    // For a dotted line the first dot follows the M instead, already moved back by half its width.
    if (!dots || path_.size() == 1) writePoint(path_[0]);
  }
  if (start_ == Start::joined) {
    out_.wrap(60);
    if (arcOpen_) {
      out_.put('M');
      writePoint(path_[0]);
    } else {
      out_.put('m').integer(path_[0].x - pathEnd_.x).put(' ').integer(pathEnd_.y - path_[0].y);
    }
  }
  for (std::size_t i = 1; i < path_.size(); i++) {
    // A reference, since a dot changes the point from which the next step is measured.
    Pixel& to = path_[i];
    const int right = to.x - path_[i - 1].x;
    const int down = path_[i - 1].y - to.y;
    if (dots) {
      if (i == 1 && start_ == Start::fresh) {
        writePoint({to.x - thickness / 2, to.y});
      } else {
        out_.put('m').integer(right - thickness / 2).put(' ').integer(down);
      }
      out_.put('h').integer(thickness);
      // With thickness 7 a dot at 200 runs from 197 to 204, and 204 is stored.
      to.x += thickness - thickness / 2; // the next step begins where the dot ends
    } else if (right == 0) {
      out_.put('v').integer(down);
    } else if (down == 0) {
      out_.put('h').integer(right);
    } else {
      out_.put('l').integer(right).put(' ').integer(down);
    }
    out_.wrap(63);
  }
  pathIsWritten(close);
  if (!close) return;
  out_.text("\" />^");
  arcOpen_ = false;
}

void Svg::finish() {
  if (style_ > 0) return; // an area is written when it ends
  // Waiting points are written together with the end of their element, whatever the flags say.
  // Below this only an arc or a text can be open, and its end is all that is due.
  if (path_.size() >= 2) return writePath(true);
  if (arcOpen_) out_.text("\" />^");
  if (textOpen_) out_.text("^</text>^</g>^");
  if (!arcOpen_ && !textOpen_) return;
  arcOpen_ = textOpen_ = false;
  path_.clear();
  pathHasEnded();
}

// ---- Attributes

void Svg::setColour(int index) {
  // The old element must be written first, because writePath() reads the colour only then. The
  // same holds for the other attributes below.
  if (index != colour_) finish();
  colour_ = index;
}

void Svg::setLineType(int type) {
  if (type != lineType_) finish();
  lineType_ = type;
}

void Svg::setLineWidth(float width, float tolerance) {
  if (std::abs(width - lineWidth_) <= tolerance) return;
  finish();
  lineWidth_ = width;
}

void Svg::setDash(float scale) {
  // Solid and dotted lines don't use the scale, so their element may stay open.
  if (scale != dash_ && lineType_ > 2) finish();
  dash_ = scale;
}

// ---- Arcs

void Svg::arc(bool clockwise) {
  const Point begin = last_;
  const Point end = picture_.endPoint;
  const Point spoke = begin - picture_.topPoint;
  last_ = end;
  // A radius below one unit draws nothing, but last_ has already moved to the end.
  if (std::abs(spoke.x) < 1 && std::abs(spoke.y) < 1) {
    pen_ = Pen::up;
    return;
  }
  if (pen_ != Pen::down) {
    // After a move the arc joins the element that is open.
    const bool joins = path_.size() >= 2;
    if (joins) {
      writePath(false);
    } else if (textOpen_ || !arcOpen_) {
      finish();
    }
    start_ = joins || arcOpen_ ? Start::joined : Start::fresh;
    path_ = {rounded(begin)};
  }
  // Brings the file up to the arc's beginning, with waiting lines if there are any; the A command
  // starts from there.
  writePath(false);

  const int radius = whole(std::hypot(spoke.x, spoke.y) + 0.5f);
  const float from = direction(spoke);
  const bool circle = std::abs(end.x - begin.x) < 2 && std::abs(end.y - begin.y) < 2;
  // Degrees in the direction of drawing: clockwise from 90 to 0 gives 90, counterclockwise from
  // 350 to 10 gives -340 and thus 20.
  float sweep = direction(end - picture_.topPoint) - from;
  if (clockwise) sweep = -sweep;
  if (sweep < 0) sweep += 360;
  const auto writeArc = [&](bool large, Pixel to) {
    out_.put('A').integer(radius).put(' ').integer(radius).put(' ').real(from, 1);
    out_.text(large ? " 1 " : " 0 ").text(clockwise ? "1 " : "0 ");
    writePoint(to);
  };
  out_.wrap(60).put(' ');
  // A half circle could go either way, and a whole one is none: these go by way of the first quarter.
  const bool twoArcs = circle || (sweep >= 179 && sweep <= 181);
  if (twoArcs) {
    const Point quarter = clockwise ? Point{spoke.y, -spoke.x} : Point{-spoke.y, spoke.x};
    writeArc(false, rounded(picture_.topPoint + quarter));
  }
  pathEnd_ = rounded(end);
  // After the first quarter a circle still has 270 degrees to go, which needs the large arc, and a
  // half circle only about 90.
  writeArc(circle || sweep > 181, pathEnd_);
  // The end is kept as the point from which further lines are measured, and Start::goesOn prevents
  // it from being written twice.
  path_ = {pathEnd_};
  start_ = Start::goesOn;
  pen_ = Pen::down;
  arcOpen_ = true;
}
