/*
 * Handles dimensions that count from a zero point: baseline dimensions, dimension points, and
 * running dimensions, which are ordinary dimension lines recognized by their arrow and text. A
 * baseline dimension or dimension point can carry a zero point of its own, and ZeroPointOf() falls
 * back to the drawing's if it has none. The functions that store, carry or drop this point reach
 * marks inside groups through ForMarks(). Running dimensions store no zero point here, so
 * RunningLength() reads their length from the text.
 */
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"

#include "BMUtilities/FourCharCode.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/SharedWitnesses.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Dimensions/TypedValues.h"
#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Operations/ChangeSelected.h"

#include <QRegularExpression>
#include <QTransform>
#include <QtEndian>

#include <algorithm>

bool IsBaselineDimension(const TGObject& object)
{
    return object.ObjectType() == TGObjectType::dimLine && object.DimFlag(TGDimensionDataRef::baseline);
}

bool IsRunningDimension(const TGObject& object)
{
    if (object.ObjectType() != TGObjectType::dimLine || !object.ArrowAtEnd() || object.ArrowAtStart() ||
        IsBaselineDimension(object) || !HasOwnValue(object.DimText()))
        return false;
    const auto [open, tip] = object.Line();
    // Positive if the text lies beyond the open end, away from the tip. With open (0, 0) and tip
    // (10, 0), a text centred at (-5, 0) gives 50, but one at (5, 0) gives -50.
    const bool isBehind = (object.TextRect().MidPt() - open).Dot(open - tip) > 0;
    return isBehind && std::ranges::any_of(object.DimText(), [](QChar letter) { return letter.isDigit(); });
}

std::optional<double> RunningLength(const TGObject& dimension, const TGUnitRecord& units)
{
    // The number must end in a digit or a foot or inch mark, so a comma after it is left out. The
    // word boundary keeps the m of "3 more" from being read as metres.
    static const QRegularExpression number(uR"([.,]?\d(?:[\d.,'"′″/ -]*[\d'"′″])?(?: ?[cmk]?m\b)?)"_qs);
    std::optional<double> length;
    if (!IsRunningDimension(dimension))
        return length;
    qsizetype longest = 0; // the longest number counts, as in "2 x 4.0" and "4.0 (2 x)"
    // Tolerances are removed first, so that their digits cannot win as the longest number.
    auto each = number.globalMatch(DimensionTextWithoutTolerances(dimension.DimText()).text);
    while (each.hasNext()) {
        const QString text = each.next().captured();
        const std::optional<double> read = ParseUnits(LengthInOwnNotation(text), units);
        // Numbers that cannot be parsed are skipped, and the first of two equally long ones is
        // kept.
        if (read && text.size() > longest) {
            length = read;
            longest = text.size();
        }
    }
    return length;
}

bool IsDimensionPoint(const TGObject& object)
{
    return object.ObjectType() == TGObjectType::xtnlGrp &&
           object.XTNLObjectUUID() == XTNLObjectUUID::DimensionPointID;
}

namespace {

// The zero point is stored in the object's own data, which older versions ignore.
constexpr unsigned kZeroPointTag = FourCharCode("Zero");

/// Calls the action for the object and its members. The lines of a dimension point come before the point
/// itself, since it can be ungrouped.
void ForMarks(TGObject& object, const std::function<void(TGObject&)>& action)
{
    if (object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp))
        for (TGObject& member : object.GroupList())
            ForMarks(member, action);
    if (IsBaselineDimension(object) || IsDimensionPoint(object))
        action(object);
}

void CountFrom(TGObject& mark, const TGPoint& zero)
{
    // Stored in a fixed byte order, h before v, which is how ZeroPointOf() reads it on any
    // processor.
    const double stored[] = {qToBigEndian(zero.h), qToBigEndian(zero.v)};
    mark.SetCollectionData(kZeroPointTag, 0, sizeof stored, stored);
    mark.SetChanged();
}

void CountFromThatOfDrawing(TGObject& mark)
{
    // Without its own item, the mark follows the drawing's zero point again, including later
    // changes to it.
    if (const std::shared_ptr<TGCollection> data = mark.ObjectData())
        data->RemoveItem(kZeroPointTag, 0);
}

} // namespace

