#pragma once

#include "TessagramPro/Bitmaps/ObjectBitsCut.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Settings/SettingsRecord.h"

struct FreehandKnifeSet : SettingsRecord<FreehandKnifeSet>
{
    bool ClosePieces = false; ///< of closed shapes that a straight side cuts
    bool BitmapsOnly = false;

    void Keys(SettingKeys& key)
    {
        key("ClosePieces", ClosePieces);
        key("BitmapsOnly", BitmapsOnly);
    }
};

/// Cuts along a line that is drawn with the button held, or along the outline of the object that is clicked.
class FreehandKnifeDraw : public BaseTool
{
public:
    FreehandKnifeDraw(TGPtr<TGDB> db, const FreehandKnifeSet& set) : BaseTool(db), mSet(set) {}

    bool ToolDraw(TGPoint click) override;

private:
    bool DrawStroke(TGPoint click);
    /// Adds the pointer to the stroke when it has come far enough.
    void Extend(TGPoint pointer);
    bool CutWithStroke();

    bool PickPolyKnifeObj(TGPoint click);
    /// Along each side; they cut all kinds of objects.
    bool CutWithSides(const std::vector<TGPoint>& corners, const TGObjectSpec& knife);
    bool DoPolyCut(PolyCutInfoRec cut);

    const FreehandKnifeSet& mSet;
    const SnapSetter mNoSnaps{false, false};
    TGObject mStroke;
    double mLastPointTime = 0;
    bool mSounded = false;
};
