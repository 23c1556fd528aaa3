// What holds for all tools, and for any order of events.

#include "Scenario.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MenuItems.h"

#include <QDialog>

namespace {

/// Cancels every dialog that asks for an answer.
class Dismissal : public QObject
{
public:
    Dismissal() { qApp->installEventFilter(this); }

protected:
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        if (auto* const dialog = qobject_cast<QDialog*>(watched); dialog && event->type() == QEvent::Show)
            QMetaObject::invokeMethod(dialog, &QDialog::reject, Qt::QueuedConnection);
        return false;
    }
};

std::vector<TGPickboardItemRef> BoundTools()
{
    std::vector<TGPickboardItemRef> tools = TGPickboard::GlobalToolList();
    std::erase_if(tools, [](const TGPickboardItemRef& item) { return !item->DrawingTool(); });
    return tools;
}

/// Something for every tool to pick.
std::vector<TGObject> Clutter()
{
    return {LineShape({100, 100}, {400, 100}),
            LineShape({300, 50}, {300, 350}),
            LineShape({100, 300}, {380, 60}),
            CircleShape({200, 200}, 60),
            ArcShape({400, 250}, 50, 0, 3),
            BoxShape(TGObjectType::rect, {230, 180, 360, 280}),
            PolyShape({{450, 50}, {550, 80}, {500, 160}})};
}

const std::vector<TGPoint> kPicks{{180, 100}, {300, 320}, {140, 200}, {360, 230}, {520, 400}};

struct EveryTool : Scenario
{
    EveryTool() { Given(Clutter()); }

    /// Also ends a text's edit, which has to happen before the player stops.
    void GiveUp() { player->KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape).Run(); }

    /// One pick after the other while the entry lasts, then Return. Each is decided in the player's turn,
    /// since a procedural tool does not come back between them.
    void ClickThroughEntry(size_t pick)
    {
        if (pick == kPicks.size()) {
            player->KeyDown(Qt::Key_Return)
                .KeyUp(Qt::Key_Return)
                .KeyDown(Qt::Key_Escape)
                .KeyUp(Qt::Key_Escape);
            return;
        }
        player->Move(At(kPicks[pick])).Click(At(kPicks[pick])).Do([this, pick] {
            if (InEntry())
                ClickThroughEntry(pick + 1);
        });
    }

    Dismissal dismissal;
};

} // namespace

TEST_F(EveryTool, EscapeLeavesObjectsAndHistoryAsTheyWere)
{
    Given({LineShape({0, 0}, {9, 9})});
    Undo();
    const quint64 place = UndoPlace();
    for (const TGPickboardItemRef& tool : BoundTools()) {
        SCOPED_TRACE(tool->ToolName().toStdString());
        SetCurrentTool(tool);
        // On an object, Scale is done with the press; what it has to cancel begins on empty paper.
        const QPointF start = At(tool->ToolID() == kScaleToolID ? kPicks.back() : kPicks[0]);
        player->Move(start).Press(start).Move(At(kPicks[1]));
        player->KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape).Release(At(kPicks[1]));
        GiveUp();
        EXPECT_FALSE(InEntry());
        EXPECT_TRUE(SameShapes(Objects(), Clutter()));
        EXPECT_EQ(UndoPlace(), place);
        EXPECT_TRUE(document->UndoManager()->CanRedo());
        window->showView({0, 0}, 1);
    }
}

TEST_F(EveryTool, AnEntryIsOneUndoStepAtMost)
{
    const quint64 place = UndoPlace();
    for (const TGPickboardItemRef& tool : BoundTools()) {
        SCOPED_TRACE(tool->ToolName().toStdString());
        if (tool->ToolID() == advancedTextToolID || tool->ToolID() == leaderTextToolID)
            continue; // they wait for typing, and have tests of their own
        SetCurrentTool(tool);
        ClickThroughEntry(0);
        player->Run();
        GiveUp();
        if (UndoPlace() != place)
            Undo();
        EXPECT_EQ(UndoPlace(), place);
        ASSERT_TRUE(SameShapes(Objects(), Clutter()));
        window->showView({0, 0}, 1);
    }
}

namespace {

struct RandomEvents : EveryTool
{
    int Below(size_t limit) { return int(random() % limit); }
    template <typename Range>
    auto OneOf(const Range& range)
    {
        return std::data(range)[Below(std::size(range))];
    }
    QPointF AnyPlace() { return Below(3) ? QPointF(Below(600), Below(420)) : QPointF(OneOf(kPicks).h, 100); }

