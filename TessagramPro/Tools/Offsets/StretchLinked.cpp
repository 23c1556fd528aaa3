/*
 * Stretches a linked offset object by letting the handler of its base do the work. A session
 * copies the object and makes the copy's first member that handler's target. Pointer positions are
 * passed on to it, and CreateModifiedObject puts the changed base into a new copy and rebuilds the
 * offsets. For stretching as a whole, Stretch searches for the base size at which the offsets, at
 * unchanged distances, fill the wanted rectangle. StretchLinkedHandler returns one static object,
 * so EndSession clears what a session has set.
 */
#include "TessagramPro/Tools/Offsets/StretchLinked.h"

#include "Platform/Input/Event.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "Tessagramdb/Edit/Gestures/HandlersOfKinds.h"
#include "Tessagramdb/Edit/Gestures/StretchHandlers.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/ObjectMapping.h"

namespace {

/// Stretches the base with the handler for its kind.
class LinkedHandler : public TGStretchHandler
{
    void BeginSession() override
    {
        TGStretchHandler::BeginSession();
        const TGObject base = HandledPart(mTarget);
        const bool isTurnedArc = base.ObjectType() == TGObjectType::rtArc && base.Reshaping();
        mOfBase = isTurnedArc ? ReshapeArcHandler() : base.StretchHandler();
        if (!mOfBase)
            return;
        mOfBase->_SetDB(mDB);
        // The base handler works on this copy, which has to live until EndSession. The object in
        // the drawing stays as it is until Commit.
        mStretched = mTarget->Copy();
        mOfBase->_SetTargetObject(mStretched.GroupList().FirstObject());
        mOfBase->_SetSelectedHandle(mHandle);
        PassOnPointer();
        mOfBase->_BeginSession();
    }
    void EndSession() override
    {
        // The base handler ends its session before mStretched, which holds its target, is
        // replaced.
        if (mOfBase)
            mOfBase->_EndSession();
        mOfBase = nullptr;
        mStretched = TGObject();
    }
    void Tracking() override
    {
        if (!mOfBase)
            return TGStretchHandler::Tracking();
        PassOnPointer();
        mOfBase->_Tracking();
        // An end takes the shorter way to the pointer. Continuing from its last position allows the user to
        // drag it all the way around.
        if (mOfBase == ReshapeArcHandler())
            mStretched.GroupList()[0] = mOfBase->_ModifiedObject();
    }
    TGRect CalcInvalidRect() override
    {
        return mOfBase ? FeedbackBounds(CreateModifiedObject()) : TGStretchHandler::CalcInvalidRect();
    }
    void Draw(TGStrokeworks* env, TGRect dirty) override
    {
        if (mOfBase)
            CreateModifiedObject().Draw(env);
        else
            TGStretchHandler::Draw(env, dirty);
    }
    void Commit() override
    {
        if (!mOfBase)
            return TGStretchHandler::Commit();
        // The pointer may have moved since the last Tracking, so the base handler needs the final
        // position before the result is built.
        PassOnPointer();
        if (Moved())
            ReplaceTarget(CreateModifiedObject());
    }
    TGObject CreateModifiedObject() const override
    {
        TGObject linked = mTarget->Copy();
        linked.GroupList()[0] = mOfBase->_ModifiedObject();
        RebuildParaOffsetObj(linked);
        return linked;
    }

    TGStretch Stretch() const override
    {
        const TGStretch whole = TGStretchHandler::Stretch();
        const TGObject* const base = LinkedBase(mTarget);
        // While constraining, the plain stretch is used, which doesn't hold the distances of the
        // copies.
        const bool keepsDistances = base && !Constraining() && !whole.ChangesNothing();
        return keepsDistances ? StretchOfBase(base->Bounds(mDB), whole) : whole;
    }

    /// The handles are around the copies. Stretches the base until the copies fill the rectangle that the
    /// pointer sets. For a horizontal or vertical base, their distance changes instead.
    TGStretch StretchOfBase(const TGRect& base, const TGStretch& whole) const
    {
        constexpr int kSteps = 20;
        constexpr double kReached = 1e-6;
        // A base without width or height can't grow in that direction, so correcting its rectangle
        // wouldn't make the copies fill the frame.
        if (NearlyEqual(base.Width(), 0, kCoincidence) || NearlyEqual(base.Height(), 0, kCoincidence))
            return whole;
        const TGStretch roughly = StretchOfFrame(base, 0, mHandle, Offset(), TGProportions::free);
        TGStretch stretch = roughly;
        for (int step = 0; step < kSteps && stretch.to.Valid(); ++step) {
            // Lives for one pass, so that Map stretches the base while the copies keep their
            // distances.
            const StKeptCopyDistances kept;
            TGObject stretched = mTarget->Copy();
            stretched.Map(mDB, stretch.from, stretch.to);
            const TGRect reached = stretched.Bounds(mDB);
            if (EqualTPt(reached.TopLeft(), whole.to.TopLeft(), kReached) &&
                EqualTPt(reached.BottomRight(), whole.to.BottomRight(), kReached))
                return stretch;
            // Corrects by what is missing. If the right edge should be at 200 and the copies reach
            // 210, the base's right edge moves back by 10, and the next pass measures again.
            stretch.to += whole.to - reached;
        }
        // Used when 20 passes don't bring the corners close enough or the rectangle turns invalid.
        // The first estimate then has to do.
        return roughly;
    }

    void PassOnPointer()
    {
        mOfBase->_SetDataPoints(mRawStart, mStart, mRawCurrent, mCurrent);
        mOfBase->_SetModifiers(Constraining() ? Platform::Event::Shift : 0);
    }

    TGStretchHandlerBase* mOfBase = nullptr;
    TGObject mStretched; ///< holds the handler's target
};

} // namespace

TGObject HandledPart(const TGObject& linked)
{
    const TGObject* base = LinkedBase(linked);
    const bool hasHandles = base && (base->ObjectType() == TGObjectType::line || IsSplineID(base) ||
                                     (IsShape(*base) && !HasPointList(*base)));
    TGObject part = hasHandles ? base->Copy() : TGObject();
    part.SetReshaping(linked.Reshaping());
    return part;
}

TGStretchHandlerBase* StretchLinkedHandler()
{
    static LinkedHandler handler;
    return &handler;
}
