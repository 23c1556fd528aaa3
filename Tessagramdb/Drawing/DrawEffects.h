#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGMethodTable.h"

class TGObject;
class TGShadow;
class TGStrokeworks;

// Effects that are applied around an object's draw procedure.

void SetShadowAttributes(TGStrokeworks* env, const TGSharedResource<TGShadow>& shadow);

/// Draws an object with a gradient as its fill. Small objects are filled with the gradient's middle color
/// instead.
void DrawGradientObject(TGStrokeworks* env, TGMethodTable::DrawProcedure draw, const TGObject* object,
                        const TGRect* dirty);

/// Draws a translucent object with end marks, without darker areas where they overlap the stroke.
void DrawArrowsAlpha(TGStrokeworks* env, TGMethodTable::DrawProcedure draw, const TGObject* object,
                     const TGSharedResource<TGShadow>& shadow);

/// Whether the object or any of its members has a shadow.
bool CastsShadow(const TGObject& object);
/// Returns the area extended by the shadows that the object in it casts at this zoom.
TGRect WithShadows(const TGRect& area, const TGObject& object, double zoom);
/// Returns the area that these objects cover in a picture of their own, including shadows.
TGRect InkedArea(TGPtr<TGDB> db, TGObjectTest objects, TGLayerFilter layers);
