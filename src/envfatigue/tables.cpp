/*
 * Defines the database tables for functions, wave directions, S-N curves and wave statistics from
 * constant data. Each field array gives the name, the form and the description of the fields of
 * one table, and the list of tables ties an array to its table. EFINTB defines them all, while
 * EFDFUN defines the function table alone. Neither chooses a directory: the one that is current
 * when they are called gets the tables.
 */
#include "envfatigue/tables.h"

namespace {

using namespace form;

// The type has 16 characters, which WAV-SPC-OCHIHUBB fills completely; a longer type name would
// not fit. The abscissae and ordinates are two arrays that belong together by position.
const FieldDefinition fieldsFUN[] = {
    {FUN::NAM, characterKey(8), "Function name (JCKEY)"},
    {FUN::TXT, texts(3, 72), "Function text (JCAFF)"},
    {FUN::TYP, text(16), "Function type (JCVAF)"},
    {FUN::SCL, integers(2), "Axes scale (JIARF)"},
    {FUN::PAR, variableReals, "Function parameters (JRARV)"},
    {FUN::FRQ, dynamicReals, "Function abscissa values (JRARD)"},
    {FUN::AMP, dynamicReals, "Function ordinate values (JRARD)"},
};

// The key is the angle as an integer, (360 + degrees) * 100, so 45 degrees is 40500 and a
// direction is found without comparing real numbers. The angle itself is stored in radians.
const FieldDefinition fieldsFWD[] = {
    {FWD::DIR, integerKey(), "Frequency wave direction (JIKEY)"},
    {FWD::TXT, text(72), "Frequency wave direction text (JCVAF)"},
    {FWD::ANG, real, "Frequency wave direction angle (JRVAR)"},
    {FWD::PRB, real, "Frequency wave direction probability (JRVAR)"},
    {FWD::STA, text(8), "Wave statistics (JCVAF)"},
    {FWD::OMG, variableReals, "List of angular frequencies (JRARV)"},
    {FWD::RES, variableIntegers, "List of result cases (JIARV)"},
};

// PAR has a fixed length of ten, and the position alone says which parameter a value is.
const FieldDefinition fieldsSNC[] = {
    {SNC::NAM, characterKey(16), "S-N curve name (JCKEY)"},
    {SNC::TXT, text(72), "S-N curve text (JCVAF)"},
    {SNC::TYP, text(72), "S-N curve type (JCVAF)"},
    {SNC::OPT, texts(2, 72), "S-N curve options (JCAFF)"},
    {SNC::PAR, reals(10), "S-N curve parameters (JRARF)"},
    {SNC::THI, reals(3), "S-N thickness correction parameters (JRARF)"},
    {SNC::UTS, integer, "S-N curve units index (JIVAR)"},
    {SNC::SLK, real, "Standard deviation of log(K0) (JRVAR)"},
};

// HSI, TZI, PRB, SPC and SPR run in parallel: the same index in each of them is the same sea
// state. SPC and SPR hold names of functions in FUN.
const FieldDefinition fieldsWST[] = {
    {WST::NAM, characterKey(8), "Wave statistics name (JCKEY)"},
    {WST::TXT, text(72), "Wave statistics text (JCVAF)"},
    {WST::TYP, text(72), "Wave statistics type (JCVAF)"},
    {WST::PAR, variableReals, "Wave statistics parameters (JRARV)"},
    {WST::HSI, dynamicReals, "Hs value (JRARD)"},
    {WST::TZI, dynamicReals, "Tz value (JRARD)"},
    {WST::PRB, dynamicReals, "Probability of occurence of ith seastate (JRARD)"},
    {WST::SPC, dynamicTexts, "Spectrum shape of ith seastate (JCARD)"},
    {WST::SPR, dynamicTexts, "Spectrum shape of ith seastate (JCARD)"},
    {WST::ASP, text(72), "Spectrum of all parameter scatter (JCVAF)"},
    {WST::INP, text(72), "Input type of scatter (JCVAF)"},
};

// Much like FUN, but in place of ordinates a row has its directions and, in WFD, the rows of DWF
// with the data.
const FieldDefinition fieldsDWC[] = {
    {DWC::NAM, characterKey(8), "Directional wave spectrum name (JCKEY)"},
    {DWC::TYP, text(16), "Directional wave spectrum type (JCVAF)"},
    {DWC::TXT, texts(3, 72), "Directional wave spectrum text (JCAFF)"},
    {DWC::SCL, integers(2), "Axes scale (JIARF)"},
    {DWC::PAR, variableReals, "Function parameters (JRARV)"},
    {DWC::DIR, dynamicReals, "Wave spectrum directions (JRARD)"},
    {DWC::WFD, dynamicIntegers, "Function data record addresses (JIARD)"},
};

// Declares no key field, so a row is reached through the address that DWC.WFD keeps.
const FieldDefinition fieldsDWF[] = {
    {DWF::FRQ, dynamicReals, "Directional wavespectrum frequency values (JRARD)"},
    {DWF::DNS, dynamicReals, "Directional wavespectrum density values (JRARD)"},
};

// FUN has to stay first, because EFDFUN takes it by its position.
const TableDefinition tables[] = {
    {FUN::table, "Function table name is FUN", fieldsFUN},
    {FWD::table, "Frequency wave direction table name is FWD", fieldsFWD},
    {SNC::table, "S-N curve table name is SNC", fieldsSNC},
    {WST::table, "Wave statistics table name is WST", fieldsWST},
    {DWC::table, "Directional wave spectrum table name is DWC", fieldsDWC},
    {DWF::table, "Directional wavespectrum data table name is DWF", fieldsDWF},
};

} // namespace

void EFINTB() {
  for (const TableDefinition& table : tables) defineTable(table);
}

// For the directory of a body, which needs no other table of these.
void EFDFUN() { defineTable(tables[0]); }