    void AddKey(int key) { player->KeyDown(key).KeyUp(key); }

    void AddEvent()
    {
        constexpr Qt::Key kKeys[] = {Qt::Key_Escape, Qt::Key_Return, Qt::Key_Tab,  Qt::Key_Delete,
                                     Qt::Key_Left,   Qt::Key_Down,   Qt::Key_Space};
        constexpr Qt::Key kModifiers[] = {Qt::Key_Shift, Qt::Key_Control, Qt::Key_Alt};
        const QString values[] = {"50", "0", "-30", "1e9", "1/0", "12.5", "x", "e", "m"};
        const QPointF place = AnyPlace();
        switch (Below(16)) {
        case 0:
        case 1:
            player->Do([tool = OneOf(tools)] { SetCurrentTool(tool); });
            break;
        case 2:
        case 3:
            player->Move(place).Press(place).Move(AnyPlace()).Release(AnyPlace());
            break;
        case 4:
            player->Move(place).DoubleClick(place);
            break;
        case 5:
            AddKey(OneOf(kKeys));
            break;
        case 6: {
            const Qt::Key modifier = OneOf(kModifiers);
            player->KeyDown(modifier).Move(place).Press(place).Release(AnyPlace()).KeyUp(modifier);
            break;
        }
        case 7:
            AddKey(Qt::Key_Tab);
            player->Type(OneOf(values));
            AddKey(Qt::Key_Return);
            break;
        case 8:
            player->Do([command = Below(2) ? cmdUndo : cmdRedo] { PerformCommand(command); });
            break;
        case 9:
            player->Do([command = OneOf(commands)] { PerformCommand(command); });
            break;
        case 10:
            player->Press(place).Move(AnyPlace());
            AddKey(OneOf(kKeys));
            player->Wheel(place, Below(3) - 1).Release(place);
            break;
        default:
            player->Move(place).Click(place);
        }
    }

    /// Those of the menus between File and Window: they neither close windows nor touch files.
    static std::vector<qint64> CommandsOnTheDrawing()
    {
        std::vector<qint64> numbers;
        qint64 menu = 0;
        for (const MenuItem& row : MenuItems()) {
            if (row.kind == MenuItem::Kind::menu)
                menu = row.command;
            else if (menu != cmdFileMenu && menu != cmdWindowMenu && FindCommand(row.command))
                numbers.push_back(row.command);
        }
        return numbers;
    }

    std::vector<TGObject> OnAllLayers() const
    {
        std::vector<TGObject> objects;
        for (const auto& layer : *db->Layers())
            std::ranges::copy(LiveObjects(layer->LayerList()), std::back_inserter(objects));
        return objects;
    }

    std::mt19937 random;
    const std::vector<TGPickboardItemRef> tools = BoundTools();
    const std::vector<qint64> commands = CommandsOnTheDrawing();
};

} // namespace

/// TESSAGRAM_ROUNDS=2000 is the long run; TESSAGRAM_FIRST_ROUND goes to one that failed.
TEST_F(RandomEvents, UndoingEverythingGivesTheFirstDrawing)
{
    constexpr int kEventsOfARound = 50;
    const int first = qEnvironmentVariableIntValue("TESSAGRAM_FIRST_ROUND");
    const int rounds =
        qEnvironmentVariableIsSet("TESSAGRAM_ROUNDS") ? qEnvironmentVariableIntValue("TESSAGRAM_ROUNDS") : 6;
    for (int round = first; round < first + rounds; ++round) {
        SCOPED_TRACE("round " + std::to_string(round));
        random.seed(round);
        // The window before closes in the middle of an entry, or after it has lost it.
        Choose(polygonToolID);
        player->Click(AnyPlace()).Run();
        TGDocument* const before = document;
        if (round % 2)
            delete before;
        Show(NewDocument());
        if (round % 2 == 0)
            delete before;

        window->showView({0, 0}, 1);
        Given(Clutter());
        db->ResetAllUndos();
        document->UndoManager()->Clear();
        for (int event = 0; event < kEventsOfARound; ++event)
            AddEvent();
        AddKey(Qt::Key_Escape);
        GiveUp();
        Choose(selectionToolID);

        while (PerformCommand(cmdExitAllGroupEdit) || PerformCommand(cmdUndo)) {
        }
        EXPECT_TRUE(SameShapes(OnAllLayers(), Clutter()));
    }
}
