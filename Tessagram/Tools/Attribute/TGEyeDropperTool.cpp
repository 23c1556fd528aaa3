// Chosen from the palette, the eyedropper picks up attributes from one object and applies them to others. As
// a live tool, it applies the attributes of the clicked object to the palette's tool, whose entry then
// continues.

#include "BMUtilities/Cursors.h"
#include "BMUtilities/SystemExtensions.h"
#include "Tessagram/Tools/Attribute/EyeDropperOptions.h"
#include "Tessagram/Tools/Construct/PickingToolDelegate.h"
#include "Tessagramdb/Attributes/Changes/EyeDropper.h"
#include "Tessagramdb/Attributes/Changes/ShownAttributes.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

#include <QWidget>

namespace {

constexpr long kDropperCursor = 629;
constexpr long kDropperWithKeyCursor = 630;

class TGEyeDropperToolDelegate : public PickingToolDelegate
{
public:
    bool isDone() override { return true; }
    // The pick needs the real position of the pointer, which a constraint could move off the
    // object.
    bool shouldConstrainTrackingPoint() override { return false; }

    void cursorUpdate() override
    {
        SetIDCursor(optionDown() || BMU::KeyIsDown(BMU::kCommandKey) ? kDropperWithKeyCursor
                                                                     : kDropperCursor);
    }

    std::unique_ptr<QWidget> toolSettingsViewController() override { return EyeDropperOptions(Form::Strip); }
    std::unique_ptr<QWidget> toolSettingsPopoverViewController() override
    {
        return EyeDropperOptions(Form::Rows);
    }

private:
    // The points already placed have the indexes below placed(), so this index is that of the next
    // one: 0 before the first click.
    Pick underPointer() const { return pick(placed(), discrimAllOn); }
    // Prefers a member to the group that contains it. The result refers into `hit`, which must
    // live as long as it is used.
    static const TGObjectSpec& innermost(const Pick& hit) { return hit.inner ? hit.inner : hit.object; }

    TGObjectList createObjectsForPreEdit() override { return highlighted({innermost(underPointer())}); }
    TGObjectList createObjectsForTracking() override { return createObjectsForPreEdit(); }

    TGObjectList createObjectsForInsertion() override
    {
        const Pick hit = underPointer();
        const TGPickboardItemRef item = CurrentTool();
        if (!hit || !item)
            return {};
        // If the palette's own tool is the eyedropper, it was chosen there and works on the
        // drawing. Otherwise it runs live, and the palette's tool receives the look.
        if (item->ToolID() == eyeDropperToolID) {
            // Reads Alt from the event that started the action, so releasing the key afterwards
            // makes no difference.
            EyeDropAttr(db(), hit.at, tool()->initiatingEvent().modifiers & Platform::Event::Alt);
        } else {
            item->TakeLook(*LookToPickUp(GiverOfLook(db(), innermost(hit))));
            BMU::TGSysBeep();
        }
        // Empty in both cases, since the eyedropper creates no object of its own.
        return {};
    }
};

using TGEyeDropperTool = TGToolWith<TGEyeDropperToolDelegate>;

const BuiltInTool kEyeDropper(eyeDropperToolID, kAllAttributes, TGEyeDropperTool::tool);

} // namespace
