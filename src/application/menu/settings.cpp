// settings.cpp
//
// The dialogs of the menu Set. The display and print dialogs open them too, by their buttons on top.

#include "application/menu/menu.h"

using menutext::filled;

namespace {

constexpr std::string_view general = R"menu(
SetCmpNam: {
  DialogBox "Company Name" ActTxt "+Cmp" TopLabel "Company Name" CbkUpd DACSET {
    Text "Company Name" Ident "Name" AppDef PosLab (1,1) PosInp (15,1) Width 40
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,2.6)
  }
}

SetDisp: {
  DialogBox "Display" ActTxt "+Dis" CbkUpd DACSET Select TopLabel "Display Options" Prompt "Display option"
      LastAsDef {
    ToggleButton "Colour" Ident "Colour" AppDef Prompt "Display colour" PosLab (1,1)
    ListBox "Device" Ident "Devic" ActTxt "+Dev" CbkFil DACSET AppDef Prompt "Display device" PosLab (1,2.2)
    OptionMenu "Destination" Ident "Dest" AppDef Prompt "Display destination" PosLab (1,7.3) PosInp (14,7.3) {
      OptionButton "Screen" OptionButton "File"
    }
    Label "Workstation Window" Line PosLab (1,8.6) {
      Integer "Left Border"   Ident "Left" Prompt "X-coordinate of LEFT window border [1,120]" Length 5 AppDef
          Bounds [1:120] PosLab (3,9.7) PosInp (18,9.7)
      Integer "Right Border"  Ident "Right" Prompt "X-coordinate of RIGHT window border [1,120]" Length 5 AppDef
          Bounds [1:120] PosLab (3,11) PosInp (18,11)
      Integer "Bottom Border" Ident "Bottom" Prompt "Y-coordinate of BOTTOM window border [1,100]" Length 5 AppDef
          Bounds [1:100] PosLab (3,12.3) PosInp (18,12.3)
      Integer "Top Border"    Ident "Top" Prompt "Y-coordinate of TOP window border [1,100]" Length 5 AppDef
          Bounds [1:100] PosLab (3,13.6) PosInp (18,13.6)
    }
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,15.4)
  }
}

SetDraw: {
  DialogBox "Drawing" ActTxt "+Dra" CbkUpd DACSET Select LastAsDef TopLabel "Drawing Options"
      Prompt "Drawing option" {
    ToggleButton "Grid" Ident "Grid" AppDef PosLab (1,1)
    ToggleButton "Frame" Ident "Frame" AppDef PosLab (1,2.2)
    OptionMenu "Character Type" Ident "Char" AppDef PosLab (1,3.4) PosInp (17,3.4) {
      OptionButton "Software" OptionButton "Hardware"
    }
    OptionMenu "Font Type" Ident "Font" AppDef PosLab (1,4.7) PosInp (17,4.7) {
      OptionButton "Simple"
      OptionButton "Grotesque"
      OptionButton "Roman Normal"
      OptionButton "Roman Italic"
      OptionButton "Roman Bold"
    }
    OptionMenu "Font Size" Ident "Size" AppDef PosLab (1,6) PosInp (17,6) {
      OptionButton "Absolute" {
        Real "Width in mm" Ident "Smm" AppDef Bounds <0:* PosLab (3,7.4) PosInp (16,7.4)
      }
      OptionButton "Relative" {
        Real "Size factor" Ident "Sfa" AppDef Bounds <0:* PosLab (3,7.4) PosInp (16,7.4)
      }
    }
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,9.2)
  }
}

SetGHist: {
  DialogBox "Histogram" ActTxt "+His" CbkUpd DACSET Select TopLabel "Histogram Options" Prompt "Histogram option"
      LastAsDef {
    Integer "Columns" Ident "Col" Length 4 AppDef Bounds [1:* Prompt "Number of columns in histogram" PosLab (1,1)
        PosInp (10,1)
    OptionMenu "Filling" Ident "Fill" AppDef Prompt "Filling of histogram bars" PosLab (1,2.3) PosInp (10,2.3) {
      OptionButton "Hollow" OptionButton "Solid" OptionButton "Hatched"
    }
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,3.9)
  }
}

