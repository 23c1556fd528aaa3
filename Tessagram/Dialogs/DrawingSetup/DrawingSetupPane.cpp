/*
 * Gives the drawing setup panes their common ways to read and change a drawing. Unit changes go
 * through ChangeUnits, which edits a copy and stores it whole; other settings end with DidChange.
 * addGridSpacing builds two linked fields on top of these, and a pane can pass its own function
 * for storing units.
 */
#include "Tessagram/Dialogs/DrawingSetup/DrawingSetupPane.h"

#include "Tessagramdb/DB/FitNudge.h"
#include "Tessagramdb/Dimensions/LengthText.h"

void DrawingSetupPane::ChangeUnits(TGDB& db, const UnitsChange& change)
{
    TGUnitRecord units = db.DefaultUnits();
    change(units);
    db.SetDefaultUnits(units);
    // Has to follow the storing of the units, since it is given only the drawing.
    FitNudge(db);
    db.InvalRuler();
}

TGUnitRecord DrawingSetupPane::DefaultUnits() const
{
    return db() ? db()->DefaultUnits() : TGUnitRecord();
}

TGUnitRecord DrawingSetupPane::FineUnits() const
{
    return ::FineUnits(DefaultUnits());
}

void DrawingSetupPane::DidChange(TGDB& db)
{
    db.NoteChange();
    db.InvalWindow();
    db.InvalRuler();
}

void DrawingSetupPane::addGridSpacing(void (*changeUnits)(TGDB&, const UnitsChange&))
{
    const auto spacing = [&](const char* outlet, const char* tip, double TGPoint::*axis) {
        const auto read = [axis](TGDB& db) { return db.DefaultUnits().GridSize().*axis; };
        const auto store = [=](TGDB& db, double step) {
            changeUnits(db, [=](TGUnitRecord& units) {
                // Typing 5 across stores 5 and 5; typing 2 down afterwards stores 5 and 2.
                if (axis == &TGPoint::h)
                    units.SetGridX(step);
                units.SetGridY(step);
            });
        };
        FormRow& row = length(outlet, read, store).Tip(tip).InUnits([this] { return FineUnits(); });
        return static_cast<QLineEdit*>(row.Accepts([](double step) { return step > 0; }).Width(14).Control());
    };
    line({"grid", "Grid spacing:"}, [&] {
        QLineEdit* const across = spacing("xGridField", "Horizontal spacing", &TGPoint::h);
        QLineEdit* const down = spacing("yGridField", "Vertical spacing", &TGPoint::v);
        // textEdited reports typing but not setText, so the copied text causes no further signals
        // of this kind. It only updates the display; the store above sets both spacings.
        connect(across, &QLineEdit::textEdited, down, [=] { down->setText(across->text()); });
    });
}
