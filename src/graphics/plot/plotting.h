// plotting.h
//
// All of plotting: who draws graphs includes this.

#pragma once

#include "graphics/plot/axes.h"
#include "graphics/plot/blanks.h"
#include "graphics/plot/contours.h"
#include "graphics/plot/curves.h"
#include "graphics/plot/numbers.h"
#include "graphics/plot/pages.h"
#include "graphics/plot/pies.h"
#include "graphics/plot/surfaces.h"
