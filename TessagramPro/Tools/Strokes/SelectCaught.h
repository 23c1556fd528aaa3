#pragma once

#include "TessagramPro/Tools/Strokes/CaughtObjects.h"

class QCursor;

// Selecting by a stroke or a frame.

/// What such a tool can select: locked objects too.
bool SelectableObjects(const TGObject* object);

CaughtObjects SelectedObjectsOf(TGPtr<TGDB> db);

enum class SelectBy {
    replacing, ///< what was selected is not any more
    adding,
    toggling,
};

void SelectCaught(TGPtr<TGDB> db, const CaughtObjects& objects, SelectBy how);
/// Shows the selection as it will be; one that is replaced is not looked at.
void ShowNextSelection(TGPtr<TGDB> db, TGStrokeworks* env, const CaughtObjects& objects, SelectBy how);

/// For tools to which Shift is a way to select.
void SetSelectingCursor(const QCursor& own);

/// Puts the selection back, unless it is kept.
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
