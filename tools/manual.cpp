// manual OUTPUT.pdf FILE.md...
//
// Makes one PDF of the manual's files: a first page with the version, the contents, then each file from a new page on.
// Qt reads the Markdown and breaks the lines. Here stand the sizes and what must stay together; and a link to another
// place of the manual gets the number of its page, as Qt's PDF cannot lead there.

#include "base/callbyname.h"

#include <QAbstractTextDocumentLayout>
#include <QDir>
#include <QFileInfo>
#include <QGuiApplication>
#include <QImageReader>
#include <QPainter>
#include <QPdfWriter>
#include <QTextBlock>
#include <QTextDocument>
#include <QTextTable>

#include <cstdio>
#include <map>
#include <memory>
#include <vector>

namespace {

// Lengths in a document are in pixels of 1/96 inch, those on a page in dots of the paper.
constexpr int dotsPerInch = 1200;
// 1200 / 96 makes 12.5 dots, the scale that main gives its painter so that it can place its own
// text in pixels.
constexpr double dotsPerPixel = dotsPerInch / 96.0;
constexpr int margin = 76; // 2 cm
// An A4 sheet is 210 mm wide, which is 794 pixels; less both margins, 642 stay for the text.
constexpr int textWidth = 794 - 2 * margin;
// main counts the pages of the contents with this number and also draws them with it; the two must
// agree, or the page numbers printed later are off.
constexpr int linesOfContents = 62;
const QColor shade(241, 243, 246), lineColour(160, 160, 160), linkColour(20, 60, 120);

struct Heading {
  QString text;
  int level;
  int page;
};

struct File {
  std::unique_ptr<QTextDocument> text;
  int firstPage;
};

using Places = std::map<QString, int>; // "commands.md#wave-spectra": its page

// What links write for a heading: "Tp, Tz and T1" is "tp-tz-and-t1".
QString anchor(const QString& heading) {
  QString made;
  for (const QChar letter : heading.toLower()) {
    // Other signs drop out and each blank makes its own hyphen, so "A & b" becomes "a--b".
    if (letter.isLetterOrNumber() || letter == '_' || letter == '-') made += letter;
    if (letter == ' ') made += '-';
  }
  return made;
}

// Each line of code is a block of its own. An invalid block has neither property, so callers may
// ask about the neighbour of the first or the last block.
bool isCode(const QTextBlock& block) {
  return block.blockFormat().hasProperty(QTextFormat::BlockCodeFence) ||
         block.blockFormat().hasProperty(QTextFormat::BlockCodeLanguage);
}

void setBlocks(QTextDocument& document) {
  for (QTextBlock block = document.begin(); block.isValid(); block = block.next()) {
    QTextCursor cursor(block);
    cursor.movePosition(QTextCursor::EndOfBlock, QTextCursor::KeepAnchor);
    QTextBlockFormat format = block.blockFormat();
    if (const int level = format.headingLevel()) {
      constexpr double sizes[] = {22, 15, 12, 10.5, 10, 10};
      QTextCharFormat letters;
      letters.setFontPointSize(sizes[level - 1]);
      letters.setFontWeight(QFont::Bold);
      // This replaces the formats inside the heading, so links and inline code there lose theirs
      // and setFragments finds nothing to change in them. Code below is merged instead.
      cursor.setCharFormat(letters);
      format.setTopMargin(level < 3 ? 22 : 14);
      format.setBottomMargin(6);
    } else if (isCode(block)) {
      QTextCharFormat letters;
      letters.setFontFamilies({"DejaVu Sans Mono"});
      letters.setFontPointSize(7.6); // 100 characters in a line
      cursor.mergeCharFormat(letters);
      format.setBackground(shade);
      format.setLeftMargin(0);
      // Only the outer edges of a run of code get a margin; one between its lines would leave
      // white stripes in the shade.
      format.setTopMargin(isCode(block.previous()) ? 0 : 4);
      format.setBottomMargin(isCode(block.next()) ? 0 : 8);
    }
    cursor.setBlockFormat(format);
  }
}

// childFrames gives direct children only, so the function calls itself to reach tables inside
// tables or other frames.
void setTables(QTextFrame& frame) {
  for (QTextFrame* inner : frame.childFrames()) {
    if (auto* table = qobject_cast<QTextTable*>(inner)) {
      QTextTableFormat format = table->format();
      format.setBorder(0);
      format.setBorderCollapse(true);
      format.setCellPadding(4);
      format.setCellSpacing(0);
      // Qt repeats the header row at the top of each page on which the table goes on.
      format.setHeaderRowCount(1);
      format.setTopMargin(4);
      format.setBottomMargin(10);
      table->setFormat(format);
      for (int row = 0; row < table->rows(); ++row)
        for (int column = 0; column < table->columns(); ++column) {
          QTextTableCellFormat cell = table->cellAt(row, column).format().toTableCellFormat();
          cell.setBottomBorderStyle(QTextFrameFormat::BorderStyle_Solid);
          cell.setBottomBorderBrush(lineColour);
          cell.setBottomBorder(row == 0 ? 1 : 0.5);
          table->cellAt(row, column).setFormat(cell);
        }
    }
    setTables(*inner);
  }
}

// Pictures no wider than the text; inline code a little smaller than it; pages for links.
void setFragments(QTextDocument& document, const QFileInfo& file, const Places& places) {
  struct Change {
    int from, length;
    QTextCharFormat format;
    QString behind;
  };
  // The changes are collected first and made afterwards, since a new format or inserted text would
  // disturb the fragments while the loop walks over them.
  std::vector<Change> changes;
  for (QTextBlock block = document.begin(); block.isValid(); block = block.next()) {
    for (auto i = block.begin(); !i.atEnd(); ++i) {
      const QTextFragment fragment = i.fragment();
      QTextCharFormat format = fragment.charFormat();
      QString behind;
      if (format.isImageFormat()) {
        QTextImageFormat image = format.toImageFormat();
        QImageReader reader(file.dir().filePath(image.name()));
        const QSize size = reader.size();
        // Small pictures keep their size. One of 1284 x 600 gets the width 642 and the height 300,
        // and is read with 1926 x 900 points, three for each pixel, so that it stays sharp on
        // paper.
        const double width = std::min(size.width(), textWidth);
        const double height = size.height() * width / size.width();
        reader.setScaledSize(QSize(int(3 * width), int(3 * height)));
        const QImage picture = reader.read();
        if (picture.isNull()) std::fprintf(stderr, "%s: no picture\n", qPrintable(image.name()));
        document.addResource(QTextDocument::ImageResource, image.name(), picture);
        image.setWidth(width);
        image.setHeight(height);
        format = image;
      } else if (const QString link = format.anchorHref(); !link.isEmpty()) {
        format.setForeground(linkColour);
        format.setFontUnderline(false);
        // A link without "://" counts as one inside the manual: it loses its target and gets a
        // page number if the place is known. In the first round of main no place is known yet.
        if (!link.contains("://")) {
          // "#units" in commands.md is looked up as "commands.md#units"; the keys hold the file
          // name without its folder.
          const auto place = places.find(link.startsWith('#') ? file.fileName() + link : link);
          if (place != places.end()) behind = QString(" (page %1)").arg(place->second);
          format.clearProperty(QTextFormat::AnchorHref);
          format.clearProperty(QTextFormat::IsAnchor);
        }
      } else if (format.fontFixedPitch() && !isCode(block)) {
        format.setFontFamilies({"DejaVu Sans Mono"});
        format.setFontPointSize(8.5);
      } else {
        continue;
      }
      changes.push_back({fragment.position(), fragment.length(), format, behind});
    }
  }
  // Going from the last change to the first keeps the positions of those still to come valid, as
  // inserted text moves only what stands behind it.
  for (auto change = changes.rbegin(); change != changes.rend(); ++change) {
    QTextCursor cursor(&document);
    cursor.setPosition(change->from);
    cursor.setPosition(change->from + change->length, QTextCursor::KeepAnchor);
    cursor.setCharFormat(change->format);
    // This drops the selection; otherwise insertText would replace the link's own text.
    cursor.setPosition(change->from + change->length);
    cursor.insertText(change->behind, change->format);
  }
}

// The pages lie below one another in one long strip, so the height divided by that of a page gives
// the page, counted from 0. The one dot added keeps a line that starts at a page's edge from
// falling to the page before through rounding.
int pageOf(const QTextBlock& block, bool atEnd = false) { // where its first or its last line stands
  const QTextDocument& document = *block.document();
  const double top = document.documentLayout()->blockBoundingRect(block).top();
  const int lines = block.layout()->lineCount();
  const double line = lines ? block.layout()->lineAt(atEnd ? lines - 1 : 0).y() : 0;
  return int((top + line + 1) / document.pageSize().height());
}

// A heading, also one that is only bold, a sentence that ends with a colon, and the first line of code go to the next page
// with what follows them, and so does what stands before code.
bool leads(const QTextBlock& block) {
  if (!block.isValid()) return false;
  // Later lines of code do not lead, so code too long for one page may still break between them.
  if (isCode(block)) return !isCode(block.previous());
  const QTextFragment first = block.begin().fragment();
  // A block's length includes its end mark: a bold "Note" is a fragment of 4 in a block of 5. A
  // paragraph with only some bold words has a shorter first fragment and does not count.
  const bool isBold = first.length() + 1 == block.length() && first.charFormat().fontWeight() >= QFont::Bold;
  return block.blockFormat().headingLevel() || isBold || block.text().endsWith(':') || isCode(block.next());
}

// Paragraphs stay whole, and so do code and tables of up to two thirds of a page, these with the line above them.
bool isCut(const QTextBlock& block) {
  QTextBlock last = block;
  if (isCode(block) && !isCode(block.previous()))
    while (isCode(last.next())) last = last.next();
  // A table is judged from the block right before it, and reaches to the block in its last cell.
  if (const QTextTable* table = QTextCursor(block.next()).currentTable()) last = table->lastCursorPosition().block();
  const QTextDocument& document = *block.document();
  const auto area = [&](const QTextBlock& each) { return document.documentLayout()->blockBoundingRect(each); };
  // Where a page ends, the strip holds a bottom and a top margin, 152 of about 1123 pixels or
  // 0.135 of a page. Of 0.8 that leaves about two thirds for the content itself.
  constexpr double most = 0.8; // with the margins where the page ends
  return area(last).bottom() - area(block).top() < most * document.pageSize().height() &&
         pageOf(block) != pageOf(last, true);
}

// Goes from front to back, because each break moves what follows, and the pages of later blocks
// are asked from the new layout.
void keepTogether(QTextDocument& document) {
  for (QTextBlock block = document.begin(); block.next().isValid(); block = block.next()) {
    // Blocks inside tables are passed over; isCut has looked at the whole table from the block
    // before it.
    if (QTextCursor(block).currentTable()) continue;
    if (!isCut(block) && (!leads(block) || pageOf(block) == pageOf(block.next()))) continue;
    // The break goes before the first of the leading blocks on this page. With a heading, a
    // sentence ending in a colon and then code that is cut, it stands before the heading.
    QTextBlock first = block;
    while (leads(first.previous()) && pageOf(first.previous()) == pageOf(block)) first = first.previous();
    QTextBlockFormat format = first.blockFormat();
    format.setPageBreakPolicy(QTextFormat::PageBreak_AlwaysBefore);
    QTextCursor(first).setBlockFormat(format);
    document.markContentsDirty(0, document.characterCount()); // lines get lost when Qt begins in the middle
  }
}

// The order matters: formats, pictures and link numbers change the height of the text, so they
// come before keepTogether, which also needs the paper's resolution, the page size and the
// margins. Ends the program if the file cannot be opened.
std::unique_ptr<QTextDocument> readFile(const QString& name, QPdfWriter& paper, const Places& places) {
  QFile file(name);
  if (!file.open(QIODevice::ReadOnly)) {
    std::fprintf(stderr, "%s: %s\n", qPrintable(name), qPrintable(file.errorString()));
    std::exit(1);
  }
  auto document = std::make_unique<QTextDocument>();
  document->setUndoRedoEnabled(false);
  document->setDefaultFont(QFont("Liberation Sans", 10));
  document->setMarkdown(QString::fromUtf8(file.readAll()), QTextDocument::MarkdownDialectGitHub);
  setBlocks(*document);
  setTables(*document->rootFrame());
  setFragments(*document, QFileInfo(name), places);
  document->documentLayout()->setPaintDevice(&paper);
  document->setPageSize(QSizeF(paper.width(), paper.height()));
  QTextFrameFormat page = document->rootFrame()->frameFormat();
  page.setMargin(margin);
  document->rootFrame()->setFrameFormat(page);
  keepTogether(*document);
  return document;
}

} // namespace

