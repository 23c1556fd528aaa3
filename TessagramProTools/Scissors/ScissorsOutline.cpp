/*
 * Treats lines, arcs, ovals and paths alike by giving each point on them a position, a fraction of
 * the whole length or turn. The constructor chooses the form, and the other methods branch on it.
 * PositionOf turns a point into a position, Follow does so during a drag, and PointAt goes back.
 * Stretch and Without build new objects from ascending positions and leave the source object as it
 * is.
 */
#include "TessagramProTools/Scissors/ScissorsOutline.h"

#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/ArcSpan.h"
#include "Tessagramdb/Geometry/Break.h"
#include "Tessagramdb/Geometry/Pieces.h"

using T = TGObjectType;

namespace {

// Two positions closer than this count as the same, both for a part without length and for a part
// that is a whole turn.
constexpr double kSamePosition = 1e-9;

// Wraps a position into the range from 0 up to, but not including, 1. Rounding down makes this
// work for negative positions too: 1.05 becomes 0.05, and -0.25 becomes 0.75.
double Share(double position)
{
    return position - std::floor(position);
}

double AngleOfFoot(const TGObject& arc, TGPoint point)
{
    double angle;
    NewAngleBreak(arc, angle, arc.UnRtRect(), point);
    return angle;
}

} // namespace

bool ScissorsOutline::CanCut(const TGObject& object)
{
    return AllVisUnlockedNonRefObjs(&object) &&
           (object.WhatObjInSet(T::line, T::dimLine) || IsElliptic(object) || IsShape(object) ||
            IsSplineID(&object));
}

ScissorsOutline::ScissorsOutline(TGPtr<TGDB> db, const TGObject& object, TGPoint pressed)
    : mDB(db), mObject(JoinablePath(object).Copy())
{
    // The order of the tests matters: arcs are sorted out before IsElliptic is asked, so what
    // becomes an oval can be treated as closed.
    if (mObject.WhatObjInSet(T::line, T::dimLine)) {
        mForm = Form::line;
    } else if (mObject.WhatObjInSet(T::arc, T::rtArc)) {
        mForm = Form::arc;
    } else if (IsElliptic(mObject)) {
        mForm = Form::oval;
        mIsClosed = true;
    } else if (mOthers = OutlinesOf(mObject); !mOthers.empty()) {
        // Takes the pressed outline out of mOthers. What stays there are the other outlines of a
        // region, which is why IsRegion only has to look whether any are left.
        mPath = TakeNearest(mOthers, pressed);
        mIsClosed = mPath.Closed();
    }
}

double ScissorsOutline::PositionOf(TGPoint point) const
{
    constexpr double kSnapsToEndWithin = DegToRad(0.5);
    if (mForm == Form::line)
        return mObject.Line().FindTValue(point);
    if (mForm == Form::path)
        return mPath.FindTValue(point);
    const double angle = AngleOfFoot(mObject, point);
    if (mForm == Form::oval)
        return Share(angle / kFullTurn);

    const ArcSpan span(mObject);
    double position = span.Position(angle);
    // Makes it easy to hit an end exactly: within half a degree of it, the position is the end
    // itself, so no sliver of an arc is left over. An angle beyond the span's length also becomes
    // its end.
    if (position < kSnapsToEndWithin)
        position = 0;
    else if (position > span.length - kSnapsToEndWithin)
        position = span.length;
    position /= span.length;
    // The span of an arc with a negative angle runs against the arc's own direction, so the
    // position is mirrored: a quarter of the way along the span is 0.75 on the arc.
    return mObject.ArcAngle() < 0 ? 1 - position : position;
}

double ScissorsOutline::Follow(double first, double last, TGPoint pointer) const
{
    const double position = PositionOf(pointer);
    if (mIsClosed) {
        double turn = (position - first) * kFullTurn;
        const double before = (last - first) * kFullTurn;
        // Of all turns that lead to this point, takes the one nearest to the previous turn, so
        // that crossing the start does not make the drag jump. With first 0.9, last 0.95 and the
        // pointer at 0.05, the turn of -0.85 becomes 0.15, and the result is 1.05.
        turn += kFullTurn * std::round((before - turn) / kFullTurn);
        PinAngleToPeriod(turn, kFullTurn);
        return first + turn / kFullTurn;
    }
    // Beyond the ends of an arc, the drag stays at the end it was heading for, even if the pointer
    // comes nearer to the other one. This needs a direction, so it does not apply while last still
    // equals first.
    if (mForm == Form::arc && !ArcSpan(mObject).Holds(AngleOfFoot(mObject, pointer)) && last != first)
        return last > first ? 1 : 0;
    return position;
}

