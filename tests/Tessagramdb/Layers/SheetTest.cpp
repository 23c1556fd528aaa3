/*
 * Tests sheets, which are named records of how the layers of a drawing look, in which order they
 * lie and which one is current. A sheet is created from the present state of the layers, the
 * layers are then changed, and choosing the sheet has to bring the recorded state back. Further
 * tests cover layers that came or went since, the undo steps and open groups that a choice of
 * sheet meets, the sorting and uniqueness of names, and the way through a stream. The small
 * drawing class gives access to layers by name and sums up their order and visibility in one
 * string.
 */
#include "Tessagramdb/Layers/TGSheet.h"

#include "Harness/AlertAnswers.h"
#include "Platform/Defaults.h"
#include "Platform/Input/InputState.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGesture.h"

#include "Tessagramdb/Lines.h"
#include "Tessagramdb/RecordStreams.h"

namespace {

/// A drawing with layers of these names, from bottom to top.
class Drawing : public TGDB
{
public:
    explicit Drawing(const QStringList& layers)
    {
        // A new drawing already has a layer, which would otherwise lie below the named ones. The
        // last name added becomes the current layer.
        Layers()->clear();
        for (const QString& name : layers)
            AddLayer(name);
    }

    // The name must be that of a layer, because the result of the search is dereferenced
    // unchecked.
    TGLayer& operator[](const QString& name) const { return *FindLayer(name); }

    /// The names of the layers from bottom to top, with hidden layers in brackets.
    QString Order() const
    {
        QStringList names;
        for (const auto& layer : *Layers())
            names += layer->Visible() ? layer->Name() : u"(%1)"_qs.arg(layer->Name());
        return names.join(' ');
    }
};

// Replaces the source of the pressed keys for the whole process, so a test that calls this has to
// set an empty function at its end.
void HoldCommandKey(bool down)
{
    Platform::InputState::SetLiveKeys([down] { return Platform::InputState::KeySet().set(55, down); });
}

} // namespace

TEST(Sheet, BringsBackTheLayersAsTheyWere)
{
    Drawing drawing({u"walls"_qs, u"doors"_qs, u"notes"_qs});
    drawing[u"notes"_qs].SetVisible(false);
    drawing[u"doors"_qs].SetColor(kRedColor());
    drawing[u"doors"_qs].SetLocked(true);
    drawing[u"walls"_qs].SetAlpha(0.5);
    drawing.SetCurrentLayerIndex(1);
    const TGSheet sheet = CreateSheet(&drawing, u"plan"_qs);

    // Each recorded property is changed now, the order and the current layer included, so that
    // nothing can pass the checks below by staying as it was.
    drawing[u"notes"_qs].SetVisible(true);
    drawing[u"doors"_qs].SetColor(nullptr);
    drawing[u"doors"_qs].SetLocked(false);
    drawing[u"walls"_qs].SetAlpha(1);
    drawing.SwapLayer(0, 2);
    drawing.AddLayer(u"new"_qs);
    ChooseSheet(&drawing, sheet);

    // The sheet does not know the new layer, which therefore ends up hidden on top of the layers
    // it does know.
    EXPECT_EQ(drawing.Order(), u"walls doors (notes) (new)"_qs);
    EXPECT_EQ(drawing[u"doors"_qs].Color(), kRedColor());
    EXPECT_TRUE(drawing[u"doors"_qs].Locked());
    EXPECT_EQ(drawing[u"walls"_qs].Alpha(), 0.5);
    EXPECT_EQ(drawing.CurrentLayer()->Name(), u"doors"_qs);
}

TEST(Sheet, TheCurrentLayerShowsAlsoWhenItsOwnLayersAreGone)
{
    const Platform::TemporaryDefault onlyCurrent(u"TX10_AllLayers"_qs, false);
    Drawing drawing({u"walls"_qs, u"doors"_qs});
    const TGSheet sheet = CreateSheet(&drawing, u"plan"_qs);
    drawing.AddLayer(u"new"_qs);
    // The sheet knows walls and doors. Once doors is gone, walls is left to become current and the
    // new layer is hidden. Once walls is gone too, the new layer is the last one and must show
    // although the sheet does not know it.
    for (const auto& [gone, order, current] : {std::tuple(u"doors"_qs, u"walls (new)"_qs, u"walls"_qs),
                                               std::tuple(u"walls"_qs, u"new"_qs, u"new"_qs)}) {
        // Makes a layer current that the sheet does not know, so that the choice of the sheet has
        // to find the current layer itself.
        drawing.ChangeCurrentLayer(drawing.FindLayerIndex(u"new"_qs));
        drawing.DeleteLayer(drawing.FindLayerIndex(gone), false);
        ChooseSheet(&drawing, sheet);
        EXPECT_EQ(drawing.Order(), order);
        EXPECT_EQ(drawing.CurrentLayer()->Name(), current);
    }
}

