/*
 * Builds angular dimensions from a centre, two measured points and a place for the arc, and turns
 * them back into plain arcs. MakeAngularDimension runs the whole path: CalcArcAngles finds the
 * arc, SetArcExtLine the extension lines, and aDimArcInfoRec converts the arc and collects the
 * parts in a group. A radius of 0 tells the later steps that there is nothing to build. Angles
 * from GetAngle and the settings are in degrees and become radians on their way into an object.
 */
#include "TessagramPro/Tools/Dimensions/AngularDimensions.h"

#include "QuorCommon/Turns.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Text/TextLooks.h"
#include "TessagramPro/Tools/Dimensions/DimLineText.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

/// Returns the user's text, with a placeholder for the value that the drawing fills in.
QString TemplateOf(const QString& userString)
{
    QString prefix, suffix;
    bool showValue = false;
    ParseUsersStr(userString, prefix, suffix, showValue);
    // If the value is shown, the prefix "R" and the suffix " typ" give "R", two marker characters
    // and " typ". Otherwise the two texts are simply joined.
    return prefix + (showValue ? QString(2, dimensionMarker) : QString()) + suffix;
}

void SetArcLike(const TGObject& source, TGObject& arc)
{
    arc.SetUnRtRect(source.UnRtRect());
    arc.SetRotationAngle(source.RotationAngle());
    arc.SetStartAngle(source.StartAngle());
    arc.SetArcAngle(source.ArcAngle());
}

} // namespace

aDimArcInfoRec::aDimArcInfoRec(TGPtr<TGDB> db, const aDimArcRec& settings) : mDB(db), mSettings(settings)
{
    GetTextDefault(db, mFont, mTextSize);
}

void aDimArcInfoRec::CheckArcArrowsIn(const TGObject& arc, bool wanted)
{
    // Angle in radians times the radius, which is half the width: a quarter circle in a rectangle
    // 200 wide is about 1.57 * 100 = 157 long. The sign of the sweep doesn't matter.
    const double length = std::abs(arc.ArcAngle()) * arc.UnRtRect().Width() / 2;
    mArrowsInside = wanted && length >= mDB->DimensionSetup().MinInsideLen();
}

void aDimArcInfoRec::ArcToDimArc(const TGObject& arc, TGObject& dimension) const
{
    using Flag = TGDimensionDataRef;
    // A local keeps the source, so that a caller may pass the same object twice. The next
    // assignment would otherwise replace it before SetArcLike reads its geometry.
    const TGObject source = arc;
    dimension = NewObjectLike(source, T::dimArc);
    SetArcLike(source, dimension);
    dimension.SetTextFont(mFont);
    dimension.SetTextSize(mTextSize);
    dimension.SetUnits(kPlainAngle);
    dimension.SetAccuracy(mSettings.angAccuracy);
    dimension.SetDimFlag(Flag::rotatedText, mSettings.RotText);
    dimension.SetDimFlag(Flag::textInArc, true);
    // Set for arrows outside, too: those are separate parts of the group.
    dimension.SetDimFlag(Flag::arrowsInside, true);
    dimension.SetTextJustification(kTextCentered);
    dimension.SetNumTolerances(mSettings.DimStyle);
    dimension.SetTolerance1(DegToRad(mSettings.Tol1Ang));
    dimension.SetTolerance2(DegToRad(mSettings.Tol2Ang));
    dimension.SetDimText(TemplateOf(mSettings.UsersStr));
    DimArc(mDB, dimension);
}

void aDimArcInfoRec::CreateDimArcGroup(const TGObject& arc, const TGObject& firstExtension,
                                       const TGObject& secondExtension, TGObject& group) const
{
    TGObject measuring;
    ArcToDimArc(arc, measuring);
    group = TGObject(T::grp);
    group.SetSpecialGroupKind(TGGroupType::angDim);
    // The group starts with five parts in this order, also when an extension line is empty. The
    // extension lines are copied, so the group doesn't share them with the caller.
    for (const TGObject& part : {measuring, firstExtension.Copy(), secondExtension.Copy(),
                                 NewToolObject(T::empty), NewToolObject(T::empty)})
        SelectAppendObj(part, group.GroupList());
    if (!mArrowsInside)
        InitDimArcArrowsOutside(group);
}

void CalcArcAngles(TGPoint centre, TGPoint p1, TGPoint p2, TGPoint p3, double& radius, TGObject& arc)
{
    constexpr double kLeastRadius = 1.5;
    radius = LineLength(centre, p3);
    if (radius < kLeastRadius) {
        radius = 0;
        return;
    }
    // The sweep runs from p1 to p2 with growing angles. Directions of 80 and 100 degrees become 10
    // and -10, so the end is raised to 350 and the arc covers 340 degrees. With the points swapped
    // it covers 20.
    const double start = DegToRad(90 - GetAngle(centre, p1)), end = DegToRad(90 - GetAngle(centre, p2));
    SetAngDimArc(arc, centre, p3, start, end < start ? end + 2 * kPi : end);
}

void SetArcExtLine(double gap, double extend, double radius, TGPoint centre, TGPoint end, TGObject& line)
{
    // With the point 50 from the centre, a gap of 5, an extension of 8 and a radius of 100, the
    // line runs from 55 to 108. At a radius of 55 or less nothing is left to draw.
    const double length = LineLength(centre, end) + gap;
    if (radius <= length) {
        line.SetObjectType(T::empty);
        return;
    }
    const double angle = GetAngle(centre, end);
    line.SetObjectType(T::line);
    line.SetLinePts(RadialPt(centre, angle, length), RadialPt(centre, angle, radius + extend));
}

TGObject NewDimensionArc()
{
    TGObject arc = NewToolObject(T::arc);
    arc.SetArrowAtStart(true);
    arc.SetArrowAtEnd(true);
    return arc;
}

TGObject MakeAngularDimension(TGPtr<TGDB> db, const aDimArcRec& settings, TGPoint centre, TGPoint end1,
                              TGPoint end2, TGPoint place, bool arrowsInside)
{
    TGObject arc = NewDimensionArc(), group;
    double radius = 0;
    CalcArcAngles(centre, end1, end2, place, radius, arc);
    if (radius == 0)
        return group;
    const auto extension = [&](TGPoint end) {
        TGObject line = NewObjectWithoutArrows(T::line);
        SetArcExtLine(db->DimensionSetup().WitShort(), db->DimensionSetup().WitnessExtend(), radius, centre,
                      end, line);
        return line;
    };
    aDimArcInfoRec info(db, settings);
    // Must come before CreateDimArcGroup, which reads the arrow position stored here.
    info.CheckArcArrowsIn(arc, arrowsInside);
    info.CreateDimArcGroup(arc, extension(end1), extension(end2), group);
    return group;
}

void DimArcToArc(const TGObject& dimension, TGObject& arc)
{
    const TGObject source = dimension;
    arc = NewObjectLike(source, T::arc);
    SetArcLike(source, arc);
    arc.SetFillPattern(kNonePat());
}
