#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <QString>

#include <vector>

class QWidget;
class TGCanvasLayerFW;
class TGDB;

namespace Platform {
struct Event;
class PrintInfo;
class UndoManager;
} // namespace Platform

// What the drawing database asks of the application: its documents, their canvases, and the application
// itself. The application implements these interfaces; without them (a scratch drawing, a test) every
// question has its default.

/// How a document's change count is told of a change.
enum class TGDocumentChange { done, undone, redone, cleared };

/// The canvas that shows a drawing.
class TGDBCanvas : public TGPtrTarget<TGDBCanvas>
{
public:
    virtual ~TGDBCanvas() = default;
    static TGDBCanvas& None();

    /// The pointer's place in the drawing, now.
    virtual TGPoint PointerPosition() const { return {}; }
    /// An event's place in the drawing, not snapped.
    virtual TGPoint dbPtFromEvent(const Platform::Event&) const { return {}; }
    virtual TGRect VisibleRect() const { return {}; }
    /// Scrolls towards the pointer when it has left the canvas.
    virtual void Autoscroll() {}
    virtual void SetCursor(long /*id*/, bool /*onCustomBackground*/) {}
    /// A layer of the caller's own to draw feedback in, until it gives it back.
    virtual TGCanvasLayerFW* AddFWLayer() { return nullptr; }
    virtual void RemoveFWLayer(TGCanvasLayerFW*) {}
};

/// A document owns its drawing. Open documents are listed in the order in which they were made.
class TGDBDocument : public TGPtrTarget<TGDBDocument>
{
public:
    enum class Kind { drawing = 0, symbolLibrary = 1 };

    TGDBDocument();
    virtual ~TGDBDocument();
    static TGDBDocument& None();
    static const std::vector<TGDBDocument*>& OpenDocuments();

    virtual TGPtr<TGDB> DB() const { return nullptr; }
    virtual Kind DocumentKind() const { return Kind::drawing; }
    /// Null for a document without a drawing canvas.
    virtual TGPtr<TGDBCanvas> DrawingCanvas() const { return nullptr; }
    virtual Platform::PrintInfo* PrintInfo() { return nullptr; }
    virtual Platform::UndoManager* UndoManager() { return nullptr; }
    virtual QString DisplayName() const { return {}; }
    virtual QWidget* Window() const { return nullptr; }
    virtual void UpdateChangeCount(TGDocumentChange) {}
    /// Registered with the undo manager for each undo step; the document calls the drawing's Undo and Redo.
    virtual void UndoTGDBOperation(TGPtr<TGDB>) {}
    virtual void RedoTGDBOperation(TGPtr<TGDB>) {}

private:
    struct NoDocument
    {
    };
    explicit TGDBDocument(NoDocument) {}
};

/// The application as the database sees it.
class TGDBDelegate
{
public:
    virtual ~TGDBDelegate() = default;

    /// The part of the drawing that its window shows.
    virtual TGRect DrawingRectForDB(TGPtr<TGDB>) { return {}; }
    virtual void FocusDrawingRect(const TGRect&, TGPtr<TGDB>) {}
    virtual void InvalRulersForDB(TGPtr<TGDB>) {}
    virtual bool InTool() { return false; }
    virtual void BeginTool() {}
    virtual void EndTool() {}
    virtual bool InModal() { return false; }
    virtual void BeginModal() {}
    virtual void EndModal() {}

    /// Never null; what the application registered at start, or a delegate that does nothing.
    static TGDBDelegate* Current();
    static void SetCurrent(TGDBDelegate* delegate);
};
