#pragma once

#include "Tessagramdb/Edit/Gestures/StretchHandlers.h"

/// Stretches the target alone, along its own sides. With Ctrl held at the press, and nothing else selected, a
/// picture is cropped instead; a crop keeps its proportions unless Shift is held.
class TGStretchCroppedObjectHandler : public TGStretchHandler
{
protected:
    void BeginSession() override;
    void Tracking() override {}
    void Commit() override;
    TGRect CalcInvalidRect() override;
    void Draw(TGStrokeworks* env, TGRect dirty) override;

    /// Of the frame, before it is turned.
    TGStretch Stretch() const override;
    TGObject CreateModifiedObject() const override;

private:
    bool mCropping = false;
};

class TGStretchRotatedObjectHandler : public TGStretchCroppedObjectHandler
{
};

/// Knows one handle more, that of the corner radius.
class TGStretchRoundRectHandler : public TGStretchRotatedObjectHandler
{
protected:
    void Commit() override;
    void Draw(TGStrokeworks* env, TGRect dirty) override;
    TGObject CreateModifiedObject() const override;

private:
    bool ChangesRadius() const;
};
