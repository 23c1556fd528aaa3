/*
 * Runs the commands of the menu bar against prepared drawings and checks what each does to
 * objects, undo history and screen. The fixture adds three things to the scenario: performing a
 * command through its menu item, a textual snapshot of the drawing, and a record of the commands
 * performed. The first test sweeps the menus with several selections, then builds rarer situations
 * until the offered commands have had a turn. A second sweep checks dimension texts after each
 * command. The remaining tests look closely at single commands, context menus, files and plug-ins.
 */
#include "Harness/AlertAnswers.h"
#include "Harness/SavedDrawing.h"
#include "Kitextras/Views.h"
#include "MenuWalk.h"
#include "Platform/Defaults.h"
#include "Scenario.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Documents/RecentFiles.h"
#include "Tessagram/Documents/References/ReferenceCommands.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/TGMenuHandler.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Layers/TGSheet.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"

#include <QContextMenuEvent>
#include <QDialog>
#include <QMenuBar>
#include <QTemporaryDir>

#include <set>

namespace {

using T = TGObjectType;

/// Cancels every dialog as it appears.
class DialogCloser : public QObject
{
public:
    // The filter sits on the application, so it sees the events of dialogs that commands create
    // themselves. Qt drops it when this object is destroyed, so it works only while a closer is in
    // scope.
    DialogCloser() { qApp->installEventFilter(this); }

protected:
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        // The close is queued because the dialog is still being shown when the event arrives. It
        // then runs from the event loop, which for a modal dialog is the dialog's own, and a
        // command waiting for an answer returns.
        if (auto* const dialog = qobject_cast<QDialog*>(watched); dialog && event->type() == QEvent::Show)
            QMetaObject::invokeMethod(dialog, &QDialog::close, Qt::QueuedConnection);
        // The event is passed on, so the dialog appears as usual before it is closed.
        return false;
    }
};

TGObject Paragraph(const QString& words)
{
    // Clearing the caption flag is a separate step after creation, since it belongs to the text
    // data that CreateTextObject fills in.
    TGObject object;
    CreateTextObject(words, 12, false, false, 0, {100, 100}, object);
    object.TextData()->SetIsCaption(false);
    return object;
}

// These commands close the drawing, use its undo history or its groups, or wait for typing. They have their
// own tests.
const std::set<qint64> kElsewhere{cmdQuit,
                                  cmdClose,
                                  cmdCloseAll,
                                  cmdUndo,
                                  cmdRedo,
                                  cmdNew,
                                  cmdNewLibrary,
                                  cmdMinimize,
                                  cmdEdit,
                                  cmdRevertToLastSaved,
                                  cmdEnterGroupEdit,
                                  cmdExitGroupEdit,
                                  cmdExitAllGroupEdit};

// The outline is closed by repeating its first corner, so four corners make five points. The tests
// for opening and closing count on this.
const std::vector<TGPoint> kSquare{{100, 100}, {300, 100}, {300, 300}, {100, 300}, {100, 100}};

struct EveryCommand : Scenario
{
    // Selects after adding. Objects that a test adds later with Given alone stay unselected, which
    // the tests for selecting by an object rely on.
    void GivenSelected(const std::vector<TGObject>& objects)
    {
        Given(objects);
        db->SelectAll();
    }

    bool Perform(const QWidget& holder, qint64 command)
    {
        // Without an item for the command nothing happens and the result is false, which tests use
        // to show that a command is unavailable. True means only that the item was triggered, not
        // that anything changed.
        TGMenuItem* const item = ItemOf(holder, command);
        if (!item)
            return false;
        // Only commands whose item was found are recorded, so one that is unavailable for this
        // selection gets another try with the next.
        performed.insert(command);
        item->trigger();
        return true;
    }
    bool Perform(qint64 command) { return Perform(*window->menuBar(), command); }

    // The caller owns the menu and must keep it alive while using its items. The result is null
    // while an entry is in progress.
    std::unique_ptr<QMenu> MenuAt(const TGPoint& point)
    {
        return canvas->menuForEvent(QContextMenuEvent(QContextMenuEvent::Mouse, At(point).toPoint(), {}));
    }

    /// Everything about the objects that a command can change, except the selection.
    QStringList Contents() const
    {
        // Makes one string per live object, in iteration order and over all layers, so comparing
        // two snapshots also notices a changed order, a moved layer or a lost object.
        // Floating-point numbers are written with the six significant digits that QDebug uses by
        // default; smaller differences go unseen.
        QStringList contents;
        for (TGObjectIterator each(db, false, &TGObject::NotDeletedObjectTest, AllLayers); each.Next();) {
            const TGObject& object = *each.Object();
            QString text;
            QDebug out(&text);
            const TGRect bounds = object.Bounds(db);
            out << each.CurrentIterationLayer()->Name() << int(object.ObjectType()) << bounds.left
                << bounds.top << bounds.right << bounds.bottom << object.Attributes().Hash()
                << object.Locked() << object.Hidden();
            // Bounds alone would miss a point moved inside the outline or an outline that was
            // opened, so polygons also list their points and whether they are closed.
            if (object.ObjectType() == T::poly) {
                for (const TGPoint& point : object.PolygonRef().Points())
                    out << point.h << point.v;
                out << object.Closed();
            }
            if (object.ObjectType() == T::kAdvText)
                out << object.TextData()->CRC();
            contents << text;
        }
        return contents;
    }

