#pragma once

#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Tools/Strokes/StrikerLine.h"
#include "TessagramPro/Tools/Strokes/TrimInfoRec.h"

/// A stroke across many objects, then a click on the edge that they are to meet. Nothing snaps: where the
/// stroke crosses an object is where the object was picked.
class StrikeToEdge : public StrikerLine
{
public:
    explicit StrikeToEdge(TGPtr<TGDB> db) : StrikerLine(db) {}

protected:
    virtual TrimInfoRec Strike() const { return {mDB, {mStart, mEnd}}; }
    /// What a click on mEdge would make, over the struck objects and the edge, which are highlighted.
    virtual void DrawResult(TGStrokeworks* env) = 0;
    /// True when it has changed something.
    virtual bool GoToEdge() = 0;

    /// Without the edge, which the stroke may have crossed too.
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
