/*
 * Measures the fonts once into a shared record that units() hands out, and keeps windows within
 * the desktop. measureUnits needs a QApplication, as it asks for fonts and makes a combo box.
 */
#include "windows/units.h"

#include <QApplication>
#include <QComboBox>
#include <QFontDatabase>
#include <QFontMetrics>
#include <QScreen>
#include <algorithm>

namespace {

Units measured;

// The average over 16 letters, rounded down: 120 pixels give 7.
int characterWidth(const QFontMetrics& font) { return font.horizontalAdvance("abcdefghIJKLMNOP") / 16; }

} // namespace

const Units& units() { return measured; }

void measureUnits() {
  const QFontMetrics text(textFont()), fixed(fixedFont());
  QComboBox box;
  box.setFont(textFont());
  measured.column = std::max(characterWidth(text), characterWidth(fixed));
  measured.row = box.sizeHint().height() + 2;
  measured.textRatio = (std::max(text.height(), fixed.height()) + 2) / static_cast<double>(measured.row);
}

QFont textFont() { return QApplication::font(); }

QFont fixedFont() {
  QFont font = QFontDatabase::systemFont(QFontDatabase::FixedFont);
  font.setPointSizeF(textFont().pointSizeF());
  return font;
}

QRect desktopRect() {
  const QScreen* screen = QApplication::primaryScreen();
  return screen ? screen->availableGeometry() : QRect(0, 0, 1024, 768);
}

QRect onDesktop(QRect place) {
  const QRect desktop = desktopRect();
  // QRect::right() is one less than left plus width, hence the + 1. On a desktop from 0 to 1023, a
  // window 300 wide starts at 724 at most. One 1200 wide would get -176, which the outer max
  // raises to 0.
  place.moveLeft(std::max(std::min(place.left(), desktop.right() + 1 - place.width()), desktop.left()));
  place.moveTop(std::max(std::min(place.top(), desktop.bottom() + 1 - place.height()), desktop.top()));
  return place;
}

void placeWindow(QWidget& window, QRect place) {
  place = onDesktop(place);
  window.resize(place.size());
  window.move(place.topLeft());
}
