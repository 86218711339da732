// Graphs on the screen, and what goes to the printer.

#include "base/text.h"
#include "drawing/curves.h"
#include "drawing/drawing.h"
#include "drawing/graph.h"
#include "graphics/kernel/draw.h"
#include "tools/tempdir.h"
#include "tools/texts.h"
#include "windows/graphics/printer.h"
#include "windows/graphics/screen.h"
#include "windows/mainwindow.h"
#include "windows/printwindow.h"
#include "windows/windowrun.h"

#include <QApplication>
#include <QFile>
#include <QLabel>
#include <QPrintEngine>
#include <QPrinter>
#include <QTest>
#include <cmath>
#include <gtest/gtest.h>

namespace {

// A surface of 1000 x 500 pixels that writes down what is drawn on it.
class Written : public Surface {
public:
  // The tests reckon with this size: a coordinate of 1 in an order comes out as 500 pixels, so 0.2
  // lands on 100.
  QSizeF size() const override { return {1000, 500}; }
  double millimetres() const override { return 250; }
  // Only the number of points and the first of them are written down, so where a run ends shows
  // just in the start of the next one. There must be at least one point.
  void polyline(std::span<const QPointF> points, const LineLook& look) override {
    lines.push_back(std::to_string(points.size()) + " from " + text(points.front()) + " colour " +
                    QString::number(look.colour, 16).toStdString() + " type " + std::to_string(look.type));
  }
  void polygon(std::span<const QPointF> points, QRgb, QRgb) override {
    lines.push_back("area " + std::to_string(points.size()));
  }
  void pixels(QPointF, std::span<const QRgb>) override {}
  double text(const QString& text, QPointF at, const TextLook& look, bool) override {
    // The parameter hides the static function of the same name, hence Written::text. Height and
    // angle are cut to whole numbers, whereas points are rounded.
    lines.push_back(text.toStdString() + " at " + Written::text(at) + " height " +
                    std::to_string(static_cast<int>(look.height)) + " angle " +
                    std::to_string(static_cast<int>(look.angle)));
    return 100;
  }
  // Rounding takes away what float leaves over: 0.2f times 500 is not exactly 100.
  static std::string text(QPointF point) {
    return std::to_string(std::lround(point.x())) + "," + std::to_string(std::lround(point.y()));
  }
  std::vector<std::string> lines;
};

class OnPaper : public PixelDriver {
public:
  // The device is opened here, in the body, because surface_ is set by then and virtual calls
  // already reach the open() below, which hands the surface on. Only a reference is kept, so the
  // surface has to outlive the device.
  explicit OnPaper(Surface& surface) : surface_(surface) {
    ControlOrder open;
    open.words[0] = 16 * 256 + '@';
    open.words[3] = 2;
    control(open);
    order({26, {}});
  }
  void send(int word, std::vector<Word> data) { order({word, data}); }
  // The answer comes back in the order that asked: control() fills words[1] of the same object.
  int status() {
    ControlOrder ask;
    ask.words[0] = 'C';
    control(ask);
    return ask.words[1].integer();
  }

protected:
  const Device& device() const override {
    static const Device any;
    return any;
  }
  bool open(const DeviceOptions&) override {
    setSurface(surface_);
    return true;
  }
  void newPage() override {}

private:
  Surface& surface_;
};

} // namespace

TEST(PixelDriver, DrawsInRunsOfEqualLooks) {
  Written surface;
  OnPaper device(surface);
  device.send(21, {0.0f, 0.0f, 0.0f});
  // Each step is 1/500, which is one pixel, so together with the start there are 202 points on one
  // line.
  for (int i = 1; i <= 201; i++) device.send(53, {static_cast<float>(i) / 500, 0.0f, 0.0f});
  device.send(267, {2}); // another colour
  device.send(53, {0.0f, 1.0f, 0.0f});
  device.send(24 + 256 * 4, {}); // dashes
  device.send(53, {0.0f, 0.0f, 0.0f});
  // No other look follows the last line, so this order has to bring out the run that is still
  // being gathered.
  device.send(10, {});
  // The first run is full at 200 points, 0 to 199. The next one takes up 199 again, so that the
  // line has no gap, and holds 199, 200 and 201. A new colour or line type begins in the same way
  // at the point reached last: 201,0 and then 0,500.
  EXPECT_EQ(surface.lines,
            (std::vector<std::string>{"200 from 0,0 colour 0 type 1", "3 from 199,0 colour 0 type 1",
                                      "2 from 201,0 colour ff0000 type 1", "2 from 0,500 colour ff0000 type 4"}));
}

