#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;
class TGObjectList;
class TGObjectSequence;
class TGStrokeworks;
class TGUnitRecord;

// Texts that are part of an object's look. They are drawn if `draw` is true, and return their area in
// `bounds` if that is not null.

/// The area and the perimeter of the object, at its center.
void DrawLiveArea(TGStrokeworks* env, const TGObject* object, bool draw, TGRect* bounds);
/// A text along the object's outline. Its area is added to `bounds`.
void DrawTextOnPath(TGStrokeworks* env, const TGObject* object, bool draw, TGRect* bounds);

/// An area is shown at the scale of the object's layer, but members of groups and symbols do not know that
/// layer. While instances of this class exist, labels are drawn and measured for the layer of the outermost
/// one, which is given by the layer's list or by one of its objects. Otherwise they use the active drawing.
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

/// The drawing that contains this layer, and its units with the scale of the layer.
TGPtr<TGDB> LabelDrawing();
TGUnitRecord LabelUnits();

/// Must be called after the scale or the units have changed, since the size of area labels depends on them.
/// Returns whether the list has any labels.
bool RemeasureLabels(const TGObjectList& list);
/// Updates the labels that have the drawing's units and number of decimals. Labels with other settings do not
/// change.
void LabelsFollowUnits(const TGObjectList& list, const TGUnitRecord& before, const TGUnitRecord& now);
