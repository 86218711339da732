// equationsolver.h
//
// The motions x of a body in regular waves of the frequency w, from its matrices and the exciting forces F:
//
//     ( -w^2 (M + A) + i w (B + Bv) + C + Ca ) x = F
//
//     M  BODYMASS  body mass          B   POTENTIA  potential damping      C   RESTORIN  hydrostatic restoring
//     A  ADDMASS   added mass         Bv  VISCOUS   viscous damping        Ca  ANCHORIN  anchoring
//
// A user who changes the mass or the restoring sees here what that does to the roll. Bodies that were analysed
// together are solved together, with the matrices by which they act on each other.

#pragma once

#include <span>

// Computes SURGE to YAW in waves from these directions, at speed 0, and stores them in place of what was there: at the
// given frequencies, or without any at those of the exciting forces. Between the latter, forces, added mass and
// potential damping are interpolated. Frequencies that were not given keep their motions.
//
// False, with a message, when the motions of a direction cannot be computed: all keep the old ones.
bool RSEQSO(std::span<const float> directions, std::span<const float> frequencies);

// Whether the bodies that it solves have motions or exciting forces in waves from there, at speed 0. Others may be those
// of another ship.
bool hasMotionsOrForces(float direction);
