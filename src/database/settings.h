// settings.h
//
// Settings: typed values under text keys, kept in the user's database file.
//
//     int lines = DAGEIC("PRINT PAG-HE");                        // get    integer
//     DACHTC("COMPANY NAME", "Acme Yard");                       // change text
//     std::vector<int> types = DAGEIA("GRA LIN L-TY").values;    // an array, whole
//     float lowest = DAGERA("LOWER FREQ", directory, 1).first(0.1f);    // one value of it
//
// They can be read and written wherever the program is, once the database is open: whichever directory is current
// stays current. A get costs one search in memory.
//
// The letters of a routine say what it does, with which type, and with one value or an array:
//
//     GE get   CH change   RS reset   DF define   PU put   DE delete
//     I int    R float     D double   T text (80 characters)
//     C one value          A array of any length
//
// Keys are held in capitals and cut, those of single values to 16 characters, those of arrays to 24: "body name" is
// "BODY NAME", and two long keys that begin alike are one setting. The four types have keys of their own, and so have
// arrays: "GRA X TITLE" is an integer and a text.
//
// A single value has a default besides its current value. Some return to their default whenever the program opens the
// database again (AtStart::reset); the others stay as the user left them. The built-in settings and their defaults
// stand in settings_defaults.cpp.

#pragma once

#include "database/directory.h"

#include <limits>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

inline constexpr int settingTextLength = 80; // a longer text is cut

// ---- One value ----------------------------------------------------------------------------------------------------

// The current value. A key that does not exist is reported, and `otherwise` returned.
int DAGEIC(std::string_view key, int otherwise = 0);
float DAGERC(std::string_view key, float otherwise = 0);
double DAGEDC(std::string_view key, double otherwise = 0);
std::string DAGETC(std::string_view key, std::string_view otherwise = "");

// Changes the current value. A key that does not exist is reported, and nothing is stored.
void DACHIC(std::string_view key, int value);
void DACHRC(std::string_view key, float value);
void DACHDC(std::string_view key, double value);
void DACHTC(std::string_view key, std::string_view value);

// Back to the default. With resetAll, every setting of that type that has AtStart::reset.
inline constexpr std::string_view resetAll = "**** RESET ****";
void DARSIC(std::string_view key);
void DARSRC(std::string_view key);
void DARSTC(std::string_view key);

// Makes a setting, its default being its current value. One that exists is left as it is.
// Returns 0, or the status of the database when there is no room for it.
enum class AtStart { keep, reset };
[[nodiscard]] int DADFIC(std::string_view key, int value, AtStart atStart = AtStart::keep);
[[nodiscard]] int DADFRC(std::string_view key, float value, AtStart atStart = AtStart::keep);
[[nodiscard]] int DADFDC(std::string_view key, double value, AtStart atStart = AtStart::keep);
[[nodiscard]] int DADFTC(std::string_view key, std::string_view value, AtStart atStart = AtStart::keep);

// Makes the settings of a list that do not exist, up to the first one that cannot be made; returns its status.
//     const SettingDefault defaults[] = {{"GRAVITY", 9.81f}, {"BODY NAME", "COMMON"}, {"PRINT PAG-HE", 60, reset}};
struct SettingDefault {
  std::string key;
  std::variant<int, float, double, std::string_view, std::vector<int>, std::vector<float>> value;
  AtStart atStart = AtStart::keep;
};
[[nodiscard]] int defineSettings(std::span<const SettingDefault> defaults);

// ---- Names of files
//
// The prefixes and names of plots, listings and results files ("FIL PLO PRFX", "FIL PLO NAME" ...) are those of the
// model, wherever it lies now, of any length. Only what the user sets otherwise is stored.

// Says where the model lies, without extension, whenever its settings have been opened. Older models have stored what was
// theirs when they were made: that goes, unless the user has changed it.
void followModel(std::string_view model);
std::string openModel();

// ---- Arrays -------------------------------------------------------------------------------------------------------

template <class T>
struct SettingArray {
  std::vector<T> values;
  int status = 0; // -1 there is no such key; n > 0: n more values were stored than there was room for

  // The first value delivered, for callers that asked for one.
  T first(T otherwise = {}) const { return values.empty() ? otherwise : values.front(); }
};

// The stored values from position `from` (1 is the first), at most `count` of them (0: all) and not more than `room`.
// A key that does not exist gives none, without a message.
inline constexpr int anyRoom = std::numeric_limits<int>::max();
SettingArray<int> DAGEIA(std::string_view key, int from = 1, int count = 0, int room = anyRoom);
SettingArray<float> DAGERA(std::string_view key, int from = 1, int count = 0, int room = anyRoom);
SettingArray<std::string> DAGETA(std::string_view key, int from = 1, int count = 0, int room = anyRoom);

// Writes values from a position on; the array grows as needed, and is made when it is new. A position behind its end
// appends. Returns 0, or the status of the database when there is no room.
int DAPUIA(std::string_view key, std::span<const int> values, int from = 1);
int DAPURA(std::string_view key, std::span<const float> values, int from = 1);
int DAPUTA(std::string_view key, std::span<const std::string> values, int from = 1);

// Deletes the arrays whose keys match a pattern: "*" stands for any characters, "&" for exactly one.
//     DADETA("DISPLAY ID *");
void DADEIA(std::string_view pattern);
void DADERA(std::string_view pattern);
void DADETA(std::string_view pattern);

// ---- Keys ---------------------------------------------------------------------------------------------------------

// True when the key exists. kind: "IC" "RC" "DC" "TC" one value, "IA" "RA" "DA" "TA" arrays; false for any other.
bool DAEXKY(std::string_view kind, std::string_view key);

// The directory that holds the settings, in the database that is current; 0 and 0 when there is none to read.
DirectoryName settingsDirectory();

// ---- Start of a database ------------------------------------------------------------------------------------------
//
//     new     DADADM, DADCTB between DEDYDT and DSDIRU; DACADM("INIT"), DASDIR(1), DAINCD
//     old     DACADM("ENTER"), DASDIR(1), DAINCD for what it lacks, the three resets of all
//     end     DACADM("EXIT")

// Declare the table of sessions, ADM, and the eight tables of settings in the current directory.
void DADADM();
void DADCTB();

// Sessions: the database keeps one row for each time that it was opened.
//     "INIT"      the first one, of a new database         -2 when there are some
//     "ENTER"     a further one, with the texts of the last one, which are handed back
//     "CHANGE"    a further one with new texts
//     "LAST"      reads the last one
//     "EXIT"      writes the time of exit into the last one; until then it says "*** NOT CLOSED ***"
// 0; -1 the current directory has no table of sessions, -3 there is no session, -4 another action.
struct DatabaseSession {
  std::string application; // 16 characters
  std::string version;     // 16
  int dataVersion = 0;     // of the application's tables
  std::string title;       // 72
};
int DACADM(std::string_view action, DatabaseSession& session);

// Says in which directory of the database the settings are; 0 for none.
void DASDIR(int directory);

// Makes the built-in settings with their defaults; those that exist stay. Returns the first status that is not 0.
struct SettingsOrigin {
  std::string_view prefix;  // of the database's file name,
  std::string_view name;    // and the name
  std::string_view program; // "QUARNELO"
  std::string_view version;
  std::string_view date; // of the version
  int databaseUnit = 0;
};
[[nodiscard]] int DAINCD(const SettingsOrigin& origin);
