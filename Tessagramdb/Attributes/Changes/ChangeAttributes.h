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

// What attribute menus, palettes and inspectors do: they change the selected objects or, with nothing
// selected, the tools. The caller opens the undo step with TGDB::SetSelectUndo() and calls
// TGDB::InvalSelection() afterwards.

/// One of the changes of TGAttributeChange.
void ChangeAttributes(TGPtr<TGDB> db, short code, const TGAttributeRec& values);

void DoSetLineWeight(TGPtr<TGDB> db, const TGSharedResource<TGPenRecord>& pen);
void DoSetPenColor(TGPtr<TGDB> db, const TGSharedResource<TGColor>& color);
void DoSetPenPattern(TGPtr<TGDB> db, const TGSharedResource<TGPattern>& pattern);
void DoSetPenAlpha(TGPtr<TGDB> db, double alpha);
/// Where none of the selected shapes is filled, the closed ones are now, or all if there are only open ones.
void DoSetFillColor(TGPtr<TGDB> db, const TGSharedResource<TGColor>& color);
void DoSetFillPattern(TGPtr<TGDB> db, const TGSharedResource<TGPattern>& pattern);
void DoSetFillAlpha(TGPtr<TGDB> db, double alpha);
/// For objects that a gradient can fill; null takes it away. Tools are not concerned.
void DoSetGradient(TGPtr<TGDB> db, const TGSharedResource<TGGradient>& gradient);
/// For both ends.
void DoSetArrow(TGPtr<TGDB> db, const TGSharedResource<TGLineEndType>& arrow);
void DoSetDash(TGPtr<TGDB> db, const TGSharedResource<TGDashedLine>& dash);

// Where some of the selected objects cast a shadow, these four change only those; else all get one.
void DoSetShadowColor(TGPtr<TGDB> db, const TGSharedResource<TGColor>& color);
void DoSetShadowAlpha(TGPtr<TGDB> db, double alpha);
void DoSetShadowBlur(TGPtr<TGDB> db, double blur);
/// One of its coordinates.
void DoSetShadowOffset(TGPtr<TGDB> db, double TGPoint::*axis, double distance);

/// To what has none.
void DoAddShadow(TGPtr<TGDB> db, const TGSharedResource<TGShadow>& shadow);
void DoRemoveShadow(TGPtr<TGDB> db);

/// With Alt held the selected objects are hatched as one region.
void DoSetHatch(TGPtr<TGDB> db, const TGSharedResource<TGHatchRecord>& hatch);

// For what is hatched, members of groups too. Tools are not concerned.
void ChangeHatches(TGPtr<TGDB> db, const std::function<void(TGHatchRecord&)>& change);
void DoSetHatchColor(TGPtr<TGDB> db, const TGSharedResource<TGColor>& color);
void DoSetHatchAngle(TGPtr<TGDB> db, double angle);
void DoSetHatchScale(TGPtr<TGDB> db, double scale);
void DoSetHatchOrigin(TGPtr<TGDB> db, long long origin);
void DoSetHatchLineWeight(TGPtr<TGDB> db, const TGSharedResource<TGPenRecord>& pen);

/// For what shows its area, members of groups too.
void DoSetLiveAreaColor(TGPtr<TGDB> db, const TGSharedResource<TGColor>& color);

/// Opens the undo step itself.
void DoAttrStyle(TGPtr<TGDB> db, const TGAttributeStyle& style);

/// The hatch with copies of the selected objects as its pattern.
TGSharedResource<TGHatchRecord> HatchOfSelection(TGPtr<TGDB> db, TGHatchRecord hatch);
/// Copies of the selected objects become the pattern of a vector hatch in the table that counts now. Other
/// types of hatches stay.
void ReplaceHatchWithSelection(TGPtr<TGDB> db, unsigned long index);
