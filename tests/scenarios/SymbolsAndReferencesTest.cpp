/*
 * Runs symbols and references to other drawings through their whole life: they are made or placed,
 * changed, updated, saved, reopened, masked, bound and undone. The symbol tests work through an
 * inspector pane. The reference tests write a source drawing to a temporary file, place it in the
 * current drawing and then compare what its layers show with shapes worked out by hand. Most of
 * them hinge on that one file: writing it again, cutting it, moving it or removing it after the
 * placing is what gives an update something to find.
 */
#include "Harness/AlertAnswers.h"
#include "Harness/Controls.h"
#include "Platform/Defaults.h"
#include "Scenario.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Documents/Files/ImportFiles.h"
#include "Tessagram/Documents/Files/SaveDocuments.h"
#include "Tessagram/Documents/References/ReferenceCommands.h"
#include "Tessagram/Documents/References/ReferenceObjects.h"
#include "Tessagram/Inspectors/Layers/TGLayerTableView.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/CurrentSymbol.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Operations/Mirror.h"
#include "Tessagramdb/Text/CreateTextObject.h"

#include <QAbstractButton>
#include <QDir>
#include <QFileDialog>
#include <QListView>
#include <QMimeData>
#include <QTemporaryDir>
#include <QTimer>
#include <QTreeWidget>

#include <numbers>

namespace {

using T = TGObjectType;

// A scenario with one inspector pane. Open must come before Push, which looks for its button in
// the pane's view.
struct WithPane : Scenario
{
    // The pane is made for the drawing that is current at this moment. A test that changes
    // drawings afterwards has to tell the pane itself.
    void Open(QLatin1String uuid)
    {
        pane = FindInspectorKind(uuid)->controllerWithDB(db);
        pane->view()->show();
    }
    // Clicks a button by its object name. The assertion leaves just this method when the button is
    // disabled, so the test goes on after the failure.
    void Push(const char* outlet)
    {
        // Lets waiting events finish first, because the enabled state that is checked next may
        // depend on them.
        player->Run();
        auto* const button = pane->view()->findChild<QAbstractButton*>(outlet);
        ASSERT_TRUE(button->isEnabled()) << outlet;
        button->click();
        player->Run();
    }

    // Declared in the derived fixture, so it is destroyed before the members of Scenario.
    std::unique_ptr<TGObjectInspectorView> pane;
};

using SymbolPane = WithPane;

// Keeps one source file per test, at `path`. A second GivenSource overwrites it, and that is how a
// test changes a drawing that is already referred to.
struct Referring : WithPane
{
    // Opening with WriteOnly empties a file that exists, so nothing of a longer earlier version is
    // left behind the new bytes. The file is closed when the method returns.
    static void Write(const QString& path, const QByteArray& bytes)
    {
        QFile file(path);
        ASSERT_TRUE(file.open(QFile::WriteOnly) && file.write(bytes) == bytes.size());
    }
    /// Saves another drawing, which has these objects on its layer "Walls" and a scale number twice as large
    /// as ours.
    void GivenSource(const std::vector<TGObject>& objects, double relativeScale = 2)
    {
        TGDB source;
        // This ratio is also the factor by which the content grows when it is placed to scale:
        // with 2, a point at (60, 30) lands at (120, 60).
        source.SetDefaultDrawingScale(db->EffectiveScale() * relativeScale);
        source.CurrentLayer()->SetName(u"Walls"_qs);
        source.CurrentLayer()->SetColor(kYellowColor());
        for (const TGObject& object : objects)
            source.CurrentList().Append(&source, object);
        // A second layer whose visibility, printing and alpha differ from those of "Walls", so
        // that a test can tell whether such settings come along with the reference.
        source.AddLayer(u"Hidden"_qs)->LayerList().Append(&source, LineShape({20, 20}, {30, 20}));
        // "Walls" is layer 0, and it has to be the current layer in the file, whatever adding the
        // other layer did.
        source.ChangeCurrentLayer(0ul);
        TGLayer& hidden = *source.FindLayer(u"Hidden"_qs);
        hidden.SetVisible(false);
        hidden.SetPrintable(false);
        hidden.SetAlpha(0.5);
        Write(path, WriteTX10File(&source));
    }
    // Gives the content of the first reference that shows something on this layer, and an empty
    // vector if there is none. With several references on one layer, the others are left out.
    std::vector<TGObject> Shown(const QString& layer = u"Walls"_qs) const
    {
        const std::vector<TGObjectList> lists = GetRefListsForLayer(db, db->FindLayer(layer));
        return lists.empty() ? std::vector<TGObject>() : LiveObjects(lists.front());
    }
    // Looks the first reference up again on each call, so it can be used after an undo or after
    // the drawing was reopened. Without any reference, at() throws.
    TGObjectSpec Reference() const { return AllReferences(db).at(0); }
    /// The names of all layers, from back to front.
    QStringList LayerNames() const
    {
        QStringList names;
        for (const std::shared_ptr<TGLayer>& layer : *db->Layers())
            names << layer->Name();
        return names;
    }

    // Must stay above `path`, which is initialized from it. The files in it go when the fixture
    // does.
    const QTemporaryDir folder;
    const QString path = folder.filePath(u"plan.tx10"_qs);
    const TGObject wall = LineShape({10, 10}, {60, 30});
    // `wall` as it looks when placed to scale from a source with twice our scale number: (10, 10)
    // becomes (20, 20) and (60, 30) becomes (120, 60).
    const TGObject placedWall = LineShape({20, 20}, {120, 60});
};

} // namespace

TEST_F(SymbolPane, ANewSymbolIsTheOneToPlaceAlsoWhereNoListShowsIt)
{
    Given({BoxShape(T::rect, {100, 100, 140, 120})});
    db->SelectAll();
    // No pane is opened in this test, so the command alone has to make the new symbol the current
    // one.
    PerformCommand(cmdCreateSymbol, document);
    EXPECT_EQ(CurrentSymbolDB(), db);
    EXPECT_EQ(CurrentSymbol().ObjectType(), T::user);
}

