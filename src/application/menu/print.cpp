// print.cpp
//
// The application's dialogs of the menus Print, File, Run and Select.

#include "application/menu/menu.h"

// Returns its dialogs as one literal without filling fields, so a $name$ mark written here would
// stay in the text. The print dialogs name PCPRIF for every callback, so lists within a dialog
// need different action texts and idents: RSPriSTS has "+RfR", "+RfP", "+RfD" and "+RfDP" for four
// response spectrum lists. Its alternatives share the place (3,9.4), whereas the fields of an
// alternative marked Transparent share theirs with no other. Moving an item affects those below:
// in RSPri2ST, lists at 3.6 take 5.1 rows, the one-column matrix at 8.7 takes 8.3, and the buttons
// follow at 17.3.
std::string menutext::PrintDialogs() {
  return R"menu(
RSPriLTR: {
  DialogBox "Long Term Response" HelpKey "Print long term response" ActTxt "Pri+LTR" CbkUpd PCPRIF
      TopLabel "Print Long Term Response" {
    RadioBox "Type of Long term Response" Ident "LTRTyp" HelpKey "Printed long term response" LastAsDef PosLab (1,1) {
      RadioButton "Response Variable" {
        MListBox "Response Variable Name" Ident "ResNam" HelpKey "Response variable" ActTxt "+RNm" CbkFil PCPRIF
            Type "Name" AppDef PosLab (30,1)
      }
      RadioButton "Slamming" IfState "NotUsed" {
        ListBox "Point Name" Ident "PoiNam" LastAsDef ActTxt "+PNm" CbkFil PCPRIF Type "Name" PosLab (30,1)
      }
    }
    FinalButtons CbkAcc PCPRIF Action ("OK","Apply","Cancel") PosLab (1,6.5)
  }
}

RSPriLTF: {
  DialogBox "Long Term Fatigue" HelpKey "Print long term fatigue" ActTxt "Pri+LTF" CbkUpd PCPRIF
      TopLabel "Print Long Term Fatigue" {
    Label "(Based on Rayleigh for each sea state)" PosLab (16,1.95)
    Label "(Based on Longterm Weibull)" PosLab (16,2.9)
    RadioBox "Type of Long term Fatigue" Ident "LTFTyp" HelpKey "Kind of long term fatigue" AppDef PosLab (1,1) {
      RadioButton "Rayleigh" HelpKey "Fatigue by sea states" Transparent {
        MListBox "Response Variable Name" Ident "ResNam" HelpKey "Response variable" ActTxt "+RNm" CbkFil PCPRIF
            Type "Name" AppDef PosLab (3,4.2)
        Matrix ("Duration","Duration") Ident "DuratR" HelpKey "Fatigue duration" Type "Real" Bounds <0:* AppDef
            PosLab (27,4.2)
        RadioBox "Format" Ident "Format" HelpKey "Format of fatigue" Prompt "Give format of print" Default "Summary"
            PosLab (3,12.5) {
          RadioButton "Summary" RadioButton "Full"
        }
      }
      RadioButton "Weibull" HelpKey "Fatigue by Weibull" {
        MListBox "Response Variable Name" Ident "LrsNam" HelpKey "Response variable" ActTxt "+LNm" CbkFil PCPRIF
            Type "Name" AppDef PosLab (3,16)
        ListBox "SN curve" Ident "SncD" HelpKey "SN curve" List "SNCurve" LastAsDef PosLab (27,16)
        Matrix ("Duration","Duration") Ident "Durat" HelpKey "Fatigue duration" Type "Real" Bounds <0:* AppDef
            PosLab (49,16)
      }
    }
    FinalButtons CbkAcc PCPRIF Action ("OK","Apply","Cancel") PosLab (1,24.7)
  }
}

RSPriMatAdM: {
  DialogBox "Added Mass" HelpKey "Print matrix" ActTxt "Pri+Mat+AdM" CbkUpd PCPRIF TopLabel "Print Matrix Added Mass" {
    ListBox "Body" Ident "Body" HelpKey "Body" Validate Init ActTxt "+Bdy" CbkFil PCPRIF AppDef PosLab (1,1)
    RadioBox "Presentation Mode" Ident "PreMod" HelpKey "Presentation mode" AppDef PosLab (1,6.1) {
      RadioButton "Full Matrix" {
        ListBox "Frequency" Ident "Freq" HelpKey "Matrix frequency" Type "Real" ActTxt "+Fre" CbkFil PCPRIF AppDef
            PosLab (23,6.1)
      }
      RadioButton "Single Element" {
        ListBox "Element (ij)" Ident "Elem" HelpKey "Matrix element" Type "Integer" ActTxt "+Ele" CbkFil PCPRIF AppDef
            PosLab (23,6.1)
      }
    }
    FinalButtons CbkAcc PCPRIF Action ("OK","Apply","Cancel") PosLab (1,11.6)
  }
}

RSPriMatPotD: {
  DialogBox "Potential Damping" HelpKey "Print matrix" ActTxt "Pri+Mat+Pot" CbkUpd PCPRIF
      TopLabel "Print Matrix Potential Damping" {
    ListBox "Body" Ident "Body" HelpKey "Body" Validate Init ActTxt "+Bdy" CbkFil PCPRIF AppDef PosLab (1,1)
    RadioBox "Presentation Mode" Ident "PreMod" HelpKey "Presentation mode" AppDef PosLab (1,6.1) {
      RadioButton "Full Matrix" {
        ListBox "Frequency" Ident "Freq" HelpKey "Matrix frequency" Type "Real" ActTxt "+Fre" CbkFil PCPRIF AppDef
            PosLab (23,6.1)
      }
      RadioButton "Single Element" {
        ListBox "Element (ij)" Ident "Elem" HelpKey "Matrix element" Type "Integer" ActTxt "+Ele" CbkFil PCPRIF AppDef
            PosLab (23,6.1)
      }
    }
    FinalButtons CbkAcc PCPRIF Action ("OK","Apply","Cancel") PosLab (1,11.6)
  }
}

RSPriMatTotD: {
  DialogBox "Total Damping" HelpKey "Print matrix" ActTxt "Pri+Mat+Tot" CbkUpd PCPRIF
      TopLabel "Print Matrix Total Damping" {
    ListBox "Body" Ident "Body" HelpKey "Body" Validate Init ActTxt "+Bdy" CbkFil PCPRIF AppDef PosLab (1,1)
    RadioBox "Presentation Mode" Ident "PreMod" HelpKey "Presentation mode" AppDef PosLab (1,6.1) {
      RadioButton "Full Matrix" {
        ListBox "Frequency" Ident "Freq" HelpKey "Matrix frequency" Type "Real" ActTxt "+Fre" CbkFil PCPRIF AppDef
            PosLab (23,6.1)
      }
      RadioButton "Single Element" {
        ListBox "Element (ij)" Ident "Elem" HelpKey "Matrix element" Type "Integer" ActTxt "+Ele" CbkFil PCPRIF AppDef
            PosLab (23,6.1)
      }
    }
    FinalButtons CbkAcc PCPRIF Action ("OK","Apply","Cancel") PosLab (1,11.6)
  }
}

RSPriRCS: {
  DialogBox "Response Co Spectrum" HelpKey "Print response co spectrum" ActTxt "Pri+RCS" CbkUpd PCPRIF
      TopLabel "Print Response Co Spectrum" {
    RadioBox "Cross Spectrum" Ident "Spec" HelpKey "Spectrum print" AppDef PosLab (1,1) {
      RadioButton "Spectrum Statistics" HelpKey "Spectrum Statistics" Transparent {
        MListBox "Reference Number" Ident "RefNum" HelpKey "Co spectrum number" ActTxt "+MNm" CbkFil PCPRIF
            Type "Integer" AppDef PosLab (28,1)
      }
      RadioButton "Dump Spectrum" HelpKey "Dump Spectrum" {
        ListBox "Reference Number" Ident "SinNum" HelpKey "Co spectrum number" ActTxt "+SNm" CbkFil PCPRIF
            Type "Integer" PosLab (51,1)
      }
    }
    FinalButtons CbkAcc PCPRIF Action ("OK","Apply","Cancel") PosLab (1,6.5)
  }
}

RSPriRSpc: {
  DialogBox "Response Spectrum" HelpKey "Print response spectrum" ActTxt "Pri+RSp" CbkUpd PCPRIF
      TopLabel "Print Response Spectrum" {
    RadioBox "Auto Spectrum" Ident "Spec" HelpKey "Spectrum print" AppDef Prompt "Print Response Spectrum"
        PosLab (1,1) {
      RadioButton "Spectrum Statistics" HelpKey "Spectrum Statistics" Transparent {
        MListBox "Reference Number" Ident "RefNum" HelpKey "Response spectrum number" ActTxt "+MNm" CbkFil PCPRIF
            Type "Integer" AppDef PosLab (28,1)
      }
      RadioButton "Dump Spectrum" HelpKey "Dump Spectrum" {
        ListBox "Reference Number" Ident "SinNum" HelpKey "Response spectrum number" ActTxt "+SNm" CbkFil PCPRIF
            Type "Integer" PosLab (51,1)
      }
    }
    FinalButtons CbkAcc PCPRIF Action ("OK","Apply","Cancel") PosLab (1,6.5)
  }
}

RSPriRVar: {
  DialogBox "Response Variable" HelpKey "Print response variable" ActTxt "Pri+RVa" CbkUpd PCPRIF
      TopLabel "Print Response Variable" {
    RadioBox "Order" Ident "Order" HelpKey "Order of response" PosLab (1,1) {
      RadioButton "First Order" HelpKey "First order" Transparent {
        MListBox "Variable Name" Ident "Name" HelpKey "Response variable" ActTxt "+Nam" CbkFil PCPRIF Type "Name" AppDef
            PosLab (21,1)
        MListBox "Wave Direction" Ident "WavDir" HelpKey "Wave direction" List "WaveDirec" AppDef PosLab (43,1)
      }
      RadioButton "Second Order" Ident "Second" HelpKey "Second order" Validate {
        MListBox "Variable Name" Ident "Nam2" HelpKey "Second order variable" ActTxt "+Na2" CbkFil PCPRIF Type "Name"
            AppDef PosLab (21,6.3)
        MListBox "First Direction" Ident "WavDi1" HelpKey "First direction" ActTxt "+Di1" CbkFil PCPRIF Type "Real"
            AppDef PosLab (43,6.3)
        MListBox "Second Direction" Ident "WavDi2" HelpKey "Second direction" ActTxt "+Di2" CbkFil PCPRIF Type "Real"
            AppDef PosLab (65,6.3)
      }
    }
    FinalButtons CbkAcc PCPRIF Action ("OK","Apply","Cancel") PosLab (1,11.8)
  }
}

RSPri2ST: {
  DialogBox "Second Order Statistics" HelpKey "Print second order statistics" ActTxt "Pri+2ST" CbkUpd PCPRIF
      TopLabel "Print Second Order Statistics" {
    OptionMenu "Frequency" Ident "Freq" HelpKey "Second order frequencies" Default "All" LastAsDef PosLab (1,1)
        PosInp (12,1) {
      OptionButton "Difference" OptionButton "Sum" OptionButton "All"
    }
    OptionMenu "Order" Ident "Order" HelpKey "First order included" LastAsDef Default "First Order Included"
        PosLab (1,2.3) PosInp (12,2.3) {
      OptionButton "Second Order Only" OptionButton "First Order Included"
    }
    ListBox "Force" Ident "Forc" HelpKey "Force or motion" ActTxt "+For" CbkFil PCPRIF LastAsDef PosLab (1,3.6)
    ListBox "Wave Spectrum" Ident "WavSpc" HelpKey "Wave spectrum" List "WaveSpec" LastAsDef PosLab (23,3.6)
    ListBox "Wave Spreading" Ident "WavSpr" HelpKey "Wave spreading function" List "WaveSprN" LastAsDef PosLab (45,3.6)
    ListBox "Main Direction" Ident "Dir" HelpKey "Main direction" ActTxt "+Dir" CbkFil PCPRIF Type "Real" LastAsDef
        PosLab (67,3.6)
    Matrix ("Probability of Exceedance","Probability") Ident "Prob" HelpKey "Exceedance in six hours" Type "Real"
        Bounds <0:1> AppDef PosLab (1,8.7)
    FinalButtons CbkAcc PCPRIF Action ("OK","Apply","Cancel") PosLab (1,17.3)
  }
}

RSPriSTR: {
  DialogBox "Short Term Response" HelpKey "Print short term response" ActTxt "Pri+STR" CbkUpd PCPRIF
      TopLabel "Print Short Term Response" {
    MListBox "Reference Number" Ident "RefNum" HelpKey "Short term response number" ActTxt "+Num" CbkFil PCPRIF
        Type "Integer" AppDef PosLab (1,1)
    FinalButtons CbkAcc PCPRIF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSPriSTF: {
  DialogBox "Short Term Fatigue" HelpKey "Print short term fatigue" ActTxt "Pri+STF" CbkUpd PCPRIF
      TopLabel "Print Short Term Fatigue" {
    Matrix ("Duration","Duration") Ident "Durat" HelpKey "Fatigue duration" Type "Real" Bounds <0:* AppDef PosLab (1,1)
    MListBox "Response Spectrum" Ident "RefD" HelpKey "Response spectrum number" ActTxt "+RfD" CbkFil PCPRIF
        Type "Integer" AppDef PosLab (37,1)
    ListBox "SN curve" Ident "SncD" HelpKey "SN curve" List "SNCurve" LastAsDef PosLab (59,1)
    FinalButtons CbkAcc PCPRIF Action ("OK","Apply","Cancel") PosLab (1,9.6)
  }
}

RSPriSTS: {
  DialogBox "Short Term Statistics" HelpKey "Print short term statistics" ActTxt "Pri+STS" CbkUpd PCPRIF
      TopLabel "Print Short Term Statistics" {
    RadioBox "Distribution" Ident "Dist" HelpKey "Distribution" AppDef PosLab (1,1) { RadioButton "Rayleigh"
        HelpKey "Rayleigh" RadioButton "Rice" HelpKey "Rice" }
    RadioBox "Input type" Ident "Input" HelpKey "Short term question" AppDef PosLab (1,4.3) {
      RadioButton "Response Level" HelpKey "Response Level" {
        Matrix ("Response level","Response level") Ident "Level" HelpKey "Level" Type "Real" Bounds <0:* AppDef
            PosLab (3,9.4)
        MListBox "Response Spectrum" Ident "RefR" HelpKey "Response spectrum number" ActTxt "+RfR" CbkFil PCPRIF
            Type "Integer" AppDef PosLab (44,9.4)
      }
      RadioButton "Probability of Exceedance" HelpKey "Probability of Exceedance" {
        Matrix ("Probability","Probability") Ident "Prob" HelpKey "Exceedance of a maximum" Type "Real" Bounds <0:1>
            AppDef PosLab (3,9.4)
        MListBox "Response Spectrum" Ident "RefP" HelpKey "Response spectrum number" ActTxt "+RfP" CbkFil PCPRIF
            Type "Integer" AppDef PosLab (41,9.4)
      }
      RadioButton "Sea State Duration" HelpKey "Sea State Duration" {
        Matrix ("Duration","Duration") Ident "Durat" HelpKey "Sea state duration in s" Type "Real" Bounds <0:* AppDef
            PosLab (3,9.4)
        MListBox "Response Spectrum" Ident "RefD" HelpKey "Response spectrum number" ActTxt "+RfD" CbkFil PCPRIF
            Type "Integer" AppDef PosLab (39,9.4)
      }
      RadioButton "Sea State Duration and Probability of Exceedance"
          HelpKey "Sea State Duration and Probability of Exceedance" {
        Matrix ("Duration-Probability of exceedance","Duration","Probability of exceedance") Ident ("Dur","Probab")
            HelpKey ("Sea state duration in s","Exceedance in a duration") Type ("Real","Real") Bounds (<0:*,<0:*)
            AppDef PosLab (3,9.4)
        MListBox "Response Spectrum" Ident "RefDP" HelpKey "Response spectrum number" ActTxt "+RfDP" CbkFil PCPRIF
            Type "Integer" AppDef PosLab (55,9.4)
      }
    }
    FinalButtons CbkAcc PCPRIF Action ("OK","Apply","Cancel") PosLab (1,19.1)
  }
}

RSPriSPP: {
  DialogBox "Specific Point" AllData HelpKey "Print specific point" ActTxt "Pri+SPP" CbkUpd PCPRIF
      TopLabel "Print Specific Point" {
    MListBox "Point Name" Ident "Name" HelpKey "Specific point" ActTxt "+Nam" CbkFil PCPRIF Type "Name" AppDef
        PosLab (1,1)
    FinalButtons CbkAcc PCPRIF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSPriSPC: {
  DialogBox "Speed Reduction" AllData HelpKey "Print speed reduction" ActTxt "Pri+SPC" CbkUpd PCPRIF
      TopLabel "Print Speed Reduction" {
    MListBox "Speed curve name" Ident "Name" HelpKey "Speed-reduction curve" ActTxt "+Nam" CbkFil PCPRIF Type "Name"
        AppDef PosLab (1,1)
    FinalButtons CbkAcc PCPRIF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSPriWork: {
  DialogBox "Workability Analysis" HelpKey "Print workability analysis" ActTxt "Pri+Wor" CbkUpd PCPRIF
      TopLabel "Print Workability Analysis" {
    MListBox "Name of Workability Analysis" Ident "Name" HelpKey "Workability analysis" ActTxt "+Nam" CbkFil PCPRIF
        AppDef Prompt "Select name of Workability Analysis to be printed" PosLab (1,1)
    FinalButtons Init CbkAcc PCPRIF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

Read: {
  DialogBox "Read" HelpKey "Read results" ActTxt "Fil+Rea" CbkUpd PCREAD TopLabel "Read Hydrodynamic Response File" {
    RadioBox "Format" Ident "Format" HelpKey "Results format" Prompt "Give File Format" Default "TOQ Direct Access"
        PosLab (1,1) {
      RadioButton "TOB Formatted" HelpKey "TOB Formatted"
      RadioButton "TOQ Direct Access" HelpKey "TOQ Direct Access"
      RadioButton "TOJ Unformatted" HelpKey "TOJ Unformatted"
      RadioButton "WAMIT Results" HelpKey "WAMIT Results"
    }
    Filename "File Prefix" Ident "Prefix" HelpKey "Results prefix" AppDef Length 4095 Prompt "Give File Prefix"
        PosLab (1,6.2) PosInp (14,6.2) Width 40
    Filename "File Name"   Ident "Name" HelpKey "Results name" AppDef Length 4095 Prompt "Give File Name" PosLab (1,7.5)
        PosInp (14,7.5) Width 40
    FinalButtons CbkAcc PCREAD UpdateList ("FroudeList","WaveDirec","WaveStat","WaveScat") Action ("OK","Cancel")
        PosLab (1,9.1)
  }
}

RSRunEqu: {
  DialogBox "Equation Solver" HelpKey "Run equation solver" ActTxt "Run+Equ" CbkUpd PCRUNF
      TopLabel "Run Equation Solver" {
    MListBox "Wave Direction" Ident "WavDir" HelpKey "Wave direction" List "WaveDirec" AppDef PosLab (1,1)
    RadioBox "Frequency" Ident "AltFrq" HelpKey "Solved frequencies" AppDef Prompt "Specify frequencies to be solved"
        PosLab (1,6.1) {
      RadioButton "Specified Frequency" HelpKey "Specified Frequency" Transparent {
        Matrix ("Input","Angular Frequency") Ident "Freq" HelpKey "Solver frequency" Type "Real" Bounds <0:* AppDef
            PosLab (29,6.1)
      }
      RadioButton "Original Frequencies" HelpKey "Original Frequencies"
    }
    FinalButtons CbkAcc PCRUNF Action ("OK","Apply","Cancel") PosLab (1,14.8)
  }
}

RSSelDat: {
  DialogBox "Data Set" HelpKey "Select data set" ActTxt "Sel+Dat" CbkUpd PCSELF TopLabel "Select Data Set" {
    ListBox "Data Set or Body Name" Ident "Name" HelpKey "Data set" ActTxt "+Nam" CbkFil PCSELF Type "Name" PosLab (1,1)
    FinalButtons CbkAcc PCSELF UpdateList "FroudeList" Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}
)menu";
}
