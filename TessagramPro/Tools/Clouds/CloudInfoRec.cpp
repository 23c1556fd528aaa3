/*
 * Builds a revision cloud from pairs of arcs over chords. New arcs go into mArcList, and
 * AddOurArcs copies them into mCloudList; mPendingEnds and mCloudEnds keep the exact chord ends
 * beside them. PolyToCloud and BezToCloud do both steps for a whole outline. GetObjToPlace then
 * hands out the group, or the single path that CloudToBez makes of it.
 */
#include "TessagramPro/Tools/Clouds/CloudInfoRec.h"

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

/// An arc over a chord of length 1 that runs along +h. It bulges toward −v.
struct Bump
{
    // Measured from the start of the chord.
    TGPoint centre;
    double radius;
    double start; ///< a plane angle
};

struct Scallop
{
    double sweep; ///< of each bump, clockwise
    Bump smallArc, largeArc;
};

// The numbers belong together: the small arc starts at (0, 0), both arcs meet near (0.352,
// -0.128), and the large one ends at (1, 0). Changing one of them alone opens a gap. Deep scallops
// rise to about 0.32 of the chord, shallow ones to about 0.27.
constexpr Scallop kDeep{150, {{0.19338, -0.01692}, 0.19411, 185}, {{0.65901, 0.02264}, 0.34174, 153.7978}};
constexpr Scallop kShallow{135, {{0.1982, 0.0261}, 0.1999, 172.5015}, {{0.6586, 0.0854}, 0.3519, 149.0451}};

/// Limits the number of scallops if a very small size is typed.
constexpr double kMostScallopsOfASide = 1000;

void TakeToolLook(TGObject& object)
{
    ApplyToolAttributesToObject(object);
    // Arrowheads among the tool's attributes would otherwise show on every arc.
    RemoveArrows(object);
}

void InitArcs(TGObject& smallArc, TGObject& largeArc)
{
    for (TGObject* arc : {&smallArc, &largeArc}) {
        *arc = TGObject(TGObjectType::arc);
        TakeToolLook(*arc);
    }
}

void Extend(std::optional<TGLine>& ends, const TGLine& more)
{
    // Keeps the first start and takes the new end: (0, 0)-(1, 0) extended by (1, 0)-(2, 0) gives
    // (0, 0)-(2, 0).
    ends = TGLine(ends ? ends->p1 : more.p1, more.p2);
}

} // namespace

CloudInfoRec::CloudInfoRec(const aCloudSetting& setting, TGPtr<TGDB> db) : mSetting(setting), mDB(db)
{
    // An override in a subclass can't run during construction, and the qualified name makes that
    // plain.
    CloudInfoRec::Reset();
}

void CloudInfoRec::Reset()
{
    mArcSize = mSetting.ChosenSize();
    CloudInfoRec::RefreshArcLists();
    mCloud = TGObject(TGObjectType::grp);
    // Arcs added to mCloudList have to end up in mCloud, which GetObjToPlace copies, so the two
    // are always renewed together.
    mCloudList = mCloud.GroupList();
    mCloudEnds.reset();
    mShallow = false;
}

// The pending scallops

void CloudInfoRec::RefreshArcLists()
{
    mArcList.clear();
    mPendingEnds.reset();
}

void CloudInfoRec::BuildArcList(bool flipped, TGPoint from, TGPoint to)
{
    RefreshArcLists();
    SetTwoArcs(from, to, flipped);
}

void CloudInfoRec::SetTwoArcs(TGPoint from, TGPoint to, bool flipped)
{
    TGObject smallArc, largeArc;
    InitArcs(smallArc, largeArc);
    SetOurArcObjects(from, to, flipped, smallArc, largeArc);
    mArcList.Append(mDB, smallArc);
    mArcList.Append(mDB, largeArc);
    Extend(mPendingEnds, {from, to});
}

void CloudInfoRec::SetOurArcObjects(TGPoint from, TGPoint to, bool flipped, TGObject& smallArc,
                                    TGObject& largeArc) const
{
    const Scallop& scallop = mShallow ? kShallow : kDeep;
    // The shape is scaled by the chord, then turned about `from`. With a chord of 100 in direction
    // 0, the small deep arc has the radius 19.411, starts at 90 - 185 = -95 and sweeps 150.
    // Flipped, it starts at 275 and sweeps -150, with its center mirrored across the chord.
    const double length = LineLength(from, to), direction = GetAngle(from, to), side = flipped ? -1 : 1;
    const auto shape = [&](const Bump& bump, TGObject& arc) {
        TGPoint centre = from + bump.centre * TGPoint(length, side * length);
        RotatePtAbout(centre, direction, from);
        SetArcSangArcAngRectR(90 - (direction + side * bump.start), side * scallop.sweep,
                              SetSquareRect(centre, bump.radius * length), arc);
    };
    shape(scallop.smallArc, smallArc);
    shape(scallop.largeArc, largeArc);
}

