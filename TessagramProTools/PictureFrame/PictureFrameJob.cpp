/*
 * Builds a frame as a group of plain objects between three nested rectangles: the picture, the
 * core around it and the outer edge. CreateObj stores the rectangles and the list of the new group
 * in members, which the other methods read, so it has to run first. It then takes one of two
 * paths: AddFramingBand for a molding with mitered sides, or AddMat for a mat around a
 * rectangular, oval or rounded opening. Later pieces cover earlier ones, so the order of the calls
 * decides what is seen. mDetail leaves out lines and shadows in samples and simplifies the shadow
 * during a drag.
 */
#include "TessagramProTools/PictureFrame/PictureFrameJob.h"

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramProTools/PictureFrame/FrameMouldings.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Object/ObjectFunctions.h"

using T = TGObjectType;

namespace {

// The basic step for lighter and darker edges. Gold lines and stripes use it twice, for a
// darkening of 0.4.
constexpr double kShade = 0.2;
constexpr double kFineLine = 1.5, kEdgeLine = 2;
// The order matters: kAngles is indexed by these values.
enum Side { left, right, top, bottom };

TGRect Outset(TGRect rect, double distance)
{
    rect.Outset(distance);
    return rect;
}

// The pen gets the same color, so a line that stays on does not stand out. Callers turn the pen
// off where it would widen the piece.
void Fill(const FernColor& color, TGObject& piece)
{
    piece.SetFillPattern(kBlackPat());
    piece.SetFillColor(color.ColorRef());
    piece.SetPenColor(color.ColorRef());
}

// Takes degrees, counterclockwise: at 0 the stops run from left to right, at 90 from bottom to
// top.
void SetLinearGradient(double angle, std::vector<TGGradientColor> stops, TGObject& piece)
{
    TGGradientData gradient;
    gradient.SetType(kLinearGradient);
    gradient.SetAngle(Degrees2Radians(angle));
    gradient.Colors() = std::move(stops);
    piece.SetGradient(TGSharedResource<TGGradient>(TGGradient(gradient)));
}

TGGradientColor Stop(const FernColor& color, double place)
{
    return {color.GetNSColor(), place};
}

/// The left and right sides extend a little under the other two, so that no gap shows along the miters.
TGObject SidePiece(int side, const TGRect& in, const TGRect& out)
{
    constexpr double kLap = 2;
    // The lap is no wider than the band itself, which matters for a thin core. For a band 10 wide
    // whose outer corner is at (0, 0), the left side is cut from (10, 8) to (2, 0) and not along
    // the miter from (10, 10) to (0, 0). The top, added later, covers the extra strip. The width
    // is measured at the left only, so the band should be equally wide all around.
    const double lap = std::min(kLap, in.left - out.left);
    switch (side) {
    case left:
        return ClosedPolygon({{in.left, in.top - lap},
                              {out.left + lap, out.top},
                              {out.left, out.top},
                              {out.left, out.bottom},
                              {out.left + lap, out.bottom},
                              {in.left, in.bottom + lap}});
    case right:
        return ClosedPolygon({{in.right, in.top - lap},
                              {out.right - lap, out.top},
                              {out.right, out.top},
                              {out.right, out.bottom},
                              {out.right - lap, out.bottom},
                              {in.right, in.bottom + lap}});
    case top:
        return ClosedPolygon(
            {{in.left, in.top}, {out.left, out.top}, {out.right, out.top}, {in.right, in.top}});
    default:
        return ClosedPolygon(
            {{in.left, in.bottom}, {out.left, out.bottom}, {out.right, out.bottom}, {in.right, in.bottom}});
    }
}

} // namespace

TGObject PictureFrameJob::CreateObj(const TGRect& picture)
{
    // Without a core its rectangle equals that of the picture, so later code can start the mat at
    // mCoreRect in both cases. A picture 100 wide with a core of 2 and a mat of 20 gives 104 and
    // 144.
    const double core = mRec.UseCore ? mRec.CoreSize : 0;
    return CreateObj(picture, Outset(picture, core), Outset(picture, core + mRec.MatSize));
}

