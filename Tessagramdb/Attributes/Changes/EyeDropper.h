#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObjectType.h"

#include <vector>

class TGDB;
class TGObject;
class TGObjectSpec;

/// The attributes that the eyedropper applies: indexes into the preference EyeDropperFilters.
enum EyeDropperFilter : unsigned long {
    kDropPenColor, ///< also the color of text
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

/// Handles a click of the eyedropper and selects the object under the point; returns false if there is none.
/// With Alt held at the press or now, the current tool picks up the object's attributes. Otherwise the object
/// gets the attributes of the tool. With Ctrl held, the whole selection gets them, in one undo step.
bool EyeDropAttr(TGPtr<TGDB> db, TGPoint point, bool pressedWithAlt = false);

/// Returns the object whose look to pick up: the picked object itself or, in a symbol or a placed drawing,
/// the part that was clicked. Must be called right after the pick.
TGObject GiverOfLook(TGPtr<TGDB> db, const TGObjectSpec& picked);

/// The kinds of objects that a gradient can fill.
const std::vector<TGObjectType>& GradientObjectIDs();
bool IsGradientCapable(TGObjectType kind);
