/*
 * Gives the snap tests a drawing, builders for compound objects and a way to run a single search.
 * Snapped holds a key down, lets SnapToObject fill a record and releases the key; At and Stays of
 * the fixture reduce the record to its point. The keys and some other states are global, so the
 * fixture clears them when a test ends.
 */
#pragma once

#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/Snap/PerpTanSnap.h"
#include "Tessagramdb/Snap/SnapKeys.h"
#include "Tessagramdb/Snap/SnapRecord.h"

#include <gmock/gmock.h>

using Snap = TGSnapType;

MATCHER_P(IsAt, place, "")
{
    *result_listener << "(" << arg.h << ", " << arg.v << ") is not (" << place.h << ", " << place.v << ")";
    // The tolerance absorbs rounding from turned and scaled objects.
    return EqualTPt(arg, TGPoint(place), 1e-7);
}

inline auto IsAt(double h, double v)
{
    return IsAt(TGPoint(h, v));
}

/// A square whose hole begins at (80, 80). The invisible cut to it begins at (0, 0).
inline TGObject PlateWithHole()
{
    TGPolygonRef plate;
    // The second outline is combined into the first, so the hole becomes part of one single run of
    // points.
    for (const TGRect& outline : {TGRect(0, 0, 200, 200), TGRect(80, 80, 120, 120)})
        CombinePolys(plate, TGPolygonRef(outline));
    return PolyShape(plate.Points());
}

/// Searches once, with this snap key pressed.
inline SnapRecord Snapped(TGDB& db, Snap key, const TGPoint& point, TGSnapAbortContext* context = nullptr)
{
    // Released before and after, so neither a key left over from earlier nor this one affects
    // another search.
    ReleaseSnapKeys();
    if (key != Snap::none)
        SetSnapKeyHeld(key, true);
    SnapRecord record(&db, point);
    SnapToObject(&db, record, context);
    ReleaseSnapKeys();
    return record;
}

inline TGObject GroupOf(const std::vector<TGObject>& members, TGObjectType kind = TGObjectType::grp)
{
    TGObject group(kind);
    for (const TGObject& member : members)
        group.GroupList().Append(nullptr, member);
    return group;
}

inline TGObject SymbolOf(const std::vector<TGObject>& parts, const TGPoint& place, double degrees,
                         const TGPoint& scale)
{
    // The parts belong to the definition; place, angle and scale are set on the instance only. A
    // part of radius 2.5 at scale 2 therefore appears with radius 5.
    TGSymbolDataRef definition;
    for (const TGObject& part : parts)
        definition.List().Append(nullptr, part);
    TGObject instance(TGObjectType::user);
    instance.UserData().SetSymbolData(definition);
    instance.SetSymbolPt(place);
    instance.SetSymbolAngle(DegToRad(degrees));
    instance.SetSymHScale(scale.h);
    instance.SetSymVScale(scale.v);
    return instance;
}

/// A drawing in which only the snap keys are effective.
class Snapping : public testing::Test
{
protected:
    Snapping()
    {
        db.SetGridSnap(false);
        db.SetObjectSnap(false);
        // The last click catches like a vertex, so it starts far from all the scenes.
        db.SetLastClick({-5000, -5000});
    }
    ~Snapping() override
    {
        // These globals outlive the drawing and would change the next test.
        ReleaseSnapKeys();
        gPerpTanSnap.ClearSnaps();
        gTGAction = 0;
    }

    TGObject& Draw(const TGObject& object) { return *db.CurrentList().Append(&db, object); }
    void DrawGuide(const TGPoint& from, const TGPoint& to)
    {
        db.GuideLineList().Append(&db, LineShape(from, to, TGObjectType::guideLine));
        db.SetGuidelinesVisible(true);
    }
    /// The contents are visible together with the current layer.
    TGObject ReferenceOf(const std::vector<TGObject>& content)
    {
        // The layer's name is read at this moment, so the layer meant for the contents must be
        // current during the call.
        TGReferenceDataRef data;
        data.SetLayerNames({db.CurrentLayer()->Name()});
        data.SetObjList(TGObjectList(nullptr, GroupOf(content)));
        data.SetClipMask(TGPolygonRef(TGRect(-1000, -1000, 1000, 1000)));
        TGObject reference(TGObjectType::kRef);
        reference.SetReferenceData(data);
        return reference;
    }
    TGPoint At(Snap key, const TGPoint& point) { return Snapped(db, key, point).snappedPt; }
    // Compares exactly, since a search that finds nothing leaves the point untouched.
    bool Stays(Snap key, const TGPoint& point) { return At(key, point) == point; }

    TGDB db;
};