    /// Performs all enabled commands that have not been performed yet, and undoes each.
    void PerformTheRest(const std::set<qint64>& spared)
    {
        // The command numbers are copied first, so the loop holds no pointers to menu items while
        // commands run that may change the menus.
        std::vector<qint64> commands;
        for (const TGMenuItem* const item : ItemsOf(*window->menuBar()))
            commands.push_back(item->Command());
        canvas->invalDrawing(); // not all objects were added with a redraw
        for (const qint64 command : commands) {
            if (performed.contains(command) || spared.contains(command))
                continue;
            // Snapshot and undo place are taken anew for each command, so whatever earlier steps
            // left in the drawing is part of the baseline.
            const QStringList before = Contents();
            const quint64 place = UndoPlace();
            // Clears what is still waiting to be drawn. Otherwise the check after the command
            // could not tell its own changes from older ones.
            canvas->redrawNow();
            Perform(command);
            EXPECT_TRUE(IsRedrawn()) << MenuDictionary().key(command).toStdString();
            // Undo is called only if the command recorded a step; otherwise it would take back the
            // step before, such as the object under test.
            if (UndoPlace() != place)
                Undo();
            // A failed ASSERT leaves only this function. The caller goes on with its next
            // situation.
            ASSERT_TRUE(Contents() == before) << MenuDictionary().key(command).toStdString();
        }
    }

    /// Creates what the less common commands need, one thing after the other, and performs them.
    void PerformRareItems(const std::set<qint64>& spared)
    {
        // Adds the object as the only selected one and tries the commands still outstanding. The
        // selection mark is set on the object itself and not through the drawing, so the drawing's
        // selection information has to be invalidated afterwards.
        const auto with = [&](const TGObject& object) {
            db->UnselectAll();
            TGObject selected = object;
            selected.Select();
            Given({selected});
            db->InvalSelectionInfo();
            PerformTheRest(spared);
        };
        TGObject dressed = HatchedShape(PolyShape(kSquare), TGHatchType::vector);
        dressed.SetShadow(TGSharedResource<TGShadow>(TGShadow()));
        db->SetGridSnap(true);
        db->Sheets().push_back(CreateSheet(db, u"Plan"_qs));
        db->SetUndo();
        // One guide line lies inside a group and the other directly in the list, so the guide line
        // commands meet both forms.
        TGObject grid(T::grp);
        grid.GroupList().Append(db, LineShape({0, 400}, {2000, 400}, T::guideLine));
        db->GuideLineList().Append(db, grid);
        db->GuideLineList().Append(db, LineShape({0, 300}, {2000, 300}, T::guideLine));
        with(dressed);
        with(HatchedShape(PolyShape(kSquare), TGHatchType::hatch));
        // The smoothing is not undone here: the outstanding commands are to run on the smoothed
        // outline.
        Perform(cmdSmooth);
        PerformTheRest(spared);

        TGSymbolDataRef symbol;
        symbol.List().Append(db, PolyShape(kSquare));
        db->AddSymbol(symbol);
        with(db->SymbolList()[0].Copy());
        TGObject group(T::grp);
        group.GroupList().Append(db, PolyShape(kSquare));
        with(group);

        // The drawing goes out as a PDF and comes back into a drawing of its own, whose first
        // object is then added here as imported content.
        TGDB page;
        OpenPDF(&page, WritePDF(db));
        with(page.CurrentList()[0]);

        // The folder must outlive the placed reference, since it is deleted together with its
        // files at the end of the function.
        const QTemporaryDir folder;
        QFile other(folder.filePath(u"other.tx10"_qs));
        // The file is still open when the reference is read by name, so the bytes have to be
        // flushed first.
        ASSERT_TRUE(other.open(QFile::WriteOnly) && other.write(WriteTX10File(db)) > 0 && other.flush());
        ASSERT_TRUE(PlaceReference(db, other.fileName()));
        PerformTheRest(spared);
        with(BoxShape(T::rect, {100, 100, 140, 160}));
        Perform(cmdReferenceRectangleMask);
        // The rectangle was selected for the mask command. Now the reference itself has to be
        // selected, for the commands that work on references.
        AllReferences(db).at(0)->Select();
        db->InvalSelectionInfo();
        PerformTheRest(spared);

        // The lock is left on, so the commands still outstanding now meet locked objects.
        ASSERT_TRUE(Perform(cmdLock));
        PerformTheRest(spared);

        // Needs a layer with index 1, which the calling test has to add beforehand.
        db->ChangeCurrentLayer(1ul);
        db->SelectAll();
        PerformTheRest(spared);
    }

