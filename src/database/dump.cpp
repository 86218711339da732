/*
 * Turns the engine's control words, page table, directories, descriptions and stored areas into
 * text with fixed columns, and writes that text to a file. The section writers append to one
 * shared string; DSIDLS clears it, runs the writer of the section and moves the string out, so one
 * section has to be finished before the next begins. The writers of sections 2 to 8 read whatever
 * directory is current, and DSIDMP therefore makes the open directories current one after the
 * other and puts the earlier one back. Memory that may be damaged is checked before a size or a
 * number from it leads any further.
 */
#include "database/dump.h"

#include "base/numbers.h"
#include "base/text.h"
#include "database/block.h"
#include "database/dates.h"
#include "platform/files.h"
#include "support/messages/messages.h"
#include "support/utilities/files.h"
#include "support/utilities/packed.h"

#include <algorithm>
#include <cstdlib>

using namespace ds;

namespace {

// ---- Lines --------------------------------------------------------------------------------------------------------

std::string text; // of the section being written

// The blank goes in front of empty content too: line("") gives a line of one blank, while
// emptyLine() gives a line with nothing in it.
void line(std::string_view content) { text.append(" ").append(content).append("\n"); }
void emptyLine() { text += "\n"; }

// The name is only a view and is used before values() returns; the callers pass literals.
struct Item {
  std::string_view name;
  int value;
};
// "SIZIA=      262144     MXPAG=          64", each number in that many columns.
void values(int width, std::initializer_list<Item> items) {
  std::string all;
  for (const Item& each : items) {
    // Five blanks go between two items, none before the first.
    if (!all.empty()) all += "     ";
    all.append(each.name).append("=").append(integerField(each.value, width));
  }
  line(all);
}

// The columns have no separator, so the width must include the gap: numbers(6, {12, 345}) gives
// four blanks and 12, then three blanks and 345.
std::string numbers(int width, std::initializer_list<int> list) {
  std::string all;
  for (int each : list) all += integerField(each, width);
  return all;
}

// The length of the rule is given apart from the title because writeNames underlines only 12
// characters of a longer one; the overload below takes the length of the title.
void heading(std::string_view title, char rule, std::size_t length) {
  line("");
  emptyLine();
  line(title);
  line(std::string(length, rule));
  emptyLine();
}
void heading(std::string_view title, char rule) { heading(title, rule, title.size()); }

// Names, titles and dates are held packed in integer words. They are unpacked first and then
// fitted to the column, so that what follows on the line stays in its place.
std::string name(std::span<const std::int32_t> words, std::size_t length) { return fit(UTUNPK(words), length); }

// ---- 1: the block -------------------------------------------------------------------------------------------------

void writePages() {
  line("");
  line("PAGES IN COMMON BLOCK");
  line(std::string(21, '='));
  emptyLine();
  line("IDPAG  ALPAG                   CDPAG        FXPAG  TMPAG      ");
  line("-----  ----------------------  -----------  -----  ------------");
  // The sign and size of a page's owner tell its use, with MCDIR as the border. If MCDIR were 10,
  // an owner of 3 would be data of directory 3, -3 the administration of directory 3, -11 that of
  // the common block, and anything below -11 scratch.
  int most = control(MCDIR), last = control(MXPAG) - 1;
  for (int at = 0; at <= last; at++) {
    int owner = page(ALPAG, at), shown = std::abs(owner);
    std::string_view what = owner > 0 ? "DATA ICDIR=" : owner == 0 ? "FREE" : "ADM. ICDIR=";
    if (owner == -(most + 1)) what = "ADM. COMMON";
    if (owner < -(most + 1)) {
      what = "SCRATCH";
      // A scratch page has no directory to show, so its numbers become 0; the test below then
      // treats it like a free page.
      owner = shown = 0;
    }
    // Free and scratch pages are left out to keep the table short. The last page gets its line
    // whatever it holds, which shows how far the pages reach.
    if (owner == 0 && at != last) continue;
    // Zero is a free page, a positive state a clean one and a negative state a dirty one; the
    // number itself is printed in front of the word.
    int state = page(CDPAG, at);
    line(integerField(at, 5) + integerField(owner, 7) + " " + fit(what, 11) + integerField(shown, 5) +
         integerField(state, 7) + " " +
         (state == 0  ? "FREE "
          : state > 0 ? "CLEAN"
                      : "DIRTY") +
         integerField(page(FXPAG, at), 7) + integerField(page(TMPAG, at), 14));
  }
}

// Goes through the slots for open directories by number and passes over those whose IDDIR is 0.
// SZPAV is not a slot word of its own: it is worked out from MSDIR by pagesOf.
void writeDirectories() {
  line("");
  line("DIRECTORIES IN COMMON BLOCK");
  line(std::string(27, '='));
  emptyLine();
  line("ICDIR UNDIR IDDIR   CMDIR  DBDIR SZDDT SZPAV   MSDIR  TXDIR");
  line("----- ----- ----- -------- ----- ----- ----- -------- ------------------------");
  for (int at = 1; at <= control(MCDIR); at++) {
    if (slot(IDDIR, at) == 0) continue;
    line(integerField(at, 5) + numbers(6, {slot(UNDIR, at), slot(IDDIR, at)}) + integerField(slot(CMDIR, at), 9) +
         numbers(6, {slot(DBDIR, at), slot(SZDDT, at), pagesOf(slot(MSDIR, at))}) + integerField(slot(MSDIR, at), 9) +
         " " + name(title(at), 24));
  }
}

// Needs a block in memory but no current directory, since it reads only constants, control words,
// pages and slots. That is why DSIDLS lets section 1 through when CCDIR is below 1.
void writeBlock() {
  line("");
  emptyLine();
  line("DATA STRUCTURE SYSTEM (DS)   " + dateAndTime());
  line(std::string(47, '#'));
  emptyLine();
  emptyLine();
  line("FORTRAN PARAMETERS");
  line(std::string(18, '*'));
  emptyLine();
  values(34, {{"JMXINT", JMXINT}});
  values(11, {{"JNBYIN", integerBytes}, {"JNBYRE", realBytes}, {"JNBYDP", doubleBytes}});
  values(11, {{"JNALLO", allocationUnit}, {"JNGBTS", generationBits}, {"JMXCKY", longestTextKey}});
  values(11, {{"JCODEW", codeWord}, {"JDSVNO", engineVersion}});
  values(11, {{"JMXPAG", defaultPages}, {"JLNPAG", pageWords}, {"JLNFRC", pageWords}});
  values(11, {{"JSIZIA", defaultWords}, {"JSIZRA", defaultWords}, {"JSIZDA", defaultWords / 2}});
  // From here on the names of five letters carry a blank, so that their equals signs stand below
  // those of the names with six letters.
  values(11, {{"MTDIR ", titleLength}, {"WDBCT ", headerWords}, {"WDBDR ", slotWords}});
  values(11, {{"WCBCT ", controlWords}, {"WDDCT ", directoryWords}});
  values(11, {{"WWTAB ", tableWords}, {"WWFLD ", fieldWords}, {"WWRCA ", accessWords}});
  values(11, {{"WWHED ", areaHead}, {"WWTAL ", areaTail}});
  emptyLine();
  emptyLine();
  line("COMMON BLOCK CONTROL TABLE");
  line(std::string(26, '*'));
  emptyLine();
  values(12, {{"SIZIA", control(SIZIA)}});
  values(12, {{"MXPAG", control(MXPAG)}, {"NOPAG", control(NOPAG)}, {"RBPAG", control(RBPAG)}});
  values(12, {{"ACPAG", control(ACPAG)}, {"FLPAG", control(FLPAG)}, {"TIMEC", control(TIMEC)}});
  values(12, {{"ICHCK", control(ICHCK)}, {"IEUNI", control(IEUNI)}, {"IDUNI", control(IDUNI)}});
  values(12, {{"MCDIR", control(MCDIR)}, {"NODIR", control(NODIR)}, {"CCDIR", control(CCDIR)}});
  values(12, {{"OFDCT", control(OFDCT)}, {"OFTAB", control(OFTAB)}, {"OFFLD", control(OFFLD)}});
  values(12, {{"OFRCA", control(OFRCA)}, {"OFDBA", control(OFDBA)}, {"OFCMA", control(OFCMA)}});
  writePages();
  writeDirectories();
}

// ---- 2 to 5: the directory and its descriptions -------------------------------------------------------------------

void writeDirectory() {
  heading("DIRECTORY", '*');
  // DSIDLS has made sure that this is at least 1. The values below come from two places: those
  // read with slot() belong to the open slot, those read from here to the directory's own words.
  int at = control(CCDIR);
  DirectoryWords here = directory();
  values(12, {{"ICDIR", at}, {"UNDIR", slot(UNDIR, at)}, {"IDDIR", slot(IDDIR, at)}});
  values(12, {{"DOSTA", slot(DOSTA, at)}, {"XXUNI", slot(XXUNI, at)}, {"PMDIR", slot(PMDIR, at)}});
  values(12, {{"NEDIR", slot(NEDIR, at)}, {"CMDIR", slot(CMDIR, at)}, {"DBDIR", slot(DBDIR, at)}});
  values(12, {{"SZDDT", slot(SZDDT, at)}, {"MSDIR", slot(MSDIR, at)}, {"LSTRC", slot(LSTRC, at)}});
  line("TXDIR= " + name(title(at), titleLength));
  line("ITIME= " + name(here.date(createdDate), 18));
  line("CTIME= " + name(here.date(unusedDate), 18));
  line("WTIME= " + name(here.date(savedDate), 18));
  line("RTIME= " + name(here.date(openedDate), 18));
  values(12, {{"MXTAB", here.tables()}, {"MXFLD", here.fields()}});
  values(12, {{"IDTBC", here.declaredTable()}, {"IDFLC", here.declaredField()}});
  values(12, {{"SZDIR", here.top()}, {"SDDIR", here.freeWords()}, {"NDDIR", here.freeAreas()}});
  values(12, {{"SZMIN", here.smallest()}, {"MXDEL", here.largestFree()}, {"IADEL", here.firstFree()}});
}

// Runs over the numbers up to MXTAB, not just up to the last one declared, and passes over those
// with option 0. The order of the values in numbers() must stay that of the column titles: INIST
// is option(), ICODE state(), ILTAB bytes(), and so on.
void writeTables() {
  heading("TABLES TABLE", '=');
  line("IDTAB NMTAB        INIST ICODE ILTAB IFFLD IVFLD NOKEY IFKEY");
  line("----- ------------ ----- ----- ----- ----- ----- ----- -----");
  for (int id = 1; id <= directory().tables(); id++) {
    TableWords each = table(id);
    if (each.option() == 0) continue;
    line(integerField(id, 5) + " " + name(each.name(), 12) +
         numbers(6, {each.option(), each.state(), each.bytes(), each.firstField(), each.variableFields(), each.keys(),
                     each.firstKey()}));
  }
}

// Works like writeTables, but here a kind of 0 marks a number without a field.
void writeFields() {
  heading("FIELDS TABLE", '=');
  line("IDFLD NMFLD        KDFLD IOFLD IPFLD INFLD IDTBF LAFLD LSFLD IKTAB LBLCK");
  line("----- ------------ ----- ----- ----- ----- ----- ----- ----- ----- -----");
  for (int id = 1; id <= directory().fields(); id++) {
    FieldWords each = field(id);
    if (each.kind() == 0) continue;
    line(integerField(id, 5) + " " + name(each.name(), 12) +
         numbers(6, {each.kind(), each.position(), each.previous(), each.next(), each.table(), each.length(),
                     each.textLength(), each.keyTable(), each.blockEntries()}));
  }
}

// Goes over the tables twice, as the record counts and the key information have different columns
// and a table can be in the first list alone.
void writeAccess() {
  heading("RECORD ACCESS TABLE", '=');
  line("IDTAB   NMTAB         NOREC    IAFST     IALST     SZREC     NDREC     NAREC");
  line("-----  ------------  ------  --------  --------  --------  --------  --------");
  for (int id = 1; id <= directory().tables(); id++) {
    AccessWords each = access(id);
    if (table(id).option() == 0) continue;
    line(integerField(id, 5) + "  " + name(table(id).name(), 12) + integerField(each.records(), 8) +
         numbers(10, {each.first(), each.last(), each.words(), each.deleted(), each.accesses()}));
  }
  heading("RECORD ACCESS TABLE  -  KEY INFORMATION", '=');
  line("IDTAB   NMTAB         ISKEY   NLEVL    IATBL     IATB2 ");
  line("-----  ------------  ------  ------  --------  --------");
  for (int id = 1; id <= directory().tables(); id++) {
    AccessWords each = access(id);
    // With orders() at -1 a table has no line in the key list.
    if (table(id).option() == 0 || each.orders() == -1) continue;
    line(integerField(id, 5) + "  " + name(table(id).name(), 12) + numbers(8, {each.orders(), each.levels()}) +
         numbers(10, {each.root(), each.reverseRoot()}));
  }
}

// ---- 6 and 7: areas -----------------------------------------------------------------------------------------------

std::string tableName(int id, std::size_t length) {
  // The number may come from a damaged area, so its range is checked before table() uses it.
  return id >= 1 && id <= directory().tables() ? name(table(id).name(), length) : fit("######", length);
}

// What is wrong with an area; nothing of it is trusted. head is the address that should lead to it.
std::string_view areaFault(Area area, int at, std::int32_t head) {
  // The address is split into its logical page and the word in that page; the page's place in
  // memory plus that word must give the very index at which the area was found.
  int logicalPage = logicalPageOf(std::abs(head));
  // The order matters: the page number has to be within engine.logicalPages before memoryWord
  // looks it up, and the page has to be in memory before its place is compared.
  bool leadsHere = head != noWord && logicalPage < engine.logicalPages && memoryWord(logicalPage) > 0 &&
                   memoryWord(logicalPage) + wordInPage(std::abs(head)) == at;
  if (!leadsHere) return "HEAD-ADR";
  // The size comes before the tail, because tail() may be read only once the size is known to hold
  // a head and a tail and to end inside the block.
  if (area.size() < areaHead + areaTail) return "ALLO-LEN";
  if (area.size() > control(SIZIA) - at || area.tail() != area.address()) return "TAIL-ADR";
  return "";
}

// Areas lie one behind the other, so the size of one leads to the next. The index counts words of
// the directory, not of the block, and is translated page by page.
void writeAreas() {
  heading("VIRTUAL DATA ARRAY", '=');
  line("VIRTUAL   IARR                  ALLOC.            PREV.     NEXT      ERROR");
  line("INDEX     INDEX     ADDRESS  G  LENGTH    TABLE   ADDRESS   ADDRESS   TEXT");
  line("--------  --------  -------- -  --------  ------  --------  --------  --------");
  for (int at = 0; at < directory().top() - 1;) {
    int start = memoryWord(at / pageWords);
    // A page that is not in memory cannot be shown, and the walk goes on at the first word of the
    // next one. With pages of 1000 words, index 2300 would go on at 3000.
    if (start < 0) {
      at = (at / pageWords + 1) * pageWords;
      continue;
    }
    int inBlock = start + at % pageWords;
    Area area{&word(inBlock)};
    // The lowest integer has no positive counterpart, so it is raised to -JMXINT before its sign
    // is dropped.
    int head = std::abs(std::max(area.address(), -JMXINT));
    // Column G is the address modulo 8, its three lowest bits: 8197 shows 5. An area with a
    // negative address gets ###### instead of a table name.
    line(integerField(at, 8) + integerField(inBlock, 10) + integerField(head, 10) + integerField(head % 8, 2) +
         integerField(area.size(), 10) + "  " + (area.address() < 0 ? "######" : tableName(area.table(), 6)) +
         numbers(10, {area.previous(), area.next()}) + "  " + fit(areaFault(area, inBlock, head), 8));
    // Such a size cannot lead to another area: 0 would keep the loop at the same place for ever,
    // and a size beyond the end would leave the directory. The faulty area itself has been printed
    // by then.
    if (area.size() < areaHead + areaTail || area.size() > directory().top() - at) break;
    at += area.size();
  }
}

// Follows the chain from IADEL and stops at whichever comes first: as many areas as NDDIR counts,
// the end mark JNOADR, an address that has no place in the block, or the first area again.
void writeReleased() {
  heading("DELETED AREA LIST", '=');
  DirectoryWords here = directory();
  values(12, {{"IADEL", here.firstFree()}, {"SDDIR", here.freeWords()}, {"NDDIR", here.freeAreas()}});
  values(12, {{"MXDEL", here.largestFree()}});
  emptyLine();
  line("HEAD      PREC.     SUCC.     TABLE         ALLOC.    TAIL      ERROR");
  line("ADDRESS   ADDRESS   ADDRESS   IDENT.        LENGTH    ADDRESS   TEXT ");
  line("--------  --------  --------  ------------  --------  --------  --------");
  RecordAddress at = here.firstFree();
  for (int left = here.freeAreas(); left > 0 && at != JNOADR; left--) {
    int inBlock = DSIADR(at);
    if (inBlock == noWord) break;
    Area area{&word(inBlock)};
    // The address that led here is tested, not the one in the area's own head as in writeAreas, so
    // a wrong link in the chain shows as HEAD-ADR.
    std::string_view fault = areaFault(area, inBlock, at);
    // The tail is read only when the size keeps it inside the block; otherwise its column shows 0.
    bool whole = area.size() >= areaHead + areaTail && area.size() <= control(SIZIA) - inBlock;
    line(integerField(area.address(), 8) + numbers(10, {area.previous(), area.next()}) + "  " +
         tableName(area.table(), 12) + numbers(10, {area.size(), whole ? area.tail() : 0}) + "  " + fit(fault, 8));
    // The sign of the link is dropped with the same care for the lowest integer as in writeAreas.
    at = std::abs(std::max(area.next(), -JMXINT));
    if (at == here.firstFree()) break;
  }
}

// ---- 8: names -----------------------------------------------------------------------------------------------------

void writeNames() {
  heading("NAME and DESCRIPTION ", '=', 12);
  line("NMTAB            TXTAB ");
  line("    NMFLD        TXFLD ");
  line("--- ------------ -----------------------------------------------------");
  // A table's line is written when the owner changes from one field to the next. A table without
  // fields therefore does not appear, and one whose fields are not in a row appears more than
  // once.
  int before = 0;
  for (int id = 1; id <= directory().fields(); id++) {
    FieldWords each = field(id);
    if (each.kind() == 0) continue;
    if (int owner = each.table(); owner != before && owner >= 1 && owner <= directory().tables()) {
      line("");
      line(name(table(owner).name(), nameLength) + " " + name(table(owner).description(), descriptionLength));
      before = owner;
    }
    line(name(each.name(), nameLength) + " " + name(each.description(), descriptionLength));
  }
}

} // namespace

