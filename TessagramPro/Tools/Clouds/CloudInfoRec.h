#pragma once

#include "QuorCommon/TGLine.h"
#include "TessagramPro/Tools/Clouds/CloudSettings.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

class TGStrokeworks;

/// Builds a revision cloud. A scallop is a small and a large arc over a chord, and deep and shallow ones take
/// turns. They are pending first, and then added to the cloud. Scallops bulge to the left of their way on
/// screen, and so out of a clockwise outline; `flipped` ones to the right.
class CloudInfoRec
{
public:
    CloudInfoRec(const aCloudSetting& setting, TGPtr<TGDB> db);
    virtual ~CloudInfoRec() = default;

    /// For a new cloud, with the size of mSetting.
    virtual void Reset();
    void ToggleShallow() { mShallow = !mShallow; }

    // The pending scallops
    virtual void RefreshArcLists();
    /// One in the place of all; one more.
    virtual void BuildArcList(bool flipped, TGPoint from, TGPoint to);
    virtual void SetTwoArcs(TGPoint from, TGPoint to, bool flipped);
    /// Those of one side of a polygon, by the type of cloud.
    void BuildNormalArcList(bool refresh, bool flipped, TGPoint from, TGPoint to);
    void SetOurArcObjects(TGPoint from, TGPoint to, bool flipped, TGObject& smallArc,
                          TGObject& largeArc) const;
    /// Adds them to the cloud. They stay pending.
    void AddOurArcs();

    // Whole outlines, after Reset
    /// Of a line, or of a polygon's stored points.
    void PolyToCloud(bool flipped, const TGObject& outline);
    void BezToCloud(const TGObject& path);

    // Feedback: what is pending; the cloud.
    virtual void DrawOurArcs(TGStrokeworks* env) const;
    virtual void DrawOurList(TGStrokeworks* env) const;

    /// Closed when the last chord ends where the first begins. Empty without scallops.
    void CloudToBez(TGObject& path) const;
    /// A path or a group of arcs, as the settings say.
    virtual TGObject GetObjToPlace() const;
    /// In the undo step that the tool has opened.
    void PlaceCloud() const;

    aCloudSetting mSetting;
    double mArcSize = 0;

private:
    void RepeatScallops(bool flipped, TGPoint from, TGPoint to);

    TGPtr<TGDB> mDB;
    TGObject mCloud;
    TGObjectList mCloudList;
    TGObjectList mArcList;
    // From the first chord's start to the last one's end. The arcs miss both by a hair.
    std::optional<TGLine> mCloudEnds, mPendingEnds;
    bool mShallow = false;
};
