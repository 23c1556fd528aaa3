/*
 * Turns a pointer drag into feedback while it lasts and into one change when it ends. A session
 * sets the current points to the start, tracking sets the cursor, drawing shows the result at the
 * present offset, and Commit writes it. The plain handler works on the whole selection, while the
 * text and guide line handlers build a modified copy of the target, which serves both as the
 * feedback and as the replacement. Handlers are reused between drags, so a session must reset what
 * the previous one left behind.
 */
#include "Tessagramdb/Edit/Gestures/DragHandlers.h"

#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/DuplicateOffsets.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGRedraw.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Edit/Gestures/DraggedSelection.h"
#include "Tessagramdb/Geometry/HitTests.h"
#include "Tessagramdb/Object/DimensionAngles.h"

using T = TGObjectType;

// The selection

void TGDragHandler::BeginSession()
{
    // Without this reset, the points would still hold the end of the previous drag.
    mRawCurrent = mRawStart;
    mCurrent = mStart;
}

void TGDragHandler::Tracking()
{
    mDB->SetIDCursor(Duplicating() ? kCopyDragCursor : kDragCursor);
}

void TGDragHandler::Commit()
{
    // A click without movement ends here, so it makes no copy and leaves both remembered offsets
    // as they were.
    if (Offset().Null())
        return;
    if (Duplicating()) {
        // Restarts the sum before the copy is made. A copy drag by (10, 0) followed by a move of
        // (5, 0) leaves autoOffset at (15, 0) and manOffset at (5, 0).
        autoOffset = {};
        mDB->InvalSelection();
        mDB->DuplicateSelection(); // opens the step
        mDB->OffsetSelection(Offset());
        mDB->InvalSelection();
    } else {
        MoveSelection(mDB, Offset());
    }
    manOffset = Offset();
    autoOffset += manOffset;
}

TGRect TGDragHandler::CalcInvalidRect()
{
    return Offset().Null() ? TGRect() : Selection().Bounds(Offset());
}

void TGDragHandler::Draw(TGStrokeworks* env, TGRect dirty)
{
    if (!Offset().Null())
        Selection().Draw(env, dirty, Offset());
}

// Texts that can be moved separately

void TGDragTextHandler::BeginSession()
{
    TGDragHandler::BeginSession();
    // Decided once from the start point, so the drag keeps its meaning when the pointer later
    // leaves the text.
    mDragsText = BeginsOnText();
}

void TGDragTextHandler::Tracking()
{
    if (!mDragsText)
        TGDragHandler::Tracking();
}

void TGDragTextHandler::Commit()
{
    // A text drag with no offset leaves the target alone; replacing it would mark a dimension text
    // as placed by the user although it had not moved.
    if (!mDragsText)
        TGDragHandler::Commit();
    else if (!TextOffset().Null())
        ReplaceTarget(CreateModifiedObject());
}

TGRect TGDragTextHandler::CalcInvalidRect()
{
    return mDragsText ? FeedbackBounds(CreateModifiedObject()) : TGDragHandler::CalcInvalidRect();
}

void TGDragTextHandler::Draw(TGStrokeworks* env, TGRect dirty)
{
    if (!mDragsText)
        TGDragHandler::Draw(env, dirty);
    else if (!TextOffset().Null())
        CreateModifiedObject().Draw(env);
}

// Dimensions

namespace {

template <typename Object>
Object& DimensionOf(Object& object)
{
    // The check for an empty list must come before the indexing. Being a template, this gives a
    // const or a modifiable reference, as the caller needs.
    const bool isGroup = object.ObjectType() == T::grp && !object.GroupList().empty();
    return isGroup ? object.GroupList()[kMeasuringPart] : object;
}

double TextAngle(const TGObject& dimension)
{
    // Text without this flag is upright whatever the direction of its dimension, so its rectangle
    // is tested at angle 0.
    if (!dimension.DimFlag(TGDimensionDataRef::rotatedText))
        return 0;
    return dimension.ObjectType() == T::dimArc ? FindDATextAngle(dimension) : dimension.Line().Angle();
}

} // namespace

bool InDimensionText(const TGObject& object, const TGPoint& point)
{
    // The type is tested first, so a group that starts with something else is rejected before its
    // text is examined.
    const TGObject& dimension = DimensionOf(object);
    return dimension.WhatObjInSet(T::dimLine, T::dimArc) &&
           PtInRtRect(point, dimension.TextRect(), TextAngle(dimension));
}

