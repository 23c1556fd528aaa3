#include "Tessagramdb/Drawing/RulerRec.h"

RulerRec::RulerRec(TGUnitRecord* units) : mUnits(units) {}

void UpdateRulerRec(RulerRec& ruler)
{
    ruler.Validate();
}
