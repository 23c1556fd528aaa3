#pragma once

class TGDB;

/// How dimensions are laid out at first is round in the units of the drawing. For one that has just gone from
/// inches to millimeters, or back: what nobody has changed since follows.
void FitFirstDimensionLayout(TGDB& db);
