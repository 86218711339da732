// The program's entry point: it puts the layers together, and nothing else.

#include "environment/base/callbyname.h"
#include "environment/base/options.h"
#include "environment/base/output.h"
#include "platform/process.h"

#include <string>
#include <vector>

int main(int count, char** words) {
  catchSignals();
  registerVersions();
  std::string program = GETVRS("VERSION_0", 'P');
  ArgFromStart(std::vector<std::string>(words, words + count), program);
  ArgReadFile(program);
  GlOutInitChannels(program);
  stopProgram(0);
}
