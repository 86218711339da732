// notes.h
//
// Notes among the texts of output.h: worth knowing, and no warning. Both go to the same channel, and other texts have
// stars, too, such as the banner. So a note is marked by who issues it:
//
//     GlOutQueue("    * The sum of the probabilities is 0.973\n");
//     GlOutNote();
//     GlOutFlush(channelNormal);

#pragma once

void GlOutNote();   // what is queued
bool GlOutIsNote(); // what GlOutHooks().told is being told