TGObject PictureFrameJob::CreateObj(const TGRect& picture, const TGRect& core, const TGRect& outer)
{
    const TGObject frame(T::grp);
    // mList refers to the list of the new group, so whatever Add appends ends up in the frame that
    // is returned.
    mList = frame.GroupList();
    mPictRect = picture;
    mCoreRect = core;
    mOuterRect = outer;
    mRec.HasMoulding() ? AddFramingBand() : AddMat();
    return frame;
}

void PictureFrameJob::Add(const TGObject& piece)
{
    AppendObj(piece, mList);
}

// Stands in for the picture in a sample. It has to come before the other pieces, which would
// otherwise be covered.
void PictureFrameJob::AddPaper()
{
    TGObject paper(T::rect);
    paper.SetDataRect(mPictRect);
    paper.SetPenPattern(kNonePat());
    Fill(KFernWhite(), paper);
    Add(paper);
}

// A mat around an opening

PictureFrameJob::Shape PictureFrameJob::Opening() const
{
    // Moldings have a rectangular opening whatever else is set, because their sides are mitered.
    if (mRec.HasMoulding() || mRec.FrameStyle == kRectFrame)
        return Shape::rect;
    return mRec.FrameStyle == kOvalFrame || mRec.FrameStyle == kOvalMat ? Shape::oval : Shape::round;
}

double PictureFrameJob::DiameterAt(double distance) const
{
    // Corners stay concentric: the radius grows by the distance, and so the diameter by twice as
    // much. A diameter of 20 at the picture becomes 30 at a distance of 5.
    return mRec.CornerDiameter(mPictRect) + 2 * distance;
}

void PictureFrameJob::AddMat()
{
    const Shape opening = Opening();
    const FernColor edge = Darken(mRec.CoreColor, kShade);
    AddShadow();
    // The edge line is centered on the edge of the picture. Core and mat are added after it and
    // cover its outer half, so 1 of its 2 points remains, over the picture.
    if (mDetail == sample)
        AddPaper();
    else if (mRec.UseCore || opening != Shape::rect)
        AddOutline(opening, mPictRect, kEdgeLine, edge);
    if (mRec.UseCore)
        AddCore();
    // A rectangular mat is a simple polygon. The other openings need a Bézier ring, whose outer
    // edge follows the opening only for a shaped mat and is a rectangle otherwise.
    if (opening == Shape::rect) {
        AddBand(mCoreRect, mOuterRect, mRec.MatColor);
    } else {
        TGObject mat(T::bez);
        Fill(mRec.MatColor, mat);
        AddRing(opening, mCoreRect, HasShapedMat() ? opening : Shape::rect, mOuterRect, mat);
    }
    if (mDetail != sample) {
        AddOutline(opening, mCoreRect, kFineLine, Darken(mRec.MatColor, kShade));
        AddRuledLines();
    }
}

void PictureFrameJob::AddCore()
{
    // A curved core has no corners where a side could end, so one gradient over the whole ring
    // replaces the four tones used for a rectangle.
    if (Opening() != Shape::rect) {
        TGObject core(T::bez);
        core.SetPenPattern(kNonePat());
        core.SetFillPattern(kBlackPat());
        SetCoreGradient(core);
        return AddRing(Opening(), mPictRect, Opening(), mCoreRect, core);
    }
    const FernColor core = mRec.CoreColor;
    // The top is darker and the bottom lighter, as on a beveled cut lit from above.
    AddSides(mPictRect, mCoreRect, [&](int side, TGObject& piece) {
        Fill(side == top ? Darken(core, kShade) : side == bottom ? Lighten(core, kShade) : core, piece);
    });
}

/// `piece` has the attributes for the ring.
void PictureFrameJob::AddRing(Shape inner, const TGRect& from, Shape outer, const TGRect& to, TGObject piece)
{
    // The distance from the picture is half the difference in width, and this path takes a radius,
    // hence the second halving. With a picture 100 wide and a rectangle of 110, the distance is 5.
    const auto path = [this](Shape shape, const TGRect& rect) {
        TGObject result;
        if (shape == Shape::rect)
            RectangleToBezier(rect, result);
        else if (shape == Shape::oval)
            EllipseToBezier(rect, result);
        else
            RoundRectToBezier(rect, DiameterAt((rect.Width() - mPictRect.Width()) / 2) / 2, result);
        return result;
    };
    TGObject ring;
    // Both paths have to be closed and clockwise, which the combining function expects; the inner
    // one becomes the hole.
    CombineClosedCWBezierShapes(path(inner, from), path(outer, to), ring);
    ring.SetAttributeRef(piece.AttributeRef());
    Add(ring);
}

