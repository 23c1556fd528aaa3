/*
 * Selects the objects that a stroke or a path of lines crosses. DoFingerTool reads the modifier
 * keys at the press and starts either a FingerStroke, which is one straight drag, or a
 * FingerFence, which goes from click to click. A stroke can turn into a fence if Alt is held at
 * its end. During the gesture the crossed objects are only shown; the selection is changed at the
 * end, except that a replacing stroke can clear the old one earlier.
 */
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Polygons/PolygonSelectDraw.h"
#include "TessagramPro/Tools/Strokes/SelectCaught.h"
#include "TessagramPro/Tools/Strokes/StrikerLine.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

/// An open path of lines that selects the objects it crosses. It can continue a stroke, and then ends with
/// the first click without Alt.
class FingerFence : public PolygonSelectDraw
{
public:
    explicit FingerFence(TGPtr<TGDB> db, std::optional<TGPoint> strokeEnd = {})
        : PolygonSelectDraw(db), mStrokeEnd(strokeEnd)
    {
        // A path of a single leg must remain a polygon here, since PlaceOurObj reads its points
        // from mPolygon.
        mShortPolyToLine = false;
    }

private:
    bool DrawInitialLine(FernTwoPtEdit& edit) override
    {
        // When a stroke is continued, its line already is the first leg. Only its end is filled
        // in, and the user doesn't have to draw it again.
        if (!mStrokeEnd)
            return PolygonSelectDraw::DrawInitialLine(edit);
        mLastPt = *mStrokeEnd;
        return true;
    }
    void AddToOurPoly(bool atStart, bool& closed) override
    {
        // The base class adds the point first, so the click that ends the path still counts.
        // Without a previous stroke, only the base class decides when the path is finished.
        PolygonSelectDraw::AddToOurPoly(atStart, closed);
        closed = closed || (mStrokeEnd && !OptionKeyIsDown());
    }
    // Left empty to keep the path open. A closing leg back to the start would select objects that
    // the user never crossed.
    void CloseSelectionPolygon() override {}

    void DrawMainPolygon() override
    {
        std::vector<TGPoint> path = mPolygon.PolygonRef().Points();
        // Adds the pointer to a copy of the points, so that the leg still being drawn is included
        // in the highlighting but not in the polygon.
        path.push_back(mCurrentPt);
        ShowCaught(mDB, mBuffer.Strokeworks(), CrossedObjects(mDB, path, SelectableObjects));
        PolygonSelectDraw::DrawMainPolygon();
    }
    void DrawOurLine() override
    {
        ShowCaught(mDB, mBuffer.Strokeworks(), CrossedObjects(mDB, mFirstPt, mLastPt, SelectableObjects));
        PolygonSelectDraw::DrawOurLine();
    }
    void PlaceOurObj() override
    {
        // Replaces the selection in each case, since a fence is only started without Shift.
        SelectCaught(mDB, CrossedObjects(mDB, mPolygon.PolygonRef().Points(), SelectableObjects),
                     SelectBy::replacing);
        mWorking = false;
    }
    void SetOurCursor(const QCursor&, const QCursor&) const override
    {
        const TGLine leg = mSegment.Line();
        Platform::SetCursor(StrokeCursor(leg.p1, leg.p2));
    }

    const std::optional<TGPoint> mStrokeEnd;
};

class FingerStroke : public StrikerLine
{
public:
    FingerStroke(TGPtr<TGDB> db, SelectBy how) : StrikerLine(db), mHow(how), mBefore(db) {}

    bool ToolDraw(TGPoint click) override;

private:
    bool DragFrom(const TGObjectSpec& picked);

    CaughtObjects Crossed() const { return CrossedObjects(mDB, mStart, mEnd, SelectableObjects); }
    void DrawOurLine(TGStrokeworks* env) override { ShowNextSelection(mDB, env, Crossed(), mHow); }
    bool LineAction() override;
    void GetOurMousePt() override;

    const SelectBy mHow;
    // Holds the selection from before the stroke. ToolDraw tells it to keep the new one only if
    // the gesture succeeded.
    SelectionKeeper mBefore;
    const SnapSetter mNoSnaps{false, false};
    // Whether the old selection has already been cleared during this stroke, so that LineAction
    // must add to the selection instead of replacing it.
    bool mUnselected = false;
    bool mShiftIsMeant = false; ///< whether Shift has been released since it started a toggling stroke
};

