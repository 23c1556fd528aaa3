#pragma once

#include "Platform/Defaults.h"
#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/ObjectMapping.h"

#include <QScopedValueRollback>

class TGDB;

// Each changes a setting for as long as it lives.

/// Grid snap and object snap of the drawing that is active when it is made.
class SnapSetter
{
public:
    SnapSetter(bool grid, bool object);
    ~SnapSetter();
    Q_DISABLE_COPY(SnapSetter)

    void Set(bool grid, bool object);
    /// These two put the other switch back to what it was before the setter.
    void SetGSnap(bool grid);
    void SetOSnap(bool object);
    void RestoreGSnap();
    void RestoreOSnap();
    /// Ends it early.
    void Restore();

private:
    struct Snaps
    {
        bool grid = true;
        bool object = true;
    };
    void Apply(Snaps snaps) const;

    TGPtr<TGDB> mDB;
    Snaps mSaved;
    Snaps mCurrent;
    bool mRestored = false;
    Platform::NotificationObserver mEntryObserver;
};

/// The edit bar shows its generic fields.
class EditWindowSaver : Platform::TemporaryDefault
{
public:
    EditWindowSaver();
};

/// Scaling an object scales its letters.
class ScaleTextSaver : StScaleSwitches
{
public:
    ScaleTextSaver() : StScaleSwitches(ScaleLine(), true) {}
};

/// Scaling an object scales its line widths.
class ScaleLineSaver : StScaleSwitches
{
public:
    ScaleLineSaver() : StScaleSwitches(true, ScaleText()) {}
};

/// A tool's dialog stays visible while another program is in front.
class DialogShowsOnDeactivateSaver : QScopedValueRollback<bool>
{
public:
    DialogShowsOnDeactivateSaver();
};
