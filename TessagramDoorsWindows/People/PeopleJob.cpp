/*
 * Turns the coordinates of a figure into an object for the drawing. GetXYShape scales the outline,
 * GetBasicPerson mirrors and simplifies it, and CreatePerson then applies the fill, pen and spread
 * that kStyles lists for the chosen style. Lengths derive from mSize, the length of six feet, so
 * pen and spread grow with the figure. Nothing random happens in a job: the caller passes the
 * PeopleChance, and equal input gives the same figure.
 */
#include "TessagramDoorsWindows/People/PeopleJob.h"

#include "TessagramDoorsWindows/People/PeopleData.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/RandomNumbers.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Freehand/SimplifySquiggle.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGProcedural.h"

namespace {

enum class Fill { white, black, colored };

/// Lengths are fractions of six feet.
struct FigureStyle
{
    Fill fill;
    double penWidth = 0;
    bool hasGrayPen = false;
    /// The distance between the three translucent figures of a style that looks drawn three times.
    double spread = 0;
};

constexpr double kHairline = 0.0015, kNormal = 0.0038, kOutline = 0.0057;
/// On paper. Lines below a tenth of a millimeter don't print well.
constexpr double kFinestPen = 7.2 / 25.4;

// Indexed by mPeopleStyle, which is stored, so a new order would change the meaning of saved
// settings. PeopleRec::EnableColorBtns also relies on the colored styles starting at index 4.
constexpr std::array<FigureStyle, PeopleRec::NumberStyles()> kStyles = {{
    {Fill::white, kHairline},
    {Fill::white, kNormal},
    {Fill::white, kOutline},
    {Fill::black},
    {Fill::colored},
    {.fill = Fill::colored, .penWidth = kHairline, .hasGrayPen = true},
    {Fill::colored, kNormal},
    {Fill::colored, kOutline},
    {.fill = Fill::colored, .spread = 0.01},
    {.fill = Fill::colored, .spread = 0.015},
    {.fill = Fill::colored, .spread = 0.02},
}};

double SizeIn(TGPtr<TGDB> db)
{
    constexpr double kHandySize = 216;
    const double size = ScaleToLocal(db, PeopleRec::kSixFeet);
    // With a drawing 720 high, a size of 432 is over the limit of 360 and becomes 216. A size of
    // 200 in a drawing 300 high is also over the limit, but stays 200, since the minimum never
    // enlarges a figure.
    return size > db->DrawingRect().Height() / 2 ? std::min(size, kHandySize) : size;
}

void MakeSilhouette(TGObject& figure)
{
    figure.SetPenPattern(kNonePat());
    figure.SetFillPattern(kBlackPat());
    figure.SetFillColor(kBlackColor());
}

} // namespace

PeopleChance PeopleChance::Random()
{
    // Called once for each of the four offsets, so the two copies usually don't lie symmetrically
    // around the middle figure.
    const auto share = [] { return GetRandomR(0.5, 1); };
    return {GetRandomBool(), {-share(), share()}, {share(), share()}};
}

PeopleJob::PeopleJob(const QVariantList& data, const PeopleRec& settings, double size)
    : mGroup(GetPeopleGroupDataByIndex(data, settings.TheChoice)), mSettings(settings), mSize(size)
{
}

PeopleJob::PeopleJob(TGPtr<TGDB> db, const QVariantList& data, const PeopleRec& settings,
                     const PeopleChance& chance)
    : PeopleJob(data, settings, SizeIn(db))
{
    // Set in the body because a constructor that delegates to another can't initialize members
    // itself.
    mChance = chance;
}

TGObject PeopleJob::CreatePerson(TGPoint point) const
{
    const FigureStyle& style = kStyles.at(mSettings.mPeopleStyle);
    TGObject figure = GetBasicPerson(point);
    // The starting point of each style. The black one needs nothing more, which is why the
    // branches below don't mention it.
    MakeSilhouette(figure);
    if (style.fill == Fill::white)
        figure.SetFillPattern(kWhitePat());
    else if (style.fill == Fill::colored)
        SetPeopleColor(figure);
    if (style.penWidth > 0) {
        figure.SetPenPattern(kBlackPat());
        figure.SetPenColor(style.hasGrayPen ? kGrayColor() : kBlackColor());
        // At a size of 216, a hairline is 0.32 points wide. Below a size of about 189 it would be
        // thinner than kFinestPen, which then takes over.
        figure.SetLineWidth(std::max(mSize * style.penWidth, kFinestPen));
    }
    // Comes after fill and pen, because the three clones take over what the figure has by then.
    if (style.spread > 0)
        figure = Tripled(figure, mSize * style.spread);
    CheckObjectBounds(figure);
    return figure;
}

