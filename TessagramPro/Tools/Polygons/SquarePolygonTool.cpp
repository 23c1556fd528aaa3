#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Operations/ToolPoints.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/OutlineTool.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Nodes/ComplexPoly.h"
#include "TessagramPro/Tools/Nodes/LinkedPaths.h"
#include "TessagramPro/Tools/Nodes/PolygonConversions.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <QScopedValueRollback>

namespace {

/// Draws a polygon with right angles. The first side sets the direction, all others are parallel or
/// perpendicular to it. Each click sets a corner: the point on the current side from which the next side
/// leads to the pointer. A typed length sets a corner, too.
class SquarePolyDraw : public BaseTool
{
public:
    explicit SquarePolyDraw(TGPtr<TGDB> db) : BaseTool(db), mEdit(db) {}

    bool ToolDraw(TGPoint click) override;
    bool KeepFinishedWork() override;
    /// Undo and Redo remove and restore single corners.
    Answer validateUserInterfaceItem(qint64 command) override;
    void performCommand(qint64 command) override;

private:
    bool DrawFirstSide(TGPoint click);
    Typing StepFirstSide();
    void KeepFirstSide();
    /// Returns false if Return ended the polygon. The lines to the pointer are then not part of it.
    bool TrackCorners();
    Typing StepCorner();
    bool TypeSide();
    void ShowCorners();
    TGPoint Direction() const;
    bool CanClose() const;
    void FindCorner();
    /// Adds a corner, unless it is in the same place as the previous one.
    void AddCorner(const TGPoint& corner);
    /// Places the corners so far, but at least the first side.
    void PlaceSoFar();
    void Place(bool closed);
    void Show(std::vector<TGPoint> points);

