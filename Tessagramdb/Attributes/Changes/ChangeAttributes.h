#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <functional>

class TGAttributeRec;
class TGAttributeStyle;
class TGColor;
class TGDB;
class TGDashedLine;
class TGGradient;
class TGHatchRecord;
class TGLineEndType;
class TGPattern;
class TGPenRecord;
class TGShadow;

// The changes that attribute menus, palettes and panes make. They apply to the selected objects or, if
// nothing is selected, to the tools. The caller must open the undo step with TGDB::SetSelectUndo() first, and
// call TGDB::InvalSelection() afterwards.

/// Applies one change; `code` is one of TGAttributeChange.
void ChangeAttributes(TGPtr<TGDB> db, short code, const TGAttributeRec& values);

void DoSetLineWeight(TGPtr<TGDB> db, const TGSharedResource<TGPenRecord>& pen);
void DoSetPenColor(TGPtr<TGDB> db, const TGSharedResource<TGColor>& color);
void DoSetPenPattern(TGPtr<TGDB> db, const TGSharedResource<TGPattern>& pattern);
void DoSetPenAlpha(TGPtr<TGDB> db, double alpha);
/// If none of the selected shapes is filled, fills the closed ones, or all of them if none is closed.
void DoSetFillColor(TGPtr<TGDB> db, const TGSharedResource<TGColor>& color);
void DoSetFillPattern(TGPtr<TGDB> db, const TGSharedResource<TGPattern>& pattern);
void DoSetFillAlpha(TGPtr<TGDB> db, double alpha);
/// For objects that a gradient can fill. Null removes the gradient. Does not change tools.
void DoSetGradient(TGPtr<TGDB> db, const TGSharedResource<TGGradient>& gradient);
/// Sets the end mark for both ends.
void DoSetArrow(TGPtr<TGDB> db, const TGSharedResource<TGLineEndType>& arrow);
/// Sets which ends have an end mark. Its shape is only for ends that have none yet.
void DoSetArrowEnds(TGPtr<TGDB> db, const TGAttributeRec& ends);
void DoSetDash(TGPtr<TGDB> db, const TGSharedResource<TGDashedLine>& dash);

// If some of the selected objects have a shadow, these four change only those shadows. Otherwise all get one.
void DoSetShadowColor(TGPtr<TGDB> db, const TGSharedResource<TGColor>& color);
void DoSetShadowAlpha(TGPtr<TGDB> db, double alpha);
void DoSetShadowBlur(TGPtr<TGDB> db, double blur);
/// Changes one coordinate of the offset.
void DoSetShadowOffset(TGPtr<TGDB> db, double TGPoint::*axis, double distance);

/// Adds the shadow to objects without one.
void DoAddShadow(TGPtr<TGDB> db, const TGSharedResource<TGShadow>& shadow);
void DoRemoveShadow(TGPtr<TGDB> db);

/// With Alt held, hatches the selected objects as one region.
void DoSetHatch(TGPtr<TGDB> db, const TGSharedResource<TGHatchRecord>& hatch);

// These change existing hatches, also those of group members. They do not change tools.
void ChangeHatches(TGPtr<TGDB> db, const std::function<void(TGHatchRecord&)>& change);
void DoSetHatchColor(TGPtr<TGDB> db, const TGSharedResource<TGColor>& color);
void DoSetHatchAngle(TGPtr<TGDB> db, double angle);
void DoSetHatchScale(TGPtr<TGDB> db, double scale);
void DoSetHatchOrigin(TGPtr<TGDB> db, long long origin);
void DoSetHatchLineWeight(TGPtr<TGDB> db, const TGSharedResource<TGPenRecord>& pen);

/// For objects that show their area, also in groups.
void DoSetLiveAreaColor(TGPtr<TGDB> db, const TGSharedResource<TGColor>& color);

/// Opens the undo step itself.
void DoAttrStyle(TGPtr<TGDB> db, const TGAttributeStyle& style);

/// Returns the hatch with copies of the selected objects as its pattern.
TGSharedResource<TGHatchRecord> HatchOfSelection(TGPtr<TGDB> db, TGHatchRecord hatch);
/// Replaces the pattern of a vector hatch in GHatchTable() with copies of the selected objects. Other hatch
/// types are not changed.
void ReplaceHatchWithSelection(TGPtr<TGDB> db, unsigned long index);
