// Single lines, connected lines, guide lines and plain dimension lines.

#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/WideNumbers.h"
#include "Tessagramdb/Edit/CoordinateEditHandlers.h"
#include "Tessagramdb/Edit/ObjectsFromPoints.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/LastClick.h"

namespace {

// The order matches the labels Single, Connected and Guide in the tool's options, whose index is
// stored as the preference.
enum LineToolMode { kSingleLines, kConnectedLines, kGuideLines };

// Serves two tools, for lines and for dimension lines, and asks drawsDimensions wherever they
// differ. The first point may be replaced in firstPointEntered, and createObjects then builds the
// object anew from the points for each phase.
class TGLineToolDelegate : public TGBuiltInToolDelegate
{
public:
    bool isDone() override { return tool()->pts().size() >= 2; }

    TGObjectList createObjects(TGDrawingPhase phase) override
    {
        // In other phases there is nothing to show or store, so no object is built and no point is
        // changed.
        if (phase != TGDrawingPhase::tracking && phase != TGDrawingPhase::insertion)
            return {};
        TGObject object = drawsDimensions() ? createDimensionLine() : createLineObject(phase);
        ApplyToolAttributesToObject(object);
        CoverOwnLines(object);
        if (phase == TGDrawingPhase::tracking)
            showValuesOf(object);
        return listOf({object});
    }

    /// If lines are constrained by default, Shift frees the angle.
    bool shouldConstrainTrackingPoint() override
    {
        // The two values are compared as an exclusive or: if lines are free by default, the same
        // key constrains them instead.
        return TGUserDefaults::LineToolConstrained() != TGDB::ConstrainRequested();
    }

    void becomeActive() override
    {
        // Static, so the reminder is given once for all instances while the program runs. The
        // dimension tool does not use it up, because exchange is reached only in the other branch.
        static bool isFirst = true;
        if (drawsDimensions())
            SayWhichScaleCounts();
        else if (std::exchange(isFirst, false))
            SayWhereGuidesLie(); // the user may not know that they are still chosen
    }

    /// A connected line starts at the end of the previous one, wherever the first click was, as long as that
    /// line exists. A typed start is used as it is.
    void firstPointEntered() override
    {
        if (drawsDimensions())
            SayScaleOfClicked(db(), tool()->rawPointAtIndex(0));
        const TGPoint last = tool()->savedLastClick();
        // A default point means that there is no previous click to continue from. IsDeserted is
        // asked last, after the cheaper reasons to keep the user's own start.
        if (drawsDimensions() || TGUserDefaults::LineToolMode() != kConnectedLines || last == TGPoint() ||
            tool()->standsOnTypedPt() || IsDeserted(db(), last))
            return;
        // The tool's points, the last click of the drawing and the edit handler all hold the
        // start. They must be changed together, or typed values would be measured from a different
        // point than the line shown.
        tool()->pts().front() = last;
        db()->SetLastClick(last);
        if (const auto handler = std::dynamic_pointer_cast<TGLineEditHandler>(tool()->editHandler()))
            handler->BeginAt(last);
    }

    std::shared_ptr<TGToolDelegateEditHandler> createEditHandler() override
    {
        if (drawsDimensions())
            return std::make_shared<TGLineEditHandler>(EditBarText(u"Edit - Dimension"_qs), db(), this);
        return std::make_shared<TGFromMiddle<TGLineEditHandler>>(EditBarText(u"Edit - Line"_qs), db(), this);
    }

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        auto strip = std::make_unique<FormPane>(u"TGLineToolOptionsController"_qs, Form::Strip);
        if (!drawsDimensions())
            strip->segments({"drawingModeControl", "Lines:"}, {"Single", "Connected", "Guide"},
                            &TGUserDefaults::LineToolMode, [](int mode) {
                                // Stored first, because SayWhereGuidesLie reads the preference to
                                // decide whether its remark applies.
                                TGUserDefaults::SetLineToolMode(mode);
                                SayWhereGuidesLie();
                            });
        strip->segments({"constraintControl", "Direction:"}, {"Free", "Allowed angles"},
                        PREFERRED(LineToolConstrained));
        return strip;
    }

private:
    static void SayWhereGuidesLie()
    {
        SayUntilNextPress(
            u"Guide lines are not printed, and not on any layer. To hide them, choose View ▸ Guide Lines"_qs,
            TGUserDefaults::LineToolMode() == kGuideLines);
    }

    bool drawsDimensions() const { return tool()->toolID() == dimensionLineToolID; }

    /// A line that is perpendicular or tangent to an object does not start where the user pressed.
    void showValuesOf(const TGObject& line) const
    {
        const auto handler = std::dynamic_pointer_cast<TGLineEditHandler>(db()->EditHandler());
        // An empty object has no line to read values from, and the current edit handler may be of
        // another kind, in which case the cast gives null.
        if (handler && line.NotEmptyObject())
            handler->TakeDrawnLine(line.Line());
    }

    TGObject createLineObject(TGDrawingPhase phase) const
    {
        TGPoint first = tool()->pointAtIndex(0);
        TGPoint second = tool()->pointAtIndex(1);
        const bool isGuide = TGUserDefaults::LineToolMode() == kGuideLines;
        TGObject line(isGuide ? TGObjectType::guideLine : TGObjectType::line);
        // The options of the tool can change both ends, so the result is read from the line and
        // not from first and second.
        SetLineObj(db(), tool()->toolID(), first, second, line, optionDown());
        // While tracking, the second point still follows the pointer and is not written back. The
        // count protects pts()[1], which exists only once two points are placed.
        if (phase == TGDrawingPhase::insertion && placed() > 1)
            tool()->pts()[1] =
                line.Line().p2; // the end may have followed the start, and the next line begins there
        return line;
    }

    TGObject createDimensionLine() const
    {
        TGPoint first = tool()->pointAtIndex(0);
        TGPoint second = tool()->pointAtIndex(1);
        SayWhichScaleCounts(*db());
        TGObject dimension(TGObjectType::dimLine);
        SetDimLineObj(db(), tool()->toolID(), first, second, dimension);
        return dimension;
    }
};

using TGLineTool = TGToolWith<TGLineToolDelegate>;

// Both tools use the same factory. Their IDs are what tells drawsDimensions which one is running.
const BuiltInTool kLine(lineToolID, kLineAttributes, TGLineTool::tool);
const BuiltInTool kDimensionLine(dimensionLineToolID, kDimensionAttributes, TGLineTool::tool);

} // namespace
