#pragma once

#include "Platform/PrintInfo.h"

#include <QPageLayout>

class QWidget;

/// The controls for paper and margins in the system's print dialogs. These dialogs only know a list of
/// papers, replace any other paper by the first in the list, and change the printer even if the user has
/// changed nothing. This class shows the right paper, and reports only the user's changes.
class PageBoxes
{
public:
    /// Shows the job's paper in the controls, even if it isn't in the list.
    PageBoxes(const QWidget& dialog, const Platform::PrintInfo& job);

    /// Stores what the user has changed since the last call. Typed margins replace the printer's margins.
    void ReadChanges(Platform::PrintInfo& job);

private:
    QPageLayout Page() const; ///< invalid if the dialog has no such controls

    const QWidget& mDialog;
    QPageLayout mKnown;
};
