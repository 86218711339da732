// change_create.cpp
//
// The application's dialogs of the menus Assign, Change and Create.

#include "application/menu/menu.h"

// Builds the dialog definitions for the Assign, Change and Create menus as one raw string literal
// and returns them by value, so each call yields an independent copy and touches no shared state.
// Everything between the delimiters is data: line breaks, indentation and the newline right after
// the opening parenthesis are part of the result, and a C++ comment placed inside would become
// menu text. The literal ends at the first closing parenthesis followed by menu and a quote, so
// that sequence must not occur in a dialog. Callback names follow no strict menu split: RSChaLTF
// and RSChaLTR use PCCREF, like the Create dialogs, while the other Change dialogs use PCCHAF.
std::string menutext::ChangeCreateDialogs() {
  return R"menu(
RSAssSpcDir: {
  DialogBox "Speed-reduction curve wave-direction" AllData HelpKey "Assign speed-reduction curve" ActTxt "Ass+SPC"
      TopLabel "Assign Direction" {
    ListBox "Wave Direction" Ident "WavDir" HelpKey "Wave direction" List "WaveDirec" ActTxt "+Dir" CbkUpd PCASSC Init
        PosLab (1,1)
    ListBox "Speed-Curve Name" Ident "SpcNam" HelpKey "Speed-reduction curve" AppDef ActTxt "+ScNm" CbkFil PCASSC
        Type "Name" Prompt "Speed-curve name for the Wave Direction" PosLab (23,1)
    FinalButtons CbkAcc PCASSC Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSChaLTF: {
  DialogBox "Long Term Fatigue" HelpKey "Change long term fatigue" ActTxt "Cha+LTF" CbkUpd PCCREF Destroys
      TopLabel "Change Long Term Fatigue" {
    MListBox "Response Variable" Ident "ResNam" HelpKey "Response variable" ActTxt "+RNm" CbkFil PCCREF Type "Name"
        AppDef PosLab (1,1)
    MListBox "Wave Direction" Ident "WavDi1" HelpKey "Wave direction" List "WaveDirec" AppDef PosLab (23,1)
    ListBox "SN curve" Ident "SncD" HelpKey "SN curve" List "SNCurve" LastAsDef PosLab (45,1)
    FinalButtons CbkAcc PCCREF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSChaLTR: {
  DialogBox "Long Term Response" HelpKey "Change long term response" ActTxt "Cha+LTR" CbkUpd PCCREF Destroys
      TopLabel "Change Long Term Response" {
    RadioBox "Type of Long term Response" Ident "LTRTyp" HelpKey "Kind of long term response" AppDef PosLab (1,1) {
      RadioButton "Response Variable" Ident "RVarBtn" HelpKey "Fitted long term response" Validate {
        MListBox "Response Variable" Ident "ResNam" HelpKey "Response variable" ActTxt "+RNm" CbkFil PCCREF Type "Name"
            AppDef PosLab (30,1)
        MListBox "Wave Direction" Ident "WavDi1" HelpKey "Wave direction" List "WaveDirec" AppDef PosLab (52,1)
      }
      RadioButton "Slamming" Ident "SlamBtn" Validate IfState "NotUsed" {
        ListBox "Point Name" Ident "PoiNam" ActTxt "+PNm" CbkFil PCCREF Type "Name" PosLab (30,1)
        Real "Slamming Pressure" Ident "Slam" AppDef PosLab (30,6.1) PosInp (49,6.1)
        Real "Threshold"         Ident "Thres" AppDef PosLab (30,7.4) PosInp (49,7.4)
        MListBox "Wave Direction" Ident "WavDi2" List "WaveDirec" AppDef PosLab (30,8.7)
      }
    }
    FinalButtons CbkAcc PCCREF Action ("OK","Apply","Cancel") PosLab (1,14.2)
  }
}

RSChaMat: {
  DialogBox "Matrix" HelpKey "Change matrix" ActTxt "Cha+Mat" CbkUpd PCCHAF TopLabel "Change Matrix" {
    ListBox "Body" Ident "Body" HelpKey "Body" Validate ActTxt "+Bdy" CbkFil PCCHAF CbkUpd PCCHAF AppDef PosLab (1,1)
    RadioBox "Matrix Type" Ident "MatTyp" HelpKey "Matrix type" AppDef PosLab (1,6.1) {
      RadioButton "Body Matrix" {
        ListBox "Element (ij)" Ident "BElem" HelpKey "Matrix element" Type "Integer" ActTxt "+BEl" CbkFil PCCHAF AppDef
            Init PosLab (20,6.1)
        Real "Value" Ident "BVal" HelpKey "Matrix value" AppDef PosLab (20,11.2) PosInp (27,11.2)
      }
      RadioButton "Restoring" {
        ListBox "Element (ij)" Ident "RElem" HelpKey "Matrix element" Type "Integer" ActTxt "+REl" CbkFil PCCHAF AppDef
            Init PosLab (20,6.1)
        Real "Value" Ident "RVal" HelpKey "Matrix value" AppDef PosLab (20,11.2) PosInp (27,11.2)
      }
    }
    FinalButtons CbkAcc PCCHAF Action ("OK","Apply","Cancel") PosLab (1,12.9)
  }
}

RSChaRVar: {
  DialogBox "Response Variable" HelpKey "Change response variable" ActTxt "Cha+RVa" CbkUpd PCCHAF
      TopLabel "Change Response Variable" {
    RadioBox "Type of change" Ident "Type" HelpKey "Type of change" Default "Data"
        Prompt "Select name or type of change" PosLab (1,1) {
      RadioButton "Mirror" HelpKey "Mirror" {
        MListBox "Response Variable" Ident "Names" HelpKey "Mirrored variables" ActTxt "+Nms" CbkFil PCCHAF Type "Name"
            AppDef PosLab (73,1)
        FinalButtons CbkAcc PCCHAF UpdateList "WaveDirec" Action ("OK","Apply","Cancel") PosLab (73,6.4)
      }
      RadioButton "Data" HelpKey "Data" Transparent {
        ListBox "Response Variable" Ident "Name" HelpKey "Response variable" ActTxt "+Nam" CbkFil PCCHAF Type "Name"
            AppDef Init PosLab (18,1)
        Text "Description" Ident "Descr" HelpKey "Description" Length 72 AppDef PosLab (18,6.1) PosInp (31,6.1) Width 40
        ListBox "Froude Number" Ident "Froud" HelpKey "Froude numbers" Validate ActTxt "+Fro" CbkFil PCCHAF Type "Real"
            AppDef Init PosLab (18,7.4)
        ListBox "Wave Direction" Ident "WavDir" HelpKey "Wave direction" List "WaveDirec" ActTxt "+Dir" AppDef Init
            PosLab (40,7.4)
        Matrix ("Function","Angular Frequency","Real Part","Imaginary Part") Ident ("Freq","RPart","IPart")
            HelpKey ("Wave frequency","Real part","Imaginary part") AppDef Type ("Real","Real","Real")
            Bounds (<0:*,*:*,*:*) PosLab (18,12.5)
        FinalButtons CbkAcc PCCHAF Action ("OK","Apply","Cancel") PosLab (18,23.1)
      }
    }
  }
}

RSChaSPP: {
  DialogBox "Specific Point" AllData HelpKey "Change specific point" ActTxt "Cha+SPP" TopLabel "Change Specific Point"
      CbkUpd PCCHAF {
    ListBox "Specific Point Name" Ident "Name" HelpKey "Specific point" ActTxt "+Nam" CbkFil PCCHAF Type "Name" Init
        PosLab (1,1)
    Text "Description"  Ident "Descr" HelpKey "Description" Length 72 AppDef PosLab (1,6.1) PosInp (15,6.1) Width 40
    Real "X Coordinate" Ident "XCoor" HelpKey "X coordinate" AppDef PosLab (1,7.4) PosInp (15,7.4)
    Real "Y Coordinate" Ident "YCoor" HelpKey "Y coordinate" AppDef PosLab (1,8.7) PosInp (15,8.7)
    Real "Z Coordinate" Ident "ZCoor" HelpKey "Z coordinate" AppDef PosLab (1,10) PosInp (15,10)
    FinalButtons CbkAcc PCCHAF Action ("OK","Apply","Cancel") PosLab (1,11.6)
  }
}

RSChaWSpecOld: {
  DialogBox "Wave Spectrum" ActTxt "Cha+WSP" CbkUpd PCCHAF TopLabel "Change Wave Spectrum" {
    ListBox "Wave Spectrum Name" Ident "Name" List "WaveSpec" ActTxt "+Nam" AppDef Init PosLab (1,1)
    Text "Description" Ident "Descr" Length 72 AppDef PosLab (1,6.1) PosInp (14,6.1) Width 40
    PFListBox "Parameter Values" Ident "Param" AppDef ActTxt "+Par" CbkFil PCCHAF Validate Type "Real" PosLab (1,7.4)
    Matrix ("Function","Angular Frequency","Density") Ident ("Freq","Dens") Validate AppDef Type ("Real","Real")
        Bounds (<0:*,<0:*) PosLab (37,7.4)
    Real "Rotate referene frame" Ident "Rot" IfAppState "US2D" AppDef PosLab (1,16.7) PosInp (24,16.7)
    FinalButtons CbkAcc PCCHAF Action ("OK","Apply","Cancel") PosLab (1,18.3)
  }
}

RSChaWSpec: {
  DialogBox "Wave Spectrum" AllData HelpKey "Change wave spectrum" ActTxt "Cha+WSP" CbkUpd PCCHAF
      TopLabel "Change Wave Spectrum" {
    ListBox "Name" Ident "Name" HelpKey "Wave spectrum" List "WaveSpec" ActTxt "+Nam" AppDef Init
        Prompt "Name of the Wave Spectrum" PosLab (1,1)
    Text "Description" Ident "Descr" HelpKey "Description" Length 72 AppDef PosLab (1,6.1) PosInp (14,6.1) Width 40
    OptionMenu "Type" Ident "SpcTyp" HelpKey "Spectrum type" AppDef Prompt "Select Type of Wave Spectrum" PosLab (1,7.4)
        PosInp (14,7.4) {
      OptionButton "General Gamma" IfAppState "SpcGamma" HelpKey "General Gamma" {
        Real "Hs"          Ident "GHs" HelpKey "Hs" AppDef Bounds <0:* PosLab (3,8.8) PosInp (16,8.8)
        Real "Tz"          Ident "GTz" HelpKey "Tz" AppDef Bounds <0:* PosLab (3,10.1) PosInp (16,10.1)
        Real "L Parameter" Ident "GSL" HelpKey "L parameter" AppDef Bounds <0:* PosLab (3,11.4) PosInp (16,11.4)
        Real "N Parameter" Ident "GSN" HelpKey "N parameter" AppDef Bounds <0:* PosLab (3,12.7) PosInp (16,12.7)
      }
      OptionButton "JONSWAP" IfAppState "SpcJonswap" HelpKey "JONSWAP" {
        OptionMenu "Parameters" Ident "SHsAl" HelpKey "JONSWAP parameters" AppDef PosLab (3,8.8) PosInp (15,8.8) {
          OptionButton "Hs Tz" IfAppState "JonHsTz" {
            Real "Hs"      Ident "JHs" HelpKey "Hs" AppDef Bounds <0:* PosLab (5,10.2) PosInp (14,10.2)
            Real "Tz"      Ident "JTz" HelpKey "Tz" AppDef Bounds <0:* PosLab (5,11.5) PosInp (14,11.5)
            Real "Gamma"   Ident "JSHGam" HelpKey "Gamma" AppDef Bounds <0:* PosLab (5,12.8) PosInp (14,12.8)
            Real "Sigma A" Ident "JSHSiA" HelpKey "Sigma A" AppDef Bounds <0:* PosLab (5,14.1) PosInp (14,14.1)
            Real "Sigma B" Ident "JSHSiB" HelpKey "Sigma B" AppDef Bounds <0:* PosLab (5,15.4) PosInp (14,15.4)
          }
          OptionButton "Alpha OmegaP" IfAppState "JonOmega" {
            Real "Alpha"   Ident "JAlp" HelpKey "Alpha" AppDef Bounds <0:* PosLab (5,10.2) PosInp (14,10.2)
            Real "Omega P" Ident "JOmP" HelpKey "Omega P" AppDef Bounds <0:* PosLab (5,11.5) PosInp (14,11.5)
            Real "Gamma"   Ident "JSAGam" HelpKey "Gamma" AppDef Bounds <0:* PosLab (5,12.8) PosInp (14,12.8)
            Real "Sigma A" Ident "JSASiA" HelpKey "Sigma A" AppDef Bounds <0:* PosLab (5,14.1) PosInp (14,14.1)
            Real "Sigma B" Ident "JSASiB" HelpKey "Sigma B" AppDef Bounds <0:* PosLab (5,15.4) PosInp (14,15.4)
          }
        }
      }
      OptionButton "Pierson Moskowitz" IfAppState "SpcPM" HelpKey "Pierson Moskowitz" {
        Real "Hs" Ident "PHs" HelpKey "Hs" AppDef Bounds <0:* PosLab (3,8.8) PosInp (7,8.8)
        Real "Tz" Ident "PTz" HelpKey "Tz" AppDef Bounds <0:* PosLab (3,10.1) PosInp (7,10.1)
      }
      OptionButton "User Specified" IfAppState "SpcUser" HelpKey "User specified spectrum" {
        Matrix ("Function","Frequency","Density") Ident ("Freq","Dens")
            HelpKey ("Spectrum frequency","Spectrum density") AppDef Type ("Real","Real") Bounds (<0:*,<0:*)
            PosLab (3,8.8)
      }
      OptionButton "2D User Specified" IfAppState "SpcUS2D" HelpKey "2D User Specified" {
        Real "Rotate referene frame" Ident "Rot" HelpKey "Rotation of the sea" AppDef PosLab (3,8.8) PosInp (26,8.8)
      }
      OptionButton "Torsethaugen" IfAppState "SpcTh" HelpKey "Torsethaugen" {
        Real "Hs" Ident "THs" HelpKey "Hs" AppDef Bounds <0:* PosLab (3,8.8) PosInp (7,8.8)
        Real "Tp" Ident "TTp" HelpKey "Tp" AppDef Bounds <0:* PosLab (3,10.1) PosInp (7,10.1)
      }
      OptionButton "Ochi Hubble" IfAppState "SpcOcciHubb" HelpKey "Ochi Hubble" {
        Real "Hs swell"    Ident "OHHss" HelpKey "Hs swell" AppDef Bounds <0:* PosLab (3,8.8) PosInp (16,8.8)
        Real "Tp swell"    Ident "OHTps" HelpKey "Tp swell" AppDef Bounds <0:* PosLab (3,10.1) PosInp (16,10.1)
        Real "Shape swell" Ident "OHShs" HelpKey "Shape swell" AppDef Bounds <0:* PosLab (3,11.4) PosInp (16,11.4)
        Real "Hs wind"     Ident "OHHsw" HelpKey "Hs wind" AppDef Bounds <0:* PosLab (3,12.7) PosInp (16,12.7)
        Real "Tp wind"     Ident "OHTpw" HelpKey "Tp wind" AppDef Bounds <0:* PosLab (3,14) PosInp (16,14)
        Real "Shape wind"  Ident "OHShw" HelpKey "Shape wind" AppDef Bounds <0:* PosLab (3,15.3) PosInp (16,15.3)
      }
      OptionButton "ISSC" IfAppState "SpcISSC" HelpKey "ISSC" {
        Real "Hs"        Ident "IHs" HelpKey "Hs" AppDef Bounds <0:* PosLab (3,8.8) PosInp (14,8.8)
        Real "T1 (mean)" Ident "IT1" HelpKey "T1 (mean)" AppDef Bounds <0:* PosLab (3,10.1) PosInp (14,10.1)
      }
    }
    FinalButtons CbkAcc PCCHAF UpdateList "WaveSpec" Action ("OK","Apply","Cancel") PosLab (1,18.6)
  }
}

RSCreLTF: {
  DialogBox "Long Term Fatigue" HelpKey "Create long term fatigue" ActTxt "Cre+LTF" CbkUpd PCCREF
      TopLabel "Create Long Term Fatigue" {
    MListBox "Response Variable" Ident "ResNam" HelpKey "Response variable" ActTxt "+RNm" CbkFil PCCREF Type "Name"
        AppDef PosLab (1,1)
    MListBox "Wave Direction" Ident "WavDi1" HelpKey "Wave direction" List "WaveDirec" AppDef PosLab (23,1)
    ListBox "SN curve" Ident "SncD" HelpKey "SN curve" List "SNCurve" LastAsDef PosLab (45,1)
    FinalButtons CbkAcc PCCREF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSCreLTR: {
  DialogBox "Long Term Response" HelpKey "Create long term response" ActTxt "Cre+LTR" CbkUpd PCCREF
      TopLabel "Create Long Term Response" {
    RadioBox "Type of Long term Response" Ident "LTRTyp" HelpKey "Kind of long term response" AppDef PosLab (1,1) {
      RadioButton "Response Variable" Ident "RVarBtn" HelpKey "Fitted long term response" Validate {
        MListBox "Response Variable" Ident "ResNam" HelpKey "Response variable" ActTxt "+RNm" CbkFil PCCREF Type "Name"
            AppDef PosLab (30,1)
        MListBox "Wave Direction" Ident "WavDi1" HelpKey "Wave direction" List "WaveDirec" AppDef PosLab (52,1)
      }
      RadioButton "Slamming" Ident "SlamBtn" Validate IfState "NotUsed" {
        ListBox "Point Name" Ident "PoiNam" ActTxt "+PNm" CbkFil PCCREF Type "Name" PosLab (30,1)
        Real "Slamming Pressure" Ident "Slam" AppDef PosLab (30,6.1) PosInp (49,6.1)
        Real "Threshold Value"   Ident "Thres" AppDef PosLab (30,7.4) PosInp (49,7.4)
        MListBox "Wave Direction" Ident "WavDi2" List "WaveDirec" AppDef PosLab (30,8.7)
      }
      RadioButton "No Weibull-fit" Ident "RVNWBtn" HelpKey "No Weibull-fit" Validate {
        MListBox "Response Variable" Ident "ResNamNW" HelpKey "Response variable" ActTxt "+RNW" CbkFil PCCREF
            Type "Name" AppDef PosLab (30,1)
        MListBox "Wave Direction" Ident "WavDi1NW" HelpKey "Wave direction" List "WaveDirec" AppDef PosLab (52,1)
      }
    }
    FinalButtons CbkAcc PCCREF Action ("OK","Apply","Cancel") PosLab (1,14.2)
  }
}

RSCreRCS: {
  DialogBox "Response Co Spectrum" HelpKey "Create response co spectrum" ActTxt "Cre+RCS" CbkUpd PCCREF
      TopLabel "Create Response Co Spectrum" {
    ListBox "Response 1" Ident "Resp1" HelpKey "Two responses" ActTxt "+R1N" CbkFil PCCREF Type "Name"
        Prompt "First Response Variable" PosLab (1,1)
    ListBox "Response 2" Ident "Resp2" HelpKey "Two responses" ActTxt "+R2N" CbkFil PCCREF Type "Name"
        Prompt "Second Response Variable" PosLab (23,1)
    MListBox "Wave Direction" Ident "WavDir" HelpKey "Wave direction" List "WaveDirec" AppDef PosLab (45,1)
    MListBox "Wave Spectrum" Ident "WavSpc" HelpKey "Wave spectrum" List "WaveSpec" AppDef PosLab (67,1)
    ListBox "Wave Spreading Function" Ident "WavSpr" HelpKey "Wave spreading function" List "WaveSprN" AppDef
        PosLab (1,6.1)
    FinalButtons CbkAcc PCCREF Action ("OK","Apply","Cancel") PosLab (1,11.5)
  }
}

RSCreRSpc: {
  DialogBox "Response Spectrum" HelpKey "Create response spectrum" ActTxt "Cre+RSp" CbkUpd PCCREF
      TopLabel "Create Response Spectrum" {
    MListBox "Response Variable" Ident "ResNam" HelpKey "Response variable" ActTxt "+RNm" CbkFil PCCREF Type "Name"
        AppDef PosLab (1,1)
    MListBox "Wave Direction" Ident "WavDir" HelpKey "Wave direction" List "WaveDirec" AppDef PosLab (23,1)
    MListBox "Wave Spectrum" Ident "WavSpc" HelpKey "Wave spectrum" List "WaveSpec" AppDef PosLab (45,1)
    ListBox "Wave Spreading Function" Ident "WavSpr" HelpKey "Wave spreading function" List "WaveSprN" AppDef
        PosLab (67,1)
    FinalButtons CbkAcc PCCREF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSCreRVar: {
  DialogBox "Response Variable" HelpKey "Create response variable" ActTxt "Cre+RVa" CbkUpd PCCREF
      TopLabel "Create Response Variable" {
    Name "Name"        Ident "Name" HelpKey "Name" UpperCase Length 8 ActTxt "+Nam" CbkAcc PCCREF PosLab (1,1)
        PosInp (16,1)
    Text "Description" Ident "Descr" HelpKey "Description" Length 72 PosLab (1,2.3) PosInp (16,2.3) Width 40
    OptionMenu "Response Type" Ident "RType" HelpKey "Response type" AppDef PosLab (1,3.6) PosInp (16,3.6) {
      OptionButton "Combined Motion" Ident "CombMot" HelpKey "Combined Motion" Validate {
        ListBox "Point Name" Ident "PoiNam" HelpKey "Specific point" ActTxt "+PNm" CbkFil PCCREF Type "Name" Validate
            PosLab (3,5)
        MListBox "Response Variable" Ident "ResNam" HelpKey "Combined motions" ActTxt "+RCN" CbkFil PCCREF Type "Name"
            AppDef Validate PosLab (25,5)
        OptionMenu "Type of Motion" Ident "MType" HelpKey "Type of motion" AppDef PosLab (3,10.1) PosInp (25,10.1) {
          OptionButton "Acceleration" OptionButton "Displacement" OptionButton "Velocity"
        }
        OptionMenu "Relative or Absolute" Ident "RelAbs" HelpKey "Relative or absolute" AppDef PosLab (3,11.4)
            PosInp (25,11.4) {
          OptionButton "Absolute" {
            OptionMenu "Mode of Motion" Ident "AMode" HelpKey "Mode of motion" AppDef PosLab (5,12.8) PosInp (21,12.8) {
              OptionButton "X" OptionButton "Y" OptionButton "Z"
            }
          }
          OptionButton "Relative" {
            OptionMenu "Mode of Motion" Ident "RMode" HelpKey "Mode of motion" AppDef PosLab (5,12.8) PosInp (21,12.8) {
                OptionButton "Z" }
          }
        }
      }
      OptionButton "First Derivated" Ident "FirstDer" HelpKey "First Derivated" Validate {
        ListBox "Response Variable Name" Ident "FirNam" HelpKey "Derived variable" ActTxt "+RFN" CbkFil PCCREF
            Type "Name" Validate PosLab (3,5)
      }
      OptionButton "General Combination" Ident "GenComb" HelpKey "General Combination" Validate {
        Matrix ("Combination","Response","Factor") Ident ("GResp","Fact")
            HelpKey ("Combined variable","Combination factor") Type ("Name","Real") AppDef Bounds (*:*,*:*) Validate
            PosLab (3,5)
      }
      OptionButton "Second Derivated" Ident "SecondDer" HelpKey "Second Derivated" Validate {
        ListBox "Response Variable Name" Ident "SecNam" HelpKey "Derived variable" ActTxt "+RSN" CbkFil PCCREF
            Type "Name" Validate PosLab (3,5)
      }
      OptionButton "User Specified" HelpKey "User specified response" {
        RadioBox "Forward-speed or not" Ident "Spedopt" HelpKey "Speed options" Prompt "Speed options" PosLab (3,5) {
          RadioButton "Zero-speed" HelpKey "Zero-speed" Transparent {
            Real "Water Depth" Ident "Depth" HelpKey "Water depth" Bounds <0:* PosLab (26,5) PosInp (39,5)
            Matrix ("Variable Contents","Wave Direction","Wave Frequency","Real","Imaginary")
                Ident ("UDir","UFreq","Real","Imag")
                HelpKey ("Direction of the waves","Wave frequency","Real part","Imaginary part")
                Type ("Real","Real","Real","Real") AppDef Bounds ([-180:360],<0:*,*:*,*:*) PosLab (26,6.3)
          }
          RadioButton "Speed-included" HelpKey "Speed-included" {
            Real "Water Depth" Ident "SDepth" HelpKey "Water depth" Bounds <0:* PosLab (68,5) PosInp (81,5)
            Matrix ("Variable Contents","Froude number","Wave Direction","Wave Frequency","Real","Imaginary")
                Ident ("SFronu","SUDir","SUFreq","SReal","SImag")
                HelpKey ("Froude number","Direction of the waves","Wave frequency","Real part","Imaginary part")
                Type ("Real","Real","Real","Real","Real") AppDef Bounds (<0:*,[-180:360],<0:*,*:*,*:*) PosLab (68,6.3)
          }
        }
      }
    }
    FinalButtons CbkAcc PCCREF Init UpdateList ("FroudeList","WaveDirec") Action ("OK","Apply","Cancel")
        PosLab (1,19.2)
  }
}

RSCreSTR: {
  DialogBox "Short Term Response" HelpKey "Create short term response" ActTxt "Cre+STR" CbkUpd PCCREF
      TopLabel "Create Short Term Response" {
    MListBox "Response Variable" Ident "ResNam" HelpKey "Response variable" ActTxt "+RNm" CbkFil PCCREF Type "Name"
        AppDef PosLab (1,1)
    MListBox "Wave Direction" Ident "WavDir" HelpKey "Wave direction" List "WaveDirec" AppDef PosLab (23,1)
    Name "Wave spectrum Prefix"   Ident "Prefix" HelpKey "Spectrum prefix" Length 4 UpperCase PosLab (1,6.1)
        PosInp (23,6.1)
    Integer "Minimum Sequence No" Ident "MinS" HelpKey "Sequence number" Bounds [1:* Length 4 PosLab (1,7.4)
        PosInp (23,7.4)
    Integer "Maximum Sequence No" Ident "MaxS" HelpKey "Sequence number" Bounds [1:* Length 4 PosLab (1,8.7)
        PosInp (23,8.7)
    ListBox "Wave Spreading Function" Ident "WavSpr" HelpKey "Wave spreading function" List "WaveSprN" AppDef
        PosLab (1,10)
    FinalButtons CbkAcc PCCREF Action ("OK","Apply","Cancel") PosLab (1,15.4)
  }
}

RSCreSPP: {
  DialogBox "Specific Point" AllData HelpKey "Create specific point" ActTxt "Cre+SPP" TopLabel "Create Specific Point" {
    Name "Name"         Ident "Name" HelpKey "Name" UpperCase Length 8 ActTxt "+Nam" CbkAcc PCCREF PosLab (1,1)
        PosInp (15,1)
    Text "Description"  Ident "Descr" HelpKey "Description" Length 72 PosLab (1,2.3) PosInp (15,2.3) Width 40
    Real "X Coordinate" Ident "XCoor" HelpKey "X coordinate" PosLab (1,3.6) PosInp (15,3.6)
    Real "Y Coordinate" Ident "YCoor" HelpKey "Y coordinate" PosLab (1,4.9) PosInp (15,4.9)
    Real "Z Coordinate" Ident "ZCoor" HelpKey "Z coordinate" PosLab (1,6.2) PosInp (15,6.2)
    FinalButtons CbkAcc PCCREF Action ("OK","Apply","Cancel") PosLab (1,7.8)
  }
}

RSCreSPR: {
  DialogBox "Speed-reduction curve" AllData HelpKey "Create speed-reduction curve" ActTxt "Cre+SPR" CbkUpd PCCREF
      TopLabel "Speed-reduction curve" {
    Name "Name"        Ident "Name" HelpKey "Name" UpperCase Length 8 ActTxt "+Nam" CbkAcc PCCREF PosLab (1,1)
        PosInp (14,1)
    Text "Description" Ident "Descr" HelpKey "Description" Length 72 PosLab (1,2.3) PosInp (14,2.3) Width 40
    Matrix ("Hs Froude","Significant wave height","Froude number") Ident ("UHs","UFro")
        HelpKey ("Height of speed curve","Froude number of speed curve") Type ("Real","Real") AppDef PosLab (1,3.6)
    FinalButtons CbkAcc PCCREF Action ("OK","Apply","Cancel") PosLab (1,13.2)
  }
}

RSCreWSpec: {
  DialogBox "Wave Spectrum" AllData HelpKey "Create wave spectrum" ActTxt "Cre+WSP" CbkUpd PCCREF
      TopLabel "Create Wave Spectrum" {
    Name "Name"        Ident "Name" HelpKey "Spectrum name" UpperCase Length 8 NotFromList "WaveSpec" ActTxt "+Nam"
        CbkAcc PCCREF PosLab (1,1) PosInp (16,1)
    Text "Description" Ident "Descr" HelpKey "Description" Length 72 PosLab (1,2.3) PosInp (16,2.3) Width 40
    OptionMenu "Spectrum Type" Ident "SpcTyp" HelpKey "Spectrum type" AppDef PosLab (1,3.6) PosInp (16,3.6) {
      OptionButton "General Gamma" HelpKey "General Gamma" {
        OptionMenu "Single or Full Range" Ident "GSFR" HelpKey "Single or full range" AppDef PosLab (3,5)
            PosInp (25,5) {
          OptionButton "Full Range" HelpKey "Full range" {
            Real "Minimum Tz"  Ident "GTzMin" HelpKey "Minimum Tz" Bounds <0:* PosLab (5,6.4) PosInp (18,6.4)
            Real "Maximum Tz"  Ident "GTzMax" HelpKey "Maximum Tz" Bounds <0:* PosLab (5,7.7) PosInp (18,7.7)
            Real "Increment"   Ident "GInc" HelpKey "Period increment" Bounds <0:* PosLab (5,9) PosInp (18,9)
            Real "L Parameter" Ident "GFL" HelpKey "L parameter" AppDef Bounds <0:* PosLab (5,10.3) PosInp (18,10.3)
            Real "N Parameter" Ident "GFN" HelpKey "N parameter" AppDef Bounds <0:* PosLab (5,11.6) PosInp (18,11.6)
          }
          OptionButton "Scatter Diagram" HelpKey "Spectra of a scatter diagram" IfFlag "WaveScat" {
            ListBox "Wave Scatter Diagram" Ident "GSDNam" HelpKey "Periods of a diagram" Type "Name" List "WaveScat"
                PosLab (5,6.4)
            Real "L Parameter" Ident "GSDL" HelpKey "L parameter" AppDef Bounds <0:* PosLab (5,11.5) PosInp (18,11.5)
            Real "N Parameter" Ident "GSDN" HelpKey "N parameter" AppDef Bounds <0:* PosLab (5,12.8) PosInp (18,12.8)
          }
          OptionButton "Single" HelpKey "Single spectrum" {
            Real "Hs"          Ident "GHs" HelpKey "Hs" Bounds <0:* PosLab (5,6.4) PosInp (18,6.4)
            Real "Tz"          Ident "GTz" HelpKey "Tz" Bounds <0:* PosLab (5,7.7) PosInp (18,7.7)
            Real "L Parameter" Ident "GSL" HelpKey "L parameter" AppDef Bounds <0:* PosLab (5,9) PosInp (18,9)
            Real "N Parameter" Ident "GSN" HelpKey "N parameter" AppDef Bounds <0:* PosLab (5,10.3) PosInp (18,10.3)
          }
        }
      }
      OptionButton "JONSWAP" HelpKey "JONSWAP" {
        OptionMenu "Single or Full Range" Ident "JSFR" HelpKey "Single or full range" AppDef PosLab (3,5)
            PosInp (25,5) {
          OptionButton "Full Range" HelpKey "Full range" {
            OptionMenu "Parameters" Ident "FHsAl" HelpKey "JONSWAP parameters" AppDef PosLab (5,6.4) PosInp (17,6.4) {
              OptionButton "Hs Tz" {
                Real "Minimum Tz" Ident "JTzMin" HelpKey "Minimum Tz" Bounds <0:* PosLab (7,7.8) PosInp (19,7.8)
                Real "Maximum Tz" Ident "JTzMax" HelpKey "Maximum Tz" Bounds <0:* PosLab (7,9.1) PosInp (19,9.1)
                Real "Increment"  Ident "JTInc" HelpKey "Period increment" Bounds <0:* PosLab (7,10.4) PosInp (19,10.4)
                Real "Gamma"      Ident "JFHGam" HelpKey "Gamma" AppDef Bounds <0:* PosLab (7,11.7) PosInp (19,11.7)
                Real "Sigma A"    Ident "JFHSiA" HelpKey "Sigma A" AppDef Bounds <0:* PosLab (7,13) PosInp (19,13)
                Real "Sigma B"    Ident "JFHSiB" HelpKey "Sigma B" AppDef Bounds <0:* PosLab (7,14.3) PosInp (19,14.3)
              }
              OptionButton "Alpha OmegaP" {
                Real "Min OmegaP" Ident "JOmPMin" HelpKey "Minimum OmegaP" Bounds <0:* PosLab (7,7.8) PosInp (19,7.8)
                Real "Max OmegaP" Ident "JOmPMax" HelpKey "Maximum OmegaP" Bounds <0:* PosLab (7,9.1) PosInp (19,9.1)
                Real "Increment"  Ident "JAInc" HelpKey "OmegaP increment" Bounds <0:* PosLab (7,10.4) PosInp (19,10.4)
                Real "Gamma"      Ident "JFAGam" HelpKey "Gamma" AppDef Bounds <0:* PosLab (7,11.7) PosInp (19,11.7)
                Real "Sigma A"    Ident "JFASiA" HelpKey "Sigma A" AppDef Bounds <0:* PosLab (7,13) PosInp (19,13)
                Real "Sigma B"    Ident "JFASiB" HelpKey "Sigma B" AppDef Bounds <0:* PosLab (7,14.3) PosInp (19,14.3)
              }
            }
          }
          OptionButton "Scatter Diagram" HelpKey "Spectra of a scatter diagram" {
            ListBox "Wave Scatter Diagram" Ident "JSDNam" HelpKey "Periods of a diagram" Type "Name" List "WaveScat"
                PosLab (5,6.4)
            Real "Gamma"   Ident "JSDGam" HelpKey "Gamma" AppDef Bounds <0:* PosLab (5,11.5) PosInp (14,11.5)
            Real "Sigma A" Ident "JSDSiA" HelpKey "Sigma A" AppDef Bounds <0:* PosLab (5,12.8) PosInp (14,12.8)
            Real "Sigma B" Ident "JSDSiB" HelpKey "Sigma B" AppDef Bounds <0:* PosLab (5,14.1) PosInp (14,14.1)
          }
          OptionButton "Single" HelpKey "Single spectrum" {
            OptionMenu "Parameters" Ident "SHsAl" HelpKey "JONSWAP parameters" AppDef PosLab (5,6.4) PosInp (17,6.4) {
              OptionButton "Hs Tz" {
                Real "Hs"      Ident "JHs" HelpKey "Hs" Bounds <0:* PosLab (7,7.8) PosInp (16,7.8)
                Real "Tz"      Ident "JTz" HelpKey "Tz" Bounds <0:* PosLab (7,9.1) PosInp (16,9.1)
                Real "Gamma"   Ident "JSHGam" HelpKey "Gamma" AppDef Bounds <0:* PosLab (7,10.4) PosInp (16,10.4)
                Real "Sigma A" Ident "JSHSiA" HelpKey "Sigma A" AppDef Bounds <0:* PosLab (7,11.7) PosInp (16,11.7)
                Real "Sigma B" Ident "JSHSiB" HelpKey "Sigma B" AppDef Bounds <0:* PosLab (7,13) PosInp (16,13)
              }
              OptionButton "Alpha OmegaP" {
                Real "Alpha"   Ident "JAlp" HelpKey "Alpha" Bounds <0:* PosLab (7,7.8) PosInp (16,7.8)
                Real "Omega P" Ident "JOmP" HelpKey "Omega P" Bounds <0:* PosLab (7,9.1) PosInp (16,9.1)
                Real "Gamma"   Ident "JSAGam" HelpKey "Gamma" AppDef Bounds <0:* PosLab (7,10.4) PosInp (16,10.4)
                Real "Sigma A" Ident "JSASiA" HelpKey "Sigma A" AppDef Bounds <0:* PosLab (7,11.7) PosInp (16,11.7)
                Real "Sigma B" Ident "JSASiB" HelpKey "Sigma B" AppDef Bounds <0:* PosLab (7,13) PosInp (16,13)
              }
            }
          }
        }
      }
      OptionButton "Pierson Moskowitz" HelpKey "Pierson Moskowitz" {
        OptionMenu "Single or Full Range" Ident "PSFR" HelpKey "Single or full range" AppDef PosLab (3,5)
            PosInp (25,5) {
          OptionButton "Full Range" HelpKey "Full range" {
            Real "Minimum Tz" Ident "PTzMin" HelpKey "Minimum Tz" Bounds <0:* PosLab (5,6.4) PosInp (17,6.4)
            Real "Maximum Tz" Ident "PTzMax" HelpKey "Maximum Tz" Bounds <0:* PosLab (5,7.7) PosInp (17,7.7)
            Real "Increment"  Ident "PInc" HelpKey "Period increment" Bounds <0:* PosLab (5,9) PosInp (17,9)
          }
          OptionButton "Scatter Diagram" HelpKey "Spectra of a scatter diagram" {
            ListBox "Wave Scatter Diagram" Ident "PSDNam" HelpKey "Periods of a diagram" Type "Name" List "WaveScat"
                PosLab (5,6.4)
          }
          OptionButton "Single" HelpKey "Single spectrum" {
            Real "Hs" Ident "PHs" HelpKey "Hs" Bounds <0:* PosLab (5,6.4) PosInp (9,6.4)
            Real "Tz" Ident "PTz" HelpKey "Tz" Bounds <0:* PosLab (5,7.7) PosInp (9,7.7)
          }
        }
      }
      OptionButton "User Specified" HelpKey "User specified spectrum" {
        Matrix ("Function","Frequency","Density") Ident ("Freq","Dens")
            HelpKey ("Spectrum frequency","Spectrum density") Type ("Real","Real") AppDef Bounds (<0:*,<0:*)
            PosLab (3,5)
      }
      OptionButton "2D User Specified" HelpKey "2D User Specified" {
        Matrix ("Function","Heading","Frequency","Density") Ident ("Head","Freq-2D","Dens-2D")
            HelpKey ("Heading of a 2D spectrum","Spectrum frequency","2D spectrum density") Type ("Real","Real","Real")
            AppDef Bounds ([-180:360],<0:*,[0:*) PosLab (3,5)
      }
      OptionButton "Torsethaugen" HelpKey "Torsethaugen" {
        OptionMenu "Single or Full Range" Ident "TSFR" HelpKey "Single or full range" AppDef PosLab (3,5)
            PosInp (25,5) {
          OptionButton "Full Range" HelpKey "Full range" {
            Real "Minimum Tp" Ident "TTpMin" HelpKey "Minimum Tp" Bounds <0:* PosLab (5,6.4) PosInp (17,6.4)
            Real "Maximum Tp" Ident "TTpMax" HelpKey "Maximum Tp" Bounds <0:* PosLab (5,7.7) PosInp (17,7.7)
            Real "Increment"  Ident "TInc" HelpKey "Period increment" Bounds <0:* PosLab (5,9) PosInp (17,9)
          }
          OptionButton "Single" HelpKey "Single spectrum" {
            Real "Hs" Ident "THs" HelpKey "Hs" Bounds <0:* PosLab (5,6.4) PosInp (9,6.4)
            Real "Tp" Ident "TTp" HelpKey "Tp" Bounds <0:* PosLab (5,7.7) PosInp (9,7.7)
          }
        }
      }
      OptionButton "Ochi Hubble" HelpKey "Ochi Hubble" {
        OptionMenu "Range Alternative" Ident "OHFR" HelpKey "Single or full range" AppDef PosLab (3,5) PosInp (22,5) {
          OptionButton "Single" HelpKey "Single spectrum" {
            Real "Hs swell"    Ident "OHHss" HelpKey "Hs swell" Bounds <0:* PosLab (5,6.4) PosInp (18,6.4)
            Real "Tp swell"    Ident "OHTps" HelpKey "Tp swell" Bounds <0:* PosLab (5,7.7) PosInp (18,7.7)
            Real "Shape swell" Ident "OHShs" HelpKey "Shape swell" Bounds <0:* PosLab (5,9) PosInp (18,9)
            Real "Hs wind"     Ident "OHHsw" HelpKey "Hs wind" Bounds <0:* PosLab (5,10.3) PosInp (18,10.3)
            Real "Tp wind"     Ident "OHTpw" HelpKey "Tp wind" Bounds <0:* PosLab (5,11.6) PosInp (18,11.6)
            Real "Shape wind"  Ident "OHShw" HelpKey "Shape wind" Bounds <0:* PosLab (5,12.9) PosInp (18,12.9)
          }
        }
      }
      OptionButton "ISSC" HelpKey "ISSC" {
        OptionMenu "Single or Full Range" Ident "ISFR" HelpKey "Single or full range" AppDef PosLab (3,5)
            PosInp (25,5) {
          OptionButton "Full Range" HelpKey "Full range" {
            Real "Minimum T1" Ident "IT1Min" HelpKey "Minimum T1" Bounds <0:* PosLab (5,6.4) PosInp (17,6.4)
            Real "Maximum T1" Ident "IT1Max" HelpKey "Maximum T1" Bounds <0:* PosLab (5,7.7) PosInp (17,7.7)
            Real "Increment"  Ident "IInc" HelpKey "Period increment" Bounds <0:* PosLab (5,9) PosInp (17,9)
          }
          OptionButton "ISSC Scatter Diagram" HelpKey "Spectra of a scatter diagram" {
            ListBox "Wave Scatter Diagram" Ident "ISDNam" HelpKey "Periods of a diagram" Type "Name" List "WaveStat"
                PosLab (5,6.4)
          }
          OptionButton "Single" HelpKey "Single spectrum" {
            Real "Hs"        Ident "IHs" HelpKey "Hs" Bounds <0:* PosLab (5,6.4) PosInp (16,6.4)
            Real "T1 (mean)" Ident "IT1" HelpKey "T1 (mean)" Bounds <0:* PosLab (5,7.7) PosInp (16,7.7)
          }
        }
      }
    }
    FinalButtons CbkAcc PCCREF UpdateList "WaveSpec" Action ("OK","Apply","Cancel") PosLab (1,16.5)
  }
}

RSCreWork: {
  DialogBox "Workability" HelpKey "Create workability" ActTxt "Cre+Wor" CbkUpd PCCREF TopLabel "Create Workability" {
    Name "Name"        Ident "Name" HelpKey "Name" UpperCase Length 8 ActTxt "+Nam" CbkAcc PCCREF PosLab (1,1)
        PosInp (14,1)
    Text "Description" Ident "Descr" HelpKey "Description" Length 72 PosLab (1,2.3) PosInp (14,2.3) Width 40
    Matrix ("Variables","Response","Allowable Level") Ident ("Resp","Allow")
        HelpKey ("Workability response","Allowable level") Type ("Name","Real") AppDef Bounds (*:*,<0:*) PosLab (1,3.6)
    MListBox "Wave Direction" Ident "WavDir" HelpKey "Wave direction" List "WaveDirec" AppDef PosLab (43,3.6)
    FinalButtons CbkAcc PCCREF Init Action ("OK","Apply","Cancel") PosLab (1,13.2)
  }
}
)menu";
}
