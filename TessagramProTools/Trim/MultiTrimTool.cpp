// Trims or extends many objects to one edge, which is chosen first and stays chosen.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Settings/OptionalTools.h"
#include "TessagramPro/Tools/Strokes/StrikerLine.h"
#include "TessagramPro/Tools/Strokes/TrimInfoRec.h"
#include "TessagramProTools/Trim/TrimHelp.h"
#include "TessagramProTools/Trim/TrimJob.h"
#include "TessagramProTools/Trim/TrimPicks.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGReferences.h"

namespace {

/// A copy of the edge, which is valid while its drawing shows the same shape at the same place. `job` stores
/// the picked side, since at another zoom factor the same point may miss it.
struct HeldEdge
{
    // An edge belongs to one drawing. HasExtendObj rejects it for any other, but leaves it here,
    // so it counts again when its own drawing is asked about.
    TGPtr<TGDB> db;
    TGObject object;
    // The edge is found again by these points and not by its identity. An object that was replaced
    // by one with the same outline still counts, and an edge that was moved doesn't.
    std::vector<TGPoint> shape;
    // Empty until the first edge is adopted. TrimsToEdge dereferences it without a test, so
    // HasExtendObj must have returned true before.
    std::optional<TrimJob> job;
} gExtend;

/// Returns the shape without its attributes.
std::vector<TGPoint> ShapeOf(const TGObject& object)
{
    // Two end points describe a line completely, so no outline has to be built for it.
    if (IsStraight(object))
        return {object.Line().p1, object.Line().p2};
    TGObject unfilled = object; // for a filled arc, the wedge would be included
    unfilled.SetFillPattern(kNonePat());
    return BuildObjectPoly(&unfilled, kOutlineTolerance).Points();
}

// Searches the visible objects of a list, and calls itself for the contents of groups and
// references. The shape must not be empty, since its first point is read at once.
bool Shows(const TGPtr<TGDB>& db, const TGObjectList& list, const std::vector<TGPoint>& shape)
{
    // An object with this shape must also cover its first point. Testing the bounds against this
    // small rectangle avoids building the outline of most objects that only lie nearby.
    TGRect start(shape.front(), shape.front());
    start.Outset(kCoincidence);
    TGListIterator objects(list, false, &TGObject::VisibleObjectTest);
    for (objects.Within(TGPolygonRef(shape).Bounds()); objects.Next();) {
        const TGObject& object = *objects.Object();
        const bool isReference = object.ObjectType() == TGObjectType::kRef; // its mask may hide the start
        if (!IsShown(object) || (!isReference && !NaiveSectTRect(start, object.Bounds())))
            continue;
        // Stays empty for a plain object. Then any_of finds nothing, and the object's own outline
        // is compared instead. A group gives one list, a reference may give several.
        std::vector<TGObjectList> content;
        if (HasMembers(object))
            content = {object.GroupList()};
        else if (isReference)
            content = ShownContent(db, object);
        const auto holds = [&](const TGObjectList& members) { return Shows(db, members, shape); };
        // The points are compared in order, so a line from (0, 0) to (10, 0) is not found in one
        // that is drawn from (10, 0) to (0, 0).
        if (std::ranges::any_of(content, holds) ||
            (content.empty() && std::ranges::equal(ShapeOf(object), shape, SamePoint)))
            return true;
    }
    return false;
}

// Tells whether the held edge can be used in this drawing now. A false result doesn't clear the
// edge: if its layer is hidden and then shown again, it counts again.
bool HasExtendObj(const TGPtr<TGDB>& db)
{
    // Without an edge, a null drawing would equal the null `gExtend.db`, so that is tested first.
    // After this line `db` can't be null.
    if (!gExtend.db || gExtend.db != db || gExtend.shape.empty())
        return false;
    // Guidelines are kept in a list of their own, which the loop over the layers doesn't reach.
    if (db->GuidelinesVisible() && Shows(db, db->GuideLineList(), gExtend.shape))
        return true;
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, VisibleLayers); layers.Next(list);)
        if (Shows(db, list, gExtend.shape))
            return true;
    return false;
}

