#include "base/paths.h"

#include "base/callbyname.h"
#include "base/output.h"
#include "base/text.h"
#include "platform/files.h"
#include "platform/process.h"
#include "platform/system.h"

#include <vector>

namespace {

std::size_t fileNameAt(std::string_view path) { return path.find_last_of("/\\") + 1; }

// Where an ini file may be: at its path, else in the user's home directory and among the system's settings.
std::vector<std::string> iniPlaces(std::string_view file) {
  if (fileNameAt(file) != 0) return {std::string(file)};
  std::vector<std::string> places;
  if (auto home = environmentVariable("HOME"); home && !home->empty()) places.push_back(*home + "/");
  places.push_back("/etc/");
  for (std::string& place : places) place += file;
  return places;
}

std::string unquoted(std::string_view text) {
  if (text.size() > 1 && text.front() == text.back() && (text.front() == '"' || text.front() == '\''))
    text = text.substr(1, text.size() - 2);
  return std::string(text);
}

} // namespace

std::string PathDirPart(std::string_view path) { return std::string(path.substr(0, fileNameAt(path))); }
std::string PathFileName(std::string_view path) { return std::string(path.substr(fileNameAt(path))); }

std::string PathBaseName(std::string_view path) {
  std::string name = PathFileName(path);
  return name.substr(0, name.find('.'));
}

std::string PathExtension(std::string_view path) { return PathFileName(path).substr(PathBaseName(path).size()); }

std::string PathWithExtension(std::string_view path, std::string_view extension) {
  std::string whole(path);
  if (PathExtension(path).empty()) whole += extension;
  return whole;
}

std::optional<std::string> GlIniGet(std::string_view section, std::string_view key, std::string_view file) {
  for (const std::string& place : iniPlaces(file)) {
    File ini;
    if (ini.open(place, OpenMode::read) != 0) continue;
    bool inSection = false;
    while (auto line = GlInterrupted() ? std::nullopt : ini.readLine()) {
      std::string_view text = trim(*line);
      if (text.starts_with('[')) {
        inSection = StrEqualNoCase(trim(text.substr(1, text.find(']') - 1)), section);
      } else if (inSection && !text.starts_with(';')) {
        std::size_t equals = text.find('=');
        if (equals != std::string_view::npos && StrEqualNoCase(trim(text.substr(0, equals)), key))
          return unquoted(trim(text.substr(equals + 1)));
      }
    }
  }
  return std::nullopt;
}

std::string GlHomeBinDir() {
  auto home = GlIniGet("General", "BELWARDE_HOME", "belwarde.ini");
  if (!home) home = GlIniGet("Torva", "TORVA_HOME", "torva.ini");
  if (!home || home->empty()) return "";
  return *home + (home->find('/') != std::string::npos ? "/bin/" : "\\bin\\");
}

std::string GlExeFind(std::string_view name) {
  std::string program = StrLowerDup(name);
  for (const std::string& folder : {PathDirPart(executablePath()), GlHomeBinDir()})
    if (!folder.empty() && PathAccess(folder + program, "x") && !isDirectory(folder + program))
      return folder + program;
  return "";
}

bool GlStatusListRun() {
  std::vector<std::string> arguments;
  std::string program = GETVRS("VERSION_0", 'P');
  if (!StrEqualNoCase(program, "TORVA MANAGER")) {
    std::string argument = "/program=" + program;
    std::string version = GETVRS("VERSION_0", 'V');
    version = version.substr(0, version.find(' '));
    if (version.starts_with('V')) version.erase(0, 1);
    if (!version.empty() && version[0] != 'D' && version[0] != 'M') argument += "/version=" + version;
    arguments.push_back(argument);
  }
  std::string path = GlExeFind("STATUS_MOTIF");
  if (path.empty()) path = GlExeFind("status");
  return !path.empty() && startProgram(nativePath(path), arguments);
}

void GlShellRun(std::string_view command) { runShell(command); }
