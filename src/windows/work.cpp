#include "windows/work.h"

#include "environment/startup.h"
#include "platform/process.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QEvent>
#include <QPointer>
#include <deque>
#include <memory>
#include <utility>

namespace {

constexpr char usable[] = "worksDuringCommands";
constexpr int lookEvery = 50; // milliseconds

struct Key {
  QPointer<QObject> to;
  std::unique_ptr<QEvent> event;
};

struct State {
  int depth = 0;
  bool looking = false, aborted = false, printStopped = false, endAfter = false;
  bool wasAborted = false; // the command that runs, or the last one
  QElapsedTimer sinceLook;
  std::deque<Key> typed; // while a command ran
  bool typing = false;   // they reach the widgets now
};
State state;

bool isInput(QEvent::Type type) {
  switch (type) {
  case QEvent::MouseButtonPress:
  case QEvent::MouseButtonRelease:
  case QEvent::MouseButtonDblClick:
  case QEvent::Shortcut:
  case QEvent::ShortcutOverride:
  case QEvent::ContextMenu:
  case QEvent::Drop: return true;
  default: return false;
  }
}

bool isTyping(QEvent::Type type) {
  return type == QEvent::KeyPress || type == QEvent::KeyRelease || type == QEvent::InputMethod;
}

// What was typed while a command ran. It may start the next one, and what is typed then comes last.
void typeNow() {
  if (state.typing || Work::going()) return;
  state.typing = true;
  while (!state.typed.empty()) {
    const Key key = std::move(state.typed.front());
    state.typed.pop_front();
    const auto* widget = qobject_cast<QWidget*>(key.to);
    if (widget && widget->isVisible() && widget->isEnabled()) QApplication::sendEvent(key.to, key.event.get());
  }
  state.typing = false;
}

bool isUsable(const QObject* object) {
  for (; object; object = object->parent())
    if (object->property(usable).toBool()) return true;
  return false;
}

// Keeps back what would start something while a command runs: clicks are lost, keys wait.
class Filter : public QObject {
public:
  bool eventFilter(QObject* object, QEvent* event) override {
    const bool othersWait = !state.typed.empty() && !state.typing && !Work::going();
    if (!object->isWidgetType() || !(state.looking || othersWait) || isUsable(object)) return false;
    if (isTyping(event->type())) {
      state.typed.push_back({object, std::unique_ptr<QEvent>(event->clone())});
      return true;
    }
    return state.looking && isInput(event->type());
  }
};

} // namespace

Work::Work() {
  if (state.depth++ > 0) return;
  state.aborted = state.wasAborted = state.printStopped = false;
  state.sinceLook.start();
}

Work::~Work() {
  if (--state.depth > 0) return;
  if (std::exchange(state.endAfter, false))
    QMetaObject::invokeMethod(
        qApp, [] { GlExitAsked(); }, Qt::QueuedConnection);
  else if (!state.typed.empty())
    QMetaObject::invokeMethod(qApp, typeNow, Qt::QueuedConnection);
  // Once the window waits again for the user. A message box of the next command waits, too, but inside of it.
  QMetaObject::invokeMethod(
      qApp,
      [] {
        if (!Work::going()) waitingForUser();
      },
      Qt::QueuedConnection);
}

bool Work::going() { return state.depth > 0; }
bool Work::wasAborted() { return state.wasAborted; }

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

void abortWork() {
  state.aborted = state.wasAborted = true;
  state.typed.clear();
}
bool takeAbort() { return std::exchange(state.aborted, false); }
void stopPrinting() { state.printStopped = true; }
bool printingStopped() { return state.printStopped; }

void endAfterWork() {
  state.endAfter = true;
  abortWork();
}
