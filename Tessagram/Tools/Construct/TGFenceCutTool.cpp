// Cuts the objects along a rectangle, in the drawing or in a copy for the clipboard.

#include "BMUtilities/Cursors.h"
#include "Tessagram/Tools/Construct/PickingToolDelegate.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Edit/CoordinateEditHandlers.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/CutAtFence.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/SelectObjects.h"

#include <QClipboard>
#include <QGuiApplication>

namespace {

void CutAsPreferred(TGPtr<TGDB> db, const TGRect& fence)
{
    CutAtFence(db, fence, FenceCutMode(TGUserDefaults::FenceCutMode()), TGUserDefaults::FenceCutAddFence());
}

// Copies every object that the fence touches, cuts the copies inside the clipboard drawing, and
// then copies the outcome once more. The drawing itself is never cut, only its selection changes.
void CopyFencedPart(TGPtr<TGDB> db, const TGRect& fence)
{
    const TGPtr<TGDB> clipboard = TGClipboard();
    SelectRect(db, false, SelectionType::touching, fence);
    // The count is tested first, so an empty fence doesn't start a copy. The selection made for
    // copying is removed whether or not the copy succeeds.
    const bool isCopied = db->CountSelected() > 0 && Copy(db);
    db->UnselectAll();
    if (!isCopied)
        return;
    // The clipboard takes over the scales of the drawing before the cut, which uses a fence
    // measured in that drawing.
    clipboard->SetDefaultDrawingScale(db->DefaultDrawingScale());
    clipboard->SetEffectiveScale(db->EffectiveScale());
    clipboard->SelectAll();
    clipboard->UnlockSelected(false); // only unlocks the copies
    CutAsPreferred(clipboard, fence);
    // Pasting reads the system clipboard, which still contains the whole objects.
    clipboard->SelectAll();
    // The message depends on this second copy, since only its success means that the cut parts can
    // be pasted.
    if (Copy(QGuiApplication::clipboard(), clipboard, clipboard))
        SayUntilNextPress(u"Copied to the clipboard"_qs);
}

class TGFenceCutToolDelegate : public PickingToolDelegate
{
public:
    bool isDone() override { return placed() >= 2; }
    std::shared_ptr<TGToolDelegateEditHandler> createEditHandler() override
    {
        return std::make_shared<TGWidthHeightEditHandler>(EditBarText(u"Edit - Rectangle"_qs), db(), this);
    }

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        auto strip = std::make_unique<FormPane>(u"TGFenceCutToolOptionsController"_qs, Form::Strip);
        // CutAsPreferred() casts the stored number to FenceCutMode, so the order of the segments
        // and the values of that type have to agree.
        strip->segments({"modeControl", "Delete:"}, {"Outside", "Inside", "Nothing"},
                        PREFERRED(FenceCutMode));
        strip->check({"addFenceButton", "Draw the fence"}, PREFERRED(FenceCutAddFence));
        strip->check({"copyButton", "Only copy to the clipboard"}, PREFERRED(FenceCutCopyToClip));
        return strip;
    }

private:
    TGRect fence() const { return TGRect(point(0), point(1)); }

    TGObjectList createObjectsForTracking() override
    {
        // The cursor changes only once the rectangle has an extent, that is, when the two points
        // differ.
        if (point(0) != point(1))
            db()->SetIDCursor(kPointingHandCursor);
        tool()->addConstructionObject(CreateFenceObject(fence()));
        return {};
    }

    TGObjectList createObjectsForInsertion() override
    {
        // The preferences are read at this moment, so a setting changed during the entry still
        // counts. Both functions put their results into a drawing themselves, hence the empty
        // list.
        if (TGUserDefaults::FenceCutCopyToClip())
            CopyFencedPart(db(), fence());
        else
            CutAsPreferred(db(), fence());
        return {};
    }
};

using TGFenceCutTool = TGToolWith<TGFenceCutToolDelegate>;

const BuiltInTool kFenceCut(fenceCutToolID, kLineAttributes, TGFenceCutTool::tool);

} // namespace
