#pragma once

#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagramdb/DB/TGDB.h"

/// The base of the panes in the drawing setup window. Each control changes the drawing at once.
class DrawingSetupPane : public InspectorPane
{
public:
    using InspectorPane::InspectorPane;

protected:
    using UnitsChange = std::function<void(TGUnitRecord&)>;
    static void ChangeUnits(TGDB& db, const UnitsChange& change);

    TGUnitRecord DefaultUnits() const;
    /// The default units with more digits, for small steps.
    TGUnitRecord FineUnits() const;

    /// A check box for a setting of the drawing. Marks the drawing as changed, which not all setters do.
    template <typename Get, typename Set>
    FormRow& setting(const FormName& name, Get get, Set set)
    {
        return check(name, get, [set](TGDB& db, bool on) {
            std::invoke(set, db, on);
            DidChange(db);
        });
    }
    static void DidChange(TGDB& db);

    /// Changing the horizontal spacing also changes the vertical one, so that a square grid needs only one
    /// entry.
    void addGridSpacing(void (*changeUnits)(TGDB&, const UnitsChange&) = ChangeUnits);
};
