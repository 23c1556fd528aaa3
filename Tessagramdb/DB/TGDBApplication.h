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

// The interfaces through which the drawing database uses the application: its documents, their canvases, and
// the application itself. The application implements them. Without an implementation, as for hidden drawings
// and in tests, every function returns its default.

/// The kind of a change, for the change count of a document.
enum class TGDocumentChange { done, undone, redone, cleared };

/// The canvas that shows a drawing.
class TGDBCanvas : public TGPtrTarget<TGDBCanvas>
{
public:
    virtual ~TGDBCanvas() = default;
    static TGDBCanvas& None();

    /// The current position of the pointer in the drawing.
    virtual TGPoint PointerPosition() const { return {}; }
    /// The position of an event in the drawing, without snapping.
    virtual TGPoint dbPtFromEvent(const Platform::Event&) const { return {}; }
    virtual TGRect VisibleRect() const { return {}; }
    /// Scrolls toward the pointer if that is outside the canvas.
    virtual void Autoscroll() {}
    virtual void SetCursor(long /*id*/, bool /*onCustomBackground*/) {}
    /// Adds a layer in which the caller can draw feedback, until it calls RemoveFWLayer().
    virtual TGCanvasLayerFW* AddFWLayer() { return nullptr; }
    virtual void RemoveFWLayer(TGCanvasLayerFW*) {}
};

/// A document, which owns its drawing. Open documents are listed in the order in which they were created.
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
    /// The undo manager calls these for each undo step. The document must then call the drawing's Undo() or
    /// Redo().
    virtual void UndoTGDBOperation(TGPtr<TGDB>) {}
    virtual void RedoTGDBOperation(TGPtr<TGDB>) {}

private:
    struct NoDocument
    {
    };
    explicit TGDBDocument(NoDocument) {}
};

/// The interface of the application.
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

    /// Never null. Returns the delegate that the application has registered, or a delegate that does nothing.
    static TGDBDelegate* Current();
    static void SetCurrent(TGDBDelegate* delegate);
};
