#pragma once

#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Tools/Strokes/StrikerLine.h"
#include "TessagramPro/Tools/Strokes/TrimInfoRec.h"

/// The gesture of tools that take many objects to an edge: drag across the objects, then click the edge.
/// Nothing snaps. Each object counts as picked where the line crosses it.
class StrikeToEdge : public StrikerLine
{
public:
    explicit StrikeToEdge(TGPtr<TGDB> db) : StrikerLine(db) {}

protected:
    virtual TrimInfoRec Strike() const { return {mDB, {mStart, mEnd}}; }
    /// Previews the result of a click on mEdge. The crossed objects and the edge are highlighted already.
    virtual void DrawResult(TGStrokeworks* env) = 0;
    /// Returns true if it changed something.
    virtual bool GoToEdge() = 0;

    /// Returns the crossed objects without the edge, which the line may have crossed, too.
    std::vector<aTrimObjRec> StruckBesideEdge() const;

    TrimInfoRec mStruck;
    PickInfoRec mEdge{mDB};
    TGPoint mEdgePt;

private:
    void DrawOurLine(TGStrokeworks* env) override;
    bool LineAction() override;
    void ChooseEdge();

    const SnapSetter mNoSnaps{false, false};
    bool mHasEdge = false;
};
