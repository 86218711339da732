#include "platform/module.h"

#include "platform/process.h"

#include <dlfcn.h>
#include <string>

void* moduleRoutine(std::string_view file, std::string_view routine) {
  const std::string program = executablePath();
  const std::string folder = program.substr(0, program.rfind('/') + 1);
  for (const char* place : {"", "../lib/quarnelo/"})
    if (void* module = dlopen((folder + place + std::string(file)).c_str(), RTLD_NOW | RTLD_GLOBAL))
      return dlsym(module, std::string(routine).c_str());
  return nullptr;
}
