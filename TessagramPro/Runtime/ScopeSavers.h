#pragma once

#include "Platform/Defaults.h"
#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/ObjectMapping.h"

#include <QScopedValueRollback>

class TGDB;

// Each of these classes changes a setting until it is destroyed.

/// Sets grid snap and object snap of the drawing that is active when this object is created.
class SnapSetter
{
public:
    SnapSetter(bool grid, bool object);
    ~SnapSetter();
    Q_DISABLE_COPY(SnapSetter)

    void Set(bool grid, bool object);
    /// These two reset the other switch to its state before this object was created.
    void SetGSnap(bool grid);
    void SetOSnap(bool object);
    void RestoreGSnap();
    void RestoreOSnap();
    /// Restores the switches early.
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

/// Makes the edit bar show its generic fields.
class EditWindowSaver : Platform::TemporaryDefault
{
public:
    EditWindowSaver();
};

/// Makes scaling an object also scale its text.
class ScaleTextSaver : StScaleSwitches
{
public:
    ScaleTextSaver() : StScaleSwitches(ScaleLine(), true) {}
};

/// Makes scaling an object also scale its line widths.
class ScaleLineSaver : StScaleSwitches
{
public:
    ScaleLineSaver() : StScaleSwitches(true, ScaleText()) {}
};

/// Keeps a tool's dialog visible while another program is in front.
class DialogShowsOnDeactivateSaver : QScopedValueRollback<bool>
{
public:
    DialogShowsOnDeactivateSaver();
};