SetGLineOp: {
  DialogBox "Line Options" ActTxt "+LOp" CbkUpd DACSET Select TopLabel "Graph Line Options" Prompt "Line option"
      LastAsDef {
    Label "Line Type" Line PosLab (1,1) {
      Integer "Line Number" Ident "LLiNo" ActTxt "+LLi" CbkUpd DACSET AppDef Length 2 Bounds [1:20]
          PosLab (3,2.1) PosInp (16,2.1)
      OptionMenu "Type" Ident "LType" AppDef Prompt "Line type" PosLab (3,3.4) PosInp (16,3.4) {
        OptionButton "Blank"
        OptionButton "End Point"
        OptionButton "Dashed"
        OptionButton "Dash Dot"
        OptionButton "Default"
        OptionButton "Dotted"
        OptionButton "Solid"
      }
    }
    ToggleButton "Marker" Ident "Marker" AppDef PosLab (1,4.9)
    Label "Marker Type" Line PosLab (1,6.1) {
      Integer "Line Number" Ident "MLiNo" ActTxt "+MLi" CbkUpd DACSET AppDef Length 2 Bounds [1:20]
          PosLab (3,7.2) PosInp (16,7.2)
      OptionMenu "Type" Ident "MType" AppDef Prompt "Marker type" PosLab (3,8.5) PosInp (16,8.5) {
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
    Double "Marker Size" Ident "MSiz" AppDef Bounds <0:* PosLab (1,10) PosInp (14,10)
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,11.6)
  }
}

SetGPie: {
  DialogBox "Pie Chart" ActTxt "+Pie" CbkUpd DACSET Select TopLabel "Pie Chart Options" Prompt "Pie chart option"
      LastAsDef {
    RadioBox "Exploded Segment" Ident "Expl" AppDef PosLab (1,1) {
      RadioButton "Segment Name" {
        Text " " Ident "SegNam" AppDef Prompt "Name of segment to explode" PosLab (21,1) PosInp (24,1) Width 40
      }
      RadioButton "Off"
    }
    OptionMenu "Filling" Ident "Fill" AppDef PosLab (1,4.3) PosInp (10,4.3) {
      OptionButton "Hollow" OptionButton "Solid" OptionButton "Hatched"
    }
    Label "Label" Line Select LastAsDef PosLab (1,5.6) {
      OptionMenu "Visibility" Ident "LabVis" AppDef PosLab (3,6.7) PosInp (16,6.7) {
        OptionButton "Hide" OptionButton "Show"
      }
      OptionMenu "Orientation" Ident "LabOri" AppDef PosLab (3,8) PosInp (16,8) {
        OptionButton "Horizontal" OptionButton "Rotated"
      }
      OptionMenu "Position" Ident "LabPos" AppDef PosLab (3,9.3) PosInp (16,9.3) {
        OptionButton "Outside" OptionButton "Automatic" OptionButton "Inside"
      }
      OptionMenu "Value" Ident "LabVal" AppDef PosLab (3,10.6) PosInp (16,10.6) {
        OptionButton "Off" OptionButton "On"
      }
    }
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,12.4)
  }
}
)menu";

constexpr std::string_view axis_attributes = R"menu(
SetG$X$Axis: {
  DialogBox "$X$Axis Attributes" ActTxt "+$X$ax" CbkUpd DACSET Select TopLabel "Graph $X$Axis Attributes"
      Prompt "$X$ axis option" LastAsDef {
    OptionMenu "Decimal Format" Ident "Format" AppDef Prompt "Decimal format on $X$ axis" PosLab (1,1) PosInp (17,1) {
      OptionButton "Exponential" OptionButton "Fixed" OptionButton "General" OptionButton "Integer"
    }
    RadioBox "Limits" Ident "Limit" AppDef Prompt "Limits on $X$ axis" PosLab (1,2.3) {
      RadioButton "Free"
      RadioButton "Fixed" {
        Double "$X$min" Ident "$X$min" AppDef PosLab (14,2.3) PosInp (20,2.3)
        Double "$X$max" Ident "$X$max" AppDef PosLab (14,3.6) PosInp (20,3.6)
      }
    }
    OptionMenu "Spacing" Ident "Spac" AppDef Prompt "Spacing of points on $X$ axis" PosLab (1,5.6) PosInp (10,5.6) {
      OptionButton "Linear" OptionButton "Logarithmic"
    }
    RadioBox "Title" Ident "TitTyp" AppDef Prompt "$X$ axis title" PosLab (1,6.9) {
      RadioButton "Default"
      RadioButton "Specified" {
        Text "$X$ Title" Ident "Title" AppDef PosLab (18,6.9) PosInp (27,6.9) Width 40
      }
    }
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,10.5)
  }
}
)menu";