TEST_F(SymbolPane, ASymbolIsMadeNamedDraggedInAndDeleted)
{
    Open(TGAssignedUUID::symbolViewID);
    QListView& list = *pane->view()->findChild<QListView*>();
    Given({BoxShape(T::rect, {100, 100, 140, 120})});
    db->SelectAll();
    Push("createButton");
    ASSERT_EQ(list.currentIndex().row(), 0);
    EXPECT_EQ(CurrentSymbolDB(), db);
    // Qt's item views print a warning when they are asked to edit and cannot. The second request
    // must therefore be caught before it reaches the list, and stderr stays empty.
    testing::internal::CaptureStderr();
    Push("renameButton"); // while the name is already being edited
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
    EventPlayer(*pane->view()).Type("Table").KeyDown(Qt::Key_Return).KeyUp(Qt::Key_Return).Run();
    EXPECT_EQ(CurrentSymbol().SymbolName(), u"Table"_qs);
    Push("renameButton");
    EventPlayer(*pane->view()).Type("Desk").Run();
    // There was no Return after "Desk": the click on the list has to end the editing and keep what
    // was typed.
    EventPlayer(*list.viewport()).Click(list.visualRect(list.currentIndex()).center()).Run();
    EXPECT_EQ(CurrentSymbol().SymbolName(), u"Desk"_qs) << "a press, as for a drag, keeps the name";

    // The data is taken once and dropped twice, before and after the scale number changes, so the
    // second drop has to work out its size from the drawing as it is then.
    const std::unique_ptr<QMimeData> drag(list.model()->mimeData({list.currentIndex()}));
    ASSERT_TRUE(canvas->importSymbolObject(drag->data(TGPasteboardTypeTGObject), {300, 300}));
    EXPECT_EQ(Objects().at(1).SymbolPt(), TGPoint(300, 300));
    EXPECT_DOUBLE_EQ(Objects().at(1).SymHScale(), 1);
    // With four times the scale number, the same real size takes a quarter of the length on the
    // sheet, hence the 0.25 below.
    db->SetDefaultDrawingScale(4 * db->EffectiveScale());
    ASSERT_TRUE(canvas->importSymbolObject(drag->data(TGPasteboardTypeTGObject), {500, 300}));
    EXPECT_DOUBLE_EQ(Objects().at(2).SymHScale(), 0.25) << "as the tool places it";
    EXPECT_EQ(Objects().at(2).SymbolPt(), TGPoint(500, 300));

    // The answers are used in this order: the first push is canceled and leaves the row, the
    // second one deletes it.
    const AlertAnswers answers({u"Cancel"_qs, u"Delete"_qs});
    Push("deleteButton");
    EXPECT_EQ(list.model()->rowCount(), 1);
    Push("deleteButton");
    EXPECT_EQ(list.model()->rowCount(), 0);
    // The objects placed on the sheet keep the symbol's content although the symbol has left the
    // list.
    EXPECT_EQ(Objects().at(1).SymList().size(), 1u);

    CloseAll();
    // Painting the pane makes it use its data once more, now that the drawing is closed.
    pane->view()->grab(); // a floating pane outlives its drawing
}

TEST_F(SymbolPane, ANameThatIsBeingTypedGoesToItsDrawingWhenAnotherComesInFront)
{
    Open(TGAssignedUUID::symbolViewID);
    Given({BoxShape(T::rect, {100, 100, 140, 120})});
    db->SelectAll();
    Push("createButton");
    EventPlayer(*pane->view()).Type("Table").Run();
    TGDB another;
    // The editor is still open with "Table" in it. The name has to be stored in the old drawing
    // before the pane turns to the new one.
    pane->setDb(&another); // before the name loses the keyboard focus
    EXPECT_EQ(db->SymbolList().begin()->SymbolName(), u"Table"_qs);
}

TEST_F(Referring, ADrawingIsPlacedAsThePreferencesSayInOneStep)
{
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    EXPECT_EQ(ToolRemark(), QString());
    EXPECT_EQ(ActiveDrawingWindow(), db);
    // The source's two layers go to the back in their own order, below the layer that was there,
    // and "References" comes in front.
    EXPECT_EQ(LayerNames(), (QStringList{u"Walls"_qs, u"Hidden"_qs, u"Layer 1"_qs, u"References"_qs}));
    EXPECT_EQ(db->CurrentLayer()->Name(), u"Layer 1"_qs) << "so that what is drawn next lies over it";
    EXPECT_TRUE(SameShapes(Shown(), {placedWall}));
    EXPECT_EQ(Shown(u"Hidden"_qs).size(), 1u);
    const TGLayer& hidden = *db->FindLayer(u"Hidden"_qs);
    EXPECT_FALSE(hidden.Printable());
    EXPECT_EQ(hidden.Alpha(), 0.5);
    TGLayer& walls = *db->FindLayer(u"Walls"_qs);
    EXPECT_TRUE(walls.LayerHasCustomColor() && walls.Color() == kYellowColor());
    EXPECT_TRUE(walls.Printable());
    // Changes the color behind the back of the reference. The update that follows must not bring
    // back the yellow of the source.
    walls.SetColor(kRedColor());
    UpdateReferences(db, AllReferences(db));
    EXPECT_EQ(walls.Color(), kRedColor()) << "the person's own";
    // The first undo takes back the update and the second one the placing, which must therefore be
    // a single step.
    Undo();
    Undo();
    EXPECT_TRUE(AllReferences(db).empty());

    // These values ask for the visible layers, for the file's name in front of the layer names,
    // and for no scaling. So "Hidden" is left out, "Walls" becomes "plan - Walls", and the line
    // keeps the coordinates of `wall`.
    const Platform::TemporaryDefault visible(u"TX10_ReferenceWhichLayers"_qs, 1),
        named(u"TX10_ReferenceWhichName"_qs, 1), unscaled(u"TX10_ReferenceScale"_qs, 0.0);
    ASSERT_TRUE(PlaceReference(db, path));
    EXPECT_TRUE(SameShapes(Shown(u"plan - Walls"_qs), {wall}));
    EXPECT_FALSE(db->FindLayer(u"plan - Hidden"_qs));
}

TEST_F(Referring, ItsAreasAreTrueOnTheLayersThatAreMadeForIt)
{
    GivenSource({wall}); // its scale number is twice as large as ours
    const double ofSource = 2 * db->EffectiveScale();
    ASSERT_TRUE(PlaceReference(db, path));
    // Content that was scaled to this drawing is measured with this drawing's scale number. If the
    // layer kept that of the source, lengths would count double and areas four times.
    EXPECT_DOUBLE_EQ(db->FindLayer(u"Walls"_qs)->EffectiveScale(), db->EffectiveScale());
    const Platform::TemporaryDefault named(u"TX10_ReferenceWhichName"_qs, 1),
        unscaled(u"TX10_ReferenceScale"_qs, 0.0);
    ASSERT_TRUE(PlaceReference(db, path));
    // Unscaled content keeps the lengths of its source, so its layer has to carry the source's
    // scale number, while that of the drawing stays half as large.
    EXPECT_DOUBLE_EQ(db->FindLayer(u"plan - Walls"_qs)->EffectiveScale(), ofSource);
    EXPECT_DOUBLE_EQ(db->EffectiveScale(), ofSource / 2);
}

TEST_F(Referring, ItsLayersLieAboveOnesThatBothHaveAsInItsOwnDrawing)
{
    // The drawing now has a "Walls" of its own above "Layer 1". The reference shares it, and
    // "Hidden" has to go directly above it, as in the source, and not to the back.
    db->AddLayer(u"Walls"_qs);
    db->ChangeCurrentLayer(0ul);
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    EXPECT_EQ(LayerNames(), (QStringList{u"Layer 1"_qs, u"Walls"_qs, u"Hidden"_qs, u"References"_qs}));
}