TEST(Sheet, ChoosingItSaysWhichNewerLayersNoSheetShows)
{
    Drawing drawing({u"walls"_qs});
    drawing.Sheets() = {CreateSheet(&drawing, u"plan"_qs)};
    drawing.SelectSheet(0);
    EXPECT_EQ(RemarkOfLastPress(), QString());
    drawing.AddLayer(u"doors"_qs);
    drawing.SelectSheet(0);
    EXPECT_TRUE(RemarkOfLastPress().startsWith("This sheet hides newer layers: doors."));

    // Choosing the first sheet has hidden the doors, so this sheet records them as hidden too and
    // the remark must come again. It ends when a sheet shows them.
    drawing.Sheets().push_back(CreateSheet(&drawing, u"without doors"_qs));
    drawing.SelectSheet(0);
    EXPECT_TRUE(RemarkOfLastPress().startsWith("This sheet hides newer layers: doors."));
    drawing[u"doors"_qs].SetVisible(true);
    drawing.Sheets().push_back(CreateSheet(&drawing, u"with doors"_qs));
    drawing.SelectSheet(0);
    EXPECT_EQ(RemarkOfLastPress(), QString()) << "the doors have a sheet of their own";
}

TEST(Sheet, ALookAtAnotherOneTakesNoRedo)
{
    Drawing drawing({u"plan"_qs, u"notes"_qs});
    drawing[u"plan"_qs].SetVisible(false);
    drawing.Sheets() = {CreateSheet(&drawing, u"notes"_qs)};
    // Making the hidden plan layer current also shows it. With the notes hidden next, the second
    // sheet shows the plan alone, and the lines are drawn there.
    drawing.ChangeCurrentLayer(0UL);
    drawing[u"notes"_qs].SetVisible(false);
    drawing.Sheets().push_back(CreateSheet(&drawing, u"plan"_qs));
    DrawLines(drawing, {10, 20, 30});
    drawing.Undo();
    drawing.Undo();
    // Ends on the sheet that shows the plan, because the heights are read from visible objects.
    // Both undone lines must still be there to redo after the two changes of sheet.
    for (const unsigned long sheet : {0, 1})
        drawing.SelectSheet(sheet);
    drawing.Redo();
    drawing.Redo();
    EXPECT_EQ(Heights(drawing), std::vector<double>({10, 20, 30}));
}

TEST(Sheet, AnOpenGroupIsLeftWhenAnotherOneIsChosen)
{
    Drawing drawing({u"plan"_qs, u"notes"_qs});
    drawing[u"plan"_qs].SetVisible(false);
    drawing.Sheets() = {CreateSheet(&drawing, u"notes"_qs)};
    drawing.ChangeCurrentLayer(0UL);
    DrawLines(drawing, {10, 20});
    drawing.SelectAll();
    drawing.GroupSelected();
    // Enters the first group found on any layer and tells whether that worked.
    const auto open = [&drawing] {
        TGObjectIterator groups(&drawing, false, &TGObject::GroupObjectTest, AllLayers);
        return groups.Next() && drawing.EnterGroupEdit(groups.Spec());
    };
    ASSERT_TRUE(open());
    {
        // While a gesture is under way, choosing a sheet leaves the group open. The same choice
        // closes it once the gesture has ended with this block.
        const TGGesture entry(&drawing);
        drawing.SelectSheet(0);
        EXPECT_TRUE(drawing.GroupEditingActive());
    }
    drawing.SelectSheet(0);
    EXPECT_FALSE(drawing.GroupEditingActive());
    DrawLines(drawing, {30});
    drawing.ExitGroupEditing(); // as saving does
    // The group was left before this line was drawn, so leaving once more must not take away the
    // undo step of the line.
    EXPECT_TRUE(drawing.UndoAvailable());
}

