/*
 * Builds a section line as a group from a plain line and the tool's settings. LineToSectionLine
 * stores the ends, the side and the angle in the job, and the other methods derive their points
 * from these and append their parts to the shared mMembers. A mechanical section line gets a
 * cutting line, legs and labels, and an architectural one a tail, an optional pointer, a circle,
 * dividers and labels. The order of appending is part of the stored format: GetModSectInfo
 * recognizes parts by their position, so reordering the calls would make the result unreadable for
 * reshaping.
 */
#include "TessagramPro/Tools/Marks/SectionLineJob.h"

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Text/TextLooks.h"
#include "TessagramPro/Text/ToolTexts.h"
#include "TessagramPro/Tools/Marks/SectionLabels.h"
#include "TessagramPro/Tools/Marks/SectionLineFormat.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using Platform::Font;
using Platform::TextAlignment;
using T = TGObjectType;

namespace {

void SetArrows(TGObject& object, bool atStart, bool atEnd)
{
    object.SetArrowAtStart(atStart);
    object.SetArrowAtEnd(atEnd);
}

TGObject LineWithoutArrows(TGPoint from, TGPoint to)
{
    TGObject line = NewObjectWithoutArrows(T::line);
    line.SetLinePts(from, to);
    return line;
}

void SetSolid(TGObject& object)
{
    object.SetDash({});
    object.SetPenPattern(kBlackPat());
}

void SetPoints(TGObject& polygon, const std::vector<TGPoint>& points, bool closed)
{
    polygon.SetPolygonRef(TGPolygonRef(points));
    polygon.SetClosed(closed);
}

/// Returns a part in the normal line style, with the color of the tail.
TGObject BubblePart(T kind, const TGObject& tail)
{
    TGObject part = NewToolObject(kind);
    GetNormalStyle(&part);
    RemoveArrows(part);
    part.SetPenColor(tail.PenColor());
    return part;
}

// Takes the pen color as it is now, so the pen color has to be set before this call.
void FillSolid(TGObject& object)
{
    object.SetFillPattern(kBlackPat());
    object.SetFillColor(object.PenColor());
}

void SetFont(double size, bool bold, bool italic, TGTextStyleRecord& style)
{
    const auto traits = quint32((bold ? Font::Bold : 0) | (italic ? Font::Italic : 0));
    // Bold and italic are removed first, otherwise a style that already had them would keep them
    // when the settings turn them off.
    style.SetFont(style.Font().WithoutTraits(Font::AllTraits).WithTraits(traits).WithSize(size));
}

} // namespace

SectionSide UpperSide(TGPoint from, TGPoint to, SectionSide before)
{
    // A line that runs to the left has its upper side on its right, and one that runs to the right
    // has it on its left. A vertical line has no upper side and keeps the previous one.
    return from.h == to.h ? before : from.h > to.h ? SectionSide::right : SectionSide::left;
}

bool SectionLineJob::LineToSectionLine(TGPtr<TGDB> db, const TGObject& line, SectionSide side,
                                       TGObject& section)
{
    constexpr double kLeastLength = 31.5;
    const bool isMechanical = IsMechanical(mSet.SectType);
    mFrom = line.Line().p1;
    mTo = line.Line().p2;
    mSide = side;
    mAngle = GetAngle(mFrom, mTo);
    // Cleared before the length is checked, so the caller gets an empty object along with false.
    section = {};
    // A line of exactly the minimum length is refused as well. For a mechanical section line, this
    // means 31.5 points.
    if (!(LineLength(mFrom, mTo) > (isMechanical ? kLeastLength : mSet.GetMinLength(Radius()))))
        return false;
    InitXTNLObj(XTNLObjectUUID::SectLineObjID, section);
    // Taken after the group was set up, because the parts are appended to this list and not handed
    // over later.
    mMembers = section.GroupList();
    isMechanical ? MakeMechSectionLine(db) : MakeArchSectionLine();
    StuffSectionInfo({mSet.SectType, mSet.TailType}, section);
    return true;
}

// Mechanical

