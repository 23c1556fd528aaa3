/*
 * Turns a drag around an axis, or a typed angle, into a shear that is previewed live and then
 * placed. A drag runs from Pressed through DoInteractiveShear to SetShearInfo, while typing runs
 * through EditShearAngle. Both paths end in AcceptShearAngle, which keeps mAngle and mMatrices in
 * step. The transformations of points, objects and bitmaps read these matrices, so Began puts the
 * axis in place first. The tool record at the end ties this to the stored settings.
 */
#include "TessagramPro/Tools/TransformPoints/ShearPts.h"

#include "TessagramPro/Bitmaps/FernBitmapMapper.h"
#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/TransformPoints/PointsSettings.h"
#include "TessagramPro/Tools/TransformPoints/PointsTools.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "Tessagramdb/DB/TGDB.h"

ShearPts::ShearPts(TGPtr<TGDB> db, const TGObject& area, const aShearPtsSet& settings)
    : PointTransform(db, area, settings.SelObjs), mSettings(settings), mEdit(db)
{
}

// The shear

void ShearPts::TransformBitmap(TGObject& bitmap, bool final) const
{
    ShearPtsMapper mapper(mMatrices);
    MapBitmap(bitmap, final, mapper);
}

void ShearPts::SetAxisPoint(TGPoint point)
{
    mAxisPoint = point;
    mMatrices.SetAboutPt(point);
}

void ShearPts::AcceptShearAngle(double angle)
{
    mAngle = angle;
    // The angle goes into one of the last two arguments, and the other stays 0. An angle of 30 is
    // passed as -30 and 0 for the horizontal axis, and as 0 and 30 for the vertical one.
    const bool level = mSettings.UseHorAxis;
    mMatrices.SetUp(mSettings.Isometric, 1, true, false, 0, 0, level ? -angle : 0, level ? 0 : angle);
}

TGPoint ShearPts::FootOnAxis(TGPoint point) const
{
    return mSettings.UseHorAxis ? TGPoint(point.h, mAxisPoint.v) : TGPoint(mAxisPoint.h, point.v);
}

/// Sets the angle by which the drag moves around the axis. Beyond the axis, the shear is the same, seen from
/// the other side.
void ShearPts::SetShearInfo(TGPoint start, TGPoint current)
{
    constexpr double kSteepest = 80;
    const TGPoint pivot = FootOnAxis(start);
    const double swing = GetDeltaAngle(GetAngle(pivot, start), GetAngle(pivot, current));
    // The remainder folds the swing into -90 to 90, so a swing of 170 degrees, which has crossed
    // the axis, counts as -10. The limit then turns 85 into 80, because the tangent of a shear
    // angle grows without bound toward 90.
    AcceptShearAngle(std::clamp(std::remainder(swing, 180), -kSteepest, kSteepest));
}

// The gesture

PointTransform::Next ShearPts::Began()
{
    SetAxisPoint(GetBBoxCtr());
    mEdit.SetUpAngle(GetTessagramProLocalizedCStr255(u"Edit - Angle"_qs), FernAngle::opening);
    ShowAngleOnly(mEdit, 0);
    return Next::goOn;
}

bool ShearPts::GoodMouseShearPt(TGPoint point) const
{
    // At zoom 2, a point 3 units from the axis is 6 pixels away and will do, while one 2 units
    // away is exactly 4 and won't. Closer in, pivot and start nearly coincide, and SetShearInfo
    // would have no steady starting angle.
    constexpr double kLeastLever = 4; // pixels
    return LineLength(point, FootOnAxis(point)) * mDB->Zoom() > kLeastLever;
}

QCursor ShearPts::GhostCursor(bool withOption) const
{
    if (withOption)
        return Fernworks::pickCtr();
    if (!GoodMouseShearPt(mPointer))
        return Fernworks::whitePenDrag();
    return mSettings.UseHorAxis ? Fernworks::penDragLeftRight() : Fernworks::penDragUpDown();
}

void ShearPts::UpdateMoreStuff(TGStrokeworks* env)
{
    TGObject axis(TGObjectType::guideLine);
    axis.SetLinePts(mAxisPoint, mAxisPoint + (mSettings.UseHorAxis ? TGPoint(100, 0) : TGPoint(0, 100)));
    FrameGuideLine(mDB, env, axis);
}

bool ShearPts::EditShearAngle()
{
    // The field edits a copy, so that mAngle and the matrices change together. A typed 190 becomes
    // 10, but the drag's limit of 80 doesn't apply here, so 85 stays 85.
    double angle = mAngle;
    return Type(
        mEdit, [&] { AcceptShearAngle(std::remainder(angle, 180)); }, [&] { return mEdit.EditAngle(angle); });
}

PointTransform::Next ShearPts::Tabbed()
{
    if (!EditShearAngle())
        return Next::done;
    return mAngle == 0 ? Next::goOn : Place();
}

PointTransform::Next ShearPts::Pressed(bool withOption)
{
    if (withOption) {
        SetAxisPoint(mPointer);
        PlayPickSound();
        return Next::goOn;
    }
    if (GoodMouseShearPt(mPointer))
        return DoInteractiveShear();
    BMU::TGSysBeep();
    return Next::done;
}

PointTransform::Next ShearPts::DoInteractiveShear()
{
    TGPoint start, current;
    bool asObjects = false;
    SetUpTool(mDB, mPointer, start, current, asObjects);
    const Ending ending = TrackTwoPhases(mPointer, start, current, [&](Phase) {
        mLoop.Scroll();
        // The ghosts show the angle from the pass before, since the new mouse position is read
        // after drawing.
        mBuffer.Show([&](TGStrokeworks* env) {
            DrawGhosts(env, asObjects);
            UpdateMoreStuff(env);
        });
        ShowAngleOnly(mEdit, mAngle);
        mLoop.NewTGMouseONoToggle(asObjects, current);
        SetShearInfo(start, current);
        return TypeOnTab([this] { return EditShearAngle(); });
    });
    // A shear by 0 would change nothing, so it isn't placed.
    return IsMeant(ending, start, current) && mAngle != 0 ? Place() : Next::done;
}

// The tool

namespace {

bool DoShearPtsTool(TGPtr<TGDB> db, TGPoint)
{
    return PressWithPointsTool(db, gShearPtsSet.SelObjs, [&](const TGObject& area) {
        return ShearPts(db, area, gShearPtsSet).MarchingAntsLoop();
    });
}

const StoredSetting kStored("ShearPtsSet", gShearPtsSet);

const ProceduralTool kShearPtsTool({
    .id = fwShearPointsToolID,
    .press = DoShearPtsTool,
    .hover = [](TGPtr<TGDB> db, bool active) { HoverWithPointsTool(db, active, gShearPtsSet.SelObjs); },
    .cursor = [] { SetPointsToolCursor(gShearPtsSet.SelObjs); },
    .dock =
        [] {
            return std::vector{ToolDock::Segments(kSelectedPoints, gShearPtsSet.SelObjs),
                               ToolDock::Segments(kShearAxis, TrueFirst(gShearPtsSet.UseHorAxis))};
        },
    .options =
        [](FWDialog& dialog) {
            dialog.check({"Isometric", "Isometric"}, dialog.Edit(gShearPtsSet).Isometric);
        },
});

} // namespace
