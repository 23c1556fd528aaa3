/*
 * Distributes copies of a source along a path. PlaceObjsOnPath() loads the source, turns the path
 * into points with directions and only then changes the list. Fractions() decides how many copies
 * there are and where, as fractions of the length; circles and circular arcs convert these to
 * angles, other paths look them up in tables of polygon lengths. Each copy is appended selected,
 * because the final grouping works on the selection, so the old selection must be cleared first.
 */
#include "Tessagramdb/Operations/ObjsOnPath.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeMapper.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/DB/TGGroupEditing.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Geometry/FitCurves.h"
#include "Tessagramdb/Geometry/ObjectPolygons.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/CopyObjects.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/RotateObject.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/PlaceSymbols.h"
#include "Tessagramdb/Preferences/PreferredLength.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QGuiApplication>

using T = TGObjectType;
using P = TGUserDefaults;

namespace {

// Absorbs rounding errors in step counts and fractions, so that a quotient of 2.9999999999 still
// counts as 3 full steps.
constexpr double kRounding = 1e-9;

struct Place
{
    TGPoint point;
    // In radians. A copy is rotated by this angle if the options ask for it, and an offset is at a
    // right angle to it.
    double direction;
};

struct Way
{
    double length;
    bool closed; ///< an object at the end would be at the same place as the one at the start
};

/// The positions of the objects as fractions of the path's length. Empty if there are too many.
std::vector<double> Fractions(const Way& way, const ObjsOnPathOptions& options, double distance)
{
    double count = double(options.number);
    // On a closed path the last step leads back to the start: 4 objects have 4 steps and are at 0,
    // 0.25, 0.5 and 0.75. On an open path they have 3 steps and the last one is at the end, at 1.
    double steps = way.closed ? count : count - 1;
    if (options.placement != PathPlacement::byNumber) {
        // Written as a negation so that NaN is rejected together with zero and negative distances.
        if (!(distance > 0))
            return {};
        // With length 100 and distance 30 there are 3.33 steps. An open path gets 3 + 1 objects at
        // 0, 0.3, 0.6 and 0.9, and the rest of it stays free. A closed path also gets 4, and its
        // last gap is shorter than the others.
        steps = way.length / distance;
        count = way.closed ? std::ceil(steps - kRounding) : std::floor(steps + kRounding) + 1;
    }
    std::vector<double> fractions;
    // A single object on an open path has 0 steps. The test for i == 0 keeps the division 0 / 0
    // out of the result.
    if (count <= kMostObjsOnPath)
        for (double i = 0; i < count; ++i)
            fractions.push_back(i == 0 ? 0 : i / steps);
    return fractions;
}

// Works directly with angles, which is exact because on a circle the length is proportional to the
// angle. The direction is a quarter turn ahead of the angle even if the sweep is negative, so a
// positive offset points outward in both cases.
std::vector<Place> PlacesOnCircle(const TGObject& path, const ObjsOnPathOptions& options, double distance)
{
    const TGRect circle = path.UnRtRect();
    const bool isArc = path.ObjectType() == T::arc;
    const double start = isArc ? path.StartAngle() - kPi / 2 : 0, sweep = isArc ? path.ArcAngle() : 2 * kPi;
    // The length is the radius times the sweep: a quarter of a circle of width 100 has 50 · π/2,
    // about 78.5. An arc counts as open whatever its sweep is.
    const Way way{.length = circle.Width() / 2 * std::abs(sweep), .closed = !isArc};
    std::vector<Place> places;
    for (const double t : Fractions(way, options, distance))
        places.push_back({GetArcPt(circle, start + t * sweep, 0), start + t * sweep + kPi / 2});
    return places;
}

/// On a region with several outlines, the objects are distributed along one outline after the other, as on a
/// single path.
std::vector<Place> PlacesOnPolygon(const TGObject& path, const ObjsOnPathOptions& options, double distance)
{
    const TGPolygonRef polygon = PenPath(path).PolygonRef();
    if (polygon.size() < 2)
        return {};
    // A polygon whose ends coincide counts as closed too; otherwise two copies would lie on top of
    // each other there.
    const bool isRing = polygon.Closed() || SamePoint(polygon.front(), polygon.back());
    const std::vector<TGPolygonRef> outlines = OutlinesWithoutCuts(polygon);
    Way way{.length = 0, .closed = isRing};
    for (const TGPolygonRef& outline : outlines)
        way.length += PolyLength(outline);
    // The shares below are divided by this length.
    if (way.length == 0)
        return {};

    std::vector<Place> places;
    const std::vector<double> fractions = Fractions(way, options, distance);
    auto next = fractions.begin();
    double begin = 0;
    for (const TGPolygonRef& outline : outlines) {
        const std::vector<double> lengths = BuildLTable(outline);
        const double share = lengths.back() / way.length;
        // An outline takes the fractions from `begin` to just before `end`; one at the boundary
        // belongs to the start of the next outline. The last outline has no limit, so rounding in
        // the sum can't lose the object at 1. For outlines of lengths 30 and 10, the fraction 0.8
        // is on the second one, at t = (0.8 - 0.75) / 0.25 = 0.2.
        const double end = &outline == &outlines.back() ? INFINITY : begin + share - kRounding;
        for (; next != fractions.end() && *next < end; ++next) {
            // A fraction at a boundary can be slightly less than `begin`, which would give a
            // negative t.
            const double t = std::max(0.0, (*next - begin) / share);
            places.push_back({GetTPoint(t, lengths, outline), CalcPathAngle(t, lengths, outline)});
        }
        begin += share;
    }
    return places;
}

std::vector<Place> Places(const TGObject& path, const TGPtr<TGDB>& db, const ObjsOnPathOptions& options)
{
    // Adding the width turns a gap between copies into the distance from one place to the next.
    // For points the width is 0.
    const double distance = options.distance + (options.addWidth ? AddUsedObjWidth(options.source, db) : 0);
    // Ellipses are measured as polygons, because their length isn't proportional to the angle.
    const bool isRound = path.WhatObjInSet(T::arc, T::oval) && IsTrueCircle(path.UnRtRect());
    return isRound ? PlacesOnCircle(path, options, distance) : PlacesOnPolygon(path, options, distance);
}

/// Loads the clipboard if needed. Returns false if the source is empty.
bool FetchSource(PathSource source, const TGPtr<TGDB>& db)
{
    if (source != PathSource::clipboard)
        return source != PathSource::symbol || HasCurrentSymbol();
    return ImportForPasting(QGuiApplication::clipboard(), TGClipboard(), db) &&
           TGClipboard()->NumberOfObjects(&TGObject::VisibleObjectTest, AllLayers) > 0;
}

// Covers the same objects that AddClipBoardToPath() copies, the visible ones on all layers, so
// center and width fit what is placed.
TGRect ClipboardBounds()
{
    return TGClipboard()->ObjectBounds(AllLayers, &TGObject::VisibleObjectTest);
}

// Changes only its own copy of the object. AddPointToPath() passes a null drawing, together with
// the angle 0 that skips the rotation.
void AppendTurned(const TGPtr<TGDB>& db, TGObjectList list, TGObject object, const TGPoint& about,
                  double angle)
{
    if (angle != 0)
        RotateObj(db, &object, angle, about);
    object.Select();
    list.Append(db, object);
}

} // namespace

