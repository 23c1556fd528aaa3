#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Operations/ToolPoints.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/OutlineTool.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Nodes/ComplexPoly.h"
#include "TessagramPro/Tools/Nodes/LinkedPaths.h"
#include "TessagramPro/Tools/Nodes/PolygonConversions.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <QScopedValueRollback>

namespace {

/// The first side gives the direction; all others run along it or square to it. Each click fixes a corner,
/// which lies where the side meets the way to the pointer.
class SquarePolyDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;
    bool KeepFinishedWork() override;
    /// Undo and Redo go from corner to corner.
    Answer validateUserInterfaceItem(qint64 command) override;
    void performCommand(qint64 command) override;

private:
    bool DrawFirstSide(TGPoint click);
    Typing StepFirstSide();
    /// False when Return ended the polygon; then the way to the pointer is no part of it.
    bool TrackCorners();
    Typing StepCorner();
    void ShowCorners();
    bool CanClose() const { return mAlongFirst && mCorners.size() > 2; }
    void FindCorner();
    /// Unless it lies on the one before.
    void AddCorner(const TGPoint& corner);
    /// At least the first side.
    void PlaceSoFar();
    void Place(bool closed);
    void Show(std::vector<TGPoint> points);

    TGPoint mStart;
    TGPoint mEnd; ///< of the first side
    double mAngle = 0;
    std::vector<TGPoint> mCorners;
    std::vector<TGPoint> mTakenBack; ///< the last one first to come again
    bool mAlongFirst = true;         ///< the side that is being drawn
    TGPoint mCorner;                 ///< its end
    TGPoint mPointer;
    bool mIsOnStart = false;
};

bool SquarePolyDraw::ToolDraw(TGPoint click)
{
    if (!DrawFirstSide(click))
        return false;
    mCorners = {mStart};
    mAngle = GetAngle(mStart, mEnd);
    mPointer = mEnd;
    AddSnapPoint(mDB, mStart);
    const bool endsAtPointer = TrackCorners();
    DeleteSnapPoint(mDB);
    if (mLoop.Escaped())
        return !mWorking;
    if (!endsAtPointer) {
        PlaceSoFar();
        return !mWorking;
    }
    AddCorner(mCorner);
    AddCorner(mPointer);
    if (mCorners.size() > 1)
        Place(mIsOnStart);
    return !mWorking;
}

bool SquarePolyDraw::KeepFinishedWork()
{
    if (mWorking && mDB && !mCorners.empty())
        PlaceSoFar();
    return !mWorking;
}

TGCommandTarget::Answer SquarePolyDraw::validateUserInterfaceItem(qint64 command)
{
    if (command != cmdUndo && command != cmdRedo)
        return Answer::notMine;
    const bool hasCorner = command == cmdUndo ? mCorners.size() != 1 : !mTakenBack.empty();
    return hasCorner ? Answer::enabled : Answer::disabled;
}

void SquarePolyDraw::performCommand(qint64 command)
{
    if (mCorners.empty()) // the first side is being drawn
        return mLoop.HandleCharPress(kEscapeCharacter);
    auto &from = command == cmdUndo ? mCorners : mTakenBack, &to = command == cmdUndo ? mTakenBack : mCorners;
    to.push_back(from.back());
    from.pop_back();
    mAlongFirst = !mAlongFirst;
    FindCorner();
    ShowCorners();
}

bool SquarePolyDraw::DrawFirstSide(TGPoint click)
{
    bool unused;
    SetUpTool(mDB, click, mStart, mEnd, unused);
    const Ending ending = TrackTwoPhases(click, mStart, mEnd, [this](Phase) { return StepFirstSide(); });
    return IsMeant(ending, mStart, mEnd);
}

SquarePolyDraw::Typing SquarePolyDraw::StepFirstSide()
{
    mLoop.Scroll();
    Show({mStart, mEnd});
    ShowLocationPt(mDB, mEnd);
    bool shift;
    mLoop.NewTGMouseS(shift, mEnd);
    if (shift && !mLoop.Escaped())
        mDB->Restrict(mStart, mEnd);
    return Typing::none;
}

bool SquarePolyDraw::TrackCorners()
{
    for (;; mAlongFirst = !mAlongFirst) {
        FindCorner();
        if (TrackNextPoint([this] { return StepCorner(); }) != Ending::pointed)
            return false;
        if (SimilarOnScreen(mDB, mPointer, mCorner) || SimilarOnScreen(mDB, mCorner, mCorners.back()) ||
            mIsOnStart)
            return true;
        mCorners.push_back(mCorner);
        mTakenBack.clear();
    }
}