TGObject PeopleJob::CreateButtonImage(TGPoint point, double size) const
{
    // Uses the size given here and ignores mSize and mChance.
    TGObject figure = GetXYShape(point, size, size, TGObjectType::poly);
    MakeSilhouette(figure);
    return figure;
}

TGObject PeopleJob::GetXYShape(TGPoint point, double scaleH, double scaleV, TGObjectType kind) const
{
    // Figure 3 has its x coordinates in list 6 and its y coordinates in list 7.
    const QVariantList xs = GetPeopleDataByIndex(mGroup, mSettings.CurrentPersonXID());
    const QVariantList ys = GetPeopleDataByIndex(mGroup, short(mSettings.CurrentPersonXID() + 1));
    TGPolygonRef outline;
    // Stops at the end of the shorter list, so a missing figure gives an outline without points.
    for (qsizetype i = 0; i < std::min(xs.size(), ys.size()); ++i)
        outline.Append(point + TGPoint(xs[i].toDouble() * scaleH, ys[i].toDouble() * scaleV));
    // A polygon repeats its first point at the end, unless the data already does. A smooth outline
    // is only marked as closed.
    if (kind == TGObjectType::poly && outline.size() > 0 && outline.front() != outline.back())
        outline.Append(outline.GetPoint(0));
    outline.SetClosed(true);

    TGObject figure(kind);
    figure.SetPolygonRef(outline);
    return figure;
}

TGObject PeopleJob::GetBasicPerson(TGPoint point) const
{
    using enum PeopleOutline;
    const PeopleOutline outline = mSettings.SmoothChoice;
    const TGObjectType kind =
        outline == spline || outline == simpleSpline ? TGObjectType::smooth : TGObjectType::poly;
    // The x coordinates are relative to the point where the figure stands, so a negative scale
    // mirrors it in place: with a size of 216, x = 0.1 lies 21.6 to the left instead of to the
    // right.
    TGObject figure = GetXYShape(point, mChance.mirrored ? -mSize : mSize, mSize, kind);
    if (outline == simplePolygon || outline == simpleSpline) {
        SimplifySquigglePoly(2, figure);
        figure.PolygonRef().SetClosed(true);
    }
    return figure;
}

void PeopleJob::SetPeopleColor(TGObject& figure) const
{
    // Flat has to be handled here, since PeopleGradient returns no stops for it.
    if (mSettings.ShadeChoice == PeopleShade::flat)
        figure.SetFillColor(FernColor(mSettings.FillColor).ColorRef());
    else
        SetPeopleGradient(figure);
}

void PeopleJob::SetPeopleGradient(TGObject& figure) const
{
    figure.SetGradient(
        TGSharedResource<TGGradient>(TGGradient(PeopleGradient(mSettings.ShadeChoice, mSettings.FillColor))));
}

TGObject PeopleJob::Tripled(TGObject figure, double spread) const
{
    // Where two figures overlap, the fill covers about 44 percent, and where all three do, 58
    // percent (1 - 0.75³).
    figure.SetFillAlpha(0.25);
    TGObject group(TGObjectType::grp);
    // The first copy stays in place. With a size of 216 and a style spread of 0.01, the spread is
    // 2.16 points, and a share of 0.75 moves a copy by 1.62.
    for (const TGPoint share : {TGPoint(), mChance.leftCopy, mChance.rightCopy}) {
        TGObject copy;
        CloneItem(&figure, copy);
        copy.Offset(nullptr, share * spread);
        SelectAppendObj(copy, group.GroupList());
    }
    return group;
}

// Also paints the shading buttons of the dialog, so a change here shows in both. Light reaches the
// color at the end; the two darker shades reach it halfway.
TGGradientData PeopleGradient(PeopleShade shade, const RGBColor& color)
{
    TGGradientData gradient;
    gradient.SetAngle(Degrees2Radians(90));
    if (shade == PeopleShade::flat)
        gradient.Colors().clear();
    else if (shade == PeopleShade::light)
        gradient.Colors() = {{kWhiteRGB, 0}, {color, 1}};
    else
        gradient.Colors() = {
            {kWhiteRGB, 0}, {color, 0.5}, {Darken(color, shade == PeopleShade::dark ? 0.4 : 0.8).RGB(), 1}};
    return gradient;
}