// Preferences

ObjsOnPathOptions GetObjsOnPathDefaults(PathToolType tool)
{
    const TGPtr<TGDB> db = ActiveDrawingWindow();
    // This tool has no stored kind of offset: it is fixed here, and SetObjsOnPathDefaults() writes
    // the kind only for the other tool.
    if (tool == PathToolType::alongLine)
        return {.source = PathSource(P::ObjAlongPathType()),
                .placement = PathPlacement(P::ObjAlongPathPlacement()),
                .number = P::ObjAlongPathNumObjs(),
                .distance = PREFERRED_LENGTH(ObjAlongPathDistance).On(db),
                .addWidth = P::ObjAlongPathAddWidth(),
                .turn = P::ObjAlongPathRotate(),
                .pointStyle = P::ObjAlongPathPtkind(),
                .pointSize = long(P::ObjAlongPathPtSize()),
                .offsetKind = PathOffset::alongLine,
                .offset = PREFERRED_LENGTH(ObjAlongPathOffset).On(db)};
    return {.source = PathSource(P::ObjOnPathType()),
            .placement = PathPlacement(P::ObjOnPathPlacement()),
            .number = P::ObjOnPathNumObjs(),
            .distance = PREFERRED_LENGTH(ObjOnPathDistance).On(db),
            .addWidth = P::ObjOnPathAddWidth(),
            .turn = P::ObjOnPathRotate(),
            .pointStyle = P::ObjOnPathPtkind(),
            .pointSize = long(P::ObjOnPathPtSize()),
            .offsetKind = PathOffset(P::ObjOnPathOffsetType()),
            .offset = PREFERRED_LENGTH(ObjOnPathOffset).On(db)};
}

