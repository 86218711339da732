// commands.h
//
// The commands of the application. The menu names a callback for each verb, and the callback finds what to do by the
// action text in its table:
//
//     Create > Response Variable > OK     PCCREF("Cre+RVa+Acc")     create.cpp
//     the list of points in that dialog   PCCREF("Cre+RVa+PNm+Fil")
//
// An action text says the verb, the object, perhaps a field of its dialog, and the kind of call (environment/
// callbacks.h). The objects:
//
//     RVa response variable    RSp response spectrum       RCS response co-spectrum   STR short term response
//     STS short term statistics    2ST second order statistics    STF short term fatigue
//     LTR long term response   LTF long term fatigue       Wor workability analysis   Mat matrix
//     SPP specific point       SPR SPC SPD speed-reduction curve       WSP wave spectrum
//
// Each callback leaves the current directory as it found it, but for Read and Select, which choose the data set.

#pragma once

#include "application/data/results.h"
#include "environment/actions.h"

#include <optional>
#include <vector>

GlCbkStatus PCASSC(GlActionText action); // Assign       assign.cpp
GlCbkStatus PCCHAF(GlActionText action); // Change       change.cpp
GlCbkStatus PCCREF(GlActionText action); // Create       create.cpp
GlCbkStatus PCDEFF(GlActionText action); // Define       define.cpp
GlCbkStatus PCDELF(GlActionText action); // Delete       delete.cpp
GlCbkStatus PCDISF(GlActionText action); // Display      display.cpp
GlCbkStatus PCPLOT(GlActionText action); // Plot, Display > Refresh
GlCbkStatus PCPRIF(GlActionText action); // Print        print.cpp
GlCbkStatus PCREAD(GlActionText action); // File > Read  read.cpp
GlCbkStatus PCRUNF(GlActionText action); // Run          run.cpp
GlCbkStatus PCSELF(GlActionText action); // Select       select.cpp
GlCbkStatus PCLSTF(GlActionText action); // the list of Froude numbers    lists.cpp

// Answers for a callback: the lists of its dialogs (lists.cpp), and the rest by its own table.
GlCbkStatus answerCommand(std::string_view callback, std::span<const GlAction> actions, GlActionText action);

// The Froude numbers of all transfer functions; none when the ship was never under way. Where displays show several
// bodies, those of all: one speed is another Froude number for each length.
std::vector<float> offeredFroudeNumbers(); // lists.cpp

// The description and the coordinates in the dialogs of specific points, to create or to change one. None when one is
// missing.
std::optional<SpecificPoint> readPoint(); // create.cpp
