#pragma once

#include "QuorCommon/TGLine.h"
#include "TessagramPro/Tools/Clouds/CloudSettings.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

class TGStrokeworks;

/// Builds a revision cloud. A scallop is a small and a large arc over a chord; deep and shallow scallops
/// alternate. New scallops are pending until they are added to the cloud. On screen, scallops bulge to the
/// left of the direction in which they are drawn, and so out of a clockwise outline; `flipped` ones bulge to
/// the right.
class CloudInfoRec
{
public:
    CloudInfoRec(const aCloudSetting& setting, TGPtr<TGDB> db);
    virtual ~CloudInfoRec() = default;

    /// Starts a new cloud, with the size in mSetting.
    virtual void Reset();
    void ToggleShallow() { mShallow = !mShallow; }

    // The pending scallops
    virtual void RefreshArcLists();
    /// BuildArcList replaces the pending scallops with one, SetTwoArcs adds one.
    virtual void BuildArcList(bool flipped, TGPoint from, TGPoint to);
    virtual void SetTwoArcs(TGPoint from, TGPoint to, bool flipped);
    /// Adds the scallops of one side of a polygon, depending on the type of cloud. `refresh` removes the
    /// pending ones first.
    void BuildNormalArcList(bool refresh, bool flipped, TGPoint from, TGPoint to);
    void SetOurArcObjects(TGPoint from, TGPoint to, bool flipped, TGObject& smallArc,
                          TGObject& largeArc) const;
    /// Adds the pending scallops to the cloud. They stay pending.
    void AddOurArcs();

    // Whole outlines, after Reset
    /// Adds the scallops along a line, or along a polygon's stored points.
    void PolyToCloud(bool flipped, const TGObject& outline);
    void BezToCloud(const TGObject& path);

    // Feedback: DrawOurArcs draws the pending scallops, DrawOurList the cloud.
    virtual void DrawOurArcs(TGStrokeworks* env) const;
    virtual void DrawOurList(TGStrokeworks* env) const;

    /// Sets `path` to the cloud as one path. It is closed if the last chord ends where the first one starts,
    /// and empty without scallops.
    void CloudToBez(TGObject& path) const;
    /// Returns a path or a group of arcs, depending on the settings.
    virtual TGObject GetObjToPlace() const;
    /// Places the cloud in the undo step that the tool has opened.
    void PlaceCloud() const;

    aCloudSetting mSetting;
    double mArcSize = 0;

private:
    void RepeatScallops(bool flipped, TGPoint from, TGPoint to);

    TGPtr<TGDB> mDB;
    TGObject mCloud;
    TGObjectList mCloudList;
    TGObjectList mArcList;
    // From the start of the first chord to the end of the last one. The arcs don't reach these points
    // exactly.
    std::optional<TGLine> mCloudEnds, mPendingEnds;
    bool mShallow = false;
};