    // Computes the dimensions anew in place, down through nested groups. Members are dimensioned
    // with the outer list, not with the list of their group.
    static void RebuildAll(TGPtr<TGDB> db, const TGObjectList& list, TGObject& object)
    {
        if (object.ObjectType() == T::dimLine)
            DimLine(db, list, object);
        else if (object.ObjectType() == T::grp)
            for (TGObject& member : object.GroupList())
                RebuildAll(db, list, member);
    }
    // Dimensions a copy again and compares the texts, so the object under test is not altered by
    // the check. Group members are measured against the layer's list, as in RebuildAll; deleted
    // members are skipped.
    void ExpectMeasured(const TGObjectList& list, const TGObject& object)
    {
        if (object.ObjectType() == T::dimLine) {
            TGObject measured = object.Copy();
            DimLine(db, list, measured);
            EXPECT_EQ(object.DimText().toStdString(), measured.DimText().toStdString());
        } else if (object.ObjectType() == T::grp) {
            for (const TGObject& member : LiveObjects(object.GroupList()))
                ExpectMeasured(list, member);
        }
    }

    // Filled by Perform and shared by the sweeps of one test. GoogleTest creates a new fixture for
    // each test, so every test starts with an empty set.
    std::set<qint64> performed;
};

} // namespace

// For each selection, every command is performed on the same starting state and taken back by at
// most one Undo. The order of the selections matters, because the last text receives what was
// copied from an earlier one.
TEST_F(EveryCommand, IsAtMostOneStepThatUndoTakesBack)
{
    PerformCommand(cmdTextCopyStyle, document); // provides a style for Paste Text Style
    const std::vector<TGObject> kSelections[] = {
        {PolyShape(kSquare)},
        {PolyShape({{100, 100}, {150, 101}, {200, 100}, {200, 250}, {120, 300}})},
        {LineShape({100, 100}, {200, 200}), LineShape({100, 200}, {200, 100}),
         LineShape({200, 200}, {260, 200})},
        {Paragraph(u"Living room"_qs)},
        {CircleShape({200, 200}, 30), BoxShape(T::rect, {100, 100, 140, 160})},
        {Paragraph(u"Bath"_qs)}, // to paste what was copied from the first text
    };
    const DialogCloser closer;
    db->AddLayer(u"Other"_qs);
    std::set<qint64> changing;
    std::set<qint64> idle; // commands that change no object are only tried once
    for (const std::vector<TGObject>& objects : kSelections) {
        db->ShowHideAllLayers(true);
        db->ChangeCurrentLayer(0ul);
        GivenSelected(objects);
        const QStringList before = Contents();
        const quint64 place = UndoPlace();
        std::vector<std::pair<qint64, QString>> commands;
        // Commands and paths are noted before the first one runs, so the loop does not depend on
        // items that a command may replace.
        for (const TGMenuItem* const item : ItemsOf(*window->menuBar()))
            commands.emplace_back(item->Command(), TGMenuItemFullPath(item));

        for (const auto& [command, path] : commands) {
            if (kElsewhere.contains(command) || idle.contains(command))
                continue;
            SCOPED_TRACE(path.toStdString());
            // Layer and selection are set again for each command, because an earlier one may have
            // changed them without an undo step, and the snapshot does not cover the selection.
            db->ChangeCurrentLayer(0ul);
            db->SelectAll();
            canvas->redrawNow();
            // A switch is performed a second time below, so its setting is back where it was
            // before the next command.
            const bool isSwitch =
                FindCommand(command) && FindCommand(command)->isOn && FindCommand(command)->keepsEntry;
            Perform(command);
            EXPECT_TRUE(IsRedrawn());
            if (isSwitch || command == cmdTogglePaletteOrientation)
                Perform(command);
            // A command may have chosen a tool or moved the keyboard focus; both are put back for
            // the next one.
            Choose(selectionToolID);
            canvas->setFocus();
            // This has to be noted before the Undo, which removes the difference.
            if (Contents() != before)
                changing.insert(command);
            if (UndoPlace() != place)
                Undo();
            else
                idle.insert(command);
            // One Undo must lead back to the starting place. A command that recorded two steps
            // would still be one step away and fail here.
            ASSERT_EQ(UndoPlace(), place);
            ASSERT_TRUE(Contents() == before);
        }
        // Takes back the objects of this round, so the next selection starts without them.
        Undo();
    }
    // The sweep alone would also accept a command that quietly does nothing. These must have
    // changed the drawing for at least one of the selections.
    for (const qint64 command :
         {cmdConvertToLines, cmdConvertToPolygons, cmdPolyToBez,     cmdObjectToBitmap,
          cmdSmooth,         cmdFitBezToPoly,      cmdOpenPoly,      cmdClosePoly,
          cmdFilletPoly,     cmdThinPoly,          cmdDistribute,    cmdAttach,
          cmdTrimAllLines,   cmdParallelPolygon,   cmdPlaceArea,     cmdShowHideLiveArea,
          cmdCreateSymbol,   cmdEndCapsSquare,     cmdLineJoinBevel, cmdArrowAtBoth,
          cmdArrow,          cmdFirstDash,         cmdLineWt,        cmdBold,
          cmdUpperCase,      cmdSetFontSizeBigger, cmdCenterJustify})
        EXPECT_TRUE(changing.contains(command)) << MenuDictionary().key(command).toStdString();

    PerformRareItems(kElsewhere);
    EXPECT_FALSE(Perform(cmdUseDarkBackgroundForWindows)) << "the theme is light";
    // The palette belongs to the whole application and is put back afterwards. In between, the
    // command is performed twice, so its switch ends as it began.
    const QPalette light = QApplication::palette();
    QApplication::setPalette(QPalette(Qt::black));
    EXPECT_TRUE(Perform(cmdUseDarkBackgroundForWindows) && Perform(cmdUseDarkBackgroundForWindows));
    QApplication::setPalette(light);
    // A menu row with a runnable command that is offered for this document must have been enabled
    // at some point. A new command that needs a special situation fails here until a selection or
    // PerformRareItems provides it.
    for (const MenuItem& row : MenuItems()) {
        const Command* const command = FindCommand(row.command);
        if (command && command->run && command->IsOfferedFor(document) && !kElsewhere.contains(row.command))
            EXPECT_TRUE(performed.contains(row.command)) << row.title << " was never enabled";
    }
}

