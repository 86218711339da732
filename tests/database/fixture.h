// fixture.h
//
// A database in a folder of its own, as the application opens it.

#pragma once

#include "database/access.h"
#include "database/dbfile.h"
#include "database/directory.h"
#include "database/dynarray.h"
#include "database/names.h"
#include "database/records.h"
#include "database/rows.h"
#include "database/schema.h"
#include "database/store.h"
#include "support/messages/messages.h"
#include "tools/tempdir.h"

#include <cstring>
#include <functional>
#include <gtest/gtest.h>

class Database : public testing::Test {
protected:
  Database() {
    MSGINI();
    start();
  }
  ~Database() override { DSINIT(10, 4, 4, 8, 5, 6, 6, 0); }

  void start(int words = 0) { DSINIT(10, 4, 4, 8, 5, 6, 6, words); }

  // Opens the file (JNEW, JOLD) with directory 1, and declares its tables, without those for names.
  int openPlain(int option, const std::function<void()>& declare, DirectoryShape shape = {}, int slots = 1) {
    if (int status = DSDBFO(1, option, "MODEL.MOD", slots); status != 0 && status != -19) return status;
    if (int status = DSDIRO(1, 1, option == JNEW ? JNEWRW : JOLDRW, shape)) return status;
    declare();
    return DSDIRU(1, 1);
  }

  // The same with the tables for names and dynamic arrays.
  int open(int option, const std::function<void()>& declare, DirectoryShape shape = {}) {
    return openPlain(
               option,
               [&] {
                 DEDIDT();
                 DEDYDT();
                 declare();
               },
               shape, 10) == 0
               ? DEDCID()
               : -1;
  }

  static std::vector<std::int32_t> wordsAt(std::size_t byte, std::size_t count) {
    std::string file = readFile("MODEL.MOD");
    std::vector<std::int32_t> words(count);
    if (byte + 4 * count <= file.size()) std::memcpy(words.data(), file.data() + byte, 4 * count);
    return words;
  }

  TempDir dir_;
};
