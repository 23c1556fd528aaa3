/*
 * Fills an area with the bricks of a pattern and returns them as a group. CreatePatternObj repeats
 * the cell over the bounds of the area and asks Region about each brick: one that no edge crosses
 * is kept whole or left out, and the others are cut to the outline and its openings. Region sorts
 * the edges by height once, so that the many tests stay fast. An aslant pattern is laid upright in
 * a rotated copy of the area and turned back at the end. Colors supplies the shades that are
 * spread over the bricks at random.
 */
#include "TessagramProTools/PatternTool/PatternJob.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/PolygonClip.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/RandomNumbers.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Geometry/ClipCombine.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

constexpr double kMostBricks = 200'000;
// A point is 1/72 inch and an inch is 25.4 millimeters, so the patterns' millimeters become points
// on the way to the drawing's scale.
constexpr double kPointsInMillimetre = 72 / 25.4;
constexpr double kSmallestPiece = 1e-6;

/// The area to fill. Edges are stored by height, so that a brick is only compared with the edges beside it.
class Region
{
public:
    // The extra row takes in the remainder: a height of 100 with rows of 30 needs four. mRows has
    // to be declared after mBounds and mRowHeight, from which its size is computed. The row height
    // must be above zero.
    Region(const PatternArea& area, double rowHeight)
        : mOutline(area.outline), mWall(AreaWithoutCuts(area.outline)),
          mBounds(PointBounds<double>(area.outline.Points())), mRowHeight(rowHeight),
          mRows(size_t(mBounds.Height() / rowHeight) + 1)
    {
        AddEdges(area.outline);
        for (const TGPolygonRef& opening : area.openings) {
            AddEdges(opening);
            mOpenings.push_back({PointBounds<double>(opening.Points()), opening, AreaWithoutCuts(opening)});
        }
    }

    const TGRect& Bounds() const { return mBounds; }

    /// Adds the pieces of the brick that are inside the area.
    void Cut(const TGRect& brick, std::vector<TGPolygonRef>& pieces) const;
    bool IsCrossed(const TGRect& brick) const;
    /// Only valid for a brick that no edge crosses.
    bool Contains(const TGRect& brick) const
    {
        // If no edge crosses the brick, all of it is on the same side of each outline, so testing
        // its middle is enough.
        const TGPoint middle = brick.MidPt();
        return mOutline.Contains(middle) && std::ranges::none_of(mOpenings, [&](const Opening& opening) {
                   return opening.bounds.Contains(middle) && opening.outline.Contains(middle);
               });
    }

private:
    struct Opening
    {
        TGRect bounds;
        TGPolygonRef outline;
        T_clip_polygon area;
    };

    void AddEdges(const TGPolygonRef& outline)
    {
        const std::vector<TGPoint>& points = outline.Points();
        // Joins neighboring points only, so a closed outline must repeat its first point at the
        // end to have its last side included.
        for (size_t index = 1; index < points.size(); ++index) {
            const TGLine edge(points[index - 1], points[index]);
            const auto [top, bottom] = std::minmax(edge.p1.v, edge.p2.v);
            // A tall edge is entered in each row it passes, so a brick finds it from whichever row
            // it lies in.
            for (size_t row = RowAt(top); row <= RowAt(bottom); ++row)
                mRows[row].push_back(edge);
        }
    }
    size_t RowAt(double v) const
    {
        // Clamped, because an opening or a brick may reach above or below the outline, where there
        // are no rows.
        return size_t(std::clamp((v - mBounds.top) / mRowHeight, 0.0, double(mRows.size() - 1)));
    }

    const TGPolygonRef mOutline;
    const T_clip_polygon mWall;
    std::vector<Opening> mOpenings;
    const TGRect mBounds;
    const double mRowHeight;
    std::vector<std::vector<TGLine>> mRows;
};

