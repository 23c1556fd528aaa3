#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "TessagramPro/Bitmaps/FernBitmapMapper.h"

class TGDB;
class TGObject;
class TGObjectSpec;

/// Mirrors points and objects across the line through two points. An almost horizontal or vertical line is
/// made exactly so.
class MirrorMapper : public FernBitmapMapper
{
public:
    MirrorMapper(const TGPoint& a, const TGPoint& b);

    void MapPoint(TGPoint& point) override { point = Mapped(point); }
    void UnMapPoint(TGPoint& point) override { MapPoint(point); }
    /// Moves the rectangle so that its center is mirrored.
    void MirrorCDRect(TGRect& rect) const;
    /// Mirrors the object in place. Across a slanted line, rectangles, ovals and arcs become the kinds that
    /// can be rotated. Text stays readable. Symbols, pictures and references stay as they are.
    void MirrorObj(TGObject& object) const;

private:
    TGPoint Mapped(const TGPoint& point) const;
    bool Slanted() const { return mA.h != mB.h && mA.v != mB.v; }
    /// Returns the mirrored rotation of an object.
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
    void MirrorGroup(TGObject& group) const;
    void MirrorDimensionPoint(TGObject& object) const;
    void MirrorLinkedObj(TGObject& linked) const;
    void MirrorAnyObj(TGObject& object) const;

    TGPoint mA, mB;
};

void MirrorTheObj(TGObject& object, const TGPoint& a, const TGPoint& b);
void MirrorTheObj(const TGObjectSpec& object, const TGPoint& a, const TGPoint& b);
/// Mirrors the selection, in the caller's undo step. The mirror images are selected, and the originals stay,
/// deselected.
void FernMirrorSelection(const TGPtr<TGDB>& db, const TGPoint& a, const TGPoint& b);