TGPoint ZeroPointOf(const TGObject& mark, const TGPoint& ofDrawing)
{
    const std::shared_ptr<TGCollection> data = mark.ObjectData();
    const QByteArray bytes = data ? data->GetItem(kZeroPointTag, 0) : QByteArray();
    // Missing data and data of the wrong size are treated alike.
    if (bytes.size() != 2 * sizeof(double))
        return ofDrawing;
    const TGPoint kept(qFromBigEndian<double>(bytes.constData()),
                       qFromBigEndian<double>(bytes.constData() + sizeof(double)));
    // One test covers both coordinates, since an infinity or NaN in either makes the sum not
    // finite.
    return std::isfinite(kept.h + kept.v) ? kept : ofDrawing;
}

void KeepZeroPoint(const TGObjectList& marks, const TGPoint& before)
{
    if (before != TGPoint())
        NoteZeroPoint(marks, before);
}

void NoteZeroPoint(const TGObjectList& marks, const TGPoint& ofTheirDrawing)
{
    // A mark that already has its own zero point keeps it. The others get the drawing's, so that a
    // later change of that one does not affect them.
    for (TGObject& object : marks)
        ForMarks(object, [&](TGObject& mark) { CountFrom(mark, ZeroPointOf(mark, ofTheirDrawing)); });
}

void CarryZeroPoint(TGObject& object, const QTransform& placement, const TGPoint& ofDrawing)
{
    ForMarks(object, [&](TGObject& mark) {
        const std::shared_ptr<TGCollection> data = mark.ObjectData();
        // A mark that follows the drawing needs no change, as its zero point does not move with
        // the object.
        if (!data || !data->TagExists(kZeroPointTag))
            return;
        const TGPoint zero = placement.map(QPointF(ZeroPointOf(mark, {})));
        // If the moved point meets the drawing's zero point, the mark's own is dropped, so that
        // the mark follows the drawing from now on.
        if (LineLength(zero, ofDrawing) < kCoincidence)
            CountFromThatOfDrawing(mark);
        else
            CountFrom(mark, zero);
    });
}

void CountFromFloorOfSelection(TGPtr<TGDB> db)
{
    // Applies if the selected heights counted from one common level and one of them now lies at
    // the drawing's zero. With marks at 100 and 300 that count from 0 and a drawing that counts
    // from 100, the second then measures 200 instead of 300.
    const TGPoint zero = db->EffectiveUnits().ZeroPt();
    const auto differ = [](double a, double b) { return std::abs(a - b) >= kCoincidence; };
    // A mark whose line runs up or down measures horizontally, so its h counts and not its v.
    const auto isAcross = [differ](const TGObject& mark) {
        return IsBaselineDimension(mark) && differ(mark.Line().p1.v, mark.Line().p2.v);
    };
    std::vector<double> levels, upFrom, acrossFrom;
    bool isOnPlace = false; // true if the zero point is on a mark that measures horizontally
    for (TGObjectIterator each(db, false, &TGObject::SelectedObjectTest, RequestedLayers); each.Next();)
        ForMarks(*each.Object(), [&](TGObject& mark) {
            if (!IsBaselineDimension(mark))
                return; // the lines of a dimension point have already been visited
            const TGPoint place = mark.Line().p1, from = ZeroPointOf(mark, zero);
            if (isAcross(mark)) {
                isOnPlace |= !differ(place.h, zero.h);
                return acrossFrom.push_back(from.h);
            }
            levels.push_back(place.v);
            upFrom.push_back(from.v);
        });
    const auto areAlike = [differ](const std::vector<double>& from) {
        // Compares neighbours only. An empty list or a single value counts as alike.
        return std::ranges::adjacent_find(from, differ) == from.end();
    };
    const auto isZero = [&](double level) { return !differ(level, zero.v); };
    const bool isOnFloor = std::ranges::any_of(levels, isZero) && !areAlike(levels);
    // The first test must stay first: it is true only if there are levels, and then upFrom has a
    // first element.
    if (!isOnFloor || isZero(upFrom[0]) || !areAlike(upFrom) || !areAlike(acrossFrom))
        return;
    // Without marks that measure horizontally, h stays that of the drawing, so only the heights
    // are shifted.
    const TGPoint before(acrossFrom.empty() ? zero.h : acrossFrom[0], upFrom[0]);
    ChangeSelected(db, [&](TGObject& object) {
        ForMarks(object, [&](TGObject& mark) {
            // Horizontal marks switch to the drawing's zero point only if one of them lies on it.
            // The marks must switch before the dimensions are measured again.
            if (isOnPlace || !isAcross(mark))
                CountFromThatOfDrawing(mark);
        });
        const double scale = db->EffectiveScale();
        RemeasureDimensions(db, object, {scale, before}, {scale, zero});
    });
}

