#pragma once

#include "QuorCommon/TGPtr.h"

#include <QComboBox>

class TGDB;

/// The distance by which an arrow key moves the selection. It can be typed, or chosen from the previous
/// distances, most recent first.
class TGNudgeToolbarItem : public QComboBox
{
public:
    explicit TGNudgeToolbarItem(TGPtr<TGDB> db);

    /// Shows the drawing's current distance, unless the user is typing.
    void validate();

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;

private:
    void showNudges();
    bool controlTextDidEndEditing();

    const TGPtr<TGDB> mDB;
};