bool Region::IsCrossed(const TGRect& brick) const
{
    for (size_t row = RowAt(brick.top); row <= RowAt(brick.bottom); ++row)
        for (const TGLine& edge : mRows[row]) {
            // A cheap test of the edge's bounds that spares most edges the exact one below.
            const bool isBeside =
                std::max(edge.p1.h, edge.p2.h) < brick.left || std::min(edge.p1.h, edge.p2.h) > brick.right ||
                std::max(edge.p1.v, edge.p2.v) < brick.top || std::min(edge.p1.v, edge.p2.v) > brick.bottom;
            // An edge entirely inside the brick crosses none of its sides, so one end is tested as
            // well. One is enough: if only the other end were inside, the edge would cross a side.
            if (!isBeside && (brick.Contains(edge.p1) || LineCrossesRect(edge.p1, edge.p2, brick)))
                return true;
        }
    return false;
}

void Region::Cut(const TGRect& brick, std::vector<TGPolygonRef>& pieces) const
{
    // Starts from the outline and then takes away each opening near the brick. The order matters,
    // since the openings are removed from what is left of the brick.
    T_clip_polygon inside = T_clip_polygon(brick).Clip(mWall, TPolyOp::Intersection);
    for (const Opening& opening : mOpenings)
        if (MayMeet(opening.bounds, brick))
            inside = inside.Clip(opening.area, TPolyOp::Difference);
    const auto hole = std::ranges::find_if(inside.Contours(), &T_contour::isHole);
    if (hole == inside.Contours().end()) {
        // Clipping can leave slivers. The area of a piece's bounds decides whether it is kept.
        for (const T_contour& contour : inside.Contours())
            if (contour.Bounds().Width() * contour.Bounds().Height() > kSmallestPiece)
                pieces.push_back(contour.ConvertToFPoly());
        return;
    }
    // A polygon can't have holes, so the brick is divided there.
    TGRect left = brick, right = brick;
    // Dividing through the middle of the hole opens it to the side in both halves. Each half is
    // clipped again from the start and divided further if it still has a hole, so a brick with
    // several holes gives more pieces.
    left.right = right.left = hole->Bounds().MidPt().h;
    Cut(left, pieces);
    Cut(right, pieces);
}

// Sets up a temporary rectangle to obtain attributes with a solid fill and no outline, which many
// bricks can then share.
TGSharedResource<TGAttributeRec> LookOf(FernColor color)
{
    TGObject brick(T::rect);
    brick.SetFillColor(color.ColorRef());
    brick.SetFillPattern(kBlackPat());
    brick.SetPenPattern(kNonePat());
    return brick.AttributeRef();
}

} // namespace

void PatternToolRec::Keys(SettingKeys& key)
{
    key("TheColor", TheColor);
    key("ThePickerView", ThePickerView);
    key("Color1Choice", Color1Choice);
    key("Color2Choice", Color2Choice);
    key("PrismaChoice", PrismaChoice);
    // Accepts just the two modes listed here.
    key.Where("ColorNoiseMode", ColorNoiseMode, [](aColorNoiseMode mode) {
        return mode == aColorNoiseMode::none || mode == aColorNoiseMode::fill;
    });
    key("NoiseAmt", NoiseAmt, kLeastNoiseAmount, kMostNoiseAmount);
    key("BrightnessNoiseAmt", BrightnessNoiseAmt, kLeastNoiseAmount, kMostNoiseAmount);
    key("mPatternStyle", mPatternStyle, 0, kBrickPatterns - 1);
}

// Without noise there is a single color. Otherwise 100 variations are made in advance, so the
// number of different attributes stays limited however many bricks there are.
std::vector<FernColor> PatternJob::Colors() const
{
    constexpr int kShades = 100;
    const FernColor base = mSet.TheColor;
    if (mSet.ColorNoiseMode == aColorNoiseMode::none)
        return {base};
    const JiggleNoiseJob noise(mSet.ColorNoiseMode, mSet.NoiseAmt, mSet.BrightnessNoiseAmt);
    std::vector<FernColor> colors;
    for (int shade = 0; shade < kShades; ++shade)
        colors.push_back(noise.Vary(base));
    return colors;
}

