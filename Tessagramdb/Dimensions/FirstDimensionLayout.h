#pragma once

class TGDB;

/// Must be called after the drawing has changed from inches to millimeters, or back. Sets the default lengths
/// for the layout of dimensions to round values in the new units. Lengths that the user has changed are kept.
void FitFirstDimensionLayout(TGDB& db);
