/*
 * Places copies of an object along a spiral that runs from an outer point toward the center. The
 * constructor works out how many copies there are, from a number, an angle or the object's own
 * width. After that, SwirlAnObj changes the copy it is given: Scale and Placement say how large it
 * is and where its middle goes, and the settings decide whether it also shrinks, turns, gets a
 * thinner pen or changes color.
 */
#include "TessagramPro/Tools/Freehand/SwirlInfo.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Runtime/SelectionTools.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Freehand/SpiralDraw.h"
#include "Tessagramdb/Attributes/Changes/ShownAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

constexpr double kMostCopies = 32767;
constexpr double kTooNear = 2; // to the center

bool ShowsColor(const TGSharedResource<TGPattern>& pattern)
{
    return pattern != kNonePat() && pattern != kWhitePat();
}

} // namespace

void aSwirlRec::Keys(SettingKeys& key)
{
    key("TheMode", TheMode, 0, int(SwirlMode::touching));
    key.AboveZero("RepeatAngle", RepeatAngle);
    key.AboveZero("DistSpacing", DistSpacing);
    key("NbrDistributes", NbrDistributes, 1);
    key("NbrWinds", NbrWinds, 0, kMostTurns);
    key("TrueInnerRadius", TrueInnerRadius, 0);
    key("IsLogthic", IsLogthic);
    key("RotateItems", RotateItems);
    key("ScaleItems", ScaleItems);
    key("ScalePenSize", ScalePenSize);
    key("BlendColors", BlendColors);
    key("TheBlendColor", TheBlendColor);
    key("BringForward", BringForward);
    key("Helical", Helical);
}

// A logarithmic spiral can't reach radius 0, because its radius shrinks by a ratio. With an inner
// radius of 0 it ends at kTooNear from the center instead.
SwirlInfo::SwirlInfo(TGPtr<TGDB> db, const aSwirlRec& settings, TGPoint outer, TGPoint centre, double total,
                     const TGObject& seed)
    : mSet(settings), mOuter(outer), mCentre(centre), mTotal(total), mRadius(LineLength(centre, outer)),
      mEndRadius(settings.IsLogthic && settings.TrueInnerRadius == 0
                     ? kTooNear
                     : ScaleToLocal(db, settings.TrueInnerRadius))
{
    // Written with a negation so that a radius that is not a number is turned away, too.
    if (!(mRadius > kTooNear) || total == 0)
        return;
    if (mSet.TheMode == SwirlMode::byNumber)
        mWhole = mSet.NbrDistributes;
    else if (mSet.TheMode == SwirlMode::byAngle && mSet.RepeatAngle > 0)
        mWhole = WholeSteps(total, mSet.RepeatAngle);
    else if (mSet.TheMode == SwirlMode::touching && mSet.DistSpacing > 0)
        CalcDuplicateSpacing(seed);
    // The cap comes before the conversion, so that a huge count can't overflow a long. A fraction
    // is cut off: 94.6 gives 94 copies, and as that differs from mWhole, the last copy is kept
    // below.
    mCount = long(std::min(mWhole, kMostCopies));
    // A copy that has shrunk to nothing doesn't count.
    if (mSet.ScaleItems && mEndRadius == 0 && mCount == mWhole)
        --mCount;
}

// Finds the angle that one copy takes up as seen from the center. For a middle 100 from the
// center, a width of 20 across the radius and a spacing of 1, the edge is 10 away. That is about
// 5.7 degrees, doubled to 11.4, so three turns hold about 94.6 copies.
void SwirlInfo::CalcDuplicateSpacing(const TGObject& seed)
{
    constexpr double kNearStart = 0.02, kLeastAngle = 0.5;
    // A point 2% along the spiral shows the direction in which it sets out.
    const TGPoint probe = RadialPt(mCentre, GetAngle(mCentre, mOuter) - kNearStart * mTotal,
                                   SpiralRadius(mRadius, mEndRadius, mSet.IsLogthic, kNearStart));
    const double direction = GetAngle(mOuter, probe);
    // Turning a copy lets the width of its bounds stand for the object's extent along the spiral.
    TGObject turned = seed.Copy();
    RotateTheObj(nullptr, &turned, direction, mOuter);
    const TGPoint middle = seed.Bounds().MidPt();
    const TGPoint edge = RadialPt(middle, direction, mSet.DistSpacing * turned.Bounds().Width() / 2);
    const double angle = std::abs(2 * GetDeltaAngle(GetAngle(mCentre, middle), GetAngle(mCentre, edge)));
    // The least angle prevents a division by zero for an object without width, and limits three
    // turns to 1080 / 0.5 = 2160.
    mWhole = std::abs(mTotal) / std::max(angle, kLeastAngle);
}

// The size relative to the outer end. Halfway from radius 100 to 20, an evenly spaced spiral has
// radius 60 and scale 0.6, a logarithmic one about 0.45.
double SwirlInfo::Scale(long number) const
{
    return SpiralRadius(mRadius, mEndRadius, mSet.IsLogthic, Share(number)) / mRadius;
}

QTransform SwirlInfo::Placement(long number) const
{
    const double scale = Scale(number);
    // QTransform products apply from left to right: the center moves to the origin, scaling and
    // turning happen there, and then it moves back.
    return QTransform::fromTranslate(-mCentre.h, -mCentre.v) * QTransform::fromScale(scale, scale) *
           QTransform().rotate(-Rotation(number)) * QTransform::fromTranslate(mCentre.h, mCentre.v);
}

void SwirlInfo::SwirlAnObj(TGPtr<TGDB> db, TGObject& object, long number) const
{
    SwirlObj(db, object, number, object.Bounds().MidPt());
}

void SwirlInfo::SwirlObj(TGPtr<TGDB> db, TGObject& object, long number, TGPoint middle) const
{
    // Members get the middle of the whole group, not their own, so they keep their arrangement.
    if (HasMembers(object)) {
        object.SetSpecialGroupKind(TGGroupType::plain);
        if (object.ObjectType() == TGObjectType::xtnlGrp) {
            object.GroupData().SetData({});
            object.SetObjectType(TGObjectType::grp);
        }
        for (TGObject& member : object.GroupList())
            SwirlObj(db, member, number, middle);
        return;
    }
    const double scale = Scale(number);
    // The middle follows the spiral even if the settings keep the object's size and direction.
    const TGPoint target = Placement(number).map(middle);
    if (mSet.ScaleItems) {
        const ScaleTextSaver withText;
        ScaleTheObj(object, false, scale, scale, middle);
    }
    if (mSet.RotateItems)
        RotateTheObj(db, &object, -Rotation(number), middle);
    // Scaling and turning were done about the middle, so it is still in place and this offset
    // brings it to the target.
    object.Offset(db, target - middle);
    if (!mSet.ScaleItems || scale >= 1)
        return;
    if (mSet.ScalePenSize)
        ScaleObjectPenSize(scale, object);
    if (mSet.BlendColors)
        ScaleObjectColor(scale, object);
}

/// Blends in more of the chosen color the smaller the copy is.
void SwirlInfo::ScaleObjectColor(double scale, TGObject& object) const
{
    const auto blended = [&](const TGSharedResource<TGColor>& color) {
        return BlendColors(mSet.TheBlendColor, FernColor(color).RGB(), scale);
    };
    if (PenColorRelevant(object) && ShowsColor(object.PenPattern()))
        SetObjectPenColor(blended(ShownAttributes(object)->PenColor()), object);
    if (FillColorRelevant(object) && ShowsColor(object.FillPattern()))
        object.SetFillColor(FernColor(blended(object.FillColor())).ColorRef());
}
