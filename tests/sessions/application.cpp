// Whole runs on a database file: how it is made, opened again, and what survives.

#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <csignal>
#include <cstdint>
#include <cstring>
#include <gtest/gtest.h>
#include <regex>

namespace {

// Each test gets a fresh fixture and with it a new TempDir, so tests share no database. Within a
// test the runs follow each other on the same files: run("NEW") makes HULL.MOD and HULL.JNL, and a
// later run("OLD") opens what is there by then. Bare file names rely on the current folder being
// that of dir. A session that ends with EXIT is expected to return 1, a refused start or model 2,
// and the help 0.
class ApplicationSession : public testing::Test {
protected:
  // The input stands for what is typed, one command or answer on a line. An empty line accepts the
  // value that a prompt offers, which is how the tests read a setting back.
  static Session run(std::string_view status, std::string_view input, std::string_view name = "HULL") {
    return runProgram(options(status, name), input);
  }
  // Returned by value, so that a test can append more options before it calls runProgram itself.
  static std::vector<std::string> options(std::string_view status, std::string_view name = "HULL") {
    return {"/INTERFACE=LINE", "/NAME=" + std::string(name), "/STATUS=" + std::string(status)};
  }
  TempDir dir;
};

// What the program printed from its first prompt on.
std::string dialogue(const Session& session) { return session.out.substr(session.out.find("\n# ") + 1); }

// Numbers count from 1: word 28 is the four bytes from offset 108, in the byte order of this
// machine. A file too short to hold the word gives 0 instead of a read past its end.
std::int32_t word(const std::string& file, std::size_t number) {
  std::int32_t value = 0;
  if (file.size() >= 4 * number) std::memcpy(&value, file.data() + 4 * (number - 1), 4);
  return value;
}

// Leaves a model that many pages of 4096 words for further records: what lies between is taken by nobody.
void fillModel(const std::string& name, std::int32_t pagesLeft) {
  const std::string file = readFile(name);
  // The size has to be a multiple of 4, as memcpy copies every byte of the file into this vector.
  // Whole pages of 16384 bytes keep to that.
  std::vector<std::int32_t> words(file.size() / 4);
  std::memcpy(words.data(), file.data(), file.size());
  // Places count from 0 here, unlike in word(): at(28) is word 29. A place outside the file throws
  // std::out_of_range, so a model laid out otherwise ends the test instead of damaging memory.
  const auto at = [&](std::int32_t place) -> std::int32_t& { return words.at(static_cast<std::size_t>(place)); };
  // Page numbers in the file count from 1, hence the - 1: page 3 begins at place 2 * 4096 = 8192.
  const std::int32_t slot = 28, page = 4096, area = (at(slot) - 1) * page;
  // A reference into words, so the assignment further down changes the model itself. What is
  // derived from the old value has to be worked out before that.
  std::int32_t& top = at(area + 4);
  const std::int32_t left = page - top % page;
  // top counts within the area, not within the file: a table in the area gives the file's page for
  // each 4096 words. With top = 5000 the entry is 5000 / 4096 = 1, the offset in that page is 904,
  // and 4096 - 904 = 3192 words are left.
  const std::int32_t rest = (at(area + at(slot + 1) + top / page) - 1) * page + top % page;
  // The unused end of the page is closed as one piece: five words at its start, and the first of
  // them again in its last word. For top = 5000 that word is 40001, at offsets 904 and 904 + 3191
  // = 4095, the end of the page. At least five words must be left for this.
  const std::int32_t head[] = {8 * top + 1, -1, -1, 0, left};
  std::copy_n(head, 5, &at(rest));
  at(rest + left - 1) = head[0];
  // The new end lies pagesLeft pages before the limit kept in at(slot + 2). The file keeps its
  // size, since just these few words change.
  top = at(slot + 2) - pagesLeft * page;
  writeFile(name, std::string(reinterpret_cast<const char*>(words.data()), file.size()));
}

} // namespace

