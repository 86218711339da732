// bars.cpp
//
// What the user finds when the program waits: the menu bar with its commands. Before it stand the start-up dialog,
// the lists from which dialogs offer their values, and the Debug menu, which only shows with obsolete items.
//
// An entry that tests the state "Time" or "NotUsed" never shows: nothing sets these.

#include "application/menu/menu.h"

// Returns the text as a raw string, so quotes need no escape and it ends only at the bracket
// followed by menu and a quote. Action texts mostly follow the path through the menus: Print,
// Matrix, Body Mass has "Pri+Mat+BMa". Several buttons share one callback, PCPRIF for instance,
// and differ in that text, so the two must be changed together. Plot and Exit each stand twice,
// under File and in the bar itself, with the same action text and callback. DebugCbk is defined
// between the two bars and is named by the first. Conditions can be combined, such as IfAppState
// with IfState.
std::string menutext::Bars() {
  return R"menu(
QUARNELO:
TorvaDbs ActTxt "Initiate" UpperCase CbkUpd PCINIT CbkAcc PCINIT

DefineList "Wave Spectrum"             Ident "WaveSpec"         Type "Name" ActTxt "WaveSpec"         CbkFil EFCLST
DefineList "Wave Statistics"           Ident "WaveStat"         Type "Name" ActTxt "WaveStat"         CbkFil EFCLST
DefineList "Scatter Diagram"           Ident "WaveScat"         Type "Name" ActTxt "WaveScat"         CbkFil EFCLST
DefineList "Wave Spreading Function"   Ident "WaveSpr"          Type "Name" ActTxt "WaveSpr"          CbkFil EFCLST
DefineList "Wave Spreading Function"   Ident "WaveSprN"         Type "Name" ActTxt "WaveSprN"         CbkFil EFCLST
DefineList "Wave Direction"            Ident "WaveDirec"        Type "Real" ActTxt "WaveDirec"        CbkFil EFCLST
DefineList "Wave Direction"            Ident "WaveDirD"         Type "Real" ActTxt "WaveDirD"         CbkFil EFCLST
DefineList "SN Curve"                  Ident "SNCurve"          Type "Name" ActTxt "SNCurve"          CbkFil EFCLST
DefineList "User defined SN Curve"     Ident "SNCuser"          Type "Name" ActTxt "SNCuser"          CbkFil EFCLST
DefineList "SN Curve ABS"              Ident "SNCrvABS"         Type "Text" ActTxt "SNCrvABS"         CbkFil EFCLST
DefineList "SN Curve API"              Ident "SNCrvAPI"         Type "Text" ActTxt "SNCrvAPI"         CbkFil EFCLST
DefineList "SN Curve KAL Old"          Ident "SNCrvKALOld"      Type "Text" ActTxt "SNCrvKALOld"      CbkFil EFCLST
DefineList "SN Curve KAL RP-C203-2010" Ident "SNCrvKAL2010C203" Type "Text" ActTxt "SNCrvKAL2010C203" CbkFil EFCLST
DefineList "SN Curve KAL CN-30.5 2010" Ident "SNCrvKAL2010N307" Type "Text" ActTxt "SNCrvKAL2010N307" CbkFil EFCLST
DefineList "SN Curve DOE"              Ident "SNCrvDOE"         Type "Text" ActTxt "SNCrvDOE"         CbkFil EFCLST
DefineList "SN Curve HSE"              Ident "SNCrvHSE"         Type "Text" ActTxt "SNCrvHSE"         CbkFil EFCLST
DefineList "SN Curve NORSOK"           Ident "SNCrvNO"          Type "Text" ActTxt "SNCrvNO"          CbkFil EFCLST
DefineList "SN Curve NS 3472"          Ident "SNCrvNS"          Type "Text" ActTxt "SNCrvNS"          CbkFil EFCLST
DefineList "SN Curve All"              Ident "SNCrvAll"         Type "Text" ActTxt "SNCrvAll"         CbkFil EFCLST
DefineList "SN Curve New"              Ident "SNCurveNew"       Type "Text" ActTxt "SNCurveNew"       CbkFil EFCLST
DefineList "Froude number"             Ident "FroudeList"       Type "Real" ActTxt "Froude"           CbkFil PCLSTF

MenuBar
{
  PullDownMenu "Debug" Obsolete
  {
    MenuButton "Visible" ActTxt "Dbg+Vis" CbkAcc GlDebugVisCbk Nolog
    MenuButton "Hidden" ActTxt "Dbg+Hid" CbkAcc GlDebugVisCbk Nolog
    RefCopy DialogBox DebugCbk PosGlob (300,300)
  }
}

DebugCbk: {
  DialogBox "Callback" ActTxt "Dbg+Cbk" CbkUpd GlDebugCbkCbk Select LastAsDef TopLabel "Debug: Callback Options"
      Nolog {
    OptionMenu "Header" Ident "Header" AppDef PosLab (1,1) PosInp (19,1) {
      OptionButton "Off" OptionButton "Error" OptionButton "All"
    }
    OptionMenu "XS Print Switch" Ident "XSPr" AppDef PosLab (1,2.3) PosInp (19,2.3) {
      OptionButton "Off" OptionButton "Error" OptionButton "All"
    }
    OptionMenu "Data buffer dump" Ident "Buffer" AppDef PosLab (1,3.6) PosInp (19,3.6) {
      OptionButton "Off" OptionButton "From Glimra" OptionButton "To Glimra" OptionButton "All"
    }
    FinalButtons CbkAcc GlDebugCbkCbk Action ("OK","Apply","Cancel") PosLab (1,5.2)
  }
}

MenuBar "# " SetState "Freq"
{
  PullDownMenu "File" HelpKey "Menu File"
  {
    PullDownMenu "Open" IfState "Time" { MenuButton "Results InterFace File" ActTxt "Fil+Ope" }
    RefCopy DialogBox Read PosGlob (100,145) IfState "Freq"
    Separator
    MenuButton "Plot" HelpKey "Plot" ActTxt "Plo" CbkAcc PCPLOT JnlReplace "PLOT"
    Separator
    MenuButton "Exit" HelpKey "Exit" ActTxt "Fil+Exit" CbkAcc PCEXIT Exit Nolog
  }

  PullDownMenu "Assign" HelpKey "Menu Assign" IfState "Freq"
  {
    RefCopy DialogBox EFAssIndWav PosGlob (700,0) IfState "NotUsed"
    RefCopy DialogBox EFAssSNTcorr PosGlob (700,0) IfFlag "SNCurve" IfState "NotUsed"
    RefCopy DialogBox EFAssWavDiP PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox EFAssWavSpS PosGlob (100,130) IfState "Freq"
    RefCopy DialogBox EFAssWavSpr PosGlob (100,160) IfState "Freq"
    RefCopy DialogBox EFAssWavSta PosGlob (100,175) IfState "Freq"
    RefCopy DialogBox RSAssSpcDir PosGlob (100,175) IfState "Freq"
  }

  PullDownMenu "Change" HelpKey "Menu Change"
  {
    RefCopy DialogBox RSChaLTF PosGlob (100,145) IfAppState "Fatigue" IfState "Freq"
    RefCopy DialogBox RSChaLTR PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox RSChaMat PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox RSChaRVar PosGlob (100,110) IfState "Freq"
    RefCopy DialogBox EFChaSNcurv PosGlob (700,0) IfFlag "SNCurve"
    RefCopy DialogBox RSChaSPP PosGlob (100,130) IfState "Freq"
    RefCopy DialogBox RSChaWSpecOld PosGlob (100,150) IfState "NotUsed"
    RefCopy DialogBox RSChaWSpec PosGlob (100,150) IfState "Freq"
    RefCopy DialogBox EFChaWavSpr PosGlob (100,170) IfState "Freq"
    RefCopy DialogBox EFChaWavSta PosGlob (100,190) IfState "Freq"
  }

  PullDownMenu "Create" HelpKey "Menu Create"
  {
    RefCopy DialogBox RSCreLTF PosGlob (100,145) IfAppState "Fatigue" IfState "Freq"
    RefCopy DialogBox RSCreLTR PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox RSCreRCS PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox RSCreRSpc PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox RSCreRVar PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox RSCreSTR PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox EFCreSNcurv PosGlob (700,0)
    RefCopy DialogBox RSCreSPP PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox RSCreSPR PosGlob (100,145) IfState "Freq"
    MenuButton "Time Series Combination" IfState "Time"
    MenuButton "Transfer Function" IfState "Time"
    RefCopy DialogBox RSCreWSpec PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox EFCreWavSpr PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox EFCreWavSta PosGlob (100,130) IfState "Freq"
    RefCopy DialogBox RSCreWork PosGlob (100,145) IfState "Freq"
  }

  PullDownMenu "Define" HelpKey "Menu Define"
  {
    MenuButton "Averaging of Spectrum" IfState "Time"
    RefCopy DialogBox RSDefCons PosGlob (100,0) IfState "Freq"
    RefCopy DialogBox RSDefFreq PosGlob (100,0) IfState "Freq"
    RefCopy DialogBox RSDefLTP PosGlob (100,0) IfState "Freq"
    RefCopy DialogBox RSDefPres PosGlob (100,0) IfState "Freq"
    RefCopy DialogBox EFDefRFpar PosGlob (100,0) IfState "NotUsed"
    MenuButton "Rainflow Counting Parameters" IfState "NotUsed"
    PullDownMenu "Removal of Mean and Drift" IfState "Time"
    {
      MenuButton "Remove Mean"
      MenuButton "Remove Drift"
      MenuButton "Remove Both"
      MenuButton "No Removal"
    }
    RefCopy DialogBox RSDefRetP PosGlob (100,0) IfState "Freq"
    MenuButton "Sea State Duration" IfState "Time"
    MenuButton "Shape or Force Diagram Data" IfState "Time"
    PullDownMenu "Smoothing of Spectrum" IfState "Time" { MenuButton "Off" MenuButton "On" }
    RefCopy DialogBox RSDefSpRed PosGlob (100,0) IfState "Freq"
    RefCopy DialogBox RSStrOri PosGlob (100,0) IfState "Freq"
    MenuButton "Time Range" IfState "Time"
  }

  PullDownMenu "Delete" HelpKey "Menu Delete" Destroys
  {
    PullDownMenu "Long Term Response" IfState "Freq"
    {
      RefCopy DialogBox RSDelLTRRVar PosGlob (100,145) IfState "Freq"
      RefCopy DialogBox RSDelLTRSlam PosGlob (120,145) IfState "NotUsed"
    }
    RefCopy DialogBox RSDelLTF PosGlob (120,145) IfAppState "Fatigue" IfState "Freq"
    RefCopy DialogBox RSDelRCS PosGlob (140,145) IfState "Freq"
    RefCopy DialogBox RSDelRSpc PosGlob (160,145) IfState "Freq"
    RefCopy DialogBox RSDelRVar PosGlob (180,145) IfState "Freq"
    RefCopy DialogBox RSDelSTR PosGlob (200,145) IfState "Freq"
    RefCopy DialogBox EFDelSNcurv PosGlob (700,0) IfFlag "SNCurve"
    RefCopy DialogBox RSDelSPP PosGlob (220,145) IfState "Freq"
    RefCopy DialogBox RSDelSPD PosGlob (220,145) IfState "Freq"
    MenuButton "Time Series Combination" IfState "Time"
    MenuButton "Transfer Function" IfState "Time"
    RefCopy DialogBox RSDelWSpc PosGlob (240,145) IfState "Freq"
    RefCopy DialogBox EFDelWavSpr PosGlob (260,145) IfState "Freq"
    RefCopy DialogBox EFDelWavSta PosGlob (280,145) IfState "Freq"
    RefCopy DialogBox RSDelWork PosGlob (300,145) IfState "Freq"
  }

  PullDownMenu "Display" HelpKey "Menu Display"
  {
    MenuButton "Extreme Value Statistics" IfState "Time"
    PullDownMenu "Force Diagram" IfState "Time"
    {
      MenuButton "NXXE"
      MenuButton "NXX"
      MenuButton "NXY"
      MenuButton "NXZ"
      MenuButton "MXX"
      MenuButton "MXY"
      MenuButton "MXZ"
    }
    PullDownMenu "Long Term Response" IfState "Freq"
    {
      RefCopy DialogBox RSDisLTRRVar PosGlob (200,110)
      RefCopy DialogBox RSDisLTRSlam PosGlob (200,130) IfState "NotUsed"
      RefCopy DialogBox RSDisLTRSFD PosGlob (200,150)
    }
    PullDownMenu "Matrix" IfState "Freq"
    {
      RefCopy DialogBox RSDisMatAdM PosGlob (200,170)
      RefCopy DialogBox RSDisMatPotD PosGlob (200,190)
      RefCopy DialogBox RSDisMatTotD PosGlob (200,210)
    }
    RefCopy DialogBox RSDisRCS PosGlob (200,230) IfState "Freq"
    RefCopy DialogBox RSDisRSpc PosGlob (200,250) IfState "Freq"
    RefCopy DialogBox RSDisRVar PosGlob (200,270) IfState "Freq"
    RefCopy DialogBox RSDisSFD PosGlob (200,290) IfState "Freq"
    PullDownMenu "Shape" IfState "Time"
    {
      MenuButton "XY Plane"
      MenuButton "XZ Plane"
      MenuButton "YZ Plane"
      MenuButton "YX Plane"
      MenuButton "ZX Plane"
      MenuButton "ZY Plane"
    }
    RefCopy DialogBox RSDisSTR PosGlob (200,310) IfState "Freq"
    RefCopy DialogBox RSDisSPC PosGlob (200,310) IfState "Freq"
    RefCopy DialogBox EFDisSNcurv PosGlob (200,330) IfFlag "SNCurve"
    RefCopy DialogBox EFDisSNcrvLt PosGlob (200,340) IfFlag "SNCurve"
    RefCopy DialogBox RSDisSPP PosGlob (200,350) IfState "Freq"
    MenuButton "Spectrum" IfState "Time"
    MenuButton "Time Series" IfState "Time"
    MenuButton "Transfer Function" IfState "Time"
    RefCopy DialogBox EFDisWSpc PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox EFDisWSpr PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox EFDisWSta PosGlob (100,145) IfState "NotUsed"
    MenuButton "Refresh" HelpKey "Refresh" ActTxt "Dis+Ref" CbkAcc PCPLOT
  }

  MenuButton "Plot" HelpKey "Plot" ActTxt "Plo" CbkAcc PCPLOT Line

  PullDownMenu "Print" HelpKey "Menu Print"
  {
    MenuButton "Data Set" HelpKey "Print data set" ActTxt "Pri+Dat" CbkAcc PCPRIF IfState "Freq"
    MenuButton "Extreme Value Statistics" IfState "Time"
    MenuButton "General Time Series" IfState "Time"
    MenuButton "Limitations" HelpKey "Print limitations" ActTxt "Pri+Lim" CbkAcc PCPRIF IfState "Freq"
    RefCopy DialogBox RSPriLTR PosGlob (100,145)
    RefCopy DialogBox RSPriLTF PosGlob (100,145) IfAppState "Fatigue"
    PullDownMenu "Matrix" IfState "Freq"
    {
      RefCopy DialogBox RSPriMatAdM PosGlob (200,170)
      MenuButton "Body Mass" HelpKey "Print body matrix" ActTxt "Pri+Mat+BMa" CbkAcc PCPRIF
      RefCopy DialogBox RSPriMatPotD PosGlob (200,180)
      MenuButton "Restoring" HelpKey "Print body matrix" ActTxt "Pri+Mat+Res" CbkAcc PCPRIF
      RefCopy DialogBox RSPriMatTotD PosGlob (200,200)
      MenuButton "Viscous Damping" HelpKey "Print body matrix" ActTxt "Pri+Mat+Vis" CbkAcc PCPRIF
    }
    PullDownMenu "Overview" HelpKey "Print overview" IfState "Freq"
    {
      MenuButton "All" ActTxt "Pri+Ovv+All" CbkAcc PCPRIF
      MenuButton "Long Term Response" ActTxt "Pri+Ovv+LTR" CbkAcc PCPRIF
      MenuButton "Matrix" ActTxt "Pri+Ovv+Mat" CbkAcc PCPRIF
      MenuButton "Response Co Spectrum" ActTxt "Pri+Ovv+RCS" CbkAcc PCPRIF
      MenuButton "Response Spectrum" ActTxt "Pri+Ovv+RSp" CbkAcc PCPRIF
      MenuButton "Response Variable" ActTxt "Pri+Ovv+RVa" CbkAcc PCPRIF
      MenuButton "Short Term Response" ActTxt "Pri+Ovv+STR" CbkAcc PCPRIF
      MenuButton "Specific Point" ActTxt "Pri+Ovv+SPP" CbkAcc PCPRIF
      MenuButton "Wave Spectrum" ActTxt "Pri+Ovv+WSP" CbkAcc PCPRIF
      MenuButton "Wave Spreading Function" ActTxt "Pri+Ovv+WSF" CbkAcc PCPRIF
      MenuButton "Wave Statistics" ActTxt "Pri+Ovv+WSt" CbkAcc PCPRIF
      MenuButton "Workability Analysis" ActTxt "Pri+Ovv+Wor" CbkAcc PCPRIF
    }
    MenuButton "Rainflow Counting" IfState "Time"
    RefCopy DialogBox RSPriRCS PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox RSPriRSpc PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox RSPriRVar PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox RSPri2ST PosGlob (100,145) IfAppState "SecStat" IfState "Freq"
    RefCopy DialogBox RSPriSTR PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox RSPriSTS PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox RSPriSTF PosGlob (100,145) IfAppState "Fatigue" IfState "Freq"
    RefCopy DialogBox RSPriSPP PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox RSPriSPC PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox EFPriWSpc PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox EFPriWSpr PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox EFPriWSta PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox RSPriWork PosGlob (100,145) IfState "Freq"
    RefCopy DialogBox EFPriSNcurv PosGlob (700,0) IfFlag "SNCurve"
    RefCopy DialogBox EFPriSNcrvLt PosGlob (700,145) IfFlag "SNCurve"
    MenuButton "Spectrum Statistics" IfState "Time"
    MenuButton "Superelement" IfState "Time"
    MenuButton "Time Series Combination" IfState "Time"
    MenuButton "Time Series Statistics" IfState "Time"
    MenuButton "Transfer Function" IfState "Time"
  }

  PullDownMenu "Run" HelpKey "Menu Run" IfAppState "EquSolv" IfState "Freq"
  {
    RefCopy DialogBox RSRunEqu PosGlob (100,145)
  }

  PullDownMenu "Select" HelpKey "Menu Select"
  {
    RefCopy DialogBox RSSelDat PosGlob (700,0) IfState "Freq"
    MenuButton "Superelement" IfState "Time"
  }

  PullDownMenu "Set" HelpKey "Menu Set" ActTxt "Set" CbkUpd DACSET LastAsDef
  {
    RefCopy DialogBox SetCmpNam PosGlob (10,365) Validate Ident "CmpNam"
    RefCopy DialogBox SetDisp PosGlob (20,255) Validate Ident "Disp"
    RefCopy DialogBox SetDraw PosGlob (30,315) Validate Ident "Draw"
    PullDownMenu "Graph" HelpKey "Set graph" ActTxt "+Gra" CbkUpd DACSET Validate Ident "Graph" Prompt "Set Graph"
        LastAsDef
    {
      RefCopy DialogBox SetGHist PosGlob (10,410) Validate Ident "Hist"
      RefCopy DialogBox SetGLineOp PosGlob (20,350) Validate Ident "Line"
      RefCopy DialogBox SetGPie PosGlob (30,430) Validate Ident "Pie"
      RefCopy DialogBox SetGXAxis PosGlob (40,370) Validate Ident "XAxis"
      RefCopy DialogBox SetGYAxis PosGlob (50,390) Validate Ident "YAxis"
      RefCopy DialogBox SetGZAxis PosGlob (50,410) Validate Ident "ZAxis"
    }
    RefCopy DialogBox SetPlot PosGlob (40,285) Validate Ident "Plot"
    RefCopy DialogBox SetPrint PosGlob (50,225) Validate Ident "Print"
    RefCopy DialogBox SetTitle PosGlob (60,335) Validate Ident "Title"
  }

  MenuButton "Exit" HelpKey "Exit" ActTxt "Fil+Exit" CbkAcc PCEXIT Exit Nolog Line
}
)menu";
}
