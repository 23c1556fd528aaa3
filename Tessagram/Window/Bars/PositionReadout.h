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

/// The position to which the pointer has snapped: its coordinates, its offset from the last click, or its
/// distance and direction from there. A click switches between the three.
class PositionReadout : public QToolButton
{
public:
    explicit PositionReadout(TGPtr<TGDB> db);

    /// Updates labels, values and visibility. Pointer moves are observed and need no call.
    void validate();
    /// Shows a tool's values until the next report of the pointer's position.
    void showReadings(const std::vector<TGToolWindow::Reading>& readings);

    /// The width depends on the font and the available room, not on the values.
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
