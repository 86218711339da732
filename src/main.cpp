// The program's entry point: it puts the layers together, and nothing else.

#include "environment/base/callbyname.h"
#include "environment/base/options.h"
#include "environment/base/output.h"
#include "platform/process.h"
#include "support/messages/messages.h"
#include "support/utilities/run.h"

#include <string>
#include <vector>

int main(int count, char** words) {
  connectStop();
  catchSignals();
  registerVersions();
  std::string program = GETVRS("VERSION_0", 'P');
  ArgFromStart(std::vector<std::string>(words, words + count), program);
  ArgReadFile(program);
  GlOutInitChannels(program);
  MSGINI(6, 5, 2);
  MSGDSU(2);
  UTSTRT(CBNVRS("VERSION_0"), "SHORT");
  UTEXIT(0);
}
