// change_create.cpp
//
// The application's dialogs of the menus Assign, Change and Create.

#include "application/menu/menu.h"

std::string menutext::ChangeCreateDialogs() {
  return R"menu(
RSAssSpcDir: {
  DialogBox "Speed-reduction curve wave-direction" ActTxt "Ass+SPC" TopLabel "Assign Direction" {
    ListBox "Wave Direction" Ident "WavDir" List "WaveDirec" ActTxt "+Dir" CbkUpd PCASSC Init PosLab (1,1)
    ListBox "Speed-Curve Name" Ident "SpcNam" AppDef ActTxt "+ScNm" CbkFil PCASSC Type "Name"
        Prompt "Speed-curve name for the Wave Direction" PosLab (23,1)
    FinalButtons CbkAcc PCASSC Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSChaLTF: {
  DialogBox "Long Term Fatigue" ActTxt "Cha+LTF" CbkUpd PCCREF TopLabel "Change Long Term Fatigue" {
    MListBox "Response Variable" Ident "ResNam" ActTxt "+RNm" CbkFil PCCREF Type "Name" AppDef PosLab (1,1)
    MListBox "Wave Direction" Ident "WavDi1" List "WaveDirec" AppDef PosLab (23,1)
    ListBox "SN curve" Ident "SncD" List "SNCurve" LastAsDef PosLab (45,1)
    FinalButtons CbkAcc PCCREF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSChaLTR: {
  DialogBox "Long Term Response" ActTxt "Cha+LTR" CbkUpd PCCREF TopLabel "Change Long Term Response" {
    RadioBox "Type of Long term Response" Ident "LTRTyp" AppDef PosLab (1,1) {
      RadioButton "Response Variable" Ident "RVarBtn" Validate {
        MListBox "Response Variable" Ident "ResNam" ActTxt "+RNm" CbkFil PCCREF Type "Name" AppDef PosLab (30,1)
        MListBox "Wave Direction" Ident "WavDi1" List "WaveDirec" AppDef PosLab (52,1)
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
  DialogBox "Matrix" ActTxt "Cha+Mat" CbkUpd PCCHAF TopLabel "Change Matrix" {
    ListBox "Body" Ident "Body" Validate ActTxt "+Bdy" CbkFil PCCHAF CbkUpd PCCHAF AppDef PosLab (1,1)
    RadioBox "Matrix Type" Ident "MatTyp" AppDef PosLab (1,6.1) {
      RadioButton "Body Matrix" {
        ListBox "Element (ij)" Ident "BElem" Type "Integer" ActTxt "+BEl" CbkFil PCCHAF AppDef Init PosLab (20,6.1)
        Real "Value" Ident "BVal" AppDef PosLab (20,11.2) PosInp (27,11.2)
      }
      RadioButton "Restoring" {
        ListBox "Element (ij)" Ident "RElem" Type "Integer" ActTxt "+REl" CbkFil PCCHAF AppDef Init PosLab (20,6.1)
        Real "Value" Ident "RVal" AppDef PosLab (20,11.2) PosInp (27,11.2)
      }
    }
    FinalButtons CbkAcc PCCHAF Action ("OK","Apply","Cancel") PosLab (1,12.9)
  }
}

RSChaRVar: {
  DialogBox "Response Variable" ActTxt "Cha+RVa" CbkUpd PCCHAF TopLabel "Change Response Variable" {
    RadioBox "Type of change" Ident "Type" Default "Data" Prompt "Select name or type of change" PosLab (1,1) {
      RadioButton "Mirror" {
        MListBox "Response Variable" Ident "Names" ActTxt "+Nms" CbkFil PCCHAF Type "Name" AppDef PosLab (73,1)
        FinalButtons CbkAcc PCCHAF UpdateList "WaveDirec" Action ("OK","Apply","Cancel") PosLab (73,6.4)
      }
      RadioButton "Data" Transparent {
        ListBox "Response Variable" Ident "Name" ActTxt "+Nam" CbkFil PCCHAF Type "Name" AppDef Init PosLab (18,1)
        Text "Description" Ident "Descr" Length 72 AppDef PosLab (18,6.1) PosInp (31,6.1) Width 40
        ListBox "Froude Number" Ident "Froud" Validate List "FroudeList" AppDef ActTxt "+Fro" Init PosLab (18,7.4)
        ListBox "Wave Direction" Ident "WavDir" List "WaveDirec" ActTxt "+Dir" AppDef Init PosLab (40,7.4)
        Matrix ("Function","Angular Frequency","Real Part","Imaginary Part") Ident ("Freq","RPart","IPart") AppDef
            Type ("Real","Real","Real") Bounds (<0:*,*:*,*:*) PosLab (18,12.5)
        FinalButtons CbkAcc PCCHAF Action ("OK","Apply","Cancel") PosLab (18,23.1)
      }
    }
  }
}

RSChaSPP: {
  DialogBox "Specific Point" ActTxt "Cha+SPP" TopLabel "Change Specific Point" CbkUpd PCCHAF {
    ListBox "Specific Point Name" Ident "Name" ActTxt "+Nam" CbkFil PCCHAF Type "Name" Init PosLab (1,1)
    Text "Description"  Ident "Descr" Length 72 AppDef PosLab (1,6.1) PosInp (15,6.1) Width 40
    Real "X Coordinate" Ident "XCoor" AppDef PosLab (1,7.4) PosInp (15,7.4)
    Real "Y Coordinate" Ident "YCoor" AppDef PosLab (1,8.7) PosInp (15,8.7)
    Real "Z Coordinate" Ident "ZCoor" AppDef PosLab (1,10) PosInp (15,10)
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
  DialogBox "Wave Spectrum" ActTxt "Cha+WSP" CbkUpd PCCHAF TopLabel "Change Wave Spectrum" {
    ListBox "Name" Ident "Name" List "WaveSpec" ActTxt "+Nam" AppDef Init Prompt "Name of the Wave Spectrum"
        PosLab (1,1)
    Text "Description" Ident "Descr" Length 72 AppDef PosLab (1,6.1) PosInp (14,6.1) Width 40
    OptionMenu "Type" Ident "SpcTyp" AppDef Prompt "Select Type of Wave Spectrum" PosLab (1,7.4) PosInp (14,7.4) {
      OptionButton "General Gamma" IfAppState "SpcGamma" {
        Real "Hs"          Ident "GHs" AppDef Bounds <0:* PosLab (3,8.8) PosInp (16,8.8)
        Real "Tz"          Ident "GTz" AppDef Bounds <0:* PosLab (3,10.1) PosInp (16,10.1)
        Real "L Parameter" Ident "GSL" AppDef Bounds <0:* PosLab (3,11.4) PosInp (16,11.4)
        Real "N Parameter" Ident "GSN" AppDef Bounds <0:* PosLab (3,12.7) PosInp (16,12.7)
      }
      OptionButton "JONSWAP" IfAppState "SpcJonswap" {
        OptionMenu "Parameters" Ident "SHsAl" AppDef PosLab (3,8.8) PosInp (15,8.8) {
          OptionButton "Hs Tz" IfAppState "JonHsTz" {
            Real "Hs"      Ident "JHs" AppDef Bounds <0:* PosLab (5,10.2) PosInp (14,10.2)
            Real "Tz"      Ident "JTz" AppDef Bounds <0:* PosLab (5,11.5) PosInp (14,11.5)
            Real "Gamma"   Ident "JSHGam" AppDef Bounds <0:* PosLab (5,12.8) PosInp (14,12.8)
            Real "Sigma A" Ident "JSHSiA" AppDef Bounds <0:* PosLab (5,14.1) PosInp (14,14.1)
            Real "Sigma B" Ident "JSHSiB" AppDef Bounds <0:* PosLab (5,15.4) PosInp (14,15.4)
          }
          OptionButton "Alpha OmegaP" IfAppState "JonOmega" {
            Real "Alpha"   Ident "JAlp" AppDef Bounds <0:* PosLab (5,10.2) PosInp (14,10.2)
            Real "Omega P" Ident "JOmP" AppDef Bounds <0:* PosLab (5,11.5) PosInp (14,11.5)
            Real "Gamma"   Ident "JSAGam" AppDef Bounds <0:* PosLab (5,12.8) PosInp (14,12.8)
            Real "Sigma A" Ident "JSASiA" AppDef Bounds <0:* PosLab (5,14.1) PosInp (14,14.1)
            Real "Sigma B" Ident "JSASiB" AppDef Bounds <0:* PosLab (5,15.4) PosInp (14,15.4)
          }
        }
      }
      OptionButton "Pierson Moskowitz" IfAppState "SpcPM" {
        Real "Hs" Ident "PHs" AppDef Bounds <0:* PosLab (3,8.8) PosInp (7,8.8)
        Real "Tz" Ident "PTz" AppDef Bounds <0:* PosLab (3,10.1) PosInp (7,10.1)
      }
      OptionButton "User Specified" IfAppState "SpcUser" {
        Matrix ("Function","Frequency","Density") Ident ("Freq","Dens") AppDef Type ("Real","Real") Bounds (<0:*,<0:*)
            PosLab (3,8.8)
      }
      OptionButton "2D User Specified" IfAppState "SpcUS2D" {
        Real "Rotate referene frame" Ident "Rot" AppDef PosLab (3,8.8) PosInp (26,8.8)
      }
      OptionButton "Torsethaugen" IfAppState "SpcTh" {
        Real "Hs" Ident "THs" AppDef Bounds <0:* PosLab (3,8.8) PosInp (7,8.8)
        Real "Tp" Ident "TTp" AppDef Bounds <0:* PosLab (3,10.1) PosInp (7,10.1)
      }
      OptionButton "Ochi Hubble" IfAppState "SpcOcciHubb" {
        Real "Hs swell"    Ident "OHHss" AppDef Bounds <0:* PosLab (3,8.8) PosInp (16,8.8)
        Real "Tp swell"    Ident "OHTps" AppDef Bounds <0:* PosLab (3,10.1) PosInp (16,10.1)
        Real "Shape swell" Ident "OHShs" AppDef Bounds <0:* PosLab (3,11.4) PosInp (16,11.4)
        Real "Hs wind"     Ident "OHHsw" AppDef Bounds <0:* PosLab (3,12.7) PosInp (16,12.7)
        Real "Tp wind"     Ident "OHTpw" AppDef Bounds <0:* PosLab (3,14) PosInp (16,14)
        Real "Shape wind"  Ident "OHShw" AppDef Bounds <0:* PosLab (3,15.3) PosInp (16,15.3)
      }
      OptionButton "ISSC" IfAppState "SpcISSC" {
        Real "Hs"        Ident "IHs" AppDef Bounds <0:* PosLab (3,8.8) PosInp (14,8.8)
        Real "T1 (mean)" Ident "IT1" AppDef Bounds <0:* PosLab (3,10.1) PosInp (14,10.1)
      }
    }
    FinalButtons CbkAcc PCCHAF UpdateList "WaveSpec" Action ("OK","Apply","Cancel") PosLab (1,18.6)
  }
}

RSCreLTF: {
  DialogBox "Long Term Fatigue" ActTxt "Cre+LTF" CbkUpd PCCREF TopLabel "Create Long Term Fatigue" {
    MListBox "Response Variable" Ident "ResNam" ActTxt "+RNm" CbkFil PCCREF Type "Name" AppDef PosLab (1,1)
    MListBox "Wave Direction" Ident "WavDi1" List "WaveDirec" AppDef PosLab (23,1)
    ListBox "SN curve" Ident "SncD" List "SNCurve" LastAsDef PosLab (45,1)
    FinalButtons CbkAcc PCCREF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSCreLTR: {
  DialogBox "Long Term Response" ActTxt "Cre+LTR" CbkUpd PCCREF TopLabel "Create Long Term Response" {
    RadioBox "Type of Long term Response" Ident "LTRTyp" AppDef PosLab (1,1) {
      RadioButton "Response Variable" Ident "RVarBtn" Validate {
        MListBox "Response Variable" Ident "ResNam" ActTxt "+RNm" CbkFil PCCREF Type "Name" AppDef PosLab (30,1)
        MListBox "Wave Direction" Ident "WavDi1" List "WaveDirec" AppDef PosLab (52,1)
      }
      RadioButton "Slamming" Ident "SlamBtn" Validate IfState "NotUsed" {
        ListBox "Point Name" Ident "PoiNam" ActTxt "+PNm" CbkFil PCCREF Type "Name" PosLab (30,1)
        Real "Slamming Pressure" Ident "Slam" AppDef PosLab (30,6.1) PosInp (49,6.1)
        Real "Threshold Value"   Ident "Thres" AppDef PosLab (30,7.4) PosInp (49,7.4)
        MListBox "Wave Direction" Ident "WavDi2" List "WaveDirec" AppDef PosLab (30,8.7)
      }
      RadioButton "No Weibull-fit" Ident "RVNWBtn" Validate {
        MListBox "Response Variable" Ident "ResNamNW" ActTxt "+RNW" CbkFil PCCREF Type "Name" AppDef PosLab (30,1)
        MListBox "Wave Direction" Ident "WavDi1NW" List "WaveDirec" AppDef PosLab (52,1)
      }
    }
    FinalButtons CbkAcc PCCREF Action ("OK","Apply","Cancel") PosLab (1,14.2)
  }
}

RSCreRCS: {
  DialogBox "Response Co Spectrum" ActTxt "Cre+RCS" CbkUpd PCCREF TopLabel "Create Response Co Spectrum" {
    ListBox "Response 1" Ident "Resp1" ActTxt "+R1N" CbkFil PCCREF Type "Name" Prompt "First Response Variable"
        PosLab (1,1)
    ListBox "Response 2" Ident "Resp2" ActTxt "+R2N" CbkFil PCCREF Type "Name" Prompt "Second Response Variable"
        PosLab (23,1)
    MListBox "Wave Direction" Ident "WavDir" List "WaveDirec" AppDef PosLab (45,1)
    MListBox "Wave Spectrum" Ident "WavSpc" List "WaveSpec" AppDef PosLab (67,1)
    ListBox "Wave Spreading Function" Ident "WavSpr" List "WaveSprN" AppDef PosLab (1,6.1)
    FinalButtons CbkAcc PCCREF Action ("OK","Apply","Cancel") PosLab (1,11.5)
  }
}

RSCreRSpc: {
  DialogBox "Response Spectrum" ActTxt "Cre+RSp" CbkUpd PCCREF TopLabel "Create Response Spectrum" {
    MListBox "Response Variable" Ident "ResNam" ActTxt "+RNm" CbkFil PCCREF Type "Name" AppDef PosLab (1,1)
    MListBox "Wave Direction" Ident "WavDir" List "WaveDirec" AppDef PosLab (23,1)
    MListBox "Wave Spectrum" Ident "WavSpc" List "WaveSpec" AppDef PosLab (45,1)
    ListBox "Wave Spreading Function" Ident "WavSpr" List "WaveSprN" AppDef PosLab (67,1)
    FinalButtons CbkAcc PCCREF Action ("OK","Apply","Cancel") PosLab (1,6.4)
  }
}

RSCreRVar: {
  DialogBox "Response Variable" ActTxt "Cre+RVa" CbkUpd PCCREF TopLabel "Create Response Variable" {
    Name "Name"        Ident "Name" UpperCase Length 8 ActTxt "+Nam" CbkAcc PCCREF PosLab (1,1) PosInp (16,1)
    Text "Description" Ident "Descr" Length 72 PosLab (1,2.3) PosInp (16,2.3) Width 40
    OptionMenu "Response Type" Ident "RType" AppDef PosLab (1,3.6) PosInp (16,3.6) {
      OptionButton "Combined Motion" Ident "CombMot" Validate {
        ListBox "Point Name" Ident "PoiNam" ActTxt "+PNm" CbkFil PCCREF Type "Name" Validate PosLab (3,5)
        MListBox "Response Variable" Ident "ResNam" ActTxt "+RCN" CbkFil PCCREF Type "Name" AppDef Validate
            PosLab (25,5)
        OptionMenu "Type of Motion" Ident "MType" AppDef PosLab (3,10.1) PosInp (25,10.1) {
          OptionButton "Acceleration" OptionButton "Displacement" OptionButton "Velocity"
        }
        OptionMenu "Relative or Absolute" Ident "RelAbs" AppDef PosLab (3,11.4) PosInp (25,11.4) {
          OptionButton "Absolute" {
            OptionMenu "Mode of Motion" Ident "AMode" AppDef PosLab (5,12.8) PosInp (21,12.8) {
              OptionButton "X" OptionButton "Y" OptionButton "Z"
            }
          }
          OptionButton "Relative" {
            OptionMenu "Mode of Motion" Ident "RMode" AppDef PosLab (5,12.8) PosInp (21,12.8) { OptionButton "Z" }
          }
        }
      }
      OptionButton "First Derivated" Ident "FirstDer" Validate {
        ListBox "Response Variable Name" Ident "FirNam" ActTxt "+RFN" CbkFil PCCREF Type "Name" Validate PosLab (3,5)
      }
      OptionButton "General Combination" Ident "GenComb" Validate {
        Matrix ("Combination","Response","Factor") Ident ("GResp","Fact") Type ("Name","Real") AppDef Bounds (*:*,*:*)
            Validate PosLab (3,5)
      }
      OptionButton "Second Derivated" Ident "SecondDer" Validate {
        ListBox "Response Variable Name" Ident "SecNam" ActTxt "+RSN" CbkFil PCCREF Type "Name" Validate PosLab (3,5)
      }
      OptionButton "User Specified" {
        RadioBox "Forward-speed or not" Ident "Spedopt" Prompt "Speed options" PosLab (3,5) {
          RadioButton "Zero-speed" Transparent {
            Real "Water Depth" Ident "Depth" Bounds <0:* PosLab (26,5) PosInp (39,5)
            Matrix ("Variable Contents","Wave Direction","Wave Frequency","Real","Imaginary")
                Ident ("UDir","UFreq","Real","Imag") Type ("Real","Real","Real","Real") AppDef
                Bounds ([-180:360],<0:*,*:*,*:*) PosLab (26,6.3)
          }
          RadioButton "Speed-included" {
            Real "Water Depth" Ident "SDepth" Bounds <0:* PosLab (68,5) PosInp (81,5)
            Matrix ("Variable Contents","Froude number","Wave Direction","Wave Frequency","Real","Imaginary")
                Ident ("SFronu","SUDir","SUFreq","SReal","SImag") Type ("Real","Real","Real","Real","Real") AppDef
                Bounds (<0:*,[-180:360],<0:*,*:*,*:*) PosLab (68,6.3)
          }
        }
      }
    }
    FinalButtons CbkAcc PCCREF Init UpdateList ("FroudeList","WaveDirec") Action ("OK","Apply","Cancel")
        PosLab (1,19.2)
  }
}

RSCreSTR: {
  DialogBox "Short Term Response" ActTxt "Cre+STR" CbkUpd PCCREF TopLabel "Create Short Term Response" {
    MListBox "Response Variable" Ident "ResNam" ActTxt "+RNm" CbkFil PCCREF Type "Name" AppDef PosLab (1,1)
    MListBox "Wave Direction" Ident "WavDir" List "WaveDirec" AppDef PosLab (23,1)
    Name "Wave spectrum Prefix"   Ident "Prefix" Length 4 UpperCase PosLab (1,6.1) PosInp (23,6.1)
    Integer "Minimum Sequence No" Ident "MinS" Bounds [1:* Length 4 PosLab (1,7.4) PosInp (23,7.4)
    Integer "Maximum Sequence No" Ident "MaxS" Bounds [1:* Length 4 PosLab (1,8.7) PosInp (23,8.7)
    ListBox "Wave Spreading Function" Ident "WavSpr" List "WaveSprN" AppDef PosLab (1,10)
    FinalButtons CbkAcc PCCREF Action ("OK","Apply","Cancel") PosLab (1,15.4)
  }
}

RSCreSPP: {
  DialogBox "Specific Point" ActTxt "Cre+SPP" TopLabel "Create Specific Point" {
    Name "Name"         Ident "Name" UpperCase Length 8 ActTxt "+Nam" CbkAcc PCCREF PosLab (1,1) PosInp (15,1)
    Text "Description"  Ident "Descr" Length 72 PosLab (1,2.3) PosInp (15,2.3) Width 40
    Real "X Coordinate" Ident "XCoor" PosLab (1,3.6) PosInp (15,3.6)
    Real "Y Coordinate" Ident "YCoor" PosLab (1,4.9) PosInp (15,4.9)
    Real "Z Coordinate" Ident "ZCoor" PosLab (1,6.2) PosInp (15,6.2)
    FinalButtons CbkAcc PCCREF Action ("OK","Apply","Cancel") PosLab (1,7.8)
  }
}

RSCreSPR: {
  DialogBox "Speed-reduction curve" ActTxt "Cre+SPR" CbkUpd PCCREF TopLabel "Speed-reduction curve" {
    Name "Name"        Ident "Name" UpperCase Length 8 ActTxt "+Nam" CbkAcc PCCREF PosLab (1,1) PosInp (14,1)
    Text "Description" Ident "Descr" Length 72 PosLab (1,2.3) PosInp (14,2.3) Width 40
    Matrix ("Hs Froude","Significant wave height","Froude number") Ident ("UHs","UFro") Type ("Real","Real") AppDef
        PosLab (1,3.6)
    FinalButtons CbkAcc PCCREF Action ("OK","Apply","Cancel") PosLab (1,13.2)
  }
}

RSCreWSpec: {
  DialogBox "Wave Spectrum" ActTxt "Cre+WSP" CbkUpd PCCREF TopLabel "Create Wave Spectrum" {
    Name "Name"        Ident "Name" UpperCase Length 8 NotFromList "WaveSpec" ActTxt "+Nam" CbkAcc PCCREF PosLab (1,1)
        PosInp (16,1)
    Text "Description" Ident "Descr" Length 72 PosLab (1,2.3) PosInp (16,2.3) Width 40
    OptionMenu "Spectrum Type" Ident "SpcTyp" AppDef PosLab (1,3.6) PosInp (16,3.6) {
      OptionButton "General Gamma" {
        OptionMenu "Single or Full Range" Ident "GSFR" AppDef PosLab (3,5) PosInp (25,5) {
          OptionButton "Full Range" {
            Real "Minimum Tz"  Ident "GTzMin" Bounds <0:* PosLab (5,6.4) PosInp (18,6.4)
            Real "Maximum Tz"  Ident "GTzMax" Bounds <0:* PosLab (5,7.7) PosInp (18,7.7)
            Real "Increment"   Ident "GInc" Bounds <0:* PosLab (5,9) PosInp (18,9)
            Real "L Parameter" Ident "GFL" AppDef Bounds <0:* PosLab (5,10.3) PosInp (18,10.3)
            Real "N Parameter" Ident "GFN" AppDef Bounds <0:* PosLab (5,11.6) PosInp (18,11.6)
          }
          OptionButton "Scatter Diagram" IfFlag "WaveScat" {
            ListBox "Wave Scatter Diagram" Ident "GSDNam" Type "Name" List "WaveScat" PosLab (5,6.4)
            Real "L Parameter" Ident "GSDL" AppDef Bounds <0:* PosLab (5,11.5) PosInp (18,11.5)
            Real "N Parameter" Ident "GSDN" AppDef Bounds <0:* PosLab (5,12.8) PosInp (18,12.8)
          }
          OptionButton "Single" {
            Real "Hs"          Ident "GHs" Bounds <0:* PosLab (5,6.4) PosInp (18,6.4)
            Real "Tz"          Ident "GTz" Bounds <0:* PosLab (5,7.7) PosInp (18,7.7)
            Real "L Parameter" Ident "GSL" AppDef Bounds <0:* PosLab (5,9) PosInp (18,9)
            Real "N Parameter" Ident "GSN" AppDef Bounds <0:* PosLab (5,10.3) PosInp (18,10.3)
          }
        }
      }
      OptionButton "JONSWAP" {
        OptionMenu "Single or Full Range" Ident "JSFR" AppDef PosLab (3,5) PosInp (25,5) {
          OptionButton "Full Range" {
            OptionMenu "Parameters" Ident "FHsAl" AppDef PosLab (5,6.4) PosInp (17,6.4) {
              OptionButton "Hs Tz" {
                Real "Minimum Tz" Ident "JTzMin" Bounds <0:* PosLab (7,7.8) PosInp (19,7.8)
                Real "Maximum Tz" Ident "JTzMax" Bounds <0:* PosLab (7,9.1) PosInp (19,9.1)
                Real "Increment"  Ident "JTInc" Bounds <0:* PosLab (7,10.4) PosInp (19,10.4)
                Real "Gamma"      Ident "JFHGam" AppDef Bounds <0:* PosLab (7,11.7) PosInp (19,11.7)
                Real "Sigma A"    Ident "JFHSiA" AppDef Bounds <0:* PosLab (7,13) PosInp (19,13)
                Real "Sigma B"    Ident "JFHSiB" AppDef Bounds <0:* PosLab (7,14.3) PosInp (19,14.3)
              }
              OptionButton "Alpha OmegaP" {
                Real "Min OmegaP" Ident "JOmPMin" Bounds <0:* PosLab (7,7.8) PosInp (19,7.8)
                Real "Max OmegaP" Ident "JOmPMax" Bounds <0:* PosLab (7,9.1) PosInp (19,9.1)
                Real "Increment"  Ident "JAInc" Bounds <0:* PosLab (7,10.4) PosInp (19,10.4)
                Real "Gamma"      Ident "JFAGam" AppDef Bounds <0:* PosLab (7,11.7) PosInp (19,11.7)
                Real "Sigma A"    Ident "JFASiA" AppDef Bounds <0:* PosLab (7,13) PosInp (19,13)
                Real "Sigma B"    Ident "JFASiB" AppDef Bounds <0:* PosLab (7,14.3) PosInp (19,14.3)
              }
            }
          }
          OptionButton "Scatter Diagram" {
            ListBox "Wave Scatter Diagram" Ident "JSDNam" Type "Name" List "WaveScat" PosLab (5,6.4)
            Real "Gamma"   Ident "JSDGam" AppDef Bounds <0:* PosLab (5,11.5) PosInp (14,11.5)
            Real "Sigma A" Ident "JSDSiA" AppDef Bounds <0:* PosLab (5,12.8) PosInp (14,12.8)
            Real "Sigma B" Ident "JSDSiB" AppDef Bounds <0:* PosLab (5,14.1) PosInp (14,14.1)
          }
          OptionButton "Single" {
            OptionMenu "Parameters" Ident "SHsAl" AppDef PosLab (5,6.4) PosInp (17,6.4) {
              OptionButton "Hs Tz" {
                Real "Hs"      Ident "JHs" Bounds <0:* PosLab (7,7.8) PosInp (16,7.8)
                Real "Tz"      Ident "JTz" Bounds <0:* PosLab (7,9.1) PosInp (16,9.1)
                Real "Gamma"   Ident "JSHGam" AppDef Bounds <0:* PosLab (7,10.4) PosInp (16,10.4)
                Real "Sigma A" Ident "JSHSiA" AppDef Bounds <0:* PosLab (7,11.7) PosInp (16,11.7)
                Real "Sigma B" Ident "JSHSiB" AppDef Bounds <0:* PosLab (7,13) PosInp (16,13)
              }
              OptionButton "Alpha OmegaP" {
                Real "Alpha"   Ident "JAlp" Bounds <0:* PosLab (7,7.8) PosInp (16,7.8)
                Real "Omega P" Ident "JOmP" Bounds <0:* PosLab (7,9.1) PosInp (16,9.1)
                Real "Gamma"   Ident "JSAGam" AppDef Bounds <0:* PosLab (7,10.4) PosInp (16,10.4)
                Real "Sigma A" Ident "JSASiA" AppDef Bounds <0:* PosLab (7,11.7) PosInp (16,11.7)
                Real "Sigma B" Ident "JSASiB" AppDef Bounds <0:* PosLab (7,13) PosInp (16,13)
              }
            }
          }
        }
      }
      OptionButton "Pierson Moskowitz" {
        OptionMenu "Single or Full Range" Ident "PSFR" AppDef PosLab (3,5) PosInp (25,5) {
          OptionButton "Full Range" {
            Real "Minimum Tz" Ident "PTzMin" Bounds <0:* PosLab (5,6.4) PosInp (17,6.4)
            Real "Maximum Tz" Ident "PTzMax" Bounds <0:* PosLab (5,7.7) PosInp (17,7.7)
            Real "Increment"  Ident "PInc" Bounds <0:* PosLab (5,9) PosInp (17,9)
          }
          OptionButton "Scatter Diagram" {
            ListBox "Wave Scatter Diagram" Ident "PSDNam" Type "Name" List "WaveScat" PosLab (5,6.4)
          }
          OptionButton "Single" {
            Real "Hs" Ident "PHs" Bounds <0:* PosLab (5,6.4) PosInp (9,6.4)
            Real "Tz" Ident "PTz" Bounds <0:* PosLab (5,7.7) PosInp (9,7.7)
          }
        }
      }
      OptionButton "User Specified" {
        Matrix ("Function","Frequency","Density") Ident ("Freq","Dens") Type ("Real","Real") AppDef Bounds (<0:*,<0:*)
            PosLab (3,5)
      }
      OptionButton "2D User Specified" {
        Matrix ("Function","Heading","Frequency","Density") Ident ("Head","Freq-2D","Dens-2D")
            Type ("Real","Real","Real") AppDef Bounds ([-180:360],<0:*,[0:*) PosLab (3,5)
      }
      OptionButton "Torsethaugen" {
        OptionMenu "Single or Full Range" Ident "TSFR" AppDef PosLab (3,5) PosInp (25,5) {
          OptionButton "Full Range" {
            Real "Minimum Tp" Ident "TTpMin" Bounds <0:* PosLab (5,6.4) PosInp (17,6.4)
            Real "Maximum Tp" Ident "TTpMax" Bounds <0:* PosLab (5,7.7) PosInp (17,7.7)
            Real "Increment"  Ident "TInc" Bounds <0:* PosLab (5,9) PosInp (17,9)
          }
          OptionButton "Single" {
            Real "Hs" Ident "THs" Bounds <0:* PosLab (5,6.4) PosInp (9,6.4)
            Real "Tp" Ident "TTp" Bounds <0:* PosLab (5,7.7) PosInp (9,7.7)
          }
        }
      }
      OptionButton "Ochi Hubble" {
        OptionMenu "Range Alternative" Ident "OHFR" AppDef PosLab (3,5) PosInp (22,5) {
          OptionButton "Single" {
            Real "Hs swell"    Ident "OHHss" Bounds <0:* PosLab (5,6.4) PosInp (18,6.4)
            Real "Tp swell"    Ident "OHTps" Bounds <0:* PosLab (5,7.7) PosInp (18,7.7)
            Real "Shape swell" Ident "OHShs" Bounds <0:* PosLab (5,9) PosInp (18,9)
            Real "Hs wind"     Ident "OHHsw" Bounds <0:* PosLab (5,10.3) PosInp (18,10.3)
            Real "Tp wind"     Ident "OHTpw" Bounds <0:* PosLab (5,11.6) PosInp (18,11.6)
            Real "Shape wind"  Ident "OHShw" Bounds <0:* PosLab (5,12.9) PosInp (18,12.9)
          }
        }
      }
      OptionButton "ISSC" {
        OptionMenu "Single or Full Range" Ident "ISFR" AppDef PosLab (3,5) PosInp (25,5) {
          OptionButton "Full Range" {
            Real "Minimum T1" Ident "IT1Min" Bounds <0:* PosLab (5,6.4) PosInp (17,6.4)
            Real "Maximum T1" Ident "IT1Max" Bounds <0:* PosLab (5,7.7) PosInp (17,7.7)
            Real "Increment"  Ident "IInc" Bounds <0:* PosLab (5,9) PosInp (17,9)
          }
          OptionButton "ISSC Scatter Diagram" {
            ListBox "Wave Scatter Diagram" Ident "ISDNam" Type "Name" List "WaveStat" PosLab (5,6.4)
          }
          OptionButton "Single" {
            Real "Hs"        Ident "IHs" Bounds <0:* PosLab (5,6.4) PosInp (16,6.4)
            Real "T1 (mean)" Ident "IT1" Bounds <0:* PosLab (5,7.7) PosInp (16,7.7)
          }
        }
      }
    }
    FinalButtons CbkAcc PCCREF UpdateList "WaveSpec" Action ("OK","Apply","Cancel") PosLab (1,16.5)
  }
}

RSCreWork: {
  DialogBox "Workability" ActTxt "Cre+Wor" CbkUpd PCCREF TopLabel "Create Workability" {
    Name "Name"        Ident "Name" UpperCase Length 8 ActTxt "+Nam" CbkAcc PCCREF PosLab (1,1) PosInp (14,1)
    Text "Description" Ident "Descr" Length 72 PosLab (1,2.3) PosInp (14,2.3) Width 40
    Matrix ("Variables","Response","Allowable Level") Ident ("Resp","Allow") Type ("Name","Real") AppDef
        Bounds (*:*,<0:*) PosLab (1,3.6)
    MListBox "Wave Direction" Ident "WavDir" List "WaveDirec" AppDef PosLab (43,3.6)
    FinalButtons CbkAcc PCCREF Init Action ("OK","Apply","Cancel") PosLab (1,13.2)
  }
}
)menu";
}
