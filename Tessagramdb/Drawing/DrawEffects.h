#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGMethodTable.h"

class TGObject;
class TGShadow;
class TGStrokeworks;

// What is put round the draw procedure of an object.

void SetShadowAttributes(TGStrokeworks* env, const TGSharedResource<TGShadow>& shadow);

/// An object whose fill is a gradient. Small ones are filled with the middle of its colors.
void DrawGradientObject(TGStrokeworks* env, TGMethodTable::DrawProcedure draw, const TGObject* object,
                        const TGRect* dirty);

/// A translucent object with end marks: they and the stroke show no darker where they meet.
void DrawArrowsAlpha(TGStrokeworks* env, TGMethodTable::DrawProcedure draw, const TGObject* object,
                     const TGSharedResource<TGShadow>& shadow);

/// Whether the object or something in it casts a shadow.
bool CastsShadow(const TGObject& object);
/// An area with the shadows that the object in it casts at a zoom.
TGRect WithShadows(const TGRect& area, const TGObject& object, double zoom);
/// Around all that these show in a picture of their own, shadows included.
TGRect InkedArea(TGPtr<TGDB> db, TGObjectTest objects, TGLayerFilter layers);
