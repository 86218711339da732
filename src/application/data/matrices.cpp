// matrices.cpp
//
// Added mass, damping, restoring and the other matrices of results.h. Each has a row in MAC under the name of its kind,
// which leads to a row in MAD for each frequency. Those between two bodies are in directory 1.

#include "application/data/datasets.h"
#include "application/data/results.h"
#include "application/data/tables.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/sorting.h"
#include "support/messages/messages.h"

#include <algorithm>

namespace {

// An empty noFrequency means that RSMATG gives no message when a frequency is missing; its status
// still tells the caller.
struct KindTexts {
  std::string_view name;
  std::string_view shortTitle;
  std::string_view title;
  std::string_view noFrequency = {};
};
// The order must be that of MatrixKind, because textsOf uses the value of the kind as index. The
// names are also the keys of the rows in MAC.
constexpr KindTexts kinds[] = {
    {"ADDMASS", "Added mass matrix", "Added mass matrix", "Added mass matrix for frequency"},
    {"POTENTIA", "Potential damping matrix", "Potential damping matrix", "Potential damping for frequency"},
    {"DAMPING", "Total damping matrix", "Total damping matrix", "Total damping matrix for frequency"},
    {"VISCOUS", "Viscous damping matrix", "Viscous damping matrix"},
    {"BODYMASS", "Body mass matrix", "Body mass matrix"},
    {"RESTORIN", "Restoring matrix", "Hydrostatic restoring matrix"},
    {"ANCHORIN", "Anchoring matrix", "Anchoring restoring matrix"},
};
const KindTexts& textsOf(MatrixKind kind) { return kinds[static_cast<std::size_t>(kind)]; }

// The directory of an owner; 0 and 0, with a message, when there is no such body.
DirectoryName directoryOf(std::string_view owner) {
  // The empty owner must be handled first: it stands for whatever directory is current, while the
  // other two cases lead to a fixed one.
  if (owner.empty()) return DSCDIR();
  if (isPairLabel(owner)) return settingsDirectory();
  const std::optional<int> directory = BODDIR(owner);
  return directory ? DirectoryName{settingsDirectory().unit, *directory} : DirectoryName{};
}

// Where a matrix is: its directory is the current one as long as this lives.
class Place {
public:
  // The members are initialised in the order in which they are declared, so directory_ must stay
  // before scope_, which is made from it. Keep a Place in a named variable until the last access
  // to the database, and ask exists() before looking anything up.
  Place(std::string_view owner, MatrixKind kind)
      : directory_(directoryOf(owner)), scope_(directory_), name_(matrixName(kind)) {
    // A pair of bodies has its label in the key: ADDMASS becomes ADD followed by the label. This
    // works because the first three letters of the seven names all differ; a new kind must keep to
    // that.
    if (isPairLabel(owner)) name_ = name_.substr(0, 3) + std::string(owner);
  }

  bool exists() const { return directory_ != DirectoryName{}; }
  const std::string& name() const { return name_; }
  db::Row find() const { return db::find(MAC::NAM, name_); }

private:
  DirectoryName directory_;
  DirectoryScope scope_;
  std::string name_;
};

void tellMissing(std::string_view title, std::string_view consequence = {}) {
  MSGPUT(std::string(title) + " does not exist");
  if (!consequence.empty()) MSGPUT(consequence);
  MSGUSE(2);
}

// The data of the matrix at that frequency, no row when it has none.
db::Row dataAt(db::Row control, float frequency) {
  // FRQ and MAD run in parallel: the place of the frequency in the one is the place of the data
  // row's address in the other. The bounds are checked as well, since MAD may be the shorter list.
  const std::vector<int> data = control.get(MAC::MAD);
  const int place = EFFNDV(frequency, control.get(MAC::FRQ), DAGERC("TOLERANCE FR"));
  return place < 0 || place >= static_cast<int>(data.size()) ? db::Row()
                                                             : db::Row(data[static_cast<std::size_t>(place)]);
}

} // namespace

std::string_view matrixName(MatrixKind kind) { return textsOf(kind).name; }