// Whatever a command does, each dimension left in the drawing must show the text that a fresh
// measurement gives.
TEST_F(EveryCommand, LeavesDimensionsThatSayWhatTheyMeasure)
{
    const Platform::TemporaryDefault allLayers("TX10_AllLayers", true);
    const DialogCloser closer;
    // The slanted dimension spans 72 by 30, which makes it 78 long, so measuring it along one axis
    // would give a different number.
    TGObject length = LineShape({100, 300}, {172, 330}, T::dimLine),
             place = LineShape({210, 90}, {210, 200}, T::dimLine);
    place.SetDimFlag(TGDimensionDataRef::baseline, true);
    TGObject group(T::grp);
    group.GroupList().Append(db, LineShape({40, 50}, {90, 70}, T::dimLine));
    // The dimensions are computed at scale 10 and the layer added afterwards gets 50, so a text
    // worked out with the wrong layer's scale stands out.
    db->SetEffectiveScale(10);
    GivenSelected({length, place, group, BoxShape(T::rect, {30, 40, 333, 444})});
    const TGObjectList details = db->CurrentList();
    for (TGObject& object : details)
        RebuildAll(db, details, object);
    db->AddLayer();
    db->SetEffectiveScale(50);
    std::vector<std::pair<qint64, QString>> commands;
    for (const TGMenuItem* const item : ItemsOf(*window->menuBar()))
        commands.emplace_back(item->Command(), TGMenuItemFullPath(item));
    for (const auto& [command, path] : commands) {
        if (kElsewhere.contains(command))
            continue;
        SCOPED_TRACE(path.toStdString());
        db->ChangeCurrentLayer(1ul);
        db->SelectAll();
        const quint64 step = UndoPlace();
        Perform(command);
        Choose(selectionToolID);
        // All layers are checked, not just the current one, and each dimension is measured against
        // the list of its own layer.
        for (unsigned long layer = 0; layer < db->LayerCount(); ++layer) {
            const TGObjectList list = db->GetLayer(layer)->LayerList();
            for (const TGObject& object : LiveObjects(list))
                ExpectMeasured(list, object);
        }
        if (UndoPlace() != step)
            Undo();
    }
}

// Entries 0 and 2 are outlines, with a plain line between them that areClosed leaves out. A single
// Undo must open both outlines again.
TEST_F(EveryCommand, AllSelectedOutlinesCloseAndOpenInOneStep)
{
    const TGObject open = PolyShape({{100, 100}, {200, 100}, {200, 200}});
    GivenSelected({open, LineShape({50, 50}, {90, 50}), open});
    const auto areClosed = [this](bool closed) {
        return Objects()[0].Closed() == closed && Objects()[2].Closed() == closed;
    };
    ASSERT_TRUE(Perform(cmdClosePoly));
    EXPECT_TRUE(areClosed(true));
    Undo();
    EXPECT_TRUE(areClosed(false));
    ASSERT_TRUE(Perform(cmdClosePoly));
    ASSERT_TRUE(Perform(cmdOpenPoly));
    EXPECT_TRUE(areClosed(false));
}

