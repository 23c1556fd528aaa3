/*
 * Picks a nudge by unit system and stores it in the drawing.
 */
#include "Tessagramdb/DB/FitNudge.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"

std::optional<double> FirstNudge(const TGDB& db)
{
    constexpr double kInch = 72, kMillimetre = kInch / 25.4;
    if (db.NudgeStrings() != QStringList(db.NudgeString()))
        return {};
    // 1.125 points for inches, otherwise about 1.417 points, which is half a millimetre.
    return db.EffectiveUnits().IsInches() ? kInch / 64 : kMillimetre / 2;
}

void FitNudge(TGDB& db)
{
    const std::optional<double> nudge = FirstNudge(db);
    if (!nudge)
        return;
    db.SetNudgeAmount(*nudge);
    db.SetNudgeString(UnitsToString(FineUnits(db.EffectiveUnits()), *nudge));
    // Leaves one string equal to NudgeString, so that FirstNudge still recognises the default next
    // time.
    db.SetNudgeStrings({db.NudgeString()});
}
