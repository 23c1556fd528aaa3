#pragma once

#include "Platform/PrintInfo.h"

#include <QPageLayout>

class QWidget;

/// The boxes for paper and margins in the system's own dialogs. Those know a list of papers, put the first of
/// it in place of any other, and change the printer also where nobody has touched them.
class PageBoxes
{
public:
    /// They show the job's paper, whatever it is.
    PageBoxes(const QWidget& dialog, const Platform::PrintInfo& job);

    /// Puts into the job what a person has changed since they were last read. Margins that were typed are in
    /// force.
    void ReadChanges(Platform::PrintInfo& job);

private:
    QPageLayout Page() const; ///< not valid where the dialog has no such boxes

    const QWidget& mDialog;
    QPageLayout mKnown;
};
