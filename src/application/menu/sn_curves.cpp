// sn_curves.cpp
//
// The dialogs of SN curves: change, create, delete, display, print, thickness correction.
//
// A curve is described by its first segment, in one of three ways, and by what follows below it:
//
//     User         stress at the end of the first segment       M0, S0, logN0, Dir2segm ...
//     LogA         intercept, safety factor included            AM0, AlogA0, AlogN0, ADir2segm ...
//     Stochastic   mean intercept and its standard deviation    SM0, SlogK0, SlogN0, SDir2segm ...

#include "application/menu/menu.h"

using menutext::filled;

namespace {

// The end of the first segment, and the segments below it. $kind$ is the first letter of the idents.
constexpr std::string_view segments = R"menu(
        Real "Log cycles at end first segment (logN0)" Ident "$kind$logN0" HelpKey "SN log N0" Bounds [1:20] AppDef
            PosLab (3,y) PosInp (44,y)
        OptionMenu "Second segment" Ident "$kind$Dir2segm" HelpKey "SN second segment" AppDef PosLab (3,y+1.3)
            PosInp (44,y+1.3) {
          OptionButton "Default tail"
          OptionButton "Aligned with first"
          OptionButton "Horisontal tail"
          OptionButton "Arbitrary tail" {
            Real "Slope of second segment (M1)" Ident "$kind$M1" HelpKey "SN slope M1" Bounds [1:* AppDef
                PosLab (5,y+2.7) PosInp (35,y+2.7)
            OptionMenu "Third segment" Ident "$kind$Dir3segm" HelpKey "SN third segment" AppDef$third$ PosLab (5,y+4)
                PosInp (35,y+4) {
              OptionButton "Aligned with second"
              OptionButton "Horisontal tail" {
                Real "Log cycles to failure at end second segment (logN1)" Ident "$kind$logN1h" HelpKey "SN log N1"
                    Bounds [1:20] AppDef PosLab (7,y+5.4) PosInp (60,y+5.4)
              }
              OptionButton "Arbitrary tail" {
                Real "Log cycles at end second segment (logN1)" Ident "$kind$logN1" HelpKey "SN log N1" Bounds [1:20]
                    AppDef PosLab (7,y+5.4) PosInp (49,y+5.4)
                Real "Slope of third segment (M2)" Ident "$kind$M2" HelpKey "SN slope M2" Bounds [1:* AppDef
                    PosLab (7,y+6.7) PosInp (49,y+6.7)
              }
            }
          }
        }
)menu";

// The three descriptions of a curve, shared by the change and create dialogs. Rows count from top,
// which the enclosing dialog must set before this text, and each option sets y before its
// segments, which count from y. Stochastic has one field more, so its y is top+6.6 instead of
// top+5.3. With top = 2.3 its segments start at 8.9 and reach down to y+6.7 = 15.6. The idents
// written here carry the same first letter, none, A or S, that is passed as kind for the segments;
// the three options share one dialog, so without it their idents would collide.
constexpr std::string_view curve_kinds = R"menu(
      OptionButton "User" HelpKey "SN curve by stress" {
        Text "Description"                        Ident "Descr" HelpKey "Description" Length 72 AppDef
            PosLab (3,top+1.4) PosInp (44,top+1.4) Width 40
        Real "Slope of first segment (M0)"        Ident "M0" HelpKey "SN slope M0" Bounds [1:* AppDef PosLab (3,top+2.7)
            PosInp (44,top+2.7)
        Real "Stress level at end first segment (S0)" Ident "S0" HelpKey "SN stress S0" Bounds <0:* AppDef
            PosLab (3,top+4) PosInp (44,top+4)
        y = top+5.3
        $user segments$
      }
      OptionButton "LogA" HelpKey "SN curve by log A" {
        Text "Description"                       Ident "ADescr" HelpKey "Description" Length 72 AppDef
            PosLab (3,top+1.4) PosInp (44,top+1.4) Width 40
        Real "Slope of first segment (M0)"       Ident "AM0" HelpKey "SN slope M0" Bounds [1:* AppDef PosLab (3,top+2.7)
            PosInp (44,top+2.7)
        Real "Log(A0) (including safety factor)" Ident "AlogA0" HelpKey "SN log A0" AppDef Bounds <0:* PosLab (3,top+4)
            PosInp (44,top+4)
        y = top+5.3
        $logA segments$
      }
      OptionButton "Stochastic" Ident "Stochastic" HelpKey "Stochastic SN curve" Validate {
        Text "Description"                       Ident "SDescr" HelpKey "Description" Length 72 AppDef
            PosLab (3,top+1.4) PosInp (44,top+1.4) Width 40
        Real "Slope of first segment (M0)"       Ident "SM0" HelpKey "SN slope M0" Bounds [1:* AppDef PosLab (3,top+2.7)
            PosInp (44,top+2.7)
        Real "Log(K0) (no safety factor included)" Ident "SlogK0" HelpKey "SN log K0" AppDef Bounds <0:*
            PosLab (3,top+4) PosInp (44,top+4)
        Real "Standard deviation of log(K0)" Ident "SSdlK0" HelpKey "SN deviation" AppDef Bounds [0:* PosLab (3,top+5.3)
            PosInp (44,top+5.3)
        y = top+6.6
        $stochastic segments$
      }
)menu";

// Offers only the names in SNCuser and adds Uncertainty, a choice that create lacks and that asks
// for nothing but a new standard deviation. The value of top must equal the row of the option
// menu, 6.1, and the row 7.5 under Uncertainty is that top plus 1.4 written out, so moving the
// menu means changing all of them. The deepest segment row is 6.1+6.6+6.7 = 19.4, hence the
// buttons at 21.6. No UpdateList is given, because the name is picked from the list and not
// entered.
constexpr std::string_view change_curve = R"menu(
EFChaSNcurv: {
  DialogBox "SN curve" AllData HelpKey "Change SN curve" ActTxt "Cha+SNC" CbkUpd EFCCRE TopLabel "Change SN curve" {
    ListBox "SN curve name" Ident "Name" HelpKey "Own SN curve" Init List "SNCuser" ActTxt "+Nam" LastAsDef PosLab (1,1)
    top = 6.1
    OptionMenu "Type of curve" Ident "Curvtype" HelpKey "Type of SN curve" AppDef Default "User" PosLab (1,6.1)
        PosInp (16,6.1) {
      $curve kinds$
      OptionButton "Uncertainty" Ident "Uncertainty" HelpKey "Uncertainty of an SN curve" Validate {
        Real "Standard deviation of log(K0)" Ident "USdlK0" HelpKey "SN deviation" AppDef Bounds [0:* PosLab (3,7.5)
            PosInp (34,7.5)
      }
    }
    FinalButtons CbkAcc EFCCRE Action ("Apply","Close") PosLab (1,21.6)
  }
}
)menu";

// Shares the callback EFCCRE with the change dialog, and the ActTxt, Cre+SNC against Cha+SNC,
// distinguishes the two. NotFromList keeps a new curve from taking a name already in SNCurve. On
// acceptance the three lists that can hold the new name are updated, so that other dialogs offer
// it. A name field takes less height than a list, so top is 2.3 here, 3.8 less than in the change
// dialog, and the buttons move up by the same 3.8, from 21.6 to 17.8.
constexpr std::string_view create_curve = R"menu(
EFCreSNcurv: {
  DialogBox "SN curve" AllData HelpKey "Create SN curve" ActTxt "Cre+SNC" CbkUpd EFCCRE TopLabel "Create SN curve" {
    Name "SN curve name" Ident "Name" HelpKey "SN curve name" NotFromList "SNCurve" Length 16 UpperCase PosLab (1,1)
        PosInp (16,1)
    top = 2.3
    OptionMenu "Type of curve" Ident "Curvtype" HelpKey "Type of SN curve" AppDef Default "User" PosLab (1,2.3)
        PosInp (16,2.3) {
      $curve kinds$
    }
    FinalButtons CbkAcc EFCCRE UpdateList ("SNCurve","SNCuser","SNCrvAll") Action ("Apply","Close") PosLab (1,17.8)
  }
}
)menu";

// Delete lists SNCuser only, so built-in curves cannot be picked, and it updates the same three
// lists as create to drop the names that are gone. Display lists SNCurve, and its ident is MName
// where the other dialogs use Name. In both, the buttons stand 5.4 rows below the top of the list:
// 1 gives 6.4 and 3.4 gives 8.8. The rows above 3.4 are left to the display tools.
constexpr std::string_view other_curve_dialogs = R"menu(
EFDelSNcurv: {
  DialogBox "SN curve" AllData HelpKey "Delete one" ActTxt "Del+SNC" CbkUpd EFCDEL TopLabel "Delete SN curve" {
    MListBox "SN curve Name" Ident "Name" HelpKey "Own SN curve" List "SNCuser" AppDef PosLab (1,1)
    FinalButtons CbkAcc EFCDEL UpdateList ("SNCurve","SNCuser","SNCrvAll") Action ("OK","Cancel") PosLab (1,6.4)
  }
}

EFDisSNcurv: {
  DialogBox "SN curve" AllData HelpKey "Display SN curve" ActTxt "Dis+SNC" CbkUpd EFCDIS TopLabel "Display SN curve" {
    $display tools$
    MListBox "SN curve Name" Ident "MName" HelpKey "SN curve" List "SNCurve" AppDef PosLab (1,3.4)
    FinalButtons CbkAcc EFCDIS Action ("OK","Apply","Cancel") PosLab (1,8.8)
  }
}
)menu";

// The curves by society: the built-in ones, the user's own, all.
constexpr std::string_view libraries = R"menu(
    RadioBox "Select" Ident "SNSoc" HelpKey "SN library" AppDef Default "KAL"
        Prompt "Select fit method of long term distribution" PosLab (1,y) {
      RadioButton "ABS" {
        MListBox "SN curve name" Ident "NameABS" HelpKey "SN curve" AppDef Default "ABS-T-A" List "SNCrvABS"
            Prompt "Give SN curve" PosLab (15,y)
        FinalButtons CbkAcc $callback$ Action ("OK","Apply","Cancel") PosLab (15,y+5.4)
      }
      RadioButton "API" {
        MListBox "SN curve name" Ident "NameAPI" HelpKey "SN curve" AppDef Default "API-X" List "SNCrvAPI"
            Prompt "Give SN curve" PosLab (15,y)
        FinalButtons CbkAcc $callback$ Action ("OK","Apply","Cancel") PosLab (15,y+5.4)
      }
      RadioButton "KAL" {
        RadioBox "Select" Ident "SNGrpKAL" HelpKey "SN library of KAL" AppDef Default "Older"
            Prompt "Select fit method of long term distribution" PosLab (15,y) {
          RadioButton "Older" {
            MListBox "SN curve name" Ident "NameKAL" HelpKey "SN curve" AppDef Default "$older$" List "SNCrvKALOld"
                Prompt "Give SN curve" PosLab (35,y)
            FinalButtons CbkAcc $callback$ Action ("OK","Apply","Cancel") PosLab (35,y+5.4)
          }
          RadioButton "RP-C203-2010" {
            MListBox "SN curve name" Ident "NameRP-C203-2010" HelpKey "SN curve" AppDef Default "B1-AIR"
                List "SNCrvKAL2010C203" Prompt "Give SN curve" PosLab (35,y)
            FinalButtons CbkAcc $callback$ Action ("OK","Apply","Cancel") PosLab (35,y+5.4)
          }
          RadioButton "CN-30.7-2010" IfAppState ("Merlov","Quarnelo") {
            MListBox "SN curve name" Ident "NameCN-30.7-2010" HelpKey "SN curve" AppDef Default "KALC-I"
                List "SNCrvKAL2010N307" Prompt "Give SN curve" PosLab (35,y)
            FinalButtons CbkAcc $callback$ Action ("OK","Apply","Cancel") PosLab (35,y+5.4)
          }
        }
      }
      RadioButton "DOE" {
        MListBox "SN curve name" Ident "NameDOE" HelpKey "SN curve" AppDef Default "DOE-E" List "SNCrvDOE"
            Prompt "Give SN curve" PosLab (15,y)
        FinalButtons CbkAcc $callback$ Action ("OK","Apply","Cancel") PosLab (15,y+5.4)
      }
      RadioButton "HSE" {
        MListBox "SN curve name" Ident "NameHSE" HelpKey "SN curve" AppDef Default "HSE-T-IA" List "SNCrvHSE"
            Prompt "Give SN curve" PosLab (15,y)
        FinalButtons CbkAcc $callback$ Action ("OK","Apply","Cancel") PosLab (15,y+5.4)
      }
      RadioButton "NORSOK" {
        MListBox "SN curve name" Ident "NameNORSOK" HelpKey "SN curve" AppDef Default "NO-B1-S" List "SNCrvNO"
            Prompt "Give SN curve" PosLab (15,y)
        FinalButtons CbkAcc $callback$ Action ("OK","Apply","Cancel") PosLab (15,y+5.4)
      }
      RadioButton "NS" {
        MListBox "SN curve name" Ident "NameNS" HelpKey "SN curve" AppDef Default "NS-B-SEA" List "SNCrvNS"
            Prompt "Give SN curve" PosLab (15,y)
        FinalButtons CbkAcc $callback$ Action ("OK","Apply","Cancel") PosLab (15,y+5.4)
      }
      RadioButton "User" UpdateList "SNCuser" Init {
        MListBox "SN curve name" Ident "NameUser" HelpKey "SN curve" AppDef Default " " List "SNCuser"
            Prompt "Give SN curve" PosLab (15,y)
        FinalButtons CbkAcc $callback$ Action ("OK","Apply","Cancel") PosLab (15,y+5.4)
      }
      RadioButton "ALL" {
        MListBox "SN curve name" Ident "NameALL" HelpKey "SN curve" AppDef Default " " List "SNCrvAll"
            Prompt "Give SN curve" PosLab (15,y)
        FinalButtons CbkAcc $callback$ Action ("OK","Apply","Cancel") PosLab (15,y+5.4)
      }
    }
)menu";

// Sets y before the libraries, whose rows all count from it. There are no FinalButtons at this
// level, because each library brings its own below its list, at y+5.4 = 6.4 here. UpdateList names
// the two lists that change when the user creates or deletes a curve; those of the societies are
// not among the lists which create and delete update.
constexpr std::string_view display_libraries = R"menu(
EFDisSNcrvLt: {
  DialogBox "SN Curve Sorted" AllData HelpKey "Display SN curve sorted" ActTxt "Dis+SNG" CbkUpd EFCDIS
      TopLabel "Display SN curve" UpdateList ("SNCrvAll","SNCuser") {
    y = 1
    $libraries$
  }
}
)menu";

// The first dialog lists all curves at once, the second sorts them by library. Both leave room for
// the Print button at the top, so the list starts at 2.2 in one and y is 2.2 in the other, which
// puts the buttons at 7.6 in both. The button jumps to SetPrint by name, so that dialog has to
// exist in the same menu.
constexpr std::string_view print_libraries = R"menu(
EFPriSNcurv: {
  DialogBox "SN curve" AllData HelpKey "Print SN curve" ActTxt "Pri+SNC" CbkUpd EFCPRI TopLabel "Print SN curve" {
    PushButton "Print" Bitmap "StPri" Tip "Print Options" PosLab (1,0.5) { RefJump DialogBox SetPrint }
    MListBox "SN curve Name" Ident "Name" HelpKey "SN curve" List "SNCurve" AppDef PosLab (1,2.2)
    FinalButtons CbkAcc EFCPRI Action ("OK","Apply","Cancel") PosLab (1,7.6)
  }
}

EFPriSNcrvLt: {
  DialogBox "SN Curve Sorted" AllData HelpKey "Print SN curve sorted" ActTxt "Pri+SNG" CbkUpd EFCPRI
      TopLabel "Print SN curve" UpdateList ("SNCrvAll","SNCuser") {
    PushButton "Print" Bitmap "StPri" Tip "Print Options" PosLab (1,0.5) { RefJump DialogBox SetPrint }
    y = 2.2
    $libraries$
  }
}
)menu";