TEST_F(ApplicationSession, ANewDatabaseHoldsWhatTheProgramNeeds) {
  const Session first = run("NEW", "EXIT\n");
  EXPECT_TRUE(contains(first.out, "| Initializing the QUARNELO    model file  |")) << first.out;
  EXPECT_EQ(count(first.out, "Total probability of the scatter diagram is:"), 2);
  EXPECT_TRUE(contains(first.out, "Your QUARNELO session is terminated"));
  EXPECT_EQ(first.err, "");
  // Without .git there is no commit to look for, so the check is left out. Otherwise at least
  // seven hexadecimal digits must be followed by the word "changed" or the beginning of a date.
  if (std::filesystem::exists(examplesFolder() / "../.git")) { // then the build knows its commit
    EXPECT_TRUE(
        std::regex_search(first.out, std::regex("Impl. update *: [0-9a-f]{7,} (changed|[0-9]{4}-[0-9]{2}-)")));
  }

  const std::string file = readFile("HULL.MOD");
  const std::int32_t begins[] = {-13579, 941101, 28, 23, 1, 1, 4096};
  for (std::size_t i = 0; i < std::size(begins); i++) EXPECT_EQ(word(file, i + 1), begins[i]) << i;
  // Word 28 holds the number of pages. A page is 4096 words of 4 bytes, 16384 in all, and the file
  // must end exactly with its last page.
  EXPECT_EQ(static_cast<std::size_t>(word(file, 28)) * 16384, file.size());

  // Read before the second run, which puts a new model and journal in the place of these two. The
  // binary model is compared inside EXPECT_TRUE, so a failure does not print it.
  const std::string journal = readFile("HULL.JNL");
  run("NEW", "EXIT\n"); // the one before is kept
  EXPECT_TRUE(readFile("HULL.MOD.bak") == file);
  EXPECT_EQ(readFile("HULL.JNL.bak"), journal);
}

TEST_F(ApplicationSession, ARefusedStartTouchesNothing) {
  run("NEW", "EXIT\n");
  const std::string file = readFile("HULL.MOD");
  writeFile("HULL.MOD.bak", "the one before");
  std::filesystem::create_directory("OTHER.JNL");
  // A command file named without extension gets .JNL, so HULL means the journal of the very
  // database that NEW would start afresh. "./HULL.MOD.bak" is the backup in another spelling.
  const std::vector<std::string> ways[] = {
      {"/NAME=HULL", "/STATUS=NEW", "/COMMAND-FILE=HULL"}, // which would be overwritten
      {"/NAME=HULL", "/STATUS=NEW", "/COMMAND-FILE=HULL.JNL.bak"},
      {"/NAME=HULL", "/STATUS=NEW", "/COMMAND-FILE=HULL.MOD"},
      {"/NAME=HULL", "/STATUS=NEW", "/COMMAND-FILE=./HULL.MOD.bak"},
      {"/NAME=HULL", "/STATUS=NEW", "/COMMAND-FILE=none"},
      {"/NAME=HULL", "/STATUS=NEVER"},
      {"/NAME=nowhere/HULL", "/STATUS=NEW"},
      {"/NAME=OTHER", "/STATUS=NEW"}, // its journal cannot be written
  };
  // Taken by copy, as the array is const and each way still needs its interface. The files are
  // checked after every way, so a start that moves something before it refuses is caught at the
  // way that did it.
  for (std::vector<std::string> options : ways) {
    options.push_back("/INTERFACE=LINE");
    const Session session = runProgram(options, "EXIT\n");
    EXPECT_EQ(session.code, 2);
    EXPECT_NE(session.err, "") << options[0] << options[1];
    EXPECT_TRUE(readFile("HULL.MOD") == file);
    EXPECT_EQ(readFile("HULL.MOD.bak"), "the one before");
    // OTHER.JNL is a folder, so the journal fails to open. No model may have been left behind by
    // then.
    EXPECT_FALSE(std::filesystem::exists("OTHER.MOD"));
  }
}

