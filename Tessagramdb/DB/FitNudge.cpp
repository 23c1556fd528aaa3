#include "Tessagramdb/DB/FitNudge.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"

void FitNudge(TGDB& db)
{
    constexpr double kInch = 72, kMillimetre = kInch / 25.4;
    if (db.NudgeStrings() != QStringList(db.NudgeString()))
        return;
    const TGUnitRecord units = db.EffectiveUnits();
    const double nudge = units.IsInches() ? kInch / 64 : kMillimetre / 2;
    db.SetNudgeAmount(nudge);
    db.SetNudgeString(UnitsToString(FineUnits(units), nudge));
    db.SetNudgeStrings({db.NudgeString()});
}
