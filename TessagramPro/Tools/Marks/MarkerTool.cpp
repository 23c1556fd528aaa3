/*
 * Places markers with the pointer and converts existing objects to markers. The modifier keys of a
 * press decide between three paths: converting the object under the pointer, marking the corners
 * of a polygon, or dragging a new marker into place. All of them read the shared g2DMkrToolSet,
 * which the options dialog edits. The cursor function tests the keys in the same order as the
 * press function, so the two must be changed together. The record at the end hands these functions
 * to the toolbox.
 */
#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Runtime/BasicPointDraw.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Marks/MarkerJob.h"
#include "TessagramPro/Tools/Marks/MarkerKind.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGProcedural.h"

namespace {

/// The marker follows the pointer until the button is released.
class MarkerDraw : public BasicPointDraw
{
public:
    explicit MarkerDraw(TGPtr<TGDB> db) : BasicPointDraw(db)
    {
        // Stipple mode places markers exactly where the pointer is, so both snaps are off from the
        // start of the drag.
        if (g2DMkrToolSet.StippleMode)
            mSnaps.Set(false, false);
    }

private:
    void InitOurObject() override
    {
        GetMarkerToolObj(mFirstPt, mOurObject);
        // The marker was built around mFirstPt, so this is the point of it that belongs at the
        // pointer.
        mObjPt = mFirstPt;
    }
    void PlaceOurObject() override
    {
        BasicPointDraw::PlaceOurObject();
        // This has to follow the placement by the base class, so that the new marker is deselected
        // as well.
        if (g2DMkrToolSet.StippleMode)
            mDB->UnselectAll();
        mDB->SetLastClick(mCurPt);
    }
    /// A cross marks the pointer itself, so no cursor is needed.
    QCursor OurCursor() const override
    {
        return g2DMkrToolSet.PtMode == MarkerShape::cross ? QCursor(Qt::BlankCursor)
                                                          : BasicPointDraw::OurCursor();
    }

