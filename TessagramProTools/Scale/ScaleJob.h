#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "TessagramProTools/Scale/ScaleSettings.h"

class TGDB;
class TGObject;

/// Scales objects by the tool's factor, each from an anchor on its own bounds.
class ScaleJob
{
public:
    ScaleJob(const aScaleToolSet& settings, bool inverse);

    double Factor() const { return mFactor; }
    bool IsUsable() const;
    /// Uses the bounds of the object.
    void ScaleAnObject(TGObject& object) const;
    /// Uses the anchor of these bounds, for objects that stay together.
    void ScaleAnObject(TGObject& object, const TGRect& bounds) const;

private:
    aScaleToolSet mSettings;
    double mFactor;
};

/// Like ScaleTheObj, but also scales the text of dimensions by the horizontal factor, to whole points.
void Scale1ObjectSpecial(TGObject& object, bool aboutOwnCentre, double h, double v, TGPoint centre);
/// Scales the shape, the pens, or both.
void ScaleShapeOrPens(TGObject& object, aScaleWhat what, double factor, TGPoint centre);