/// Adds an object that casts the shadow. The bands that follow cover it.
void PictureFrameJob::AddShadow()
{
    constexpr double kAlpha = 0.5, kBlur = 5;
    if (!mRec.UseShadow || mDetail == sample)
        return;
    // The shadow is as wide as the core, or half of it in a molding. Without a core there is
    // nothing to measure, so a tenth of the mat serves instead.
    const double width = !mRec.UseCore        ? 0.1 * MatWidth()
                         : mRec.HasMoulding() ? CoreWidth() / 2
                                              : CoreWidth();
    const FernColor color = mRec.UseCore ? mRec.CoreColor : mRec.MatColor;
    const TGRect& in = mPictRect;
    TGObject caster;
    // The caster covers only the left and the top, from where the shadow falls onto the picture.
    // Its ends stop short by the full width; the shadow moves by half of that, so it still ends
    // within the frame.
    if (Opening() == Shape::rect) {
        // Without a core, mCoreRect lies on the picture and would leave the caster no area, so it
        // is widened here.
        const TGRect out = mRec.UseCore ? mCoreRect : Outset(mCoreRect, width);
        caster = ClosedPolygon({{in.left, in.bottom - width},
                                {out.left, out.bottom - width},
                                {out.left, out.top},
                                {out.right - width, out.top},
                                {in.right - width, in.top},
                                {in.left, in.top}});
        Fill(color, caster);
    } else {
        // A line centered half its width outside the picture covers exactly the strip from the
        // edge of the picture to `width` away.
        caster = Outline(Opening(), Outset(in, width / 2), DiameterAt(width / 2), width, color);
    }
    // During a drag, a plain gray copy moved by the same amount replaces the blurred shadow, which
    // is slower to draw.
    if (mDetail == whileDragged) {
        // On white paper, a gray looks the same.
        const FernColor shade(1 - kAlpha, 1 - kAlpha, 1 - kAlpha);
        caster.SetPenColor(shade.ColorRef());
        caster.SetFillColor(shade.ColorRef());
        // Only the polygon can lose its pen. The other casters have no fill and consist of nothing
        // but their line.
        if (Opening() == Shape::rect)
            caster.SetPenPattern(kNonePat());
        // Here a positive vertical offset moves down, the opposite of the shadow below.
        caster.Offset(nullptr, {width / 2, width / 2});
        return Add(caster);
    }
    // The vertical offset of a shadow is positive upward.
    caster.SetShadow(
        TGSharedResource<TGShadow>(TGShadow(kAlpha, {width / 2, -width / 2}, kBlur, kBlackColor())));
    Add(caster);
}

TGObject PictureFrameJob::Outline(Shape shape, const TGRect& rect, double diameter, double width,
                                  const FernColor& color)
{
    TGObject outline(shape == Shape::rect ? T::rect : shape == Shape::oval ? T::oval : T::rrect);
    outline.SetUnRtRect(rect);
    if (shape == Shape::round)
        outline.SetOvalRad(diameter);
    outline.SetFillPattern(kNonePat());
    outline.SetPenColor(color.ColorRef());
    outline.SetLineWidth(width);
    return outline;
}

void PictureFrameJob::AddOutline(Shape shape, const TGRect& rect, double width, const FernColor& color)
{
    Add(Outline(shape, rect, DiameterAt((rect.Width() - mPictRect.Width()) / 2), width, color));
}

// The narrow gold line on top leaves a dark rim on both sides: for a mat 20 wide the lines are 1
// and 0.5, and the rim is 0.25.
void PictureFrameJob::AddGold(Shape shape, const TGRect& rect)
{
    const double width = 0.05 * MatWidth();
    AddOutline(shape, rect, width, Darken(KFernGold(), 2 * kShade));
    AddOutline(shape, rect, width / 2, KFernGold());
}

