/*
 * Carries the values of the record into an object by way of a trial copy. Edited applies the
 * record to a copy and returns nothing when the result is unusable; the object itself is assigned
 * only after that has succeeded, and ChangesTarget runs the same trial without keeping its result.
 * After a write, NoteWritten makes the record and mObjectValues equal again, so that later
 * comparisons start from the written state. The TGObjectSpec overload adds invalidation before and
 * after the write and lets FollowInPair react to the change.
 */
#include "BMUtilities/Alerts.h"
#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Edit/EditRecordsToObject.h"
#include "Tessagramdb/Edit/TGEditHandler.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Layers/StLayerOfList.h"

#include <QScopedValueRollback>

// Writes the record to the object.

using K = TGEditKind;

bool gEditing = false;

bool TGEditHandler::RecordToObject(TGObject& object) const
{
    switch (Record()) {
    case TGEditRecord::circle:
        return CircleEditRecToObj(mDB, mRecords.circle, object);
    case TGEditRecord::ellipse:
        return OvalEditRecToObj(mDB, mRecords.ellipse, object);
    case TGEditRecord::rect:
        // These kinds share the rect record but have converters of their own, so they must be
        // picked out before the general RectEditRecToObj below.
        if (IsOneOf(mEditKind, K::bitmap, K::placed))
            return ImageEditRecToObj(mDB, mRecords.rect, object);
        if (IsOneOf(mEditKind, K::polygon, K::smoothPolygon, K::bezier, K::hatch))
            return PolyEditRecToObj(mDB, mRecords.rect, object);
        if (!RectEditRecToObj(mRecords.rect, object))
            return false;
        if (mEditKind == K::rotatedText) // its center stays when its lines wrap
            object.SetTextCenterPt(MidPt(mRecords.rect.topLeft, mRecords.rect.bottomRight));
        return true;
    case TGEditRecord::line:
        // A line record of another kind leaves the object as it is and still counts as success.
        if (mEditKind == K::dimension)
            DimEditRecToObj(mDB, mRecords.line, ShownUnits(), object);
        else if (mEditKind == K::line)
            object.SetLinePts(mRecords.line.first, mRecords.line.second);
        return true;
    case TGEditRecord::point:
        object.SetDataPoint(mRecords.point);
        return true;
    case TGEditRecord::symbol:
        SymbolEditRecToObj(mRecords.symbol, object);
        return true;
    case TGEditRecord::group:
        if (mEditKind == K::reference)
            ReferenceEditRecToObj(mDB, mRecords.group, object);
        else
            GroupEditRecToObj(mDB, mRecords.group, mObjectValues.group, object);
        return true;
    default:
        return true;
    }
}

namespace {

bool HasNoSize(const TGPoint& size)
{
    return IsFlat(size.h) && IsFlat(size.v);
}

} // namespace

std::optional<TGObject> TGEditHandler::Edited(const TGObject& object) const
{
    TGObject edited = object.CopyPreservingIdentity();
    if (!RecordToObject(edited))
        return {};
    const TGRect bounds = edited.Bounds(mDB);
    // Only the loss of all size is refused. A horizontal line passes, since it is flat in one
    // direction only, and an object that had no size before may stay that way.
    if (HasNoSize(bounds.Size()) && !HasNoSize(object.Bounds(mDB).Size()))
        return {}; // it would be invisible
    // The negated comparison also refuses NaN, which a plain "greater than" would let through.
    for (const double side : {bounds.left, bounds.top, bounds.right, bounds.bottom})
        if (!(std::abs(side) <= kMaxCoordinate))
            return {};
    return edited;
}

bool TGEditHandler::ChangesTarget()
{
    return mRecords != mObjectValues && mTarget.Valid() && Edited(mTarget);
}

void TGEditHandler::DropUnusableValue(unsigned long field)
{
    // Counted from 0: fields 0 to 3 are the sides of a rectangle, 0 to 5 the two ends of a line
    // followed by ΔX and ΔY.
    constexpr unsigned long kSides = 4, kFieldsOfEnds = 6;
    const TGPoint size = mRecords.rect.bottomRight - mRecords.rect.topLeft;
    const bool awaitsOppositeSide = Record() == TGEditRecord::rect && !ShowsMiddle(mEditKind) &&
                                    field < kSides && (IsFlat(size.h) || IsFlat(size.v));
    // For a line from (0, 0) to (10, 0), a typed ΔX of 0 puts both ends on one point. Field 4 is
    // below 6, so the record is kept until ΔY is typed.
    const bool awaitsOtherAxis = mEditKind == K::line && field < kFieldsOfEnds &&
                                 HasNoSize(mRecords.line.second - mRecords.line.first);
    if (!awaitsOppositeSide && !awaitsOtherAxis)
        DropTypedValues();
}

