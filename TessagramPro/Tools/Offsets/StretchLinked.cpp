#include "TessagramPro/Tools/Offsets/StretchLinked.h"

#include "Platform/Input/Event.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "Tessagramdb/Edit/Gestures/HandlersOfKinds.h"
#include "Tessagramdb/Edit/Gestures/StretchHandlers.h"

namespace {

/// Lets the handler of the base's kind stretch the base.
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
        mStretched = mTarget->Copy();
        mOfBase->_SetTargetObject(mStretched.GroupList().FirstObject());
        mOfBase->_SetSelectedHandle(mHandle);
        PassOnPointer();
        mOfBase->_BeginSession();
    }
    void EndSession() override
    {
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
        // An end goes the shorter way to the pointer; from its last place it can be led all the way round.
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