// Whoever can write in the folder can make HULL.JNL a link to a file that the user alone can change.
TEST_F(ApplicationSession, OnlyAJournalIsContinuedBehindALink) {
  run("NEW", "EXIT\n");
  const std::string model = readFile("HULL.MOD"), journal = readFile("HULL.JNL");
  std::filesystem::remove("HULL.JNL");
  std::filesystem::create_symlink("kept", "HULL.JNL");
  // None of these counts as a journal: the second has its %% behind an empty line, the third has
  // one sign instead of two. The refusal must name where the link leads, and come before anything
  // is added to that file or changed in the model.
  for (const char* text : {"export A=1\n", "\n%%\n", "%"}) {
    writeFile("kept", text);
    const Session refused = run("OLD", "EXIT\n");
    EXPECT_EQ(refused.code, 2);
    EXPECT_TRUE(contains(refused.err, "HULL.JNL is a link to " + (dir.path() / "kept").string())) << refused.err;
    EXPECT_EQ(readFile("kept"), text);
    EXPECT_TRUE(readFile("HULL.MOD") == model);
  }
  // An empty file and a real journal are both accepted through the same link. The old text stays,
  // and the new session writes behind it.
  for (const std::string& text : {std::string(), journal}) {
    writeFile("kept", text);
    EXPECT_EQ(run("OLD", "EXIT\n").code, 1);
    EXPECT_TRUE(readFile("kept").starts_with(text + "%% \n%% Opened"));
  }
  // This removes the link and not the file it leads to; otherwise the next line would write
  // through it into "kept". A plain file is then continued although it begins with a command and
  // not with %%.
  std::filesystem::remove("HULL.JNL");
  writeFile("HULL.JNL", "SET COMPANY-NAME 'by hand'\n");
  EXPECT_EQ(run("OLD", "EXIT\n").code, 1);
}

TEST_F(ApplicationSession, NamesOptionsThatItDoesNotKnow) {
  std::vector<std::string> given = options("NEW");
  // The misspelt option is named without its value, and "spare" is named although it has no slash.
  // The three between them must be passed over in silence, which is why the message is compared
  // whole.
  given.insert(given.end(), {"/COMAND-FILE=job", "/PRINT-PAGESIZE=50", "/NETDBG", "/EYEDIR-X=1", "spare"});
  const Session session = runProgram(given, "EXIT\n");
  EXPECT_EQ(session.code, 1);
  EXPECT_EQ(session.err, "Unknown options were left out: /COMAND-FILE, spare. /HELP lists the options.\n");
  // Entries under [QUARNELO] are checked like options and are reported with the slash that they
  // lack in the file. OTHERS stands under another heading and must not be reported.
  writeFile("args", "[QUARNELO]\nCOMAND-FILE=job\n[TORVA]\nOTHERS=1\n");
  const Session named = runProgram({"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW", "/ARGFILE=args"}, "EXIT\n");
  EXPECT_EQ(named.err, "Unknown options were left out: /COMAND-FILE. /HELP lists the options.\n");
  // Also when the start fails for that reason.
  const Session failed = runProgram({"/INTERFACE=LINE", "/NAME=NONE", "/STAUTS=NEW"}, "EXIT\n");
  EXPECT_EQ(failed.code, 2);
  EXPECT_EQ(count(failed.err, "/STAUTS"), 1) << failed.err;
}

TEST_F(ApplicationSession, ListsItsOptionsAndTouchesNothing) {
  // /NAME and /STATUS=NEW would make a database, so the empty folder shows that the help is
  // answered before any file is made.
  for (const char* word : {"/HELP", "/help", "--help"}) {
    const Session help = runProgram({"/NAME=HULL", "/STATUS=NEW", word}, "");
    EXPECT_EQ(help.code, 0);
    EXPECT_TRUE(contains(help.out, "/COMMAND-FILE=")) << help.out;
    EXPECT_TRUE(std::filesystem::is_empty(dir.path()));
  }
  std::vector<std::string> given = options("NEW");
  // With a value it no longer asks for the help: the session runs to its EXIT and returns 1, not
  // 0.
  given.push_back("/HELP=none"); // short for HELPFILE
  EXPECT_EQ(runProgram(given, "EXIT\n").code, 1);
}

TEST_F(ApplicationSession, AModelThatWasNeverFinishedIsNamed) {
  run("NEW", "EXIT\n");
  std::string file = readFile("HULL.MOD");
  // One page remains. It is cleared from byte 27 * 4 = 108, which is word 28, and setting that
  // byte to 1 makes the word 1, as the lowest byte comes first. So the number of pages agrees with
  // the size of the file, and the empty words behind it are what has to be noticed.
  file.resize(16384);
  std::fill(file.begin() + 27 * 4, file.end(), '\0'); // a header without directories
  file[27 * 4] = 1;
  writeFile("HULL.MOD", file);
  const Session session = run("OLD", "EXIT\n");
  EXPECT_TRUE(contains(session.out, "The file was never finished")) << session.out;
  EXPECT_FALSE(contains(session.out + session.err, "PROGRAMMING ERROR"));
  EXPECT_EQ(session.code, 2);
}