TEST_F(Referring, TheStripSaysWhereOneLiesThatIsNotSeen)
{
    // Doubled, the line runs from x = 4000 to 4800, so its center is at 4400.
    GivenSource({LineShape({2000, 100}, {2400, 100})});
    TGObject sheet = BoxShape(T::rect, {0, 0, 5000, 1000});
    // Without a fill, the sheet does not cover what lies behind it, although it spans that place.
    // The remark is then about the center.
    sheet.SetFillPattern({});
    Given({sheet, wall});
    const Platform::TemporaryDefault allLayers("TX10_AllLayers", true);
    ASSERT_TRUE(PlaceReference(db, path));
    EXPECT_EQ(ToolRemark(), u"Its center is outside the drawing: type its X center and Y center"_qs);
    // The same box with a fill reaches to x = 5000 and hides the whole line, so now the remark has
    // to name the layer that covers it.
    sheet.SetFillPattern(kWhitePat());
    Given({sheet});
    ASSERT_TRUE(PlaceReference(db, path));
    EXPECT_TRUE(ToolRemark().contains(u"Objects on “Layer 1” cover the reference"))
        << qPrintable(ToolRemark());
}

TEST_F(Referring, TheSameDrawingIsOfferedLayersOfItsOwnTheSecondTime)
{
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    // Queues the three steps before running them: asking for the file, choosing it in the file
    // panel, and accepting the dialog that follows just as it is offered. A later step expects its
    // dialog to be open when its turn comes.
    const auto place = [&] {
        player->Do([&] { ChooseAndPlaceReference(db); });
        player->Do([&] {
            auto& panel = OpenDialog<QFileDialog>();
            panel.selectFile(path);
            // QFileDialog makes accept() protected, but it is public in QDialog, so the call goes
            // through the base class.
            static_cast<QDialog&>(panel).accept();
        });
        player->Do([&] {
            auto& dialog = OpenDialog<BMDialogBase>();
            EXPECT_TRUE(dialog.findChild<QWidget*>("sharedLayers"));
            dialog.okAction();
        });
        player->Run();
    };
    place();
    EXPECT_TRUE(SameShapes(Shown(u"plan 2 - Walls"_qs), {placedWall}));
    place();
    EXPECT_EQ(Shown(u"plan 3 - Walls"_qs).size(), 1u);
    // Placed without the dialog, this one goes by the preferences and shares "Walls" again. That
    // makes four references, yet no fourth set of layers.
    ASSERT_TRUE(PlaceReference(db, path));
    EXPECT_TRUE(ToolRemark().startsWith(u"Objects on “Walls”, “Hidden” are behind the reference"))
        << qPrintable(ToolRemark());
    EXPECT_EQ(AllReferences(db).size(), 4u);
    EXPECT_FALSE(db->FindLayer(u"plan 4 - Walls"_qs)) << "the offer is no preference";
}

TEST_F(Referring, AnUpdateGoesWhereTheReferenceWasTakenAlsoAfterSaving)
{
    // The last two changes map this square to another one. {100, 0, 0, 100} swaps left and right,
    // so x becomes 100 - x, and {0, 0, 300, 50} makes things three times as wide and half as high.
    const TGRect unit(0, 0, 100, 100);
    // The changes add up from round to round, starting with none at all. They use `db` as it is
    // when they are called, which is the reopened drawing from the second round on.
    const std::function<void(TGObject&)> kChanges[] = {
        [](TGObject&) {},
        [&](TGObject& each) {
            each.Offset(db, {200, 50});
        },
        [&](TGObject& each) {
            each.Rotate(db, 0.5, {40, 40});
        },
        [&](TGObject& each) {
            each.Map(db, unit, {100, 0, 0, 100});
        },
        [&](TGObject& each) {
            each.Map(db, unit, {0, 0, 300, 50});
        },
    };
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    std::vector<TGObject> expected{placedWall, LineShape({-40, 0}, {400, 300})};
    // Adds a line after the placing, so that the update has something new to put in the right
    // place. Doubled, it starts at x = -40 and thus reaches beyond the old bounds on both sides.
    GivenSource({wall, LineShape({-20, 0}, {200, 150})});
    for (const auto& change : kChanges) {
        change(Reference());
        // The plain shapes go through the same change as the reference, and so give the expected
        // place without any update.
        std::ranges::for_each(expected, change);
        const QString host = folder.filePath(u"host.tx10"_qs);
        // Saving and reopening before the update means that the position has to come from the
        // file, not from what was in memory.
        Write(host, WriteTX10File(db));
        CloseAll();
        Show(OpenDocument(host));

        ASSERT_TRUE(PerformCommand(cmdReferenceUpdateAll, document));
        EXPECT_TRUE(SameShapes(Shown(), expected));
        // The frame has to grow with the new line, or the line would lie outside its own
        // reference.
        EXPECT_TRUE(Reference()->Bounds().Contains(expected[1].Bounds()));
    }
}

TEST_F(Referring, AnUpdateFromAnotherScaleKeepsTheRealSizeIfThatWasWanted)
{
    TGObject smaller = wall.Copy();
    // Halves the wall to (5, 5) and (30, 15).
    smaller.Map(nullptr, {0, 0, 2, 2}, {0, 0, 1, 1});
    for (const bool isScaled : {true, false})
        for (const bool isMasked : {true, false}) {
            // A new drawing for each combination, so that Reference() is the one placed in this
            // round.
            Show(NewDocument());
            const Platform::TemporaryDefault preference(u"TX10_ReferenceScale"_qs, isScaled ? 1.0 : 0.0);
            GivenSource({wall});
            ASSERT_TRUE(PlaceReference(db, path));
            if (isMasked)
                MaskReference(Reference(), TGPolygonRef(Reference()->Bounds()));
            // Half the length at twice the scale number is the same real size. Scaled, 5 times 4
            // gives 20 and 30 times 4 gives 120, as in `placedWall`; unscaled, the line shrinks to
            // `smaller`.
            GivenSource({smaller}, 4);
            // Updates and undoes it, updates again, and then updates once more with nothing new.
            // Neither the undo nor the repetition may let the change of scale be applied twice.
            for (const bool isUndone : {true, false, false}) {
                UpdateReferences(db, AllReferences(db));
                EXPECT_TRUE(SameShapes(Shown(), {isScaled ? placedWall : smaller})) << isMasked;
                if (isUndone)
                    Undo();
            }
            EXPECT_DOUBLE_EQ(Reference()->ReferenceData().Scale(), isScaled ? 4 : 1);
        }
}

