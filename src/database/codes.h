// codes.h
//
// The codes of the database: options, states and field kinds. Each has a name of up to six letters that begins with
// J.
//
// A field kind is built from the element and the form:
//
//     element  I integer    A record address    R real    D double    C text
//     form     VAR  one value                  ARF  array of fixed length
//              KEY  key                        ARV  array whose length is given when the record is made
//              AKY  array key                  ARD  dynamic array, grows as it likes (dynarray.h)
//              AK2  two-part array key, kept in forward and in reverse order
//     texts    JCVAF, JCVAV one text; JCAFF, JCAVF an array of texts of one length; JCKEY a key
//
// Kinds, states and table options are written to the database file: the values never change.

#pragma once

#include <string_view>

// Nothing, or "does not apply".
inline constexpr int JNONE = -2;
// No record.
inline constexpr int JNOADR = -1;

// What an access does.
inline constexpr int JPUT = 1;
inline constexpr int JGET = 2;
inline constexpr int JINS = 3;
inline constexpr int JREM = 4;
inline constexpr int JREPL = 5; // dynamic arrays: release the stored values, then append
inline constexpr int JAPP = 6;  // dynamic arrays: append

inline constexpr int JIARR = 1;
inline constexpr int JRARR = 2;
inline constexpr int JDARR = 3;

// Steps along the records of a table.
inline constexpr int JALLNX = 11;
inline constexpr int JALLPV = 12;

// Tables: new records are zero, their addresses JNOADR; the state of a declared table.
inline constexpr int JINIT = 21;
inline constexpr int JAPPL = 22;

inline constexpr int JSTOFF = 31;
inline constexpr int JSTON = 32;
inline constexpr int JSTONL = 33;
inline constexpr int JSTONR = 34;

// Orders of a two-part key.
inline constexpr int JFORWD = 35;
inline constexpr int JREVER = 36;

// Pages in memory (DSPAGE): F fix, R release, D changed, T touched.
inline constexpr int JPF = 41;
inline constexpr int JPRT = 42;
inline constexpr int JPRDT = 43;
inline constexpr int JPDT = 44;
inline constexpr int JPT = 45;

// Directories: who numbers the tables and fields, the database or the caller.
inline constexpr int JCOMON = 51;
inline constexpr int JPARAM = 52;

// Opening a database file (JNEW, JOLD, JSCR) and a directory.
inline constexpr int JNEW = 53;
inline constexpr int JOLD = 54;
inline constexpr int JNEWRW = 55;
inline constexpr int JOLDRW = 56;
inline constexpr int JOLDR = 57;
inline constexpr int JSCR = 58;

inline constexpr int JICHCK = 61;
inline constexpr int JIEUNI = 62;
inline constexpr int JIDUNI = 63;
inline constexpr int JFALMD = 64;
inline constexpr int JFIOMD = 65;
inline constexpr int JFSWMD = 66;
inline constexpr int JFIODP = 67;
inline constexpr int JFSWDP = 68;

// Field kinds.
inline constexpr int JIVAR = 101;
inline constexpr int JIARF = 102;
inline constexpr int JIARV = 103;
inline constexpr int JIARD = 104;
inline constexpr int JIKEY = 105;
inline constexpr int JIAKY = 106;
inline constexpr int JIAK2 = 107;
inline constexpr int JAVAR = 108;
inline constexpr int JAARF = 109;
inline constexpr int JAARV = 110;
inline constexpr int JAARD = 111;
inline constexpr int JAKEY = 112;
inline constexpr int JAAKY = 113;
inline constexpr int JAAK2 = 114;
inline constexpr int JRVAR = 115;
inline constexpr int JRARF = 116;
inline constexpr int JRARV = 117;
inline constexpr int JRARD = 118;
inline constexpr int JDVAR = 119;
inline constexpr int JDARF = 120;
inline constexpr int JDARV = 121;
inline constexpr int JDARD = 122;
inline constexpr int JCVAF = 123;
inline constexpr int JCVAV = 124;
inline constexpr int JCAFF = 125;
inline constexpr int JCAVF = 126;
inline constexpr int JCKEY = 127;
inline constexpr int JCARD = 128;

inline constexpr int JMXINT = 2147483647;

// The code with that name, 0 when there is none. Case counts, blanks at the end do not.
int DSCODE(std::string_view name);

// What a field of a kind holds, as the typed access sees it (access.h).
enum class ValueKind {
  none = 0,
  integer = 1,
  integerArray = 2,
  integerDynamic = 3,
  real = 4,
  realArray = 5,
  realDynamic = 6,
  doubleValue = 7,
  doubleArray = 8,
  doubleDynamic = 9,
  text = 10,
  textArray = 11
};
ValueKind valueKind(int fieldKind);

// Classes of field kinds.
bool isFieldKind(int kind); // 101 to 127, the kinds that a field can be declared with
bool isKeyKind(int kind);
bool isTwoPartKey(int kind);
bool isVariableKind(int kind);   // the length is given when the record is made
bool isDynamicKind(int kind);    // 104, 111, 118, 122
bool isFixedArrayKind(int kind); // the length is LAFLD