TEST(Sheet, IsFoundAgainByTheLayersThatShow)
{
    Drawing drawing({u"walls"_qs, u"doors"_qs, u"notes"_qs});
    drawing[u"notes"_qs].SetVisible(false);
    drawing[u"doors"_qs].SetColor(TGSharedResource<TGColor>(TGColor(Platform::Color(1, 0, 0))));
    AddSortSheet(&drawing, CreateSheet(&drawing, u"plan"_qs));
    TGUUID found;
    ASSERT_TRUE(SheetExistsForLayerConfig(&drawing, found));
    EXPECT_EQ(found, drawing.Sheets()[0].SheetID());

    // The look of a hidden layer does not count in the comparison, but the colour of a visible one
    // does.
    drawing[u"notes"_qs].SetGray(true);
    EXPECT_TRUE(SheetExistsForLayerConfig(&drawing, found)) << "nobody sees it";
    drawing[u"doors"_qs].SetColor(kBlackColor());
    EXPECT_FALSE(SheetExistsForLayerConfig(&drawing, found));
}

TEST(Sheet, NamesAreSortedAndUnique)
{
    Drawing drawing({u"walls"_qs});
    for (const char* name : {"C", "A", "B"})
        AddSortSheet(&drawing, CreateSheet(&drawing, name));
    QStringList names;
    for (const TGSheet& sheet : drawing.Sheets())
        names += sheet.SheetName();
    EXPECT_EQ(names.join(' '), u"A B C"_qs);
    EXPECT_EQ(FindSheetNameIndex(u"B"_qs, &drawing), 1);
    // This search minds upper and lower case, whereas the check for a unique name below does not:
    // there "b" collides with "B".
    EXPECT_EQ(FindSheetNameIndex(u"b"_qs, &drawing), -1);

    // Sets the key as released, so that the keyboard of the machine cannot decide whether the user
    // is asked.
    HoldCommandKey(false);
    EXPECT_TRUE(UniqueSheetName(u"D"_qs, &drawing));
    {
        AlertAnswers user({u"Cancel"_qs, u"OK"_qs});
        // Cancel keeps the old sheet and refuses the name. OK deletes the old sheet, which makes
        // the name free, so the count falls from three to two.
        EXPECT_FALSE(UniqueSheetName(u"b"_qs, &drawing));
        EXPECT_EQ(drawing.Sheets().size(), 3u);
        EXPECT_TRUE(UniqueSheetName(u"b"_qs, &drawing));
        EXPECT_EQ(drawing.Sheets().size(), 2u);
    }
    HoldCommandKey(true);
    EXPECT_TRUE(UniqueSheetName(u"a"_qs, &drawing)) << "nobody is asked";
    EXPECT_EQ(drawing.Sheets().size(), 1u);
    Platform::InputState::SetLiveKeys({});
}

TEST(Sheet, HiddenLayersGoToTheBottom)
{
    Drawing drawing({u"a"_qs, u"b"_qs, u"c"_qs, u"d"_qs});
    drawing[u"b"_qs].SetVisible(false);
    drawing[u"d"_qs].SetVisible(false);
    drawing.SetCurrentLayerIndex(2);
    // The sheet is recorded before the layers move, and its own list is then rearranged
    // separately. Choosing it at the end shows that both ways lead to the same order.
    TGSheet sheet = CreateSheet(&drawing, u"plan"_qs);
    LayersOffToBottom(sheet);
    EXPECT_EQ(VisLayersInSheet(sheet.AliasList()), 2u);
    LayersOffToBottom(&drawing);
    // Hidden and visible layers each keep their order among themselves. The current layer is still
    // c, although its index has gone from 2 to 3.
    EXPECT_EQ(drawing.Order(), u"(b) (d) a c"_qs);
    EXPECT_EQ(drawing.CurrentLayer()->Name(), u"c"_qs);

    ChooseSheet(&drawing, sheet);
    EXPECT_EQ(drawing.Order(), u"(b) (d) a c"_qs);
}

