// rows.h
//
// Rows of the database by the names of their tables and fields: what most of the program uses.
//
//     const db::Table sets("SUP");                              // once, as a constant
//     const db::Field<std::string> setName("SUP.NAM");
//     const db::Field<int> setType("SUP.TYP");
//     const db::Field<std::vector<float>> frequencies("SUP.FRQ");
//
//     db::Row row = db::find(setName, "HULL");                  // by a key field
//     if (!row) row = sets.create();
//     row.put(setName, "HULL");
//     row.put(frequencies, {0.1f, 0.2f});
//     int type = row.get(setType);
//     for (db::Row each : sets) ...                             // in the order in which they were made
//     for (db::Row each : db::sorted(setName)) ...              // in the order of a key
//     sets.erase(row);
//
// Everything works on the current directory (directory.h). Names are looked up once for each opening of a directory,
// so a read or a write costs some ten nanoseconds. A name that the directory does not have is fatal; ask defined()
// first where that can happen.
//
// What is damaged in the file is told and read as empty: lengths that do not fit the record, arrays that end too soon.
// A damaged link or description of a table is fatal.
//
//     type of the field            field kinds
//     int                          JIVAR JIKEY, record addresses JAVAR JAKEY
//     float, double                JRVAR, JDVAR
//     std::string                  JCVAF JCVAV JCKEY; read without blanks at the end, cut and filled up when written
//     std::vector<int>             JIARF JIARV JIAKY..., dynamic arrays JIARD
//     std::vector<float>           JRARF JRARV, dynamic arrays JRARD
//     std::vector<double>          JDARF JDARV
//     std::vector<std::string>     JCAFF JCAVF, dynamic arrays JCARD

#pragma once

#include "database/records.h"

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace db {

// A name, and what it stands for in each open directory.
class Name {
public:
  constexpr explicit Name(std::string_view name) : name_(name) {}
  // Literals themselves: from a view of them GCC 12 makes code that runs at the start, in each file that includes them.
  template <std::size_t size>
  constexpr explicit Name(const char (&name)[size]) : name_(name, size - 1) {}
  constexpr std::string_view name() const { return name_; }
  bool defined() const;

  struct Meaning {
    std::int64_t serial = -1; // the opening of the directory for which this holds
    int table = 0;
    int field = 0;
    int kind = 0; // the field's kind; JIARD, JRARD, JDARD, JCARD for dynamic arrays
  };
  const Meaning& meaning() const; // fatal when the directory has no such name

private:
  const Meaning* look() const;
  std::string_view name_; // a literal
  mutable std::array<Meaning, 16> meanings_{};
};

template <class T>
class Field : public Name {
public:
  using Value = T;
  using Name::Name;
};

class Row {
public:
  Row() = default; // no row
  explicit Row(RecordAddress address) : address_(address) {}
  RecordAddress address() const { return address_; } // as stored in fields that point to other rows
  explicit operator bool() const { return address_ != JNOADR; }
  bool operator==(const Row&) const = default;

  int get(const Field<int>& field) const;
  float get(const Field<float>& field) const;
  double get(const Field<double>& field) const;
  std::string get(const Field<std::string>& field) const;
  std::vector<int> get(const Field<std::vector<int>>& field) const;
  std::vector<float> get(const Field<std::vector<float>>& field) const;
  std::vector<double> get(const Field<std::vector<double>>& field) const;
  std::vector<std::string> get(const Field<std::vector<std::string>>& field) const;

  // Reads as many values as the span takes, without allocating; returns how many there were to read into it.
  int get(const Field<std::vector<int>>& field, std::span<int> values) const;
  int get(const Field<std::vector<float>>& field, std::span<float> values) const;

  // The first texts of an array, as many as the caller has places; those that it does not have are empty.
  template <std::size_t count>
  std::array<std::string, count> first(const Field<std::vector<std::string>>& field) const {
    std::vector<std::string> all = get(field);
    std::array<std::string, count> texts;
    std::move(all.begin(), all.begin() + static_cast<std::ptrdiff_t>(std::min(all.size(), count)), texts.begin());
    return texts;
  }

  // Arrays are replaced whole: a dynamic array then has exactly these values. One of fixed length keeps what lies
  // behind them; more than it holds are fatal.
  void put(const Field<int>& field, int value) const;
  void put(const Field<float>& field, float value) const;
  void put(const Field<double>& field, double value) const;
  void put(const Field<std::string>& field, std::string_view value) const;
  void put(const Field<std::vector<int>>& field, std::span<const int> values) const;
  void put(const Field<std::vector<float>>& field, std::span<const float> values) const;
  void put(const Field<std::vector<double>>& field, std::span<const double> values) const;
  void put(const Field<std::vector<std::string>>& field, std::span<const std::string> values) const;
  template <class T>
  void put(const Field<std::vector<T>>& field, std::initializer_list<T> values) const {
    put(field, std::span<const T>(values.begin(), values.size()));
  }

  // Dynamic arrays: adds values at the end.
  void append(const Field<std::vector<int>>& field, std::span<const int> values) const;
  void append(const Field<std::vector<float>>& field, std::span<const float> values) const;
  void append(const Field<std::vector<std::string>>& field, std::span<const std::string> values) const;

  // How many values an array has.
  int size(const Name& field) const;

private:
  RecordAddress address_ = JNOADR;
};

// The rows of a table one after the other. The row that the loop is at may be erased.
class RowsInOrder {
public:
  class Iterator {
  public:
    Iterator(int table, RecordAddress at);
    Row operator*() const { return Row(at_); }
    Iterator& operator++();
    bool operator!=(const Iterator& other) const { return at_ != other.at_; }

  private:
    int table_;
    RecordAddress at_;
    RecordAddress next_;
  };
  explicit RowsInOrder(int table) : table_(table) {}
  Iterator begin() const;
  Iterator end() const { return {table_, JNOADR}; }

private:
  int table_;
};

class Table : public Name {
public:
  using Name::Name;

  int size() const;

  // A new row: zero, its dynamic arrays empty. No row when there is no room; that is reported.
  Row create() const;

  // The same for tables with fields of variable length (JIARV, JRARV, JCVAV...): each with its length in this row.
  struct Length {
    const Name& field;
    int length;
  };
  Row create(std::initializer_list<Length> lengths) const;

  void erase(Row row) const;

  RowsInOrder::Iterator begin() const { return RowsInOrder(meaning().table).begin(); }
  RowsInOrder::Iterator end() const { return RowsInOrder(meaning().table).end(); }
};

// The first row with that key; no row when there is none.
Row find(const Field<std::string>& key, std::string_view value);
Row find(const Field<int>& key, int value);

// The rows of a table in the order of a key field. Rows must not be made, erased or given other keys in the loop.
class SortedRows {
public:
  class Iterator {
  public:
    Iterator(const SortedRows& rows, int position) : rows_(rows), position_(position) {}
    Row operator*() const { return Row(DSADIX(rows_.table_, rows_.key_, JNONE, position_)); }
    Iterator& operator++() {
      position_++;
      return *this;
    }
    bool operator!=(const Iterator& other) const { return position_ != other.position_; }

  private:
    const SortedRows& rows_;
    int position_;
  };
  explicit SortedRows(const Name& key);
  Iterator begin() const { return {*this, 1}; }
  Iterator end() const { return {*this, size_ + 1}; }

private:
  int table_;
  int key_;
  int size_;
};
inline SortedRows sorted(const Name& key) { return SortedRows(key); }

} // namespace db
