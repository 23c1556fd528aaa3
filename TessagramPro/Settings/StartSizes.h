#pragma once

#include "TessagramPro/Geometry/PlaneAngles.h"

#include <initializer_list>

/// A length of the real world, and what it is at first, on paper.
struct StartSize
{
    double& length;
    double inches = Inches2Points(0.75);
    double millimetres = Millimeters2Points(20);
};

/// For a tool's activate procedure. As long as nobody has changed any of these sizes, they are round ones in
/// the units that are drawn in, and as large on paper at 1 : 50 as at 1 : 1.
void StartOnPaper(bool active, std::initializer_list<StartSize> sizes);
/// Before settings are stored: of such sizes they hold what a tool begins with at 1 : 1.
void PutBackStartSizes();