TEST(Sheet, TransfersLooksBetweenSheets)
{
    Drawing drawing({u"a"_qs, u"b"_qs});
    const TGSheet before = CreateSheet(&drawing, u"before"_qs);
    drawing[u"a"_qs].SetGray(true);
    drawing.AddLayer(u"c"_qs);
    TGSheet after = CreateSheet(&drawing, u"after"_qs);
    TransferAttributes(before, after);
    // The earlier sheet has no entry for layer c, which must stay in the later one with its own
    // look.
    EXPECT_EQ(after.AliasList().size(), 3u);
    EXPECT_FALSE(after.AliasList()[2].Gray());
}

TEST(Sheet, TravelsWithTheDrawing)
{
    for (const int version : {94, 69}) {
        Drawing drawing({u"walls"_qs, u"doors"_qs});
        drawing[u"doors"_qs].SetColor(kRedColor());
        drawing.SetCurrentLayerIndex(1);
        AddSortSheet(&drawing, CreateSheet(&drawing, u"Größe"_qs));
        AddSortSheet(&drawing, CreateSheet(&drawing, u"plan"_qs));
        if (version < 70) { // as after reading the layers
            for (const auto& layer : *drawing.Layers()) {
                TGUUID number = TGUUID::Zero();
                // Old streams refer to layers by number, so reading them needs this map from the
                // number to the full identifier.
                number.SetLegacyID(layer->LayerID().LegacyID());
                drawing.LayerIDMap().insert(number.UUIDString(), layer->LayerID().UUIDString());
            }
        }

        TGSimpleStream out(TGStreamBase::kNoHeader);
        out.SetStreamVersion(version);
        PutSheets(&drawing, out);
        // A mark behind the sheets: if it is read back intact, GetSheets has taken exactly the
        // bytes that PutSheets wrote.
        out.PutUInt8(42);
        TGSimpleStream in(out.StreamData(), TGStreamBase::kNoHeader);
        in.SetStreamVersion(version);
        // Taken before reading, because reading replaces the sheets and gives them new
        // identifiers.
        const TGUUID id = drawing.Sheets()[0].SheetID();
        GetSheets(&drawing, in);
        EXPECT_EQ(in.GetUInt8(), 42);
        EXPECT_TRUE(in.Good());

        ASSERT_EQ(drawing.Sheets().size(), 2u);
        const TGSheet sheet = drawing.Sheets()[0];
        EXPECT_EQ(sheet.SheetName(), u"Größe"_qs);
        EXPECT_NE(sheet.SheetID(), id);
        EXPECT_EQ(drawing.CurrentSheet(), sheet.SheetID()) << version;
        // Another current layer does not keep a sheet from being recognised, and choosing the
        // sheet brings its own current layer back.
        drawing.SetCurrentLayerIndex(0);
        TGUUID found;
        EXPECT_TRUE(SheetExistsForLayerConfig(&drawing, found)) << version;
        ChooseSheet(&drawing, sheet);
        EXPECT_EQ(drawing.CurrentLayer()->Name(), u"doors"_qs) << version;
    }
}

TEST(Sheet, DamagedSheetsEndAtTheSection)
{
    Drawing drawing({u"walls"_qs, u"doors"_qs});
    AddSortSheet(&drawing, CreateSheet(&drawing, u"plan"_qs));
    TGSimpleStream out(TGStreamBase::kNoHeader);
    out.SetStreamVersion(94);
    PutSheets(&drawing, out);
    out.PutUInt8(42);
    constexpr std::pair<int, char> kDamages[] = {{12, 0x7F}, {43, 0}}; // too many sheets; too few layers
    for (const auto& [place, byte] : kDamages) {
        QByteArray bytes = out.StreamData();
        // Makes sure that the change really alters the byte; otherwise the stream would be
        // undamaged.
        ASSERT_NE(bytes[place], byte);
        bytes[place] = byte;
        TGSimpleStream in(bytes, TGStreamBase::kNoHeader);
        in.SetStreamVersion(94);
        GetSheets(&drawing, in);
        EXPECT_FALSE(in.Good());
        // Though the stream is marked as bad, reading goes on behind the section of the sheets, so
        // whatever follows them can still be read.
        EXPECT_EQ(in.GetUInt8(), 42);
    }
}