    FernTwoPtEdit mEdit;
    TGPoint mStart;
    TGPoint mEnd; ///< the end of the first side
    double mAngle = 0;
    std::vector<TGPoint> mCorners;
    std::vector<TGPoint> mTakenBack; ///< removed corners; Redo restores the last one first
    bool mAlongFirst = true;         ///< whether the current side is parallel to the first
    TGPoint mCorner;                 ///< the end of the current side
    TGPoint mPointer;
    bool mIsOnStart = false;
};

bool SquarePolyDraw::ToolDraw(TGPoint click)
{
    if (!DrawFirstSide(click))
        return false;
    AddSnapPoint(mDB, mStart);
    const bool endsAtPointer = TrackCorners();
    DeleteSnapPoint(mDB);
    if (mLoop.Escaped())
        return !mWorking;
    if (!endsAtPointer) {
        PlaceSoFar();
        return !mWorking;
    }
    if (mIsOnStart) {
        // A polygon that looks like a thin strip still has all its corners.
        if (!SamePoint(mCorner, mCorners.back()) && !SamePoint(mCorner, mStart))
            mCorners.push_back(mCorner);
        mCorners.push_back(mStart);
    } else {
        AddCorner(mCorner);
        AddCorner(mPointer);
    }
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
    mEdit.SetUpTwoPtsDXDY(GetTessagramProLocalizedCStr255(u"Edit - Line"_qs));
    const Ending ending = TrackTwoPhases(click, mStart, mEnd, [this](Phase) { return StepFirstSide(); });
    if (!IsMeant(ending, mStart, mEnd) || mStart == mEnd)
        return false;
    mCorners = {mStart};
    mAngle = GetAngle(mStart, mEnd);
    mPointer = mEnd;
    if (ending == Ending::typed)
        KeepFirstSide();
    return true;
}

/// Keeps the clicked length of the first side. Without this, the first click only sets its direction, and the
/// next one its length.
void SquarePolyDraw::KeepFirstSide()
{
    mCorners.push_back(mEnd);
    mAlongFirst = false;
}

SquarePolyDraw::Typing SquarePolyDraw::StepFirstSide()
{
    mLoop.Scroll();
    Show({mStart, mEnd});
    ShowTwoPtsDXDY(mPressTime, mEdit, mStart, mEnd);
    bool shift;
    mLoop.NewTGMouseS(shift, mEnd);
    if (mLoop.Escaped())
        return Typing::none;
    if (shift)
        mDB->Restrict(mStart, mEnd);
    return TypeOnTab([this] { return EditTwoLinePoints(mEdit, mStart, mEnd, false, mEnd); });
}

bool SquarePolyDraw::TrackCorners()
{
    mEdit.SetUpLength(GetTessagramProLocalizedCStr255(u"Edit - Line"_qs), u"Length:"_qs);
    for (;;) {
        FindCorner();
        Typing typing = Typing::none;
        const Ending ending = TrackNextPoint([&] { return typing = StepCorner(); });
        if (typing == Typing::cancelled && !mLoop.Escaped())
            continue; // canceling the typing of one side doesn't discard the others
        if (ending == Ending::cancelled)
            return false;
        const bool isLast = ending == Ending::pointed && (SimilarOnScreen(mDB, mPointer, mCorner) ||
                                                          SimilarOnScreen(mDB, mCorner, mCorners.back()));
        if (isLast || mIsOnStart)
            return true;
        mCorners.push_back(mCorner);
        mTakenBack.clear();
        mAlongFirst = !mAlongFirst;
    }
}

SquarePolyDraw::Typing SquarePolyDraw::StepCorner()
{
    mLoop.Scroll();
    ShowCorners();
    mEdit.ShowLength(LineLength(mCorners.back(), mCorner));
    ShowLocationPt(mDB, mCorner);
    const QScopedValueRollback firstCorner(gEndOfPath, CanClose() ? std::optional(mStart) : std::nullopt);
    mLoop.NewTGMouse(mPointer);
    if (mLoop.Escaped())
        return Typing::none;
    FindCorner();
    return TypeOnTab([this] { return TypeSide(); });
}

/// After clicking both ends of the first side, the user types the length of the next one.
bool SquarePolyDraw::TypeSide()
{
    const bool isSecond = mCorners.size() == 1;
    if (isSecond) {
        KeepFirstSide();
        FindCorner();
    }
    TGPoint end = mCorner;
    const bool accepted = EditWay(mEdit, mCorners.back(), Direction(), end) && end != mCorners.back();
    if (accepted) {
        mCorner = mPointer = end;
        mIsOnStart = mCorners.size() > 2 && SamePoint(end, mStart);
    } else if (isSecond) {
        mCorners = {mStart}; // whatever Undo and Redo have done meanwhile
        mAlongFirst = true;
    }
    return accepted;
}

void SquarePolyDraw::ShowCorners()
{
    std::vector<TGPoint> points = mCorners;
    points.insert(points.end(), {mCorner, mPointer});
    Show(points);
}

/// The direction of the current side. Typed lengths are measured in this direction.
TGPoint SquarePolyDraw::Direction() const
{
    const TGPoint along = (mEnd - mStart).Normalized();
    return mAlongFirst ? along : TGPoint(-along.v, along.h);
}

/// Whether this side, alone or with the next one, can close the polygon.
bool SquarePolyDraw::CanClose() const
{
    constexpr double kOnSide = 1e-6;
    const bool isOnSide = std::abs(Direction().Cross(mStart - mCorners.back())) < kOnSide;
    return mCorners.size() > 2 && (mAlongFirst || isOnSide);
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

constexpr OutlineTool kSquarePolygon{DrawSquarePolygon, CanPolyEdit, EditCorners, OfBase<ConvertedToPoly>,
                                     kPolyEditTakes};

const ProceduralTool kSquarePolygonTool({
    .id = fwSquarePolygonToolID,
    .name = "Square Polygon",
    .tip = "Click [one end of the first side], [the other end], then [each corner, at a right angle, and "
           "finish on the first corner or with a double click]. Alt-click edits the corners of an object.",
    .row = ToolRow::polygons,
    .place = 4,
    .icon = DrawSquarePolygonIcon,
    .properties = kToolDrawsAreas | kToolKeepsShiftClicks,
    .capabilities = TGPickboardItem::kAllCapabilities,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return kSquarePolygon.Press(db, click); },
    .style = &gNormalLineToolNum,
    .givesStyleBack = true,
    .hover = [](TGPtr<TGDB> db, bool active) { kSquarePolygon.Hover(db, active); },
    .cursor = OutlineTool::SetCursor,
    .help = {.purpose =
                 "Draws an outline with right angles, in any direction, such as the outline of a floor.",
             .steps = {"Drag the first side, or click both its ends. It sets the direction of the outline.",
                       "Click each further corner.",
                       "Click the first corner to close the outline, or double-click to finish."},
             .keys = {"Shift constrains the angle of the first side.",
                      "Press Tab to type the length and the angle of the first side, and the lengths of the "
                      "other sides.",
                      "Ctrl+Z undoes one corner at a time.",
                      "Alt-click a polygon, a line or a rectangle to edit its corners. Alt+Shift-click a "
                      "shape or a curve to convert it to a polygon."}},
});

} // namespace
