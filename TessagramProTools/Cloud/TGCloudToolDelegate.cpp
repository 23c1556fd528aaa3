/*
 * Builds a cloud from the points of the tool in one of two ways: through clicked corners, or along
 * the path of a drag. FollowsClicks and FollowsADrag choose the way from the current type, and
 * createObjects, isDone and the undo answers all depend on them. While building, createObjects
 * also updates mDone, so isDone reflects the last cloud that was built. The end of the file
 * registers the tool and its stored settings.
 */
#include "TessagramProTools/Cloud/TGCloudToolDelegate.h"

#include "Platform/Input/InputState.h"
#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Clouds/CloudInfoRec.h"
#include "TessagramPro/Tools/Clouds/CloudTool.h"
#include "TessagramProTools/Cloud/CloudOptions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Edit/CoordinateEditHandlers.h"
#include "Tessagramdb/Snap/TGSnapState.h"

namespace {

bool FollowsClicks()
{
    return g2DCloudSetting.CloudType == kRegularCloud || g2DCloudSetting.CloudType == kRepeatingCloud;
}

// kPenCloud belongs to neither group. With it, createObjects returns nothing and isDone is true at
// once.
bool FollowsADrag()
{
    return g2DCloudSetting.CloudType == kFreehandCloud;
}

/// Typed values only apply to the current corner.
class CornerEditHandler : public TGWidthHeightEditHandler
{
public:
    using TGWidthHeightEditHandler::Reset;
    using TGWidthHeightEditHandler::TGWidthHeightEditHandler;

    // The using declaration above keeps the other forms of Reset callable, which this override
    // would otherwise hide.
    void Reset() override { ReleaseTypedValues(); }
};

} // namespace

TGObjectList TGCloudToolDelegate::createObjects(TGDrawingPhase phase)
{
    // The functions below read the first or last point without a test, so an empty list has to
    // stop here.
    if ((phase != TGDrawingPhase::tracking && phase != TGDrawingPhase::insertion) || tool()->pts().empty())
        return {};
    if (FollowsClicks())
        return createObjectsPolygonCloud();
    return FollowsADrag() ? createObjectsFreehandCloud(phase) : TGObjectList();
}

void TGCloudToolDelegate::firstPointEntered()
{
    if (FollowsClicks())
        gEndOfPath = tool()->pointAtIndex(0);
}

bool TGCloudToolDelegate::isDone()
{
    if (FollowsADrag())
        return mDone || !Platform::InputState::HeldButtons().testFlag(Qt::LeftButton);
    return mDone || !FollowsClicks();
}

bool TGCloudToolDelegate::undoesPoints()
{
    return FollowsClicks();
}

bool TGCloudToolDelegate::hasFinishedWork()
{
    // A single corner makes no cloud yet. From the second one on there is something to keep.
    return FollowsClicks() && tool()->pts().size() > 1;
}

// Along corners

TGObjectList TGCloudToolDelegate::createObjectsPolygonCloud()
{
    // This is a copy, so the pointer position added below is only part of the preview and never
    // becomes a corner of the tool.
    std::vector<TGPoint> corners = tool()->pts();
    // The size is tested because a lone corner always equals itself and would close the cloud at
    // the first click.
    mDone = corners.size() > 1 && SimilarPt(db(), corners.front(), corners.back());
    if (mDone)
        corners.back() = corners.front();
    else
        corners.push_back(tool()->trackPt());
    return {db(), createCloudObject_(corners)};
}

TGObject TGCloudToolDelegate::createCloudObject_(const std::vector<TGPoint>& corners) const
{
    TGObject outline(TGObjectType::poly);
    outline.SetPolygonRef(TGPolygonRef(corners));
    CloudInfoRec cloud(g2DCloudSetting, db());
    cloud.PolyToCloud(false, outline);
    return cloud.GetObjToPlace();
}

// Along a drag

TGObjectList TGCloudToolDelegate::createObjectsFreehandCloud(TGDrawingPhase phase)
{
    constexpr double kLeastStep = 2; // pixels
    // A reference, unlike the copy for corners: points added here must remain in the tool for the
    // next call.
    std::vector<TGPoint>& way = tool()->pts();
    if (phase == TGDrawingPhase::tracking &&
        LineLength(way.back(), tool()->trackPt()) > kLeastStep / db()->Zoom())
        way.push_back(tool()->trackPt());
    return {db(), createCloudObject(way, mDone)};
}

TGObject TGCloudToolDelegate::createCloudObject(const std::vector<TGPoint>& way, bool& closed) const
{
    CloudInfoRec cloud(g2DCloudSetting, db());
    // Thins the path to nodes more than mArcSize apart, measured straight from the last node. With
    // a size of 10 and points at 0, 4, 8, 12, 16 and 24 on a line, the nodes are 0, 12 and 24.
    std::vector<TGPoint> nodes{way.front()};
    for (const TGPoint& point : way)
        if (LineLength(nodes.back(), point) > cloud.mArcSize)
            nodes.push_back(point);

    // A path that ends near its start is treated as ending exactly there.
    const bool cameBack = SimilarPt(db(), way.front(), way.back());
    const TGPoint end = cameBack ? way.front() : way.back();
    closed = !SimilarPt(db(), nodes.back(), end);
    // The rest of the path, too short for a full step, gets a scallop of its own up to the end. If
    // the last node is already close to the start, it is moved onto it instead.
    if (closed)
        nodes.push_back(end);
    else if (cameBack)
        nodes.back() = end;

    // Each pair of neighboring nodes gives one step, so a single node gives an empty cloud.
    // ToggleShallow runs after the arcs are added and thus affects the next pair.
    for (size_t index = 1; index < nodes.size(); ++index) {
        cloud.BuildArcList(optionDown(), nodes[index - 1], nodes[index]);
        cloud.AddOurArcs();
        cloud.ToggleShallow();
    }
    return cloud.GetObjToPlace();
}

// Activation and controls

void TGCloudToolDelegate::becomeActive()
{
    // Must be matched by the call with false in becomeInactive.
    ActivateCloudTool(true);
}

void TGCloudToolDelegate::becomeInactive()
{
    ActivateCloudTool(false);
}

void TGCloudToolDelegate::cursorUpdate()
{
    SetBasicDrawingToolCursor();
}

std::shared_ptr<TGToolDelegateEditHandler> TGCloudToolDelegate::createEditHandler()
{
    return std::make_shared<CornerEditHandler>(EditBarText(u"Edit - Cloud"_qs), db(), this);
}

std::unique_ptr<QWidget> TGCloudToolDelegate::toolSettingsViewController()
{
    return TGCloudToolOptionsController::controller();
}

std::unique_ptr<QWidget> TGCloudToolDelegate::toolSettingsPopoverViewController()
{
    return CloudDialog::controller();
}

namespace {

// kPenCloud is not stored, since the palette's tool doesn't offer it.
const StoredSetting kCloudSetting([](SettingKeys& key) {
    key.Where("CloudSetting", g2DCloudSetting,
              [](const aCloudSetting& set) { return set.CloudType != kPenCloud; });
});

const ProceduralTool kCloudTool({
    .id = fwCloudToolID,
    .capabilities = kControlsOfAShape,
    .start = [] { g2DCloudTNum = TGPickboard::GetToolByToolID(fwCloudToolID); },
    .delegate = []() -> std::unique_ptr<CTGDrawingToolDelegate> {
        return std::make_unique<TGCloudToolDelegate>();
    },
});

} // namespace
