// Radius and diameter dimensions: click a circle or an arc, then where the text goes.

#include "BMUtilities/Cursors.h"
#include "Tessagram/Tools/Dimension/MeasuringTool.h"
#include "Tessagram/Tools/TGSimpleObjectToolDelegate.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"

namespace {

class TGCircleDimensionToolsDelegate : public MeasuringTool<TGSimpleObjectToolDelegate>
{
public:
    TGCircleDimensionToolsDelegate() : MeasuringTool(SimpleTool{.points = 2}) {}

    void cursorUpdate() override { db()->SetIDCursor(kTargetCursor); }
    TGPoint constrainPoint(TGPoint place) override
    {
        // The picked object is looked up anew on each call, so the text is constrained about the
        // middle of whichever circle's rectangle the first click finds now.
        return db()->RestrictedPt(pickedObject().UnRtRect().MidPt(), place);
    }

private:
    /// Also highlights the object. Empty if there is none.
    TGObject pickedObject() const
    {
        // Tries the places for the first point in order. The first one that yields a circle wins,
        // and the rest are not tried.
        for (const TGPoint& place : pickPlaces(0)) {
            if (TGObject circle; PickCircleDimObj(db(), circle, place)) {
                tool()->addConstructionObject(circle);
                return circle;
            }
        }
        return {};
    }

    // Called only for its highlight; the returned object is dropped.
    void showPreEdit() override { pickedObject(); }

    TGObject createObject() override
    {
        const TGObject circle = pickedObject();
        if (!circle.NotEmptyObject()) {
            // Without a circle there is nothing to measure, so the user is told why at the raw
            // first point, and editing ends instead of waiting for a place for the text.
            SayWhyNoCircle(db(), tool()->rawPointAtIndex(0));
            tool()->cancelEditing();
            return {};
        }
        SayWhichScaleCounts(*db());
        // Both tools share this delegate. Only the tool ID tells a diameter from a radius here.
        return MakeDimensionObject(db(), circle, point(1), tool()->toolID() == diameterDimensionToolID);
    }
};

using TGCircleDimensionTools = TGToolWith<TGCircleDimensionToolsDelegate>;

const BuiltInTool kRadius(radialDimensionToolID, kDimensionAttributes, TGCircleDimensionTools::tool);
const BuiltInTool kDiameter(diameterDimensionToolID, kDimensionAttributes, TGCircleDimensionTools::tool);

} // namespace
