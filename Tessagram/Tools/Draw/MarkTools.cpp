// Center lines and long breaks.

#include "BMUtilities/Cursors.h"
#include "Tessagram/Tools/TGSimpleObjectToolDelegate.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Edit/CoordinateEditHandlers.h"
#include "Tessagramdb/Operations/CenterLines.h"
#include "Tessagramdb/Operations/LongBreak.h"

namespace {

// Needs a single point. The delegate hands no object back to its caller: createObject() calls
// MakeCenterLine() itself and returns an empty object whether or not the pick succeeded.
class CenterLineDelegate : public TGSimpleObjectToolDelegate
{
public:
    CenterLineDelegate() : TGSimpleObjectToolDelegate({.points = 1}) {}

    void cursorUpdate() override { db()->SetIDCursor(kTargetCursor); }

private:
    /// Highlights the object that would get the lines, and returns the point at which it was found.
    std::optional<TGPoint> showPicked()
    {
        // The first place that yields an object ends the search, so one call highlights at most
        // one object. The place is returned because MakeCenterLine() must get the point that
        // worked, which may not be the first one tried.
        for (const TGPoint& place : pickPlaces(0)) {
            TGRect box;
            if (const TGObject object = PickForCenterline(db(), place, box); object.NotEmptyObject()) {
                tool()->addConstructionObject(object);
                return place;
            }
        }
        return std::nullopt;
    }

    void showPreEdit() override { showPicked(); }

    TGObject createObject() override
    {
        // Picks afresh, which also renews the highlight. When something is found, lines are made
        // only in the insertion phase; in other phases the highlight and the success flag are the
        // whole effect.
        const std::optional<TGPoint> place = showPicked();
        tool()->setDoneWithSuccess(place.has_value());
        if (!place)
            SayWhyNoCenterLines(db(), tool()->rawPointAtIndex(0));
        else if (tool()->phase() == TGDrawingPhase::insertion)
            MakeCenterLine(db(), *place);
        return {};
    }
};

TGObject LongBreak(TGSimpleObjectToolDelegate& entry)
{
    return CreatLongBreakObject(entry.point(0), entry.point(1));
}

const BuiltInTool kTools[] = {
    {longBreakToolID, kLineAttributes,
     SimpleTool{2, LongBreak, TypedAs<TGRotatedRectEditHandler>("Edit - Long Break")}},
    {centerLineToolID, kLineAttributes, TGToolWith<CenterLineDelegate>::tool},
};

} // namespace
