#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramProTools/Blend/BlendShapes.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

class TGDB;

inline constexpr int kLeastDivisions = 2;
inline constexpr int kMostDivisions = 501;

struct aBlendSet : SettingsRecord<aBlendSet>
{
    short TheDivs = kLeastDivisions; ///< number of steps between the shapes, plus one
    bool PreviewDlog = true;
    bool RectifyLines = true;
    bool BunchedUp = false;

    void Keys(SettingKeys& key)
    {
        key("TheDivs", TheDivs, kLeastDivisions, kMostDivisions);
        key("PreviewDlog", PreviewDlog);
        key("RectifyLines", RectifyLines);
        key("BunchedUp", BunchedUp);
    }
};
extern aBlendSet gBlendSet;

/// Creates the steps between two objects, which stay unchanged.
class BlendJob
{
public:
    BlendJob(const TGObject& first, const TGObject& second, const aBlendSet& settings);

    bool CanBlend() const { return mKind.has_value(); }
    BlendKind Kind() const { return *mKind; }
    /// FirstBlend and LastBlend tell where the steps begin and end, from 0 (first object) to 1 (second
    /// object). Values outside this range are allowed. SetDivisions resets both.
    short Divisions() const { return mDivisions; }
    void SetDivisions(short divisions);
    double& FirstBlend() { return mFirstBlend; }
    double& LastBlend() { return mLastBlend; }

    // Reverse and Shift change which points of the two objects correspond.
    bool CanReverse() const;
    void Reverse();
    bool CanShift() const;
    void Shift(bool left);

    const TGObject& First() const { return mFirst; }
    const TGObject& Second() const { return mSecond; }

    struct Step
    {
        double share;
        TGObject object;
    };
    std::vector<Step> Steps() const;
    /// Places the steps between the two objects in the stacking order. The caller must have opened an undo
    /// step.
    void BlendOurObjects(TGPtr<TGDB> db, TGObjectSpec first, TGObjectSpec second) const;

private:
    std::optional<BlendKind> mKind;
    TGObject mFirst, mSecond;
    short mDivisions;
    double mFirstBlend = 0, mLastBlend = 1;
};
