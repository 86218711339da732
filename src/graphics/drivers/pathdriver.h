// pathdriver.h
//
// A driver whose file has paths: lines with the same looks become one, however many they are.
//
//     move 0 0, draw 1 0, draw 1 1     waits in path_
//     colour 3                         finish() writes it: nothing that comes later belongs to it
//
// The points are written 100 at a time. The path can go on after that, so that dashes run on across the joint.

#pragma once

#include "graphics/drivers/plotdriver.h"

#include <vector>

// FilePoint: a point as the file has it, rounded.
template <class FilePoint>
class PathDriver : public PlotDriver {
protected:
  virtual FilePoint rounded(Point point) const = 0;
  virtual bool dotted() const = 0;      // dots are not joined
  virtual void writePath(bool end) = 0; // and empties path_
  virtual void finish() = 0;            // writes what is pending; comes before anything that does not belong to it

  void move(Point to) override {
    last_ = to;
    if (style_ == 0) pen_ = Pen::up;
  }

  void draw(Point to) override {
    constexpr std::size_t longest = 100;
    constexpr int enough = 500; // for programs with little memory
    const bool end = pathLength_ > enough || dotted();
    const auto writeAndGoOn = [this](bool endNow, Start next) {
      const FilePoint joint = path_.back();
      writePath(endNow);
      start_ = next;
      path_ = {joint};
    };
    if (style_ > 0) {
      if (path_.size() >= longest) writeAndGoOn(false, Start::areaGoesOn);
    } else if (pen_ == Pen::down) {
      if (path_.size() >= longest) writeAndGoOn(end, end ? Start::fresh : Start::goesOn);
    } else {
      const bool joined = path_.size() >= 2 && !end;
      if (path_.size() >= 2) {
        writePath(end);
      } else {
        finish();
      }
      start_ = joined ? Start::joined : Start::fresh;
      path_ = {rounded(last_)};
    }
    path_.push_back(rounded(to));
    if (style_ == 0) pen_ = Pen::down;
    last_ = to;
  }

  // path_ is in the file, and with `end` the whole path.
  void pathIsWritten(bool end) {
    pathEnd_ = path_.back();
    pathLength_ += static_cast<int>(path_.size());
    path_.clear();
    if (end) pathHasEnded();
  }
  // The next line begins a new one.
  void pathHasEnded() {
    start_ = Start::fresh;
    pathLength_ = 0;
    pen_ = Pen::up;
  }

  // What the points in path_ are.
  enum class Start {
    fresh,     // a new path
    joined,    // a new line in the path that is being written
    goesOn,    // more of its last line
    area,      // the outline of an area
    areaGoesOn // more of it
  };
  enum class Pen { up, down, afterText }; // not down: the next draw begins a new line

  std::vector<FilePoint> path_;
  Start start_ = Start::fresh;
  Pen pen_ = Pen::up;
  int pathLength_ = 0;  // points of the path that are in the file
  FilePoint pathEnd_{}; // the last one of them
  Point last_;          // the current point
  int style_ = 0;       // of the area that is being collected; 0: none is
};