TEST_F(EveryCommand, ShapesChangeAsTheirNamesSay)
{
    GivenSelected({PolyShape(kSquare)});
    ASSERT_TRUE(Perform(cmdOpenPoly));
    // Opening drops the repeated last corner, so five points become four. Closing puts it back and
    // gives the original list.
    EXPECT_EQ(Objects()[0].PolygonRef().size(), 4u);
    ASSERT_TRUE(Perform(cmdClosePoly));
    EXPECT_EQ(Objects()[0].PolygonRef().Points(), kSquare);

    ASSERT_TRUE(Perform(cmdFilletPoly));
    for (const TGPoint& corner : kSquare)
        EXPECT_EQ(std::ranges::count(Objects()[0].PolygonRef().Points(), corner), 0);

    Perform(cmdShowHideLiveArea);
    EXPECT_TRUE(CurrentMenuItem(cmdShowHideLiveArea)->isChecked());
    Perform(cmdShowHideLiveArea);
    EXPECT_FALSE(Objects()[0].LiveArea());

    Perform(cmdLineWt + 2);
    // The submenu is never shown here, so its check marks have to be brought up to date by hand
    // before one is read.
    menuNeedsUpdate(CurrentMenuItem(cmdLineSubMenu)->menu());
    EXPECT_TRUE(FindMenuItemMatchingCommand(cmdLineWt + 2)->isChecked());

    Perform(cmdObjectToBitmap);
    ASSERT_EQ(Objects().size(), 1u);
    // The fillet took the corner away, so the first pixel of the picture lies outside the shape
    // and must be transparent.
    EXPECT_EQ(Objects()[0].Image().pixelColor(0, 0).alpha(), 0) << "beside the rounded corner";
}

// Nothing is undone between the steps, so each expectation starts from the result of the one
// before.
TEST_F(EveryCommand, TheSelectionIsFlippedAndAligned)
{
    GivenSelected({LineShape({100, 100}, {150, 120}), LineShape({200, 200}, {300, 260})});
    const auto expect = [this](qint64 command, const TGLine& first, const TGLine& second) {
        ASSERT_TRUE(Perform(command));
        EXPECT_TRUE(SameShapes(Objects(), {LineShape(first.p1, first.p2), LineShape(second.p1, second.p2)}));
    };
    // The selection spans 100 to 300 across, so x becomes 400 - x and 150 turns into 250. The
    // vertical flip spans 100 to 260, so y becomes 360 - y and 120 turns into 240.
    expect(cmdFlipHorizontal, {{300, 100}, {250, 120}}, {{200, 200}, {100, 260}});
    expect(cmdFlipVertical, {{300, 260}, {250, 240}}, {{200, 160}, {100, 100}});
    expect(cmdAlignLeft, {{150, 260}, {100, 240}}, {{200, 160}, {100, 100}});

    // A locked object determines the alignment, without a question.
    TGObjectSpec first;
    ASSERT_TRUE(db->FirstSelectedObj(first));
    first->SetLocked(true);
    // The locked line ends at 150 and stays. The other reaches 200 and moves left by 50, although
    // it is the one further right.
    expect(cmdAlignRight, {{150, 260}, {100, 240}}, {{150, 160}, {50, 100}});
}

TEST_F(EveryCommand, TheDrawingIsFlippedWithAllLayersAndWhatIsHidden)
{
    const double height = db->DrawingSize().v;
    const Platform::TemporaryDefault currentOnly("TX10_AllLayers", false);
    TGObject length = LineShape({100, 300}, {172, 300}, TGObjectType::dimLine);
    DimLine(db, length, 1);
    Given({length});
    // The layer is held here because adding another changes the current layer. It is locked and
    // still has to be flipped with the rest.
    const std::shared_ptr<TGLayer> below = db->CurrentLayer();
    below->SetEffectiveScale(1);
    below->SetLocked(true);
    db->AddLayer();
    db->SetEffectiveScale(50);
    TGObject hidden = LineShape({200, 200}, {300, 260});
    hidden.SetHidden(true);
    TGGradientData slanted;
    slanted.SetAngle(0.4);
    TGObject shaded = BoxShape(T::rect, {20, 30, 60, 50});
    shaded.SetGradient(TGSharedResource<TGGradient>(TGGradient(slanted)));
    GivenSelected({LineShape({100, 100}, {150, 120}), hidden, shaded});
    const auto guide = [this] { return LiveObjects(db->GuideLineList()).at(0).Line(); };
    db->GuideLineList().Append(db, LineShape({0, 100}, {500, 100}, TGObjectType::guideLine));
    ASSERT_TRUE(Perform(cmdFlipDrawingVertically));
    // The flip maps y to height - y, so the box from 30 to 50 ends up between height - 50 and
    // height - 30.
    EXPECT_EQ(guide(), TGLine({0, height - 100}, {500, height - 100}));
    EXPECT_TRUE(SameShapes(Objects(), {LineShape({100, height - 100}, {150, height - 120}),
                                       LineShape({200, height - 200}, {300, height - 260}),
                                       BoxShape(T::rect, {20, height - 50, 60, height - 30})}));
    // The angle must turn from 0.4 to -0.4. Comparing the cosine of the sum with 1 also accepts
    // the same direction given with full turns added.
    EXPECT_NEAR(std::cos(Objects()[2].Gradient()->GetGradientData().Angle() + 0.4), 1, 1e-9);
    const TGObject flipped = LiveObjects(below->LayerList()).at(0);
    // The dimension moves from 300 to height - 300, a shift of height - 600, and keeps its text.
    EXPECT_EQ(flipped.Line(), length.Line() + TGPoint(0, height - 600));
    EXPECT_EQ(flipped.DimText(), length.DimText());
    Undo();
    EXPECT_EQ(guide(), TGLine({0, 100}, {500, 100}));
}

