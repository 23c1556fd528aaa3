/*
 * Changes drawing state in constructors and puts it back in destructors. The guards keep plain
 * pointers, so the Strokeworks or context has to outlive them.
 */
#include "Strokeworks/ScopeGuards.h"

StGeometryCTM::StGeometryCTM(TGStrokeworks* strokeworks)
    : mStrokeworks(strokeworks), mGeometryTransform(strokeworks->GeometryTransform())
{
    if (mGeometryTransform.isIdentity())
        return;
    // With the transform in both places, points would be transformed twice. A nested guard finds
    // the identity here and does nothing.
    mStrokeworks->SetGeometryTransform({});
    if (Platform::GraphicsContext* context = mStrokeworks->Context()) {
        mContextMatrix = context->CTM();
        context->Concat(mGeometryTransform);
    }
}

StGeometryCTM::~StGeometryCTM()
{
    if (mGeometryTransform.isIdentity())
        return;
    if (Platform::GraphicsContext* context = mStrokeworks->Context())
        context->SetCTM(mContextMatrix);
    mStrokeworks->SetGeometryTransform(mGeometryTransform);
}

StContextState::StContextState(Platform::GraphicsContext* context) : mContext(context)
{
    if (mContext)
        mContext->Save();
}

StContextState::~StContextState()
{
    if (mContext)
        mContext->Restore();
}