TEST_F(Referring, AnUpdateLeavesItFlippedWithItsPhotosAndSlantedTexts)
{
    QImage halves(2, 2, QImage::Format_RGB32);
    halves.fill(Qt::white);
    // With one red corner, the picture differs from each of its mirrored and turned versions, so a
    // wrong orientation shows up in the comparison.
    halves.setPixelColor(0, 0, Qt::red);
    TGObject photo(T::bits), slanted, level;
    photo.SetImage(halves);
    photo.SetDestRect({10, 10, 60, 40});
    photo.SetCropRect({10, 10, 60, 40});
    CreateTextObject(u"Living room"_qs, 12, false, false, 0.5, {100, 100}, slanted);
    CreateTextObject(u"Hall"_qs, 12, false, false, 0, {100, 160}, level);
    GivenSource({photo, slanted, level});
    ASSERT_TRUE(PlaceReference(db, path));
    // The second point of the mirror axis, which starts at (300, 300): with `below` the axis is
    // vertical, with `beside` it is horizontal.
    const TGPoint below(300, 500), beside(500, 300);
    // Flips it and back in each direction, then flips it in both, and finally also rotates it.
    const std::pair<double, TGPoint> changes[] = {{0, below},
                                                  {0, below},
                                                  {0, beside},
                                                  {0, beside},
                                                  {0, below},
                                                  {0, beside},
                                                  {std::numbers::pi / 2, below}};
    for (const auto& [turn, end] : changes) {
        const TGObjectSpec reference = Reference();
        reference->Rotate(db, turn, {300, 300});
        MirrorObject(db, reference.Index(), reference.List(), {300, 300}, end, false);
        // Taken right after the flip, before the update builds the content again from the file.
        // Both ways have to end in the same result.
        const std::vector<TGObject> flipped = Shown();
        ASSERT_TRUE(PerformCommand(cmdReferenceUpdateAll, document));
        const std::vector<TGObject> updated = Shown();
        EXPECT_EQ(updated.at(0).Image(), flipped.at(0).Image());
        // The texts are the second and third object. Comparing the cosine of the difference with 1
        // accepts angles that are a full turn apart, such as 0.5 and 0.5 + 2π.
        for (const size_t text : {1, 2})
            EXPECT_NEAR(std::cos(updated.at(text).RotationAngle() - flipped.at(text).RotationAngle()), 1,
                        1e-9);
        EXPECT_TRUE(SameShapes(updated, flipped));
    }
}

TEST_F(Referring, FlippingTheDrawingMirrorsItsContentAsAnUpdateDoes)
{
    TGGradientData slanted;
    slanted.SetAngle(0.4);
    TGObject shaded = BoxShape(T::rect, {10, 10, 60, 30});
    shaded.SetGradient(TGSharedResource<TGGradient>(TGGradient(slanted)));
    QImage halves(2, 2, QImage::Format_RGB32);
    halves.fill(Qt::white);
    halves.setPixelColor(0, 0, Qt::red);
    TGObject photo(T::bits);
    photo.SetImage(halves);
    photo.SetDestRect({10, 40, 60, 70});
    photo.SetCropRect({10, 40, 60, 70});
    GivenSource({shaded, photo});
    ASSERT_TRUE(PlaceReference(db, path));
    // Flips the content as it is on the sheet; the update below reads it again and has to flip it
    // by the reference's own data. Gradient angle and photo are what could differ between the two.
    window->flipDrawingVertically();
    const std::vector<TGObject> flipped = Shown();
    UpdateReferences(db, AllReferences(db));
    const std::vector<TGObject> updated = Shown();
    const auto angle = [](const TGObject& shape) { return shape.Gradient()->GetGradientData().Angle(); };
    // The cosine is 1 also for angles that differ by a full turn.
    EXPECT_NEAR(std::cos(angle(flipped.at(0)) - angle(updated.at(0))), 1, 1e-9);
    EXPECT_EQ(flipped.at(1).Image(), updated.at(1).Image());
}

TEST_F(Referring, ItsDimensionsSayWhatTheirOwnFileSays)
{
    TGObject dimension = LineShape({100, 50}, {200, 50}, T::dimLine);
    dimension.SetDimFlag(TGDimensionDataRef::baseline, true);
    dimension.SetDimText(u"^12^"_qs);
    TGObject tolerated = LineShape({100, 90}, {200, 90}, T::dimLine);
    tolerated.SetNumTolerances(kOneTolerance);
    tolerated.SetTolerance1(3);
    GivenSource({dimension, tolerated});
    ASSERT_TRUE(PlaceReference(db, path));
    EXPECT_EQ(TextOf(Shown().at(0)), u"^12^"_qs) << "though it was scaled to this drawing";
    Reference()->Offset(db, {70, 30});
    EXPECT_EQ(TextOf(Shown().at(0)), u"^12^"_qs);
    MirrorObject(db, Reference().Index(), Reference().List(), {0, 300}, {100, 300}, false);
    EXPECT_EQ(TextOf(Shown().at(0)), u"^12^"_qs);
    db->AddLayer();
    // A scale number that has nothing to do with the source's must not reach the text on the next
    // update.
    db->SetEffectiveScale(7);
    UpdateReferences(db, AllReferences(db));
    EXPECT_EQ(TextOf(Shown().at(0)), u"^12^"_qs);

    BindReferences(db, AllReferences(db));
    const TGObjectList walls = db->FindLayer(u"Walls"_qs)->LayerList();
    // DimLine changes the object it is given, so it works on a copy, and the text is read before
    // and after. Binding must leave a dimension that still says the same when this drawing
    // computes it.
    TGObject bound = LiveObjects(walls).at(0).Copy();
    const QString text = TextOf(bound);
    DimLine(db, walls, bound);
    EXPECT_EQ(text, TextOf(bound)) << "an object of this drawing now";
    EXPECT_DOUBLE_EQ(LiveObjects(walls).at(1).Tolerance1(), 2 * 3) << "of the same real length";
}

TEST_F(Referring, ItsLevelsCountFromItsOwnZeroPointAlsoOnceItIsBound)
{
    TGDB source;
    TGUnitRecord units = source.DefaultUnits();
    // The level at y = 300 lies 100 from this zero point. The drawing gets another zero point
    // below, so counting from the wrong one would change the text.
    units.SetZeroPt({0, 400});
    source.SetDefaultUnits(units);
    source.CurrentLayer()->SetName(u"Levels"_qs);
    TGObject level = LineShape({100, 300}, {130, 300}, T::dimLine);
    level.SetDimFlag(TGDimensionDataRef::baseline, true);
    // Computes the level in its own drawing first; this text is what the bound object is compared
    // with.
    DimLine(&source, level, source.EffectiveScale());
    source.CurrentList().Append(&source, level);
    Write(path, WriteTX10File(&source));

    // With equal scale numbers nothing is scaled, and zero point and offset are left as the causes
    // of a wrong text.
    db->SetDefaultDrawingScale(source.EffectiveScale());
    units.SetZeroPt({50, 70});
    db->SetDefaultUnits(units);
    ASSERT_TRUE(PlaceReference(db, path));
    Reference()->Offset(db, {30, 60});
    // Binds, undoes and binds again, because the undo has to give back a reference that still
    // knows its zero point.
    for (const bool again : {false, true}) {
        BindReferences(db, AllReferences(db));
        const std::vector<TGObject> bound = LiveObjects(db->FindLayer(u"Levels"_qs)->LayerList());
        EXPECT_EQ(TextOf(bound.at(0)), TextOf(level)) << again;
        Undo();
    }
}