// Takes nothing from filled and is appended as it stands. The two reference thicknesses have the
// same label and position but different idents, ThickRefStdT and ThickRef, so the value read must
// match the choice in Tcorr. None has no fields, the standard choice needs the reference only, and
// Arbitrary adds a cutoff and an exponent of at most 1. The buttons at 10.65 clear the longest
// choice, which ends at row 8.7.
constexpr std::string_view thickness_correction = R"menu(
EFAssSNTcorr: {
  DialogBox "Thickness correction" ActTxt "Ass+SNT" CbkUpd EFCASS TopLabel "SN curve thickness correction" {
    ListBox "SN curve" Ident "Name" List "SNCurve" Init LastAsDef PosLab (1,1)
    RadioBox "Thickness correction" Ident "Tcorr" AppDef Prompt "Select Type of Thickness Correction" PosLab (1,6.1) {
      RadioButton "None"
      RadioButton "Standard T curve" {
        Real "Reference thickness" Ident "ThickRefStdT" AppDef Bounds <0:* PosLab (25,6.1) PosInp (46,6.1)
      }
      RadioButton "Arbitrary" {
        Real "Reference thickness" Ident "ThickRef" AppDef Bounds <0:* PosLab (25,6.1) PosInp (46,6.1)
        Real "Cutoff thickness"    Ident "ThickCut" AppDef Bounds <0:* PosLab (25,7.4) PosInp (46,7.4)
        Real "Exponent"            Ident "Exponent" AppDef Bounds <0:1> PosLab (25,8.7) PosInp (46,8.7)
      }
    }
    FinalButtons CbkAcc EFCASS Action ("Apply","Close") PosLab (1,10.65)
  }
}
)menu";

} // namespace

