#include "database/dump.h"

void DSIDMP(int) {}
std::string DSIDLS(int) { return {}; }