void SetObjsOnPathDefaults(PathToolType tool, const ObjsOnPathOptions& options)
{
    const TGPtr<TGDB> db = ActiveDrawingWindow();
    // Selects between two parallel sets of preferences. A new option must be added to both sets
    // here and to both branches of GetObjsOnPathDefaults().
    const bool onPath = tool == PathToolType::onPath;
    (onPath ? P::SetObjOnPathType : P::SetObjAlongPathType)(int(options.source));
    (onPath ? P::SetObjOnPathPlacement : P::SetObjAlongPathPlacement)(int(options.placement));
    (onPath ? P::SetObjOnPathNumObjs : P::SetObjAlongPathNumObjs)(int(options.number));
    (onPath ? PREFERRED_LENGTH(ObjOnPathDistance) : PREFERRED_LENGTH(ObjAlongPathDistance))
        .TypeIfNew(db, options.distance);
    (onPath ? P::SetObjOnPathAddWidth : P::SetObjAlongPathAddWidth)(options.addWidth);
    (onPath ? P::SetObjOnPathRotate : P::SetObjAlongPathRotate)(options.turn);
    (onPath ? P::SetObjOnPathPtkind : P::SetObjAlongPathPtkind)(options.pointStyle);
    (onPath ? P::SetObjOnPathPtSize : P::SetObjAlongPathPtSize)(double(options.pointSize));
    (onPath ? PREFERRED_LENGTH(ObjOnPathOffset) : PREFERRED_LENGTH(ObjAlongPathOffset))
        .TypeIfNew(db, options.offset);
    if (onPath)
        P::SetObjOnPathOffsetType(int(options.offsetKind));
}

// Placing

bool PlaceObjsOnPath(const TGObject& path, TGObjectList list, TGPtr<TGDB> db,
                     const ObjsOnPathOptions& options)
{
    // The source must be fetched before Places() runs, because the width of the clipboard's
    // content can be part of the distance.
    const std::vector<Place> places =
        FetchSource(options.source, db) ? Places(path, db, options) : std::vector<Place>();
    if (places.empty()) {
        BMU::TGSysBeep();
        return false;
    }
    db->UnselectAll();
    // Only the kind `beside` moves the copies here; with the other kinds they stay on the path.
    const double offset = options.offsetKind == PathOffset::beside ? options.offset : 0;
    for (const auto& [onPath, direction] : places) {
        // Direction 0 with offset 18 gives the shift (0, -18), which is to the left of the path
        // because v grows downward.
        const TGPoint point = onPath + TGPoint(std::sin(direction), -std::cos(direction)) * offset;
        const double angle = options.turn ? direction : 0;
        if (options.source == PathSource::clipboard)
            AddClipBoardToPath(db, list, point, angle);
        else if (options.source == PathSource::symbol)
            AddSymbolToPath(db, list, point, angle);
        else
            AddPointToPath(list, point, options.pointStyle, options.pointSize);
    }
    bool grouped = false;
    GroupSelectedList(list, grouped);
    ShowNewSelection(db);
    return true;
}

