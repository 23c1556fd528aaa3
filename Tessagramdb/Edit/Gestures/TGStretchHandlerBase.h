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

/// Handles one gesture of the mouse: a drag, a stretch or a marquee. It shows feedback during the gesture,
/// and changes the drawing only at the commit, in one undo step. A gesture that changes nothing makes no undo
/// step.
///
/// The kinds of objects determine their handlers (TGObject::DragHandler, StretchHandler). There is only one
/// instance of each handler, so every gesture must set all of its inputs:
///
///     at the press    _SetDB, _SetTargetObject, _SetSelectedHandle, _SetDataPoints, _SetModifiers,
///                     _BeginSession, _Tracking
///     at each move    _SetDataPoints, _SetModifiers, _Tracking, _CalcInvalidRect
///     at each redraw  _Draw
///     at the end      _Commit unless it was canceled, _EndSession
class TGStretchHandlerBase
{
public:
    TGStretchHandlerBase();
    virtual ~TGStretchHandlerBase();
    TGStretchHandlerBase(const TGStretchHandlerBase&) = delete;
    TGStretchHandlerBase& operator=(const TGStretchHandlerBase&) = delete;

    void _SetDB(TGPtr<TGDB> db) { mDB = db; }
    /// The object on which the mouse button was pressed.
    void _SetTargetObject(TGObjectSpec target) { mTarget = std::move(target); }
    /// A TGHandle.
    void _SetSelectedHandle(long long handle) { mHandle = handle; }
    /// The raw points are positions of the pointer. The others are snapped, constrained and adjusted to typed
    /// values.
    void _SetDataPoints(TGPoint rawStart, TGPoint start, TGPoint rawCurrent, TGPoint current);
    /// The bits of Platform::Event::Modifiers.
    void _SetModifiers(unsigned long long modifiers) { mModifiers = modifiers; }

    void _BeginSession();
    void _Tracking() { Tracking(); }
    /// Returns the current area of the feedback.
    TGRect _CalcInvalidRect() { return CalcInvalidRect(); }
    void _Draw(TGStrokeworks* env, TGRect dirty) { Draw(env, dirty); }
    void _Commit() { Commit(); }
    /// Returns the target as the commit would change it, for the handler of an object that contains the
    /// target as a part.
    TGObject _ModifiedObject() const;
    void _EndSession();

    /// Whether Alt is held.
    bool Duplicating() const;
    /// Whether Shift is held.
    bool Constraining() const;

protected:
    virtual void BeginSession() {}
    virtual void EndSession() {}
    virtual void Tracking() {}
    virtual void Commit() {}
    /// Returns a copy of the target with the changes of the gesture. That of the base class is unchanged.
    virtual TGObject CreateModifiedObject() const;
    virtual TGRect CalcInvalidRect() { return {}; }
    virtual void Draw(TGStrokeworks* /*env*/, TGRect /*dirty*/) {}

    TGPoint Offset() const { return mCurrent - mStart; }
    TGPoint RawOffset() const { return mRawCurrent - mRawStart; }
    /// False for a simple click. Handles are hit from a small distance, and a click must not move them.
    bool Moved() const { return !Offset().Null() || !RawOffset().Null(); }

    /// The feedback for a gesture that affects the whole selection.
    DraggedSelection& Selection();
    /// Returns the area to repaint where the object was shown as feedback.
    TGRect FeedbackBounds(const TGObject& object) const;
    /// Replaces the target by this object, in one undo step.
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
    std::unique_ptr<DraggedSelection> mSelection; ///< created when the pointer first moves
};