int main(int count, char** words) {
  qputenv("QT_QPA_PLATFORM", "offscreen");
  qputenv("QT_LOGGING_RULES", "default.warning=false"); // that no user is logged in does not matter
  QGuiApplication application(count, words);
  // Tested after the application is made, since Qt takes its own options out of count and words.
  if (count < 3) return 1;
  registerVersions();
  const VersionRecord version = CBNVRS("VERSION_0");
  const QString title = "Quarnelo " + QString::fromStdString(version.version);

  QPdfWriter paper(words[1]);
  paper.setTitle(title);
  paper.setResolution(dotsPerInch);
  paper.setPageSize(QPageSize(QPageSize::A4));
  // With no margins here, the page's origin is the corner of the sheet; the margins come from each
  // document's root frame and from sheet below.
  paper.setPageMargins(QMarginsF(0, 0, 0, 0));

  // The numbers in the links move the lines a little, so the pages are counted again until they stay.
  std::vector<File> files;
  std::vector<Heading> contents;
  Places places, before;
  // Each round builds the files with the page numbers of the round before. When both maps are
  // equal, the numbers written in the links are those of the documents kept in files.
  do {
    before = places;
    // Uses the headings of the last round, so it must come before the clearing. None gives 1 page,
    // the title alone; 100 give 1 + 161 / 62 = 3.
    const int pagesBefore = 1 + int(contents.size() + linesOfContents - 1) / linesOfContents;
    int page = pagesBefore + 1;
    files.clear();
    contents.clear();
    places.clear();
    for (int i = 2; i < count; ++i) {
      files.push_back({readFile(words[i], paper, before), page});
      const QTextDocument& text = *files.back().text;
      const QString name = QFileInfo(words[i]).fileName();
      places[name] = page;
      for (QTextBlock block = text.begin(); block.isValid(); block = block.next()) {
        const int level = block.blockFormat().headingLevel();
        if (!level) continue;
        const int at = page + pageOf(block);
        // emplace keeps the first place when a heading occurs twice in a file.
        places.emplace(name + "#" + anchor(block.text()), at);
        contents.push_back({block.text(), level, at});
      }
      page += text.pageCount();
    }
  } while (places != before);

  QPainter painter(&paper);
  painter.scale(dotsPerPixel, dotsPerPixel);
  const QRectF sheet(margin, margin, textWidth, paper.height() / dotsPerPixel - 2 * margin);
  const auto write = [&](double y, double points, int flags, const QString& text) {
    QFont font("Liberation Sans");
    // The painter is already scaled, so the size is given in pixels: 12 points become 16.
    font.setPixelSize(int(points * 96 / 72 + 0.5));
    font.setBold(points > 15);
    painter.setFont(font);
    painter.drawText(QRectF(margin, y, textWidth, 60), flags, text);
  };
  write(300, 34, Qt::AlignLeft, "Quarnelo");
  write(360, 15, Qt::AlignLeft, QString::fromStdString(version.subtitle));
  write(400, 12, Qt::AlignLeft,
        "Version " + QString::fromStdString(version.version + "   " + version.implementation));
  for (std::size_t i = 0; i < contents.size(); ++i) {
    const int line = int(i) % linesOfContents;
    if (line == 0) paper.newPage();
    const double y = margin + line * sheet.height() / linesOfContents;
    const Heading& heading = contents[i];
    write(y, heading.level == 1 ? 11 : 9.5, Qt::AlignLeft,
          QString(heading.level == 1 ? "" : "      ") + heading.text);
    write(y, 9.5, Qt::AlignRight, QString::number(heading.page));
  }
  for (const File& file : files) {
    const double height = file.text->pageSize().height();
    for (int page = 0; page < file.text->pageCount(); ++page) {
      paper.newPage();
      write(sheet.bottom() + 24, 8, Qt::AlignLeft, title);
      write(sheet.bottom() + 24, 8, Qt::AlignRight, QString::number(file.firstPage + page));
      painter.save();
      // The documents are laid out in dots, so the scale must go while they are drawn; restore
      // brings it back, and ends the clipping, before the next page's footer.
      painter.resetTransform();
      painter.translate(0, -page * height);
      QAbstractTextDocumentLayout::PaintContext context;
      // The clip is in the coordinates of the strip: for page 2 it begins two page heights down,
      // which the translation has moved to the top of the sheet.
      context.clip = QRectF(0, page * height, paper.width(), height);
      context.palette.setColor(QPalette::Text, Qt::black);
      painter.setClipRect(context.clip);
      file.text->documentLayout()->draw(&painter, context);
      painter.restore();
    }
  }
  return painter.end() ? 0 : 1;
}
