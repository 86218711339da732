#include "platform/module.h"

#include "platform/process.h"

#include <dlfcn.h>
#include <string>

void* moduleRoutine(std::string_view file, std::string_view routine) {
  const std::string program = executablePath();
  const std::string path = program.substr(0, program.rfind('/') + 1) + std::string(file);
  void* module = dlopen(path.c_str(), RTLD_NOW | RTLD_GLOBAL);
  return module ? dlsym(module, std::string(routine).c_str()) : nullptr;
}
