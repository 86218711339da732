// datasets.h
//
// Data sets. What is common to all bodies, the sea, points and speed-reduction curves, is in directory 1 of the
// database, the data set COMMON. Each body that is read from a result file is a data set with a directory of its own:
//
//     table SUP, in directory 1     COMMON   1
//                                   HULL     2      its transfer functions, matrices, results
//                                   BARGE    3
//
// The user works on one of them: its directory is the current one, and the setting "BODY NAME" has its name. Routines
// that need another one enter it for a while:
//
//     DirectoryScope common(settingsDirectory());          // directory 1 until the end of the block
//     DirectoryScope hull(databaseUnit, *BODDIR("HULL"));  // the body's
//
// Names have at most 16 characters, in capitals.

#pragma once

#include "database/rows.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

inline constexpr std::string_view commonDataSet = "COMMON";
inline constexpr int mostDataSets = 10; // with the common one: each has its place in some settings

// The directory of a data set. None, with a message, when there is no such data set.
std::optional<int> BODDIR(std::string_view name);

// Makes the directory of a data set the current one. False, without a message, when there is no such data set.
bool RSSUPD(std::string_view name);

// Makes a data set the one that the user works on. False, with a message, when there is none of that name.
bool selectDataSet(std::string_view name);

// The name of the data set whose directory is the current one.
std::string currentDataSet();

// The names of all data sets, in alphabetical order.
std::vector<std::string> dataSetNames();

// Whether results may belong to one data set or another: the common one counts when it has response variables.
bool severalDataSets();

// Whether the current data set has had results for a ship under way: then displays ask for her speed.
bool hasForwardSpeed();

// Adds a data set to the table; its directory exists. No row: the database has no room, which it reports.
struct DataSet {
  std::string name;
  std::string text; // 72 characters
  int directory = 0;
  std::string date;
  int type = -1; // 0 for the common one
};
db::Row RSSUPP(const DataSet& dataSet);

// ---- Several bodies, solved together (setting "MULTIPLE BODY") ----------------------------------------------------
//
// Bodies that float near each other act on each other: besides its own matrices there are those of every ordered
// pair, say the force on HULL when BARGE moves. The dialogs offer such a pair as "HULL-BARGE".

bool multipleBodies();

// Whether a display lets the user choose bodies: when the presentation options say so, and of matrices also when there
// are pairs. Else it shows the current data set.
bool displayOffersBodies(bool ofMatrices);

// The bodies that a dialog for matrices offers: the data sets without COMMON, and with several bodies all pairs.
//     COMMON BARGE HULL  ->  BARGE HULL BARGE-HULL HULL-BARGE
std::vector<std::string> RSBLST(std::vector<std::string> dataSets);

// What the user chose in that list.
struct BodyPair {
  std::string first;
  std::string second; // empty: the body alone
  // The owner of the matrices (results.h): the body's name, or " 1. 2", the places of both bodies in the result file.
  std::string owner;
};
// None when the text is neither a body nor a pair. A text that is the name of a body, hyphens and all, is that body.
std::optional<BodyPair> RSBPAI(std::string_view text);

// " 1. 2"
std::string pairLabel(int first, int second);
// The same of two bodies by their names. REQUIRES: there are such data sets.
std::string pairOwner(std::string_view first, std::string_view second);
bool isPairLabel(std::string_view owner);
