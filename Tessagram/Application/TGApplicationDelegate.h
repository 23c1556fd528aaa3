#pragma once

#include "Platform/Input/EventMonitor.h"
#include "Platform/NotificationCenter.h"
#include "Tessagramdb/DB/TGDBApplication.h"

#include <memory>
#include <vector>

#include <QTimer>

/// The application as the drawing library sees it, and tasks that concern all documents. The only instance is
/// never deleted.
class TGApplicationDelegate : public TGDBDelegate
{
public:
    static TGApplicationDelegate& Instance();

    /// Starts to observe the active window, the preferences that affect all drawings, the current tool and
    /// held keys.
    void observe();

    /// Sets the drawing that commands, palettes and inspectors act on. While a dialog is open, the change is
    /// postponed until it closes.
    void setActiveDrawingWindow(TGPtr<TGDB> db);

    TGRect DrawingRectForDB(TGPtr<TGDB> db) override;
    void FocusDrawingRect(const TGRect& rect, TGPtr<TGDB> db) override;
    void InvalRulersForDB(TGPtr<TGDB> db) override;
    bool InTool() override;
    bool InModal() override;
    void BeginModal() override { ++mModalDepth; }
    void EndModal() override;

private:
    TGApplicationDelegate() = default;

    void observeTools();

    std::vector<Platform::NotificationObserver> mObservers;
    std::unique_ptr<Platform::EventMonitor> mKeyMonitor;
    QTimer mCatchUpTimer;
    int mModalDepth = 0;
};

/// The drawing of the frontmost drawing window; null when none is open.
TGPtr<TGDB> FrontDrawingWindow();
