/*
 * Builds new unit records; of the active drawing's units, only the choice between inches and
 * millimeters matters, and without a drawing a default record decides.
 */
#include "Tessagramdb/Forms/PaperUnits.h"

#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"

TGUnitRecord PaperUnits()
{
    const TGPtr<TGDB> db = ActiveDrawingWindow();
    const bool isInches = (db ? db->EffectiveUnits() : TGUnitRecord()).IsInches();
    return isInches ? TGUnitRecord(kInches, 3) : TGUnitRecord(kMillimetres, 1);
}

TGUnitRecord PointUnits()
{
    return {kTypographicPoints, 4};
}
