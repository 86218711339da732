// menu.cpp
//
// Puts the texts of the other files menu_*.cpp together.

#include "application/menu/menu.h"

#include <array>

// Collects the menu description language texts of the other files into one sequence that can be
// read in order. GlBuiltinMenuText calls each group's function once, keeps the strings and hands
// out views of them. On the way, filled puts shared or varying pieces into a text, such as the
// buttons below, which stand here once so that display dialogs don't each repeat them. These
// buttons take the rows 0.5 and 1.7, and the display dialogs of the sea start their own items at
// row 3.4; a third row of buttons would mean moving those items down too.
const std::string_view menutext::display_tools = R"menu(
    PushButton "Company" Bitmap "StCmp" Tip "Company Name" PosLab (1,0.5) { RefJump DialogBox SetCmpNam }
    PushButton "Title"   Bitmap "StTit" Tip "Graph titles" PosLab (13.5,0.5) { RefJump DialogBox SetTitle }
    PushButton "Plot"    Bitmap "StPlo" Tip "Plot Options" PosLab (23.5,0.5) { RefJump DialogBox SetPlot }
    PushButton "Display" Bitmap "StDis" Tip "Display Options" PosLab (34.5,0.5) { RefJump DialogBox SetDisp }
    PushButton "Drawing" Bitmap "StDrw" Tip "Drawing Options" PosLab (1,1.7) { RefJump DialogBox SetDraw }
    PushButton "Lines"   Bitmap "StGLi" Tip "Lines and Markers" PosLab (13.5,1.7) { RefJump DialogBox SetGLineOp }
    PushButton "X axis"  Bitmap "StGX" Tip "X axis Options" PosLab (23.5,1.7) { RefJump DialogBox SetGXAxis }
    PushButton "Y axis"  Bitmap "StGY" Tip "Y axis Options" PosLab (34.5,1.7) { RefJump DialogBox SetGYAxis }
)menu";

// Works on its own copy, so the views passed in need to live only during the call. Fields are
// replaced one after the other in list order: a value may contain the mark of a later field, which
// is then filled as well, but the mark of an earlier field stays as it is. So does a mark that no
// field names; nothing reports it.
std::string menutext::filled(std::string_view text, std::initializer_list<Field> fields) {
  std::string result(text);
  for (const auto& [name, value] : fields) {
    // The closing $ is part of the mark, so the field "X" doesn't match the start of "$Xmin$".
    // With both signs the mark is never empty, even for an empty name, and the search can't match
    // at every position.
    const std::string mark = std::string(1, '$').append(name).append(1, '$');
    // The search goes on behind the inserted value, so a value that contains its own mark doesn't
    // loop for ever. In Ident "$X$min" with Y for X, the mark is found at 7, its three characters
    // become one, the text reads Ident "Ymin" and the search continues at 8. An empty value
    // removes the mark and leaves the position where it is.
    for (std::size_t at = 0; (at = result.find(mark, at)) != std::string::npos; at += value.size())
      result.replace(at, mark.size(), value);
  }
  return result;
}

// Builds the texts at the first call and returns the same views at each later one. The caller owns
// nothing and mustn't expect a changed text later.
std::span<const std::string_view> GlBuiltinMenuText() {
  using namespace menutext;
  // The order here is the order of reading, with the menu bars first. A new group of dialogs needs
  // its call in this list; the sizes below follow from it. The strings are static because the
  // views point into their characters, and they must stand before the views, which are made from
  // them.
  static const std::array texts{Bars(),           SnCurveDialogs(), ChangeCreateDialogs(), DefineDeleteDialogs(),
                                DisplayDialogs(), PrintDialogs(),   SeaDialogs(),          SettingsDialogs()};
  static const std::array<std::string_view, texts.size()> views = [] {
    std::array<std::string_view, texts.size()> all;
    // Each view refers to the characters of its string without copying them, so the strings
    // mustn't be changed or moved afterwards.
    for (std::size_t i = 0; i < all.size(); ++i) all[i] = texts[i];
    return all;
  }();
  // The span refers to the static array, so it stays valid after the return.
  return views;
}
