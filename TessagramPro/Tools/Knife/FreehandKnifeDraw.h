#pragma once

#include "TessagramPro/Bitmaps/ObjectBitsCut.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Settings/SettingsRecord.h"

struct FreehandKnifeSet : SettingsRecord<FreehandKnifeSet>
{
    bool ClosePieces = false; ///< for closed shapes that are cut by a straight side
    bool BitmapsOnly = false;

    void Keys(SettingKeys& key)
    {
        key("ClosePieces", ClosePieces);
        key("BitmapsOnly", BitmapsOnly);
    }
};

/// Cuts along a line that is drawn with the button held, or along the outline of a clicked object.
class FreehandKnifeDraw : public BaseTool
{
public:
    FreehandKnifeDraw(TGPtr<TGDB> db, const FreehandKnifeSet& set) : BaseTool(db), mSet(set) {}

    bool ToolDraw(TGPoint click) override;

private:
    bool DrawStroke(TGPoint click);
    /// Adds the pointer to the stroke if it has moved far enough.
    void Extend(TGPoint pointer);
    bool CutWithStroke();

    bool PickPolyKnifeObj(TGPoint click);
    /// Cuts along each side of the knife. Straight sides cut all kinds of objects.
    bool CutWithSides(const std::vector<TGPoint>& corners, const TGObjectSpec& knife);
    bool DoPolyCut(PolyCutInfoRec cut);

    const FreehandKnifeSet& mSet;
    const SnapSetter mNoSnaps{false, false};
    TGObject mStroke;
    double mLastPointTime = 0;
    bool mSounded = false;
};