namespace {

/// Tells the user if the members did not allow the typed size, or did not keep the other one.
void SayWhetherSizeFollowed(const GroupEditRec& asked, const GroupEditRec& got)
{
    // Typed group sizes keep their sign in the record, so -40 that came out as 40 counts as
    // followed.
    SayUntilNextPress(u"Rotated shapes and text do not fit exactly: check the new width and height"_qs,
                      !SamePoint({std::abs(asked.width), std::abs(asked.height)}, {got.width, got.height}));
}

} // namespace

/// The record keeps typed values: a left side beyond the right side is possible until the right side is
/// typed, too.
void TGEditHandler::NoteWritten(const TGObject& object)
{
    mObject = object;
    // Must be worked out before mObjectValues is overwritten below, because it compares the new
    // angle with the old one.
    const bool turns = IsOneOf(mEditKind, K::roundRectangle, K::rotatedRoundRectangle) &&
                       mRecords.rect.angle != mObjectValues.rect.angle;
    if (turns || IsOneOf(mEditKind, K::text, K::rotatedText, K::reference, K::dimension)) {
        // These values change with the object: lines of text wrap, the center of a mask moves when it is
        // rotated, and so do both ends of a dimension. Rotated objects show their center.
        mEditKind = ObjectToEditRec(object);
    } else if (Record() == TGEditRecord::group) {
        // Copied first, since reading the object back replaces the group record that holds the
        // typed size.
        const GroupEditRec asked = mRecords.group;
        mEditKind = ObjectToEditRec(object);
        SayWhetherSizeFollowed(asked, mRecords.group);
        for (const unsigned long field : {3, 4, 5, 6})
            ClearLock(field);
    }
    mObjectValues = mRecords;
    if (Record() == TGEditRecord::group)
        Flush();
}

void TGEditHandler::EditToObject(TGObject& object)
{
    const std::optional<TGObject> edited = Edited(object);
    if (!edited)
        return DropTypedValues();
    object = *edited;
    NoteWritten(object);
}

void TGEditHandler::EditToObject(TGObjectSpec object)
{
    if (!object.Valid())
        return BMU::TGSysBeep(1);
    const TGObject before = *object;
    // Invalidated here at its old place and again after the write at its new one, because the
    // object may have moved in between.
    mDB->InvalObject(object);
    {
        const StLayerOfList layer(mDB, object.List());
        // The cast selects the overload for a plain object. Without it this function would call
        // itself endlessly.
        EditToObject(static_cast<TGObject&>(object));
    }
    mDB->InvalObject(object);
    FollowInPair(mDB, object.List(), before, object);
}

// The command

bool TGEditHandler::CanEditExistingObject()
{
    constexpr int kAttemptsWithoutWords = 3;
    static int attempts = 0;

    const unsigned long selected = mDB->CalcSelectNum();
    // The count is shared by all handlers. Three failed attempts in a row only make a sound, the
    // fourth shows the message and starts the count again, as does a valid selection.
    if (selected != 1 && ++attempts <= kAttemptsWithoutWords) {
        BMU::SoundPlay(u"Pop"_qs);
        return false;
    }
    attempts = 0;
    if (selected != 1)
        Error(EditBarText(selected > 0 ? u"Only one object may be edited at a time."_qs
                                       : u"Please select an object before editing."_qs));
    return selected == 1;
}

void TGEditHandler::ExistingObjectEdit()
{
    TGObjectSpec selected;
    if (!mDB || !CanEditExistingObject() || !mDB->UnlockedOrModifyPermissionGranted() ||
        !mDB->FirstSelectedObj(selected))
        return;
    const bool hasValues = mEditKind != K::none;
    mDB->SetObjectUndo(selected);
    if (!hasValues)
        return;

    // Restores the former value on every way out, exceptions included.
    const QScopedValueRollback editing(gEditing, true);
    Reset(selected, nullptr);
    // Must come before Flush, because ShownUnits converts the shown values with this scale.
    SetScale(mDB->EffectiveScaleForList(selected.List()));
    Flush();
    EditToObject(selected);
    mDB->InvalSelection();
}