TEST_F(ApplicationSession, TextsAndFoldersHoldAnyLetters) {
  std::filesystem::create_directory("Sjø");
  // The folder comes in through /NAME and the texts through the input. The company name has to
  // come back from the database in the second run, and the description may not disturb the values
  // typed behind it.
  const Session first = run("NEW",
                            "SET COMPANY-NAME 'Sjøfart, Ålesund'\n"
                            "CREATE WAVE-SPECTRUM WIND 'from söder' PIERSON-MOSKOWITZ SINGLE 5 8\n"
                            "SET PRINT DESTINATION FILE\nPRINT WAVE-SPECTRUM WIND\nEXIT\n",
                            "Sjø/HULL");
  EXPECT_EQ(first.err, "");
  EXPECT_TRUE(contains(readFile("Sjø/HULL.LIS"), "WIND     5.000E+00")) << first.out;
  const Session second = run("OLD", "SET COMPANY-NAME\n\nEXIT\n", "Sjø/HULL");
  EXPECT_TRUE(contains(second.out, "/Sjøfart, Ålesund/")) << second.out;
}

// What the model has no room for is cut where it is typed: later, all that was typed behind it would be lost.
TEST_F(ApplicationSession, LongDescriptionsAreCut) {
  std::string letters;
  for (int i = 0; i < 40; i++) letters += "ø";
  const std::string points = "' USER-SPECIFIED ( 0.5 1 1.5 1 )\n";
  const Session session = run("NEW", "CREATE WAVE-SPECTRUM ONE '" + letters + points + "CREATE WAVE-SPECTRUM TWO '" +
                                         std::string(80, 'x') + points + "PRINT OVERVIEW WAVE-SPECTRUM\nEXIT\n");
  // In UTF-8 an "ø" takes two bytes, so 36 characters are 72 bytes. A cut that counted bytes would
  // leave 18 letters. The line break in the expected text shows that nothing follows the 36.
  EXPECT_TRUE(contains(session.out, "\nONE      " + letters.substr(0, 2 * 36) + "\n")) << session.out;
  EXPECT_TRUE(contains(session.out, "\nTWO      xxx")) << session.out;
  EXPECT_TRUE(contains(session.out + session.err, "(36 characters)")) << session.out;
}

TEST_F(ApplicationSession, SettingsStayInTheDatabase) {
  const Session first = run("NEW", "SET COMPANY-NAME 'Acme Yard'\nSET DRAWING FRAME ON\nSET PRINT PAGE-HEIGHT 50\n"
                                   "SET PRINT PAGE-HEIGHT\n\nSET GRAPH ?\n..\nEXIT\n");
  // When no prompt was printed, find returns npos and npos + 1 is 0, so dialogue gives the whole
  // output.
  const std::string answers = dialogue(first);
  EXPECT_TRUE(contains(answers, "Number of lines in one page to file? /50/")) << answers;
  const std::regex names("[A-Z]+-[A-Z]+");
  std::string offered;
  // Gathers all hyphenated names in capitals from the dialogue, in the order printed. The result
  // must start with what SET GRAPH offers, so no such name may be printed before that list.
  for (std::sregex_iterator name(answers.begin(), answers.end(), names), end; name != end; ++name)
    offered += name->str() + " ";
  EXPECT_TRUE(offered.starts_with("LINE-OPTIONS XAXIS-ATTRIBUTES YAXIS-ATTRIBUTES ZAXIS-ATTRIBUTES ")) << offered;

  const Session second = run("OLD", "SET COMPANY-NAME\n\nSET DRAWING FRAME\n\nSET PRINT PAGE-HEIGHT\n\nEXIT\n");
  // Input is not echoed, so the prompts run on in one line. Company name and frame come back from
  // the database, while the page height, 50 in the first run, is 60 again.
  EXPECT_TRUE(dialogue(second).starts_with("# Company Name? /Acme Yard/# Frame? /ON/"
                                           "# Number of lines in one page to file? /60/# "))
      << second.out;
  EXPECT_FALSE(contains(second.out, "NOT BEEN CLOSED"));
}

