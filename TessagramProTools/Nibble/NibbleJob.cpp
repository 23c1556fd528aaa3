/*
 * Trims or extends the clicked end of a line, arc or dimension by a set amount. NibbleAt picks the
 * object, settles the amount and passes a copy to the helper for its type, which changes the copy
 * and records the new end. A helper returns false if the change doesn't fit, and NibbleAt then
 * returns nothing. Amounts are kept both on paper and to scale, and the setters of aNibbleAmount
 * fill the two together.
 */
#include "TessagramProTools/Nibble/NibbleJob.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Layers/StLayerOfList.h"

using T = TGObjectType;

namespace {

/// Moves the end along the line. Returns false if too little would remain.
bool MoveEnd(TGPoint& end, TGPoint other, double amount, bool trims)
{
    // Points from the moving end into the line, so trimming adds to the end and extending
    // subtracts.
    const TGPoint along = (other - end).Normalized();
    // More than the trimmed amount must remain. A line of length 10 can lose 4, which leaves 6,
    // but not 5.
    if (trims && LineLength(end, other) - amount <= amount)
        return false;
    end += along * (trims ? amount : -amount);
    return true;
}

bool NibbleLine(TGPtr<TGDB> db, TGPoint click, double amount, bool trims, Nibbled& result)
{
    TGPoint a, b;
    result.changed.GetLinePts(a, b);
    // The end nearer to the click moves. At equal distances it is the second one.
    const bool isFirst = LineLength(click, a) < LineLength(click, b);
    // A reference, so that moving the end changes a or b, and both can be written back below.
    TGPoint& end = isFirst ? a : b;
    if (!MoveEnd(end, isFirst ? b : a, amount, trims))
        return false;
    SetLineOrDimLinePts(db, a, b, result.changed);
    result.end = end;
    return true;
}

/// At least two units of the arc must remain, and at least two must stay open.
bool NibbleArc(TGPoint click, double amount, bool trims, Nibbled& result)
{
    constexpr double kLeast = 2;
    TGObject& arc = result.changed;
    const double start = GetStartAngle(arc), sweep = GetArcAngle(arc);
    // Measured before setSweep changes the arc, since later calls of ArcPerimeter see the trial
    // sweeps.
    const double length = ArcPerimeter(&arc) + (trims ? -amount : amount);
    TGPoint first, last;
    GetArcPtsR(arc, first, last);
    const bool isStart = LineLength(click, first) < LineLength(click, last);
    const auto setSweep = [&](double degrees) {
        // Keeps the direction of the arc, as the search works with positive degrees.
        const double newSweep = std::copysign(degrees, sweep);
        if (isStart)
            SetStartAngle(start + sweep - newSweep, arc);
        SetArcAngle(newSweep, arc);
    };
    double low = 0, high = 360;
    // Opens the arc fully, so that the test below can measure the whole perimeter. If that is 100,
    // the new length must lie between 2 and 98.
    setSweep(high);
    if (length <= kLeast || length >= ArcPerimeter(&arc) - kLeast)
        return false;
    // No formula gives the angle for a length on an ellipse, so the range is halved until it is exact.
    for (double middle = 180; low < middle && middle < high; middle = (low + high) / 2) {
        // On a circle of perimeter 100 with a target of 30, 180 degrees gives 50 and becomes high,
        // 90 gives 25 and becomes low, and 135 is next. The search ends when no other double lies
        // between the bounds.
        setSweep(middle);
        (ArcPerimeter(&arc) < length ? low : high) = middle;
    }
    GetArcPtsR(arc, first, last);
    result.end = isStart ? first : last;
    return true;
}

/// Moves the end of the extension line that is near the measured object.
bool NibbleExtensionLine(TGPtr<TGDB> db, TGPoint click, double amount, bool trims, Nibbled& result)
{
    const TGObjectList members = result.changed.GroupList();
    // Looks at members 1 and 2 as far as they exist, and skips member 0. An empty group ends the
    // loop at once.
    for (unsigned long member = 1; member < std::min(members.size(), 3ul); ++member) {
        TGObject& line = members[member];
        if (line.ObjectType() != T::line || !PickInfoBase(db).PickOneObject(click, &line))
            continue;
        TGPoint a, b;
        line.GetLinePts(a, b);
        // The first point moves, even if the click is nearer to the second.
        if (!MoveEnd(a, b, amount, trims))
            return false;
        line.SetLinePts(a, b);
        result.end = a;
        return true;
    }
    return false;
}

} // namespace