    SnapSetter mSnaps{mDB->GridSnap(), mDB->ObjectSnap()};
};

/// Whether the marker can be placed on corners. Stars and center marks are too large.
bool MarksCorners()
{
    // Relies on the order of MarkerShape: cross to hexagon are 0 to 4, star and center mark are 5
    // and 6.
    return g2DMkrToolSet.PtMode <= MarkerShape::hexagon;
}

// Adds one marker per corner and leaves the polygon itself as it is. Returns false if no object is
// picked, or, after a beep, if it isn't a polygon. Both checks come before the selection and the
// undo state are touched.
bool MarkCorners(TGPtr<TGDB> db, TGPoint where)
{
    TGObjectSpec polygon;
    if (!PickOneObjS(db, where, polygon))
        return false;
    if (polygon->ObjectType() != TGObjectType::poly) {
        BMU::TGSysBeep();
        return false;
    }
    PlayPickSound();
    db->UnselectAll();
    db->SetUndo();
    // The corners and the list are fetched once, before the first marker is added. All markers go
    // into that same list.
    const std::vector<TGPoint> corners = CornersOf(polygon);
    const TGObjectList list = ListBeside(polygon);
    for (const TGPoint& corner : corners) {
        TGObject marker;
        GetMarkerToolObj(corner, marker);
        SetObjectInList(marker, db, list);
    }
    return true;
}

// Works on a clone, because the object passed in is const. A point gives an empty object instead
// of a marker.
TGObject MarkerOf(const TGObject& object)
{
    if (object.ObjectType() == TGObjectType::point)
        return {};
    TGObject copy;
    CloneItem(&object, copy);
    return ObjToCrossObj(copy);
}

// Picking uses the unsnapped point, because a snapped one could lie off the object that was
// clicked. Placing uses the click as it was passed in.
bool DoPlaceMarker(TGPtr<TGDB> db, TGPoint click)
{
    const ModKeys keys = KeysOfPress();
    if (keys == kShiftOption)
        return DoConvertObject(db, db->UnsnappedPt(), MarkerOf);
    if (keys == kOptionOnly && MarksCorners())
        return MarkCorners(db, db->UnsnappedPt());
    // Option gets here only for a star or center mark, and then places a marker like a plain
    // click.
    if (keys == kNoModKeys || keys == kCommandOnly || keys == kOptionOnly)
        return MarkerDraw(db).ToolDraw(click);
    return keys == kShiftOnly && FallOutOnShiftClick();
}

// Reads the keys held now, while the press function uses those of the press. With Option and a
// star, it falls through to the basic cursor, as that click just places the star.
void SetMarkerCursor()
{
    const ModKeys keys = GetModKeys();
    if (keys == kShiftOption)
        Platform::SetCursor(Fernworks::yinYang());
    else if (keys == kOptionOnly && MarksCorners())
        Platform::SetCursor(Fernworks::pickleFork());
    else
        SetBasicDrawingToolCursor();
}

void ShowOptions(FWDialog& dialog)
{
    aMkrToolSet& set = dialog.Edit(g2DMkrToolSet);
    // Circle to hexagon, 1 to 4 in MarkerShape. Both controls for the inside depend on it.
    const auto hasInside = [&set] {
        return set.PtMode >= MarkerShape::circle && set.PtMode <= MarkerShape::hexagon;
    };

    // Builds a new marker from the edited settings whenever the sample is drawn, so it shows
    // changes that are still in the dialog.
    dialog.Sample({140, 100}, [&set](Platform::GraphicsContext&, const QRectF& bounds) {
        TGObject marker;
        MarkerJob(set).GetMarkerObj(TGPoint(bounds.center()), marker);
        NSDrawItem(marker);
    });
    dialog.choice({"mShapeBtn", "Shape:"},
                  {"Cross", "Circle", "Square", "Triangle", "Hexagon", "Star", "Center Mark"}, set.PtMode);
    dialog.line({"mSizeLine", "Size:"}, [&] {
        // The getter and setter call Diameter() anew, so this one field edits the size of
        // whichever shape is chosen at that moment.
        dialog.PaperLength(
            {"mSizeText", {}},
            {[&set] { return set.Diameter(); }, [&set](double size) { set.Diameter() = size; }},
            set.SizeUnit);
        dialog.SizeUnitChoice({"mUnitBtn", {}}, set.SizeUnit);
    });
    dialog.Whole("Legs:", set.NbrLegs, 1, aMkrToolSet::kMostLegs).EnabledWhen([&set] {
        return set.PtMode == MarkerShape::cross;
    });
    // Turned() is null for circle, triangle, star and center mark. The getter tests for that,
    // while the setter relies on the control being disabled then.
    dialog
        .check(
            {"mTurnedBtn", "Rotated"}, [&set] { return set.Turned() && *set.Turned(); },
            [&set](bool turned) { *set.Turned() = turned; })
        .EnabledWhen([&set] { return set.Turned() != nullptr; });
    dialog
        .choice({"mPointsBtn", "Points:"}, {{"Up", 1}, {"Left", 2}, {"Down", 3}, {"Right", 4}},
                set.TriangFlip)
        .EnabledWhen([&set] { return set.PtMode == MarkerShape::triangle; });
    dialog.choice({"mInsideBtn", "Inside:"}, {"Nothing", "Dot", "Line", "Two lines"}, set.DotChoice)
        .EnabledWhen(hasInside);
    // The values are given explicitly because MarkerLine starts at 1. A plain list like the one
    // for Inside, whose enum starts at 0, would be off by one.
    dialog
        .choice({"mLineBtn", "Line:"}, {{"Horizontal", 1}, {"Rising", 2}, {"Vertical", 3}, {"Falling", 4}},
                set.DotRot)
        .EnabledWhen([&set, hasInside] { return hasInside() && set.DotChoice >= MarkerInside::oneLine; });
    dialog.check({"mMarkerBtn", "Keep the parts together as a marker"}, set.PlaceAsXTNL).EnabledWhen([&set] {
        return set.PtMode != MarkerShape::cross;
    });
    dialog.check({"mStippleBtn", "Place without snapping or selecting"}, set.StippleMode);
}

const StoredSetting kStored("MkrToolSet", g2DMkrToolSet);

const ProceduralTool kMarkerTool({
    .id = fwMarkerToolID,
    .name = "Marker",
    .tip = "Click where the marker goes; Alt-click marks the corners of a polygon, Alt+Shift-click converts "
           "an object to a marker.",
    .row = ToolRow::symbols,
    .place = 2,
    .icon = DrawMarkerToolIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfAShape,
    .start = InstallMarkerMethods,
    .press = DoPlaceMarker,
    .cursor = SetMarkerCursor,
    .options = ShowOptions,
    .help = {.purpose = "Marks points, such as survey points, fasteners and centers.",
             .steps = {"Click where the marker goes, or drag it there."},
             .keys = {"Alt-click a polygon to mark all its corners.",
                      "Alt+Shift-click an object to convert it to a marker.",
                      "In the options, choose one of seven shapes, and what is inside it."}},
});

} // namespace
