#pragma once

#include "Tessagramdb/Commands/TGCommandTarget.h"
#include "Tessagramdb/Commands/TGDrawingToolDelegate.h"
#include "Tessagramdb/Commands/TGToolResponder.h"

#include <memory>

// The two ways in which a plug-in makes a tool. Either gives an object of the application, `bridge()`, which
// the plug-in binds to a palette item. Tools and delegates are the plug-in's, and live until the program
// ends.

class CTGDrawingToolBase;

/// The base of a plug-in's delegates.
class CTGDrawingToolDelegate : public TGDrawingToolDelegate
{
public:
    TGObjectList createObjects(TGDrawingPhase) override { return {}; }
    bool isDone() override;
};

/// A tool that a delegate drives. The delegate reaches it as `tool()`.
class CTGDrawingTool
{
public:
    explicit CTGDrawingTool(CTGDrawingToolDelegate* delegate);

    /// Null where no application runs.
    const std::shared_ptr<TGTool>& bridge() const { return mBridge; }
    TGPtr<TGDB> db() const { return mBridge ? mBridge->db() : nullptr; }

private:
    std::shared_ptr<TGTool> mBridge;
};

std::shared_ptr<TGTool> CreateTGDrawingToolBaseBridge(CTGDrawingToolBase* tool);

/// A tool that wants the canvas's events itself. The session begins before its mouseDown; the tool ends it
/// through its bridge, which also keeps its construction items.
class CTGDrawingToolBase : public TGToolResponder, public TGCommandTarget
{
public:
    using Factory = std::shared_ptr<TGTool> (*)(CTGDrawingToolBase*);

    explicit CTGDrawingToolBase(Factory factory = CreateTGDrawingToolBaseBridge);
    CTGDrawingToolBase(const CTGDrawingToolBase&) = delete;
    CTGDrawingToolBase& operator=(const CTGDrawingToolBase&) = delete;

    /// Null where no application runs.
    const std::shared_ptr<TGTool>& bridge() const { return mBridge; }
    TGPtr<TGDB> db() const { return mBridge ? mBridge->db() : nullptr; }
    TGPoint dbSnappedPtFromEvent(const Event& event);

    /// Edits an object of the drawing, in a session that has begun.
    virtual void reshape(const TGObjectSpec&) {}
    /// How many steps of the tool's tip are done, also between two entries; ToolStepDidChange tells of each.
    virtual size_t stepsDone() const { return 0; }

    Answer validateUserInterfaceItem(qint64) override { return Answer::notMine; }
    void performCommand(qint64) override {}

private:
    std::shared_ptr<TGTool> mBridge;
};

/// How the application makes its side of these tools; it fills this in at start.
struct TGToolFactories
{
    std::shared_ptr<TGTool> (*drawingTool)(TGDrawingToolDelegate&) = nullptr;
    std::shared_ptr<TGTool> (*baseBridge)(CTGDrawingToolBase&) = nullptr;
};
extern TGToolFactories gToolFactories;
