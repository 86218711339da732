/*
 * Puts each icon together as SVG text, from a common head, the shapes for one name and the closing
 * tag, and has Qt draw it at three densities. QImageReader reads "svg" through Qt's SVG image
 * plugin; without it the pixmaps stay empty.
 */
#include "windows/pictures.h"

#include <QBuffer>
#include <QImageReader>
#include <QPixmap>
#include <string_view>

namespace {

// Drawn on 23 x 23 units; thin dark lines, and one blue for what the button is about.
constexpr std::string_view head =
    R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 23 23" fill="none" stroke="#3b4754" stroke-width="1.4" stroke-linejoin="round" stroke-linecap="round">)";

// Gives only the shapes between the svg tags. They inherit the dark line and the empty fill from
// the head, so a shape names a colour or width only where it differs. A name without a case gives
// no shapes at all.
std::string_view body(pictures::Name name) {
  switch (name) {
  case pictures::commandInput:
    return R"(<rect x="2.5" y="4.5" width="18" height="14" rx="1.5" fill="#fff"/><path stroke="#1f6fb5" stroke-width="1.8" d="M6 9l3 2.5L6 14M11 14.5h5"/>)";
  case pictures::status:
    return R"(<circle cx="11.5" cy="11.5" r="8.5" fill="#fff"/><path stroke="#1f6fb5" stroke-width="2" d="M11.5 10.5v5.5M11.5 7v.2"/>)";
  case pictures::readFile:
    return R"(<path fill="#fff" d="M5.5 2.5h8l4 4v14h-12z"/><path d="M13.5 2.5v4h4"/><path stroke="#1f6fb5" stroke-width="1.8" d="M8 13h6.5M12 10l3 3-3 3"/>)";
  // The same sheet with a folded corner as for readFile; a change to the outline belongs in both.
  // Only the mark on it differs, a red cross instead of a blue arrow.
  case pictures::closeFile:
    return R"(<path fill="#fff" d="M5.5 2.5h8l4 4v14h-12z"/><path d="M13.5 2.5v4h4"/><path stroke="#b5361f" stroke-width="1.8" d="M9 11l5 5M14 11l-5 5"/>)";
  case pictures::cut:
    return R"(<path d="M7 3l6.5 12.5M16 3L9.5 15.5"/><circle stroke="#1f6fb5" cx="7.5" cy="17.5" r="2.3"/><circle stroke="#1f6fb5" cx="15.5" cy="17.5" r="2.3"/>)";
  case pictures::copy:
    return R"(<rect x="3.5" y="3.5" width="11" height="13" rx="1" fill="#fff"/><rect stroke="#1f6fb5" x="8.5" y="7.5" width="11" height="13" rx="1" fill="#fff"/>)";
  case pictures::paste:
    return R"(<rect x="3.5" y="4.5" width="16" height="16" rx="1.5" fill="#fff"/><rect x="8.5" y="2.5" width="6" height="4" rx="1" fill="#fff"/><path stroke="#1f6fb5" stroke-width="1.6" d="M7 11h9M7 14h9M7 17h6"/>)";
  case pictures::program:
    return R"(<rect x="1" y="1" width="21" height="21" rx="4" fill="#1f6fb5" stroke="none"/><path stroke="#fff" stroke-width="2" d="M3.5 14c2.7 0 2.7-5 5.4-5s2.7 5 5.3 5 2.7-5 5.3-5"/>)";
  case pictures::print:
    return R"(<path fill="#fff" d="M6.5 9V3.500h10V9"/><rect x="3.5" y="9" width="16" height="7.5" rx="1" fill="#fff"/><path fill="#fff" stroke="#1f6fb5" d="M6.5 13.500h10v6h-10z"/>)";
  }
  return {};
}

} // namespace

QIcon pictures::icon(Name name) {
  QByteArray svg(head.data(), static_cast<qsizetype>(head.size()));
  svg += body(name);
  svg += "</svg>";
  QIcon icon;
  // With a size of 23 the pictures are 23, 46 and 69 pixels wide.
  for (int density : {1, 2, 3}) {
    // Each round needs a new buffer that starts at the beginning. It refers to svg without copying
    // it, so svg must stay unchanged during the loop.
    QBuffer file(&svg);
    QImageReader reader(&file, "svg");
    reader.setScaledSize(QSize(size, size) * density);
    QPixmap pixmap = QPixmap::fromImage(reader.read());
    // Tells Qt that 46 pixels at density 2 still take up 23 on the button; otherwise the picture
    // would count as twice as large.
    pixmap.setDevicePixelRatio(density);
    icon.addPixmap(pixmap);
  }
  return icon;
}
