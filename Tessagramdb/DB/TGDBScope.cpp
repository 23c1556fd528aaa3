/*
 * Implements guards that change a setting in the constructor and put the former value back in the
 * destructor. Nested guards unwind correctly because C++ destroys local objects in reverse order.
 * Those that keep a drawing check the pointer again at the end, when the drawing may be gone.
 */
#include "Tessagramdb/DB/TGDBScope.h"

#include "QuorCommon/TGLog.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include <QColor>

StDeferInvalState::StDeferInvalState(TGPtr<TGDB> db, bool atOnce)
    : mDB(db), mSaved(db && db->DeferInvalNotifications())
{
    if (db)
        db->SetDeferInvalNotifications(atOnce);
}

StDeferInvalState::~StDeferInvalState()
{
    if (mDB)
        mDB->SetDeferInvalNotifications(mSaved);
}

// The setter returns the previous value, so saving and changing are one step. Without a drawing,
// nothing is changed or restored.
StDBInvalEnabledState::StDBInvalEnabledState(TGPtr<TGDB> db, bool enabled)
    : mDB(db), mSaved(db && db->SetInvalEnabled(enabled))
{
}

StDBInvalEnabledState::~StDBInvalEnabledState()
{
    if (mDB)
        mDB->SetInvalEnabled(mSaved);
}

StTGDBZoom::StTGDBZoom(TGPtr<TGDB> db, double zoom) : mDB(db), mSaved(db ? db->SetZoom(zoom) : 1) {}

StTGDBZoom::~StTGDBZoom()
{
    if (mDB)
        mDB->SetZoom(mSaved);
}

// Both flags are set in the initializers, so the synchronization in the body already sees the new
// state. The destructor keeps the same order.
StPrinting::StPrinting(bool withPoints)
    : mWasPrinting(SetPrinting(true)), mPrintedPoints(SetPrintingPoints(withPoints))
{
    SyncEnableLayerGrayPatForTrans();
}

StPrinting::~StPrinting()
{
    SetPrinting(mWasPrinting);
    SetPrintingPoints(mPrintedPoints);
    SyncEnableLayerGrayPatForTrans();
}

StAddSymbolsToList::StAddSymbolsToList(TGPtr<TGDB> db) : mSaved(SetAddSymbols(db)) {}

StAddSymbolsToList::~StAddSymbolsToList()
{
    SetAddSymbols(mSaved);
}

StPaintHandleState::StPaintHandleState(TGStrokeworks* env) : mState(env)
{
    double zoom = env->Zoom();
    // The line width is divided by the zoom below, so zero is replaced by 1.
    if (zoom == 0) {
        TGTrace("zoom == 0");
        zoom = 1;
    }
    Platform::Color color = TGUserDefaults::HiliteColor();
    if (TGUserDefaults::HiliteSelection()) { // otherwise they would be hard to see on the outlines
        // QColor::darker(160) divides the brightness by 1.6, so a value of 200 becomes 125.
        constexpr int kDarker = 160;         // percent
        color = Platform::Color(color.ToQColor().darker(kDarker));
    }
    env->SetStrokeColor(color, 1);
    env->SetFillColor(color, 1);
    // Divided by the zoom to keep the line equally thin on the screen: at a zoom of 2 the width is
    // 0.25, which is drawn as 0.5.
    env->SetLineWidth(0.5 / zoom);
    env->SetAntialias(false);
    env->SetHndleSize(TGUserDefaults::SelectionHandleRadius());
    env->BeginDrawHandles();
}
