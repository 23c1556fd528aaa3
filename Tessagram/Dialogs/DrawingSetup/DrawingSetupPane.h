#pragma once

#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagramdb/DB/TGDB.h"

/// What the panes of the drawing setup window share. Each stores into its drawing at once.
class DrawingSetupPane : public InspectorPane
{
public:
    using InspectorPane::InspectorPane;

protected:
    using UnitsChange = std::function<void(TGUnitRecord&)>;
    static void ChangeUnits(TGDB& db, const UnitsChange& change);

    TGUnitRecord DefaultUnits() const;
    /// The default units, with the digits that small steps need.
    TGUnitRecord FineUnits() const;

    /// A check box for a switch of the drawing. Not all of their setters say that the drawing has changed.
    template <typename Get, typename Set>
    FormRow& setting(const FormName& name, Get get, Set set)
    {
        return check(name, get, [set](TGDB& db, bool on) {
            std::invoke(set, db, on);
            DidChange(db);
        });
    }
    static void DidChange(TGDB& db);

    /// The vertical spacing follows the horizontal one, so that a square grid takes one entry.
    void addGridSpacing(void (*changeUnits)(TGDB&, const UnitsChange&) = ChangeUnits);
};
