// plotdriver.h
//
// What the drivers of plot files have in common. Orders are read here; a driver has a method for each thing that is drawn,
// in units of its page, and one for what only it knows how to write: attributes, tables and pages.
//
//     class Postscript : public PlotDriver {
//       void draw(Point to) override;
//       void handle(const PictureOrder& order) override {
//         switch (order.action) {
//         case Action::lineType: setLineType(order.value); break;
//         ...

#pragma once

#include "graphics/drivers/picturestate.h"

#include <string>

class PlotDriver : public Driver {
public:
  int order(const graphics::Order& raw) override;
  void control(ControlOrder& order) override;

protected:
  virtual void open(ControlOrder& order) = 0;
  virtual void capabilities(ControlOrder& order) = 0;
  virtual bool isOpen() const { return true; }
  virtual void flush() {}

  virtual void move(Point to) = 0;
  virtual void draw(Point to) = 0;
  virtual void text(const std::string& characters) = 0; // from the current point to picture_.endPoint
  virtual void arc(bool clockwise) = 0;                 // the same, around picture_.topPoint
  virtual void marker(int type) = 0;                    // 0 to highestMarker()
  virtual int highestMarker() const { return 8; }
  virtual void area(int) {} // begins one of this style; 0 ends it

  virtual void handle(const PictureOrder& order) = 0;

  PictureState picture_;
};
