#include "support/numerics/machine.h"

#include "support/utilities/run.h"

#include <limits>

int I1MACH(int index) {
  constexpr std::array<int, 16> constants = {
      5,  6,    7,   6,                                   // units: input, output, punch, error messages
      32, 4,    2,   31, std::numeric_limits<int>::max(), // integers: bits, characters, base, digits, largest
      2,                                                  // reals: base
      24, -127, 127,                                      // single precision: digits, smallest and largest exponent
      56, -127, 127                                       // double precision
  };
  if (index < 1 || index > static_cast<int>(constants.size())) fatalStop({"ERROR    1 IN I1MACH - I OUT OF BOUNDS"});
  return constants[static_cast<std::size_t>(index - 1)];
}