bool FingerStroke::ToolDraw(TGPoint click)
{
    TGObjectSpec picked;
    // Picks before Begin, since the result decides which of the two kinds of drag follows.
    const bool isOnObject = PickOneObjS(mDB, click, picked);
    Begin(click);
    if (isOnObject ? DragFrom(picked) : StrikerLine::ToolDraw(click))
        mBefore.KeepNewOne();
    return !mWorking;
}

/// Drags from an object, which stays selected whatever the stroke adds. With Shift, the object only counts if
/// it is clicked.
bool FingerStroke::DragFrom(const TGObjectSpec& picked)
{
    // Stays empty if the object can't be selected or is on a locked layer. The drag from it still
    // works, but the object itself isn't selected.
    const CaughtObjects clicked =
        SelectableObjects(&*picked) && !LockedLayerOf(*picked) ? CaughtObjects{picked} : CaughtObjects();
    mUnselected = mHow == SelectBy::replacing;
    if (mUnselected)
        SelectCaught(mDB, clicked, mHow);
    double releaseTime = mPressTime;
    // Steps at least once, so that even a very short press has an end point before it is judged
    // below.
    do
        Step();
    while (mLoop.MouseDown(releaseTime));
    if (mLoop.Escaped())
        return false;
    // A stroke must be both long enough in time and no click by its movement; a slow press in one
    // place isn't one.
    const bool isStroke = !QuickClick(mPressTime, releaseTime) && !IsClick();
    // Toggling waits until the release, because only then is it clear that this was a click and
    // not the start of a stroke.
    if (!isStroke && mHow == SelectBy::toggling)
        SelectCaught(mDB, clicked, mHow);
    // A click is finished at this point, so mWorking becomes false without LineAction being
    // called.
    mWorking = isStroke && !LineAction();
    return !mWorking;
}

bool FingerStroke::LineAction()
{
    // Alt is read at the end of the stroke. The fence gets the start as its click and the end as
    // its first corner, so it continues the same line.
    if (mHow == SelectBy::replacing && OptionKeyIsDown())
        return FingerFence(mDB, mEnd).ToolDraw(mStart);
    // With mUnselected set, replacing would drop the object on which the drag began.
    SelectCaught(mDB, Crossed(), mUnselected ? SelectBy::adding : mHow);
    return true;
}

void FingerStroke::GetOurMousePt()
{
    mLoop.NewTGMouseS(mShift, mEnd);
    // The Shift that started a toggling stroke is ignored until it has been released once. Held
    // from the press, it gives mShift false; after a release, pressing it again gives true. Other
    // strokes respect it at once.
    mShiftIsMeant = mShiftIsMeant || !mShift || mHow != SelectBy::toggling;
    mShift = mShift && mShiftIsMeant;
    if (mHow == SelectBy::replacing)
        HandleUnSelect(mDB, mStart, mEnd, mPressTime, mUnselected);
}

bool DoFingerTool(TGPtr<TGDB> db, TGPoint)
{
    const TGPoint click = db->UnsnappedPt();
    switch (GetModKeys()) {
    case kNoModKeys:
    case kCommandOnly:
        return FingerStroke(db, SelectBy::replacing).ToolDraw(click);
    case kShiftOnly:
        return FingerStroke(db, SelectBy::toggling).ToolDraw(click);
    case kOptionOnly:
        return FingerFence(db).ToolDraw(click);
    default:
        // Other combinations of keys do nothing and report that nothing was done.
        return false;
    }
}

const ProceduralTool kFingerTool({
    .id = fwFingerToolID,
    .name = "Finger",
    .tip = "Drag across the objects to select, starting on an object or beside it; Shift adds or removes "
           "objects. Release with Alt held to continue the line from click to click.",
    .row = ToolRow::selection,
    .place = 4,
    .image = ":/TessagramPro/Tools/Finger.svg",
    .type = TGToolType::worksOnSelection,
    .properties = kToolKeepsShiftClicks,
    .press = DoFingerTool,
    .cursor = [] { SetSelectingCursor(Fernworks::smear()); },
    .keepsDoubleClicks = true,
    .help =
        {.purpose = "Selects the objects that you drag across.",
         .steps = {"Press on an object or beside it, and drag across all objects to select."},
         .keys =
             {"Press with Shift held to add or remove objects.",
              "Release with Alt held to continue the line from click to click. Click without Alt to finish.",
              "Press with Alt held to draw the line from click to click, and finish with a double click."}},
});

} // namespace