PatternJob::Result PatternJob::CreatePatternObj(TGPtr<TGDB> db, const PatternArea& given,
                                                TGObject& group) const
{
    constexpr double kAslant = 45;
    // The group is replaced before anything can fail. After tooMany it has no bricks, and after
    // cancelled it may hold part of them, so the caller should use it only when the result is
    // done.
    group = TGObject(T::grp);
    SetBrickwork(group);
    // Copies, since an aslant pattern rotates the outlines and the caller's own must stay as they
    // are.
    PatternArea area{given.outline.Copy(), {}};
    for (const TGPolygonRef& opening : given.openings)
        area.openings.push_back(opening.Copy());
    // Taken before the rotation and used again for turning the bricks back. Any other centre there
    // would shift them away from the area.
    const TGPoint centre = PointBounds<double>(area.outline.Points()).MidPt();
    if (mPattern.isAslant) {
        RotateFPolyAbout(area.outline, kAslant, centre);
        for (TGPolygonRef& opening : area.openings)
            RotateFPolyAbout(opening, kAslant, centre);
    }

    const double scale = ScaleToLocal(db, kPointsInMillimetre);
    const double width = mPattern.width * scale, height = mPattern.height * scale;
    // Measured again after the rotation, because a turned area has other bounds.
    const TGRect bounds = PointBounds<double>(area.outline.Points());
    const double columns = std::ceil(bounds.Width() / width), rows = std::ceil(bounds.Height() / height);
    // 100 by 100 cells of 8 bricks make 80,000 and pass, while 160 by 160 make 204,800 and are
    // refused. Written as a negation so that a result that is not a number, as from a cell without
    // size, is refused too.
    if (!(columns * rows * double(mPattern.bricks.size()) <= kMostBricks))
        return Result::tooMany;

    // With rows as high as a cell, a brick usually has to look at only one or two of them.
    const Region region(area, height);
    std::vector<TGSharedResource<TGAttributeRec>> looks;
    for (const FernColor& color : Colors())
        looks.push_back(LookOf(color));
    TGObjectList bricks = group.GroupList();
    const auto add = [&](TGObject& object) {
        // A single look needs no random number. Otherwise each object, including each piece of a
        // cut brick, gets its own random shade.
        object.SetAttributeRef(looks.size() == 1 ? looks[0]
                                                 : looks[size_t(GetRandomShort(0, short(looks.size() - 1)))]);
        bricks.Append(nullptr, object);
    };
    std::vector<TGPolygonRef> pieces;
    // Starts one cell early, since bricks may extend into the next cell.
    for (int row = -1; row < int(rows); ++row) {
        // Checked once per row of cells, which is often enough to stop soon without slowing down
        // the inner loops.
        if (Aborted())
            return Result::cancelled;
        for (int column = -1; column < int(columns); ++column)
            for (const aBrick& brick : mPattern.bricks) {
                const TGPoint corner = bounds.TopLeft() + TGPoint(column * width, row * height) +
                                       TGPoint(brick.x, brick.y) * scale;
                const TGRect rect(corner, corner + TGPoint(brick.width, brick.height) * scale);
                // Drops bricks outside the bounds before the costlier tests; the extra row and
                // column at the start produce many of them.
                if (rect.right <= bounds.left || rect.bottom <= bounds.top || rect.left >= bounds.right ||
                    rect.top >= bounds.bottom)
                    continue;
                // Uncut bricks stay rectangles, and only those at an edge go through the slow
                // clipping.
                if (!region.IsCrossed(rect)) {
                    if (!region.Contains(rect))
                        continue;
                    TGObject whole(T::rect);
                    whole.SetDataRect(rect);
                    add(whole);
                    continue;
                }
                // Cut appends to the list, so it has to be emptied for each brick.
                pieces.clear();
                region.Cut(rect, pieces);
                for (const TGPolygonRef& piece : pieces) {
                    TGObject part(T::poly);
                    part.SetPolygonRef(piece);
                    part.SetClosed(true);
                    add(part);
                }
            }
    }
    // Undoes the rotation of the area, so the bricks end up at 45 degrees within the outline as it
    // was given.
    if (mPattern.isAslant)
        for (TGObject& brick : bricks)
            RotateTheObj(db, &brick, -kAslant, centre);
    return Result::done;
}