void SectionLineJob::MakeMechSectionLine(TGPtr<TGDB> db)
{
    constexpr double kUsualArrow = 9;
    const TGObject cuttingLine = LineWithoutArrows(mFrom, mTo);
    // The legs are twice as long as the arrow, which is 18 points if the line has no arrow to
    // measure.
    const double arrow = cuttingLine.Arrow1() ? cuttingLine.Arrow1()->Location().Length() : kUsualArrow;
    SelectAppendObj(cuttingLine, mMembers);
    AppendLeg(mFrom, mTo, arrow * 2, true, cuttingLine);
    AppendLeg(mTo, mFrom, arrow * 2, false, cuttingLine);
    // The labels come last, the one at the start before the other. They are placed from the same
    // tips as the legs, twice the arrow length across from each end.
    for (const TGPoint& end : {mFrom, mTo})
        SelectAppendObj(GetOurTextObj(db, end, RadialPt(end, Across(), arrow * 2)), mMembers);
}

/// Adds a leg: from its tip to the end of the cutting line, and a short way along that line. The second leg
/// has the opposite direction.
void SectionLineJob::AppendLeg(TGPoint end, TGPoint inwards, double length, bool isFirst,
                               const TGObject& cuttingLine)
{
    constexpr double kStub = 5;
    TGObject leg = NewToolObject(T::poly);
    SetArrows(leg, isFirst, !isFirst);
    SetSolid(leg);
    leg.SetPenColor(cuttingLine.PenColor());
    leg.SetFillPattern(kNonePat());
    // From tip to stub. For a leg at (100, 0) with the line coming from (0, 0), the stub ends at
    // (95, 0).
    std::vector points{RadialPt(end, Across(), length), end, RadialPt(end, GetAngle(end, inwards), kStub)};
    // Reversed, the second leg ends at its tip, which is where its arrow was switched on. Readers
    // of the format expect the tip at point 0 in the first leg and at point 2 in the second.
    if (!isFirst)
        std::ranges::reverse(points);
    SetPoints(leg, points, false);
    SelectAppendObj(leg, mMembers);
}

TGObject SectionLineJob::GetOurTextObj(TGPtr<TGDB> db, TGPoint end, TGPoint tip) const
{
    TGTextStyleRecord style = GetToolTextAttributes(db, CurrentTool());
    SetFont(mSet.MechFontSize, mSet.MechFontBold, mSet.MechFontItal, style);
    style.SetAlignment(TextAlignment::Center);
    TGObject label;
    // The location can stay empty, because PlaceSectionLabel moves the label. The text and its
    // style must be complete by then, since its size is measured there.
    GetATextObj(mSet.DetStr, style, {}, label);
    label.SetFillPattern(kNonePat());
    PlaceSectionLabel(mSet.SectType, end, tip, label);
    return label;
}

// Architectural

double SectionLineJob::Radius() const
{
    // The settings hold diameters. A type other than the one-label and two-label bubble uses the
    // third.
    return (mSet.SectType == kSectOneLabelBubble   ? mSet.B1Dia
            : mSet.SectType == kSectTwoLabelBubble ? mSet.B2Dia
                                                   : mSet.B3Dia) /
           2;
}

void SectionLineJob::MakeArchSectionLine()
{
    using AppendTail = TGObject (SectionLineJob::*)(TGPoint);
    // Indexed by the tail type, so the order must match SectionTail: plain, dashed, hook, flag.
    static constexpr AppendTail kTails[] = {
        &SectionLineJob::AppendNoTailLine, &SectionLineJob::AppendDashTailLine,
        &SectionLineJob::AppendStdTailLine, &SectionLineJob::AppendCalTailLine};
    // The tail ends at the rim and not in the center. With the bubble at (100, 0), a radius of 12
    // and a line from (0, 0), this is (88, 0).
    const TGPoint edge = RadialPt(mTo, mAngle + 180, Radius());
    // The object returned is the part of the tail that reaches the bubble. The parts added after
    // it take their color from it.
    const TGObject tail = (this->*kTails[std::clamp<qint32>(mSet.TailType, 0, 3)])(edge);
    if (mSet.ArrType != 0)
        AppendArrow(tail);
    const TGObject circle = AppendCircle(tail);
    AppendLabels(tail, circle);
}

