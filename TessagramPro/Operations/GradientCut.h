#pragma once

#include "Strokeworks/Gradient.h"

class TGObject;
class TGObjectList;
class TGObjectSpec;

/// Used when an object with a linear gradient is cut. Gives each piece the part of the gradient that it had
/// before.
class GradientCutMachine
{
public:
    GradientCutMachine() = default;
    explicit GradientCutMachine(const TGObject& source) { SetUp(source); }

    void SetUp(const TGObject& source);
    bool CanCut() const { return mCanCut; }
    static bool ObjHasGradient(const TGObject& object);

    /// Does nothing if CanCut() is false.
    void CutGradient(TGObject& piece) const;
    void CutGradient(const TGObjectSpec& piece) const;
    void CutGradients(const TGObjectList& pieces) const;

    /// Finds where the gradient would start and end on a shape. For other kinds, the points do not change.
    void GetGradientLinePoints(const TGObject& object, TGPoint& start, TGPoint& end) const;
    /// The same, but moved sideways onto the source's gradient line.
    void GetObjectEndPts(const TGObject& piece, TGPoint& start, TGPoint& end) const;

private:
    bool mCanCut = false;
    TGGradientData mData;
    TGPoint mStart, mEnd;
};
