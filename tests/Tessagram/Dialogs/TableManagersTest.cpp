#include "Harness/Controls.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Dialogs/Managers/ColorPickerModal.h"
#include "Tessagram/Dialogs/Managers/ColorSwatches.h"
#include "Tessagram/Dialogs/Managers/TGArrowEditor.h"
#include "Tessagram/Dialogs/Managers/TGDashEditView.h"
#include "Tessagram/Dialogs/Managers/TGDashEditor.h"
#include "Tessagram/Dialogs/Managers/TGPenEditor.h"
#include "Tessagram/Dialogs/Managers/TableRows.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/Forms/FormWidgets.h"
#include "scenarios/Scenario.h"

#include <QColorDialog>
#include <QMenu>
#include <QMouseEvent>
#include <QTimer>

namespace {

using Pen = TGSharedResource<TGPenRecord>;
using PenTable = SharedResourceTable<TGPenRecord>;

struct Managers : Scenario
{
    using Work = std::function<void(BMDialogBase&)>;

    /// Calls `work` with the next dialog that opens, then clicks OK or Cancel.
    static void InNextDialog(Work work, bool isAccepted = true)
    {
        QTimer::singleShot(0, [=] {
            auto& dialog = OpenDialog<BMDialogBase>();
            work(dialog);
            isAccepted ? dialog.okAction() : dialog.cancelAction();
        });
    }
    static void Run(qint64 command, Work work, bool isAccepted = true)
    {
        InNextDialog(std::move(work), isAccepted);
        ASSERT_TRUE(PerformCommand(command));
    }
    static void Pull(QWidget& view, QPointF from, QPointF to)
    {
        for (const auto& [type, at] : {std::pair(QEvent::MouseButtonPress, from), {QEvent::MouseMove, to}}) {
            QMouseEvent event(type, at, at, Qt::LeftButton, Qt::LeftButton, {});
            QCoreApplication::sendEvent(&view, &event);
        }
        view.window()->grab();
    }
    static RowList& Table(QWidget& dialog) { return *dialog.findChild<RowList*>(); }

    const Pen a{TGPenRecord(11)}, b{TGPenRecord(12)}, c{TGPenRecord(13)};
};

} // namespace

TEST_F(Managers, EqualRowsShareTheirMarkAndAreDeletedByPlace)
{
    TableRows<TGPenRecord> rows({a, b, a});
    EXPECT_TRUE(rows.Has(c));
    EXPECT_EQ(rows.changedTable(), (PenTable{a, b, a}));
    rows.ToggleMark(2);
    EXPECT_EQ(rows.changedTable(), (PenTable{b}));
    rows.ToggleMark(0);
    rows.Delete({1, 2});
    EXPECT_EQ(rows.changedTable(), (PenTable{a}));
    EXPECT_FALSE(rows.Has(b));
}

TEST_F(Managers, OnlyOKWithAChangeReachesTheTableAndTheDrawing)
{
    const auto table = GPenTable();
    *table = {a, b, c};
    const auto reorder = [](BMDialogBase& dialog) {
        emit Table(dialog).rowsDropped({2}, 0);
        Table(dialog).model()->setData(Table(dialog).model()->index(1, 0), Qt::Unchecked, Qt::CheckStateRole);
    };
    Run(cmdEditLines, reorder, false);
    for (const qint64 command :
         {cmdEditLines, cmdEditDashes, cmdEditArrows, cmdEditPattern, cmdEditHatch, cmdEditColor})
        Run(command, [](BMDialogBase& dialog) { dialog.grab(); });
    EXPECT_FALSE(db->ChangedSinceSave());

    Run(cmdEditLines, reorder);
    EXPECT_EQ(*table, (PenTable{c, b}));
    EXPECT_TRUE(db->ChangedSinceSave());
}

TEST_F(Managers, ScreenReadersReadTheNumberOfAPicture)
{
    Run(cmdEditDashes, [](BMDialogBase& dialog) {
        EXPECT_EQ(Table(dialog).model()->index(3, 1).data(Qt::AccessibleTextRole), "Dashes 3");
    });
}

