/*
 * Draws running dimensions: short arrows at the measured points, each with its distance from a
 * common base point behind it. A press goes through DoPlaceRunningDim to ToolDraw of the base
 * class, which leaves the parts that differ to the overrides here. SpansOf decides what is
 * measured, Build turns a span into objects, and Warning looks for numbers that cover arrows.
 * gRunningDimClickChoice ties the rest together: the dock shows it, kStored keeps it, and
 * AddToOurPoly reads it to choose between one dimension and several.
 */
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectMeasures.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Dimensions/ChainDimensionDraw.h"
#include "TessagramPro/Tools/Dimensions/DimensionTools.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Drawing/EndMarks.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Operations/StoreObjects.h"

#include <algorithm>
#include <functional>

namespace {

/// 0: one dimension per use. 1: each further click adds one.
qint32 gRunningDimClickChoice = 0;

/// Measures all points from the first one. Each gets its own arrow, with the value behind it.
class ChainRunningDimDraw : public LeaderDimensionDraw
{
public:
    using LeaderDimensionDraw::LeaderDimensionDraw;

private:
    // Keeps the end of each span of the chain, but moves its start to the base point. Spans from 0
    // to 30 and from 30 to 50 become 0 to 30 and 0 to 50.
    std::vector<DimensionSpan> SpansOf(const std::vector<TGPoint>& points, TGPoint away) const override
    {
        std::vector<DimensionSpan> spans = ChainDimensionDraw::SpansOf(points, away);
        // Needs at least one span, since front() of an empty vector is undefined.
        const TGPoint base = spans.front().measure.p1;
        for (DimensionSpan& span : spans) {
            span.measure.p1 = base;
            span.firstWay = {};
        }
        return spans;
    }

    // Puts the dimension first, or the upper and the lower one, and then the extension line of the
    // measured point, if there is one.
    std::vector<TGObject> Build(const DimensionSpan& span, const std::vector<TGObject>&) const override
    {
        const StLayerOfList layer = LayerOfNewDimensions(mDB);
        std::vector<TGObject> objects;
        if (mSettings.DualDims) {
            objects = {GetRunningDimLine(kUpperLineRequest, span.measure),
                       GetRunningDimLine(kLowerLineRequest, span.measure)};
            PlaceTexts(objects[0], objects[1]);
            // Both lines lie in the same place, so only the upper one is drawn.
            objects[1].SetPenPattern(kNonePat());
        } else {
            objects = {GetRunningDimLine(kSingleLineRequest, span.measure)};
            PlaceText(objects[0]);
        }
        if (const TGObject extension = ExtensionLine(mDB, span.secondWay); !extension.EmptyObject())
            objects.push_back(extension);
        return objects;
    }

    /// Checks the placed dimensions, too, since the user may measure each hole separately.
    QString Warning() const override
    {
        // Objects() may also hold extension lines, which have no number to check.
        std::vector<TGObject> drawn = Objects();
        std::erase_if(drawn, std::not_fn(IsRunningDimension));
        // Starts with the new dimensions, so that they are checked against each other as well as
        // against the placed ones.
        std::vector<TGObject> all = drawn;
        TGRect area;
        for (const TGObject& dimension : drawn)
            area |= dimension.Line().Bounds() | dimension.TextRect();
        TGObjectIterator placed(mDB, false, &TGObject::VisibleObjectTest, VisibleLayers);
        placed.Within(area);
        while (placed.Next())
            if (IsRunningDimension(*placed.Object()))
                all.push_back(*placed.Object());
        // Tests both directions, since either number may cover the other arrow. A dimension also
        // meets itself in this list, but Covers rejects that because the distance is 0. Two placed
        // dimensions are not compared with each other.
        const auto meetsAny = [&all](const TGObject& dimension) {
            return std::ranges::any_of(all, [&dimension](const TGObject& other) {
                return Covers(dimension, other) || Covers(other, dimension);
            });
        };
        return std::ranges::any_of(drawn, meetsAny) ? u"The numbers overlap here: use Dimension, Baseline"_qs
                                                    : QString();
    }

    /// Whether the number covers the arrow of the other dimension on the same line.
    static bool Covers(const TGObject& dimension, const TGObject& other)
    {
        constexpr double kBesideNumber = 3, kSamePlace = 0.1;
        // Measures from this tip back along the line. With an arrow of 10 and 12 for DimObjDX, the
        // number reaches back to 10 + 24 = 34, and the limit is 31. Another tip 20 behind is
        // covered; one 40 behind is not, nor is one off the line.
        const auto [open, tip] = dimension.Line();
        const TGPoint back = (open - tip).Normalized(), apart = other.Line().p2 - tip;
        const double distance = apart.Dot(back);
        return distance > kSamePlace && std::abs(apart.Cross(back)) < kSamePlace &&
               distance < LineLength(open, tip) + 2 * DimObjDX(dimension) - kBesideNumber;
    }

