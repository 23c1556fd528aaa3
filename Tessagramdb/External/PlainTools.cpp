/*
 * Connects a plug-in's tools to the application through gToolFactories. Each tool requests its
 * bridge once, in its constructor, so the factories must be set before then, or the bridge stays
 * null.
 */
#include "Tessagramdb/External/PlainTools.h"

#include "QuorCommon/TGLog.h"

TGToolFactories gToolFactories;

bool CTGDrawingToolDelegate::isDone()
{
    TGLog("CTGDrawingToolDelegate::isDone() must be overridden in delegate subclasses");
    return true;
}

CTGDrawingTool::CTGDrawingTool(CTGDrawingToolDelegate* delegate)
{
    if (delegate && gToolFactories.drawingTool)
        mBridge = gToolFactories.drawingTool(*delegate);
}

std::shared_ptr<TGTool> CreateTGDrawingToolBaseBridge(CTGDrawingToolBase* tool)
{
    return tool && gToolFactories.baseBridge ? gToolFactories.baseBridge(*tool) : nullptr;
}

// The factory receives a tool whose derived part does not exist yet, so it must not rely on
// overridden functions.
CTGDrawingToolBase::CTGDrawingToolBase(Factory factory) : mBridge(factory(this))
{
    if (!mBridge)
        TGLog("mBridge is null.  Can't test connections");
}

TGPoint CTGDrawingToolBase::dbSnappedPtFromEvent(const Event& event)
{
    return mBridge ? mBridge->dbSnappedPtFromEvent(event) : TGPoint();
}
