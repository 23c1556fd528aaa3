/*
 * Scales the gathered points about a centre, with one factor for both axes or one for each. Began
 * sets up the edit bar and puts the centre in the middle of the points, and an Alt press moves it.
 * A drag or typed percentages then set mFactors, which TransformPt and TransformWholeObj apply to
 * the ghosts and to the final objects. Both ways end in PlaceScale, which refuses unusable
 * factors.
 */
#include "TessagramPro/Tools/TransformPoints/ScalePts.h"

#include "BMUtilities/NumberStrings.h"
#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Feedback/ToolHandles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/TransformPoints/PointsSettings.h"
#include "TessagramPro/Tools/TransformPoints/PointsTools.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

constexpr double kPercent = 100;

// Dropping the signs means that dragging past the centre enlarges or shrinks but doesn't mirror:
// (-2, 0.5) becomes (2, 0.5).
TGPoint Sizes(TGPoint signedPair)
{
    return {std::abs(signedPair.h), std::abs(signedPair.v)};
}

} // namespace

ScalePts::ScalePts(TGPtr<TGDB> db, const TGObject& area, const aScalePtsSet& settings)
    : PointTransform(db, area, settings.SelObjs), mUniform(settings.Uniform), mEdit(db)
{
}

// The scaling

void ScalePts::TransformPt(TGPoint& point) const
{
    ScalePtAbout(point, mFactors.h, mFactors.v, mCentre);
}

void ScalePts::TransformWholeObj(TGObject& object) const
{
    ScaleTheObj(object, false, mFactors.h, mFactors.v, mCentre);
}

void ScalePts::SetScaleInfo(TGPoint start, TGPoint current)
{
    // The ratio compares distances from the centre: a start 10 away and a pointer 25 away give
    // 2.5. With separate factors each axis has its own quotient, so offsets of (20, 20) and (30,
    // -10) give 1.5 and 0.5. Start must not lie on the centre, which is why Pressed first asks
    // GoodMouseScalePt.
    const double ratio = LineLength(mCentre, current) / LineLength(mCentre, start);
    mFactors = mUniform ? TGPoint(ratio, ratio) : Sizes((current - mCentre) / (start - mCentre));
}

bool ScalePts::FactorsAreUsable() const
{
    return GoodScaleFactor(mFactors.h) && GoodScaleFactor(mFactors.v);
}

PointTransform::Next ScalePts::PlaceScale()
{
    // Unchanged size ends the tool without placing anything, and without the beep for a bad
    // factor.
    if (FactorsAreUsable())
        return mFactors == TGPoint(1, 1) ? Next::done : Place();
    BMU::TGSysBeep();
    return Next::done;
}

// The edit bar

void ScalePts::ShowScaleInfo()
{
    const TGPoint percent = mFactors * kPercent;
    ShowLocRec(mDB, kShowX, kShowY, NumToString(percent.h), NumToString(percent.v), kPercentSuffix,
               kPercentSuffix);
    // The number of values must match the fields that Began set up, which also depend on mUniform.
    mUniform ? mEdit.ShowOneReal(percent.h) : mEdit.ShowTwoReals(percent.h, percent.v);
}

bool ScalePts::EditTheScale()
{
    // Both lambdas share this variable: the edit bar writes it and the first lambda reads it. A
    // uniform scale copies the one value to both axes, and a typed -50 becomes a factor of 0.5.
    TGPoint percent = mFactors * kPercent;
    return Type(
        mEdit,
        [&] {
            mFactors = Sizes({percent.h, mUniform ? percent.h : percent.v}) / kPercent;
        },
        [&] { return mUniform ? mEdit.EditOneReal(percent.h) : mEdit.EditTwoReals(percent.h, percent.v); });
}

// The gesture

PointTransform::Next ScalePts::Began()
{
    const auto text = [](const char* key) { return GetTessagramProLocalizedCStr255(QString::fromUtf8(key)); };
    if (mUniform)
        mEdit.SetUpOneReal(text("Edit - Scale %"), text("Scale:"));
    else
        mEdit.SetUpTwoReals(text("Edit - Scale %"), text("Scale X:"), text("Scale Y:"));
    // The centre and the edit fields must be ready before ShowScaleInfo fills in the starting 100
    // percent.
    mCentre = GetBBoxCtr();
    ShowScaleInfo();
    return Next::goOn;
}

