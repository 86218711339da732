/*
 * Describes the tables of the application's database, field by field, and defines them through
 * defineTable. Each record kind has an array of field identifiers, field kinds and descriptions,
 * and two lists join those arrays to their tables. Larger results are split in two: a control
 * table found by name keeps the directions, speeds or frequencies together with row addresses, and
 * a data table without a key holds the arrays at those addresses. A data row can therefore be
 * reached only through its control row, and both halves have to stay in step. RSINTB defines
 * everything, RSINDT only the tables that belong to a data set.
 */
#include "application/data/tables.h"

#include "envfatigue/tables.h"

namespace {

using namespace form;

// Two key fields, so a name is looked up together with a type.
const FieldDefinition fieldsSUP[] = {
    {SUP::NAM, characterKey(16), "Superelement name (JCKEY)"},
    {SUP::TYP, integerKey(), "Superelement type (JIKEY)"},
    {SUP::IDX, integer, "Superelement index (JIVAR)"},
    {SUP::TXT, text(72), "Superelement text (JCVAF) "},
    {SUP::HIE, integer, "Superelement hierarchy reference number (JIVAR)"},
    {SUP::DDS, integer, "Superelement DS directory JIVAR"},
    {SUP::DAT, text(72), "Superelement data (JCVAF)"},
    {SUP::RIF, integer, "Results Interface file number (JIVAR)"},
};

const FieldDefinition fieldsRIF[] = {
    {RIF::IDX, integerKey(), "Results file index (JIKEY)"},
    {RIF::PRF, text(72), "Results Interface File prefix (JCVAF)"},
    {RIF::NAM, text(72), "Results Interface File name (JCVAF)"},
    {RIF::DAT, text(72), "Results Interface File date (JCVAF)"},
};

// PNM and PAR both have 31 places, a name for each parameter. Whoever changes one count has to
// change the other.
const FieldDefinition fieldsBOD[] = {
    {BOD::NAM, characterKey(16), "Body characteristics name (JCKEY)"},
    {BOD::TXT, text(72), "Body characteristics text (JCVAF)"},
    {BOD::DAT, texts(10, 72), "Date records (JCAFF)"},
    {BOD::TEX, texts(10, 72), "Text records (JCAFF)"},
    {BOD::PNM, texts(31, 72), "Names of parameters (JCAFF)"},
    {BOD::PAR, reals(31), "Body characteristics parameters (JRARF)"},
};

// TXT has three places because LongTermControl in results.h carries three texts. The results
// themselves are in LTD rows, whose addresses are in the LTD field, one for a pair of direction
// and speed.
const FieldDefinition fieldsLTC[] = {
    {LTC::NAM, characterKey(8), "Long Term Response name (JCKEY)"},
    {LTC::TXT, texts(3, 72), "Long Term Response text (JCAFF)"},
    {LTC::TYP, text(16), "Long Term Response type (JCVAF)"},
    {LTC::DIR, dynamicReals, "Long Term Response wave directions (JRARD)"},
    {LTC::FWS, dynamicReals, "Long Term Response forward speeds (JRARD)"},
    {LTC::LTD, dynamicIntegers, "Long Term Response data record addresses (JIARD)"},
};

// No key: a row is found by the address kept in LTC. QJF holds levels, where 4 stands for a
// probability of 10^-4, and XDM the response at each of them, so the two arrays must be equally
// long.
const FieldDefinition fieldsLTD[] = {
    {LTD::PAR, dynamicReals, "Long Term Response parameters (JRARD)"},
    {LTD::QJF, dynamicReals, "Long Term Response probabilities (JRARD)"},
    {LTD::XDM, dynamicReals, "Long Term Response values (JRARD)"},
};

// Eight characters are just enough for names such as POTENTIA and RESTORIN. PAR is fixed at 8
// values, the most that MatrixControl may bring, the water depth first. Matrices that do not
// depend on frequency still have an entry in FRQ, at 0.
const FieldDefinition fieldsMAC[] = {
    {MAC::NAM, characterKey(8), "Global matrix name (JCKEY)"},
    {MAC::TXT, texts(2, 72), "Global matrix text (JCAFF)"},
    {MAC::PAR, reals(8), "Global matrix parameters (JRARF)"},
    {MAC::FRQ, dynamicReals, "Frequencies or wave directions (JRARD)"},
    {MAC::MAD, dynamicIntegers, "Global matrix data record addresses (JIARD)"},
};

// DIM is needed to read MAT, which is a flat array, column after column. In a 6 by 6 matrix of 36
// values, row 2 of column 3 is at (3 - 1) * 6 + 2 - 1 = 13, counted from 0.
const FieldDefinition fieldsMAD[] = {
    {MAD::DIM, integers(2), "Global matrices dimension (JIARF)"},
    {MAD::MAT, dynamicReals, "Global matrix values (JRARD)"},
};

const FieldDefinition fieldsSPP[] = {
    {SPP::NAM, characterKey(8), "Specific point name (JCKEY)"},
    {SPP::TXT, text(72), "Specific point text (JCVAF)"},
    {SPP::PAR, reals(3), "Specific point coordinates (JRARF)"},
};

// The only table here with arrays of the variable kinds; the other arrays are either fixed in
// length or dynamic.
const FieldDefinition fieldsTIC[] = {
    {TIC::NAM, characterKey(8), "Specific point name (JCKEY)"},
    {TIC::IAR, variableIntegers, "Time domain control integer data (JIARV)"},
    {TIC::RAR, variableReals, "Time domain control real data (JRARV)"},
};

const FieldDefinition fieldsTRC[] = {
    {TRC::NAM, characterKey(8), "Transfer function name (JCKEY)"},
    {TRC::TXT, texts(3, 72), "Transfer function text (JCAFF)"},
    {TRC::TYP, text(16), "Transfer function type (JCVAF)"},
    {TRC::CPX, integer, "Transfer function complex flag (JIVAR)"},
    {TRC::DEP, real, "Transfer function water depth (JRVAR)"},
    {TRC::DIR, dynamicReals, "Transfer function wave directions (JRARD)"},
    {TRC::FWS, dynamicReals, "Transfer function forward speeds (JRARD)"},
    {TRC::TFD, dynamicIntegers, "Transfer function data record addresses (JIARD)"},
};

const FieldDefinition fieldsTRD[] = {
    {TRD::FRQ, dynamicReals, "Transfer function frequency (JRARD)"},
    {TRD::REA, dynamicReals, "Transfer function real values (JRARD)"},
    {TRD::IMA, dynamicReals, "Transfer function imaginary values (JRARD)"},
};

// Like TRC, but with two wave directions, since the answer is to two waves at a time. An address
// in TFD therefore belongs to both directions and a speed.
const FieldDefinition fieldsTC2[] = {
    {TC2::NAM, characterKey(8), "Second order transfer function name (JCKEY)"},
    {TC2::TXT, texts(3, 72), "Second order transfer function text (JCAFF)"},
    {TC2::TYP, text(16), "Second order transfer function type (JCVAF)"},
    {TC2::CPX, integer, "Second order transfer function complex flag (JIVAR)"},
    {TC2::DEP, real, "Second order transfer function water depth (JRVAR)"},
    {TC2::DI1, dynamicReals, "Second order transfer function wave dir. 1 (JRARD)"},
    {TC2::DI2, dynamicReals, "Second order transfer function wave dir. 2 (JRARD)"},
    {TC2::FWS, dynamicReals, "Second order transfer function forward speeds (JRARD)"},
    {TC2::TFD, dynamicIntegers, "Second order transfer function data rec. addr. (JIARD)"},
};

const FieldDefinition fieldsTD2[] = {
    {TD2::FR1, dynamicReals, "Second order transfer function frequency 1 (JRARD)"},
    {TD2::FR2, dynamicReals, "Second order transfer function frequency 2 (JRARD)"},
    {TD2::REA, dynamicReals, "Second order transfer function real values (JRARD)"},
    {TD2::IMA, dynamicReals, "Second order transfer function imag. values (JRARD)"},
};

// RVA follows the order of the limits, so a variable with two limits stands there twice and its
// name alone does not identify a result. The place in the list does.
const FieldDefinition fieldsWAC[] = {
    {WAC::NAM, characterKey(8), "Workability Analysis name (JCKEY)"},
    {WAC::TXT, text(72), "Workability Analysis text (JCVAF)"},
    {WAC::DIR, dynamicReals, "Wave directions used (JRARD)"},
    {WAC::SCA, dynamicTexts, "Scatter diagrams assign to each directions (JCARD)"},
    {WAC::OCC, dynamicReals, "Total nubmer of occrurencies"},
    {WAC::RVA, dynamicTexts, "Workability Analysis response variables (JCARD)"},
    {WAC::RMS, dynamicReals, "Workability Analysis allowable level (JRARD)"},
    {WAC::WAD, dynamicIntegers, "Workability Analysis data record addresses (JIARD)"},
};

const FieldDefinition fieldsWAD[] = {
    {WAD::WAM, dynamicReals, "Workability Analysis values (JRARD)"},
};

// The damage and probability of each direction are kept here, not in FAD, so they can be read
// without the cells, of which a large ship has millions.
const FieldDefinition fieldsFAC[] = {
    {FAC::NAM, characterKey(8), "Long term fatigue name (JCKEY)"},
    {FAC::TXT, text(72), "Long term fatigue text (JCVAF)"},
    {FAC::SNC, text(16), "SN curve used in long term fatigue (JCVAF)"},
    {FAC::TDM, dynamicReals, "Long term fatigue total damage (JRVAR)"},
    {FAC::DIR, dynamicReals, "Wave directions used (JRARD)"},
    {FAC::FWS, dynamicReals, "Forwards speeds used (JRARD)"},
    {FAC::SCA, dynamicTexts, "Scatter diagrams assign to each directions (JCARD)"},
    {FAC::PRO, dynamicReals, "Wave direction probability (JRARD)"},
    {FAC::SDM, dynamicReals, "Damage for each wave direction (JRARD)"},
    {FAC::FAD, dynamicIntegers, "Long term fatigue data record addresses (JIARD)"},
};

// Four arrays with one value for each cell of the scatter diagram; they must keep the same length
// and order.
const FieldDefinition fieldsFAD[] = {
    {FAD::HSV, dynamicReals, "Significant wave height values (JRARD)"},
    {FAD::TZV, dynamicReals, "Zero up-crossing period values (JRARD)"},
    {FAD::OCC, dynamicReals, "Number of occurences in each cell (JRARD)"},
    {FAD::PDM, dynamicReals, "Long term partial fatigue damage (JRARD)"},
};

const FieldDefinition fieldsSPD[] = {
    {SPD::NAM, characterKey(8), "Speed-reduction curve name (JCKEY)"},
    {SPD::TXT, texts(3, 72), "Speed-reduction curve text (JCAFF)"},
    {SPD::HS, dynamicReals, "speed-reduction curve frequency (JRARD)"},
    {SPD::FRO, dynamicReals, "speed-reduction curve real values (JRARD)"},
};

// Kept apart from SPD, so that directions can be assigned without touching the curve. A direction
// uses one curve at a time and so may stand in the DIR of one row only.
const FieldDefinition fieldsSPC[] = {
    {SPC::NAM, characterKey(8), "speed-reduction curve name (JCKEY)"},
    {SPC::DIR, dynamicReals, "speed-reduction curve wave directions (JRARD)"},
};

const TableDefinition common[] = {
    {SUP::table, "Superelement table name is SUP", fieldsSUP},
    {RIF::table, "Results Interface file table name is RIF", fieldsRIF},
};
// Points and speed-reduction curves are in this list too, though results.h keeps their rows in
// directory 1 for all data sets. A new control table belongs here together with its data table.
const TableDefinition ofEachBody[] = {
    {BOD::table, "Body characteristics table name is BOD", fieldsBOD},
    {LTC::table, "Long Term Response table name is LTC", fieldsLTC},
    {LTD::table, "Long Term response Data table name is LTD", fieldsLTD},
    {MAC::table, "Global matrix control data table name is MAC", fieldsMAC},
    {MAD::table, "Global matrices data table name is MAD", fieldsMAD},
    {SPP::table, "Specific point table name is SPP", fieldsSPP},
    {TIC::table, "Time domain control data table name is TIC", fieldsTIC},
    {TRC::table, "Transfer function table name is TRC", fieldsTRC},
    {TRD::table, "Transfer function data table name is TRD", fieldsTRD},
    {TC2::table, "Second order transfer function table name is 2TC", fieldsTC2},
    {TD2::table, "Second order transfer function data table name is 2TD", fieldsTD2},
    {WAC::table, "Workability Analysis table name is WAC", fieldsWAC},
    {WAD::table, "Workability Analysis Data table name is WAD", fieldsWAD},
    {FAC::table, "Long term fatigue table name is FAC", fieldsFAC},
    {FAD::table, "Long term fatigue data table name is FAD", fieldsFAD},
    {SPD::table, "speed-reduction curve data table name is SPD", fieldsSPD},
    {SPC::table, "speed-reduction curve table name is SPC", fieldsSPC},
};

} // namespace

// Leaves out SUP and RIF, which are there once for all data sets, so it can serve for a further
// data set on its own.
void RSINDT() {
  for (const TableDefinition& table : ofEachBody) defineTable(table);
}

// Goes from the shared tables to those of a data set, and ends with the tables of the environment
// module.
void RSINTB() {
  for (const TableDefinition& table : common) defineTable(table);
  RSINDT();
  EFINTB();
}
