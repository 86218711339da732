// sea.cpp
//
// The dialogs that describe the sea: wave spectra, wave statistics, spreading functions, and what each wave
// direction has.

#include "application/menu/menu.h"

namespace {

// Holds the sea dialogs as a template whose "$display tools$" marks SeaDialogs fills. Create and
// change dialogs both name EFCCRE and use the same idents, such as "ProHs", so an ident must
// change in both and in the routine. When creating, the user chooses probability or occurrence;
// when changing, the states "InpProb" and "InpOccu" select between two matrices at one place. A
// matrix lists its title, then its columns, with one ident, type and bound per column in the same
// order. Alternatives differ in height, so many have their own buttons: three columns at 6.4 take
// 10.3 rows, to 16.7, with buttons at 17.2.
constexpr std::string_view sea_dialogs = R"menu(
EFDisWSpc: {
  DialogBox "Wave Spectrum" AllData HelpKey "Display wave spectrum" ActTxt "Dis+WSP" CbkUpd EFCDIS
      TopLabel "Display Wave Spectrum" {
    $display tools$
    MListBox "Spectrum Name" Ident "MName" HelpKey "Wave spectrum" List "WaveSpec" AppDef
        Prompt "Select Wave Spectrum for display" PosLab (1,3.4)
    FinalButtons CbkAcc EFCDIS Action ("OK","Apply","Cancel") PosLab (1,8.8)
  }
}

EFPriWSpc: {
  DialogBox "Wave Spectrum" AllData HelpKey "Print wave spectrum" ActTxt "Pri+WSP" CbkUpd EFCPRI
      TopLabel "Print Wave Spectrum" {
    PushButton "Print" Bitmap "StPri" Tip "Print Options" PosLab (1,0.5) { RefJump DialogBox SetPrint }
    RadioBox "Spectrum" Ident "Spec" HelpKey "Spectrum print" AppDef PosLab (1,2.2) {
      RadioButton "Spectrum Statistics" HelpKey "Spectrum Statistics" Transparent {
        MListBox "Name" Ident "MName" HelpKey "Wave spectrum" List "WaveSpec" AppDef PosLab (28,2.2)
      }
      RadioButton "Dump Spectrum" HelpKey "Dump Spectrum" {
        ListBox "Name" Ident "SName" HelpKey "Wave spectrum" List "WaveSpec" AppDef PosLab (51,2.2)
      }
    }
    FinalButtons CbkAcc EFCPRI Action ("OK","Apply","Cancel") PosLab (1,7.7)
  }
}

EFCreWavSta: {
  DialogBox "Wave Statistics" AllData HelpKey "Create wave statistics" ActTxt "Cre+WSt" CbkUpd EFCCRE
      TopLabel "Create Wave Statistics" {
    Name "Name"        Ident "Name" HelpKey "Name" UpperCase Length 8 NotFromList "WaveStat"
        Prompt "Give Name of the Wave Statistics" PosLab (1,1) PosInp (14,1)
    Text "Description" Ident "Descr" HelpKey "Description" Length 72 Prompt "Give Description of the Wave Statistics"
        PosLab (1,2.3) PosInp (14,2.3) Width 40
    OptionMenu "Type" Ident "Type" HelpKey "Type of wave statistics" AppDef
        Prompt "Select Type of Wave Statistics Model" PosLab (1,3.6) PosInp (14,3.6) {
      OptionButton "Scatter Diagram" HelpKey "Scatter Diagram" ActTxt "+Sca" {
        OptionMenu "Input Specifiation" Ident "Input" HelpKey "Scatter diagram input" AppDef PosLab (3,5)
            PosInp (23,5) {
          OptionButton "Probability" {
            Matrix ("Diagram","Hs","Tz","Probability") Ident ("ProHs","ProTz","Prob")
                HelpKey ("Cell Hs","Cell Tz","Cell probability") AppDef Type ("Real","Real","Real")
                Bounds (<0:*,<0:*,[0:1]) PosLab (5,6.4)
          }
          OptionButton "Occurence" {
            Matrix ("Diagram","Hs","Tz","Occurence") Ident ("OccHs","OccTz","Occur")
                HelpKey ("Cell Hs","Cell Tz","Cell occurrence") AppDef Type ("Real","Real","Integer")
                Bounds (<0:*,<0:*,*:*) PosLab (5,6.4)
          }
        }
        FinalButtons CbkAcc EFCCRE UpdateList ("WaveStat","WaveScat") Action ("OK","Apply","Cancel") PosLab (3,17.2)
      }
      OptionButton "ISSC Scatter Diagram" HelpKey "ISSC Scatter Diagram" ActTxt "+ISS" {
        OptionMenu "Input Specifiation" Ident "IInput" HelpKey "Scatter diagram input" AppDef PosLab (3,5)
            PosInp (23,5) {
          OptionButton "Probability" {
            Matrix ("Diagram","Hs","T1 (mean)","Probability") Ident ("IProHs","IProT1","IProb")
                HelpKey ("Cell Hs","T1 (mean)","Cell probability") AppDef Type ("Real","Real","Real")
                Bounds (<0:*,<0:*,[0:1]) PosLab (5,6.4)
          }
          OptionButton "Occurence" {
            Matrix ("Diagram","Hs","T1 (mean)","Occurence") Ident ("IOccHs","IOccT1","IOccur")
                HelpKey ("Cell Hs","T1 (mean)","Cell occurrence") AppDef Type ("Real","Real","Integer")
                Bounds (<0:*,<0:*,*:*) PosLab (5,6.4)
          }
        }
        FinalButtons CbkAcc EFCCRE UpdateList ("WaveStat","WaveScat") Action ("OK","Apply","Cancel") PosLab (3,17.2)
      }
      OptionButton "Hs-Tp Scatter" HelpKey "Hs-Tp Scatter" ActTxt "+TpSca" {
        OptionMenu "Input Specifiation" Ident "InpTp" HelpKey "Scatter diagram input" AppDef PosLab (3,5)
            PosInp (23,5) {
          OptionButton "Probability" {
            Matrix ("Diagram","Hs","Tp (peak period)","Probability") Ident ("TpProHs","TpProTp","TpProb")
                HelpKey ("Cell Hs","Tp","Cell probability") AppDef Type ("Real","Real","Real") Bounds (<0:*,<0:*,[0:1])
                PosLab (5,6.4)
          }
          OptionButton "Occurence" {
            Matrix ("Diagram","Hs","Tp (peak period)","Occurence") Ident ("TpOccHs","TpOccTp","TpOccur")
                HelpKey ("Cell Hs","Tp","Cell occurrence") AppDef Type ("Real","Real","Integer") Bounds (<0:*,<0:*,*:*)
                PosLab (5,6.4)
          }
        }
        FinalButtons CbkAcc EFCCRE UpdateList ("WaveStat","WaveScat") Action ("OK","Apply","Cancel") PosLab (3,17.2)
      }
      OptionButton "All Param Scatter" HelpKey "All Param Scatter" ActTxt "+APS" {
        OptionMenu "Spectrum Type" Ident "SpcTyp" HelpKey "All parameter spectrum" AppDef PosLab (3,5) PosInp (18,5) {
          OptionButton "Ochi Hubble" HelpKey "Ochi Hubble" {
            OptionMenu "Input Specifiation" Ident "InpSpc" HelpKey "Scatter diagram input" AppDef PosLab (5,6.4)
                PosInp (25,6.4) {
              OptionButton "Probability" {
                Matrix ("Diagram","Hs swell","Tp swell","Shape swell","Hs wind","Tp wind","Shape wind","Probability")
                    Ident ("PHss","PTps","PShs","PHsw","PTpw","PShw","AProb")
                    HelpKey ("Hs swell","Tp swell","Shape swell","Hs wind","Tp wind","Shape wind","Cell probability")
                    AppDef Type ("Real","Real","Real","Real","Real","Real","Real")
                    Bounds (<0:*,<0:*,<0:*,<0:*,<0:*,<0:*,[0:1]) PosLab (7,7.8)
              }
              OptionButton "Occurence" {
                Matrix ("Diagram","Hs swell","Tp swell","Shape swell","Hs wind","Tp wind","Shape wind","Occurence")
                    Ident ("OHss","OTps","OShs","OHsw","OTpw","OShw","AOcc")
                    HelpKey ("Hs swell","Tp swell","Shape swell","Hs wind","Tp wind","Shape wind","Cell occurrence")
                    AppDef Type ("Real","Real","Real","Real","Real","Real","Integer")
                    Bounds (<0:*,<0:*,<0:*,<0:*,<0:*,<0:*,*:*) PosLab (7,7.8)
              }
            }
          }
        }
        FinalButtons CbkAcc EFCCRE UpdateList ("WaveStat","WaveScat") Action ("OK","Apply","Cancel") PosLab (3,22.8)
      }
      OptionButton "Nordenstrom" HelpKey "Nordenstrom" ActTxt "+Nor" {
        Matrix ("Weather Data","Wave Period Tv","Probability Tv","H0","HC-H0","Gamma")
            Ident ("Tv","ProTv","H0","HcH0","Gamma")
            HelpKey ("Observed period","Observed share","Observed H0","Observed HC-H0","Observed gamma") AppDef
            Type ("Real","Real","Real","Real","Real") Bounds (<0:*,[0:1],*:*,*:*,*:*) PosLab (3,5)
        Integer "Number of Tz" Ident "NTz" HelpKey "Number of Tz" AppDef Bounds [1:* Length 3 PosLab (3,17.3)
            PosInp (20,17.3)
        OptionMenu "TZ Distribution" Ident "TzDis" HelpKey "TZ Distribution" AppDef PosLab (3,18.6) PosInp (20,18.6) {
          OptionButton "Normal" OptionButton "Log Normal"
        }
        FinalButtons CbkAcc EFCCRE UpdateList ("WaveStat","WaveScat") Action ("OK","Apply","Cancel") PosLab (3,25.4)
        Integer "Number of SD" Ident "NSD" HelpKey "Number of SD" AppDef Bounds [1:* Length 3 PosLab (3,19.9)
            PosInp (20,19.9)
        Real "AT parameter"    Ident "AT" HelpKey "AT parameter" AppDef PosLab (3,21.2) PosInp (20,21.2)
        Real "BT parameter"    Ident "BT" HelpKey "BT parameter" AppDef PosLab (3,22.5) PosInp (20,22.5)
        Real "Tz Coefficient"  Ident "Cond" HelpKey "Tz Coefficient" AppDef Prompt "Conditional Coeffient of Tz"
            PosLab (3,23.8) PosInp (20,23.8)
        Integer "Number of Hs" Ident "NHs" HelpKey "Number of Hs" AppDef Bounds [1:* Length 3 PosLab (44,17.3)
            PosInp (58,17.3)
        Real "Maximum Hs"      Ident "MaxHs" HelpKey "Maximum Hs" AppDef PosLab (44,18.6) PosInp (58,18.6)
        Real "AH parameter"    Ident "AH" HelpKey "AH parameter" AppDef PosLab (44,19.9) PosInp (58,19.9)
        Real "BH parameter"    Ident "BH" HelpKey "BH parameter" AppDef PosLab (44,21.2) PosInp (58,21.2)
        Real "Steepness"       Ident "Steep" HelpKey "Steepness" AppDef PosLab (44,22.5) PosInp (58,22.5)
      }
    }
  }
}

EFChaWavSta: {
  DialogBox "Wave Statistics" AllData HelpKey "Change wave statistics" ActTxt "Cha+WSt" CbkUpd EFCCRE
      TopLabel "Change Wave Statistics" UpdateList "WaveStat" {
    ListBox "Name" Ident "Name" HelpKey "Own wave statistics" ActTxt "+Nam" Init List "WaveStat"
        Prompt "Name of the Wave Statistics" PosLab (1,1)
    Text "Description" Ident "Descr" HelpKey "Description" Length 72 AppDef Prompt "Description of the Wave Statistics"
        PosLab (1,6.1) PosInp (14,6.1) Width 40
    OptionMenu "Type" Ident "Type" HelpKey "Type of wave statistics" AppDef
        Prompt "Select Type of Wave Statistics Model" PosLab (1,7.4) PosInp (14,7.4) {
      OptionButton "Scatter Diagram" IfAppState "ScatDia" HelpKey "Scatter Diagram" {
        Matrix ("Diagram","Hs","Tz","Probability") Ident ("ProHs","ProTz","Prob")
            HelpKey ("Cell Hs","Cell Tz","Cell probability") AppDef IfAppState "InpProb" Type ("Real","Real","Real")
            Bounds (<0:*,<0:*,[0:1]) PosLab (3,8.8)
        Matrix ("Diagram","Hs","Tz","Occurence") Ident ("OccHs","OccTz","Occur")
            HelpKey ("Cell Hs","Cell Tz","Cell occurrence") AppDef IfAppState "InpOccu" Type ("Real","Real","Integer")
            Bounds (<0:*,<0:*,*:*) PosLab (3,8.8)
        FinalButtons CbkAcc EFCCRE Action ("OK","Apply","Cancel") PosLab (3,19.4)
      }
      OptionButton "ISSC Scatter Diagram" IfAppState "IsscScat" HelpKey "ISSC Scatter Diagram" {
        Matrix ("Diagram","Hs","T1 (mean)","Probability") Ident ("IProHs","IProT1","IProb")
            HelpKey ("Cell Hs","T1 (mean)","Cell probability") AppDef IfAppState "InpProb" Type ("Real","Real","Real")
            Bounds (<0:*,<0:*,[0:1]) PosLab (3,8.8)
        Matrix ("Diagram","Hs","T1 (mean)","Occurence") Ident ("IOccHs","IOccT1","IOccur")
            HelpKey ("Cell Hs","T1 (mean)","Cell occurrence") AppDef IfAppState "InpOccu" Type ("Real","Real","Integer")
            Bounds (<0:*,<0:*,*:*) PosLab (3,8.8)
        FinalButtons CbkAcc EFCCRE Action ("OK","Apply","Cancel") PosLab (3,19.4)
      }
      OptionButton "All Param Scatter" IfAppState "AllParScat" HelpKey "All Param Scatter" {
        OptionMenu "Spectrum" Ident "SpcTyp" HelpKey "All parameter spectrum" AppDef PosLab (3,8.8) PosInp (13,8.8) {
          OptionButton "Ochi Hubble" HelpKey "Ochi Hubble" {
            Matrix ("Diagram","Hs swell","Tp swell","Shape swell","Hs wind","Tp wind","Shape wind","Probability")
                Ident ("PHss","PTps","PShs","PHsw","PTpw","PShw","AProb")
                HelpKey ("Hs swell","Tp swell","Shape swell","Hs wind","Tp wind","Shape wind","Cell probability") AppDef
                IfAppState "InpProb" Type ("Real","Real","Real","Real","Real","Real","Real")
                Bounds (<0:*,<0:*,<0:*,<0:*,<0:*,<0:*,[0:1]) PosLab (5,10.2)
            Matrix ("Diagram","Hs swell","Tp swell","Shape swell","Hs wind","Tp wind","Shape wind","Occurence")
                Ident ("OHss","OTps","OShs","OHsw","OTpw","OShw","AOcc")
                HelpKey ("Hs swell","Tp swell","Shape swell","Hs wind","Tp wind","Shape wind","Cell occurrence") AppDef
                IfAppState "InpOccu" Type ("Real","Real","Real","Real","Real","Real","Integer")
                Bounds (<0:*,<0:*,<0:*,<0:*,<0:*,<0:*,*:*) PosLab (5,10.2)
            FinalButtons CbkAcc EFCCRE Action ("OK","Apply","Cancel") PosLab (5,24.8)
          }
        }
      }
      OptionButton "Nordenstrom" IfAppState "NordS" HelpKey "Nordenstrom" {
        Matrix ("Weather Data","Wave Period Tv","Probability Tv","H0","HC-H0","Gamma")
            Ident ("Tv","ProTv","H0","HcH0","Gamma")
            HelpKey ("Observed period","Observed share","Observed H0","Observed HC-H0","Observed gamma") AppDef
            Type ("Real","Real","Real","Real","Real") Bounds (<0:*,[0:1],*:*,*:*,*:*) PosLab (3,8.8)
        Integer "Number of Tz" Ident "NTz" HelpKey "Number of Tz" AppDef Bounds [1:* Length 3 PosLab (3,21.1)
            PosInp (20,21.1)
        OptionMenu "TZ Distribution" Ident "TzDis" HelpKey "TZ Distribution" AppDef PosLab (3,22.4) PosInp (20,22.4) {
          OptionButton "Normal" OptionButton "Log Normal"
        }
        Integer "Number of SD" Ident "NSD" HelpKey "Number of SD" AppDef Bounds [1:* Length 3 PosLab (3,23.7)
            PosInp (20,23.7)
        Real "AT parameter"    Ident "AT" HelpKey "AT parameter" AppDef PosLab (3,25) PosInp (20,25)
        Real "BT parameter"    Ident "BT" HelpKey "BT parameter" AppDef PosLab (3,26.3) PosInp (20,26.3)
        Real "Tz Coefficient"  Ident "Cond" HelpKey "Tz Coefficient" AppDef Prompt "Conditional Coeffient of Tz"
            PosLab (3,27.6) PosInp (20,27.6)
        Integer "Number of Hs" Ident "NHs" HelpKey "Number of Hs" AppDef Bounds [1:* Length 3 PosLab (44,21.1)
            PosInp (58,21.1)
        Real "Maximum Hs"      Ident "MaxHs" HelpKey "Maximum Hs" AppDef PosLab (44,22.4) PosInp (58,22.4)
        Real "AH parameter"    Ident "AH" HelpKey "AH parameter" AppDef PosLab (44,23.7) PosInp (58,23.7)
        Real "BH parameter"    Ident "BH" HelpKey "BH parameter" AppDef PosLab (44,25) PosInp (58,25)
        Real "Steepness"       Ident "Steep" HelpKey "Steepness" AppDef PosLab (44,26.3) PosInp (58,26.3)
        FinalButtons CbkAcc EFCCRE Action ("OK","Apply","Cancel") PosLab (3,29.2)
      }
    }
  }
}

EFDelWavSta: {
  DialogBox "Wave Statistics" AllData HelpKey "Delete one" ActTxt "Del+WaS" CbkUpd EFCDEL
      TopLabel "Delete Wave Statistics" {
    MListBox "Wave Statistics Name" Ident "Name" HelpKey "Wave statistics" List "WaveStat" PosLab (1,1)
    FinalButtons CbkAcc EFCDEL UpdateList ("WaveStat","WaveScat") Action ("OK","Cancel") PosLab (1,6.4)
  }
}

EFDisWSta: {
  DialogBox "Wave Statistics" ActTxt "Dis+WST" CbkUpd EFCDIS TopLabel "Display Wave Statistics" {
    ListBox "Name" Ident "Name" List "WaveStat" AppDef Prompt "Select Wave Statistics for display" PosLab (1,1)
    FinalButtons CbkAcc EFCDIS Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

EFPriWSta: {
  DialogBox "Wave Statistics" AllData HelpKey "Print wave statistics" ActTxt "Pri+WST" CbkUpd EFCPRI
      TopLabel "Print Wave Statistics" {
    PushButton "Print" Bitmap "StPri" Tip "Print Options" PosLab (1,0.5) { RefJump DialogBox SetPrint }
    MListBox "Name" Ident "Name" HelpKey "Wave statistics" List "WaveStat" AppDef PosLab (1,2.2)
    FinalButtons CbkAcc EFCPRI Action ("OK","Apply","Cancel") PosLab (1,7.6)
  }
}

EFAssWavDiP: {
  DialogBox "Wave Direction Probability" AllData HelpKey "Assign direction probability" ActTxt "Ass+WDP"
      TopLabel "Assign Probability" {
    ListBox "Wave Direction" Ident "WavDir" HelpKey "Wave direction" List "WaveDirec" ActTxt "+Dir" CbkUpd EFCASS Init
        PosLab (1,1)
    Real "Probability" Ident "Prob" HelpKey "Direction probability" Bounds [0:1] AppDef
        Prompt "Give Probability for the Wave Direction" PosLab (1,6.1) PosInp (14,6.1)
    FinalButtons CbkAcc EFCASS Action ("OK","Apply","Cancel") PosLab (1,7.7)
  }
}

EFAssWavSpS: {
  DialogBox "Wave Spectrum Shape" AllData HelpKey "Assign spectrum shape" ActTxt "Ass+WSS" CbkUpd EFCASS
      TopLabel "Assign Wave Spectrum Shape" {
    ListBox "Wave Statistics" Ident "StaNam" HelpKey "Wave statistics" List "WaveStat" PosLab (1,1)
    RadioBox "Spectrum Type" Ident "SpcTyp" HelpKey "Assigned spectrum type" Prompt "Select Wave Spectrum Shape" AppDef
        PosLab (1,6.1) {
      RadioButton "Pierson Moskowitz" HelpKey "Pierson Moskowitz"
      RadioButton "Jonswap" HelpKey "Jonswap" {
        Real "Gamma"   Ident "Gamma" HelpKey "Gamma" AppDef PosLab (26,6.1) PosInp (35,6.1)
        Real "Sigma A" Ident "SigmaA" HelpKey "Sigma A" AppDef PosLab (26,7.4) PosInp (35,7.4)
        Real "Sigma B" Ident "SigmaB" HelpKey "Sigma B" AppDef PosLab (26,8.7) PosInp (35,8.7)
      }
      RadioButton "General Gamma" HelpKey "General Gamma" {
        Real "Factor L" Ident "LFac" HelpKey "L parameter" AppDef PosLab (26,6.1) PosInp (36,6.1)
        Real "Factor N" Ident "NFac" HelpKey "N parameter" AppDef PosLab (26,7.4) PosInp (36,7.4)
      }
      RadioButton "ISSC" HelpKey "ISSC"
      RadioButton "Torsethaugen" HelpKey "Torsethaugen"
    }
    RadioBox "Sea States" Ident "SeaSta" HelpKey "Sea states" AppDef Prompt "Assign to All Cells or Parts of the Cells"
        PosLab (1,12.25) {
      RadioButton "All"
      RadioButton "Part" {
        Real "Lower Hs" Ident "LowHs" HelpKey "Hs bound" PosLab (14,12.25) PosInp (24,12.25)
        Real "Upper Hs" Ident "UppHs" HelpKey "Hs bound" PosLab (14,13.55) PosInp (24,13.55)
        Real "Lower Tz" Ident "LowTz" HelpKey "Tz bound" PosLab (14,14.85) PosInp (24,14.85)
        Real "Upper Tz" Ident "UppTz" HelpKey "Tz bound" PosLab (14,16.15) PosInp (24,16.15)
        Label "Tz = Mean period when ISSC spectrum" PosLab (14,17.45)
      }
    }
    FinalButtons CbkAcc EFCASS Action ("OK","Apply","Cancel") PosLab (1,18.95)
  }
}

EFAssWavSpr: {
  DialogBox "Wave Spreading Function" AllData HelpKey "Assign spreading function" ActTxt "Ass+WSF"
      TopLabel "Assign Spreading Function" {
    ListBox "Wave Statistics" Ident "StaNam" HelpKey "Wave statistics" List "WaveStat" ActTxt "+Sta" CbkUpd EFCASS Init
        PosLab (1,1)
    ListBox "Wave Spreading" Ident "SprNam" HelpKey "Wave spreading function" List "WaveSprN" AppDef PosLab (23,1)
    RadioBox "Sea States" Ident "SeaSta" HelpKey "Sea states" Prompt "Assign to All Cells or Parts of the Cells"
        Default "All" PosLab (1,6.1) {
      RadioButton "All"
      RadioButton "Part" {
        Real "Lower Hs" Ident "LowHs" HelpKey "Hs bound" PosLab (14,6.1) PosInp (24,6.1)
        Real "Upper Hs" Ident "UppHs" HelpKey "Hs bound" PosLab (14,7.4) PosInp (24,7.4)
        Real "Lower Tz" Ident "LowTz" HelpKey "Tz bound" PosLab (14,8.7) PosInp (24,8.7)
        Real "Upper Tz" Ident "UppTz" HelpKey "Tz bound" PosLab (14,10) PosInp (24,10)
      }
    }
    FinalButtons CbkAcc EFCASS Action ("OK","Apply","Cancel") PosLab (1,11.7)
  }
}

EFAssWavSta: {
  DialogBox "Wave Statistics" AllData HelpKey "Assign wave statistics" ActTxt "Ass+WSt" TopLabel "Assign Statistics" {
    ListBox "Wave Direction" Ident "WavDir" HelpKey "Wave direction" List "WaveDirec" ActTxt "+Dir" CbkUpd EFCASS Init
        PosLab (1,1)
    ListBox "Wave Statistics" Ident "StaNam" HelpKey "Wave statistics" List "WaveStat" AppDef PosLab (23,1)
    FinalButtons CbkAcc EFCASS Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

EFAssIndWav: {
  DialogBox "Individual Wave" ActTxt "Ass+IWa" CbkUpd EFCASS TopLabel "Assign Individual Wave" {
    ListBox "Wave Direction" Ident "WavDir" List "WaveDirD" ActTxt "+Dir" Init PosLab (1,1)
    RadioBox "Distribution" Ident "Distr" AppDef PosLab (1,6.1) {
      RadioButton "Linear" {
        Real "Total number of waves" Ident "Total" AppDef Bounds <0:* PosLab (18,6.1) PosInp (41,6.1)
      }
      RadioButton "Piecewise" {
        PFListBox "Occurrences <= H(i)" Ident "OccVec" Type "Real" ActTxt "+Occ" CbkFil EFCASS AppDef Validate
            PosLab (18,6.1)
      }
    }
    FinalButtons CbkAcc EFCASS Action ("OK","Apply","Cancel") PosLab (1,12.9)
  }
}

EFCreWavSpr: {
  DialogBox "Wave Spreading Function" AllData HelpKey "Create wave spreading function" ActTxt "Cre+WSF" CbkUpd EFCCRE
      TopLabel "Create Spreading Function" {
    Name "Name"        Ident "Name" HelpKey "Name" UpperCase Length 8 NotFromList "WaveSprN" ActTxt "+Nam" CbkAcc EFCCRE
        Prompt "Give Name of the Wave Spreading Function" PosLab (1,1) PosInp (14,1)
    Text "Description" Ident "Descr" HelpKey "Description" Length 72
        Prompt "Give Description of the Wave Spreading Function" PosLab (1,2.3) PosInp (14,2.3) Width 40
    OptionMenu "Type" Ident "Type" HelpKey "Type of spreading function" AppDef
        Prompt "Select Type of Wave Spreading Function" PosLab (1,3.6) PosInp (14,3.6) {
      OptionButton "Cosine Power" HelpKey "Cosine Power" {
        Integer "Power" Ident "Power" HelpKey "Power of the cosine" AppDef Bounds [1:* PosLab (3,5) PosInp (10,5)
        FinalButtons CbkAcc EFCCRE UpdateList ("WaveSpr","WaveSprN") Action ("OK","Apply","Cancel") PosLab (3,6.6)
      }
      OptionButton "User Defined" HelpKey "User Defined" {
        Matrix ("Function","Direction","Weight") Ident ("Dir","Weight")
            HelpKey ("Relative direction","Direction weight") Type ("Real","Real") AppDef PosLab (3,5)
        FinalButtons CbkAcc EFCCRE UpdateList ("WaveSpr","WaveSprN") Action ("OK","Apply","Cancel") PosLab (3,14.6)
      }
    }
  }
}

EFChaWavSpr: {
  DialogBox "Wave Spreading Function" AllData HelpKey "Change wave spreading function" ActTxt "Cha+WSF" CbkUpd EFCCRE
      TopLabel "Change Spreading Function" {
    ListBox "Name" Ident "Name" HelpKey "Own spreading function" List "WaveSpr" Init ActTxt "+Nam"
        Prompt "Give Name of the Wave Spreading Function" PosLab (1,1)
    Text "Description" Ident "Descr" HelpKey "Description" Length 72
        Prompt "Give Description of the Wave Spreading Function" AppDef PosLab (1,6.1) PosInp (14,6.1) Width 40
    OptionMenu "Type" Ident "Type" HelpKey "Type of spreading function" AppDef
        Prompt "Select Type of Wave Spreading Function" PosLab (1,7.4) PosInp (14,7.4) {
      OptionButton "Cosine Power" HelpKey "Cosine Power" {
        Integer "Power" Ident "Power" HelpKey "Power of the cosine" AppDef Bounds [1:* PosLab (3,8.8) PosInp (10,8.8)
        FinalButtons CbkAcc EFCCRE Action ("OK","Apply","Cancel") PosLab (3,10.4)
      }
      OptionButton "User Defined" HelpKey "User Defined" {
        Matrix ("Function","Direction","Weight") Ident ("Dir","Weight")
            HelpKey ("Relative direction","Direction weight") Type ("Real","Real") AppDef PosLab (3,8.8)
        FinalButtons CbkAcc EFCCRE Action ("OK","Apply","Cancel") PosLab (3,18.4)
      }
    }
  }
}

EFDelWavSpr: {
  DialogBox "Wave Spreading Function" AllData HelpKey "Delete one" ActTxt "Del+Spr" CbkUpd EFCDEL
      TopLabel "Delete Wave Spreading" {
    MListBox "Wave Spreading Function" Ident "Name" HelpKey "Own spreading function" List "WaveSpr" PosLab (1,1)
    FinalButtons CbkAcc EFCDEL UpdateList ("WaveSpr","WaveSprN") Action ("OK","Cancel") PosLab (1,6.4)
  }
}

EFDisWSpr: {
  DialogBox "Wave Spreading Function" AllData HelpKey "Display wave spreading function" ActTxt "Dis+WSF" CbkUpd EFCDIS
      TopLabel "Display Wave Spreading Function" {
    $display tools$
    ListBox "Function Name" Ident "Name" HelpKey "Own spreading function" List "WaveSpr" AppDef ActTxt "+Nam" Init
        Prompt "Select Wave Spreading Function for display" PosLab (1,3.4)
    Real "Space" Ident "Space" HelpKey "Spacing of directions" Bounds <0:90] Validate AppDef PosLab (1,8.5)
        PosInp (8,8.5)
    FinalButtons CbkAcc EFCDIS Action ("OK","Apply","Cancel") PosLab (1,10.1)
  }
}

EFPriWSpr: {
  DialogBox "Wave Spreading Function" AllData HelpKey "Print wave spreading function" ActTxt "Pri+WSF" CbkUpd EFCPRI
      TopLabel "Print Wave Spreading Function" {
    PushButton "Print" Bitmap "StPri" Tip "Print Options" PosLab (1,0.5) { RefJump DialogBox SetPrint }
    ListBox "Function Name" Ident "Name" HelpKey "Own spreading function" List "WaveSpr" ActTxt "+Nam" Init
        PosLab (1,2.2)
    Real "Space" Ident "Space" HelpKey "Spacing of directions" Bounds <0:90] Validate AppDef PosLab (1,7.3)
        PosInp (8,7.3)
    FinalButtons CbkAcc EFCPRI Action ("OK","Apply","Cancel") PosLab (1,8.9)
  }
}

EFDefRFpar: {
  DialogBox "Fatigue Rainflow Counting" ActTxt "+RFC" CbkUpd EFCASS TopLabel "Define Fatigue Rainflow Counting" {
    OptionMenu "Rainflow Counting" Ident "RFOpt" Prompt "Select Rainflow Counting" AppDef PosLab (1,1) PosInp (20,1) {
      OptionButton "Off" {
        FinalButtons CbkAcc EFCASS Action ("OK","Apply","Cancel") PosLab (3,2.7)
      }
      OptionButton "On" {
        Real "Time Step"        Ident "TimStp" AppDef PosLab (3,2.4) PosInp (18,2.4)
        Integer "Step Exponent" Ident "StpNum" AppDef PosLab (3,3.7) PosInp (18,3.7)
        Integer "Seed"          Ident "Seed" AppDef PosLab (3,5) PosInp (18,5)
        FinalButtons CbkAcc EFCASS Action ("OK","Apply","Cancel") PosLab (3,6.6)
      }
    }
  }
}
)menu";

} // namespace

// Puts the shared buttons into EFDisWSpc and EFDisWSpr, the two dialogs with the mark. The field
// name must equal the text between the $ signs, including the space, or the mark stays in the
// dialog. The rows in the template already leave room for the buttons: in EFDisWSpr the list
// starts at 3.4 and takes 5.1 rows, the field "Space" stands at 8.5 and takes 1.3, to 9.8, and the
// final buttons stand at 10.1. A dialog that gets the mark later needs its items moved down in the
// same way. Each call builds a new string, which GlBuiltinMenuText keeps.
std::string menutext::SeaDialogs() { return filled(sea_dialogs, {{"display tools", display_tools}}); }
