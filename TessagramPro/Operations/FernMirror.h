#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "TessagramPro/Bitmaps/FernBitmapMapper.h"

class TGDB;
class TGObject;
class TGObjectSpec;

/// Reflects points and objects across the line through two points. One that is all but level or upright is
/// made so.
class MirrorMapper : public FernBitmapMapper
{
public:
    MirrorMapper(const TGPoint& a, const TGPoint& b);

    void MapPoint(TGPoint& point) override { point = Mapped(point); }
    void UnMapPoint(TGPoint& point) override { MapPoint(point); }
    /// Moves the rectangle as its middle moves.
    void MirrorCDRect(TGRect& rect) const;
    /// In place. Across a slanted line, rectangles, ovals and arcs become their turned kinds. Texts stay
    /// readable. Symbols, pictures and references stay as they are.
    void MirrorObj(TGObject& object) const;

private:
    TGPoint Mapped(const TGPoint& point) const;
    bool Slanted() const { return mA.h != mB.h && mA.v != mB.v; }
    /// The object rotation that lies along the mirror image of that one.
    double MappedRotation(double rotation) const;

    void MirrorByKind(TGObject& object) const;
    void MirrorLineObj(TGObject& line) const;
    void MirrorRectObj(TGObject& object) const;
    void MirrorArcObj(TGObject& arc) const;
    void MirrorPolySmoothBez(TGObject& object) const;
    void MirrorHatchObj(TGObject& hatch) const;
    void MirrorPathObj(TGObject& object) const;
    void MirrorTextObj(TGObject& text) const;
    void MirrorBitsObj(TGObject& bitmap) const;
    void MirrorPageObj(TGObject& page) const;
    void MirrorLinkedObj(TGObject& linked) const;
    void MirrorAnyObj(TGObject& object) const;

    TGPoint mA, mB;
};

void MirrorTheObj(TGObject& object, const TGPoint& a, const TGPoint& b);
void MirrorTheObj(const TGObjectSpec& object, const TGPoint& a, const TGPoint& b);
/// In the caller's undo step: the mirror images become the selection, and the objects stay, unselected.
void FernMirrorSelection(const TGPtr<TGDB>& db, const TGPoint& a, const TGPoint& b);
