/*
 * Finds modules and documentation by trying fixed places relative to the folder of the running
 * program.
 */
#include "platform/module.h"

#include "platform/files.h"
#include "platform/process.h"

#include <dlfcn.h>

namespace {

std::string folderOfProgram() {
  const std::string program = executablePath();
  // Keeps the final "/". Without any, npos + 1 is 0 and the folder is empty.
  return program.substr(0, program.rfind('/') + 1);
}

} // namespace

void* moduleRoutine(std::string_view file, std::string_view routine) {
  // The first module that loads ends the search, even when it lacks the routine.
  for (const char* place : {"", "../lib/quarnelo/"})
    if (void* module = dlopen((folderOfProgram() + place + std::string(file)).c_str(), RTLD_NOW | RTLD_GLOBAL))
      return dlsym(module, std::string(routine).c_str());
  return nullptr;
}

std::string documentFile(std::string_view name) {
  for (const char* place : {"", "../share/doc/quarnelo/", "../../docs/"})
    if (std::string path = folderOfProgram() + place + std::string(name); fileExists(path)) return absolutePath(path);
  return {};
}