void PictureFrameJob::AddRuledLines()
{
    const Shape opening = Opening();
    // Without a core, the first line goes along the outer edge and the second around the picture.
    // With a core, thin lines in its color lie within the mat instead: for a mat of 40, one line
    // at 8, or two at 6 and 10.
    if (!mRec.UseCore) {
        if (mRec.NbrRuledLines > 0)
            AddGold(HasShapedMat() ? opening : Shape::rect, mOuterRect);
        if (mRec.NbrRuledLines == 2)
            AddGold(opening, mPictRect);
        return;
    }
    const std::vector<double> places = mRec.NbrRuledLines == 1   ? std::vector{0.2}
                                       : mRec.NbrRuledLines == 2 ? std::vector{0.15, 0.25}
                                                                 : std::vector<double>();
    for (const double place : places) {
        // The corners grow half as fast as they would if the lines were parallel to the opening.
        const double away = place * MatWidth();
        Add(Outline(opening, Outset(mCoreRect, away), DiameterAt(CoreWidth()) + away, kFineLine,
                    mRec.CoreColor));
    }
}

// Bands with mitered corners

void PictureFrameJob::AddBand(const TGRect& inner, const TGRect& outer, const FernColor& color)
{
    const auto corners = [](const TGRect& r) {
        return std::array<TGPoint, 4>{
            {{r.left, r.top}, {r.right, r.top}, {r.right, r.bottom}, {r.left, r.bottom}}};
    };
    const auto in = corners(inner), out = corners(outer);
    // One outline makes the whole band. It goes around the outer corners, returns to the first
    // inner corner, and follows the inner ones in the opposite direction, which leaves the opening
    // free without any seams at the corners.
    TGObject band =
        ClosedPolygon({in[0], out[0], out[1], out[2], out[3], out[0], in[0], in[3], in[2], in[1]});
    Fill(color, band);
    band.SetPenPattern(kNonePat()); // it would extend past the band where the outline turns back
    Add(band);
}

void PictureFrameJob::AddSides(const TGRect& inner, const TGRect& outer,
                               const std::function<void(int, TGObject&)>& paint)
{
    // Left and right come first, because top and bottom have to cover their laps. A piece is
    // painted before it is added, so `paint` can change it freely.
    for (const int side : {left, right, top, bottom}) {
        TGObject piece = SidePiece(side, inner, outer);
        paint(side, piece);
        Add(piece);
    }
}

void PictureFrameJob::AddFramingBand()
{
    const Moulding& moulding = GetMoulding(mRec.FrameStyle - kFirstMoulding);
    // In the order of Side. Each angle makes the gradient start at the outer edge, so place 0 of a
    // profile is outside on all four sides.
    constexpr double kAngles[] = {0, 180, 270, 90};
    if (mDetail == sample)
        AddPaper();
    AddShadow();
    // The line goes around the innermost band: the core if there is one, or else the molding,
    // whose own innerLine darkens it first. The bands added next cover its outer half.
    if (mDetail != sample)
        AddOutline(
            Shape::rect, mRec.UseCore ? mPictRect : mCoreRect, kEdgeLine,
            Darken(mRec.UseCore ? FernColor(mRec.CoreColor) : Darken(mRec.MatColor, moulding.innerLine),
                   kShade));
    if (mRec.UseCore)
        AddBand(mPictRect, mCoreRect, mRec.CoreColor);
    AddSides(mCoreRect, mOuterRect, [&](int side, TGObject& piece) {
        SetMouldingGradient(kAngles[side], piece);
        piece.SetPenPattern(kNonePat());
    });

    // Offsets from kFirstMoulding are positions in the table of moldings, so these styles have to
    // move along with their entries.
    constexpr int kWithBlackEdges = kFirstMoulding + 2, kSilvered = kFirstMoulding,
                  kWithCoreStripe = kFirstMoulding + 12;
    // These stripes are 0.01 wider on both sides than the gold ones of this molding, at 0.1 to
    // 0.14 and 0.86 to 0.9. Gold drawn later leaves a black edge; without ruled lines, the black
    // stripes remain by themselves.
    if (mRec.FrameStyle == kWithBlackEdges) {
        AddStripe(KFernBlack(), 0.15, 0.09);
        AddStripe(KFernBlack(), 0.91, 0.85);
    }
    if (mRec.NbrRuledLines > 0) {
        AddStripe(KFernGold(), moulding.first.inner, moulding.first.outer);
        AddWhiteLine(moulding.firstLine);
    }
    // One ruled line means only the first stripe. Two add the second stripe to it, along with any
    // extras of the style.
    if (mRec.NbrRuledLines != 2)
        return;
    if (mRec.FrameStyle == kWithCoreStripe && mRec.UseCore)
        AddStripe(mRec.CoreColor, 0.603, 0.537);
    const FernColor second = mRec.FrameStyle != kSilvered ? KFernGold()
                             : mRec.UseCore               ? FernColor(mRec.CoreColor)
                                                          : KFernSilver();
    AddStripe(second, moulding.second.inner, moulding.second.outer);
    AddWhiteLine(moulding.secondLine);
}

