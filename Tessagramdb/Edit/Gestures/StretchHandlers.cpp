/*
 * Stretches a selection by mapping one rectangle to another. Stretch is calculated anew from the
 * pointer whenever it is needed, and feedback, invalid area and commit all follow from it, so a
 * subclass changes them together by overriding it. The selection count is read when the session
 * begins and decides whether the target is alone. Lines use the mapping too, but then set their
 * ends exactly.
 */
#include "Tessagramdb/Edit/Gestures/StretchHandlers.h"

#include "QuorCommon/TGMatrix3x3.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Edit/Gestures/DraggedSelection.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/TGHandles.h"
#include "Tessagramdb/Snap/PerpTanSnap.h"
#include "Tessagramdb/Snap/TGSnapState.h"

namespace {

/// The settings for stretching with a handle. Pens keep their width. Linked copies keep their distance,
/// unless the proportions are kept. A text that is stretched with its own handles wraps to its new width.
struct StHandleSwitches
{
    // Must exist as a local variable while objects are mapped, since the switches apply for its
    // lifetime.
    StHandleSwitches(const TGObject& target, TGProportions proportions)
        : scale(false, ScaleText(), target.ObjectType() == TGObjectType::kAdvText),
          distances(proportions == TGProportions::free)
    {
    }

    const StScaleSwitches scale;
    const StKeptCopyDistances distances;
};

} // namespace

void TGStretchHandler::BeginSession()
{
    mSelectionCount = mDB->CalcSelectNum();
}

TGStretch TGStretchHandler::Stretch() const
{
    return StretchOfObject(mTarget, mHandle, Offset(), Proportions());
}

void TGStretchHandler::Tracking()
{
    const StHandleSwitches switches(mTarget, Proportions());
    if (const TGStretch stretch = Stretch(); !stretch.ChangesNothing())
        ShowStretchInfo(mDB, mTarget, stretch.from, stretch.to);
}

void TGStretchHandler::Commit()
{
    const TGStretch stretch = Stretch();
    if (stretch.ChangesNothing())
        return;
    const StHandleSwitches switches(mTarget, Proportions());
    // The undo state must be set before the selection changes.
    mDB->SetSelectUndo();
    mDB->MapSelection(stretch.from, stretch.to);
}

TGRect TGStretchHandler::CalcInvalidRect()
{
    const TGStretch stretch = Stretch();
    const StHandleSwitches switches(mTarget, Proportions());
    return stretch.ChangesNothing() ? TGRect() : Selection().StretchedBounds(stretch.from, stretch.to);
}

void TGStretchHandler::Draw(TGStrokeworks* env, TGRect)
{
    const TGStretch stretch = Stretch();
    const StHandleSwitches switches(mTarget, Proportions());
    if (!stretch.ChangesNothing())
        Selection().DrawStretched(env, stretch.from, stretch.to);
}

TGObject TGStretchHandler::CreateModifiedObject() const
{
    const TGStretch stretch = Stretch();
    const StHandleSwitches switches(mTarget, Proportions());
    TGObject copy = mTarget->Copy();
    if (!stretch.ChangesNothing())
        copy.Map(mDB, stretch.from, stretch.to);
    return copy;
}

TGStretch TGStretchTextHandler::Stretch() const
{
    // An empty stretch has two equal rectangles, so the inherited feedback and commit do nothing.
    return TargetIsAlone() ? TGStretchHandler::Stretch() : TGStretch();
}

void TGStretchTextHandler::Commit()
{
    TGStretchHandler::Commit();
    if (!TargetIsAlone())
        SayUntilNextPress(u"To stretch a text object, select only that object"_qs);
}

// Lines

namespace {

/// Whether a mapping finds no size to scale in this direction.
bool IsFlat(double size)
{
    return std::abs(size) < 0x1p-23;
}

// The corners are not sorted: the top left one stays the moving end, wherever it lies.
TGRect WithCorners(const TGPoint& topLeft, const TGPoint& bottomRight)
{
    return {topLeft.h, topLeft.v, bottomRight.h, bottomRight.v};
}

} // namespace

