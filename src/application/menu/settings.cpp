// settings.cpp
//
// The dialogs of the menu Set. The display and print dialogs open them too, by their buttons on top.

#include "application/menu/menu.h"

using menutext::filled;

namespace {

// All dialogs in this text give DACSET as both CbkUpd and CbkAcc, so the ActTxt tells them apart:
// +Cmp, +Dis, +His, with +LLi and +MLi for the two line numbers of SetGLineOp. Idents separate
// fields within one dialog: Fill occurs in both SetGHist and SetGPie, but the two fields labelled
// Type in SetGLineOp need LType and MType. Window borders state their range twice, in Bounds
// [1:120] and in the Prompt, so change both together. Positions are literal: a new field shifts
// every row below it, buttons included. Smm and Sfa share row 7.4 because they belong to different
// options of Font Size.
constexpr std::string_view general = R"menu(
SetCmpNam: {
  DialogBox "Company Name" AllData HelpKey "Set company name" ActTxt "+Cmp" TopLabel "Company Name" CbkUpd DACSET {
    Text "Company Name" Ident "Name" HelpKey "Company name" AppDef PosLab (1,1) PosInp (15,1) Width 40
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,2.6)
  }
}

SetDisp: {
  DialogBox "Display" AllData HelpKey "Set display" ActTxt "+Dis" CbkUpd DACSET Select TopLabel "Display Options"
      Prompt "Display option" LastAsDef {
    ToggleButton "Colour" Ident "Colour" HelpKey "Display colour" AppDef Prompt "Display colour" PosLab (1,1)
    ListBox "Device" Ident "Devic" HelpKey "Display device" ActTxt "+Dev" CbkFil DACSET AppDef Prompt "Display device"
        PosLab (1,2.2)
    OptionMenu "Destination" Ident "Dest" HelpKey "Display destination" AppDef Prompt "Display destination"
        PosLab (1,7.3) PosInp (14,7.3) {
      OptionButton "Screen" OptionButton "File"
    }
    Label "Workstation Window" HelpKey "Workstation window" Line PosLab (1,8.6) {
      Integer "Left Border"   Ident "Left" HelpKey "Window border" Prompt "X-coordinate of LEFT window border [1,120]"
          Length 5 AppDef Bounds [1:120] PosLab (3,9.7) PosInp (18,9.7)
      Integer "Right Border"  Ident "Right" HelpKey "Window border" Prompt "X-coordinate of RIGHT window border [1,120]"
          Length 5 AppDef Bounds [1:120] PosLab (3,11) PosInp (18,11)
      Integer "Bottom Border" Ident "Bottom" HelpKey "Window border"
          Prompt "Y-coordinate of BOTTOM window border [1,100]" Length 5 AppDef Bounds [1:100] PosLab (3,12.3)
          PosInp (18,12.3)
      Integer "Top Border"    Ident "Top" HelpKey "Window border" Prompt "Y-coordinate of TOP window border [1,100]"
          Length 5 AppDef Bounds [1:100] PosLab (3,13.6) PosInp (18,13.6)
    }
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,15.4)
  }
}

SetDraw: {
  DialogBox "Drawing" AllData HelpKey "Set drawing" ActTxt "+Dra" CbkUpd DACSET Select LastAsDef
      TopLabel "Drawing Options" Prompt "Drawing option" {
    ToggleButton "Grid" Ident "Grid" HelpKey "Grid" AppDef PosLab (1,1)
    ToggleButton "Frame" Ident "Frame" HelpKey "Frame" AppDef PosLab (1,2.2)
    OptionMenu "Character Type" Ident "Char" HelpKey "Character Type" AppDef PosLab (1,3.4) PosInp (17,3.4) {
      OptionButton "Software" OptionButton "Hardware"
    }
    OptionMenu "Font Type" Ident "Font" HelpKey "Font Type" AppDef PosLab (1,4.7) PosInp (17,4.7) {
      OptionButton "Simple"
      OptionButton "Grotesque"
      OptionButton "Roman Normal"
      OptionButton "Roman Italic"
      OptionButton "Roman Bold"
    }
    OptionMenu "Font Size" Ident "Size" HelpKey "Font Size" AppDef PosLab (1,6) PosInp (17,6) {
      OptionButton "Absolute" {
        Real "Width in mm" Ident "Smm" HelpKey "Width in mm" AppDef Bounds <0:* PosLab (3,7.4) PosInp (16,7.4)
      }
      OptionButton "Relative" {
        Real "Size factor" Ident "Sfa" HelpKey "Size factor" AppDef Bounds <0:* PosLab (3,7.4) PosInp (16,7.4)
      }
    }
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,9.2)
  }
}