TGObject SectionLineJob::AppendNoTailLine(TGPoint edge)
{
    const TGObject tail = LineWithoutArrows(mFrom, edge);
    SelectAppendObj(tail, mMembers);
    return tail;
}

TGObject SectionLineJob::AppendDashTailLine(TGPoint edge)
{
    constexpr double kStub = 9, kGap = 6;
    TGObject stub = LineWithoutArrows(mFrom, RadialPt(mFrom, mAngle, kStub));
    SetSolid(stub);
    SelectAppendObj(stub, mMembers);
    // The second line starts 15 points from the start, after the solid stub of 9 and the gap of 6.
    // It keeps the dash of the tool, so only the stub is certain to be solid.
    const TGObject rest = LineWithoutArrows(RadialPt(mFrom, mAngle, kStub + kGap), edge);
    SelectAppendObj(rest, mMembers);
    return rest;
}

TGObject SectionLineJob::AppendStdTailLine(TGPoint edge)
{
    constexpr double kUsualHook = 10;
    // Without a pointer on the bubble, the hook carries the arrow instead and is as long as the
    // radius. With a pointer, it is a plain hook of 10 points.
    const bool hasArrow = mSet.ArrType == 0;
    TGObject tail = NewToolObject(T::poly);
    SetArrows(tail, hasArrow, false);
    tail.SetFillPattern(kNonePat());
    // Free end, start, rim. Reading and reshaping rely on this order: point 0 is flipped, point 1
    // is the start, and the last one follows the bubble.
    SetPoints(tail, {RadialPt(mFrom, Across(), hasArrow ? Radius() : kUsualHook), mFrom, edge}, false);
    SelectAppendObj(tail, mMembers);
    return tail;
}

/// The flag is a triangle, half of a square, with its long side on the tail.
TGObject SectionLineJob::AppendCalTailLine(TGPoint edge)
{
    const TGObject tail = AppendNoTailLine(edge);
    const double diagonal = Radius() * std::numbers::sqrt2, side = diagonal * 0.75;
    const double turn = mSide == SectionSide::right ? -45 : 45;
    // The diagonal at 45° puts the corner one radius along the line and one radius beside it. With
    // a radius of 10, that is 10 and 10. The corner is also the first point, from which the flag's
    // side is read later.
    const TGPoint corner = RadialPt(mFrom, mAngle + turn, diagonal);
    TGObject flag = BubblePart(T::poly, tail);
    FillSolid(flag);
    SetPoints(
        flag,
        {corner, RadialPt(corner, mAngle + turn + 180, side), RadialPt(corner, mAngle - turn, side), corner},
        true);
    SelectAppendObj(flag, mMembers);
    // Returns the line and not the flag, since the line is what reaches the bubble.
    return tail;
}

/// Adds the pointer. It fills the space between the bubble and its tangents from the tip, or is a triangle
/// over the whole diameter.
void SectionLineJob::AppendArrow(const TGObject& tail)
{
    constexpr int kSteps = 36;
    const bool isHalf = mSet.ArrType == 2;
    // A tip at √2 times the radius has tangents that touch the circle 45° to either side of it,
    // which is why half is 45 for the smaller pointer. With a radius of 10, the tip is 14.14 from
    // the center.
    const double reach = Radius() * std::numbers::sqrt2, across = Across(), half = isHalf ? 90 : 45;
    const TGPoint tip = RadialPt(mTo, across, reach);
    std::vector points{tip};
    // The triangle has two more corners, 90° to either side of the tip and equally far from the
    // center. Its short sides then touch the circle.
    if (isHalf)
        points.push_back(RadialPt(mTo, across + half, reach));
    // Follows the rim from one side to the other in 37 points, 2.5° apart, or 5° for the triangle.
    // As half is a double, the division isn't rounded.
    for (int step = 0; step <= kSteps; ++step)
        points.push_back(RadialPt(mTo, across + half - 2 * half * step / kSteps, Radius()));
    if (isHalf)
        points.push_back(RadialPt(mTo, across - half, reach));
    // Ends where it began, so that the outline is closed. Point 0 is the tip, which the format
    // reads as the pointer's position.
    points.push_back(tip);

    TGObject pointer = BubblePart(T::poly, tail);
    if (UseTextBorder())
        AdoptTextBorderStyle(&pointer);
    // Set again after the border style, which could otherwise replace the color of the tail. The
    // fill comes after that, because it copies the pen color.
    pointer.SetPenColor(tail.PenColor());
    FillSolid(pointer);
    SetPoints(pointer, points, true);
    SelectAppendObj(pointer, mMembers);
}

