#pragma once

#include "Strokeworks/TGStrokeworks.h"

// Each of these changes a part of the drawing state for a block, and restores it at the end.

/// Saves the complete state of the Strokeworks and its context, except for the current path.
class StGraphicsState
{
public:
    explicit StGraphicsState(TGStrokeworks* strokeworks) : mStrokeworks(strokeworks)
    {
        mStrokeworks->SaveGState();
    }
    ~StGraphicsState() { mStrokeworks->RestoreGState(); }
    StGraphicsState(const StGraphicsState&) = delete;
    StGraphicsState& operator=(const StGraphicsState&) = delete;

private:
    TGStrokeworks* mStrokeworks;
};

/// For blocks that save the state in order to change the clip.
using StClipState = StGraphicsState;

/// Applies the geometry transform to the context's matrix. A path built within the block gets transformed; if
/// it is stroked after the block, the width of the pen is not.
class StGeometryCTM
{
public:
    explicit StGeometryCTM(TGStrokeworks* strokeworks);
    ~StGeometryCTM();
    StGeometryCTM(const StGeometryCTM&) = delete;
    StGeometryCTM& operator=(const StGeometryCTM&) = delete;

private:
    TGStrokeworks* mStrokeworks;
    QTransform mGeometryTransform;
    QTransform mContextMatrix;
};

/// Saves only the state of a graphics context, by default the current one. The context may be null.
class StContextState
{
public:
    explicit StContextState(Platform::GraphicsContext* context = Platform::GraphicsContext::Current());
    ~StContextState();
    StContextState(const StContextState&) = delete;
    StContextState& operator=(const StContextState&) = delete;

private:
    Platform::GraphicsContext* mContext;
};

/// Remembers the current graphics context, and optionally sets another one.
class StCurrentContext
{
public:
    StCurrentContext() : mPrevious(Platform::GraphicsContext::Current()) {}
    explicit StCurrentContext(Platform::GraphicsContext* context) : StCurrentContext()
    {
        Platform::GraphicsContext::SetCurrent(context);
    }
    ~StCurrentContext() { Restore(); }
    StCurrentContext(const StCurrentContext&) = delete;
    StCurrentContext& operator=(const StCurrentContext&) = delete;

    /// Restores the context before the end of the block.
    void Restore() { Platform::GraphicsContext::SetCurrent(mPrevious); }

private:
    Platform::GraphicsContext* mPrevious;
};