SetGHist: {
  DialogBox "Histogram" AllData HelpKey "Set histogram" ActTxt "+His" CbkUpd DACSET Select TopLabel "Histogram Options"
      Prompt "Histogram option" LastAsDef {
    Integer "Columns" Ident "Col" HelpKey "Histogram columns" Length 4 AppDef Bounds [1:*
        Prompt "Number of columns in histogram" PosLab (1,1) PosInp (10,1)
    OptionMenu "Filling" Ident "Fill" HelpKey "Histogram filling" AppDef Prompt "Filling of histogram bars"
        PosLab (1,2.3) PosInp (10,2.3) {
      OptionButton "Hollow" OptionButton "Solid" OptionButton "Hatched"
    }
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,3.9)
  }
}

SetGLineOp: {
  DialogBox "Line Options" AllData HelpKey "Set line options" ActTxt "+LOp" CbkUpd DACSET Select
      TopLabel "Graph Line Options" Prompt "Line option" LastAsDef {
    Label "Line Type" HelpKey "Line Type" Line PosLab (1,1) {
      Integer "Line Number" Ident "LLiNo" HelpKey "Line number" ActTxt "+LLi" CbkUpd DACSET AppDef Length 2
          Bounds [1:20] PosLab (3,2.1) PosInp (16,2.1)
      OptionMenu "Type" Ident "LType" HelpKey "Type of line" AppDef Prompt "Line type" PosLab (3,3.4) PosInp (16,3.4) {
        OptionButton "Blank"
        OptionButton "End Point"
        OptionButton "Dashed"
        OptionButton "Dash Dot"
        OptionButton "Default"
        OptionButton "Dotted"
        OptionButton "Solid"
      }
    }
    ToggleButton "Marker" Ident "Marker" HelpKey "Markers" AppDef PosLab (1,4.9)
    Label "Marker Type" HelpKey "Marker Type" Line PosLab (1,6.1) {
      Integer "Line Number" Ident "MLiNo" HelpKey "Line number" ActTxt "+MLi" CbkUpd DACSET AppDef Length 2
          Bounds [1:20] PosLab (3,7.2) PosInp (16,7.2)
      OptionMenu "Type" Ident "MType" HelpKey "Type of marker" AppDef Prompt "Marker type" PosLab (3,8.5)
          PosInp (16,8.5) {
        OptionButton "Cross"
        OptionButton "Default"
        OptionButton "Delta"
        OptionButton "Diamond"
        OptionButton "Nabla"
        OptionButton "Plus"
        OptionButton "Square"
        OptionButton "Star"
      }
    }
    Double "Marker Size" Ident "MSiz" HelpKey "Marker size" AppDef Bounds <0:* PosLab (1,10) PosInp (14,10)
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,11.6)
  }
}

