/*
 * Holds the marker tool's settings, gives their stored names and ranges, and finds the field with
 * the size or the rotation that belongs to the chosen shape.
 */
#include "TessagramPro/Tools/Marks/MarkerSettings.h"

aMkrToolSet g2DMkrToolSet;

void aMkrToolSet::Keys(SettingKeys& key)
{
    key("PtMode", PtMode, 0, 6);
    key("PlaceAsXTNL", PlaceAsXTNL);
    key("DotChoice", DotChoice, 0, 3);
    key("DotRot", DotRot, 1, 4);
    key("SizeUnit", SizeUnit);
    key("CrossDia", CrossDia);
    key("NbrLegs", NbrLegs, 1, kMostLegs);
    key("CrossFlip", CrossFlip);
    key("CircleDia", CircleDia);
    key("SquareDia", SquareDia);
    key("SquareFlip", SquareFlip);
    key("TriangDia", TriangDia);
    key("TriangFlip", TriangFlip, 1, 4);
    key("HexDia", HexDia);
    key("HexFlip", HexFlip);
    key("StarDia", StarDia);
    key("CtrMrkDia", CtrMrkDia);
    key("StippleMode", StippleMode);
}

double& aMkrToolSet::Diameter()
{
    // In the order of MarkerShape, whose value is the index: triangle is 3 and gives TriangDia. A
    // new shape needs its size at the same position.
    double* const diameters[] = {&CrossDia, &CircleDia, &SquareDia, &TriangDia,
                                 &HexDia,   &StarDia,   &CtrMrkDia};
    return *diameters[int(PtMode)];
}

bool* aMkrToolSet::Turned()
{
    switch (PtMode) {
    case MarkerShape::cross:
        return &CrossFlip;
    case MarkerShape::square:
        return &SquareFlip;
    case MarkerShape::hexagon:
        return &HexFlip;
    // The triangle ends up here too, because TriangFlip holds one of four directions and not a
    // bool.
    default:
        return nullptr;
    }
}