// Builds the whole text anew on each call from constant templates. Placeholders between dollar
// signs are settled here by filled, while top and y are left in the text as assignments and sums
// for the menu language to work out. A key must match its placeholder exactly, spaces included, as
// in "curve kinds".
std::string menutext::SnCurveDialogs() {
  // The create dialog proposes a third segment, the change dialog shows that of the curve.
  const auto kinds = [](std::string_view thirdOfUser) {
    // Fills from the inside out: the segments get their letter and third-segment text first, then
    // go into the curve kinds, so no inner placeholder is left when the outer text is filled. With
    // kind A, $kind$logN0 becomes AlogN0; with an empty kind it stays logN0. Only User receives
    // thirdOfUser, and the other two always get an empty text. $third$ directly follows AppDef, so
    // a value that is not empty has to begin with a space.
    return filled(curve_kinds, {{"user segments", filled(segments, {{"kind", ""}, {"third", thirdOfUser}})},
                                {"logA segments", filled(segments, {{"kind", "A"}, {"third", ""}})},
                                {"stochastic segments", filled(segments, {{"kind", "S"}, {"third", ""}})}});
  };
  // The space before Default in the raw string keeps it apart from AppDef, giving AppDef Default
  // "Aligned with second" for a new User curve. The same libraries text is filled twice, with
  // EFCDIS or EFCPRI as the callback behind each set of buttons and with its own preselected curve
  // in the Older list, so a library added there appears in both the display and the print dialog.
  // The last block is a string_view with nothing to fill and becomes a std::string so that it can
  // be joined with +.
  return filled(change_curve, {{"curve kinds", kinds("")}}) +
         filled(create_curve, {{"curve kinds", kinds(R"( Default "Aligned with second")")}}) +
         filled(other_curve_dialogs, {{"display tools", display_tools}}) +
         filled(display_libraries, {{"libraries", filled(libraries, {{"callback", "EFCDIS"}, {"older", "KAL-X"}})}}) +
         filled(print_libraries, {{"libraries", filled(libraries, {{"callback", "EFCPRI"}, {"older", "KAL-I"}})}}) +
         std::string(thickness_correction);
}
