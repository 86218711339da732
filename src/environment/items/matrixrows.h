// matrixrows.h
//
// The table itself: its columns and rows. matrix.cpp is what the user does with them.
//
// The row being entered stands in the input fields of the columns. Where rows are looked for, an entered value may be
// a pattern (Column::pattern).

#pragma once

#include "environment/items/item.h"

#include <span>
#include <string>
#include <vector>

std::span<MatrixPart::Column> GlMatrixColumns(MatrixPart& matrix);
// The value entered for the column.
std::string& GlMatrixEntered(MatrixPart::Column& column);

// Some row has the value in this column: the same number, or the same text in any case.
bool GlMatrixHasValue(const MatrixPart::Column& column, const std::string& value);
// The rows, from 0, that match the entered one in every column.
std::vector<size_t> GlMatrixMatchingRows(MatrixPart& matrix);

void GlMatrixRemoveRow(MatrixPart& matrix, size_t row); // from 0
void GlMatrixClear(MatrixPart& matrix);

// Each row as a line, its values in columns: for the user after a line of headings, or as the journal writes them.
enum class GlMatrixText { forUser, forJournal };
StrList GlMatrixLines(const GlItem& item, GlMatrixText purpose);
