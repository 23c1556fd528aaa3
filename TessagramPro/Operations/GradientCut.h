#pragma once

#include "Strokeworks/Gradient.h"

class TGObject;
class TGObjectList;
class TGObjectSpec;

/// Gives each piece of an object with a linear gradient the stretch of it that the piece covered.
class GradientCutMachine
{
public:
    GradientCutMachine() = default;
    explicit GradientCutMachine(const TGObject& source) { SetUp(source); }

    void SetUp(const TGObject& source);
    bool CanCut() const { return mCanCut; }
    static bool ObjHasGradient(const TGObject& object);

    /// Nothing happens unless it can cut.
    void CutGradient(TGObject& piece) const;
    void CutGradient(const TGObjectSpec& piece) const;
    void CutGradients(const TGObjectList& pieces) const;

    /// From where to where the gradient would run over a shape. Other kinds leave the points alone.
    void GetGradientLinePoints(const TGObject& object, TGPoint& start, TGPoint& end) const;
    /// The same, moved sideways onto the source's line.
    void GetObjectEndPts(const TGObject& piece, TGPoint& start, TGPoint& end) const;

private:
    bool mCanCut = false;
    TGGradientData mData;
    TGPoint mStart, mEnd;
};
