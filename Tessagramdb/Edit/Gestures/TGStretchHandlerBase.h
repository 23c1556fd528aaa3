#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <memory>

class DraggedSelection;
class TGDB;
class TGObject;
class TGStrokeworks;

/// Follows one gesture of the mouse: a drag, a stretch, a marquee. It shows feedback while the gesture lasts
/// and changes the drawing only at the commit, in one undo step; a gesture that changes nothing makes none.
///
/// The kinds of objects name their handlers (TGObject::DragHandler, StretchHandler), and each handler exists
/// once, so every gesture supplies all of its inputs:
///
///     at the press    _SetDB, _SetTargetObject, _SetSelectedHandle, _SetDataPoints, _SetModifiers,
///                     _BeginSession, _Tracking
///     at each move    _SetDataPoints, _SetModifiers, _Tracking, _CalcInvalidRect
///     at each redraw  _Draw
///     at the end      _Commit unless it was cancelled, _EndSession
class TGStretchHandlerBase
{
public:
    TGStretchHandlerBase();
    virtual ~TGStretchHandlerBase();
    TGStretchHandlerBase(const TGStretchHandlerBase&) = delete;
    TGStretchHandlerBase& operator=(const TGStretchHandlerBase&) = delete;

    void _SetDB(TGPtr<TGDB> db) { mDB = db; }
    /// The object that was pressed on.
    void _SetTargetObject(TGObjectSpec target) { mTarget = std::move(target); }
    /// A TGHandle.
    void _SetSelectedHandle(long long handle) { mHandle = handle; }
    /// The raw points are the pointer's own; the others are snapped, constrained and bound to typed values.
    void _SetDataPoints(TGPoint rawStart, TGPoint start, TGPoint rawCurrent, TGPoint current);
    /// The bits of Platform::Event::Modifiers.
    void _SetModifiers(unsigned long long modifiers) { mModifiers = modifiers; }

    void _BeginSession();
    void _Tracking() { Tracking(); }
    /// What the feedback covers now.
    TGRect _CalcInvalidRect() { return CalcInvalidRect(); }
    void _Draw(TGStrokeworks* env, TGRect dirty) { Draw(env, dirty); }
    void _Commit() { Commit(); }
    /// What the commit would make of the target, for the handler of a kind whose part the target is.
    TGObject _ModifiedObject() const;
    void _EndSession();

    /// Alt is held.
    bool Duplicating() const;
    /// Shift is held.
    bool Constraining() const;

protected:
    virtual void BeginSession() {}
    virtual void EndSession() {}
    virtual void Tracking() {}
    virtual void Commit() {}
    /// A copy of the target.
    virtual TGObject CreateModifiedObject() const;
    virtual TGRect CalcInvalidRect() { return {}; }
    virtual void Draw(TGStrokeworks* /*env*/, TGRect /*dirty*/) {}

    TGPoint Offset() const { return mCurrent - mStart; }
    TGPoint RawOffset() const { return mRawCurrent - mRawStart; }
    /// False for a mere click. Handles are hit from a little way off, and a click must not pull them there.
    bool Moved() const { return !Offset().Null() || !RawOffset().Null(); }

    /// The feedback of a gesture that takes the whole selection along.
    DraggedSelection& Selection();
    /// What has to be drawn again where the object was shown as feedback.
    TGRect FeedbackBounds(const TGObject& object) const;
    /// One undo step, in which the target becomes this object.
    void ReplaceTarget(const TGObject& object);

    TGPtr<TGDB> mDB;
    TGObjectSpec mTarget;
    long long mHandle = -1;
    TGPoint mRawStart;
    TGPoint mStart;
    TGPoint mRawCurrent;
    TGPoint mCurrent;

private:
    unsigned long long mModifiers = 0;
    std::unique_ptr<DraggedSelection> mSelection; ///< from the first move on
};