    /// Returns a dimension line that is only as long as its arrow, so that values don't cover the arrows
    /// before them. Its text shows the whole length as plain text, since the line is shorter.
    TGObject GetRunningDimLine(aLineRequest request, const TGLine& measure) const
    {
        TGObject line = NewToolObject(TGObjectType::line), dimension;
        line.SetLinePts(measure.p1, measure.p2);
        aDimInfoRec(mDB, mSettings, request, kLineForLinear).LineToDimLine(line, dimension);
        // Done while the dimension still has its full length, because the line is cut down to the
        // arrow below.
        StripOutUpCarets(dimension);
        dimension.SetArrowAtStart(false);
        dimension.SetArrowAtEnd(true);
        const double length = FindArrowLength(dimension.Attributes());
        // The tip stays at the measured point. From (0, 0) to (100, 0) with an arrow of 12, the
        // line runs from (88, 0) to (100, 0). If DimObjDX is 15, PlaceText then centres the number
        // at (73, 0).
        dimension.SetLinePts(RadialPt(measure.p2, GetAngle(measure.p2, measure.p1), length), measure.p2);
        dimension.SetTextJustification(kTextByUser);
        return dimension;
    }

    /// Returns the point at this distance behind the open end of the short line.
    static TGPoint Behind(const TGObject& dimension, double distance)
    {
        const auto [open, tip] = dimension.Line();
        return RadialPt(open, GetAngle(tip, open), distance);
    }

    static void PlaceText(TGObject& dimension)
    {
        dimension.SetTextCenterPt(Behind(dimension, DimObjDX(dimension)));
    }

    void PlaceTexts(TGObject& upper, TGObject& lower) const
    {
        const double height = std::max(upper.TextRect().Height(), lower.TextRect().Height()) / 2;
        // The wider text sets the distance for both, so that they share one centre and neither
        // reaches the arrow.
        const TGPoint middle = Behind(upper, std::max(DimObjDX(upper), DimObjDX(lower)));
        const auto [open, tip] = upper.Line();
        if (mSettings.RotText) {
            // Lines in opposite directions get the upper value on the same side: 30 gives 120, and
            // so does 210. The result may exceed 360, as 300 gives 390.
            const double along = GetAngle(open, tip),
                         up = along > 90 && along <= 270 ? along - 90 : along + 90;
            upper.SetTextCenterPt(RadialPt(middle, up, height + 1));
            lower.SetTextCenterPt(RadialPt(middle, up + 180, height + 1));
        } else {
            // A level line adds a little space: with half a height of 8, the centres are 9 above
            // and 10 below the middle. Otherwise both are exactly 8 away.
            const bool isLevel = IsHorizontal(open, tip);
            upper.SetTextCenterPt(middle - TGPoint(0, height + (isLevel ? 1 : 0)));
            lower.SetTextCenterPt(middle + TGPoint(0, height + (isLevel ? 2 : 0)));
        }
    }

    void AddToOurPoly(bool atStart, bool& closed) override
    {
        // Read again on each call, not fixed when the drawing starts.
        if (gRunningDimClickChoice == 0)
            LeaderDimensionDraw::AddToOurPoly(atStart, closed);
        else
            ChainDimensionDraw::AddToOurPoly(atStart, closed);
    }
};

bool DoPlaceRunningDim(TGPtr<TGDB> db, TGPoint click)
{
    return DrawOrConvertToDimLine(db, [&] { return ChainRunningDimDraw(db).ToolDraw(click); });
}

std::vector<ToolDock::Row> Dock()
{
    std::vector<ToolDock::Row> rows = DimensionDock();
    rows.insert(rows.begin(), ToolDock::Segments(kClickChoice, gRunningDimClickChoice));
    return rows;
}

// The limits match the two choices, so a third one would need a higher maximum here.
const StoredSetting kStored("RunningDimClickChoice", gRunningDimClickChoice, 0, 1);

const ProceduralTool kRunningTool({
    .id = TGUUID::Literal("49d02d66-a278-4a38-83b1-1420a3866bef"),
    .name = "Dimension, Running",
    .tip = "Click [the base point], [a second point], [where the dimension goes; Shift makes it horizontal "
           "or vertical] and, with Multiple Clicks, [each further point, and finish with Return]. If the "
           "numbers overlap, use Dimension, Baseline. Hold X to snap to intersections.",
    .row = ToolRow::dualDimensions,
    .place = 9,
    .image = ":/TessagramPro/Tools/RunningDimension.svg",
    .properties = kToolKeepsShiftClicks,
    .look = LookLikeADimension,
    .capabilities = kControlsOfALine,
    .mode = &gExtDimLnToolMode,
    .press = DoPlaceRunningDim,
    .activate = ActivateDimensionTool,
    .cursor = SetDimensionCursor,
    .dock = Dock,
    .dialog = EditDimensionSettings,
    .help = {.purpose = "Measures points from one base point. Each point gets a short arrow with its "
                        "distance from the base point.",
             .steps = {"Click the base point.", "Click the point to measure.", "Click where the arrow goes."},
             .keys = {"Hold Shift at the third click for a horizontal or vertical dimension.",
                      "To measure several points, choose Multiple Clicks at the bottom of the window. Click "
                      "each point, and the last point again to finish.",
                      "The distance does not update when you move the arrow."}},
});

} // namespace