TEST(PixelDriver, PlacesTextsAndKnowsOneWindow) {
  Written surface;
  OnPaper device(surface);
  // Two characters go into a word, the first in the higher byte. The 4 in the text orders below
  // counts characters, not words.
  const std::vector<Word> text{'a' * 256 + 'b', 'c' * 256 + 'd'};
  device.send(21, {0.2f, 0.2f, 0.0f});
  device.send(85, {0.2f, 0.6f, 0.0f}); // four cells of 50 pixels, upwards
  // The height is the distance from the starting point 0.2,0.2 to this point: 0.2 times 500 is 100
  // pixels.
  device.send(149, {0.0f, 0.2f, 0.0f});
  device.send(23 + 256 * 4, text);
  device.send(580, {0.5f, 0.0f});
  device.send(21, {0.2f, 0.2f, 0.0f});
  device.send(85, {0.6f, 0.2f, 0.0f});
  // This height is 0.001, or half a pixel, so the second text must leave nothing on the surface.
  device.send(149, {0.2f, 0.201f, 0.0f}); // too small to be seen
  device.send(23 + 256 * 4, text);
  EXPECT_EQ(surface.lines, (std::vector<std::string>{"abcd at 100,100 height 100 angle 90"}));

  // The number above the low byte is the window. 31 and 2 are refused with different errors, and 1
  // brings the status back to 0, so an earlier error does not stick.
  device.send(50 + 256 * 31, {});
  EXPECT_EQ(device.status(), 1051);
  device.send(50 + 256 * 2, {});
  EXPECT_EQ(device.status(), 1001);
  device.send(50 + 256, {});
  EXPECT_EQ(device.status(), 0);
}

namespace {

// A wave spectrum, more or less, with a legend and titles.
void drawGraph() {
  std::vector<float> x, y;
  // x runs from 0.2 to 2.18. The curve starts at practically 0, as the exponent is -750 there, and
  // peaks at about 1.5 near x = 0.99.
  for (int i = 0; i < 100; i++) {
    x.push_back(0.2f + 0.02f * static_cast<float>(i));
    y.push_back(static_cast<float>(5 * std::pow(x.back(), -5) * std::exp(-1.2 * std::pow(x.back(), -4))));
  }
  DWKCUR();
  DWKVEC();
  DWIDIS("GRAPH", "TEST");
  DWRSET();
  // The callers have called DWNDIS with the same two names beforehand. If drawing cannot begin,
  // nothing after this is called, not even DWEDRW, which belongs to a beginning that succeeded.
  if (DWBDRW() != 0) return;
  DWBDIS("GRAPH", "TEST");
  DWACUR(x, y, "Værøy", "Points");
  DWOATI("X", "Frequency (rad/s)");
  DWOATI("Y", "Spectral density");
  DWDGRA();
  DWEDIS();
  DWEDRW();
}

// How many pixels are not of the background.
int drawn(const QImage& image) {
  // The pixel at 1,1 stands for the background, so the image needs at least two pixels each way
  // and nothing drawn at that spot. Softened edges of lines count as well.
  int found = 0;
  for (int y = 0; y < image.height(); y++)
    for (int x = 0; x < image.width(); x++) found += image.pixel(x, y) != image.pixel(1, 1);
  return found;
}

} // namespace

TEST(Graphs, StandInTheMainWindowAndAreDrawnAnewForEachSize) {
  TempDir dir;
  const WindowRun run = runInWindow({"/NAME=HULL", "/STATUS=NEW"}, [](WindowUser& user) {
    MainWindow& window = user.front().mainWindow();
    // Taken before the graph exists, since the window is expected to grow when the graph is docked
    // in it.
    const int before = window.height();
    DWNDIS("GRAPH", "TEST");
    drawGraph();
    auto* graph = static_cast<GraphWidget*>(window.findChild<QWidget*>("graph"));
    user.note(graph && graph->width() == graph->height() && window.height() > before ? "docked" : "not docked");
    const int first = drawn(graph->image());
    const int side = graph->width();
    // The new size reaches the graph and its image only through the event loop, hence the wait. Of
    // the 300 pixels added, 200 are asked for, which leaves room for other parts of the window.
    // The result of the wait is dropped because the same condition is noted next.
    window.resize(window.width() + 300, window.height() + 300);
    (void)QTest::qWaitFor([&] { return graph->width() > side + 200 && graph->image().width() == graph->width(); });
    user.note(graph->width() > side + 200 && graph->image().width() == graph->width() ? "larger" : "not larger");
    // An old picture on a larger blank image would keep its count; lines drawn for the new size
    // cover more pixels.
    user.note(drawn(graph->image()) > 1.2 * first ? "drawn anew" : "not drawn anew");

    user.choose("File", "Exit");
  });
  EXPECT_TRUE(run.notes.starts_with("docked\nlarger\ndrawn anew\n")) << run.notes;
}