void CloudInfoRec::BuildNormalArcList(bool refresh, bool flipped, TGPoint from, TGPoint to)
{
    if (refresh)
        RefreshArcLists();
    // A side no longer than mArcSize gets a single scallop even in a repeating cloud. The pen type
    // adds nothing here.
    if (mSetting.CloudType == kRepeatingCloud && LineLength(from, to) > mArcSize)
        RepeatScallops(flipped, from, to);
    else if (mSetting.CloudType != kPenCloud)
        SetTwoArcs(from, to, flipped);
}

void CloudInfoRec::RepeatScallops(bool flipped, TGPoint from, TGPoint to)
{
    if (mArcSize <= 0)
        return;
    // A side of 200 with the size 56 gives round(3.57) = 4 scallops of 50. The limit is applied
    // before the conversion, so that a tiny size can't overflow int.
    const int count = int(std::min(kMostScallopsOfASide, std::round(LineLength(from, to) / mArcSize)));
    const auto node = [&](int index) {
        // The last node is `to` itself, so rounding can't leave a gap before the next side.
        return index == count ? to : from + (to - from) * (1.0 * index / count);
    };
    mShallow = false;
    for (int index = 0; index < count; ++index) {
        SetTwoArcs(node(index), node(index + 1), flipped);
        ToggleShallow();
    }
}

void CloudInfoRec::AddOurArcs()
{
    // Copies, because the pending arcs stay in mArcList. A second call without RefreshArcLists
    // would add them again.
    for (const TGObject& arc : mArcList)
        SelectAppendObj(arc.Copy(), mCloudList);
    if (mPendingEnds)
        Extend(mCloudEnds, *mPendingEnds);
}

// Whole outlines

void CloudInfoRec::PolyToCloud(bool flipped, const TGObject& outline)
{
    if (outline.ObjectType() == TGObjectType::line) {
        BuildNormalArcList(false, flipped, outline.Line().p1, outline.Line().p2);
    } else if (outline.ObjectType() == TGObjectType::poly) {
        const std::vector<TGPoint> corners = outline.PolygonRef().Points();
        // Goes from each stored point to the next, so the closing side gets scallops only if the
        // first point is stored again at the end.
        for (size_t index = 1; index < corners.size(); ++index) {
            // A side without length has no direction. Skipping it before the toggle also keeps
            // deep and shallow in step.
            if (corners[index] == corners[index - 1])
                continue;
            BuildNormalArcList(false, flipped, corners[index - 1], corners[index]);
            ToggleShallow();
        }
    } else {
        return;
    }
    AddOurArcs();
}

void CloudInfoRec::BezToCloud(const TGObject& path)
{
    TGObject polygon;
    ConvBezToPoly(path, polygon);
    const std::vector<TGPoint> points = polygon.PolygonRef().Points();
    if (points.size() < 2)
        return;

    TGPoint anchor = points.front();
    const auto scallopTo = [&](TGPoint point) {
        // BuildArcList drops the previous scallop, which is already in the cloud, so AddOurArcs
        // adds just the new one.
        BuildArcList(false, std::exchange(anchor, point), point);
        AddOurArcs();
    };
    for (size_t index = 1; index + 1 < points.size(); ++index) {
        // Passes over points until the chord exceeds the size. With the size 56 and points at 0,
        // 30, 60 and 90 along a line, the chords are 0-60 and 60-90.
        if (LineLength(anchor, points[index]) > mArcSize && !SimilarPt(mDB, points[index], points.back())) {
            scallopTo(points[index]);
            ToggleShallow();
        }
    }
    if (!SimilarPt(mDB, anchor, points.back())) {
        ToggleShallow();
        scallopTo(points.back());
    }
}

// The result

void CloudInfoRec::DrawOurArcs(TGStrokeworks* env) const
{
    DrawTheList(mDB, env, mArcList, kStrokeFrameDraw);
}

void CloudInfoRec::DrawOurList(TGStrokeworks* env) const
{
    DrawTheList(mDB, env, mCloudList, kStrokeFrameDraw);
}

void CloudInfoRec::CloudToBez(TGObject& path) const
{
    path = TGObject();
    if (!mCloudEnds)
        return;
    const auto [first, last] = *mCloudEnds;
    StartBez(path, first, first);
    for (const TGObject& arc : mCloudList) {
        TGObject curve;
        ArcToBezier(arc, curve, false, 0);
        AppendBezSegments(curve, path);
    }
    // The arcs end only near the last chord's end. Setting the exact point makes a closed path
    // meet its start.
    path.PolygonRef().SetPoint(path.PolygonRef().LastIndex(), last);
    FinishBez(path, first == last);
    TakeToolLook(path);
}

TGObject CloudInfoRec::GetObjToPlace() const
{
    if (!mSetting.DoBeziers)
        return mCloud.Copy();
    TGObject path;
    CloudToBez(path);
    return path;
}

void CloudInfoRec::PlaceCloud() const
{
    // Without scallops there are no ends, and an empty group or path must not be placed.
    if (mCloudEnds)
        SetTheObject(mDB, GetObjToPlace());
}
