#include "TessagramPro/Runtime/BaseTool.h"

#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"
#include "TessagramPro/Runtime/ToolCursors.h"

BaseTool::BaseTool(TGPtr<TGDB> db) : mDB(db), mBuffer(db), mLoop(db)
{
    CleanUpGTickleBuffer();
    if (TGTX9ToolAdapter* const adapter = TGTX9ToolAdapter::CurrentTX9Tool()) {
        mOuterTool = adapter->ActiveTool();
        adapter->SetActiveTool(this);
    }
}

BaseTool::~BaseTool()
{
    TGTX9ToolAdapter* const adapter = TGTX9ToolAdapter::CurrentTX9Tool();
    if (!adapter || adapter->ActiveTool() != this)
        return;
    adapter->SetActiveTool(mOuterTool);
    if (mWorking && mLoop.Escaped())
        adapter->NoteEscape();
}

void SetBasicDrawingToolCursor()
{
    const ModKeys keys = GetModKeys();
    if (keys != kOptionCommand && keys != kShiftOptionCommand)
        Platform::SetCursor(ShiftKeyIsDown() ? Fernworks::fallOutCursor() : Fernworks::smallPlusCsr());
}
