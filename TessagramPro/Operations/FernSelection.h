#pragma once

#include "QuorCommon/TGRect.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

/// Each object in that look, over its handles if they are asked for.
void Draw(TGPtr<TGDB> db, TGStrokeworks* env, const std::vector<TGObjectSpec>& objects, aDrawFlavor flavor,
          bool withHandles);

/// A drag of a tool that strikes through objects, and what the tool has found on it.
struct FingerInfo
{
    FingerInfo() = default;
    FingerInfo(TGPoint a, TGPoint b) { Set(a, b); }
    virtual ~FingerInfo() = default;

    /// The objects stay.
    void Set(TGPoint a, TGPoint b);
    long LastIndex() const { return long(objects.size()) - 1; }
    void Draw(TGPtr<TGDB> db, TGStrokeworks* env, aDrawFlavor flavor, bool withHandles) const;

    TGPoint start, end;
    TGRect rect;
    std::vector<TGObjectSpec> objects;
};

// Whether something lies in a polygon or a rectangle, judged by its corners.
bool RectInThisObj(const TGObject& container, TGRect rect);
bool PolyInThisObj(const TGObject& container, const TGObject& polygon);
/// By its flattened outline.
bool RtRectThisObj(const TGObject& container, const TGObject& object);
/// By its bounds.
bool AnyObjIsIn(const TGObject& container, const TGObjectSpec& object);

// A click on an object. One that it selects is highlighted until the button is up. References are left alone.

/// False when nothing was selected.
bool SelectAnObject(TGPtr<TGDB> db, TGPoint where, long& numberSelected);
/// Selects or deselects. False when nothing was hit.
bool SelectMoreObjects(TGPtr<TGDB> db, TGPoint where, long& numberSelected);
