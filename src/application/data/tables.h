// tables.h
//
// The application's tables in the database, and their fields: what is read from result files, and what is computed.
//
//     db::Row row = db::find(TRC::NAM, "HEAVE");
//     std::vector<float> directions = row.get(TRC::DIR);
//
// A control row has a name and arrays; element i of the last one is the address of a row in the data table with the
// values that belong to element i of the others:
//
//     TRC  HEAVE  DIR 0     45    90            one row of TRC
//                 FWS 0     0     0
//                 TFD  |     |     |
//                      v     v     v
//     TRD             FRQ REA IMA ...           one row of TRD for each (direction, Froude number)
//
// Directory 1 holds all nineteen tables and what is common to all bodies. Each body that is read gets a directory of
// its own with all but SUP and RIF, and with the environment's FUN; its rows are there. A row without another remark
// stands in the current directory. The sea and fatigue have tables of their own: envfatigue/tables.h.

#pragma once

#include "database/define.h"

// Data sets: one row for each body that was read, and one named "COMMON". Directory 1.
namespace SUP {
inline const db::Table table("SUP");
inline const db::Text NAM("SUP.NAM");
inline const db::Integer TYP("SUP.TYP"); // 0 the common data set, -1 a body
inline const db::Integer IDX("SUP.IDX"); // 0, a body -1
inline const db::Text TXT("SUP.TXT");
inline const db::Integer HIE("SUP.HIE"); // 0, a body -1
inline const db::Integer DDS("SUP.DDS"); // its directory
inline const db::Text DAT("SUP.DAT");    // date, DD-MMM-YYYY
inline const db::Integer RIF("SUP.RIF"); // 0
} // namespace SUP

// Results interface files. No row is ever made.
namespace RIF {
inline const db::Table table("RIF");
inline const db::Integer IDX("RIF.IDX");
inline const db::Text PRF("RIF.PRF");
inline const db::Text NAM("RIF.NAM");
inline const db::Text DAT("RIF.DAT");
} // namespace RIF

// Characteristics of a body: one row in its directory.
namespace BOD {
inline const db::Table table("BOD");
inline const db::Text NAM("BOD.NAM");
inline const db::Text TXT("BOD.TXT");
inline const db::Texts DAT("BOD.DAT");
inline const db::Texts TEX("BOD.TEX");
inline const db::Texts PNM("BOD.PNM"); // names of the 31 values in PAR: BODY NUM, CLENG, BMASS ...
inline const db::Reals PAR("BOD.PAR");
} // namespace BOD

// Long term responses; one pair (direction, Froude number) after the other.
namespace LTC {
inline const db::Table table("LTC");
inline const db::Text NAM("LTC.NAM");
inline const db::Texts TXT("LTC.TXT");
inline const db::Text TYP("LTC.TYP");
inline const db::Reals DIR("LTC.DIR");    // radians
inline const db::Reals FWS("LTC.FWS");    // Froude numbers
inline const db::Integers LTD("LTC.LTD"); // rows of LTD
} // namespace LTC

// Long term responses: one pair of an LTC row.
namespace LTD {
inline const db::Table table("LTD");
inline const db::Reals PAR("LTD.PAR"); // parameters of the distribution
inline const db::Reals QJF("LTD.QJF"); // probability levels, up to 10
inline const db::Reals XDM("LTD.XDM"); // the response at each of them
} // namespace LTD

// Matrices of a body, in its directory: ADDMASS, POTENTIA, DAMPING, VISCOUS, BODYMASS, RESTORIN, ANCHORIN. Those
// that couple two bodies are in directory 1: "ADD 1. 2".
namespace MAC {
inline const db::Table table("MAC");
inline const db::Text NAM("MAC.NAM");
inline const db::Texts TXT("MAC.TXT");
inline const db::Reals PAR("MAC.PAR");
inline const db::Reals FRQ("MAC.FRQ");    // angular frequencies
inline const db::Integers MAD("MAC.MAD"); // rows of MAD
} // namespace MAC

// Matrices: the values at one frequency of an MAC row.
namespace MAD {
inline const db::Table table("MAD");
inline const db::Integers DIM("MAD.DIM"); // rows and columns
inline const db::Reals MAT("MAD.MAT");    // column after column
} // namespace MAD

// Specific points. Directory 1.
namespace SPP {
inline const db::Table table("SPP");
inline const db::Text NAM("SPP.NAM");
inline const db::Text TXT("SPP.TXT");
inline const db::Reals PAR("SPP.PAR");
} // namespace SPP

// Time domain control data. No row is ever made.
namespace TIC {
inline const db::Table table("TIC");
inline const db::Text NAM("TIC.NAM");
inline const db::Integers IAR("TIC.IAR");
inline const db::Reals RAR("TIC.RAR");
} // namespace TIC