/// Whether the point is far enough from the center to calculate each factor.
bool ScalePts::GoodMouseScalePt(TGPoint point) const
{
    constexpr double kLeastLever = 4; // pixels
    // The distance is measured on screen: 3 units at zoom 2 are 6 pixels, which is enough. A
    // uniform scale needs only one long side, while separate factors divide by both, so the
    // shorter one counts.
    const TGPoint lever = Sizes(point - mCentre) * mDB->Zoom();
    return (mUniform ? std::max(lever.h, lever.v) : std::min(lever.h, lever.v)) > kLeastLever;
}

QCursor ScalePts::GhostCursor(bool withOption) const
{
    if (withOption)
        return Fernworks::pickCtr();
    // The white pen warns that a press here would only beep and end the tool.
    return GoodMouseScalePt(mPointer) ? Fernworks::penDrag() : Fernworks::whitePenDrag();
}

void ScalePts::UpdateMoreStuff(TGStrokeworks* env)
{
    DrawCenterHndl(env, mCentre);
}

PointTransform::Next ScalePts::Tabbed()
{
    if (!EditTheScale())
        return Next::done;
    if (FactorsAreUsable())
        return PlaceScale();
    // Unusable typed factors don't end the tool. They go back to 1, so the user can type again or
    // drag.
    BMU::TGSysBeep();
    SetScaleStretch(1, 1);
    ShowScaleInfo();
    return Next::goOn;
}

PointTransform::Next ScalePts::Pressed(bool withOption)
{
    if (withOption) {
        // Only the centre changes. The loop goes on, and the next press without Alt drags from
        // this centre.
        mCentre = mPointer;
        PlayPickSound();
        return Next::goOn;
    }
    if (GoodMouseScalePt(mPointer))
        return DoInteractiveScale();
    BMU::TGSysBeep();
    return Next::done;
}

PointTransform::Next ScalePts::DoInteractiveScale()
{
    TGPoint start, current;
    bool asObjects = false, shift = false;
    SetUpToolS(mDB, mPointer, start, current, asObjects, shift);
    const Ending ending = TrackTwoPhases(mPointer, start, current, [&](Phase) {
        mLoop.Scroll();
        mBuffer.Show([&](TGStrokeworks* env) {
            // With unusable factors the ghosts are left out, but the centre mark stays visible.
            if (FactorsAreUsable())
                DrawGhosts(env, asObjects);
            UpdateMoreStuff(env);
        });
        ShowScaleInfo();
        mLoop.NewTGMouseOSNoToggle(asObjects, shift, current);
        // Shift has an effect only with separate factors, and must adjust the pointer before
        // SetScaleInfo reads it.
        if (shift && !mUniform)
            current = FernPerpendicularPt(current, mCentre, start);
        SetScaleInfo(start, current);
        return TypeOnTab([this] { return EditTheScale(); });
    });
    // A gesture that wasn't meant ends the tool without placing, even if mFactors has changed.
    return IsMeant(ending, start, current) ? PlaceScale() : Next::done;
}

// The tool

namespace {

bool DoScalePtsTool(TGPtr<TGDB> db, TGPoint)
{
    return PressWithPointsTool(db, gScalePtsSet.SelObjs, [&](const TGObject& area) {
        // This must live until the loop returns, since objects are placed inside it.
        const ScaleTextSaver withText;
        return ScalePts(db, area, gScalePtsSet).MarchingAntsLoop();
    });
}

const StoredSetting kStored("ScalePtsSet", gScalePtsSet);

const ProceduralTool kScalePtsTool({
    .id = fwScalePointsToolID,
    .press = DoScalePtsTool,
    .hover = [](TGPtr<TGDB> db, bool active) { HoverWithPointsTool(db, active, gScalePtsSet.SelObjs); },
    .cursor = [] { SetPointsToolCursor(gScalePtsSet.SelObjs); },
    .dock = [] { return std::vector{ToolDock::Segments(kSelectedPoints, gScalePtsSet.SelObjs)}; },
    .options =
        [](FWDialog& dialog) {
            dialog.check({"Uniform", "Uniform"}, dialog.Edit(gScalePtsSet).Uniform);
        },
});

} // namespace
