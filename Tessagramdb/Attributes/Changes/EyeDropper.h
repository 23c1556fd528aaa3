#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObjectType.h"

#include <vector>

class TGDB;
class TGObject;
class TGObjectSpec;

/// What the eyedropper hands on: the indexes of the preference EyeDropperFilters.
enum EyeDropperFilter : unsigned long {
    kDropPenColor, ///< and the colour of texts
    kDropPenPattern,
    kDropPenAlpha,
    kDropPenSize,
    kDropArrows,
    kDropEndCaps,
    kDropDash,
    kDropFillColor,
    kDropFillPattern,
    kDropFillAlpha,
    kDropHatch,
    kDropShadow,
    kDropGradient,
    kDropTextFont,
    kDropTextSize,
    kDropTextStyle,
    kEyeDropperFilterCount
};

/// A click of the eyedropper, which selects the object under the point; false when there is none. With Option
/// held the current tool takes up the object's attributes. Else the object gets those of the tool, with
/// Command the whole selection does, in one undo step.
bool EyeDropAttr(TGPtr<TGDB> db, TGPoint point);

/// Right after a pick: the object itself or, of a symbol or a placed drawing, the part that was clicked.
TGObject GiverOfLook(TGPtr<TGDB> db, const TGObjectSpec& picked);

/// The kinds that a gradient can fill.
const std::vector<TGObjectType>& GradientObjectIDs();
bool IsGradientCapable(TGObjectType kind);
