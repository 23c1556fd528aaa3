#include "TessagramPro/Tools/Marks/MarkerSettings.h"

aMkrToolSet g2DMkrToolSet;

void aMkrToolSet::Keys(SettingKeys& key)
{
    constexpr short kMostLegs = 180;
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