/// A drag may also cross the edge itself, and must not move its ends to the picked side.
bool IsExtendObj(const TGObject& object)
{
    constexpr TGObjectType kPolygon = TGObjectType::poly;
    // `gExtend.object` is a copy, so the corners are compared. A second polygon with the same
    // corners in the same order is therefore left out too. For other kinds of objects the result
    // is false.
    return object.ObjectType() == kPolygon && gExtend.object.ObjectType() == kPolygon &&
           object.PolygonRef().Points() == gExtend.object.PolygonRef().Points();
}

// Makes the clicked object the edge for all further clicks. After a miss, or on an object that
// can't be an edge, the former edge stays, since `gExtend` is only assigned after the test.
bool AdoptAnObject(TGPtr<TGDB> db, TGPoint click)
{
    PickInfoRec pick(db);
    if (!pick.PickAllObjOrGuideDeep(click) || !IsTrimEdge(pick))
        return MissedPick(db, click);
    PlayPickSound();
    CountTakenUp();
    FernBuffer buffer(db);
    DrawObj(db, buffer, pick.TheObjS(), kHiliteDraw);
    const TGObject edge = pick.TheObjS()->Copy();
    // All four members are replaced together, so that shape and job can't belong to different
    // edges. The click goes into the job as the pick on the edge, which decides between several
    // intersections.
    gExtend = {db, edge, ShapeOf(edge), TrimJob(db, edge, click)};
    // Each new job starts without this rule, so it has to be set again for every edge.
    gExtend.job->CutWhatCrosses();
    DelayTillMouseUp();
    return true;
}

// Collects the changes of all objects in one list, which can then be shown or placed as a whole.
// The point at which each object was crossed serves as its pick, so the part at that point
// remains.
TrimObjList TrimsToEdge(const std::vector<aTrimObjRec>& objects)
{
    TrimObjList results;
    for (const aTrimObjRec& each : objects)
        gExtend.job->TrimObject(each.object, each.crossPt, results);
    return results;
}

// Highlights the edge only if something would change. It is drawn first, so that the new objects
// appear on top of it.
void DrawTrims(TGPtr<TGDB> db, TGStrokeworks* env, const TrimObjList& trims)
{
    if (trims.trims.empty())
        return;
    DrawObj(db, env, gExtend.object, kHiliteFillDraw);
    trims.DrawNewObjects(db, env);
}

/// A click trims or extends the object under it, a drag all objects that it crosses and the one it started
/// on.
class MultiTrimDraw : public StrikerLine
{
public:
    using StrikerLine::StrikerLine;

    bool ToolDraw(TGPoint click) override;

private:
    void StrikeFromObject();

    TrimInfoRec Struck() const;
    void DrawOurLine(TGStrokeworks* env) override
    {
        const TrimInfoRec struck = Struck();
        struck.HiliteTrimInfoList(mDB, env);
        DrawTrims(mDB, env, TrimsToEdge(struck.objects));
    }
    bool LineAction() override { return Place(Struck().objects); }
    bool Place(const std::vector<aTrimObjRec>& objects) const
    {
        const bool placed = TrimsToEdge(objects).Place(mDB);
        if (!placed)
            PlayMissedPickSnd();
        return placed;
    }

    const SnapSetter mNoSnaps{false, false};
    // Only set if the press hit an object that can be trimmed. It stays empty for a drag that
    // starts beside the objects.
    std::optional<aTrimObjRec> mPressed;
};

// Returns true when the work is done. An object that is hit but has no ends to move, or may not be
// changed, starts nothing.
bool MultiTrimDraw::ToolDraw(TGPoint click)
{
    PickInfoRec pick(mDB);
    // After a miss, MissedPick decides first. Only if it returns false can a pause begin a drag
    // across several objects.
    if (!pick.PickAllObjDeep(click)) {
        if (MissedPick(mDB, click))
            mWorking = false;
        else if (PressPauses(click))
            StrikerLine::ToolDraw(click);
    } else if (CanExtend(pick)) {
        // Must be set before the stroke begins, since StrikeFromObject starts at this point and
        // Struck adds this object.
        mPressed = {pick.TheObjS(), click};
        StrikeFromObject();
    }
    return !mWorking;
}

