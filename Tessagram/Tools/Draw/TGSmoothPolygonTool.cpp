// Draws a smooth curve that is shaped by the clicked points.

#include "Tessagram/Tools/TGSimpleObjectToolDelegate.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Edit/CoordinateEditHandlers.h"
#include "Tessagramdb/Snap/TGSnapState.h"

namespace {

constexpr double kClosingDistance = 0.1;

bool EndsWhereItBegan(const std::vector<TGPoint>& points)
{
    return points.size() > 2 && LineLength(points.front(), points.back()) < kClosingDistance;
}

class TGPolygonToolDelegate : public TGSimpleObjectToolDelegate
{
public:
    TGPolygonToolDelegate()
        : TGSimpleObjectToolDelegate(
              {.editHandler = TypedAs<TGParallelLineEditHandler>("Edit - Smooth Polygon")})
    {
    }

    /// Makes the first point attract the pointer, so that the figure can be closed exactly.
    void firstPointEntered() override { gEndOfPath = point(0); }
    bool isDone() override { return endsOnFirstOrLastPoint(); }
    bool givesPointsBack() override { return true; }
    bool hasFinishedWork() override { return placed() >= 2; }

private:
    TGObject createObject() override
    {
        std::vector<TGPoint> points = tool()->pts();
        // The pointer may be far from a point that was typed.
        const bool endsHere = tool()->phase() == TGDrawingPhase::insertion && tool()->restsOnLastClick();
        if (!EndsWhereItBegan(points))
            points.push_back(endsHere ? points.back() : tool()->trackPt());
        for (size_t index = 0; index < placed(); ++index)
            showLine(point(index), point(index + 1));

        TGObject polygon(TGObjectType::smooth);
        polygon.SetPolygonRef(TGPolygonRef(points));
        polygon.SetClosed(EndsWhereItBegan(points));
        if (const auto handler = std::dynamic_pointer_cast<TGLineEditHandler>(tool()->editHandler()))
            handler->TakeShape(polygon);
        return polygon;
    }
};

const BuiltInTool kSmoothPolygon(smoothPolygonToolID, kAllAttributes,
                                 TGToolWith<TGPolygonToolDelegate>::tool);

} // namespace
