#pragma once

#include "Strokeworks/TGStrokeworks.h"

// Each changes a piece of the drawing state for a block and puts it back at its end.

/// Everything that the environment and its context remember, except for the current path.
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

/// For blocks that save the state because of the clip.
using StClipState = StGraphicsState;

/// Folds the geometry transform into the context's matrix. A path that is built meanwhile lands where the
/// geometry transform puts it; the pen that strokes it afterwards is measured with the matrix of before.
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

/// The state of a graphics context alone, by default of the current one. Null is allowed.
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

/// Remembers which graphics context is current, and may make another one current.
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

    /// At once; the end of the block does it again.
    void Restore() { Platform::GraphicsContext::SetCurrent(mPrevious); }

private:
    Platform::GraphicsContext* mPrevious;
};
