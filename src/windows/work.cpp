#include "windows/work.h"

#include "environment/startup.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QEvent>
#include <utility>

namespace {

constexpr char usable[] = "worksDuringCommands";
constexpr int lookEvery = 50; // milliseconds

struct State {
  int depth = 0;
  bool looking = false, aborted = false, printStopped = false, endAfter = false;
  QElapsedTimer sinceLook;
};
State state;

bool isInput(QEvent::Type type) {
  switch (type) {
  case QEvent::MouseButtonPress:
  case QEvent::MouseButtonRelease:
  case QEvent::MouseButtonDblClick:
  case QEvent::KeyPress:
  case QEvent::KeyRelease:
  case QEvent::Shortcut:
  case QEvent::ShortcutOverride:
  case QEvent::ContextMenu:
  case QEvent::Drop: return true;
  default: return false;
  }
}

bool isUsable(const QObject* object) {
  for (; object; object = object->parent())
    if (object->property(usable).toBool()) return true;
  return false;
}

// Swallows what would start something while a command runs.
class Filter : public QObject {
public:
  bool eventFilter(QObject* object, QEvent* event) override {
    return state.looking && object->isWidgetType() && isInput(event->type()) && !isUsable(object);
  }
};

} // namespace

Work::Work() {
  if (state.depth++ > 0) return;
  state.aborted = state.printStopped = false;
  state.sinceLook.start();
}

Work::~Work() {
  if (--state.depth == 0 && std::exchange(state.endAfter, false))
    QMetaObject::invokeMethod(
        qApp, [] { GlExitRequest(); }, Qt::QueuedConnection);
}

bool Work::going() { return state.depth > 0; }

void worksDuringCommands(QWidget& widget) { widget.setProperty(usable, true); }

void lookAtWindows() {
  if (!Work::going() || state.looking || state.sinceLook.elapsed() < lookEvery) return;
  static Filter* filter = [] {
    auto* made = new Filter;
    made->setParent(qApp);
    qApp->installEventFilter(made);
    return made;
  }();
  (void)filter;
  state.looking = true;
  QApplication::processEvents();
  state.looking = false;
  state.sinceLook.restart();
}

void abortWork() { state.aborted = true; }
bool takeAbort() { return std::exchange(state.aborted, false); }
void stopPrinting() { state.printStopped = true; }
bool printingStopped() { return state.printStopped; }

void endAfterWork() {
  state.endAfter = true;
  abortWork();
}
