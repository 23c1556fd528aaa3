#pragma once

#include "TessagramPro/DialogAnswers.h"
#include "scenarios/Scenario.h"

#include <QMenu>
#include <QToolButton>

/// Opens the options pane of a plug-in's tool, and operates its controls.
template <typename Pane>
class PaneScenario : public Scenario
{
protected:
    void UseUnits(EUnits kind)
    {
        TGUnitRecord units(kind, 0);
        units.SetScale(50);
        db->SetDefaultUnits(units);
    }
    void Open()
    {
        pane = std::make_unique<Pane>();
        pane->show();
    }
    template <typename Widget = QAbstractButton>
    Widget& Control(const char* outlet) const
    {
        return *pane->template findChild<Widget*>(outlet);
    }
    void Enter(const char* outlet, const QString& text)
    {
        QLineEdit& field = Control<QLineEdit>(outlet);
        pane->activateWindow();
        field.setFocus();
        field.selectAll();
        EventPlayer(field).Type(text).KeyDown(Qt::Key_Return).KeyUp(Qt::Key_Return).Run();
    }
    /// The items of the menu: Add, Delete, a separator, and the names of the saved setups.
    QList<QAction*> SetupItems() const
    {
        QMenu* const menu = Control<QToolButton>("mSetupsBtn").menu();
        emit menu->aboutToShow();
        return menu->actions();
    }
    void AddSetup(const QString& name)
    {
        Answer([name](FWDialog& dialog) {
            dialog.findChild<QLineEdit*>()->insert(name);
            dialog.OKPressed();
        });
        SetupItems()[0]->trigger();
    }

    std::unique_ptr<Pane> pane;
};
