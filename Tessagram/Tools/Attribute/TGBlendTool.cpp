// Makes the steps of a blend between two clicked objects.

#include "Tessagram/Tools/Construct/PickingToolDelegate.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Operations/Blend.h"

namespace {

// Steps count one more than the objects drawn, so 2 steps draw a single object and 1000 steps draw
// 999.
constexpr int kFewestSteps = 2;
constexpr int kMostSteps = 1000;

const SelDiscrimT kAllowedPickTypes = AllKindsBut({TGObjectType::kAdvText});

class TGBlendToolDelegate : public PickingToolDelegate
{
public:
    void firstPointEntered() override { mFirst = objectAt(0); }
    void toolEndEditing() override { mFirst.Reset(); }
    // If the first click hits nothing that can be blended, mFirst is empty and the tool ends at
    // once instead of waiting for a second point.
    bool isDone() override { return !mFirst || placed() >= 2; }

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        auto strip = std::make_unique<FormPane>(u"TGBlendToolOptionsController"_qs, Form::Strip);
        strip->integer({"stepsField", "Steps:"}, PREFERRED(BlendNumberOfSteps))
            .Range(kFewestSteps, kMostSteps)
            .Step(1)
            .Tip("Five steps draw four objects between the two");
        return strip;
    }

private:
    TGObjectSpec objectAt(size_t index) const { return pick(index, kAllowedPickTypes).object; }

    TGObjectSpec secondObject() const
    {
        const TGObjectSpec object = objectAt(1);
        // A second click on the first object counts as a miss, since a blend needs two different
        // objects.
        return object == mFirst ? TGObjectSpec() : object;
    }

    TGObjectList createObjectsForPreEdit() override { return highlighted({objectAt(0)}); }

    TGObjectList createObjectsForTracking() override
    {
        if (!mFirst)
            return {};
        // The line from the first click follows the pointer only until the second point is placed.
        if (placed() < 2)
            tool()->addConstructionItem(
                TGConstructionLine(point(0), point(1), 1, TGUserDefaults::HiliteColor()));
        return highlighted({mFirst, secondObject()});
    }

    TGObjectList createObjectsForInsertion() override
    {
        const TGObjectSpec first = mFirst, second = secondObject();
        // The session is tested last, after the call that checks the permission, so the answer is
        // current when the blend begins.
        if (!first || !second || !db()->UnlockedOrModifyPermissionGranted() || !tool()->inEditingSession())
            return giveUp();
        if (BlendObjects(db(), first, second))
            return {};
        // Reached only if the blend failed. The remark appears just when an object lies outside
        // the current layer; the beep comes in either case.
        if (first.List() != db()->CurrentList() || second.List() != db()->CurrentList())
            SayUntilNextPress(u"Works on two objects of the current layer"_qs);
        return giveUpWithBeep();
    }

    // Taken at the first click and kept until editing ends, so tracking doesn't look it up again.
    TGObjectSpec mFirst;
};

using TGBlendTool = TGToolWith<TGBlendToolDelegate>;

const BuiltInTool kBlend(blendObjectsToolID, kAllAttributes, TGBlendTool::tool);

} // namespace