TEST_F(EveryCommand, AHatchIsConvertedToLinesOfItsOwn)
{
    GivenSelected({HatchedShape(PolyShape(kSquare), TGHatchType::hatch)});
    const AlertAnswers answers({"OK"});
    ASSERT_TRUE(Perform(cmdConvertToObjects));
    // The outline and the lines made from its hatch are now separate objects. One Undo joins them
    // into the hatched shape again.
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_GT(Objects()[1].HatchPointsSize(), 0u);
    Undo();
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_TRUE(Objects()[0].Hatch());
}

TEST_F(EveryCommand, CurvesAreNamedWhereTheOthersGetParallels)
{
    GivenSelected({PolyShape(kSquare), CircleShape({200, 200}, 30)});
    ASSERT_TRUE(Perform(cmdParallelPolygon));
    // The two originals remain and two parallels are added. The circle gets none and is the reason
    // for the remark.
    EXPECT_EQ(Objects().size(), 4u);
    EXPECT_TRUE(RemarkOfLastPress().startsWith("Works on lines, polygons and rectangles"));
}

// A circle and a separate line cannot be attached, so no step may be recorded. Two lines that meet
// at (150, 100) become one curve, and conversion and joining are taken back together.
TEST_F(EveryCommand, AttachConvertsInItsOwnStepOrNotAtAll)
{
    GivenSelected({CircleShape({200, 200}, 30), LineShape({100, 100}, {150, 100})});
    const quint64 place = UndoPlace();
    Perform(cmdAttach);
    EXPECT_EQ(UndoPlace(), place);
    Undo();

    const Platform::TemporaryDefault toBeziers(u"TX10_AttachConvOpt"_qs, 3);
    GivenSelected({LineShape({100, 100}, {150, 100}), LineShape({150, 100}, {150, 150})});
    Perform(cmdAttach);
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_EQ(Objects()[0].ObjectType(), T::bez);
    Undo();
    EXPECT_EQ(Objects().size(), 2u);
}

TEST_F(EveryCommand, AnObjectSelectsWhatLiesWithinIt)
{
    GivenSelected({CircleShape({200, 200}, 100)});
    // The first line lies inside the circle. The second is inside its bounding box only: (105,
    // 105) is about 134 from the centre, with a radius of 100. The third starts inside but runs
    // out to 400.
    Given({LineShape({180, 200}, {220, 200}), LineShape({105, 105}, {115, 105}),
           LineShape({200, 210}, {400, 210})});
    ASSERT_TRUE(Perform(cmdSelectWithObj));
    EXPECT_EQ(db->CountSelected(), 1u);
    EXPECT_TRUE(Objects()[1].Selected());
}

TEST_F(EveryCommand, ARoomSelectsWhatStandsAtItsWallsButNoWallAndNoPier)
{
    const auto box = [](const TGRect& place) { return BoxShape(T::rect, place); };
    // The right wall has a pier, a notch from x 190 to 200 between y 140 and 160. A second,
    // separate square is combined with this outline into one region.
    const std::vector<TGPoint> room{{100, 100}, {200, 100}, {200, 140}, {190, 140}, {190, 160},
                                    {200, 160}, {200, 200}, {100, 200}, {100, 100}};
    TGPolygonRef region;
    for (const std::vector<TGPoint>& part : {room, TGPolygonRef(TGRect(300, 100, 400, 200)).Points()})
        CombinePolys(region, TGPolygonRef(part));
    GivenSelected({PolyShape(region.Points())});
    Given({box({100, 140, 120, 160}), box({140, 100, 160, 120}), box({180, 110, 200, 130}),
           box({140, 180, 160, 200}), LineShape({100, 170}, {200, 170})});
    Given({box({190, 140, 200, 160}), box({200, 170, 220, 190}), LineShape({100, 100}, {100, 200}),
           LineShape({100, 200}, {200, 200})});
    Given({box({300, 140, 320, 160})});
    ASSERT_TRUE(Perform(cmdSelectWithObj));
    std::string selected;
    for (const TGObject& object : Objects())
        selected += object.Selected() ? 'x' : '-';
    // Entry 0 is the room, then come four boxes at the walls and a line across it. Not selected
    // are the pier, a box outside and two lines along walls. The last box stands in the second
    // square.
    EXPECT_EQ(selected, "-xxxxx----x");
}