SetGPie: {
  DialogBox "Pie Chart" AllData HelpKey "Set pie chart" ActTxt "+Pie" CbkUpd DACSET Select TopLabel "Pie Chart Options"
      Prompt "Pie chart option" LastAsDef {
    RadioBox "Exploded Segment" Ident "Expl" HelpKey "Exploded segment" AppDef PosLab (1,1) {
      RadioButton "Segment Name" {
        Text " " Ident "SegNam" HelpKey "Segment name" AppDef Prompt "Name of segment to explode" PosLab (21,1)
            PosInp (24,1) Width 40
      }
      RadioButton "Off"
    }
    OptionMenu "Filling" Ident "Fill" HelpKey "Pie filling" AppDef PosLab (1,4.3) PosInp (10,4.3) {
      OptionButton "Hollow" OptionButton "Solid" OptionButton "Hatched"
    }
    Label "Label" HelpKey "Pie labels" Line Select LastAsDef PosLab (1,5.6) {
      OptionMenu "Visibility" Ident "LabVis" HelpKey "Label visibility" AppDef PosLab (3,6.7) PosInp (16,6.7) {
        OptionButton "Hide" OptionButton "Show"
      }
      OptionMenu "Orientation" Ident "LabOri" HelpKey "Label orientation" AppDef PosLab (3,8) PosInp (16,8) {
        OptionButton "Horizontal" OptionButton "Rotated"
      }
      OptionMenu "Position" Ident "LabPos" HelpKey "Label position" AppDef PosLab (3,9.3) PosInp (16,9.3) {
        OptionButton "Outside" OptionButton "Automatic" OptionButton "Inside"
      }
      OptionMenu "Value" Ident "LabVal" HelpKey "Label value" AppDef PosLab (3,10.6) PosInp (16,10.6) {
        OptionButton "Off" OptionButton "On"
      }
    }
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,12.4)
  }
}
)menu";

// Template for one axis, filled once per axis letter. $X$ stands in the dialog name, the ActTxt
// and some idents as well as in the labels, so with Y the text gives SetGYAxis, +Yax, Ymin and
// Ymax. Idents without the letter, such as Format, Limit and Spac, are the same in all three
// dialogs, and only the dialog they sit in separates them. The fields of Fixed and Specified stand
// to the right of their radio buttons, starting on the row of the box itself: the limits take rows
// 2.3 and 3.6, which is why Spacing follows only at 5.6.
constexpr std::string_view axis_attributes = R"menu(
SetG$X$Axis: {
  DialogBox "$X$Axis Attributes" AllData HelpKey "Set axis" ActTxt "+$X$ax" CbkUpd DACSET Select
      TopLabel "Graph $X$Axis Attributes" Prompt "$X$ axis option" LastAsDef {
    OptionMenu "Decimal Format" Ident "Format" HelpKey "Decimal format" AppDef Prompt "Decimal format on $X$ axis"
        PosLab (1,1) PosInp (17,1) {
      OptionButton "Exponential" OptionButton "Fixed" OptionButton "General" OptionButton "Integer"
    }
    RadioBox "Limits" Ident "Limit" HelpKey "Axis limits" AppDef Prompt "Limits on $X$ axis" PosLab (1,2.3) {
      RadioButton "Free"
      RadioButton "Fixed" {
        Double "$X$min" Ident "$X$min" HelpKey "Axis limit" AppDef PosLab (14,2.3) PosInp (20,2.3)
        Double "$X$max" Ident "$X$max" HelpKey "Axis limit" AppDef PosLab (14,3.6) PosInp (20,3.6)
      }
    }
    OptionMenu "Spacing" Ident "Spac" HelpKey "Axis spacing" AppDef Prompt "Spacing of points on $X$ axis"
        PosLab (1,5.6) PosInp (10,5.6) {
      OptionButton "Linear" OptionButton "Logarithmic"
    }
    RadioBox "Title" Ident "TitTyp" HelpKey "Axis title" AppDef Prompt "$X$ axis title" PosLab (1,6.9) {
      RadioButton "Default"
      RadioButton "Specified" {
        Text "$X$ Title" Ident "Title" HelpKey "Text of the axis title" AppDef PosLab (18,6.9) PosInp (27,6.9) Width 40
      }
    }
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,10.5)
  }
}
)menu";

