#include "Tessagramdb/Dimensions/FollowLayout.h"

#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/WideNumbers.h"

using T = TGObjectType;
using Settings = TGDimensionSettings;

namespace {

/// The ends of a dimension line or arc, to which the witness lines run.
TGLine EndsOf(const TGObject& measuring)
{
    if (measuring.ObjectType() == T::dimLine)
        return measuring.Line();
    TGLine ends;
    measuring.GetArcPoints(ends.p1, ends.p2);
    return ends;
}

/// It goes on measuring the same point.
void FollowWitness(TGObject& witness, const TGLine& ends, const Settings& before, const Settings& now)
{
    if (witness.EmptyObject())
        return;
    const auto [start, tip] = witness.Line();
    const TGPoint end = LineLength(tip, ends.p1) < LineLength(tip, ends.p2) ? ends.p1 : ends.p2;
    TGPoint along = (tip - start).Normalized();
    if (along.Dot(tip - end) < 0) // a gap that was longer than the way has turned it round
        along = -along;
    const bool hasGap = before.WitShort() >= 0 && now.WitShort() >= 0; // or a stub, which knows no point
    witness.SetLinePts(start + along * (hasGap ? now.WitShort() - before.WitShort() : 0),
                       tip + along * (now.WitnessExtend() - before.WitnessExtend()));
}

/// Whether its arrows are on the side that its length asked for, and would be on the other one now.
bool ArrowsChangeSides(TGDB& db, const TGObject& line, const Settings& before, const Settings& now)
{
    constexpr short kInside = TGDimensionDataRef::arrowsInside;
    const double length = line.Line().Length();
    const bool fitted = length >= before.MinInsideLen(), fit = length >= now.MinInsideLen();
    const bool isSlash = line.Arrow1() && line.Arrow1()->EndType() == TGArrowType::slash; // fits anywhere
    return fitted != fit && line.DimFlag(TGDimensionDataRef::arrowsInside) == fitted && !isSlash &&
           db.ToolSettings().dimDefaults[kLinearDimension].Flag(kInside);
}

void FollowLayout(TGDB& db, TGObject& dimension, double scale, const Settings& before)
{
    if (IsWholeCircleDimension(dimension))
        return;
    const Settings now = db.DimensionSetup();
    TGObject& measuring = MeasuringPart(dimension);
    const bool isLinear = measuring.ObjectType() == T::dimLine;
    if (dimension.ObjectType() == T::grp)
        for (const DimensionPart part : {kFirstWitnessPart, kSecondWitnessPart})
            FollowWitness(dimension.GroupList()[part], EndsOf(measuring), before, now);

    NoteArrowPlaces(dimension);
    if (isLinear && ArrowsChangeSides(db, measuring, before, now)) {
        measuring.SetDimFlag(TGDimensionDataRef::arrowsInside,
                             !measuring.DimFlag(TGDimensionDataRef::arrowsInside));
        RebuildDimension(&db, dimension, scale);
    } else if (PartsShowArrowsOutside(dimension)) {
        // Each takes only its own kind.
        InitDimLineArrowsOutside(dimension);
        InitDimArcArrowsOutside(dimension);
    }
    if (isLinear)
        InitDimLineTextLoc(&db, measuring);
    CoverOwnLines(dimension);
    dimension.SetChanged();
}

} // namespace

void DimensionsFollowLayout(TGDB& db, const Settings& before)
{
    ForAllDimensions(db,
                     [&](TGObject& dimension, double scale) { FollowLayout(db, dimension, scale, before); });
}