void AddPointToPath(TGObjectList list, TGPoint point, TGPointStyle style, long size)
{
    TGObject mark(T::point);
    mark.SetPointData({style, size});
    mark.SetDataPoint(point);
    // Points are not rotated, whatever the options say.
    AppendTurned(nullptr, list, mark, point, 0);
}

void AddSymbolToPath(TGPtr<TGDB> db, TGObjectList list, TGPoint point, double angle)
{
    // Both branches put the symbol's origin at the point, so the rotation below is about that
    // origin.
    TGObject symbol;
    if (P::SymAsGroup())
        GetSymbol(db, symbol, point);
    else
        GetSymbolInstance(db, symbol, point, true);
    AppendTurned(db, list, symbol, point, angle);
}

void AddClipBoardToPath(TGPtr<TGDB> db, TGObjectList list, TGPoint point, double angle)
{
    const StAddSymbolsToList definitions(db);
    // Calculated once for the whole content, so the copies keep their positions relative to each
    // other.
    const TGPoint shift = point - ClipboardBounds().MidPt();
    for (TGObjectIterator each(TGClipboard(), false, &TGObject::VisibleObjectTest, AllLayers); each.Next();) {
        const std::shared_ptr<TGLayer> original = each.CurrentIterationLayer();
        // If this preference is on, `list` is replaced for each object, according to the layer it
        // comes from.
        if (P::PasteSpecialPasteThroughLayers())
            list = NewPasteLayer(db, original->Name(), original)->LayerList();
        const StLayerOfList layer(db, list);
        TGObject copy = each.Object()->Copy();
        RemeasureDimensions(copy, original->LayerList(), list);
        if (!P::UseGlobalSettings())
            TGAttributeMapper(db).AddAttr(copy);
        // The move comes first: it brings the common center to the point about which each copy is
        // then rotated.
        copy.Offset(db, shift);
        AppendTurned(db, list, copy, point, angle);
    }
}

// Measuring

double CalcPathAngle(double t, const std::vector<double>& lengths, const TGPolygonRef& polygon)
{
    // With fewer than two entries there is no edge that could have a direction.
    if (lengths.size() < 2)
        return 0;
    // At a corner use the edge that starts there, at the end the last edge that has a length.
    const auto last = std::lower_bound(lengths.begin() + 1, lengths.end(), lengths.back());
    // For the lengths 0, 10, 30 and t = 1/3 the search skips the entry 10 and returns index 2, the
    // edge that starts at the corner. For 0, 10, 30, 30 and t = 1 it also stops at index 2, so the
    // empty last edge isn't used.
    const int edgeEnd =
        int(std::upper_bound(lengths.begin() + 1, last, (t + kRounding) * lengths.back()) - lengths.begin());
    return ArcTan(polygon.GetPoint(edgeEnd - 1), polygon.GetPoint(edgeEnd)) + kPi;
}

double GetCurrentSymbolWidth(TGPtr<TGDB> db)
{
    // Measures a temporary instance, which doesn't add anything to the drawing. Without a current
    // symbol it measures an empty object.
    return MakeSymbol(db, {}, false).Bounds(db).Width();
}

double GetClipBoardWidth()
{
    return ClipboardBounds().Width();
}

double AddUsedObjWidth(PathSource source, TGPtr<TGDB> db)
{
    if (source == PathSource::clipboard)
        return GetClipBoardWidth();
    return source == PathSource::symbol ? GetCurrentSymbolWidth(db) : 0;
}