namespace {

// What stands on each page of a PDF file.
std::vector<std::string> pagesOf(const std::string& file) {
  const std::string sheet = readFile(file);
  std::vector<std::string> pages;
  // Adding 8 skips "\nstream\n" and leaves at on the x, the first byte of the packed data.
  for (size_t at = 0; (at = sheet.find("\nstream\nx", at)) != std::string::npos;) { // packed ones begin with x
    at += 8;
    // qUncompress wants the unpacked length in four bytes in front, highest first; this says
    // 65535, and it takes more room if that is too little. The 4 is needed because the text begins
    // with zero bytes.
    const QByteArray length("\0\0\xff\xff", 4); // a guess, as it is not known
    const auto packed = QByteArray::fromStdString(sheet.substr(at, sheet.find("\nendstream", at) - at));
    const std::string page = qUncompress(length + packed).toStdString();
    // Fonts and other packed parts have no such line, so only page contents are kept.
    if (contains(page, " cm\n")) pages.push_back(page);
  }
  return pages;
}

// Where the longest line of a page ends, in points from the left edge of the paper.
double endOfText(const std::string& page) {
  double points = 0, margin = 0, scale = 1, at = 0, end = 0;
  for (const std::string& line : splitLines(page)) {
    const QStringList words = QString::fromStdString(line).split(' ');
    if (line == "BT") at = 0;
    // Td moves relative to the place before, so the moves are added up from each BT on. value(2)
    // gives an empty text where a line has fewer words.
    if (words.value(2) == "Td") end = std::max(end, at += words[0].toDouble());
    if (words.last() != "cm") continue;
    (points == 0 ? points : scale) = words[0].toDouble();
    margin = std::max(margin, words[4].toDouble());
  }
  return margin + points * scale * end;
}

// A printer that this machine may not have. It takes every setting.
class OtherPrinter : public QPrinter {
public:
  explicit OtherPrinter(const char* name) {
    engine_.setProperty(QPrintEngine::PPK_PrinterName, name);
    // pageLayout() still asks the default engine here; after setEngines it would ask engine_,
    // which must know the layout by then.
    engine_.setProperty(QPrintEngine::PPK_QPageLayout, QVariant::fromValue(pageLayout()));
    setEngines(&engine_, painting_.paintEngine());
  }

private:
  class Engine : public QPrintEngine {
  public:
    void setProperty(PrintEnginePropertyKey key, const QVariant& value) override { settings_[key] = value; }
    // A setting never given comes back as an empty QVariant, which reads as zero or false.
    QVariant property(PrintEnginePropertyKey key) const override { return settings_.value(key); }
    bool newPage() override { return true; }
    bool abort() override { return true; }
    int metric(QPaintDevice::PaintDeviceMetric) const override { return 0; }
    QPrinter::PrinterState printerState() const override { return QPrinter::Idle; }

  private:
    QMap<int, QVariant> settings_;
  };
  Engine engine_;
  QPrinter painting_;
};

} // namespace