constexpr std::string_view output = R"menu(
SetPlot: {
  DialogBox "Plot" ActTxt "+Plo" CbkUpd DACSET Select TopLabel "Plot Options" Prompt "Plot option" LastAsDef {
    ToggleButton "Colour" Ident "Colour" AppDef Prompt "Plot colour" PosLab (1,1)
    Label "File" Line PosLab (1,2.2) {
      Filename "Prefix" Ident "Prfx" AppDef Length 250 Prompt "Plot file prefix"
          PosLab (3,3.3) PosInp (11,3.3) Width 40
      Filename "Name"   Ident "Name" AppDef Length 250 Prompt "Plot file name"
          PosLab (3,4.6) PosInp (11,4.6) Width 40
    }
    ListBox "Format" Ident "Form" ActTxt "+For" CbkFil DACSET AppDef Prompt "Plot format" PosLab (1,6.1)
    OptionMenu "Page Size" Ident "Page" AppDef Prompt "Size of plot" PosLab (1,11.2) PosInp (12,11.2) {
      OptionButton "A1" OptionButton "A2" OptionButton "A3" OptionButton "A4" OptionButton "A5"
    }
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,12.8)
  }
}

SetPrint: {
  DialogBox "Print" ActTxt "+Pri" CbkUpd DACSET Select TopLabel "Print Options" Prompt "Print option" LastAsDef {
    OptionMenu "Destination" Ident "Dest" AppDef Prompt "Print destination" PosLab (1,1) PosInp (16,1) {
      OptionButton "Screen" OptionButton "File" OptionButton "Csv File"
    }
    Integer "Page Height"   Ident "Pline" AppDef Bounds [5:* Prompt "Number of lines in one page to file"
        PosLab (1,2.3) PosInp (16,2.3)
    Integer "Screen Height" Ident "Nline" AppDef Bounds [5:* Prompt "Number of lines in one screen page"
        PosLab (1,3.6) PosInp (16,3.6)
    Label "File" Line PosLab (1,4.9) {
      Filename "Prefix" Ident "Prfx" AppDef Length 250 Prompt "Print file prefix"
          PosLab (3,6) PosInp (11,6) Width 40
      Filename "Name"   Ident "Name" AppDef Length 250 Prompt "Print file name"
          PosLab (3,7.3) PosInp (11,7.3) Width 40
    }
    OptionMenu "Page Orientation" Ident "Page" AppDef Prompt "Orientation of printed page" PosLab (1,8.8)
        PosInp (19,8.8) { OptionButton "Landscape" OptionButton "Portrait" }
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,10.4)
  }
}

SetTitle: {
  DialogBox "Title" ActTxt "+Tit" TopLabel "Set Title" CbkUpd DACSET {
    Text "Line 1" Ident "Line1" AppDef PosLab (1,1) PosInp (9,1) Width 40
    Text "Line 2" Ident "Line2" AppDef PosLab (1,2.3) PosInp (9,2.3) Width 40
    Text "Line 3" Ident "Line3" AppDef PosLab (1,3.6) PosInp (9,3.6) Width 40
    Text "Line 4" Ident "Line4" AppDef PosLab (1,4.9) PosInp (9,4.9) Width 40
    FinalButtons CbkAcc DACSET Action ("OK","Apply","Cancel") PosLab (1,6.5)
  }
}
)menu";

} // namespace

std::string menutext::SettingsDialogs() {
  std::string text(general);
  for (std::string_view axis : {"X", "Y", "Z"}) text += filled(axis_attributes, {{"X", axis}});
  return text.append(output);
}
