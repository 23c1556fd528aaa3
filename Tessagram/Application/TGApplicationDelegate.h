#pragma once

#include "Platform/Input/EventMonitor.h"
#include "Platform/NotificationCenter.h"
#include "Tessagramdb/DB/TGDBApplication.h"

#include <memory>
#include <vector>

#include <QTimer>

/// The application as the drawing library sees it, and what it does for all documents at once. There is one;
/// it lives as long as the program.
class TGApplicationDelegate : public TGDBDelegate
{
public:
    static TGApplicationDelegate& Instance();

    /// From now on the windows follow each other as the active one, and preferences redraw them. Tools hear
    /// when they are taken up and put down, and of the keys that are held.
    void observe();

    /// The drawing that commands, palettes and inspectors act on. While a dialog runs, the change waits for
    /// its end.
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
