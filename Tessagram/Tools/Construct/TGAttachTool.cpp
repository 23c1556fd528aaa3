// Joins two clicked objects like the Attach command, and then returns to the Selection Tool.

#include "Tessagram/Dialogs/CommandOptions.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Tools/Construct/PickingToolDelegate.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"
#include "Tessagramdb/Forms/FormPane.h"

namespace {

using T = TGObjectType;

// Plain groups are left out on purpose of the filter: sayWhyNot() finds them with a wider pick and
// explains the refusal.
const SelDiscrimT kAllowedPickTypes =
    Kinds({T::line, T::rtRect, T::rtArc, T::arc, T::poly, T::smooth, T::bez, T::xtnlGrp});

class TGAttachToolDelegate : public PickingToolDelegate
{
public:
    void firstPointEntered() override { mFirst = objectAt(0); }
    void toolEndEditing() override { mFirst.Reset(); }
    // A first click that hits nothing suitable ends the entry at once, without waiting for a
    // second one. The insertion then reports the reason and gives up.
    bool isDone() override { return !mFirst || placed() >= 2; }
    bool toolHandlesMultipleClicks() override { return true; }

    std::unique_ptr<QWidget> toolSettingsPopoverViewController() override
    {
        auto pane = std::make_unique<FormPane>(u"TGAttachToolOptionsController"_qs);
        AddAttachOptions(*pane);
        return pane;
    }

private:
    TGObjectSpec objectAt(size_t index) const
    {
        const Pick hit = pick(index, kAllowedPickTypes);
        // The kind of the whole object is checked again, not that of the inner member, so a hit
        // inside an object of another kind counts as a miss.
        return hit && kAllowedPickTypes.Contains(hit.object->ObjectType()) ? hit.object : TGObjectSpec();
    }

    TGObjectList createObjectsForPreEdit() override { return highlighted({objectAt(0)}); }

    TGObjectList createObjectsForTracking() override
    {
        if (placed() > 1 && objectAt(1) == mFirst) { // ignore a second click on the same object
            // Both lists lose their last point together, so they stay in step and the entry goes
            // on waiting for another object.
            tool()->pts().pop_back();
            tool()->rawPts().pop_back();
        }
        tool()->addConstructionItem(TGConstructionLine(point(0), point(1), 1, TGUserDefaults::HiliteColor()));
        return highlighted({mFirst, objectAt(1)});
    }

    TGObjectList createObjectsForInsertion() override
    {
        constexpr double kSecondsUntilPutDown = 0.5;
        // With a first object, the second click is the one to explain; without it, the first click
        // is.
        sayWhyNot(mFirst ? 1 : 0);
        if (!attach(objectAt(1))) {
            // The result of giveUp() is not returned here, because the palette has to be reset
            // after a failure too.
            giveUp();
            db()->UnselectAll();
        }
        ResetPaletteWithDelay(kSecondsUntilPutDown);
        return {};
    }

    void sayWhyNot(size_t index) const
    {
        const TGObjectSpec object = pick(index, discrimAllOn).object;
        if (object && object->ObjectType() == T::grp && !objectAt(index))
            SayWhyNotTaken(db(), object, {});
    }

    bool attach(const TGObjectSpec& second) const
    {
        TGDrawingDocument* const document = TGDrawingDocument::Find(db());
        // Both objects must be valid before the user is asked about their layers. The session is
        // tested last, since it may end during that question.
        if (!document || !mFirst || !second || !LayersUnlockedOrPermissionGranted({mFirst, second}) ||
            !tool()->inEditingSession())
            return false;
        // attach() receives no objects as arguments. The selection is therefore reduced to exactly
        // these two, and its cached information is invalidated before the call.
        db()->UnselectAll();
        mFirst->Select();
        second->Select();
        db()->InvalSelectionInfo();
        db()->InvalSelection();
        return document->attach();
    }

    TGObjectSpec mFirst;
};

using TGAttachTool = TGToolWith<TGAttachToolDelegate>;

const BuiltInTool kAttach(attachToolID, kPointAttributes, TGAttachTool::tool);

} // namespace
