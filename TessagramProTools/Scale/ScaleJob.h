#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "TessagramProTools/Scale/ScaleSettings.h"

class TGDB;
class TGObject;

/// Scales objects by the tool's factor, each about an anchor of its own bounds.
class ScaleJob
{
public:
    ScaleJob(const aScaleToolSet& settings, bool inverse);

    double Factor() const { return mFactor; }
    bool IsUsable() const;
    /// In place.
    void ScaleAnObject(TGObject& object) const;
    /// About the anchor of these bounds, for objects that stay together.
    void ScaleAnObject(TGObject& object, const TGRect& bounds) const;

private:
    aScaleToolSet mSettings;
    double mFactor;
};

/// As ScaleTheObj, and the text of dimensions follows the horizontal factor, in whole points.
void Scale1ObjectSpecial(TGObject& object, bool aboutOwnCentre, double h, double v, TGPoint centre);
/// The shape, the pens, or both.
void ScaleShapeOrPens(TGObject& object, aScaleWhat what, double factor, TGPoint centre);
