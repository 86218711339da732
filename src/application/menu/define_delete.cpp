// define_delete.cpp
//
// The application's dialogs of the menus Define and Delete.

#include "application/menu/menu.h"

// Supplies the menu text for the Define and Delete dialogs as one string, built afresh from a
// constant literal on each call, with no input and no stored state. Define dialogs name PCDEFF for
// both CbkUpd and CbkAcc, and Delete dialogs name PCDELF, so the ActTxt path is what differs
// between dialogs sharing a callback name. Titles cannot do that job: "Response Variable" heads
// both "Del+RVa" and "Del+LTR+RVa". Delete dialogs hold a single list, usually filled through
// PCDELF with "+Nam" or "+Num"; the wave spectrum dialog instead reads the named list "WaveSpec"
// and names it again in UpdateList.
std::string menutext::DefineDeleteDialogs() {
  // Everything up to the closing )menu" is data, so a C++ comment placed inside would become menu
  // text, and that sequence must not occur earlier. Quotes need no escaping, and the string begins
  // with a newline. Positions are written out by hand: the constants step by 1.3 (1, 2.3, 3.6,
  // 4.9, 6.2) with the buttons at 7.8, so an inserted row means moving all later ones. SOSumX and
  // SODifX share (7,9.8) because they belong to alternative options, "Sum" and "Difference".
  // Delete buttons carry Init where CbkFil fills the list; the "WaveSpec" dialog has neither.
  return R"menu(
RSDefCons: {
  DialogBox "Constants" HelpKey "Define constants" ActTxt "Def+Con" TopLabel "Define Constant" Select CbkUpd PCDEFF {
    Real "Gravity"             Ident "Grav" HelpKey "Gravity" Bounds <0:* AppDef PosLab (1,1) PosInp (22,1)
    Real "Water Density"       Ident "Dens" HelpKey "Water Density" Bounds <0:* AppDef PosLab (1,2.3) PosInp (22,2.3)
    Real "Hs Tolerance"        Ident "HsTol" HelpKey "Hs Tolerance" Bounds <0:* AppDef PosLab (1,3.6) PosInp (22,3.6)
    Real "Tz Tolerance"        Ident "TzTol" HelpKey "Tz Tolerance" Bounds <0:* AppDef PosLab (1,4.9) PosInp (22,4.9)
    Real "Frequency Tolerance" Ident "FrTol" HelpKey "Frequency Tolerance" Bounds <0:* AppDef PosLab (1,6.2)
        PosInp (22,6.2)
    FinalButtons CbkAcc PCDEFF Action ("OK","Apply","Cancel") PosLab (1,7.8)
  }
}

RSDefFreq: {
  DialogBox "Frequency Range" HelpKey "Define frequency range" ActTxt "Def+Frq" TopLabel "Define Frequency Range"
      CbkUpd PCDEFF {
    Real "Lower Frequency" Ident "Low" HelpKey "Lower Frequency" Bounds <0:* AppDef PosLab (1,1) PosInp (18,1)
    Real "Upper Frequency" Ident "Upp" HelpKey "Upper Frequency" Bounds <0:* AppDef PosLab (1,2.3) PosInp (18,2.3)
    FinalButtons CbkAcc PCDEFF Action ("OK","Apply","Cancel") PosLab (1,3.9)
  }
}

RSDefLTP: {
  DialogBox "Long Term Probability" AllData HelpKey "Define long term probability" ActTxt "Def+LTP"
      TopLabel "Define Long Term Probability" CbkUpd PCDEFF {
    Matrix ("Probability Exponent","Probability Exponent") Ident "Prob" HelpKey "Probability exponent" Type "Integer"
        Bounds <0:* AppDef PosLab (1,1)
    FinalButtons CbkAcc PCDEFF Action ("OK","Apply","Cancel") PosLab (1,9.6)
  }
}

RSDefPres: {
  DialogBox "Presentation Option" AllData HelpKey "Define presentation option" ActTxt "Def+Pre" Select
      TopLabel "Define Presentation Option" CbkUpd PCDEFF {
    OptionMenu "Simultaneous Bodies" Ident "SimBod" HelpKey "Simultaneous Bodies" AppDef
        Prompt "Present Single or All Data Sets (Bodies)" PosLab (1,1) PosInp (22,1) { OptionButton "Single"
        OptionButton "All" }
    OptionMenu "Abscissa Axis" Ident "AbsAxi" HelpKey "Abscissa Axis" AppDef PosLab (1,2.3) PosInp (22,2.3) {
      OptionButton "Angular Frequency"
      OptionButton "Period"
      OptionButton "Wave Length"
      OptionButton "Encounter Frequency" HelpKey "Encounter Frequency"
      OptionButton "Ordinary Frequency"
    }
    Label "Response Variable" HelpKey "Presentation of variables" Line Select Default "Ordinate Values" LastAsDef
        PosLab (1,3.6) {
      OptionMenu "Ordinate Values" Ident "OrdVal" HelpKey "Ordinate Values" AppDef PosLab (3,4.7) PosInp (20,4.7) {
        OptionButton "Amplitude" HelpKey "Amplitude" OptionButton "Phase Amplitude" HelpKey "Phase Amplitude"
            OptionButton "Real Imaginary" HelpKey "Real Imaginary"
      }
      OptionMenu "Ordinate Units" Ident "OrdUni" HelpKey "Ordinate Units" AppDef PosLab (3,6) PosInp (20,6) {
        OptionButton "Radians" OptionButton "Degrees"
      }
      Label "Second Order Graph" HelpKey "Second Order Graph" Line PosLab (3,7.3) {
        OptionMenu "Direction to be fixed" Ident "SOFixed" HelpKey "Fixed in second order graphs" AppDef PosLab (5,8.4)
            PosInp (28,8.4) {
          OptionButton "First Direction"
          OptionButton "Second Direction"
          OptionButton "Sum" {
            OptionMenu "X axis" Ident "SOSumX" HelpKey "Second order abscissa" AppDef PosLab (7,9.8) PosInp (15,9.8) {
              OptionButton "First Direction" OptionButton "Second Direction" OptionButton "Difference"
            }
          }
          OptionButton "Difference" {
            OptionMenu "X axis" Ident "SODifX" HelpKey "Second order abscissa" AppDef PosLab (7,9.8) PosInp (15,9.8) {
              OptionButton "First Direction" OptionButton "Second Direction" OptionButton "Sum"
            }
          }
        }
      }
      Label "Contour Levels" HelpKey "Contour Levels" Line PosLab (3,11.5) {
        Real "Low"  Ident "ConLow" HelpKey "Contour level" AppDef PosLab (5,12.6) PosInp (11,12.6)
        Real "High" Ident "ConHigh" HelpKey "Contour level" AppDef PosLab (5,13.9) PosInp (11,13.9)
        Real "Step" Ident "ConStep" HelpKey "Contour level" AppDef PosLab (5,15.2) PosInp (11,15.2)
      }
    }
    FinalButtons CbkAcc PCDEFF UpdateList "FroudeList" Action ("OK","Apply","Cancel") PosLab (1,17.2)
  }
}

RSDefRetP: {
  DialogBox "Return Period" AllData HelpKey "Define return period" ActTxt "Def+ReP" TopLabel "Define Return Period"
      CbkUpd PCDEFF {
    Matrix ("Periods in Years","Periods in Years") Ident "Period" HelpKey "Return period" Type "Real" Bounds <0:* AppDef
        PosLab (1,1)
    FinalButtons CbkAcc PCDEFF Action ("OK","Apply","Cancel") PosLab (1,9.6)
  }
}

RSDefSpRed: {
  DialogBox "Speed Reduction" AllData HelpKey "Define speed reduction" ActTxt "Def+SpR" CbkUpd PCDEFF Select LastAsDef
      TopLabel "Define Speed Reduction" Prompt "Speed reduction:" {
    ToggleButton "Speed reduction" Ident "SpRed" HelpKey "Speed reduction" AppDef PosLab (1,1)
    FinalButtons CbkAcc PCDEFF Action ("OK","Apply","Cancel") PosLab (1,2.5)
  }
}

RSStrOri: {
  DialogBox "Structure Orientation" AllData HelpKey "Define structure orientation" ActTxt "Def+SOr"
      TopLabel "Define Structure Orientation" CbkUpd PCDEFF {
    Real "Orientation" Ident "StrOri" HelpKey "Structure orientation" AppDef PosLab (1,1) PosInp (14,1)
    FinalButtons CbkAcc PCDEFF Action ("OK","Apply","Cancel") PosLab (1,2.6)
  }
}

RSDelLTF: {
  DialogBox "Long Term Fatigue" HelpKey "Delete one" ActTxt "Del+LTF" CbkUpd PCDELF TopLabel "Delete L-T-F" {
    MListBox "Response Variable" Ident "Name" HelpKey "Response variable" ActTxt "+Nam" CbkFil PCDELF AppDef
        Prompt "Select Response Variable L-T-F to be deleted" PosLab (1,1)
    FinalButtons Init CbkAcc PCDELF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSDelLTRRVar: {
  DialogBox "Response Variable" HelpKey "Delete one" ActTxt "Del+LTR+RVa" CbkUpd PCDELF
      TopLabel "Delete L-T-R for Response Variable" {
    MListBox "Response Variable" Ident "Name" HelpKey "Response variable" ActTxt "+Nam" CbkFil PCDELF AppDef
        Prompt "Select Response Variable L-T-R to be deleted" PosLab (1,1)
    FinalButtons Init CbkAcc PCDELF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSDelLTRSlam: {
  DialogBox "Slamming" ActTxt "Del+LTR+Sla" CbkUpd PCDELF TopLabel "Delete L-T-R Slamming" {
    MListBox "Slamming" Ident "Name" ActTxt "+Nam" CbkFil PCDELF AppDef Prompt "Select Slamming L-T-R to be deleted"
        PosLab (1,1)
    FinalButtons Init CbkAcc PCDELF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSDelRCS: {
  DialogBox "Response Co Spectrum" HelpKey "Delete last results" ActTxt "Del+RCS" CbkUpd PCDELF
      TopLabel "Delete Response Co Spectrum" {
    MListBox "Response Co Spectrum" Ident "Numb" HelpKey "Co spectrum number" ActTxt "+Num" CbkFil PCDELF Type "Integer"
        AppDef Prompt "Select Response Co Spectrum to be deleted" PosLab (1,1)
    FinalButtons Init CbkAcc PCDELF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSDelRSpc: {
  DialogBox "Response Spectrum" HelpKey "Delete last results" ActTxt "Del+RSp" CbkUpd PCDELF
      TopLabel "Delete Response Spectrum" {
    MListBox "Response Spectrum" Ident "Numb" HelpKey "Response spectrum number" ActTxt "+Num" CbkFil PCDELF
        Type "Integer" AppDef Prompt "Select Response Spectrum to be deleted" PosLab (1,1)
    FinalButtons Init CbkAcc PCDELF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSDelRVar: {
  DialogBox "Response Variable" HelpKey "Delete response variable" ActTxt "Del+RVa" CbkUpd PCDELF
      TopLabel "Delete Response Variable" {
    MListBox "Response Variable" Ident "Name" HelpKey "Response variable" ActTxt "+Nam" CbkFil PCDELF AppDef
        Prompt "Select Response Variable to be deleted" PosLab (1,1)
    FinalButtons Init CbkAcc PCDELF UpdateList "FroudeList" Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSDelSTR: {
  DialogBox "Short Term Response" HelpKey "Delete one" ActTxt "Del+STR" CbkUpd PCDELF
      TopLabel "Delete Short Term Response" {
    MListBox "Short Term Response" Ident "Numb" HelpKey "Short term response number" ActTxt "+Num" CbkFil PCDELF
        Type "Integer" AppDef Prompt "Select ShortTerm Response to be deleted" PosLab (1,1)
    FinalButtons Init CbkAcc PCDELF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSDelSPP: {
  DialogBox "Specific Point" AllData HelpKey "Delete one" ActTxt "Del+SPP" CbkUpd PCDELF
      TopLabel "Delete Specific Point" {
    MListBox "Specific Point" Ident "Name" HelpKey "Specific point" ActTxt "+Nam" CbkFil PCDELF AppDef
        Prompt "Select Specific Point to be deleted" PosLab (1,1)
    FinalButtons Init CbkAcc PCDELF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSDelSPD: {
  DialogBox "Speed-reduction Data" AllData HelpKey "Delete speed-reduction data" ActTxt "Del+SPD" CbkUpd PCDELF
      TopLabel "Delete Speed-reduction Data" {
    MListBox "Speed-reduction curve" Ident "Name" HelpKey "Speed-reduction curve" ActTxt "+Nam" CbkFil PCDELF AppDef
        Prompt "Select Speed-reduction curve to be deleted" PosLab (1,1)
    FinalButtons Init CbkAcc PCDELF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSDelWSpc: {
  DialogBox "Wave Spectrum" AllData HelpKey "Delete one" ActTxt "Del+WSP" CbkUpd PCDELF
      TopLabel "Delete Wave Spectrum" {
    MListBox "Wave Spectrum" Ident "Name" HelpKey "Wave spectrum" List "WaveSpec" AppDef
        Prompt "Select Wave Spectrum to be deleted" PosLab (1,1)
    FinalButtons CbkAcc PCDELF UpdateList "WaveSpec" Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSDelWork: {
  DialogBox "Workability Analysis" HelpKey "Delete one" ActTxt "Del+Wor" CbkUpd PCDELF
      TopLabel "Delete Workability Analysis" {
    MListBox "Name of Workability Analysis" Ident "Name" HelpKey "Workability analysis" ActTxt "+Nam" CbkFil PCDELF
        AppDef Prompt "Select name of Workability Analysis to be deleted" PosLab (1,1)
    FinalButtons Init CbkAcc PCDELF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}
)menu";
}
