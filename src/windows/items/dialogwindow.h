// dialogwindow.h
//
// The window of a dialog: its controls, and below them all a band in which it says what it could not do.
//
//     Lower  [ 1x2   ]
//     Upper  [ 2.0   ]
//     [ OK ] [ Apply ] [ Cancel ]
//     Lower: 1x2 is not a numerical value.

#pragma once

#include "environment/items/item.h"

#include <QDialog>
#include <QLabel>
#include <QPointer>
#include <QScrollArea>

class DialogWindow : public QDialog {
public:
  DialogWindow(GlItem& item, QWidget* owner);

  QWidget* contents() const { return area_->widget(); }
  // As large as what is shown in it, with a margin of a column and a row; with bars to move in it where the screen is
  // smaller than that. One that is maximized stays so.
  void fit();

  // In the band. What is about a field stays until that has another text, or is hidden.
  void say(const QString& text, const QWidget* about = nullptr);
  void withdraw(const QWidget& about);
  // A new action begins: what was said about the last one goes.
  void sayNoMore();

  // Line mode fills the dialog: nothing in it can be used until that is done.
  void setWaiting(bool waits);

  void reject() override;

protected:
  void closeEvent(QCloseEvent* event) override;

private:
  int closeGapAbove(int top);
  int bandHeight(int width) const;

  GlItem& item_;
  QScrollArea* area_ = new QScrollArea(this);
  QLabel* band_ = new QLabel(this);
  QPointer<const QWidget> about_;
  int lift_ = 0; // so many pixels all controls stand higher than they were placed
};