void PictureFrameJob::AddStripe(const FernColor& color, double inner, double outer)
{
    // Dark at both edges and full color in the middle, so a stripe looks rounded. The profile is
    // symmetric, so opposite sides can share an angle. `inner` has to be the larger place, since
    // places grow toward the picture.
    const FernColor edge = Darken(color, 2 * kShade);
    AddSides(BlendRects(mCoreRect, mOuterRect, inner), BlendRects(mCoreRect, mOuterRect, outer),
             [&](int side, TGObject& piece) {
                 SetLinearGradient(side == top || side == bottom ? 90 : 0,
                                   {Stop(edge, 0), Stop(color, 0.5), Stop(edge, 1)}, piece);
                 piece.SetFillPattern(kBlackPat());
                 piece.SetPenPattern(kNonePat());
                 piece.SetLineWidth(0);
             });
}

void PictureFrameJob::AddWhiteLine(double place)
{
    // A place of 0 stands for no line, as in most entries of the table.
    if (place > 0)
        AddOutline(Shape::rect, BlendRects(mCoreRect, mOuterRect, place), 0.02 * MatWidth(), KFernWhite());
}

// Gradients

void PictureFrameJob::SetCoreGradient(TGObject& ring) const
{
    const FernColor core = mRec.CoreColor;
    const double height = mCoreRect.Height();
    // The gradient spans the full height of the ring, so `edge` is the share that the core takes
    // up at the top and at the bottom. For a core 200 high around a picture of 180 it is 0.05;
    // `flat` is then 0.275, and the stops are 0.05, 0.275, 0.725 and 0.95. They run from the
    // bottom up, so the bottom is light, as in AddCore. A height of zero would divide by zero.
    const double edge = height > 0 ? (height - mPictRect.Height()) / 2 / height : 0;
    const double flat = std::midpoint(edge, 0.5);
    SetLinearGradient(90,
                      {Stop(Lighten(core, kShade), edge), Stop(core, flat), Stop(core, 1 - flat),
                       Stop(Darken(core, kShade), 1 - edge)},
                      ring);
}

void PictureFrameJob::SetMouldingGradient(double angle, TGObject& piece) const
{
    const auto tone = [this](MouldingTone tone) {
        const FernColor base = mRec.MatColor;
        if (tone == MouldingTone::kBlack)
            return KFernBlack();
        if (tone == MouldingTone::kLight)
            return Lighten(base, kShade);
        // Counts on the order of the enum: kDark1 is one after kLight and darkens by 0.1, kDark5
        // by 0.5. Black and light are handled before, since this formula does not fit them.
        return tone == MouldingTone::kBase ? base
                                           : Darken(base, 0.1 * (int(tone) - int(MouldingTone::kLight)));
    };
    std::vector<TGGradientColor> stops;
    for (const Moulding::Stop& each : GetMoulding(mRec.FrameStyle - kFirstMoulding).stops)
        stops.push_back(Stop(tone(each.tone), each.place));
    SetLinearGradient(angle, std::move(stops), piece);
}
