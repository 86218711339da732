// scatter_import.h

#pragma once

// Makes wave statistics of the scatter diagrams in the open result file, and assigns those of one direction to it.
// Those that exist stay as they are, which is told. REQUIRES: directory 1 is current.
void EFRWST();
