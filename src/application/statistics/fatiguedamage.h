// fatiguedamage.h
//
// How fast a stress wears a detail out. In one sea state the stress ranges have a Rayleigh distribution; over a
// lifetime they can be taken as a Weibull distribution. For both the damage has a closed form, as long as the SN curve
// has no more than two segments:
//
//     if (const auto curve = readDamageCurve("DOE-F"))
//       damage = duration * LTFDAM(rayleighRanges(significant, period), *curve);
//
// The stress is taken in N/m2, the units of the curves.

#pragma once

#include "envfatigue/sn_curves.h"

#include <optional>
#include <string_view>

// The SN curve of that name in directory 1. None, with a message, when there is no such curve, or when it has three
// segments.
std::optional<SnCurve> readDamageCurve(std::string_view name);

// A range is exceeded with the probability exp(-(range / scale)^shape).
struct StressRanges {
  double scale = 0;
  double shape = 2;
  double rate = 0; // cycles per second
};

// Those of one sea state, from the significant value of the stress and its mean zero up-crossing period in s.
StressRanges rayleighRanges(double significant, double period);

// The expected damage in one second; 1 is failure. REQUIRES: the curve is from readDamageCurve.
double LTFDAM(const StressRanges& ranges, const SnCurve& curve);

// Says when a stress does practically no damage, given that of one second: as a rule it is in other units. Else says when
// the curve has a thickness correction, which the damage is without.
void checkDamage(std::string_view stress, double damage, const SnCurve& curve);
