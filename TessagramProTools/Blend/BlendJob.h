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
    short TheDivs = kLeastDivisions; ///< one more than there are steps in between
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

/// The steps between two objects, which stay as they are.
class BlendJob
{
public:
    BlendJob(const TGObject& first, const TGObject& second, const aBlendSet& settings);

    bool CanBlend() const { return mKind.has_value(); }
    BlendKind Kind() const { return *mKind; }
    /// Where the steps begin and end on the way from 0 to 1; they may lie beyond.
    short Divisions() const { return mDivisions; }
    void SetDivisions(short divisions);
    double& FirstBlend() { return mFirstBlend; }
    double& LastBlend() { return mLastBlend; }

    // By which corresponding points are made to lie opposite each other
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
    /// Into the stacking order between the two, in the step that the caller has opened.
    void BlendOurObjects(TGPtr<TGDB> db, TGObjectSpec first, TGObjectSpec second) const;

private:
    std::optional<BlendKind> mKind;
    TGObject mFirst, mSecond;
    short mDivisions;
    double mFirstBlend = 0, mLastBlend = 1;
};
