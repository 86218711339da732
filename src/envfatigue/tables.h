// tables.h
//
// The tables of the environment module in the database, and their fields: the sea, and the fatigue strength.
//
//     db::Row row = db::find(SNC::NAM, "X");
//     std::vector<float> parameters = row.get(SNC::PAR);
//
// All rows stand in directory 1, but those of FUN that belong to a body.

#pragma once

#include "database/define.h"

// Functions: wave spectra and their shapes, spreading functions, earthquake spectra and damping; and, in the
// directory of a body, its response spectra and short term responses.
namespace FUN {
inline const db::Table table("FUN");
inline const db::Text NAM("FUN.NAM");
inline const db::Texts TXT("FUN.TXT");    // description, label of the abscissa, label of the ordinate
inline const db::Text TYP("FUN.TYP");     // WAV-SPC-PM, WAV-SHA-ISSC, WAV-SPR-COS, EQU-SPC-ACC, RES-SPC-AUTO ...
inline const db::Integers SCL("FUN.SCL"); // 1 and 1
inline const db::Reals PAR("FUN.PAR");    // by type; length given when the row is made
inline const db::Reals FRQ("FUN.FRQ");    // angular frequencies; of a spreading function, radians
inline const db::Reals AMP("FUN.AMP");    // ordinates
} // namespace FUN

// Wave directions of the transfer functions.
namespace FWD {
inline const db::Table table("FWD");
inline const db::Integer DIR("FWD.DIR"); // (360 + degrees) * 100, rounded
inline const db::Text TXT("FWD.TXT");
inline const db::Real ANG("FWD.ANG");     // radians
inline const db::Real PRB("FWD.PRB");     // probability
inline const db::Text STA("FWD.STA");     // wave statistics; NONE
inline const db::Reals OMG("FWD.OMG");    // one element, not used
inline const db::Integers RES("FWD.RES"); // one element, not used
} // namespace FWD

// SN curves.
namespace SNC {
inline const db::Table table("SNC");
inline const db::Text NAM("SNC.NAM");
inline const db::Text TXT("SNC.TXT");
inline const db::Text TYP("SNC.TYP");    // USER, LOGA, STOCHASTIC; LIBRARY ... for a built-in curve
inline const db::Texts OPT("SNC.OPT");   // what follows the first and the second segment
inline const db::Reals PAR("SNC.PAR");   // M0, S0, logN0, logA0, M1, S1, logN1, logA1, M2, logA2
inline const db::Reals THI("SNC.THI");   // reference thickness, cut-off thickness, exponent
inline const db::Integer UTS("SNC.UTS"); // 0
inline const db::Real SLK("SNC.SLK");    // standard deviation of log10 K0
} // namespace SNC

// Wave statistics; the arrays have one element for each cell, one sea state, at most 625.
namespace WST {
inline const db::Table table("WST");
inline const db::Text NAM("WST.NAM");
inline const db::Text TXT("WST.TXT");
inline const db::Text TYP("WST.TYP");  // SCATTER, ISSC-SCATTER, HSTP-SCATTER, ALL-PARAM-SCATTER, NORDENSTROM
inline const db::Reals PAR("WST.PAR"); // number of heights, of periods, total; NORDENSTROM: 215 values
inline const db::Reals HSI("WST.HSI"); // significant wave height
inline const db::Reals TZI("WST.TZI"); // period: Tz, T1 or Tp by type
inline const db::Reals PRB("WST.PRB"); // probability
inline const db::Texts SPC("WST.SPC"); // spectrum shape, a row of FUN
inline const db::Texts SPR("WST.SPR"); // spreading function, a row of FUN; NONE
inline const db::Text ASP("WST.ASP");  // Ochi Hubble
inline const db::Text INP("WST.INP");  // Probability or Occurence
} // namespace WST

// Directional wave spectra.
namespace DWC {
inline const db::Table table("DWC");
inline const db::Text NAM("DWC.NAM");
inline const db::Text TYP("DWC.TYP");     // WAV-SPC-US2D
inline const db::Texts TXT("DWC.TXT");    // as FUN
inline const db::Integers SCL("DWC.SCL"); // 1 and 1
inline const db::Reals PAR("DWC.PAR");    // number of frequencies, Hs, Tz of the direction stored last
inline const db::Reals DIR("DWC.DIR");    // radians, up to 360
inline const db::Integers WFD("DWC.WFD"); // rows of DWF
} // namespace DWC

// Directional wave spectra: one direction of a DWC row.
namespace DWF {
inline const db::Table table("DWF");
inline const db::Reals FRQ("DWF.FRQ"); // angular frequencies
inline const db::Reals DNS("DWF.DNS");
} // namespace DWF

// Declare the tables in the current directory: all six, for directory 1, or FUN alone, for that of a body. The
// database counts what is wrong and tells it when the declarations end.
void EFINTB();
void EFDFUN();
