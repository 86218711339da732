/*
 * Puts a FileQuestion to Qt's file dialog and turns the answer into the program's own text. Both
 * public functions go through ask, which sets the starting folder, the filters and the suffix, and
 * gives an empty path on cancelling. They differ in the mode they ask for and in how they finish
 * the path.
 */
#include "windows/filechoice.h"

#include "windows/items/control.h"

#include <QDir>
#include <QFileDialog>

namespace {

// "Database files (*.MOD)", as the desktop's dialog wants it: the pattern between parentheses.
QStringList filters(const StrList& types) {
  QStringList all;
  for (size_t i = 0; i < types.size(); i += 2) {
    const QString pattern = shown(types[i]);
    // A last pattern without a description describes itself: "*.LOG" becomes "*.LOG (*.LOG)".
    const QString text = i + 1 < types.size() ? shown(types[i + 1]) : pattern;
    all << text.section('(', 0, 0).trimmed() + " (" + pattern + ")";
  }
  return all;
}

// "MOD" of "*.MOD"; nothing where the pattern does not name one.
QString extension(const StrList& types) {
  const QString pattern = types.empty() ? QString() : shown(types.front());
  // At most three characters after the dot: "*.MOD" gives "MOD", while "*.*" and "*.HTML" give
  // nothing. The dialog adds the result to a name typed without a suffix.
  const bool isPlain = pattern.startsWith("*.") && pattern.size() <= 5 && !pattern.mid(2).contains('*');
  return isPlain ? pattern.mid(2) : QString();
}

QString ask(const FileQuestion& question, QFileDialog::FileMode mode) {
  QFileDialog dialog(question.owner, shown(question.title));
  const QString from = shown(question.start).trimmed();
  const QFileInfo start(from.isEmpty() ? QDir::currentPath() : from);
  // A start that is not an existing folder counts as a file: its folder is opened and its name is
  // put in below.
  dialog.setDirectory(start.isDir() ? start.absoluteFilePath() : start.absolutePath());
  dialog.setFileMode(mode);
  if (mode == QFileDialog::Directory) {
    dialog.setOption(QFileDialog::ShowDirsOnly);
  } else {
    if (!start.isDir()) dialog.selectFile(start.fileName());
    if (const QStringList all = filters(question.types); !all.isEmpty()) dialog.setNameFilters(all);
    dialog.setDefaultSuffix(extension(question.types));
    dialog.setLabelText(QFileDialog::Accept, "Choose");
  }
  return dialog.exec() == QDialog::Accepted && !dialog.selectedFiles().isEmpty() ? dialog.selectedFiles().front()
                                                                                 : QString();
}

} // namespace

std::string askForFile(const FileQuestion& question) {
  const QString path = ask(question, question.mustExist ? QFileDialog::ExistingFile : QFileDialog::AnyFile);
  const QFileInfo file(path);
  return typed(!path.isEmpty() && file.dir() == QDir::current() ? file.fileName() : path);
}

std::string askForFolder(const FileQuestion& question) {
  const QString path = ask(question, QFileDialog::Directory);
  // Qt writes paths with "/" on each platform. A root such as "C:/" ends with it already and must
  // not get a second one.
  return typed(path.isEmpty() || path.endsWith('/') ? path : path + '/');
}