void aNibbleAmount::SetToScale(TGPtr<TGDB> db, double length)
{
    ToScale = length;
    OnPaper = ScaleToLocal(db, length);
}

void aNibbleAmount::SetOnPaper(TGPtr<TGDB> db, double length)
{
    OnPaper = length;
    ToScale = ScaleToGlobal(db, length);
}

void aNibbleRec::Keys(SettingKeys& key)
{
    bool doTrim = Mode.TheMode() == 0;
    key("DoTrim", doTrim);
    // Writes back what the key may have changed. The mode is stored as a yes or no, so a mode
    // other than 0 comes back as 1.
    Mode.SetMode(doTrim ? 0 : 1);
    key("TrimAmt", Trim.ToScale);
    key("ExtendAmt", Extend.ToScale);
    key("OnPTrimAmt", Trim.OnPaper);
    key("OnPExtdAmt", Extend.OnPaper);
    key("ToScale", ToScale);
    key("SizeUnit", SizeUnit);
}

void aNibbleRec::TakeFromDimensions(TGPtr<TGDB> db)
{
    // The amounts set below are lengths on paper.
    ToScale = false;
    Trim.SetOnPaper(db, db->DimensionSetup().WitShort());
    Extend.SetOnPaper(db, db->DimensionSetup().WitnessExtend());
}

// A negative ToScale marks an amount as unset. Trim and Extend are replaced separately and in both
// forms, and the record's own ToScale flag stays.
void aNibbleRec::SetUnsetAmounts(TGPtr<TGDB> db)
{
    aNibbleRec usual;
    usual.TakeFromDimensions(db);
    if (Trim.ToScale < 0)
        Trim = usual.Trim;
    if (Extend.ToScale < 0)
        Extend = usual.Extend;
}

// Takes the settings by value, so filling in unset amounts doesn't change the caller's record.
std::optional<Nibbled> NibbleAt(TGPtr<TGDB> db, aNibbleRec set, bool trims, TGPoint click)
{
    Nibbled result;
    if (!PickUnlockedObjS(db, click, result.object))
        return {};
    const StLayerOfList layer(db, result.object.List());
    set.SetUnsetAmounts(db);
    const aNibbleAmount& chosen = trims ? set.Trim : set.Extend;
    // An amount to scale is converted at each click, so it follows the scale in force; one on
    // paper is used as it is.
    const double amount = set.ToScale ? ScaleToLocal(db, chosen.ToScale) : chosen.OnPaper;
    // Written this way to refuse NaN as well as zero and negative amounts.
    if (!(amount > 0))
        return {};

    result.changed = result.object->Copy();
    const TGObject& object = result.changed;
    bool isChanged = false;
    if (object.WhatObjInSet(T::line, T::dimLine))
        isChanged = NibbleLine(db, click, amount, trims, result);
    else if (object.WhatObjInSet(T::arc, T::rtArc))
        isChanged = NibbleArc(click, amount, trims, result);
    else if (object.ObjectType() == T::grp && (object.SpecialGroupKind() == TGGroupType::linearDim ||
                                               object.SpecialGroupKind() == TGGroupType::angDim))
        isChanged = NibbleExtensionLine(db, click, amount, trims, result);
    // Also empty for types that no branch handles. A copy that a helper left half changed is
    // dropped here.
    return isChanged ? std::optional(result) : std::nullopt;
}