void BringZeroPoint(TGObject& copy, const TGPoint& from, const TGPoint& to, const TGPoint& centre,
                    double scale)
{
    if (from == to && scale == 1)
        return;
    ForMarks(copy, [&](TGObject& mark) {
        // Read before anything is removed. If the zero points differ and the new one is not the
        // default, the copy follows the new drawing. Otherwise the point is scaled about the
        // centre: with centre (10, 10) and scale 2, (4, 10) becomes (-2, 10).
        const TGPoint kept = ZeroPointOf(mark, from);
        if (from != to && to != TGPoint())
            CountFromThatOfDrawing(mark);
        else if (kept != TGPoint())
            CountFrom(mark, centre + (kept - centre) * scale);
    });
}

void MoveBaselineDimension(TGPtr<TGDB> db, TGObject& dimension, TGPoint pointBy, TGPoint endBy, double scale)
{
    const TGLine before = dimension.Line();
    const TGPoint along = before.Delta().Normalized();
    // The end follows the point and can otherwise move only along the line, which therefore never
    // turns. For a line to the right, pointBy (0, 5) and endBy (20, 9) move the end by (20, 5).
    TGLine now(before.p1 + pointBy, before.p2 + pointBy + along * along.Dot(endBy - pointBy));
    if (now.Delta().Dot(along) <= 0) // the point was moved past the number, which would cover it
        now = before + pointBy;
    dimension.SetLine(now);
    // The text moves as far as the end of the line, so it keeps its distance from it.
    dimension.SetTextCenterPt(dimension.TextRect().MidPt() + now.p2 - before.p2);
    DimLine(db, dimension, scale);
}

bool MeasuresRunning(TGPtr<TGDB> db, TGRect area, const std::function<bool(const TGPoint&)>& isIn)
{
    std::vector<TGPoint> tips;
    TGObjectIterator all(db, false, &TGObject::VisibleObjectTest, VisibleLayers);
    while (all.Next())
        if (IsRunningDimension(*all.Object()))
            tips.push_back(all.Object()->Line().p2);
    // Without running dimensions the answer is false, and with a tip inside it is true. The lines
    // are searched only if all tips lie outside.
    if (tips.empty() || std::ranges::any_of(tips, isIn))
        return !tips.empty();

    // Running dimensions have no witness parts: their extension lines are separate objects.
    area.Outset(std::max(db->DimensionSetup().WitShort(), 0.0));
    // The area was widened by the gap from the settings, and a negative gap counts as 0, so that
    // it never shrinks.
    TGObjectIterator lines(db, false, &TGObject::VisibleObjectTest, VisibleLayers);
    for (lines.Within(area); lines.Next();) {
        const TGObject& line = *lines.Object();
        // A line counts only if it passes the test for the area and also runs through the tip of a
        // running dimension, which tells it from other lines nearby.
        if (line.ObjectType() == TGObjectType::line && WitnessGoesAlong(line, isIn) &&
            std::ranges::any_of(tips,
                                [&](const TGPoint& tip) { return line.Line().HitTest(tip, kCoincidence); }))
            return true;
    }
    return false;
}