// Returns an empty string when there is no block, when a section above 1 finds no current
// directory, and for a number without a section.
std::string DSIDLS(int section) {
  // The string was moved from by the call before, which leaves its content open, so it is cleared
  // before anything is appended.
  text.clear();
  if (engine.block.empty() || (section > 1 && control(CCDIR) < 1)) return {};
  switch (section) {
  case 1: writeBlock(); break;
  case 2: writeDirectory(); break;
  case 3: writeTables(); break;
  case 4: writeFields(); break;
  case 5: writeAccess(); break;
  case 6: writeAreas(); break;
  case 7: writeReleased(); break;
  case 8: writeNames(); break;
  default: break;
  }
  return std::move(text);
}

void DSIDMP(int section) {
  static constexpr std::string_view fileName = "dsdump.dmp";
  if (engine.block.empty()) return;
  std::string dump;
  if (section >= 1) {
    dump = DSIDLS(section);
  } else {
    dump = DSIDLS(1);
    // The loop changes the current directory, and the caller's must be current again afterwards.
    int before = control(CCDIR);
    for (int at = 1; at <= control(MCDIR); at++) {
      if (slot(IDDIR, at) == 0) continue;
      DSISDR(at);
      for (int each : {2, 3, 4, 5, 6, 8}) dump += DSIDLS(each);
    }
    DSISDR(before);
  }

  File file;
  // This has to come before the file is opened for creation, or the earlier dump would be gone.
  if (fileExists(fileName)) renameFile(fileName, std::string(fileName) + ".bak");
  // When the file cannot be opened the dump is dropped without a message; only a failure to write
  // or close is reported below.
  if (file.open(fileName, OpenMode::create) != 0) return;
  bool written = file.write(dump);
  // Closing can fail as well, when buffered data does not reach the disk, so its result counts as
  // much as that of write.
  int error = written ? file.close() : file.error();
  if (error == 0) return;
  MSGPUT("%DS--------INFORMATION");
  MSGPUT("           Failed to write to DSDUMP file");
  MSGPUT("           " + UTIOER(systemStatus(error, 38)));
  MSGUSE(0);
}