// Follows the mouse from the pressed object, and decides only at the release whether this was a
// click or a drag.
void MultiTrimDraw::StrikeFromObject()
{
    Begin(mPressed->crossPt);
    double releaseTime = mPressTime;
    // The step comes before the test, so there is one even if the button is already up.
    do
        Step();
    while (mLoop.MouseDown(releaseTime));
    if (mLoop.Escaped())
        return;
    const bool isClick = QuickClick(mPressTime, releaseTime) || IsClick();
    // A click places only the pressed object, even if the pointer slipped across a neighbor. A
    // drag goes through Struck, which includes the pressed object as well.
    isClick ? Place({*mPressed}) : LineAction();
    mWorking = false; // quick clicks continue from object to object, even if one already ends there
}

TrimInfoRec MultiTrimDraw::Struck() const
{
    TrimInfoRec struck(mDB, {mStart, mEnd});
    // The line may also cross the pressed object. That entry is removed, since the object is added
    // below with the point of the press, and two entries would replace the same object twice.
    std::erase_if(struck.objects, [this](const aTrimObjRec& each) {
        return IsExtendObj(each.object) || (mPressed && each.object == mPressed->object);
    });
    if (mPressed)
        struck.objects.push_back(*mPressed);
    return struck;
}

bool DoMultiTrimTool(TGPtr<TGDB> db, TGPoint snapped)
{
    // The click tells which part of an object to keep, so the place that was really clicked counts
    // and not a snap point nearby.
    const TGPoint click = UnsnappedClick(db, snapped);
    if (!HasExtendObj(db) || OptionKeyIsDown())
        return AdoptAnObject(db, click);
    return MultiTrimDraw(db).ToolDraw(click);
}

// Makes the same decisions as DoMultiTrimTool, so that the preview shows what a click at the
// pointer would do.
void ShowMultiTrim(TGPtr<TGDB> db, TGStrokeworks* env)
{
    if (!HasExtendObj(db) || OptionKeyIsDown())
        return HiliteAtPointer(db, env, IsTrimEdge);
    PickInfoRec pick(db);
    const TGPoint pointer = db->UnsnappedPt();
    if (!pick.PickAllObjDeep(pointer) || !CanExtend(pick))
        return;
    // The object is highlighted even if trimming would leave it unchanged. DrawTrims then adds
    // nothing.
    ShowCaught(db, env, {pick.TheObjS()});
    DrawTrims(db, env, TrimsToEdge({{pick.TheObjS(), pointer}}));
}

void SetMultiTrimToolCursor()
{
    // The key is tested first, which saves the search through the drawing while it is down.
    const bool choosesEdge = OptionKeyIsDown() || !HasExtendObj(ActiveDrawingWindow());
    SetToolCursor(choosesEdge ? Fernworks::pickleFork() : Fernworks::targetCsr());
}

const ProceduralTool kMultiTrimTool({
    .id = fwMultiTrimToolID,
    .name = "Trim to Edge",
    .tip = "Click [the edge], then [each object on the part to keep, open polygons at the end to move, or "
           "drag across several; beside the objects, pause before you drag]. Alt-click chooses another edge.",
    .row = ToolRow::trim,
    .place = 2,
    .isOffered = &gOptionalTools.MLTrimTool,
    .image = ":/TessagramProTools/Tools/TrimToEdge.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::shapeToChange,
    .holdsObject = [] { return HasExtendObj(ActiveDrawingWindow()); },
    .press = DoMultiTrimTool,
    .preview = ShowMultiTrim,
    .cursor = SetMultiTrimToolCursor,
    .help = {.purpose = "Trims or extends several lines, arcs and open curves to one edge.",
             .picture = DrawMultiTrimHelp,
             .steps = {"Click the edge. It stays chosen until you choose another edge.",
                       "Click each object on the part to keep, or drag across several on that side. Beside "
                       "the objects, pause before you drag."},
             .keys = {"Open polygons are trimmed or extended at the end that you click.",
                      "Alt-click to choose another edge."}},
});

} // namespace
