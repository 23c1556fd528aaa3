#pragma once

#include "QuorCommon/TGPoint.h"
#include "TessagramProTools/SurfaceTexture/SurfaceTextureRec.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGObject;

/// Builds symbols of surface texture from plain objects, with the attributes of the current tool. All sizes
/// depend on the height of the text.
class SurfaceTextureJob
{
public:
    SurfaceTextureJob(const SurfaceTextureRec& settings, double textSize)
        : mSet(settings), mTextSize(textSize)
    {
    }

    double OurSize() const { return mTextSize; }
    /// Returns the symbol in `object`, with its tip at this point.
    void SetTextureObj(TGObject& object, TGPoint tip);
    /// With a leader, this circle is at the leader's bend, not on the symbol.
    void OmitAllAround() { mSet.ShowAllAround = false; }
    TGObject AllRoundCircle(TGPoint centre) const;

private:
    double DrawText(const QString& text, TGPoint where, int hLoc, int vLoc);
    void DrawLine(TGPoint from, TGPoint to);
    void DrawTriangles(TGPoint tip);
    void DrawHeightText(TGPoint where);
    void DrawLaySymbol(TGPoint foot);
    /// Returns the right end of the bar.
    double DrawTextsAtRight(TGPoint tip, TGPoint top);

    SurfaceTextureRec mSet;
    const double mTextSize;
    TGObjectList mParts;
};
