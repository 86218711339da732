// display.cpp
//
// The application's dialogs of the menu Display.

#include "application/menu/menu.h"

// Supplies the menu text for the Display dialogs as one constant string, independent of any
// program state. The dialogs share the callback name PCDISF for filling lists, updating and
// accepting, so the ActTxt strings, such as "Dis+RSp" for a dialog and "+Bdy" for a list, carry
// the distinction. Except for the specific point dialog, they begin with a body list, followed by
// what to show for that body. Wave directions and Froude numbers mostly come from the named lists
// "WaveDirec" and "FroudeList"; the latter is also named in UpdateList by the presentation option
// and response variable deletion dialogs, so its spelling must match there.
std::string menutext::DisplayDialogs() {
  // Alternative branches reuse screen positions: under "Abscissa", "Log-Q" puts a direction list
  // at (23,6.1) and "Wave Direction" puts a probability field there. In RSDisRVar the three second
  // order display types overlap likewise from (23,12.8), yet their Idents differ, as in WavDi1,
  // WavDi3 and MWavDi5, so the fields stay distinct within one dialog. Surface and Contour use
  // ListBox where Graph uses MListBox, and Contour carries IfState "NotUsed". DoF is bounded to
  // [1:6], which is why Length 1 suffices. Buttons below a final list sit 5.4 further down, for
  // example 11.3 to 16.7, so moving the list means moving them too.
  return R"menu(
RSDisLTRRVar: {
  DialogBox "Response Variable" HelpKey "Display long term response" ActTxt "Dis+LTR+RVa" CbkUpd PCDISF
      TopLabel "Display L-T-R for Response Variable" {
    MListBox "Body" Ident "MBody" HelpKey "Body" Validate ActTxt "+Bdy" CbkFil PCDISF AppDef Prompt "Select Body"
        PosLab (1,1)
    MListBox "Response Variable" Ident "RVar" HelpKey "Response variable" ActTxt "+RVL" CbkFil PCDISF AppDef
        Prompt "Select Response Variable" PosLab (23,1)
    RadioBox "Abscissa" Ident "Absc" HelpKey "Long term abscissa" Default "Log-Q" LastAsDef PosLab (1,6.1) {
      RadioButton "Log-Q" {
        MListBox "Wave Direction" Ident "MWavDir" HelpKey "Wave direction" List "WaveDirec" AppDef PosLab (23,6.1)
      }
      RadioButton "Wave Direction" {
        Real "Probability Level" Ident "Prob" HelpKey "Probability level" Bounds <0:* PosLab (23,6.1) PosInp (42,6.1)
      }
    }
    MListBox "Froude number" Ident "Froude" HelpKey "Froude numbers" Validate List "FroudeList" AppDef PosLab (1,11.3)
    FinalButtons CbkAcc PCDISF Action ("OK","Apply","Cancel") PosLab (1,16.7)
  }
}

RSDisLTRSlam: {
  DialogBox "Slamming" ActTxt "Dis+LTR+Sla" CbkUpd PCDISF TopLabel "Display L-T-R Slamming" {
    MListBox "Body" Ident "MBody" Validate ActTxt "+Bdy" CbkFil PCDISF AppDef Prompt "Select Body" PosLab (1,1)
    MListBox "Specific Point" Ident "Spec" ActTxt "+SPL" CbkFil PCDISF AppDef Prompt "Select Specific point"
        PosLab (23,1)
    RadioBox "Abscissa" Ident "Absc" Default "Log-Q" LastAsDef PosLab (1,6.1) {
      RadioButton "Log-Q" {
        MListBox "Wave Direction" Ident "MWavDir" List "WaveDirec" AppDef PosLab (23,6.1)
      }
      RadioButton "Wave Direction" {
        Real "Probability Level" Ident "Prob" Bounds <0:* PosLab (23,6.1) PosInp (42,6.1)
      }
    }
    MListBox "Froude number" Ident "Froude" Validate List "FroudeList" AppDef PosLab (1,11.3)
    FinalButtons CbkAcc PCDISF Action ("OK","Apply","Cancel") PosLab (1,16.7)
  }
}

RSDisLTRSFD: {
  DialogBox "Sectional Force Diagram" HelpKey "Display long term section forces" ActTxt "Dis+LTR+SFD" CbkUpd PCDISF
      TopLabel "Display L-T-R Sectional Force Diagram" {
    MListBox "Body" Ident "MBody" HelpKey "Body" Validate ActTxt "+Bdy" CbkFil PCDISF AppDef Prompt "Select Body"
        PosLab (1,1)
    Integer "Degree of freedom" Ident "DoF" HelpKey "Sectional force" Length 1 Bounds [1:6] PosLab (1,6.1)
        PosInp (20,6.1)
    Real "Probability Level"    Ident "Prob" HelpKey "Probability level" Bounds <0:* PosLab (1,7.4) PosInp (20,7.4)
    MListBox "Wave Direction" Ident "MWavDir" HelpKey "Wave direction" List "WaveDirec" AppDef PosLab (1,8.7)
    Integer "Lower Sequence No" Ident "LSeq" HelpKey "Section number" PosLab (1,13.8) PosInp (20,13.8)
    Integer "Upper Sequence No" Ident "USeq" HelpKey "Section number" PosLab (1,15.1) PosInp (20,15.1)
    MListBox "Froude number" Ident "Froude" HelpKey "Froude numbers" Validate List "FroudeList" AppDef PosLab (1,16.4)
    FinalButtons CbkAcc PCDISF Action ("OK","Apply","Cancel") PosLab (1,21.8)
  }
}

RSDisMatAdM: {
  DialogBox "Added Mass" HelpKey "Display matrix" ActTxt "Dis+Mat+AdM" CbkUpd PCDISF
      TopLabel "Display Matrix Added Mass" {
    MListBox "Body" Ident "MBody" HelpKey "Body" Validate ActTxt "+Bdy" CbkFil PCDISF AppDef PosLab (1,1)
    MListBox "Element (ij)" Ident "Elem" HelpKey "Matrix element" Type "Integer" ActTxt "+Ele" CbkFil PCDISF AppDef
        PosLab (23,1)
    FinalButtons CbkAcc PCDISF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSDisMatPotD: {
  DialogBox "Potential Damping" HelpKey "Display matrix" ActTxt "Dis+Mat+Pot" CbkUpd PCDISF
      TopLabel "Display Matrix Potential Damping" {
    MListBox "Body" Ident "MBody" HelpKey "Body" Validate ActTxt "+Bdy" CbkFil PCDISF AppDef PosLab (1,1)
    MListBox "Element (ij)" Ident "Elem" HelpKey "Matrix element" Type "Integer" ActTxt "+Ele" CbkFil PCDISF AppDef
        PosLab (23,1)
    FinalButtons CbkAcc PCDISF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSDisMatTotD: {
  DialogBox "Total Damping" HelpKey "Display matrix" ActTxt "Dis+Mat+Tot" CbkUpd PCDISF
      TopLabel "Display Matrix Total Damping" {
    MListBox "Body" Ident "MBody" HelpKey "Body" Validate ActTxt "+Bdy" CbkFil PCDISF AppDef PosLab (1,1)
    MListBox "Element (ij)" Ident "Elem" HelpKey "Matrix element" Type "Integer" ActTxt "+Ele" CbkFil PCDISF AppDef
        PosLab (23,1)
    FinalButtons CbkAcc PCDISF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSDisRCS: {
  DialogBox "Response Co Spectrum" HelpKey "Display response co spectrum" ActTxt "Dis+RCS" CbkUpd PCDISF
      TopLabel "Display Response Co Spectrum" {
    MListBox "Body" Ident "MBody" HelpKey "Body" Validate ActTxt "+Bdy" CbkFil PCDISF AppDef Prompt "Select Body"
        PosLab (1,1)
    MListBox "Response Co Spectrum" Ident "RCSp" HelpKey "Co spectrum number" Type "Integer" ActTxt "+RCS" CbkFil PCDISF
        AppDef Prompt "Select Response Co Spectrum" PosLab (23,1)
    FinalButtons CbkAcc PCDISF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSDisRSpc: {
  DialogBox "Response Spectrum" HelpKey "Display response spectrum" ActTxt "Dis+RSp" CbkUpd PCDISF
      TopLabel "Display Response Spectrum" {
    MListBox "Body" Ident "MBody" HelpKey "Body" Validate ActTxt "+Bdy" CbkFil PCDISF AppDef Prompt "Select Body"
        PosLab (1,1)
    MListBox "Response Spectrum" Ident "RSpec" HelpKey "Response spectrum number" Type "Integer" ActTxt "+RSp"
        CbkFil PCDISF AppDef Prompt "Select Response Spectrum" PosLab (23,1)
    FinalButtons CbkAcc PCDISF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSDisRVar: {
  DialogBox "Response Variable" HelpKey "Display response variable" ActTxt "Dis+RVa" CbkUpd PCDISF
      TopLabel "Display Response Variable" {
    MListBox "Body" Ident "MBody" HelpKey "Body" Validate ActTxt "+Bdy" CbkFil PCDISF AppDef Prompt "Select Body"
        PosLab (1,1)
    RadioBox "Order" Ident "Order" HelpKey "Order of response" Prompt "Response Variable" PosLab (1,6.1) {
      RadioButton "First Order" HelpKey "First order" Transparent {
        MListBox "Variable Name" Ident "RVar" HelpKey "Response variable" ActTxt "+RVa" CbkFil PCDISF Type "Name" AppDef
            PosLab (21,6.1)
        MListBox "Wave Direction" Ident "MWavDir" HelpKey "Wave direction" List "WaveDirec" AppDef PosLab (43,6.1)
        MListBox "Froude number" Ident "Froude" HelpKey "Froude numbers" Validate List "FroudeList" AppDef
            PosLab (65,6.1)
      }
      RadioButton "Second Order" Ident "Second" HelpKey "Second order" Validate {
        OptionMenu "Type of display" Ident "2ndType" HelpKey "Second order display" PosLab (21,11.4) PosInp (38,11.4) {
          OptionButton "Surface" {
            ListBox "Variable Name" Ident "RVaS" HelpKey "Second order variable" ActTxt "+RVS" CbkFil PCDISF Type "Name"
                PosLab (23,12.8)
            ListBox "First Direction" Ident "WavDi1" HelpKey "First direction" ActTxt "+Di1" CbkFil PCDISF Type "Real"
                PosLab (45,12.8)
            ListBox "Second Direction" Ident "WavDi2" HelpKey "Second direction" ActTxt "+Di2" CbkFil PCDISF Type "Real"
                PosLab (67,12.8)
          }
          OptionButton "Contour" IfState "NotUsed" {
            ListBox "Variable Name" Ident "RVaC" ActTxt "+RVC" CbkFil PCDISF Type "Name" PosLab (23,12.8)
            ListBox "First Direction" Ident "WavDi3" ActTxt "+Di3" CbkFil PCDISF Type "Real" PosLab (45,12.8)
            ListBox "Second Direction" Ident "WavDi4" ActTxt "+Di4" CbkFil PCDISF Type "Real" PosLab (67,12.8)
          }
          OptionButton "Graph" {
            MListBox "Variable Name" Ident "RVaG" HelpKey "Second order variable" ActTxt "+RVG" CbkFil PCDISF
                Type "Name" AppDef PosLab (23,12.8)
            MListBox "First Direction" Ident "MWavDi5" HelpKey "First direction" ActTxt "+Di5" CbkFil PCDISF Type "Real"
                AppDef PosLab (45,12.8)
            MListBox "Second Direction" Ident "MWavDi6" HelpKey "Second direction" ActTxt "+Di6" CbkFil PCDISF
                Type "Real" AppDef PosLab (67,12.8)
            Real "Frequency" Ident "Fixval" HelpKey "Fixed frequency" PosLab (23,17.9) PosInp (34,17.9)
          }
        }
      }
    }
    FinalButtons CbkAcc PCDISF Action ("OK","Apply","Cancel") PosLab (1,19.8)
  }
}

RSDisSFD: {
  DialogBox "Sectional Force Diagram" HelpKey "Display section forces" ActTxt "Dis+SFD" CbkUpd PCDISF
      TopLabel "Display Sectional Force Diagram" {
    MListBox "Body" Ident "MBody" HelpKey "Body" Validate ActTxt "+Bdy" CbkFil PCDISF AppDef Prompt "Select Body"
        PosLab (1,1)
    Integer "Degree of freedom" Ident "DoF" HelpKey "Sectional force" Length 1 Bounds [1:6] PosLab (1,6.1)
        PosInp (20,6.1)
    ListBox "Wave Direction" Ident "WavDir" HelpKey "Wave direction" List "WaveDirec" AppDef PosLab (1,7.4)
    Matrix ("Frequency","Frequency") Ident "Freq" HelpKey "Frequency of the sections" Type "Real" AppDef PosLab (23,7.4)
    Integer "Lower sequence No" Ident "LSeq" HelpKey "Section number" PosLab (1,15.7) PosInp (20,15.7)
    Integer "Upper sequence No" Ident "USeq" HelpKey "Section number" PosLab (1,17) PosInp (20,17)
    MListBox "Froude number" Ident "Froude" HelpKey "Froude numbers" Validate List "FroudeList" AppDef PosLab (1,18.3)
    FinalButtons CbkAcc PCDISF Action ("OK","Apply","Cancel") PosLab (1,23.7)
  }
}

RSDisSTR: {
  DialogBox "Short Term Response" HelpKey "Display short term response" ActTxt "Dis+STR" CbkUpd PCDISF
      TopLabel "Display Short Term Response" {
    MListBox "Body" Ident "MBody" HelpKey "Body" Validate ActTxt "+Bdy" CbkFil PCDISF AppDef Prompt "Select Body"
        PosLab (1,1)
    MListBox "Short Term Response" Ident "STR" HelpKey "Short term response number" Type "Integer" ActTxt "+STR"
        CbkFil PCDISF AppDef Prompt "Select Short Term Response" PosLab (23,1)
    FinalButtons CbkAcc PCDISF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSDisSPC: {
  DialogBox "Speed reduction curve" AllData HelpKey "Display speed-reduction curve" ActTxt "Dis+SPC" CbkUpd PCDISF
      TopLabel "Display Speed-reduction Curve" {
    MListBox "Body" Ident "MBody" HelpKey "Body" Validate ActTxt "+Bdy" CbkFil PCDISF AppDef Prompt "Select Body"
        PosLab (1,1)
    MListBox "Speed-reduction Curve" Ident "SPC" HelpKey "Speed-reduction curve" Type "Name" ActTxt "+SPC" CbkFil PCDISF
        AppDef Prompt "Select Speed-reduction Curve" PosLab (23,1)
    FinalButtons CbkAcc PCDISF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSDisSPP: {
  DialogBox "Specific Point" AllData HelpKey "Display specific point" ActTxt "Dis+SPP" CbkUpd PCDISF
      TopLabel "Display Specific Point" {
    MListBox "Specific Point" Ident "Spec" HelpKey "Specific point" ActTxt "+SPP" CbkFil PCDISF AppDef
        Prompt "Select Specific Point" PosLab (1,1)
    RadioBox "Plane" Ident "Plane" HelpKey "Plane" Default "XY Plane" LastAsDef PosLab (1,6.1) {
      RadioButton "XY Plane" RadioButton "XZ Plane" RadioButton "YZ Plane"
    }
    FinalButtons CbkAcc PCDISF Action ("OK","Apply","Cancel") PosLab (1,10.65)
  }
}
)menu";
}