TEST_F(Managers, AnEditedEntryTakesThePlaceOfWhatItWas)
{
    const auto editing = [](Work edit) {
        return [edit](BMDialogBase& dialog) {
            Table(dialog).SelectRows({0});
            InNextDialog(edit);
            Push(dialog, "editButton");
        };
    };
    *GPenTable() = {a, b, c};
    Run(cmdEditLines, editing([](BMDialogBase& editor) {
            QComboBox& units = *editor.findChild<QComboBox*>("penUnits");
            units.setCurrentIndex(1);
            emit units.activated(1);
            Enter(editor, "penSizeField", u"0.5"_qs);
        }));
    EXPECT_EQ(*GPenTable(), (PenTable{Pen(TGPenRecord(36, EPenUnit::inches)), b, c}));
    Run(cmdEditLines, editing([](BMDialogBase& editor) {
            Enter(editor, "penSizeField", u"0.25 mm"_qs);
            EXPECT_EQ(editor.findChild<QLineEdit*>("penSizeField")->text(), "0.25");
            Enter(editor, "penSizeField", u"0.5 ells"_qs);
        }));
    EXPECT_EQ(*GPenTable()->front(), TGPenRecord(0.25 * 72 / 25.4, EPenUnit::millimeters));
    Run(cmdEditLines, editing([](BMDialogBase& editor) { Enter(editor, "penSizeField", u"13 pt"_qs); }));
    EXPECT_EQ(*GPenTable(), (PenTable{c, b})) << "one entry for each weight";

    const size_t count = GDashTable()->size();
    Run(cmdEditDashes, editing([](BMDialogBase& editor) { Push(editor, "addButton"); }));
    EXPECT_EQ(GDashTable()->at(0)->Dashes(), (std::vector<double>{9, 3, 3, 3}));
    EXPECT_EQ(GDashTable()->size(), count);
}

TEST_F(Managers, ABareNumberMeansTheUnitThatIsChosenForIt)
{
    TGPenEditor editor(TGPenRecord(72));
    editor.show();
    const auto choose = [&](const QString& unit) {
        Pick(editor, "penUnits", unit);
        return editor.attribute();
    };
    EXPECT_EQ(choose("Inches"), TGPenRecord(72, EPenUnit::inches)) << "nothing was typed";
    Enter(editor, "penSizeField", u"5"_qs);
    EXPECT_EQ(choose("Millimeters"), TGPenRecord(5 * 72 / 25.4, EPenUnit::millimeters));
    Enter(editor, "penSizeField", u"36 pt"_qs);
    EXPECT_EQ(choose("Inches"), TGPenRecord(36, EPenUnit::inches));
}

TEST_F(Managers, TheHatchThatStandsForNoneKeepsItsPlace)
{
    const SharedResourceTable<TGHatchRecord> before = *GHatchTable();
    Run(cmdEditHatch, [](BMDialogBase& dialog) {
        const int count = Table(dialog).model()->rowCount();
        Table(dialog).SelectRows({0, 2});
        Push(dialog, "deleteButton");
        EXPECT_EQ(Table(dialog).model()->rowCount(), count - 1);
    });
    EXPECT_TRUE(
        std::ranges::equal(std::span(*GHatchTable()).first(3), std::array{before[0], before[2], before[4]}));
}

TEST_F(Managers, DashesAreDraggedWithinLimitsAndLeaveNoValuesBehind)
{
    const size_t known = TGSharedResource<TGDashedLine>::GetTypeMap().size();
    TGDashEditor editor(TGDashedLine(0, 0, {9, 3}));
    editor.show();
    auto& view = dynamic_cast<TGDashEditView&>(*editor.findChild<QWidget*>("editView"));
    for (const auto& [index, by, length] : {std::tuple(0u, 30, 19), {1u, -500, 1}, {1u, 900, 100}}) {
        const QPointF handle = view.grabHandleForDash(index).boundingRect().center();
        Pull(view, handle, handle + QPointF(by, 0));
        EXPECT_DOUBLE_EQ(editor.attribute().Dash(index), length);
    }
    Push(editor, "subtractButton");
    EXPECT_EQ(editor.attribute().Dashes().size(), 2u);
    EXPECT_EQ(TGSharedResource<TGDashedLine>::GetTypeMap().size(), known);
}

