#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;
class TGObjectList;
class TGObjectSequence;
class TGStrokeworks;
class TGUnitRecord;

// Texts that belong to an object's look. Each is drawn when `draw` is set, and its area goes to `bounds` when
// that is given.

/// The area and the perimeter of the object, in its middle.
void DrawLiveArea(TGStrokeworks* env, const TGObject* object, bool draw, TGRect* bounds);
/// A text along the object's outline. Its area is added to `bounds`.
void DrawTextOnPath(TGStrokeworks* env, const TGObject* object, bool draw, TGRect* bounds);

/// An area is told at the scale of the layer that its object lies on, but members of groups and symbols do
/// not know that layer. While the outermost of these lives that was given a layer's list or an object of one,
/// labels are drawn and measured for that layer. Without any they follow the active drawing.
class StLabelScale
{
public:
    explicit StLabelScale(const TGObject& object);
    explicit StLabelScale(const TGObjectList& list);
    ~StLabelScale();
    StLabelScale(const StLabelScale&) = delete;
    StLabelScale& operator=(const StLabelScale&) = delete;

private:
    explicit StLabelScale(const TGObjectSequence* sequence);

    const TGObjectSequence* mBefore;
};

/// The drawing of that layer, and its units with the layer's scale.
TGPtr<TGDB> LabelDrawing();
TGUnitRecord LabelUnits();

/// After a change of scale or units, which changes how long area labels are. Whether the list has any.
bool RemeasureLabels(const TGObjectList& list);
/// Labels that told areas as the drawing did go on to do so. Those with units or decimals of their own stay.
void LabelsFollowUnits(const TGObjectList& list, const TGUnitRecord& before, const TGUnitRecord& now);
