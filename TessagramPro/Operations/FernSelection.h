#pragma once

#include "QuorCommon/TGRect.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

/// Draws each object in that flavor, with its handles behind it if `withHandles` is true.
void Draw(TGPtr<TGDB> db, TGStrokeworks* env, const std::vector<TGObjectSpec>& objects, aDrawFlavor flavor,
          bool withHandles);

/// A drag across objects, and the objects that the tool has found on it.
struct FingerInfo
{
    FingerInfo() = default;
    FingerInfo(TGPoint a, TGPoint b) { Set(a, b); }
    virtual ~FingerInfo() = default;

    /// Does not change the objects.
    void Set(TGPoint a, TGPoint b);
    long LastIndex() const { return long(objects.size()) - 1; }
    void Draw(TGPtr<TGDB> db, TGStrokeworks* env, aDrawFlavor flavor, bool withHandles) const;

    TGPoint start, end;
    TGRect rect;
    std::vector<TGObjectSpec> objects;
};

// Whether something is inside a polygon or a rectangle. Only its corners are tested.
bool RectInThisObj(const TGObject& container, TGRect rect);
bool PolyInThisObj(const TGObject& container, const TGObject& polygon);
/// Tests its flattened outline.
bool RtRectThisObj(const TGObject& container, const TGObject& object);
/// Tests its bounds.
bool AnyObjIsIn(const TGObject& container, const TGObjectSpec& object);

// A click on an object. A newly selected object is highlighted until the button is released. References are
// ignored.

/// Returns false if nothing was selected.
bool SelectAnObject(TGPtr<TGDB> db, TGPoint where, long& numberSelected);
/// Selects or deselects the object. Returns false if nothing was hit.
bool SelectMoreObjects(TGPtr<TGDB> db, TGPoint where, long& numberSelected);