// Transfer functions and response variables; one pair (direction, Froude number) after the other.
namespace TRC {
inline const db::Table table("TRC");
inline const db::Text NAM("TRC.NAM");
inline const db::Texts TXT("TRC.TXT");
inline const db::Text TYP("TRC.TYP");     // RIGID-MOTION, EXCITATION-FORCE, RES-VAR ...
inline const db::Integer CPX("TRC.CPX");  // 1: complex
inline const db::Real DEP("TRC.DEP");     // water depth
inline const db::Reals DIR("TRC.DIR");    // radians
inline const db::Reals FWS("TRC.FWS");    // Froude numbers
inline const db::Integers TFD("TRC.TFD"); // rows of TRD
} // namespace TRC

// Transfer functions: one pair of a TRC row.
namespace TRD {
inline const db::Table table("TRD");
inline const db::Reals FRQ("TRD.FRQ"); // angular frequencies, up to 201
inline const db::Reals REA("TRD.REA");
inline const db::Reals IMA("TRD.IMA");
} // namespace TRD

// Second order transfer functions; one triple (direction 1, direction 2, Froude number) after the other.
namespace TC2 {
inline const db::Table table("2TC");
inline const db::Text NAM("2TC.NAM");
inline const db::Texts TXT("2TC.TXT");
inline const db::Text TYP("2TC.TYP");     // as TRC
inline const db::Integer CPX("2TC.CPX");  // 1: complex
inline const db::Real DEP("2TC.DEP");     // water depth
inline const db::Reals DI1("2TC.DI1");    // radians
inline const db::Reals DI2("2TC.DI2");    // radians
inline const db::Reals FWS("2TC.FWS");    // Froude numbers
inline const db::Integers TFD("2TC.TFD"); // rows of TD2
} // namespace TC2

// Second order transfer functions: one triple of a TC2 row.
namespace TD2 {
inline const db::Table table("2TD");
inline const db::Reals FR1("2TD.FR1"); // angular frequencies, up to 2500 pairs
inline const db::Reals FR2("2TD.FR2");
inline const db::Reals REA("2TD.REA");
inline const db::Reals IMA("2TD.IMA");
} // namespace TD2

// Workability analyses.
namespace WAC {
inline const db::Table table("WAC");
inline const db::Text NAM("WAC.NAM");
inline const db::Text TXT("WAC.TXT");
inline const db::Reals DIR("WAC.DIR");    // radians
inline const db::Texts SCA("WAC.SCA");    // scatter diagram of each direction
inline const db::Reals OCC("WAC.OCC");    // its total number of occurrences
inline const db::Texts RVA("WAC.RVA");    // response variables
inline const db::Reals RMS("WAC.RMS");    // the allowable level of each
inline const db::Integers WAD("WAC.WAD"); // rows of WAD, one for each response variable
} // namespace WAC

// Workability analyses: one response variable of a WAC row.
namespace WAD {
inline const db::Table table("WAD");
inline const db::Reals WAM("WAD.WAM");
} // namespace WAD

// Long term fatigue; one pair (direction, Froude number) after the other.
namespace FAC {
inline const db::Table table("FAC");
inline const db::Text NAM("FAC.NAM");
inline const db::Text TXT("FAC.TXT");
inline const db::Text SNC("FAC.SNC");     // SN curve
inline const db::Reals TDM("FAC.TDM");    // total damage
inline const db::Reals DIR("FAC.DIR");    // radians
inline const db::Reals FWS("FAC.FWS");    // Froude numbers
inline const db::Texts SCA("FAC.SCA");    // scatter diagrams
inline const db::Reals PRO("FAC.PRO");    // probability of the direction
inline const db::Reals SDM("FAC.SDM");    // damage of the direction
inline const db::Integers FAD("FAC.FAD"); // rows of FAD
} // namespace FAC

// Long term fatigue: one pair of a FAC row, cell by cell of its scatter diagram.
namespace FAD {
inline const db::Table table("FAD");
inline const db::Reals HSV("FAD.HSV"); // significant wave height
inline const db::Reals TZV("FAD.TZV"); // zero up-crossing period
inline const db::Reals OCC("FAD.OCC"); // number of occurrences
inline const db::Reals PDM("FAD.PDM"); // partial damage
} // namespace FAD

// Speed-reduction curves. Directory 1.
namespace SPD {
inline const db::Table table("SPD");
inline const db::Text NAM("SPD.NAM");
inline const db::Texts TXT("SPD.TXT");
inline const db::Reals HS("SPD.HS");   // significant wave heights
inline const db::Reals FRO("SPD.FRO"); // the Froude number at each of them
} // namespace SPD

// Speed-reduction curves: the wave directions that use them. Directory 1.
namespace SPC {
inline const db::Table table("SPC");
inline const db::Text NAM("SPC.NAM");
inline const db::Reals DIR("SPC.DIR"); // degrees
} // namespace SPC

// Declare the tables in the current directory: all of the application and of the environment module (RSINTB, for
// directory 1), or those of a body, BOD to SPC (RSINDT; the body's FUN is declared with EFDFUN). The database counts
// what is wrong and tells it when the declarations end.
void RSINTB();
void RSINDT();
