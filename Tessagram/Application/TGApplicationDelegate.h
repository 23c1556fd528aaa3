#pragma once

#include "Platform/NotificationCenter.h"
#include "Tessagramdb/DB/TGDBApplication.h"

#include <vector>

/// The application as the drawing library sees it, and what it does for all documents at once. There is one;
/// it lives as long as the program.
class TGApplicationDelegate : public TGDBDelegate
{
public:
    static TGApplicationDelegate& Instance();

    /// From now on the windows follow each other as the active one, and preferences redraw them.
    void observe();

    /// The drawing that commands, palettes and inspectors act on. Nothing changes while a dialog runs.
    void setActiveDrawingWindow(TGPtr<TGDB> db);

    TGRect DrawingRectForDB(TGPtr<TGDB> db) override;
    void FocusDrawingRect(const TGRect& rect, TGPtr<TGDB> db) override;
    void InvalRulersForDB(TGPtr<TGDB> db) override;
    bool InModal() override;
    void BeginModal() override { ++mModalDepth; }
    void EndModal() override;

private:
    TGApplicationDelegate() = default;

    std::vector<Platform::NotificationObserver> mObservers;
    int mModalDepth = 0;
};

/// The drawing of the frontmost drawing window; null when none is open.
TGPtr<TGDB> FrontDrawingWindow();