TEST_F(Referring, WhatIsDrawnOverItIsTakenBeforeItAndASiteBelowItIsNot)
{
    const auto filled = [](const TGRect& box) {
        TGObject shape = BoxShape(T::rect, box);
        shape.SetFillPattern(kWhitePat());
        return shape;
    };
    const Platform::TemporaryDefault allLayers("TX10_AllLayers", true),
        unscaled(u"TX10_ReferenceScale"_qs, 0.0);
    // Three filled boxes lie over one another at (220, 220): the site, the reference above it, and
    // a small box drawn last on top.
    GivenSource({filled({100, 100, 400, 300})});
    Given({filled({20, 20, 600, 400})});
    // Kept before the new layer is added, since the current list is another one afterwards.
    const TGObjectList site = db->CurrentList();
    db->AddLayer();
    ASSERT_TRUE(PlaceReference(db, path));
    Given({filled({200, 200, 240, 240})});
    db->UnselectAll();
    const TGRect place = Reference()->Bounds();
    // Drags by 100 to the right, which takes the left side of the small box from 200 to 300. The
    // reference below the pointer must stay.
    Drag({220, 220}, {320, 220});
    EXPECT_EQ(Objects().at(0).UnRtRect().left, 300);
    EXPECT_EQ(Reference()->Bounds(), place);
    // Inside the reference and away from the small box. The site is here as well, but lies below.
    Click({150, 150});
    EXPECT_TRUE(Reference()->Selected());
    // Beyond the reference, which ends at (400, 300), so this click reaches the site.
    Click({500, 350});
    EXPECT_TRUE(site[0].Selected());
}

TEST_F(Referring, WhatCannotBeReadIsReportedAndTheContentStays)
{
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    Open(TGAssignedUUID::referenceViewID);
    // Updates through the pane and checks what a failure must leave alone: the content, the place
    // in the undo history and the active drawing. The answers are made anew in each call, so the
    // first text belongs to this failure; value(0) gives an empty string if no alert came.
    const auto expectReported = [this](const QString& words) {
        const quint64 place = UndoPlace();
        const AlertAnswers answers({u"OK"_qs});
        Push("updateAllButton");
        EXPECT_TRUE(answers.Texts().value(0).contains(words)) << answers.Texts().value(0).toStdString();
        EXPECT_TRUE(SameShapes(Shown(), {placedWall}));
        EXPECT_EQ(UndoPlace(), place);
        EXPECT_EQ(ActiveDrawingWindow(), db);
    };
    // Lets the open drawing pass for the file it refers to, so that the update would make it show
    // itself.
    document->setFile(path, TessagramTranslator());
    expectReported(u"itself"_qs);
    // Takes the file away from the document again, or the next cases would still be reported as
    // the drawing itself.
    document->setFile({}, nullptr);
    Write(path, "no drawing");
    expectReported(u"cannot be updated"_qs);
    Write(path, WritePDF(db));
    expectReported(u"The file is damaged or is not a drawing."_qs);
    QFile::remove(path);
    expectReported(u"cannot be found"_qs);
    EXPECT_EQ(pane->view()->findChild<QTreeWidget*>()->topLevelItem(0)->text(1), u"Missing"_qs);
}

TEST_F(Referring, AFileThatIsCutShortIsNotTakenForTheDrawing)
{
    // Fifty equal lines make a partly read file show up as a smaller count.
    GivenSource(std::vector(50, wall));
    ASSERT_TRUE(PlaceReference(db, path));
    QTimer person;
    // Closes whatever alert is open, on each turn of the event loop. So the test does not depend
    // on which lengths bring up an alert.
    person.callOnTimeout([] {
        if (QWidget* const alert = QApplication::activeModalWidget())
            alert->close();
    });
    person.start(0);
    const qint64 size = QFileInfo(path).size();
    // Cuts from 90 percent of the first size down to nothing. The length goes down from step to
    // step, so resizing never has to fill the file up.
    for (int tenths = 9; tenths >= 0; --tenths) {
        QFile::resize(path, size * tenths / 10);
        UpdateReferences(db, {Reference()});
        EXPECT_EQ(Shown().size(), 50u) << tenths;
    }
}

TEST_F(Referring, DrawingsThatShowEachOtherDoNotGrowAndKeepTheirSymbols)
{
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    Given({wall});
    db->UnselectAll();
    db->CurrentList().LastObject()->Select();
    // Makes a symbol of the last wall, so that the host has an object whose content must survive
    // being shown in another drawing.
    db->CreateSymbolFromSelection();
    const QString host = folder.filePath(u"host.tx10"_qs);
    const QString hostLayer = db->CurrentLayer()->Name();
    Write(host, WriteTX10File(db));

    // Opens the source and places the host in it, which already shows the source: from here on,
    // both refer to each other.
    Show(OpenDocument(path));
    ASSERT_TRUE(PlaceReference(db, host));
    ASSERT_TRUE(SaveDocument(*document));
    // Without the host's file, what the reopened drawing shows has to come from its own file.
    QFile::remove(host);
    CloseAll();
    Show(OpenDocument(path));
    // Just the layer that the host drew on itself. Taking over those it shows from `path` as well
    // would make both drawings grow with every update.
    EXPECT_EQ(Reference()->ReferenceData().LayerNames(), std::vector{hostLayer});
    EXPECT_EQ(Shown(hostLayer).at(0).SymList().size(), 1u);
}

TEST_F(Referring, WhatADrawingShowsItselfStaysBehindAndIsNamed)
{
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    // Something of the floor's own, besides the reference to "plan".
    Given({wall});
    const QString floor = folder.filePath(u"Floor 1.tx10"_qs);
    Write(floor, WriteTX10File(db));
    Show(NewDocument());
    {
        const AlertAnswers answers({u"OK"_qs});
        ASSERT_TRUE(PlaceReference(db, floor));
        EXPECT_EQ(answers.Texts(),
                  QStringList(u"“Floor 1” refers to “plan”, which is not shown here. Place it, too."_qs));
    }
    // Once "plan" is here too, placing the floor again needs no alert. The answers above have gone
    // with their block.
    ASSERT_TRUE(PlaceReference(db, path));
    ASSERT_TRUE(PlaceReference(db, floor)) << "all is there";
}

TEST_F(Referring, TheStripSaysWhichHaveChangedWhenTheDrawingIsOpened)
{
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    const QString host = folder.filePath(u"host.tx10"_qs);
    Write(host, WriteTX10File(db));
    // Reopens the host and gives what the strip says then, so the check that runs on opening is
    // the one that speaks.
    const auto said = [&] {
        CloseAll();
        Show(OpenDocument(host));
        return ToolRemark();
    };
    EXPECT_EQ(said(), QString());
    QFile changed(path);
    // ReadWrite keeps the content; WriteOnly would empty the file. It has to be open for its time
    // to be set.
    ASSERT_TRUE(changed.open(QFile::ReadWrite));
    // Ten seconds ahead, so that the time surely differs from the one at the placing, even if both
    // fall into the same second.
    changed.setFileTime(QDateTime::currentDateTime().addSecs(10), QFile::FileModificationTime);
    changed.close();
    EXPECT_EQ(said(), u"A reference has changed: see the References tab"_qs);

    EXPECT_TRUE(changed.open(QFile::ReadWrite));
    changed.setFileTime(QDateTime::currentDateTime(), QFile::FileModificationTime);
    changed.close();
    PerformCommand(cmdReferenceUpdateAll, document);
    EXPECT_EQ(ToolRemark(), QString()) << "until it is no longer true";
}

