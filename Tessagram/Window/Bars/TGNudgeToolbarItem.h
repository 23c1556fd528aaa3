#pragma once

#include "QuorCommon/TGPtr.h"

#include <QComboBox>

class TGDB;

/// How far an arrow key moves the selection: typed, or chosen among those of before, the newest first.
class TGNudgeToolbarItem : public QComboBox
{
public:
    explicit TGNudgeToolbarItem(TGPtr<TGDB> db);

    /// Unless it is being typed in.
    void validate();

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;

private:
    void showNudges();
    bool controlTextDidEndEditing();

    const TGPtr<TGDB> mDB;
};