TGPoint ScissorsOutline::PointAt(double position) const
{
    if (mForm == Form::line)
        return mObject.Line().TPt(position);
    if (mForm == Form::path)
        return mPath.TPt(mIsClosed ? Share(position) : position);
    const double start = mForm == Form::arc ? GetStartAngle(mObject) : 0;
    const double sweep = mForm == Form::arc ? GetArcAngle(mObject) : 360;
    // Subtracting from 90 converts between two ways of counting degrees. For an arc that starts at
    // 0 and sweeps 90, position 0 gives 90 and position 0.5 gives 45.
    return RtArcPointsDegR(mObject.UnRtRect(), -GetRotAngle(mObject), 90 - start - sweep * position);
}

std::optional<TGObject> ScissorsOutline::Stretch(double from, double to) const
{
    std::optional<TGObject> stretch = BareStretch(from, to);
    if (!stretch)
        return {};
    // Both arrows are set either way, so a part that does not reach an end of the object loses the
    // arrow there. A closed outline has no ends and gets none.
    stretch->SetArrowAtStart(!mIsClosed && from <= 0 && mObject.ArrowAtStart());
    stretch->SetArrowAtEnd(!mIsClosed && to >= 1 && mObject.ArrowAtEnd());
    TransferZElevation(&mObject, &*stretch);
    return stretch;
}

std::vector<TGObject> ScissorsOutline::Without(const TGLine& piece) const
{
    double from = PositionOf(piece.p1), to = PositionOf(piece.p2);
    const double middle = PositionOf(piece.MidPt());
    // On a closed outline, two positions do not tell which side the piece is on, so its middle
    // decides. For 0.1 and 0.9 with the middle at 0, the middle is 0.9 of a turn after the first
    // and the second only 0.8, so they are swapped and the piece runs from 0.9 across the start to
    // 0.1.
    if (mIsClosed ? Share(middle - from) > Share(to - from) : from > to)
        std::swap(from, to);
    std::vector<TGObject> rest;
    const auto add = [&rest](const std::optional<TGObject>& stretch) {
        if (stretch)
            rest.push_back(*stretch);
    };
    if (mIsClosed) {
        // One part remains, from the end of the piece around to its beginning. For a piece from
        // 0.9 to 0.1, that is 0.1 to 0.9.
        add(Stretch(to, to + 1 - Share(to - from)));
    } else {
        add(Stretch(0, from));
        add(Stretch(to, 1));
    }
    if (!IsRegion() && rest.size() > 1)
        KeepGround(mObject, rest); // otherwise each piece would fill and measure an area of its own
    AddRest(rest);
    return rest;
}

std::optional<TGObject> ScissorsOutline::BareStretch(double from, double to) const
{
    // Positions in descending order also end here, so callers must sort them first.
    if (to - from < kSamePosition)
        return {};
    if (mObject.ObjectType() == T::dimLine) {
        TGObject dimension = mObject.Copy();
        SetLineOrDimLinePts(mDB, PointAt(from), PointAt(to), dimension);
        return dimension;
    }
    Pieces pieces(mObject);
    if (mForm == Form::line) {
        pieces.AddLine(PointAt(from), PointAt(to));
    } else if (mForm == Form::oval) {
        pieces.AddArc(from * kFullTurn, (to - from) * kFullTurn);
    } else if (mForm == Form::arc) {
        const double length = ArcSpan(mObject).length;
        const bool isReversed = mObject.ArcAngle() < 0;
        // Undoes the mirroring of PositionOf. The bounds change places as well, so that they still
        // ascend: 0.2 to 0.5 on a reversed arc is 0.5 to 0.8 of its span.
        pieces.AddStretchOfArc((isReversed ? 1 - to : from) * length, (isReversed ? 1 - from : to) * length);
    } else {
        // For a full turn, rounding could make the two positions differ, and almost nothing would remain.
        const bool isWholeTurn = mIsClosed && to - from > 1 - kSamePosition;
        // Positions on a closed path may lie beyond 1 and are wrapped for the break: 0.9 to 1.2
        // becomes 0.9 and 0.2.
        const double start = mIsClosed ? Share(from) : from;
        const double end = isWholeTurn ? start : mIsClosed ? Share(to) : to;
        pieces.AddPath(BreakPath(mPath, end, start).front());
    }
    const std::vector<TGObject> made = pieces.Take();
    return made.empty() ? std::nullopt : std::optional(made.front());
}