TEST_F(Referring, AColleaguesChangeIsSeenWheneverItArrivesAndHoweverTheServersClockGoes)
{
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    const auto state = [this] { return StateOf(db, Reference()); };
    EXPECT_EQ(state(), ReferenceState::upToDate);
    // First an hour earlier than now, then an hour later. A check for newer files alone would miss
    // the first. After the update, the new time is the one to compare with.
    for (const int seconds : {-3600, 3600}) {
        QFile file(path);
        ASSERT_TRUE(file.open(QFile::ReadWrite));
        file.setFileTime(QDateTime::currentDateTime().addSecs(seconds), QFile::FileModificationTime);
        file.close();
        EXPECT_EQ(state(), ReferenceState::changed) << seconds;
        UpdateReferences(db, AllReferences(db));
        EXPECT_EQ(state(), ReferenceState::upToDate) << seconds;
    }
}

TEST_F(Referring, OneAlertTellsOfAllThatCannotBeUpdated)
{
    GivenSource({wall});
    const QString other = folder.filePath(u"garden.tx10"_qs);
    ASSERT_TRUE(QFile::copy(path, other));
    // Three references to two files. In the alert, the file that is used twice has to appear once.
    for (const QString& file : {path, path, other})
        ASSERT_TRUE(PlaceReference(db, file));
    QFile::remove(path);
    Write(other, "no drawing");
    const AlertAnswers answers({u"OK"_qs});
    PerformCommand(cmdReferenceUpdateAll, document);
    EXPECT_EQ(answers.Texts().value(0).toStdString(), "References that cannot be updated stay as they were.\n"
                                                      "plan.tx10: The file cannot be found.\n"
                                                      "garden.tx10: The file has another format.");
}

TEST_F(Referring, TheyAreSnappedToWhileTheirLayerIsHidden)
{
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    Given({LineShape({200, 200}, {300, 200})});
    const std::shared_ptr<TGLayer> references = db->FindLayer(u"References"_qs);
    // An object of this drawing itself on the same layer as the reference, to tell the two apart
    // once that layer is hidden.
    references->LayerList().Append(db, LineShape({400, 300}, {500, 300}));
    db->SetObjectSnap(true);
    const auto snapsTo = [this](const TGPoint& point) {
        // Goes away first, so that a snap from the call before cannot pass for a new one, then
        // comes to within two units of the point in each direction.
        Move(point + TGPoint(90, 90));
        Move(point + TGPoint(2, 2));
        return db->SnappedPt() == point;
    };
    // The far end of `placedWall`.
    const TGPoint end = {120, 60};
    EXPECT_TRUE(snapsTo(end));
    // The reference's content shows on "Walls", so hiding the layer that the reference itself is
    // on leaves it visible. The line added above does disappear.
    references->SetVisible(false);
    EXPECT_TRUE(snapsTo(end)) << "it is seen";
    EXPECT_FALSE(snapsTo({400, 300})) << "it is hidden";
    db->SetSnapAllVisibleLayers(false);
    EXPECT_FALSE(snapsTo(end));
    db->SetSnapAllVisibleLayers(true);
    references->SetSnapable(false);
    EXPECT_FALSE(snapsTo(end));

    ASSERT_TRUE(PlaceReference(db, path));
    EXPECT_TRUE(AllReferences(db).back()->Selected());
}

TEST_F(Referring, AllThatMissTheSameFileAreMendedTogether)
{
    GivenSource({wall});
    for (int place = 0; place < 3; ++place)
        ASSERT_TRUE(PlaceReference(db, path));
    const QString moved = folder.filePath(u"moved.tx10"_qs);
    ASSERT_TRUE(QFile::rename(path, moved));
    // Tells one reference where the file is now. The other two had the same path and must follow,
    // in a step that one undo takes back.
    LocateReference(db, Reference(), moved);
    const auto missing = [this] {
        return std::ranges::count_if(AllReferences(db), [this](const TGObjectSpec& each) {
            return FindReferencedFile(db, each).isEmpty();
        });
    };
    EXPECT_EQ(missing(), 0);
    Undo();
    EXPECT_EQ(missing(), 3);
}

TEST_F(Referring, AFileThatMovedWithTheDrawingIsFound)
{
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    // A second wall makes it visible by the count whether the moved file was really read.
    GivenSource({wall, wall});
    const QTemporaryDir elsewhere;
    QFile::rename(path, elsewhere.filePath(u"plan.tx10"_qs));
    // Gives the drawing a path in the new folder without writing it. The old path of the reference
    // leads nowhere now, so the file has to be found beside the drawing.
    document->setFile(elsewhere.filePath(u"host.tx10"_qs), TessagramTranslator());
    PerformCommand(cmdReferenceUpdateAll, document);
    EXPECT_EQ(Shown().size(), 2u);
    Undo();
    EXPECT_EQ(Shown().size(), 1u);
}

TEST_F(Referring, AHiddenOneIsUpdatedWithTheOthers)
{
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    // A reference is selected when it has just been placed, so this hides it.
    PerformCommand(cmdHideSelection, document);
    GivenSource({wall, wall});
    EXPECT_TRUE(PerformCommand(cmdReferenceUpdateAll, document));
    PerformCommand(cmdShowAllObjects, document);
    EXPECT_EQ(Shown().size(), 2u);
}

TEST_F(Referring, AnImportedDrawingBringsItsReferences)
{
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    const QString host = folder.filePath(u"host.tx10"_qs);
    Write(host, WriteTX10File(db));
    Show(NewDocument());
    ASSERT_TRUE(ImportFile(*document, host, nullptr));
    EXPECT_TRUE(SameShapes(Shown(), {placedWall}));
    EXPECT_TRUE(Objects().empty());

    GivenSource({wall, wall});
    EXPECT_TRUE(PerformCommand(cmdReferenceUpdateAll, document));
    EXPECT_EQ(Shown().size(), 2u);
}

TEST_F(Referring, TheyStayOnTheirLayerWhenTheRestIsMovedOrGrouped)
{
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    // With just the reference selected there is nothing to move. The command becomes available
    // once the selection includes the wall.
    EXPECT_FALSE(CurrentMenuItem(cmdMoveToLayerSubMenu)->isEnabled());
    Given({wall});
    db->AddLayer();
    db->SelectAll();
    EXPECT_TRUE(CurrentMenuItem(cmdMoveToLayerSubMenu)->isEnabled());
    // The reference is selected along with the wall both times, but the commands must take the
    // wall alone.
    for (const qint64 command : {cmdMoveObjectsLayer, cmdGroup}) {
        db->SelectAll();
        EXPECT_TRUE(PerformCommand(command, document));
        EXPECT_EQ(AllReferences(db).size(), 1u);
        EXPECT_EQ(Objects().size(), 1u);
    }
    EXPECT_EQ(Objects()[0].ObjectType(), T::grp);
}