TEST_F(EveryCommand, TheUndoExerciseIsTakenBackLineByLine)
{
    // The exercise adds each of its 20 lines as a step of its own, so one Undo leaves 19.
    ASSERT_TRUE(PerformCommand(cmdExerciseUndo, document));
    ASSERT_EQ(Objects().size(), 20u);
    Undo();
    EXPECT_EQ(Objects().size(), 19u);
}

TEST_F(EveryCommand, AGroupIsEnteredAndLeft)
{
    GivenSelected({LineShape({100, 100}, {150, 100}), LineShape({150, 100}, {150, 150})});
    Perform(cmdGroup);
    EXPECT_FALSE(Perform(cmdExitGroupEdit));
    Perform(cmdEnterGroupEdit);
    // Inside the group the objects are its two members; after leaving, the group counts as one
    // again.
    EXPECT_EQ(Objects().size(), 2u);
    Perform(cmdExitGroupEdit);
    EXPECT_EQ(Objects().size(), 1u);
    db->SelectAll();
    Perform(cmdEnterGroupEdit);
    EXPECT_TRUE(Perform(cmdExitAllGroupEdit));
    EXPECT_EQ(Objects().size(), 1u);
}

TEST_F(EveryCommand, ItemsOfListsCancelAnEntryAndToolsChangeWithoutAStep)
{
    Choose(lineToolID);
    // The arrow is set on the tool without an undo step, so the test has to restore the attributes
    // itself.
    const TGAttributeRec attributes = CurrentTool()->Attributes();
    const quint64 place = UndoPlace();
    for (const qint64 command : {cmdLayer, cmdArrowAtEnd}) {
        Click({100, 100});
        EXPECT_EQ(MenuAt({100, 100}), nullptr);
        ASSERT_TRUE(Perform(command));
        EXPECT_FALSE(InEntry());
    }
    EXPECT_TRUE(CurrentTool()->Attributes().ArrowAtEnd());
    EXPECT_EQ(UndoPlace(), place);
    CurrentTool()->SetAttributes(attributes);
}

TEST_F(EveryCommand, ContextMenusFitWhatIsUnderThePointer)
{
    db->AddLayer(u"Other"_qs);
    db->ChangeCurrentLayer(0ul);
    Given({LineShape({100, 100}, {200, 100})});
    db->GuideLineList().Append(db, LineShape({0, 300}, {2000, 300}, T::guideLine));
    db->SetGuidelinesVisible(true);

    EXPECT_TRUE(FindMenuItemMatchingCommand(MenuAt({400, 200})->actions(), cmdToggleGrid));
    EXPECT_TRUE(Perform(*MenuAt({400, 300}), cmdRemoveGuideLine));
    EXPECT_FALSE(db->HasGuideLines());
    Undo();
    EXPECT_TRUE(db->HasGuideLines());

    TGObject photo(T::bits);
    photo.SetDestRect({100, 400, 200, 500});
    photo.SetCropRect(photo.DestRect());
    db->CurrentList().Append(db, photo);
    EXPECT_TRUE(FindMenuItemMatchingCommand(MenuAt({150, 450})->actions(), cmdCreateSymbol));
    // The photo is deleted so that the line is the only live object left, which the last check of
    // this test needs.
    db->CurrentList().LastObject()->VirtualDelete(db);

    // Opening the menu over the line also selects it. The menu is kept because one of its items is
    // performed further down.
    const auto menu = MenuAt({150, 100});
    EXPECT_EQ(db->CountSelected(), 1u);
    EXPECT_TRUE(
        FindMenuItemMatchingCommand(menu->actions(), cmdLayer)->Title().endsWith(db->CurrentLayer()->Name()));
    CurrentMenuItem(cmdMoveToLayerSubMenu);
    EXPECT_TRUE(Perform(*menu, cmdMoveToLayer + 1));
    EXPECT_TRUE(Objects().empty());
}