TGObject SectionLineJob::AppendCircle(const TGObject& tail)
{
    TGObject circle = BubblePart(T::oval, tail);
    if (UseTextBorder())
        AdoptTextBorderStyle(&circle);
    circle.SetPenColor(tail.PenColor());
    circle.SetFillPattern(kWhitePat());
    // A reversed bubble is filled with its pen color instead of white, so this has to follow both
    // the pen color and the white pattern.
    if (mSet.ReversedText)
        FillSolid(circle);
    circle.SetDataRect(TGRect(mTo, Radius(), Radius()));
    SelectAppendObj(circle, mMembers);
    return circle;
}

void SectionLineJob::AppendDivider(TGPoint from, TGPoint to, const TGObject& tail)
{
    TGObject divider = BubblePart(T::line, tail);
    divider.SetLinePts(from, to);
    // The reversed bubble has the same color as the tail, and a divider in that color would
    // disappear in it.
    if (mSet.ReversedText)
        divider.SetPenColor(kWhiteColor());
    SelectAppendObj(divider, mMembers);
}

void SectionLineJob::AppendLabels(const TGObject& tail, const TGObject& circle)
{
    aTextLocRec place;
    SetFont(mSet.ArchFontSize, mSet.ArchFontBold, mSet.ArchFontItal, place.style);
    place.SetAlign(TextAlignment::Center);
    place.SetHVLoc(kTextHCenter, kTextVCenter);
    // A single label sits in the middle, without dividers. The bubbles with more labels share the
    // horizontal divider below.
    if (mSet.SectType == kSectOneLabelBubble)
        return AppendLabel(mSet.DetStr, place, {}, circle);

    // Horizontal whatever the angle of the section line, so the dividers and labels stay level.
    const TGPoint across(Radius(), 0);
    AppendDivider(mTo - across, mTo + across, tail);
    if (mSet.SectType == kSectTwoLabelBubble) {
        place.SetHVLoc(kTextHCenter, kTextBottom);
        // The offsets keep the labels clear of the divider, the first by 2 points above it and the
        // second by 1 point below.
        AppendLabel(mSet.DetStr, place, {0, -2}, circle);
        place.SetHVLoc(kTextHCenter, kTextTop);
        return AppendLabel(mSet.ShtStr, place, {0, 1}, circle);
    }
    // From the center down to the rim, so just the lower half is split in two.
    AppendDivider(mTo, mTo + TGPoint(0, Radius()), tail);
    place.SetHVLoc(kTextHCenter, kTextBottom);
    AppendLabel(mSet.DetStr, place, {0, -3}, circle);
    place.SetHVLoc(kTextLeft, kTextTop);
    place.SetAlign(TextAlignment::Left);
    // Left-aligned, 3 points to the right of the vertical divider. The last label mirrors this
    // with right alignment and -3.
    AppendLabel(mSet.ShtStr, place, {3, 1}, circle);
    place.SetHVLoc(kTextRight, kTextTop);
    place.SetAlign(TextAlignment::Right);
    AppendLabel(mSet.ShtTakenStr, place, {-3, 1}, circle);
}

void SectionLineJob::AppendLabel(const QString& text, const aTextLocRec& place, TGPoint offset,
                                 const TGObject& circle)
{
    constexpr double kLineSpacing = 1;
    TGObject label;
    // Labels are positioned relative to the center of the bubble, so the offset is all that
    // differs between labels with the same alignment.
    GetFWTextLocObj(text, place, mTo + offset, kLineSpacing, label);
    // Needs the final fill of the circle, which is why the circle is made before the labels and
    // passed along.
    if (mSet.ReversedText)
        ReverseText(circle.FillColor(), label);
    SelectAppendObj(label, mMembers);
}