TEST_F(Referring, TheyStillShowWhenALayerIsRenamed)
{
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    PerformCommand(cmdLayerWindow);
    player->Run();
    // Renames through the editor in the layer list, as a person would.
    const auto rename = [this](const QString& layer, const QString& name) {
        window->findChild<TGLayerTableView*>()->EditName(db->FindLayer(layer));
        Type(name);
        Key(Qt::Key_Return);
    };
    // The second round asks for a name that the first one has already used, and the content must
    // still be found under it.
    for (const QString& layer : {u"Walls"_qs, u"References"_qs}) {
        rename(layer, u"Old"_qs);
        EXPECT_TRUE(SameShapes(Shown(u"Old"_qs), {placedWall}));
    }
    // If an update looked for the layer by its name in the source, it would make a new "Walls"
    // after the renaming, and this count would rise.
    const unsigned long layers = db->LayerCount();
    PerformCommand(cmdReferenceUpdateAll, document);
    rename(u"Old"_qs, u"Older"_qs);
    PerformCommand(cmdReferenceUpdateAll, document);
    EXPECT_TRUE(SameShapes(Shown(u"Older"_qs), {placedWall}));
    EXPECT_EQ(db->LayerCount(), layers);
}

TEST_F(Referring, ACopiedProjectShowsItsOwnFiles)
{
    QDir project(folder.path());
    ASSERT_TRUE(project.mkpath(u"one/parts"_qs));
    // "office" is a link to "one", so the same folder has two paths. The reference is placed
    // through the link, while the document is saved by the real path.
    ASSERT_TRUE(QFile::link(project.filePath(u"one"_qs), project.filePath(u"office"_qs)));
    GivenSource({wall});
    ASSERT_TRUE(QFile::copy(path, project.filePath(u"one/parts/plan.tx10"_qs)));
    ASSERT_TRUE(PlaceReference(db, project.filePath(u"office/parts/plan.tx10"_qs)));
    document->setFile(project.filePath(u"one/host.tx10"_qs), TessagramTranslator());
    ASSERT_TRUE(SaveDocument(*document));
    ASSERT_TRUE(project.mkpath(u"two/parts"_qs));
    // The copied project gets a plan with two walls, while the one in the first project keeps its
    // single wall. Both files exist, so the count at the end tells which was read.
    GivenSource({wall, wall});
    for (const QString& file : {u"host.tx10"_qs, u"parts/plan.tx10"_qs})
        ASSERT_TRUE(QFile::copy(file == u"host.tx10"_qs ? project.filePath(u"one/host.tx10"_qs) : path,
                                project.filePath(u"two/"_qs + file)));
    CloseAll();
    Show(OpenDocument(project.filePath(u"two/host.tx10"_qs)));
    PerformCommand(cmdReferenceUpdateAll, document);
    EXPECT_EQ(Shown().size(), 2u);
}

TEST_F(Referring, TheChosenRowIsWhatIsSelectedOnTheSheet)
{
    GivenSource({wall});
    for (int i = 0; i < 2; ++i)
        ASSERT_TRUE(PlaceReference(db, path));
    Open(TGAssignedUUID::referenceViewID);
    player->Run();
    const QTreeWidget& list = *pane->view()->findChild<QTreeWidget*>();
    const auto expectChosen = [&](int chosen) {
        for (int row = 0; row < 2; ++row) {
            EXPECT_EQ(list.topLevelItem(row)->isSelected(), row == chosen) << row;
            EXPECT_EQ(AllReferences(db).at(size_t(row))->Selected(), row == chosen) << row;
        }
    };
    // The reference placed last is selected, which is the second row.
    expectChosen(1);
    db->UnselectAll();
    // From the sheet to the list: after the events have run, the row has to follow the selection.
    Reference()->Select();
    ShowNewSelection(db);
    player->Run();
    expectChosen(0);
    // Now the other way, from the list to the sheet.
    list.topLevelItem(0)->setSelected(false);
    list.topLevelItem(1)->setSelected(true);
    player->Run();
    expectChosen(1);
}

TEST_F(Referring, TheButtonsActOnWhatTheListShowsAlsoAfterOneHasGone)
{
    GivenSource({wall});
    // Copies under different names, so that rows and references can be told apart.
    for (const QString& name : {u"first"_qs, u"second"_qs, u"third"_qs}) {
        const QString house = folder.filePath(name);
        ASSERT_TRUE(QFile::copy(path, house));
        ASSERT_TRUE(PlaceReference(db, house));
    }
    Open(TGAssignedUUID::referenceViewID);
    pane->view()->resize(330, 400);
    player->Run();
    const QTreeWidget& list = *pane->view()->findChild<QTreeWidget*>();
    const auto clickFirst = [&] {
        EventPlayer(*list.viewport()).Click(list.visualItemRect(list.topLevelItem(0)).center()).Run();
    };
    clickFirst();
    // Binding takes the first reference away and moves the others up. The next click on the first
    // row must then choose "second" in the list and on the sheet alike.
    Push("bindButton");
    clickFirst();
    EXPECT_EQ(list.topLevelItem(0)->text(0), u"second"_qs);
    EXPECT_EQ(Reference()->ReferenceData().CopyDisplayName(), u"second"_qs);
    EXPECT_TRUE(Reference()->Selected());

    // With nothing selected, there is nothing for the button to delete.
    SelectReferences(db, {});
    player->Run();
    EXPECT_FALSE(pane->view()->findChild<QAbstractButton*>("deleteButton")->isEnabled());
    // Chooses "third" on the sheet, not in the list, and the button still has to act on it.
    SelectReferences(db, {AllReferences(db).back()});
    const AlertAnswers answers({u"OK"_qs});
    Push("deleteButton");
    ASSERT_EQ(AllReferences(db).size(), 1u);
    EXPECT_EQ(Reference()->ReferenceData().CopyDisplayName(), u"second"_qs);
}

TEST_F(Referring, AMirroredOneShowsTheAngleAtWhichItLies)
{
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    // 10 degrees.
    const double angle = std::numbers::pi / 18;
    Reference()->Rotate(db, -angle, {});
    // Swapping left and right reverses the sense of a rotation, so the 10 degrees backward now lie
    // 10 degrees forward.
    Reference()->Map(db, {0, 0, 100, 100}, {100, 0, 0, 100});
    EXPECT_NEAR(Reference()->ReferenceData().RotAngle(), angle, 1e-9);
}

TEST_F(Referring, ShadowsHaveRoomInAReference)
{
    TGShadow shadow;
    shadow.SetOffset({30, -30});
    TGObject shaded = wall.Copy();
    shaded.SetShadow(TGSharedResource<TGShadow>(shadow));
    GivenSource({shaded});
    ASSERT_TRUE(PlaceReference(db, path));
    // The shadow falls to the right and downward, so the bounds have to reach at least x = 150 and
    // y = 90, beyond the end of the line at (120, 60).
    EXPECT_GE(Reference()->Bounds().right, placedWall.Bounds().right + 30);
    EXPECT_GE(Reference()->Bounds().bottom, placedWall.Bounds().bottom + 30);
}