TEST_F(EveryCommand, AFileIsRememberedAndRevertedTo)
{
    const QTemporaryDir folder;
    QFile file(folder.filePath(u"plan.tx10"_qs));
    Given({LineShape({100, 100}, {200, 100})});
    ASSERT_TRUE(file.open(QFile::WriteOnly) && file.write(WriteTX10File(db)) > 0 && file.flush());
    CloseAll();
    Show(OpenDocument(file.fileName()));
    EXPECT_EQ(RecentFiles().value(0), document->filePath());
    EXPECT_FALSE(Perform(cmdRevertToLastSaved));

    Given({LineShape({100, 200}, {200, 200})});
    // The answers are used in order: the first attempt is cancelled and keeps both objects, the
    // second one reverts.
    const AlertAnswers answers({u"Cancel"_qs, u"Revert"_qs});
    Perform(cmdRevertToLastSaved);
    EXPECT_EQ(Objects().size(), 2u);
    Perform(cmdRevertToLastSaved);
    // Closed documents are deleted later by the event loop, which does not run here. Without this
    // the old document would still be counted as open.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    ASSERT_EQ(TGDBDocument::OpenDocuments().size(), 1u);
    Show(dynamic_cast<TGDocument*>(TGDBDocument::OpenDocuments().front()));
    EXPECT_EQ(Objects().size(), 1u);

    NewDocument();
    Perform(cmdCloseAll);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    EXPECT_TRUE(TGDBDocument::OpenDocuments().empty());
}

TEST_F(EveryCommand, APDFShowsTheWholeSheet)
{
    db->SetDrawingSize({300, 200});
    Given({LineShape({20, 20}, {120, 20})});
    TGDB again;
    OpenPDF(&again, WritePDF(db));
    // The line covers only 100 of the width, so the imported bounds show that the page was taken
    // over whole and not cut to its content.
    EXPECT_NEAR(again.CurrentList()[0].Bounds().Width(), 300, 1e-6);
    EXPECT_NEAR(again.CurrentList()[0].Bounds().Height(), 200, 1e-6);
}

TEST_F(EveryCommand, APlugInAddsItsOwn)
{
    TGPtr<TGDB> given;
    // The handler and its conditions refer to local variables, so it has to be removed from the
    // shared list before the test ends.
    TGMenuHandler& count = TGMenuHandler::Add(u"Count"_qs, [&](TGPtr<TGDB> drawing) { given = drawing; });
    bool isOfUse = false, isOffered = true;
    count.EnabledWhen([&](TGPtr<TGDB>) { return isOfUse; });
    count.OfferedWhen([&] { return isOffered; });
    // The new document is created after the handler was added, so that its menu bar includes the
    // item.
    Show(NewDocument());
    EXPECT_FALSE(Perform(count.Command()));
    isOfUse = true;
    EXPECT_TRUE(Perform(count.Command()));
    EXPECT_EQ(given, db);
    isOffered = false;
    EXPECT_FALSE(Perform(count.Command()));
    TGMenuHandler::All().pop_back();
}

TEST_F(EveryCommand, ADuplicateIsAnUntitledCopyThatNobodyHasSavedYet)
{
    Given({LineShape({100, 100}, {200, 100})});
    ASSERT_TRUE(Perform(cmdDuplicateFile));
    ASSERT_EQ(TGDBDocument::OpenDocuments().size(), 2u);
    auto& copy = dynamic_cast<TGDocument&>(*TGDBDocument::OpenDocuments().back());
    EXPECT_TRUE(copy.filePath().isEmpty() && copy.isEdited());
    EXPECT_TRUE(SameShapes(LiveObjects(copy.DB()->CurrentList()), Objects()));
}

TEST_F(EveryCommand, TheSelectionBecomesAHatchOfTheTable)
{
    GivenSelected({LineShape({100, 100}, {200, 100}), LineShape({100, 110}, {200, 120})});
    const size_t before = GHatchTable()->size();
    ASSERT_TRUE(Perform(cmdCreateHatch));
    ASSERT_EQ(GHatchTable()->size(), before + 1);
    EXPECT_EQ(GHatchTable()->back()->HatchObject().GroupList().size(), 2u);
    // The table is shared beyond this drawing, so the added hatch is removed again.
    GHatchTable()->pop_back();
}

TEST_F(EveryCommand, SheetsAreShownInTurn)
{
    db->Sheets() = {CreateSheet(db, u"Walls"_qs), CreateSheet(db, u"Wiring"_qs)};
    // With two sheets, going up shows the first, then the second, then wraps round to the first.
    // Going down from there wraps to the second.
    for (const auto& [command, shown] :
         {std::pair(cmdSheetUp, 0u), {cmdSheetUp, 1u}, {cmdSheetUp, 0u}, {cmdSheetDown, 1u}}) {
        PerformCommand(command);
        EXPECT_EQ(db->CurrentSheet(), db->Sheets()[shown].SheetID());
    }
}