TEST_F(ApplicationSession, DevicesAreChosenFromTheirList) {
  const Session session = run("NEW", "SET PLOT FORMAT ?\n..\nSET PLOT FORMAT POSTSCRIPT\nSET PLOT FORMAT\n\nEXIT\n");
  const std::string answers = dialogue(session);
  EXPECT_TRUE(contains(answers, "SVG")) << answers;
  EXPECT_FALSE(contains(answers, "LN03-PLUS")) << answers; // no driver for it
  EXPECT_TRUE(contains(answers, "# Plot format? /POSTSCRIPT/# ")) << answers;
  EXPECT_FALSE(contains(answers, "**")) << answers;
}

// Cut to what the database holds, they would name another file.
TEST_F(ApplicationSession, FileNamesThatAreTooLongOrMissingAreRefused) {
  // 90 letters and a slash are 91 characters, more than the 80 allowed. Both commands must be
  // refused outright, so that the last SET PLOT FILE offers no part of this folder as its value.
  const std::string folder = std::string(90, 'a') + "/";
  const Session session = run("NEW", "SET PLOT FILE '" + folder + "' X\nSET PRINT FILE PREFIX '" + folder +
                                         "'\nSET PLOT FILE '' ''\n..\nSET PLOT FILE\n\n\nEXIT\n");
  const std::string answers = dialogue(session);
  EXPECT_TRUE(contains(answers, "The plot file needs a name")) << answers;
  EXPECT_EQ(count(answers, "A file name or prefix has at most 80 characters"), 2) << answers;
  EXPECT_FALSE(contains(answers, "aaa")) << answers;
}

TEST_F(ApplicationSession, WhatWasDoneSurvivesAKill) {
  // The second command has no value, so its prompt shows the stored name. It appears when the
  // first command is done, which fixes the moment of the kill. Signal 9 cannot be caught, so the
  // program has no chance to close its files.
  const Session killed =
      killProgramAt("/Acme Yard/", options("NEW"), "SET COMPANY-NAME 'Acme Yard'\nSET COMPANY-NAME\n");
  EXPECT_EQ(killed.code, 128 + 9);
  const Session next = run("OLD", "SET COMPANY-NAME\n\nEXIT\n");
  EXPECT_TRUE(contains(next.out, "has previously NOT BEEN CLOSED properly")) << next.out;
  EXPECT_TRUE(dialogue(next).starts_with("# Company Name? /Acme Yard/# ")) << next.out;
}

// Like a closed terminal, or a batch system that wants its machine back.
TEST_F(ApplicationSession, ASignalEndsTheProgramInOrder) {
  const std::pair<std::string, int> signals[] = {{"TERM", SIGTERM}, {"HUP", SIGHUP}, {"XCPU", SIGXCPU}};
  for (const auto& [name, number] : signals) {
    // The line with "!" goes to a shell whose parent, $PPID, is the program, so the program gets
    // the signal from its own input. For SIGTERM, 15, the code is 128 + 15 = 143. The command
    // typed behind it must not be carried out.
    const Session ended = run("NEW", "CREATE WAVE-SPECTRUM W1 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n!kill -" + name +
                                         " $PPID\nSET COMPANY-NAME 'late'\n");
    EXPECT_EQ(ended.code, 128 + number) << ended.err;
    const std::string journal = readFile("HULL.JNL");
    EXPECT_TRUE(contains(journal, "Closed") && !contains(journal, "late")) << journal;
    // The model must have been closed as after an EXIT: the spectrum is there, and the next
    // session has nothing to complain about.
    const Session next = run("OLD", "PRINT WAVE-SPECTRUM W1\nEXIT\n");
    EXPECT_EQ(next.code, 1) << next.err;
    EXPECT_FALSE(contains(next.out, "NOT BEEN CLOSED")) << next.out;
  }
}

