#include "TessagramPro/Runtime/ScopeSavers.h"

#include "TessagramPro/Runtime/LibraryVariables.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGProcedural.h"

SnapSetter::SnapSetter(bool grid, bool object) : mDB(ActiveDrawingWindow())
{
    GetSnap(mSaved.grid, mSaved.object);
    Set(grid, object);
    // A command that ends the entry, such as Save, runs before the tool has returned, and must find the
    // user's snap settings. If an outer SnapSetter has turned them off, this one has nothing to restore.
    if (mSaved.grid || mSaved.object) {
        mEntryObserver = Platform::NotificationCenter::Default().Observe(
            u"TGToolEntryDidEndNotification"_qs, [this](const auto&) { Apply(mSaved); });
    }
}

SnapSetter::~SnapSetter()
{
    if (!mRestored)
        Apply(mSaved);
}

void SnapSetter::Set(bool grid, bool object)
{
    mCurrent = {grid, object};
    Apply(mCurrent);
}

void SnapSetter::SetGSnap(bool grid)
{
    mCurrent.grid = grid;
    Apply({grid, mSaved.object});
}

void SnapSetter::SetOSnap(bool object)
{
    mCurrent.object = object;
    Apply({mSaved.grid, object});
}

void SnapSetter::RestoreGSnap()
{
    Set(mSaved.grid, mCurrent.object);
}

void SnapSetter::RestoreOSnap()
{
    Set(mCurrent.grid, mSaved.object);
}

void SnapSetter::Restore()
{
    Set(mSaved.grid, mSaved.object);
    mRestored = true;
}

void SnapSetter::Apply(Snaps snaps) const
{
    if (!mDB)
        return;
    mDB->SetGridSnap(snaps.grid);
    mDB->SetObjectSnap(snaps.object);
}

EditWindowSaver::EditWindowSaver() : TemporaryDefault(u"TX10_HideGenericEditFields"_qs, false) {}

DialogShowsOnDeactivateSaver::DialogShowsOnDeactivateSaver()
    : QScopedValueRollback(gDialogHidesOnDeactivate, false)
{
}
