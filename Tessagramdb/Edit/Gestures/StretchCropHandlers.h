#pragma once

#include "Tessagramdb/Edit/Gestures/StretchHandlers.h"

/// Stretches only the target, along its own sides. If Ctrl is held at the press and nothing else is selected,
/// a picture is cropped instead. Cropping keeps the proportions unless Shift is held.
class TGStretchCroppedObjectHandler : public TGStretchHandler
{
protected:
    void BeginSession() override;
    void Tracking() override {}
    void Commit() override;
    TGRect CalcInvalidRect() override;
    void Draw(TGStrokeworks* env, TGRect dirty) override;

    /// The stretch of the frame before its rotation.
    TGStretch Stretch() const override;
    TGObject CreateModifiedObject() const override;

private:
    bool mCropping = false;
};

class TGStretchRotatedObjectHandler : public TGStretchCroppedObjectHandler
{
};

/// Also handles the corner radius.
class TGStretchRoundRectHandler : public TGStretchRotatedObjectHandler
{
protected:
    void Commit() override;
    void Draw(TGStrokeworks* env, TGRect dirty) override;
    TGObject CreateModifiedObject() const override;

private:
    bool ChangesRadius() const;
};