TEST_F(ApplicationSession, AModelCanLieDeepInFolders) {
  // The folder takes 8 + 61 + 61 = 130 characters. It ends with a slash because the name is put
  // straight behind the prefix. Model, journal and print file must all arrive there.
  const std::string folder = "project/" + std::string(60, 'a') + "/" + std::string(60, 'b') + "/";
  std::filesystem::create_directories(folder);
  std::vector<std::string> start = options("NEW");
  start.push_back("/PREFIX=" + folder);
  const Session first = runProgram(start, "SET PRINT DESTINATION FILE\nPRINT LIMITATIONS\nEXIT\n");
  EXPECT_FALSE(contains(first.out, "truncated")) << first.out;
  EXPECT_TRUE(std::filesystem::exists(folder + "HULL.MOD"));
  EXPECT_TRUE(std::filesystem::exists(folder + "HULL.JNL"));
  EXPECT_TRUE(contains(readFile(folder + "HULL.LIS"), "Maximum Number"));
}

TEST_F(ApplicationSession, ARefusedFileEndsTheRunAndStaysAsItWas) {
  // As long as one page, so it is the contents that get the file refused.
  const std::string zeros(16384, '\0');
  writeFile("BAD.MOD", zeros);
  const Session bad = run("OLD", "EXIT\n", "BAD");
  EXPECT_TRUE(contains(bad.out, "File is not a DATABASE file created by DS")) << bad.out;
  EXPECT_TRUE(contains(bad.out, "S/R PCINIT, Call to DSDBFO, Status =   -16")) << bad.out;
  EXPECT_EQ(bad.code, 2);
  EXPECT_TRUE(readFile("BAD.MOD") == zeros);

  const Session missing = run("OLD", "EXIT\n", "NONE");
  EXPECT_TRUE(contains(missing.out, "S/R PCINIT, Call to DSDBFO, Status =   -11")) << missing.out;
  EXPECT_EQ(missing.code, 2);
  // Neither run may leave a journal or a half-made model. Besides BAD.MOD, the folder may hold
  // files whose names begin with QUARNELO.MLG.
  for (const auto& file : std::filesystem::directory_iterator(dir.path()))
    EXPECT_TRUE(file.path().filename() == "BAD.MOD" || file.path().filename().string().starts_with("QUARNELO.MLG"))
        << file.path();
}

TEST_F(ApplicationSession, ACommandThatDoesNotFitStoresNothing) {
  run("NEW", "EXIT\n");
  fillModel("HULL.MOD", 2);
  const std::string sea = " 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n";
  std::string large = "CREATE RESPONSE-VARIABLE LARGE 'x' USER-SPECIFIED 100 (\n";
  // 36 headings with 90 frequencies make 3240 rows, meant to be too many for the two pages left.
  // 100 + i keeps three digits, so the frequencies rise from 0.101 to 0.190; with i alone, 0.10
  // would come after 0.9.
  for (int heading = 0; heading < 360; heading += 10)
    for (int i = 1; i <= 90; i++) large += std::to_string(heading) + " 0." + std::to_string(100 + i) + " 1 0\n";
  // A is created before the command that fails and B behind it, so B shows that the session goes
  // on and that the room taken by LARGE is free again.
  const Session full = run("OLD", "CREATE WAVE-SPECTRUM A" + sea + large + ")\nCREATE WAVE-SPECTRUM B" + sea +
                                      "PRINT OVERVIEW ALL\nEXIT\n");
  EXPECT_EQ(count(full.out, "Nothing of this command was stored"), 1) << full.out;
  EXPECT_FALSE(contains(full.out, "Created response variable"));
  // The journal has to agree with the model: if LARGE stood in it, running the journal again would
  // ask for what was never stored.
  const std::string commands = journalCommands("HULL.JNL");
  EXPECT_TRUE(contains(commands, "WAVE-SPECTRUM A") && contains(commands, "WAVE-SPECTRUM B")) << commands;
  EXPECT_FALSE(contains(commands, "LARGE")) << commands;

  const Session again = run("OLD", "PRINT OVERVIEW ALL\nEXIT\n");
  // The first prints from the session in which the command failed, the second from the file opened
  // anew. Both must count the same.
  for (const Session& each : {full, again}) {
    EXPECT_TRUE(contains(each.out, "Wave Spectra Created                    =      2")) << each.out;
    EXPECT_TRUE(contains(each.out, "First Order Response Variables Created  =      0")) << each.out;
  }
}
