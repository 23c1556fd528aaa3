#pragma once

#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/External/TGToolWindow.h"

#include <QTimer>
#include <QToolButton>

#include <array>

class QLabel;
class TGDB;
class TGUnitTextField;

/// Where the pointer has snapped: its coordinates, its offset from the last click, or its distance and
/// direction from there. A click goes on to the next of the three.
class PositionReadout : public QToolButton
{
public:
    explicit PositionReadout(TGPtr<TGDB> db);

    /// Labels, values and whether it shows at all. It follows the pointer by itself.
    void validate();
    /// A tool's values instead, until the pointer is next reported.
    void showReadings(const std::vector<TGToolWindow::Reading>& readings);

    /// Its width depends on the font and the room in the bar, never on what it shows.
    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;

private:
    void pointerDidMove();
    void updatePosition();
    void changePositionMode();

    const TGPtr<TGDB> mDB;
    std::array<QLabel*, 2> mLabels{};
    std::array<TGUnitTextField*, 2> mFields{};
    bool mShowsReadings = false;
    QTimer mRestoreTimer;
    Platform::NotificationObserver mPointerObserver;
};