std::optional<MatrixControl> RSMACC(std::string_view owner, MatrixKind kind) {
  const Place place(owner, kind);
  if (!place.exists()) return {};
  const db::Row row = place.find();
  if (!row) {
    tellMissing(textsOf(kind).title);
    return {};
  }
  return MatrixControl{row.first<2>(MAC::TXT), row.get(MAC::PAR)};
}

// On a row that exists already, the texts and parameters are replaced, while its frequencies and
// data rows stay.
db::Row RSMACC(std::string_view owner, MatrixKind kind, const MatrixControl& control) {
  const Place place(owner, kind);
  if (!place.exists()) return {};
  const db::Row row = findOrMake(MAC::table, MAC::NAM, place.name());
  if (!row) return row;
  row.put(MAC::TXT, control.texts);
  row.put(MAC::PAR, control.parameters);
  return row;
}

// A matrix without frequencies gives an empty list; no value at all means that the body or the
// matrix is missing.
std::optional<std::vector<float>> RSMFRQ(std::string_view owner, MatrixKind kind) {
  const Place place(owner, kind);
  if (!place.exists()) return {};
  const db::Row row = place.find();
  if (row) return row.get(MAC::FRQ);
  tellMissing(textsOf(kind).shortTitle);
  return {};
}

// Status -1 means no such body or matrix, -2 no data at that frequency, -3 another size than the
// caller asked for. The values are handed over only when the size fits exactly.
Matrix RSMATG(std::string_view owner, MatrixKind kind, float frequency, int rows, int columns) {
  const Place place(owner, kind);
  if (!place.exists()) return {.status = -1};
  const db::Row control = place.find();
  if (!control) {
    tellMissing(textsOf(kind).shortTitle, "No matrix data returned");
    return {.status = -1};
  }
  const db::Row data = dataAt(control, frequency);
  if (!data) {
    if (const std::string_view text = textsOf(kind).noFrequency; !text.empty())
      message(Severity::note, std::string(text) + " $$$$G$$$ does not exist.", frequency);
    return {.status = -2};
  }
  std::array<int, 2> size{};
  data.get(MAD::DIM, size);
  Matrix matrix{.rows = rows, .values = data.get(MAD::MAT)};
  // Both the stored dimension and the count of values must fit. A 3 by 6 matrix is refused when 6
  // by 3 is asked for, though both have 18 values, and so is a 6 by 6 one with fewer than 36.
  if (size != std::array{rows, columns} || matrix.values.size() != static_cast<std::size_t>(rows * columns)) {
    message(Severity::warning,
            "Matrix $$$$$$$$, for frequency $$$$G$$$ has the dimension\n"
            "MATRIX($$,$$) stored. This does not match requested\n"
            "dimension MATRIX($$,$$). No matrix data returned",
            place.name(), frequency, size[0], size[1], rows, columns);
    return {.status = -3};
  }
  return matrix;
}

// The control row must have been made before with the storing RSMACC; it is not made here.
bool RSPMAT(std::string_view owner, MatrixKind kind, float frequency, const Matrix& matrix) {
  const Place place(owner, kind);
  if (!place.exists()) return false;
  const db::Row control = place.find();
  if (!control) {
    message(Severity::warning, "Matrix named $$$$$$$$ does not exist\nNo matrix data stored", place.name());
    return false;
  }
  // A frequency within the tolerance of a stored one overwrites that data row, and the stored
  // frequency stays as it was.
  db::Row data = dataAt(control, frequency);
  if (!data) {
    data = MAD::table.create();
    if (!data) return false;
    const int address = data.address();
    // Both lists grow by one in the same step, which keeps the places in line for dataAt. The data
    // row is made before, so a failure there leaves the lists untouched.
    control.append(MAC::FRQ, std::span(&frequency, 1));
    control.append(MAC::MAD, std::span(&address, 1));
  }
  // The columns follow from the count of values: 36 values in 6 rows give 6 columns. The values
  // must therefore fill whole rows.
  data.put(MAD::DIM, {matrix.rows, static_cast<int>(matrix.values.size()) / matrix.rows});
  data.put(MAD::MAT, matrix.values);
  return true;
}