TEST(Graphs, ArePrintedWhenTheyAreComplete) {
  TempDir dir;
  const WindowRun run = runInWindow({"/NAME=HULL", "/STATUS=NEW"}, [](WindowUser& user) {
    DWNDIS("GRAPH", "TEST");
    user.type("SET DISPLAY DESTINATION FILE");
    user.type("SET PLOT FORMAT WINDOWS-PRINTER");
    // The names become std::string here, so the comparison below is of text and not of pointers.
    for (const std::string file : {"turned.pdf", "upright.pdf", "again.pdf"}) {
      QPrinter chosen;
      chosen.setPageSize(QPageSize(QPageSize::A4));
      chosen.setPageOrientation(file == "turned.pdf" ? QPageLayout::Landscape : QPageLayout::Portrait);
      keepPrinter(chosen);
      printToFile(QString::fromStdString(file));
      drawGraph();
      const std::string sheet = readFile(file);
      const size_t box = sheet.find("/MediaBox");
      // Read as soon as drawGraph() returns: the file must be closed by its end mark then, not
      // only when the program exits. The size is noted without its closing bracket.
      user.note(sheet.ends_with("%%EOF\n") ? sheet.substr(box, sheet.find(']', box) - box) : "not complete");
    }
    user.note(user.output());
    user.choose("File", "Exit");
  });
  EXPECT_TRUE(run.notes.starts_with("/MediaBox [0 0 842.000000 595.000000\n/MediaBox [0 0 595.000000 842.000000\n"))
      << run.notes;
  EXPECT_TRUE(contains(run.notes, "Online printer connected")) << run.notes;
  EXPECT_EQ(pagesOf("upright.pdf").size(), 1);
  EXPECT_TRUE(pagesOf("upright.pdf") == pagesOf("again.pdf")); // the first one, too, is laid out for its paper
}

TEST(Printer, PrintsOnBothSidesWhereThatIsChosen) {
  TempDir dir;
  const WindowRun run = runInWindow({"/NAME=HULL", "/STATUS=NEW"}, [](WindowUser& user) {
    // Two printers of one name: job never has its sides set here, so it can get them only through
    // keepPrinter and usePrinter.
    OtherPrinter chosen("Office"), job("Office");
    chosen.setDuplex(QPrinter::DuplexLongSide);
    keepPrinter(chosen);
    user.note(usePrinter(job) && job.duplex() == QPrinter::DuplexLongSide ? "both sides" : "one side");
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes, "both sides\n");
}

TEST(Printer, GetsWideTablesWhole) {
  TempDir dir;
  const WindowRun run = runInWindow({"/NAME=HULL", "/STATUS=NEW"}, [](WindowUser& user) {
    QPrinter chosen;
    chosen.setPageSize(QPageSize(QPageSize::A4));
    keepPrinter(chosen);
    printToFile("table.pdf");
    for (int i = 0; i < 150; i++) user.front().printWindow().add(std::string(130, 'x') + "\n");
    user.front().printWindow().bringUp();
    user.click("Print All");
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes, "");
  int lines = 0;
  for (const std::string& page : pagesOf("table.pdf")) {
    // Each printed line is one text block, so a wrapped line would raise the sum above 150. The
    // sum also fails if no page is found and this loop never runs.
    lines += count(page, "BT\n");
    // A4 is 595 points wide. The lower bound shows that the 130 characters are neither cut short
    // nor made needlessly small.
    EXPECT_GT(endOfText(page), 500);
    EXPECT_LT(endOfText(page), 595);
  }
  EXPECT_EQ(lines, 150);
}

TEST(Printer, IsNotReplacedByAnotherWhenItIsRemoved) {
  TempDir dir;
  const WindowRun run = runInWindow({"/NAME=HULL", "/STATUS=NEW"}, [](WindowUser& user) {
    // This printer is gone at the end of the statement, so whatever is printed later has only what
    // was kept of it.
    keepPrinter(OtherPrinter("Removed"));
    printToFile("another.pdf");
    DWNDIS("GRAPH", "TEST");
    user.type("SET DISPLAY DESTINATION FILE");
    user.type("SET PLOT FORMAT WINDOWS-PRINTER");
    const auto noteBox = [&user](QWidget& box) {
      for (const QLabel* label : box.findChildren<QLabel*>()) user.note(label->text().toStdString());
      user.click("OK");
    };
    // The answer has to be ready before the call that brings up the box, and is given again for
    // the second box.
    user.whenAsked(noteBox);
    drawGraph();
    user.front().printWindow().add("A table\n");
    user.front().printWindow().bringUp();
    user.whenAsked(noteBox);
    user.click("Print All");
    user.choose("File", "Exit");
  });
  // Once for the graph and once for the table. That no file appears shows that no other printer
  // took the job.
  EXPECT_EQ(count(run.notes, "The printer did not take the page."), 2) << run.notes;
  EXPECT_FALSE(contains(run.notes, "There is no printer")) << run.notes;
  EXPECT_FALSE(QFile::exists("another.pdf"));
}