// Fixed text like the first block, kept apart only because the axis dialogs come between them.
// SetPrint is also named by RefJump in the print dialogs of the SN curves, so renaming it here
// means renaming it there. Form has no options in the text, since its list comes through CbkFil,
// and it takes the rows from 6.1 to 11.2, the same 5.1 rows that the device list has in SetDisp.
// Page means a paper size in SetPlot but an orientation in SetPrint, so whoever reads that ident
// must know the dialog. The two heights in SetPrint start at 5 and have no upper limit.
constexpr std::string_view output = R"menu(
SetPlot: {
  DialogBox "Plot" AllData HelpKey "Set plot" ActTxt "+Plo" CbkUpd DACSET Select TopLabel "Plot Options"
      Prompt "Plot option" LastAsDef {
    ToggleButton "Colour" Ident "Colour" HelpKey "Plot colour" AppDef Prompt "Plot colour" PosLab (1,1)
    Label "File" HelpKey "Plot file" Line PosLab (1,2.2) {
      Filename "Prefix" Ident "Prfx" HelpKey "File prefix" AppDef Length 250 Prompt "Plot file prefix" PosLab (3,3.3)
          PosInp (11,3.3) Width 40
      Filename "Name"   Ident "Name" HelpKey "Plot file name" AppDef Length 250 Prompt "Plot file name" PosLab (3,4.6)
          PosInp (11,4.6) Width 40
    }
    ListBox "Format" Ident "Form" HelpKey "Plot format" ActTxt "+For" CbkFil DACSET AppDef Prompt "Plot format"
        PosLab (1,6.1)
    OptionMenu "Page Size" Ident "Page" HelpKey "Page size" AppDef Prompt "Size of plot" PosLab (1,11.2)
        PosInp (12,11.2) {
      OptionButton "A1" OptionButton "A2" OptionButton "A3" OptionButton "A4" OptionButton "A5"
    }
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,12.8)
  }
}

SetPrint: {
  DialogBox "Print" AllData HelpKey "Set print" ActTxt "+Pri" CbkUpd DACSET Select TopLabel "Print Options"
      Prompt "Print option" LastAsDef {
    OptionMenu "Destination" Ident "Dest" HelpKey "Print destination" AppDef Prompt "Print destination" PosLab (1,1)
        PosInp (16,1) {
      OptionButton "Screen" OptionButton "File" OptionButton "Csv File"
    }
    Integer "Page Height"   Ident "Pline" HelpKey "Page height" AppDef Bounds [5:*
        Prompt "Number of lines in one page to file" PosLab (1,2.3) PosInp (16,2.3)
    Integer "Screen Height" Ident "Nline" HelpKey "Screen height" AppDef Bounds [5:*
        Prompt "Number of lines in one screen page" PosLab (1,3.6) PosInp (16,3.6)
    Label "File" HelpKey "Print file" Line PosLab (1,4.9) {
      Filename "Prefix" Ident "Prfx" HelpKey "File prefix" AppDef Length 250 Prompt "Print file prefix" PosLab (3,6)
          PosInp (11,6) Width 40
      Filename "Name"   Ident "Name" HelpKey "Print file name" AppDef Length 250 Prompt "Print file name" PosLab (3,7.3)
          PosInp (11,7.3) Width 40
    }
    OptionMenu "Page Orientation" Ident "Page" HelpKey "Page orientation" AppDef Prompt "Orientation of printed page"
        PosLab (1,8.8) PosInp (19,8.8) { OptionButton "Landscape" OptionButton "Portrait" }
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,10.4)
  }
}

SetTitle: {
  DialogBox "Title" AllData HelpKey "Set title" ActTxt "+Tit" TopLabel "Set Title" CbkUpd DACSET {
    Text "Line 1" Ident "Line1" HelpKey "Title line" AppDef PosLab (1,1) PosInp (9,1) Width 40
    Text "Line 2" Ident "Line2" HelpKey "Title line" AppDef PosLab (1,2.3) PosInp (9,2.3) Width 40
    Text "Line 3" Ident "Line3" HelpKey "Title line" AppDef PosLab (1,3.6) PosInp (9,3.6) Width 40
    Text "Line 4" Ident "Line4" HelpKey "Title line" AppDef PosLab (1,4.9) PosInp (9,4.9) Width 40
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,6.5)
  }
}
)menu";

} // namespace

// Joins the fixed dialogs, three copies of the axis dialog and the output dialogs in that order.
// Only the axis template passes through filled; a $name$ placed in the other two texts would reach
// the menu unreplaced. The key is written without its dollar signs, so {"X", "Z"} turns $X$min
// into Zmin. Each block begins and ends with a line break, which keeps the closing brace of one
// dialog and the name of the next on separate lines. append returns a reference to the local text,
// so the return value is a copy made before text is destroyed.
std::string menutext::SettingsDialogs() {
  std::string text(general);
  for (std::string_view axis : {"X", "Y", "Z"}) text += filled(axis_attributes, {{"X", axis}});
  return text.append(output);
}
