// The hand that drags the drawing in its window.

#include "Platform/Input/Cursor.h"
#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/TGDrawingCanvas.h"

namespace {

/// Follows the pointer on the screen. It needs no points in the drawing, which moves under the pointer.
class TGPanTool : public TGDrawingToolBase
{
public:
    static std::shared_ptr<TGDrawingToolBase> tool() { return std::make_shared<TGPanTool>(); }

    bool wantsAutoScrolling() override { return false; }

    bool cursorUpdate(const Event&) override
    {
        Platform::SetCursor(inEditingSession() ? Qt::ClosedHandCursor : Qt::OpenHandCursor);
        return true;
    }

    bool mouseDown(const Event& event) override
    {
        mHeldAt = event.devicePoint;
        return cursorUpdate(event);
    }

    bool mouseDragged(const Event& event) override
    {
        if (inEditingSession())
            emit canvas()->scrollWanted(std::exchange(mHeldAt, event.devicePoint) - event.devicePoint);
        return true;
    }

    bool mouseUp(const Event& event) override
    {
        completeEditing();
        return cursorUpdate(event);
    }

private:
    QPointF mHeldAt; ///< in screen coordinates
};

const BuiltInTool kPan(panActToolID, kNoAttributes, TGPanTool::tool);

} // namespace
