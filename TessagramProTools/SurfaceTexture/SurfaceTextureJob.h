#pragma once

#include "QuorCommon/TGPoint.h"
#include "TessagramProTools/SurfaceTexture/SurfaceTextureRec.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGObject;

/// Builds symbols of surface texture out of plain objects, in the look of the current tool. All sizes follow
/// the height of the text.
class SurfaceTextureJob
{
public:
    SurfaceTextureJob(const SurfaceTextureRec& settings, double textSize)
        : mSet(settings), mTextSize(textSize)
    {
    }

    double OurSize() const { return mTextSize; }
    /// With its tip at the point.
    void SetTextureObj(TGObject& object, TGPoint tip);
    /// Where there is a leader, it stands on the leader's bend and not on the symbol.
    void OmitAllAround() { mSet.ShowAllAround = false; }
    TGObject AllRoundCircle(TGPoint centre) const;

private:
    double DrawText(const QString& text, TGPoint where, int hLoc, int vLoc);
    void DrawLine(TGPoint from, TGPoint to);
    void DrawTriangles(TGPoint tip);
    void DrawHeightText(TGPoint where);
    void DrawLaySymbol(TGPoint foot);
    /// Gives the right end of the bar.
    double DrawTextsAtRight(TGPoint tip, TGPoint top);

    SurfaceTextureRec mSet;
    const double mTextSize;
    TGObjectList mParts;
};
