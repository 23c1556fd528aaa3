#pragma once

#include "Tessagramdb/Commands/TGCommandTarget.h"
#include "Tessagramdb/Commands/TGDrawingToolDelegate.h"
#include "Tessagramdb/Commands/TGToolResponder.h"

#include <memory>

// The two ways in which a plug-in creates a tool. Both return an object of the application, `bridge()`, which
// the plug-in binds to a palette item. Tools and delegates belong to the plug-in, and must live until the
// program ends.

class CTGDrawingToolBase;

/// The base class of a plug-in's delegates.
class CTGDrawingToolDelegate : public TGDrawingToolDelegate
{
public:
    TGObjectList createObjects(TGDrawingPhase) override { return {}; }
    bool isDone() override;
};

/// A tool that a delegate controls. The delegate accesses it as `tool()`.
class CTGDrawingTool
{
public:
    explicit CTGDrawingTool(CTGDrawingToolDelegate* delegate);

    /// Null if no application is running.
    const std::shared_ptr<TGTool>& bridge() const { return mBridge; }
    TGPtr<TGDB> db() const { return mBridge ? mBridge->db() : nullptr; }

private:
    std::shared_ptr<TGTool> mBridge;
};

std::shared_ptr<TGTool> CreateTGDrawingToolBaseBridge(CTGDrawingToolBase* tool);

/// A tool that handles the events of the canvas itself. The session begins before its mouseDown. The tool
/// ends the session through its bridge, which also keeps its construction items.
class CTGDrawingToolBase : public TGToolResponder, public TGCommandTarget
{
public:
    using Factory = std::shared_ptr<TGTool> (*)(CTGDrawingToolBase*);

    explicit CTGDrawingToolBase(Factory factory = CreateTGDrawingToolBaseBridge);
    CTGDrawingToolBase(const CTGDrawingToolBase&) = delete;
    CTGDrawingToolBase& operator=(const CTGDrawingToolBase&) = delete;

    /// Null if no application is running.
    const std::shared_ptr<TGTool>& bridge() const { return mBridge; }
    TGPtr<TGDB> db() const { return mBridge ? mBridge->db() : nullptr; }
    TGPoint dbSnappedPtFromEvent(const Event& event);

    /// Edits an object of the drawing. The session has already begun.
    virtual void reshape(const TGObjectSpec&) {}
    /// The number of completed steps in the tool's tip, also between two entries. Call ToolStepDidChange
    /// after each change.
    virtual size_t stepsDone() const { return 0; }

    Answer validateUserInterfaceItem(qint64) override { return Answer::notMine; }
    void performCommand(qint64) override {}

private:
    std::shared_ptr<TGTool> mBridge;
};

/// Creates the application's side of these tools. The application sets these functions at the start.
struct TGToolFactories
{
    std::shared_ptr<TGTool> (*drawingTool)(TGDrawingToolDelegate&) = nullptr;
    std::shared_ptr<TGTool> (*baseBridge)(CTGDrawingToolBase&) = nullptr;
};
extern TGToolFactories gToolFactories;