void TGStretchLineHandler::BeginSession()
{
    TGStretchHandler::BeginSession();
    SetOKtoSnapTan(true);
    SetOKtoSnapPer(true);
}

TGLine TGStretchLineHandler::Ends() const
{
    const TGLine line = mTarget->Line();
    return mHandle == kSecondEndHandle ? TGLine(line.p2, line.p1) : line;
}

bool TGStretchLineHandler::LeavesItsAxis() const
{
    const TGPoint size = Ends().Delta();
    return (IsFlat(size.h) || IsFlat(size.v)) && TargetIsAlone() && Constraining();
}

TGStretch TGStretchLineHandler::Stretch() const
{
    const auto [moving, fixed] = Ends();
    TGStretch stretch{WithCorners(moving, fixed), WithCorners(Moved() ? mCurrent : moving, fixed)};
    // Here Shift frees the line instead of restricting its direction, and the end follows the
    // pointer unchanged.
    if (LeavesItsAxis())
        return stretch;
    // The moving end is stored as the top left corner, hence that handle. With the fixed end at 0,
    // 0 and the moving end at 30, 40, a pointer at 60, 50 gives weighed changes of 900 and 400, so
    // the width decides and the end goes to 60, 80.
    if (mTarget->Reshaping())
        ConstrainProportional(kTopLeftHandle, stretch.from, stretch.to);
    else if (Constraining())
        stretch.to = WithCorners(mDB->RestrictedPt(moving, stretch.to.TopLeft()), fixed);
    // A size of zero cannot be scaled, so the end keeps this coordinate. This comes after the
    // constraints, which may have changed it.
    if (IsFlat(stretch.from.Width()))
        stretch.to.left = moving.h;
    if (IsFlat(stretch.from.Height()))
        stretch.to.top = moving.v;
    return stretch;
}

TGObject TGStretchLineHandler::CreateModifiedObject() const
{
    const TGStretch stretch = Stretch();
    TGObject line = mTarget->Copy();
    // Mapping cannot turn a flat line, so one that leaves its axis gets its new ends from SetLine
    // alone.
    if (!LeavesItsAxis()) {
        const StHandleSwitches switches(mTarget, Proportions());
        line.Map(mDB, stretch.from, stretch.to); // also moves the text of a dimension
    }
    // Mapping causes rounding errors, but the ends must be exactly where they were snapped to.
    const TGPoint moved = stretch.to.TopLeft(), fixed = stretch.to.BottomRight();
    line.SetLine(mHandle == kSecondEndHandle ? TGLine(fixed, moved) : TGLine(moved, fixed));
    // Comes after SetLine, so that the dimension is laid out from the final ends.
    if (line.ObjectType() == TGObjectType::dimLine)
        DimLine(mDB, mTarget.List(), line);
    return line;
}

void TGStretchLineHandler::Tracking()
{
    const auto [moving, fixed] = Ends();
    mDB->SetLastClick(moving);
    SetPerpTanAnchorPt(mDB, fixed);
}

void TGStretchLineHandler::Commit()
{
    if (Stretch().ChangesNothing())
        return;
    // Must be made before the selection is mapped, or the target would be stretched twice.
    const TGObject line = CreateModifiedObject();
    if (TargetIsAlone())
        return ReplaceTarget(line);
    TGStretchHandler::Commit();
    mTarget = line;
}

TGRect TGStretchLineHandler::CalcInvalidRect()
{
    return TargetIsAlone() ? FeedbackBounds(CreateModifiedObject()) : TGStretchHandler::CalcInvalidRect();
}

void TGStretchLineHandler::Draw(TGStrokeworks* env, TGRect dirty)
{
    if (!TargetIsAlone())
        TGStretchHandler::Draw(env, dirty);
    else if (!Stretch().ChangesNothing())
        CreateModifiedObject().Draw(env);
}
