// Trims or extends a line or an arc to a boundary: click the part to keep, then the boundary.

#include "Tessagram/Tools/Construct/PickingToolDelegate.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Operations/TrimExtend.h"

namespace {

using T = TGObjectType;

// Trims or extends the object of the first click to the boundary of the second; the tool ID
// decides whether that object is a line or an arc. The first click stores the object with the
// place where it was hit, and each tracking pass then picks the boundary again and shows the
// resulting points. The insertion does not pick: it uses the boundary that the last tracking pass
// left in mBoundary. TrimExtendObjects() changes the picked objects themselves, so even a
// successful insertion returns no new object.
class TGTrimExtendToolDelegate : public PickingToolDelegate
{
public:
    void toolBeginEditing() override { mObject = mBoundary = {}; }
    void firstPointEntered() override { mObject = pickObject(); }
    // A first click that hits nothing suitable ends the entry at once, without waiting for a
    // boundary.
    bool isDone() override { return !mObject || placed() >= 2; }

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        if (!trimsLines())
            return nullptr;
        auto strip = std::make_unique<FormPane>(u"TGTrimExtendToolOptionsController"_qs, Form::Strip);
        strip->segments("trimOptionsControl", {"Trim the First", "Trim Both", "Split Both"},
                        PREFERRED(TrimOptions));
        return strip;
    }

private:
    bool trimsLines() const { return tool()->toolID() == trimExtendLineToolID; }
    Pick pickObject() const { return pick(0, Kinds({trimsLines() ? T::line : T::arc})); }

    Pick pickBoundary() const
    {
        Pick boundary = pick(1, Kinds({T::line, T::arc, T::oval, T::rect, T::rtRect, T::poly, T::grp}));
        // Guidelines are only tried by the line tool, and only if no drawn object was hit, so an
        // object on top of a guideline wins.
        if (!boundary && trimsLines() && db()->GuidelinesVisible()) {
            boundary.at = tool()->rawPointAtIndex(1);
            PickObjList(db(), boundary.at, db()->GuideLineList(), boundary.object);
        }
        // An object cannot be its own boundary; a second click on it counts as a miss.
        return boundary.object == mObject.object ? Pick() : boundary;
    }

    TGObjectList createObjectsForPreEdit() override { return highlighted({pickObject().object}); }

    TGObjectList createObjectsForTracking() override
    {
        if (!mObject)
            return {};
        mBoundary = pickBoundary();
        tool()->addConstructionItem(
            TGConstructionLine(mObject.at, tool()->rawPointAtIndex(1), 1, TGUserDefaults::HiliteColor()));
        if (mBoundary)
            showPoints(GetTrimExtendPts(db(), mObject.at, mBoundary.at, mObject.object, mBoundary.object,
                                        mBoundary.inner));
        return highlighted({mObject.object, mBoundary.object});
    }

    TGObjectList createObjectsForInsertion() override
    {
        if (!mObject || !mBoundary)
            return giveUp();
        std::vector changing{mObject.object};
        // With option 0 only the first line changes. With the others a boundary that is a line
        // changes too, so it also needs permission and an undo record; an arc or a rectangle as
        // boundary does not.
        if (trimsLines() && TGUserDefaults::TrimOptions() != 0 && mBoundary.object->ObjectType() == T::line)
            changing.push_back(mBoundary.object);
        if (!mayChange(changing))
            return giveUp();
        // The undo records must be taken before TrimExtendObjects() alters the objects.
        for (const TGObjectSpec& object : changing)
            SetUndoOne(db(), object);
        const bool meet = TrimExtendObjects(db(), mObject.at, mBoundary.at, mObject.object, mBoundary.object,
                                            mBoundary.inner);
        if (meet)
            return {};
        SayUntilNextPress(trimsLines()
                              ? u"Click a line, a circle or a straight side that the line can meet"_qs
                              : u"Click a line, a circle or a straight side that the arc can meet"_qs);
        return giveUp();
    }

    Pick mObject;
    Pick mBoundary;
};

using TGTrimExtendTool = TGToolWith<TGTrimExtendToolDelegate>;

const BuiltInTool kTrimLine(trimExtendLineToolID, kLineAttributes, TGTrimExtendTool::tool);
const BuiltInTool kTrimArc(trimExtendArcToolID, kLineAttributes, TGTrimExtendTool::tool);

} // namespace