bool TGDragDimLineHandler::BeginsOnText() const
{
    return InDimensionText(mTarget, mRawStart); // the snapped point may be outside the text
}

TGPoint TGDragDimLineHandler::TextOffset() const
{
    // The template argument is explicit because mTarget is a handle: deduction would take the type
    // of the handle instead of the object.
    const TGObject& dimension = DimensionOf<TGObject>(mTarget);
    if (!Constraining() || dimension.ObjectType() != T::dimLine)
        return RawOffset();
    // Projects both pointer positions onto the line and takes the difference. On a horizontal
    // line, a drag by 20 across and 7 down moves the text 20 across and 0 down. Arcs returned
    // above, so Shift does not constrain them.
    const TGLine line = dimension.Line();
    return line.PerpendicularPt(mRawCurrent) - line.PerpendicularPt(mRawStart);
}

TGObject TGDragDimLineHandler::CreateModifiedObject() const
{
    TGObject copy = mTarget->Copy();
    // Refers into the copy, so the target stays as it is until Commit. For a group this is a
    // member, but the change is marked on the whole copy.
    TGObject& dimension = DimensionOf(copy);
    dimension.SetTextJustification(kTextByUser);
    dimension.SetTextRect(dimension.TextRect() + TextOffset());
    copy.SetChanged();
    return copy;
}

// Leaders

bool TGDragGroupHandler::BeginsOnText() const
{
    if (!IsWholeDimension(mTarget, TGGroupType::leaderDim))
        return false;
    const TGObject& text = mTarget->GroupList()[kLeaderTextPart];
    return PtInRtRect(mRawStart, text.TextRect(), text.RotationAngle());
}

TGPoint TGDragGroupHandler::TextOffset() const
{
    TGPoint offset = Offset();
    // The value is a distance, not a place, so the anchor is the origin. An offset such as (5,
    // -5), equal on both axes, favours neither and is kept.
    if (Constraining() && std::abs(offset.h) != std::abs(offset.v))
        offset.ConstrainToAxis({});
    return offset;
}

TGObject TGDragGroupHandler::CreateModifiedLeaderObject() const
{
    TGObject copy = mTarget->Copy();
    copy.GroupList()[kLeaderTextPart].Offset(mDB, TextOffset());
    copy.SetChanged();
    return copy;
}

// Guide lines

/// Whether the guide line stays. It is deleted only if the pointer is outside, too, since a typed number may
/// place it out of view.
bool TGDragGuidelineHandler::Valid() const
{
    const TGRect view = TGDBDelegate::Current()->DrawingRectForDB(mDB), sheet = mDB->DrawingRect();
    // One and the same point must lie in both rectangles; the snapped point in one and the raw
    // point in the other is not enough.
    return std::ranges::any_of(std::array{mCurrent, mRawCurrent}, [&](const TGPoint& place) {
        return view.Contains(place) && sheet.Contains(place);
    });
}

TGObject TGDragGuidelineHandler::CreateModifiedObject() const
{
    if (!Valid())
        return {};
    TGObject copy = mTarget->Copy();
    copy.Offset(mDB, Offset());
    return copy;
}

void TGDragGuidelineHandler::Tracking()
{
    if (Valid())
        mDB->SetIDCursor(kDragCursor);
}

void TGDragGuidelineHandler::Commit()
{
    // Comes before the test of validity, so a mere click never deletes a guide line, even one that
    // is out of view.
    if (Offset().Null())
        return;
    if (Valid())
        return ReplaceTarget(CreateModifiedObject());
    TGLog("Delete guideline");
    mDB->SetUndo();
    // The area is invalidated while the object is still there to supply it, and the undo step is
    // opened before either call.
    mDB->InvalObject(mTarget);
    mTarget->VirtualDelete(mDB);
}

TGRect TGDragGuidelineHandler::CalcInvalidRect()
{
    return Valid() ? FeedbackBounds(CreateModifiedObject()) : TGRect();
}

void TGDragGuidelineHandler::Draw(TGStrokeworks* env, TGRect)
{
    CreateModifiedObject().Draw(env);
}