TEST_F(Managers, TheShapePointOfAnArrowIsDraggedOrTyped)
{
    TGArrowEditor editor(TGLineEndType({9, 3}, TGArrowType::arrow, 0));
    editor.show();
    QWidget& view = *editor.findChild<QWidget*>("editView");
    const QPointF start(30, view.height() / 2.0);
    Pull(view, start, start + QPointF(20, -15));
    EXPECT_EQ(editor.attribute().Location(), TGPoint(20, 15));

    Enter(editor, "lengthField", u"1\""_qs);
    ASSERT_TRUE(editor.EndEdits());
    EXPECT_NEAR(editor.attribute().Location().h, 72 * 0.8, 1e-9);
    EXPECT_NEAR(editor.attribute().Location().v, 72 * 0.6, 1e-9);
}

TEST_F(Managers, ThePanelChangesItsOwnSwatchWhereverThatGoes)
{
    using Colors = SharedResourceTable<TGColor>;
    const auto of = [](const QColor& color) {
        return TGSharedResource<TGColor>(TGColor(Platform::Color(color)));
    };
    *GColorTable() = {of(Qt::red), of(Qt::green), of(Qt::red)};
    Run(cmdEditColor, [](BMDialogBase& dialog) {
        ColorSwatches& swatches = *dialog.findChild<ColorSwatches*>();
        QColorDialog& panel = *dialog.findChild<QColorDialog*>();
        emit swatches.swatchesDropped({0}, 3);
        panel.setCurrentColor(Qt::blue);
        Push(dialog, "addButton");
        Push(dialog, "deleteButton");
        panel.setCurrentColor(Qt::cyan); // its swatch has been deleted
    });
    EXPECT_EQ(*GColorTable(), (Colors{of(Qt::green), of(Qt::red), of(Qt::blue)}));
}

TEST_F(Managers, HatchesArePlacedFromTheMenu)
{
    constexpr size_t kBricks = 21;
    TGObject box = BoxShape(TGObjectType::rect, {100, 100, 200, 140});
    box.SetHatch(GHatchTable()->at(kBricks));
    Given({box});
    EXPECT_FALSE(StateOfCommand(cmdHatchScale).isEnabled);
    PerformCommand(cmdSelectAll);

    PerformCommand(cmdHatchOriginMidMid);
    Run(cmdHatchScale, [](BMDialogBase& dialog) { Enter(dialog, "scale", u"2"_qs); });
    Run(cmdModalHatchRotate, [](BMDialogBase& dialog) { Enter(dialog, "angle", u"90"_qs); });
    QMenu* const weights = CurrentMenuItem(cmdHatchLineWtSubMenu)->menu();
    menuNeedsUpdate(weights);
    weights->actions()[2]->trigger();

    EXPECT_TRUE(StateOfCommand(cmdHatchOriginMidMid).isOn);
    const TGHatchRecord hatch = *Objects()[0].Hatch();
    EXPECT_EQ(hatch.AbsoluteScale(), 2);
    EXPECT_NEAR(hatch.HatchAngle(), 3 * M_PI / 2, 1e-9) << "kept clockwise";
    EXPECT_EQ(hatch.HatchLineWeight(), GPenTable()->at(2)->PenSize());
}

TEST_F(Managers, TheColorPickerBeginsWithWhiteAndGivesNothingOnCancel)
{
    const auto pickRed = [](BMDialogBase& dialog) {
        ColorWell& well = *dialog.findChild<ColorWell*>();
        EXPECT_EQ(well.Color(), Platform::Colors::White);
        emit well.chosen(Platform::Colors::Red);
    };
    InNextDialog(pickRed);
    EXPECT_EQ(ColorPickerModal::showWithDefaultColor({}), Platform::Colors::Red);
    InNextDialog(pickRed, false);
    EXPECT_TRUE(ColorPickerModal::showWithDefaultColor({}).IsNull());
}
