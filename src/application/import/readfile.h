// readfile.h
//
// Takes the results of an analysis into the database: a new data set for each body, and what all data sets share, wave
// directions and scatter diagrams.

#pragma once

// Transfers the open result file (resultfile/openresults.h), which stays open. All of it or nothing: false, with a
// message, when it is refused or fails, and then everything is as it was.
bool transferResults();