TEST_F(Referring, WhatIsDeletedIsNotSeenAnyMoreAlsoWhenTheReferenceStays)
{
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    db->AddLayer();
    Given({LineShape({200, 200}, {300, 300})});
    db->SelectAll();
    // Clearing the selection also concerns the reference, and the canceled alert leaves that in
    // place. The line goes all the same.
    const AlertAnswers answers({"Cancel"});
    player->Do([this] { PerformCommand(cmdClear, document); }).Run();
    // The middle of the deleted line. It must be white again, so that place has to be repainted
    // although the reference stayed.
    EXPECT_EQ(Seen().pixelColor(At({250, 250}).toPoint()), QColor(Qt::white));
}

TEST_F(Referring, ATurnedRectangleMasksWhatItCovers)
{
    GivenSource({wall});
    ASSERT_TRUE(PlaceReference(db, path));
    db->UnselectAll();
    TGObject rectangle = BoxShape(T::rect, {20, 20, 80, 40});
    // Half of its width is now 30 cos 0.5 + 10 sin 0.5, about 31.1, so it reaches from x = 18.9 to
    // 81.1 and no longer from 20 to 80.
    rectangle.Rotate(db, 0.5, {50, 30});
    ASSERT_EQ(rectangle.ObjectType(), T::rtRect);
    const TGRect covered = rectangle.Bounds();
    rectangle.Select();
    Given({rectangle});
    ShowNewSelection(db);
    ASSERT_TRUE(PerformCommand(cmdReferenceRectangleMask, document));
    const TGRect mask = Reference()->ReferenceData().ClipMask().Bounds();
    EXPECT_NEAR(mask.left, covered.left, 1e-9);
    EXPECT_NEAR(mask.bottom, covered.bottom, 1e-9);
}

TEST_F(Referring, AMaskOutlastsUpdatesAndLimitsWhatIsBound)
{
    // Doubled, the second line lies at y = 400, far outside the mask. The wall crosses the mask's
    // edge at x = 80.
    GivenSource({wall, LineShape({200, 200}, {250, 200})});
    ASSERT_TRUE(PlaceReference(db, path));
    const TGRect whole = Reference()->Bounds(), mask(0, 0, 80, 80);
    db->UnselectAll();
    TGObject rectangle = BoxShape(T::rect, mask);
    rectangle.Select();
    Given({rectangle});
    ShowNewSelection(db);
    ASSERT_TRUE(PerformCommand(cmdReferenceRectangleMask, document));
    // The rectangle is used up when it becomes the mask.
    EXPECT_TRUE(Objects().empty());
    PerformCommand(cmdReferenceUpdateAll, document);
    EXPECT_EQ(Reference()->Bounds(), mask);

    Open(TGAssignedUUID::referenceViewID);
    pane->view()->findChild<QTreeWidget*>()->selectAll();
    Push("resetMaskButton");
    EXPECT_EQ(Reference()->Bounds(), whole);
    // Brings the mask back, so that the binding below is limited by it.
    Undo();
    Push("bindButton");
    EXPECT_TRUE(AllReferences(db).empty());
    // The wall is bound in full, up to x = 120, although the mask ends at 80. The other line is
    // left out.
    EXPECT_TRUE(SameShapes(LiveObjects(db->FindLayer(u"Walls"_qs)->LayerList()), {placedWall}));
    Undo();
    EXPECT_EQ(AllReferences(db).size(), 1u);
    EXPECT_TRUE(LiveObjects(db->FindLayer(u"Walls"_qs)->LayerList()).empty());
}

TEST_F(Referring, WhatShowsInsideTheMaskIsBoundWhole)
{
    const Platform::TemporaryDefault hidden(u"TX10_HideDimensions"_qs, true);
    const auto grouped = [](const std::vector<TGObject>& members) {
        TGObject group(T::grp);
        for (const TGObject& member : members)
            group.GroupList().Append(nullptr, member);
        return group;
    };
    const TGRect around(0, 0, 300, 300);
    const TGObject floor = BoxShape(T::rect, around);
    TGObject outline = floor;
    outline.SetFillPattern({});
    // One outline that goes around the outer square, crosses to the inner one and runs around that
    // in the opposite direction. This leaves a hole from 90 to 210, and the mask lies inside it.
    const TGObject withHole = PolyShape({{0, 0},
                                         {300, 0},
                                         {300, 300},
                                         {0, 300},
                                         {0, 0},
                                         {90, 90},
                                         {90, 210},
                                         {210, 210},
                                         {210, 90},
                                         {90, 90},
                                         {0, 0}});
    // Each object with whether it shows in the L-shaped mask below. Lines count when they cross
    // it, even with both ends outside. The group of two lines along the edges has bounds that
    // overlap the mask, but neither line touches it. The filled floor covers the mask, while the
    // outline and the shape with the hole leave it empty. The last box lies in the notch of the L:
    // inside the mask's bounds, but not in the mask.
    const std::pair<TGObject, bool> cases[] = {
        {LineShape({0, 150}, {300, 150}), true},
        {LineShape({90, 120}, {120, 90}), true},
        {LineShape({0, 90}, {300, 90}), false},
        {LineShape({0, 150}, {300, 150}, T::dimLine), true},
        {grouped({LineShape({0, 150}, {300, 150}), LineShape({0, 160}, {300, 160})}), true},
        {grouped({LineShape({0, 0}, {0, 110}), LineShape({0, 0}, {110, 0})}), false},
        {floor, true},
        {grouped({floor}), true},
        {outline, false},
        {withHole, false},
        {PolyShape({{90, 90}, {210, 90}, {210, 140}, {140, 140}, {140, 210}, {90, 210}, {90, 90}}), true},
        {BoxShape(T::rect, {140, 140, 190, 190}), false},
    };
    std::vector<TGObject> all, shown;
    for (const auto& [object, isShown] : cases) {
        all.push_back(object);
        if (isShown)
            shown.push_back(object);
    }
    TGDB source;
    for (const TGObject& object : all)
        source.CurrentList().Append(&source, object);
    source.CurrentLayer()->SetName(u"Walls"_qs);
    Write(path, WriteTX10File(&source));
    ASSERT_TRUE(PlaceReference(db, path));
    // An L whose arms are 30 wide: one runs along the top to x = 200, the other down the left side
    // to y = 200. The square from (130, 130) to (200, 200) is left out.
    const std::vector<TGPoint> angle{{100, 100}, {200, 100}, {200, 130}, {130, 130}, {130, 200}, {100, 200}};
    MaskReference(Reference(), PolyShape(angle).PolygonRef());
    BindReferences(db, AllReferences(db));
    // The shapes are compared with the uncut originals, so the mask decides what is bound but
    // trims nothing.
    EXPECT_TRUE(SameShapes(LiveObjects(db->FindLayer(u"Walls"_qs)->LayerList()), shown));
}