SquarePolyDraw::Typing SquarePolyDraw::StepCorner()
{
    mLoop.Scroll();
    ShowCorners();
    ShowLocationPt(mDB, mCorner);
    const QScopedValueRollback firstCorner(gEndOfPath, CanClose() ? std::optional(mStart) : std::nullopt);
    mLoop.NewTGMouse(mPointer);
    if (!mLoop.Escaped())
        FindCorner();
    return Typing::none;
}

void SquarePolyDraw::ShowCorners()
{
    std::vector<TGPoint> points = mCorners;
    points.insert(points.end(), {mCorner, mPointer});
    Show(points);
}

void SquarePolyDraw::FindCorner()
{
    const bool isOnStart = CanClose() && SimilarOnScreen(mDB, mPointer, mStart);
    if (isOnStart)
        mPointer = mStart;
    if (isOnStart && !mIsOnStart)
        PlayClosePolySnd();
    mIsOnStart = isOnStart;
    GetPerpendPt(mPointer, mCorners.back(), mAngle + (mAlongFirst ? 0 : 90), mCorner);
}

void SquarePolyDraw::Show(std::vector<TGPoint> points)
{
    Platform::SetCursor(Fernworks::smallPlusCsr());
    TGObject shown = NewToolObject(TGObjectType::poly);
    shown.SetPolygonRef(TGPolygonRef(points));
    DrawObj(mDB, mBuffer, shown, kStrokeFrameDraw);
}

void SquarePolyDraw::AddCorner(const TGPoint& corner)
{
    if (!SimilarOnScreen(mDB, corner, mCorners.back()))
        mCorners.push_back(corner);
}

void SquarePolyDraw::PlaceSoFar()
{
    if (mCorners.size() == 1)
        mCorners.push_back(mEnd);
    Place(false);
}

void SquarePolyDraw::Place(bool closed)
{
    if (closed)
        mCorners.back() = mStart;
    TGObject polygon = NewToolObject(TGObjectType::poly);
    polygon.SetPolygonRef(TGPolygonRef(mCorners));
    polygon.SetClosed(closed);
    mWorking = !PlaceDrawnObject(mDB, mCorners.size() == 2 ? ShortPolyToLine(polygon) : polygon, false);
}

bool DrawSquarePolygon(TGPtr<TGDB> db, TGPoint click)
{
    return SquarePolyDraw(db).ToolDraw(click);
}

bool EditCorners(TGPtr<TGDB> db, TGPoint click, const TGObjectSpec& object)
{
    return ComplexPoly(db).ReshapeObj(click, object);
}

constexpr OutlineTool kSquarePolygon{DrawSquarePolygon, CanPolyEdit, EditCorners, OfBase<ConvertedToPoly>};

const ProceduralTool kSquarePolygonTool({
    .id = fwSquarePolygonToolID,
    .name = "Square Polygon",
    .tip = "Click [one end of the first side], [the other end], then [each corner, at a right angle; the "
           "first one closes the polygon, a double click ends it]. Alt-click edits corners.",
    .row = ToolRow::polygons,
    .place = 4,
    .icon = DrawSquarePolygonIcon,
    .properties = kToolDrawsAreas | kToolKeepsShiftClicks,
    .capabilities = kControlsOfAShape,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return kSquarePolygon.Press(db, click); },
    .style = &gNormalLineToolNum,
    .givesStyleBack = true,
    .hover = [](TGPtr<TGDB> db, bool active) { kSquarePolygon.Hover(db, active); },
    .cursor = OutlineTool::SetCursor,
    .help = {.purpose = "Draws an outline with right angles, at any turn, such as that of a floor.",
             .steps = {"Drag the first side, or click both its ends. It gives the direction.",
                       "Click the corners one after the other, each where the outline is to go next.",
                       "Click the first corner to close the outline, or double-click to end it."},
             .keys = {"Shift holds the angle of the first side.",
                      "Ctrl+Z takes back one corner after the other.",
                      "Alt-click a polygon, a line or a rectangle to edit its corners; Alt+Shift-click turns "
                      "a shape or "
                      "a curve into a polygon."}},
});

} // namespace
