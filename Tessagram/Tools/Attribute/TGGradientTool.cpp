// Fills the pressed closed object with its own gradient or, if it has none, the current one. Dragging sets
// the direction of a linear gradient, from the object's center, or the origin of a radial one.

#include "BMUtilities/Cursors.h"
#include "Tessagram/Controls/Gradients/TGGradientView.h"
#include "Tessagram/Tools/Attribute/GradientOptions.h"
#include "Tessagram/Tools/Construct/PickingToolDelegate.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "Tessagramdb/Attributes/Changes/EyeDropper.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

// Sets the pattern together with the gradient, whatever fill the object had before.
void Fill(TGObject& object, const GradientRef& gradient)
{
    object.SetFillPattern(kBlackPat());
    object.SetGradient(gradient);
}

/// Returns null if the user cancels. Keeps the tool's own gradient.
GradientRef Edited(const GradientRef& gradient)
{
    const GradientRef before = CurrentGradient();
    // The pane in the dialog edits the current gradient and nothing else, so the one to be edited
    // has to take that place for a while.
    SetCurrentGradient(gradient);
    BMDialogBase dialog(u"GradientEditor"_qs, u"Gradient"_qs);
    dialog.custom("gradient", GradientToolPopover().release());
    const bool isAccepted = dialog.runModal() == BMDialogBase::kAccepted;
    // Must be read before the next line puts the tool's own gradient back.
    const GradientRef result = CurrentGradient();
    SetCurrentGradient(before);
    return isAccepted ? result : nullptr;
}

class TGGradientToolDelegate : public PickingToolDelegate
{
public:
    TGGradientToolDelegate()
    {
        // Comes first, since the fallback below takes the first gradient of the library. The
        // gradient from the preferences has precedence, and if there is neither, the current
        // gradient stays as it is.
        LoadGradients();
        if (const GradientRef last = TGUserDefaults::DefaultGradient())
            SetCurrentGradient(last);
        else if (const Gradients library = GradientList(); !library.empty())
            SetCurrentGradient(library.front());
    }

    void firstPointEntered() override
    {
        mObject = objectUnderFirstPoint();
        if (isOnSpline())
            SayUntilNextPress(u"A spline takes no gradient: select it, and choose Object ▸ Ungroup"_qs);
    }
    void toolEndEditing() override { mObject.Reset(); }
    bool isDone() override { return true; }
    bool shouldConstrainTrackingPoint() override { return false; }
    void cursorUpdate() override { db()->SetIDCursor(kTargetCursor); }

    std::unique_ptr<QWidget> toolSettingsViewController() override { return GradientToolOptions(); }
    std::unique_ptr<QWidget> toolSettingsPopoverViewController() override { return GradientToolPopover(); }

private:
    TGObjectSpec objectUnderFirstPoint() const
    {
        const Pick hit = pick(0, Kinds(GradientObjectIDs()));
        return hit && IsGradientCapable(hit.object->ObjectType()) ? hit.object : TGObjectSpec();
    }

    bool isOnSpline() const
    {
        // Picks with a different filter from that of objectUnderFirstPoint, so it can find a
        // spline where that function returns another object or none.
        const Pick front = pick(0, SelDiscrimT(true));
        return front && IsSplineID(front.object);
    }

    // A drag needs two different points. While only the first is placed and the tool rests on that
    // click, a different pointer position doesn't count yet.
    bool isDragged() const { return point(0) != point(1) && !(placed() == 1 && tool()->restsOnLastClick()); }

    /// The gradient that releasing the button would apply.
    GradientRef gradient() const
    {
        // The object's own gradient wins over the tool's, so dragging on a filled object turns its
        // colors instead of replacing them.
        const GradientRef before = mObject->Gradient() ? mObject->Gradient() : CurrentGradient();
        if (!isDragged() || ObjectToPoly(mObject, kOutlineTolerance).EmptyObject())
            return before;
        // Works on a copy of the data and returns it as a nameless gradient, so aiming never
        // alters a saved gradient or the tool's current one.
        TGGradientData data = before->GetGradientData();
        AimGradient(data, mObject->Bounds(), point(1), db());
        return NamelessGradient(data);
    }

    void showAim(const TGGradientData& data) const
    {
        constexpr double kArrowLength = 25;
        if (data.Type() != kLinearGradient)
            return showTicks({point(1)});
        TGObject arrow = GradientArrow(mObject->Bounds().MidPt(), kArrowLength, data.Angle());
        // The arrow is drawn twice, first wider and then in white on top, which leaves a thin edge
        // that stands out on any fill. Dividing by the zoom keeps the widths constant on the
        // screen: at a zoom of 2 they are 0.75 and 0.5.
        arrow.SetLineWidth(1.5 / db()->Zoom());
        tool()->addConstructionObjectRaw(arrow);
        arrow.SetLineWidth(1 / db()->Zoom());
        arrow.SetPenColor(kWhiteColor());
        tool()->addConstructionObjectRaw(arrow);
    }

    TGObjectList createObjectsForPreEdit() override
    {
        const TGObjectSpec object = objectUnderFirstPoint();
        if (!object)
            return {};
        // Changes a copy, so that hovering only highlights the outline and leaves the object in
        // the drawing alone.
        TGObject outline = object->Copy();
        outline.SetPenColor(TGSharedResource<TGColor>(TGColor(TGUserDefaults::GuidelineColor())));
        outline.SetFillPattern(kNonePat());
        return listOf({outline});
    }

    TGObjectList createObjectsForTracking() override
    {
        if (!mObject)
            return giveUpWithBeep();
        TGObject preview = mObject->Copy();
        Fill(preview, gradient());
        // Takes the data from the preview, so the arrow or tick agrees with the fill shown beneath
        // it.
        if (isDragged())
            showAim(preview.Gradient()->GetGradientData());
        return listOf({preview});
    }

    TGObjectList createObjectsForInsertion() override
    {
        if (!mObject)
            return giveUp();
        GradientRef result = gradient(); // before asking the user, who may release Shift
        // Option opens the editor only after a drag. A click with Option just fills.
        const bool isEdited = isDragged() && optionDown();
        // Asked before the editor opens, so the user doesn't edit a gradient for an object that
        // may not be changed.
        if (!mayChange({mObject}))
            return giveUp();
        if (isEdited)
            result = Edited(result);
        // The result is null if the user cancelled the editor. The drawing is tested here, after
        // the questions, and not before them.
        if (!result || !db())
            return giveUp();
        // Such a click applies the gradient that the object already has, so nothing visible
        // happens and the remark explains why. On a spline, the remark from firstPointEntered
        // stays instead.
        if (mObject->Gradient() && !isDragged() && !isOnSpline())
            SayUntilNextPress(
                u"A click fills only shapes without a gradient. To rotate this gradient, drag from "
                "the outline"_qs);
        // Has to precede Fill, so that undo records the old fill.
        db()->SetObjectUndo(mObject);
        Fill(mObject, result);
        ShowItem(db(), mObject);
        return {};
    }

    // Fixed at the press, so the drag may leave the object and still aim its gradient.
    TGObjectSpec mObject;
};

using TGGradientTool = TGToolWith<TGGradientToolDelegate>;

const BuiltInTool kGradient(gradientToolID, kAllButArrows, TGGradientTool::tool);

} // namespace
