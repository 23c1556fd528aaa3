#pragma once

#include "TessagramPro/Tools/Strokes/CaughtObjects.h"

class QCursor;

// Select objects with a line or a frame.

/// Whether such a tool can select the object. Locked objects can be selected, too.
bool SelectableObjects(const TGObject* object);

CaughtObjects SelectedObjectsOf(TGPtr<TGDB> db);

enum class SelectBy {
    replacing, ///< deselects all other objects
    adding,
    toggling,
};

void SelectCaught(TGPtr<TGDB> db, const CaughtObjects& objects, SelectBy how);
/// Previews the selection. Ignores the current one if it will be replaced.
void ShowNextSelection(TGPtr<TGDB> db, TGStrokeworks* env, const CaughtObjects& objects, SelectBy how);

/// For tools in which Shift changes how to select.
void SetSelectingCursor(const QCursor& own);

/// Restores the previous selection when destroyed, unless the new one is kept.
class SelectionKeeper
{
public:
    explicit SelectionKeeper(TGPtr<TGDB> db);
    ~SelectionKeeper();
    Q_DISABLE_COPY(SelectionKeeper)

    void KeepNewOne() { mDB = nullptr; }

private:
    TGPtr<TGDB> mDB;
    CaughtObjects mSelected;
};
