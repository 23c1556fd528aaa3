// Rules for all tools, and for events in any order.

#include "EveryTool.h"
#include "Harness/AlertAnswers.h"
#include "Harness/Controls.h"
#include "Harness/SavedDrawing.h"
#include "Platform/Defaults.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MenuItems.h"
#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ToolServices.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGGroupEditing.h"

#include <QAbstractButton>
#include <QComboBox>
#include <QScopedValueRollback>

#include <iostream>
#include <map>
#include <set>

namespace {

/// The date stamp shows seconds.
const QStringList kDoOtherwiseEachTime{"Squiggle", "Rubber Stamp", "People", "Date Stamp"};

/// Whether the tool keeps a clicked object for the next entries. Tools that keep one of their options instead
/// don't count.
bool HoldsAClickedObject(const ToolCard* card)
{
    return card && card->holdsObject && card->needs != ToolNeeds::nothing &&
           card->needs != ToolNeeds::selection;
}

/// Collects the weights of all visible lines. Points have no lines, and the weight of a text belongs to its
/// letters.
void CollectWeights(const TGObject& object, std::set<double>& weights)
{
    if (object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp))
        for (const TGObject& member : LiveObjects(object.GroupList()))
            CollectWeights(member, weights);
    else if (object.PenPattern() && !object.WhatObjInSet(TGObjectType::point, TGObjectType::kAdvText))
        weights.insert(object.Attributes().PenSize());
}

} // namespace

TEST_F(EveryTool, EscapeLeavesObjectsAndHistoryAsTheyWere)
{
    Given({LineShape({0, 0}, {9, 9})});
    Undo();
    const quint64 place = UndoPlace();
    for (const TGPickboardItemRef& tool : BoundTools()) {
        SCOPED_TRACE(tool->ToolName().toStdString());
        SetCurrentTool(tool);
        SelectWhatItNeeds(tool);
        const QPointF start = At(IsDoneWithThePress(tool->ToolID()) ? kPicks.back() : kPicks[0]);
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
            continue; // they wait for typing, and have their own tests
        SetCurrentTool(tool);
        SelectWhatItNeeds(tool);
        canvas->redrawNow();
        ClickThroughEntry(0);
        player->Run();
        GiveUp();
        EXPECT_TRUE(IsRedrawn());
        if (UndoPlace() != place)
            Undo();
        EXPECT_EQ(UndoPlace(), place);
        ASSERT_TRUE(SameShapes(Objects(), Clutter()));
        window->showView({0, 0}, 1);
    }
}

/// Zoomed out, a tremble is as long in the drawing as a short drag at full size.
TEST_F(EveryTool, ATremblingClickIsNoDrag)
{
    constexpr double kZoom = 0.25, kDots = 3;
    const QStringList byStrokes{"Freehand", "Freehand, Smooth", "Freehand, Correctable"};
    const quint64 place = UndoPlace();
    window->setUpdatesEnabled(false); // saves time
    for (const TGPickboardItemRef& tool : BoundTools()) {
        if (tool->ToolID() == advancedTextToolID || tool->ToolID() == leaderTextToolID ||
            (byStrokes + kDoOtherwiseEachTime).contains(tool->ToolName()))
            continue; // the first two wait for typing
        SCOPED_TRACE(tool->ToolName().toStdString());
        std::vector<TGObject> results[2];
        for (std::vector<TGObject>& result : results) {
            tremble = &result == results ? QPointF() : QPointF(kDots, 0);
            SetCurrentTool(tool);
            SelectWhatItNeeds(tool);
            window->showView({0, 0}, kZoom);
            ClickThroughEntry(0);
            player->Run();
            GiveUp();
            result = Objects();
            if (UndoPlace() != place)
                Undo();
            ASSERT_EQ(UndoPlace(), place);
        }
        EXPECT_TRUE(SameShapes(results[1], results[0], (kDots + 1) / kZoom));
    }
}

/// Many people hold a key before they press the button. Only for clicks may it then have another meaning.
TEST_F(EveryTool, AKeyHeldBeforeADragCountsLikeOnePressedAfterIt)
{
    const QStringList selectByShift{"Selection Tool", "Finger"},
        pickUpByAlt{"Linear Move", "Linear Repeat",      "Linear Duplicate", "Linear Distribute", "Knife",
                    "Scissors",    "Line, Fixed Length", "Point, Offset",    "Favorite Line 1"};
    const quint64 place = UndoPlace();
    window->setUpdatesEnabled(false); // saves time
    const auto drag = [&](const TGPickboardItemRef& tool, int key, bool isHeldBefore) {
        SetCurrentTool(tool);
        SelectWhatItNeeds(tool);
        const QPointF start = At({150, 102}), end = At({330, 250});
        player->Move(start);
        isHeldBefore ? player->KeyDown(key).Press(start) : player->Press(start).KeyDown(key);
        player->Move(At({250, 150})).Move(end).Release(end).KeyUp(key);
        player->KeyDown(Qt::Key_Return).KeyUp(Qt::Key_Return);
        GiveUp();
        GiveUp();
        const std::vector<TGObject> result = Objects();
        if (UndoPlace() != place)
            Undo();
        EXPECT_EQ(UndoPlace(), place);
        window->showView({0, 0}, 1);
        return result;
    };
    for (const TGPickboardItemRef& tool : BoundTools()) {
        const QString name = tool->ToolName();
        SCOPED_TRACE(name.toStdString());
        if (pickUpByAlt.contains(name))
            EXPECT_TRUE(SameShapes(drag(tool, Qt::Key_Alt, true), drag(tool, Qt::Key_Alt, false)));
        const ToolCard* const card = FindToolCard(tool->ToolID());
        const bool waitsForTyping = tool->ToolID().IsOneOf({advancedTextToolID, leaderTextToolID});
        if (!waitsForTyping && !(card && card->row == ToolRow::lineStyles) && !HoldsAClickedObject(card) &&
            !(selectByShift + kDoOtherwiseEachTime).contains(name))
            EXPECT_TRUE(SameShapes(drag(tool, Qt::Key_Shift, true), drag(tool, Qt::Key_Shift, false)));
    }
}

/// If a tool has several steps, the first click on a suitable object must show the next step in Tool
/// Settings. Some tools need an area around the object first.
TEST_F(EveryTool, TheStripGoesOnWithTheFirstClick)
{
    const TGHorizontalInspectorView& strip = *window->toolSettingsController();
    std::vector<std::vector<TGPoint>> beginnings{{Outline(Clutter()[4], 1)[0]}, {{90, 40}, {410, 360}}};
    for (const TGPoint& pick : kPicks)
        beginnings.push_back({pick});

    for (const TGPickboardItemRef& tool : BoundTools()) {
        const QString first = tool->TipForStep(0), second = tool->TipForStep(1);
        const ToolCard* const card = FindToolCard(tool->ToolID());
        if (first == second || tool->ToolName() == "Balloon Leader" || HoldsAClickedObject(card))
            continue;
        SCOPED_TRACE(tool->ToolName().toStdString());
        EXPECT_TRUE(std::ranges::any_of(beginnings, [&](const std::vector<TGPoint>& clicks) {
            SetCurrentTool(tool);
            SayUntilNextPress({}); // clears the remark about the previous click
            SelectWhatItNeeds(tool);
            player->Run();
            EXPECT_EQ(strip.prompt(), first);
            return PromptAfter(clicks) == second;
        })) << qPrintable(second);
        SetCurrentTool(tool);
        EXPECT_EQ(strip.prompt(), first);
    }
}

TEST_F(EveryTool, AClickInVainOnAnotherLayerIsExplained)
{
    const Platform::TemporaryDefault currentLayerAlone("TX10_AllLayers", false);
    db->AddLayer();
    window->setUpdatesEnabled(false); // saves time
    const quint64 place = UndoPlace();
    for (const TGPickboardItemRef& tool : BoundTools()) {
        SCOPED_TRACE(tool->ToolName().toStdString());
        if (tool->ToolID() == advancedTextToolID)
            continue; // a text can start anywhere
        SetCurrentTool(tool);
        const TGRect view = db->ViewRect();
        const unsigned takenUp = TimesTakenUp();
        player->Move(At(kPicks[0])).Click(At(kPicks[0])).Do([&] {
            const bool didSomething =
                InEntry() || UndoPlace() != place || db->ViewRect() != view || TimesTakenUp() != takenUp;
            const ToolCard* const card = FindToolCard(tool->ToolID());
            EXPECT_TRUE(didSomething || !RemarkOfLastPress().isEmpty() ||
                        (card && card->needs == ToolNeeds::nothing));
            if (tool->ToolID() == selectionToolID || didSomething)
                EXPECT_EQ(RemarkOfLastPress().startsWith("It is on another layer"), !didSomething);
        });
        GiveUp();
        GiveUp();
        if (UndoPlace() != place)
            Undo();
        window->showView({0, 0}, 1);
    }
}

TEST_F(EveryTool, AClickInVainOnWhatMayNotBeChangedIsExplained)
{
    db->Clear();
    TGObject group(TGObjectType::grp);
    group.GroupList().Append(nullptr, LineShape({100, 300}, {400, 300}));
    Given({LineShape({100, 100}, {400, 100}), group});
    db->CurrentList()[0].SetLocked(true);
    const quint64 place = UndoPlace();
    for (const TGPickboardItemRef& tool : BoundTools()) {
        const ToolCard* const card = FindToolCard(tool->ToolID());
        const bool takesNoGroup =
            card ? card->needs == ToolNeeds::shapeToChange : tool->ToolID() == gradientToolID;
        if (!takesNoGroup && !(card && card->needs == ToolNeeds::objectToChange))
            continue;
        SCOPED_TRACE(tool->ToolName().toStdString());
        SetCurrentTool(tool);
        const auto isExplained = [&](const TGPoint& click, const QString& reason) {
            bool isSaid = false;
            const unsigned takenUp = TimesTakenUp();
            player->Move(At(click)).Click(At(click)).Do([&] {
                const QString remark = RemarkOfLastPress();
                isSaid = InEntry() || UndoPlace() != place || TimesTakenUp() != takenUp || remark == reason ||
                         remark == kTakesShapes;
            });
            GiveUp();
            GiveUp();
            if (UndoPlace() != place)
                Undo();
            return isSaid;
        };
        EXPECT_TRUE(isExplained({180, 100}, "The object is locked. Unlock it first"));
        EXPECT_TRUE(!takesNoGroup || isExplained({180, 300}, "It belongs to a group. Ungroup that first"));
    }
    db->CurrentList()[0].Select();
    db->InvalSelectionInfo();
    Choose(linearMoveToolID);
    Click({300, 200});
    EXPECT_EQ(RemarkOfLastPress(), "1 locked object stays as it is");
}

TEST_F(EveryTool, AClickInVainOnPartOfASymbolIsExplained)
{
    db->SelectAll();
    db->CreateSymbolFromSelection();
    ASSERT_EQ(Objects().size(), 1u);
    const quint64 place = UndoPlace();
    for (const TGPickboardItemRef& tool : BoundTools()) {
        const ToolCard* const card = FindToolCard(tool->ToolID());
        const bool takesParts = card && card->type == TGToolType::drawing && card->needs == ToolNeeds::object;
        if (!takesParts && NeedsOf(tool->ToolID()) != ToolNeeds::shapeToChange &&
            tool->ToolID() != filletToolID)
            continue;
        SCOPED_TRACE(tool->ToolName().toStdString());
        SetCurrentTool(tool);
        player->Move(At(kPicks[0])).Click(At(kPicks[0])).Do([&] {
            const bool takesItUp = tool->ToolID() == fwRubberStampToolID;
            const bool didSomething = InEntry() || UndoPlace() != place || takesItUp;
            EXPECT_NE(didSomething, !RemarkOfLastPress().isEmpty());
            if (tool->ToolName() == "Center Mark" || tool->ToolName() == "Dual Dimension, Face")
                EXPECT_EQ(RemarkOfLastPress(), "It is part of a symbol: convert that to objects first");
        });
        GiveUp();
        GiveUp();
        if (UndoPlace() != place)
            Undo();
    }
    Given({LineShape({20, 400}, {300, 400})});
    Choose(filletToolID);
    Clicks({{180, 400}, kPicks[0]});
    EXPECT_EQ(RemarkOfLastPress(), "It is part of a symbol: convert that to objects first");
}

TEST_F(EveryTool, ASecondClickInVainOnAnotherLayerIsExplained)
{
    const Platform::TemporaryDefault currentLayerAlone("TX10_AllLayers", false);
    db->AddLayer();
    Given({LineShape({20, 200}, {80, 200})});
    for (const TGToolID& tool : {trimExtendLineToolID, filletToolID, chamferToolID}) {
        SCOPED_TRACE(TGPickboard::GetToolByToolID(tool)->ToolName().toStdString());
        Choose(tool);
        Clicks({{50, 200}, {300, 320}});
        EXPECT_TRUE(RemarkOfLastPress().startsWith("It is on another layer"));
        Clicks({{50, 200}, {600, 400}});
        EXPECT_EQ(RemarkOfLastPress(), "Nothing to do here. " + CurrentTool()->TipForStep(0));
        GiveUp();
        Click({600, 400});
        EXPECT_EQ(RemarkOfLastPress(), "") << "on empty paper";
    }
    const std::vector<TGPickboardItemRef> tools = BoundTools();
    SetCurrentTool(*std::ranges::find(tools, QString("Count"), &TGPickboardItem::ToolName));
    Click({50, 200});
    EXPECT_EQ(RemarkOfLastPress(), "") << "it was counted";
}

TEST_F(EveryTool, AFrameOrStrokeInVainOverAnotherLayerIsExplained)
{
    const Platform::TemporaryDefault currentLayerAlone("TX10_AllLayers", false);
    db->AddLayer();
    const auto isExplained = [&](const TGPoint& to) {
        const QPointF from = At({20, 20});
        player->Move(from).Press(from).After(0.5).Move(At(to)).Release(At(to)).Run();
        return RemarkOfLastPress().startsWith("It is on another layer");
    };
    for (const TGToolID& tool : {selectionToolID, fwDeleteToolID, fwMovePointsToolID}) {
        Choose(tool);
        EXPECT_TRUE(isExplained({410, 360}));
        EXPECT_FALSE(isExplained({60, 30})) << "nothing lies there";
    }
    EXPECT_EQ(RemarkOfLastPress(), "There is nothing inside");
    Given({LineShape({50, 50}, {80, 60})});
    Choose(selectionToolID);
    EXPECT_FALSE(isExplained({410, 360})) << "it has caught something";
}

TEST_F(EveryTool, ALengthThatIsTypedInTheOptionsCounts)
{
    const std::pair<TGToolID, const char*> lengths[] = {
        {fwParallelOffsetToolID, "Distance:Global"}, {fwThickenToolID, "Thickness:Global"},
        {fwFilletToolID, "Radius:Global"},           {fwExtensionArcToolID, "Radius:OnPaper"},
        {fwJoggleToolID, "First radius:Global"},     {fwOffsetLineToolID, "Offset:Global"},
    };
    for (const auto& [tool, field] : lengths) {
        SCOPED_TRACE(field);
        Choose(tool);
        ToolModeRec& mode = *FindToolCard(tool)->mode;
        const QScopedValueRollback before(mode);
        mode.SetMode(1); // the pointer sets the length
        short modeAfterTyping = 1;
        dismissal.visit = [&, field = field](QDialog& dialog) {
            Enter(dialog, field, "7");
            modeAfterTyping = mode.TheMode();
        };
        player->Do([this] { CallCurrentToolDialog(db); }).Run();
        EXPECT_EQ(modeAfterTyping, 0);
    }
}

TEST_F(EveryTool, TheStripAsksForASelectionWhereTheToolNeedsOne)
{
    const TGHorizontalInspectorView& strip = *window->toolSettingsController();
    for (const TGPickboardItemRef& tool : BoundTools()) {
        SCOPED_TRACE(tool->ToolName().toStdString());
        db->UnselectAll();
        SetCurrentTool(tool);
        const bool asks = strip.prompt().startsWith("Nothing is selected");
        EXPECT_EQ(asks, NeedsOf(tool->ToolID()) == ToolNeeds::selection);
        if (!asks)
            continue;
        player->Move(At(kPicks[0])).Click(At(kPicks[0])).Run();
        EXPECT_EQ(strip.prompt(), tool->TipForStep(0));
    }
}

TEST_F(EveryTool, TheStripKnowsThatAToolStillHoldsAnObject)
{
    const TGHorizontalInspectorView& strip = *window->toolSettingsController();
    int holding = 0;
    for (const TGPickboardItemRef& tool : BoundTools()) {
        const ToolCard* const card = FindToolCard(tool->ToolID());
        if (!HoldsAClickedObject(card))
            continue;
        SCOPED_TRACE(tool->ToolName().toStdString());
        ++holding;
        SetCurrentTool(tool);
        const QPointF paper = At(kPicks.back()), object = At(kPicks[0]);
        player->Move(paper).KeyDown(Qt::Key_Alt).Click(paper).KeyUp(Qt::Key_Alt).Run(); // releases the object
        EXPECT_EQ(strip.prompt(), tool->TipForStep(0));
        player->Move(object).Click(object).Run();
        EXPECT_EQ(strip.prompt(), tool->TipForStep(1));
        Choose(selectionToolID);
        SetCurrentTool(tool);
        EXPECT_EQ(strip.prompt(), tool->TipForStep(1));
    }
    EXPECT_GT(holding, 0);
}

/// Also for tools with their own event loop, and for areas, which count as one step.
TEST_F(EveryTool, TheStripCountsTheClicks)
{
    const std::pair<const char*, std::vector<TGPoint>> entries[] = {
        {"Arc by Height", {{100, 100}, {200, 100}}},
        {"Square Polygon", {{100, 100}, {200, 100}}},
        {"Dual Dimension, Chain", {{100, 100}, {200, 100}, {200, 50}}},
        {"Rotate Points", {{90, 40}, {410, 360}, {250, 200}, {300, 200}}},
        {"Door", {{180, 390}, {185, 402}}},
    };
    db->SetEffectiveScale(50);
    Given({LineShape({60, 390}, {560, 390}), LineShape({60, 402}, {560, 402}), Clutter()[0]});
    const std::vector<TGPickboardItemRef> tools = BoundTools();
    for (auto [name, clicks] : entries) {
        SCOPED_TRACE(name);
        const auto tool = std::ranges::find(tools, QString(name), &TGPickboardItem::ToolName);
        ASSERT_NE(tool, tools.end());
        const QString last = (*tool)->TipForStep(100);
        SetCurrentTool(*tool);
        EXPECT_EQ(PromptAfter(clicks).toStdString(), last.toStdString());
        clicks.pop_back();
        SetCurrentTool(*tool);
        EXPECT_NE(PromptAfter(clicks), last);
    }
}

namespace {

/// Compares only kinds and bounds, which is fast enough for the thousands of objects that repeated copies can
/// create.
testing::AssertionResult SameInOrder(const std::vector<TGObject>& actual,
                                     const std::vector<TGObject>& expected)
{
    if (actual.size() != expected.size())
        return testing::AssertionFailure() << actual.size() << " objects for " << expected.size();
    for (size_t index = 0; index < actual.size(); ++index) {
        const TGObject &a = actual[index], &b = expected[index];
        if (a.ObjectType() != b.ObjectType())
            return testing::AssertionFailure()
                   << "kind " << int(a.ObjectType()) << " for " << int(b.ObjectType());
        if (a.ObjectType() == TGObjectType::grp)
            if (auto members = SameInOrder(LiveObjects(a.GroupList()), LiveObjects(b.GroupList())); !members)
                return members << " in a group";
        const TGRect first = a.Bounds(), second = b.Bounds();
        const double off = LineLength(first.TopLeft(), second.TopLeft()) +
                           LineLength(first.BottomRight(), second.BottomRight());
        if (!(off <= 1e-6 * (1 + second.Width() + second.Height())))
            return testing::AssertionFailure() << "kind " << int(a.ObjectType()) << " is off by " << off;
    }
    return testing::AssertionSuccess();
}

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

    bool IsCrowded() const
    {
        constexpr int kCrowd = 60;
        return std::ranges::count(db->CurrentList(), false, &TGObject::Deleted) > kCrowd;
    }

    /// Repeated copies to a distant typed position can create a million objects.
    void UndoCrowds()
    {
        while (IsCrowded() && PerformCommand(cmdUndo)) {
        }
    }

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

    /// The commands in the menus between File and Window, which neither close windows nor change files.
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

    static std::vector<TGObject> OnAllLayers(TGDB& drawing)
    {
        std::vector<TGObject> objects;
        for (const auto& layer : *drawing.Layers())
            std::ranges::copy(LiveObjects(layer->LayerList()), std::back_inserter(objects));
        return objects;
    }

    /// Set TESSAGRAM_ROUNDS=2000 for a long run. To start with a round that failed, set
    /// TESSAGRAM_FIRST_ROUND.
    void PlayRounds(int usually, const std::function<void(int)>& play)
    {
        const int first = qEnvironmentVariableIntValue("TESSAGRAM_FIRST_ROUND");
        const int rounds = IsLongRun() ? qEnvironmentVariableIntValue("TESSAGRAM_ROUNDS") : usually;
        for (int round = first; round < first + rounds; ++round) {
            SCOPED_TRACE("round " + std::to_string(round));
            if (IsLongRun())
                std::cout << "round " << round << std::endl; // tells which round crashed
            random.seed(round);
            play(round);
        }
    }
    static bool IsLongRun() { return qEnvironmentVariableIsSet("TESSAGRAM_ROUNDS"); }

    void BeginWith(const std::vector<TGObject>& scene)
    {
        window->showView({0, 0}, 1);
        Given(scene);
        db->ResetAllUndos();
        document->UndoManager()->Clear();
        begun = Objects();
    }

    /// Plays all queued events. The result must stay the same when it is saved and opened, and when
    /// everything is undone and redone. Undoing everything must restore the first drawing.
    void ExpectNothingLost()
    {
        AddKey(Qt::Key_Escape);
        GiveUp();
        Choose(selectionToolID);
        PerformCommand(cmdExitAllGroupEdit);
        const std::vector<TGObject> result = OnAllLayers(*db);
        EXPECT_TRUE(SameInOrder(OnAllLayers(*SavedAndOpened(*db)), result)) << "read back";

        int steps = 0;
        while (PerformCommand(cmdUndo)) // opens and closes groups if necessary
            ++steps;
        EXPECT_TRUE(Identical(OnAllLayers(*db), begun))
            << "undone" << SameShapes(OnAllLayers(*db), begun).message();
        while (steps-- > 0)
            PerformCommand(cmdRedo);
        PerformCommand(cmdExitAllGroupEdit);
        EXPECT_TRUE(SameInOrder(OnAllLayers(*db), result)) << "redone";
    }

    std::mt19937 random;
    std::vector<TGObject> begun;
    const std::vector<TGPickboardItemRef> tools = BoundTools();
    const std::vector<qint64> commands = CommandsOnTheDrawing();
};

/// Tools that random events rarely reach, since they need a selection, an object or a closed area.
std::vector<TGToolID> ChoosyTools()
{
    std::vector<TGToolID> choosy{fwMovePointsToolID,   fwRotatePointsToolID, fwScalePointsToolID,
                                 fwMirrorPointsToolID, fwShearPointsToolID,  fwDistortPointsToolID,
                                 kPeopleToolID,        balloonTextToolID,    fwCloudToolID,
                                 gradientToolID,       eyeDropperToolID,     blendObjectsToolID};
    for (const TGPickboardItemRef& tool : BoundTools())
        if (NeedsOf(tool->ToolID()) != ToolNeeds::nothing)
            choosy.push_back(tool->ToolID());
    return choosy;
}

/// Complete gestures with these tools, with random settings, and with random events in the middle.
struct RandomEventsInGestures : RandomEvents
{
    static constexpr double kWallTop = 390, kWallBottom = 402;

    RandomEventsInGestures()
    {
        dismissal.visit = [this](QDialog& dialog) {
            if (auto* const options = dynamic_cast<FWDialog*>(&dialog); options && Below(3)) {
                ChangeChoicesIn(*options);
                options->OKPressed();
            }
        };
    }

    static std::vector<TGObject> Plan()
    {
        std::vector<TGObject> plan = Clutter();
        for (const double face : {kWallTop, kWallBottom})
            plan.push_back(LineShape({60, face}, {560, face}));
        return plan;
    }

    void ChangeChoicesIn(QWidget& options)
    {
        for (int change = 0; change < 4; ++change) {
            const QList<QWidget*> controls = options.findChildren<QWidget*>();
            std::vector<std::function<void()>> choices;
            for (QWidget* const control : controls) {
                if (!control->isEnabled() || !control->isVisibleTo(&options))
                    continue;
                if (auto* const button = qobject_cast<QAbstractButton*>(control);
                    button && button->isCheckable())
                    choices.push_back([button] { button->click(); });
                if (auto* const list = qobject_cast<QComboBox*>(control); list && list->count() > 0)
                    choices.push_back([this, list] {
                        list->setCurrentIndex(Below(list->count()));
                        emit list->activated(list->currentIndex());
                    });
            }
            if (!choices.empty())
                OneOf(choices)();
        }
    }

    void ChangeSettings()
    {
        if (const auto popover = dynamic_cast<TGDrawingToolBase&>(*CurrentTool()->DrawingTool())
                                     .toolSettingsPopoverViewController()) {
            ChangeChoicesIn(*popover);
            return;
        }
        const QPointF onDock = At(db->ViewRect().BottomMid()) + QPointF(Below(300) - 150, -25);
        player->Move(onDock).Click(onDock);
        GiveUp(); // in case the click missed the buttons
    }

    void SelectSome()
    {
        db->UnselectAll();
        TGObjectList list = db->CurrentList();
        for (int count = list.empty() ? 0 : 1 + Below(3); count > 0; --count)
            if (TGObject& object = list[Below(list.size())]; object.NotEmptyObject() && !object.Deleted())
                object.SetSelected(true);
        db->InvalSelectionInfo();
        db->InvalSelection();
    }

    /// A point on a random object, or anywhere.
    QPointF AimedPlace()
    {
        const std::vector<TGObject> objects = Objects();
        if (objects.empty() || Below(3) == 0)
            return AnyPlace();
        const QPointF place = At(OneOf(Outline(OneOf(objects), 1)));
        return QRectF(canvas->rect()).contains(place) ? place : AnyPlace();
    }

    std::vector<QPointF> ClicksFor(const TGToolID& tool)
    {
        std::vector<QPointF> clicks;
        if (tool == kDoorToolID || tool == kWindowToolID) {
            const double along = 70 + Below(480);
            clicks = {At({along, kWallTop}), At({along + 5, kWallBottom})};
        }
        if (tool == fwDistortPointsToolID) // an area around the box, then the corner of its frame
            clicks = {At({222, 172}), At({368, 288}), At({360, 280}), At({360, 280})};
        while (clicks.size() < 5)
            clicks.push_back(AimedPlace());
        return clicks;
    }

    void AddInterruption()
    {
        switch (Below(7)) {
        case 0:
            player->Do([tool = OneOf(tools)] { SetCurrentTool(tool); });
            break;
        case 1:
            player->Do([command = OneOf(commands)] { PerformCommand(command); });
            break;
        case 2: { // leaves the fields of the edit bar, or whatever else Tab opens, open for the next event
            const QString values[] = {"", "2", "0", "-45", "0.001", "1e9"};
            for (int field = Below(3); field >= 0; --field) {
                AddKey(Qt::Key_Tab);
                player->Type(OneOf(values));
            }
            if (Below(2))
                AddKey(Qt::Key_Return);
            break;
        }
        case 3:
            player->Do(
                [this] { EXPECT_TRUE(SameInOrder(OnAllLayers(*SavedAndOpened(*db)), OnAllLayers(*db))); });
            break;
        default:
            AddEvent();
        }
    }

    void TakeUp(const TGToolID& tool)
    {
        window->showView({0, 0}, 1);
        Choose(tool);
        ASSERT_TRUE(CurrentTool()->DrawingTool());
        if (Below(2))
            ChangeSettings();
        Choose(tool);
        if (Below(8))
            SelectSome();
    }

    /// Queues one click at a time, so that it can stop before repeated copies fill the memory. If a position
    /// occurs twice in a row, the mouse is dragged away from it.
    void AddClicks(std::vector<QPointF> clicks, std::optional<Qt::Key> held)
    {
        if (clicks.empty() || IsCrowded()) {
            // Qt drops the release event if a dialog opened while the button was pressed. The next mouse
            // movement shows that the button is up.
            player->Move(At(kPicks.back()));
            if (held)
                player->KeyUp(*held);
            // Typing with Alt held may have opened a menu, which takes two more presses of Escape.
            for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Escape, Qt::Key_Escape, Qt::Key_Escape})
                AddKey(key);
            return;
        }
        const bool isDrag = clicks.size() > 1 && clicks[0] == clicks[1];
        const QPointF click = clicks.front(), end = Below(4) && !isDrag ? click : AimedPlace();
        clicks.erase(clicks.begin());
        player->Move(click).Press(click);
        if (Below(16) == 0)
            AddInterruption();
        player->Move(end).Release(end);
        if (Below(8) == 0)
            AddInterruption();
        player->Do([=, this] { AddClicks(clicks, held); });
    }

    void PlayGesture(const TGToolID& tool)
    {
        const QString name = TGPickboard::GetToolByToolID(tool)->ToolName();
        if (IsLongRun())
            std::cout << "  " << qPrintable(name) << std::endl;
        TakeUp(tool);
        const quint64 before = UndoPlace();
        std::optional<Qt::Key> held;
        if (Below(5) == 0) {
            held = Below(2) ? Qt::Key_Alt : Qt::Key_Control;
            player->KeyDown(*held);
        }
        AddClicks(ClicksFor(tool), held);
        player->Run();
        reached[name] += UndoPlace() != before;
        UndoCrowds();
    }

    /// Performs menu commands on the results of the tools, and drags them with the Selection Tool.
    void Rework()
    {
        Choose(selectionToolID);
        SelectSome();
        if (TGObjectList list = db->CurrentList(); !list.empty() && !list[list.size() - 1].Deleted())
            list[list.size() - 1].SetSelected(true);
        db->InvalSelectionInfo();
        const QPointF corner = At(db->SelectedBounds().BottomRight());
        const QPointF place = Below(2) && QRectF(canvas->rect()).contains(corner) ? corner : AimedPlace();
        switch (Below(4)) {
        case 0:
            player->Move(place).Press(place).Move(AnyPlace()).Release(AnyPlace());
            break;
        case 1:
            player->Move(place).DoubleClick(place);
            AddInterruption();
            break;
        case 2: {
            const qint64 reshaping[] = {cmdGroup, cmdGroup, cmdUngroup};
            player->Do([command = OneOf(reshaping)] { PerformCommand(command); });
            [[fallthrough]];
        }
        default:
            for (int count = 0; count < 3; ++count)
                player->Do([command = OneOf(commands)] { PerformCommand(command); });
        }
        AddKey(Qt::Key_Escape);
        GiveUp();
        UndoCrowds();
    }

    void CloseInTheMiddleOf(const TGToolID& tool)
    {
        TakeUp(tool);
        std::vector<QPointF> clicks = ClicksFor(tool);
        clicks.resize(1 + Below(3));
        for (const QPointF click : clicks)
            player->Move(click).Click(click);
        player->Move(AnyPlace());
        if (Below(2))
            AddKey(Qt::Key_Tab);
        if (Below(3) == 0)
            player->Do([] { NewDocument(); }); // so that the window closes behind another one
        player->Do([this] {
            const AlertAnswers answers(document->isEdited() ? QStringList{"Don’t Save"} : QStringList());
            const QScopedValueRollback listening(dismissal.isAway, true);
            EXPECT_TRUE(window->close());
        });
        player->Run();
        EXPECT_FALSE(InEntry());
    }

    const std::vector<TGToolID> choosyTools = ChoosyTools();
    std::map<QString, int> reached; ///< how many gestures of each tool changed the drawing
};

} // namespace

TEST_F(RandomEvents, UndoingEverythingGivesTheFirstDrawing)
{
    constexpr int kEventsOfARound = 50;
    PlayRounds(6, [this](int round) {
        // Closes the previous window either during an entry, or after a new window has ended the entry.
        Choose(polygonToolID);
        player->Click(AnyPlace()).Run();
        TGDocument* const before = document;
        if (round % 2)
            delete before;
        Show(NewDocument());
        if (round % 2 == 0)
            delete before;

        BeginWith(Clutter());
        for (int event = 0; event < kEventsOfARound; ++event) {
            AddEvent();
            player->Do([this] { UndoCrowds(); });
        }
        ExpectNothingLost();
    });
}

TEST_F(RandomEventsInGestures, LoseNothing)
{
    constexpr int kGesturesOfARound = 7;
    PlayRounds(2, [this](int) {
        CloseAll();
        Show(NewDocument());
        db->SetGridSnap(Below(4) == 0);
        db->SetEffectiveScale(Below(8) ? 50 : 1);
        BeginWith(Plan());
        for (int gesture = 0; gesture < kGesturesOfARound; ++gesture) {
            if (Below(3) == 0) // texts, dimensions and curves to work on
                PlayGesture(OneOf(tools)->ToolID());
            PlayGesture(OneOf(choosyTools));
            if (Below(2))
                Rework();
        }
        ExpectNothingLost();
        CloseInTheMiddleOf(OneOf(choosyTools));
    });
    if (IsLongRun())
        for (const auto& [name, count] : reached)
            std::cout << "reached " << qPrintable(name) << ": " << count << '\n';
}

TEST_F(EveryTool, BorrowsTheLineStyleOnItsCardWhereTheUserWantsThat)
{
    for (const TGPickboardItemRef& tool : BoundTools()) {
        const ToolCard* const card = FindToolCard(tool->ToolID());
        if (!card || !card->style)
            continue;
        SCOPED_TRACE(tool->ToolName().toStdString());
        const TGAttributeRec style = (*card->style)->Attributes(), own = tool->Attributes();
        const double styles = style.PenSize(), changed = styles + 7;
        TGAttributeRec whole = style; // includes attributes that not every tool has a control for
        whole.SetArrowAtEnd(true);
        whole.SetFillPattern(kGrayPat());
        (*card->style)->SetAttributes(whole);
        for (const bool borrows : {false, true}) {
            SetUseStyle(borrows);
            SetCurrentTool(tool);
            EXPECT_EQ(tool->PenSize(), borrows ? styles : own.PenSize());
            tool->Attributes().SetPenSize(changed);
            SetUseStyle(true); // no effect on a tool that is already chosen
            ResetPalette(false);
            whole.SetPenSize(borrows && card->givesStyleBack ? changed : styles);
            EXPECT_EQ((*card->style)->Attributes(), whole);
            tool->SetAttributes(own);
        }
        SetCurrentTool(tool);
        (*card->style)->Attributes().SetPenSize(styles + 3);
        ResetPalette(false);
        EXPECT_EQ((*card->style)->PenSize(), styles + 3) << "a style that was changed meanwhile stays so";
        tool->SetAttributes(own);
        (*card->style)->SetAttributes(style);
    }
    SetUseStyle(false);
}

/// Qt doesn't deliver the release event if a dialog opened while the button was pressed. The next mouse
/// movement shows that the button is up, and the gesture must end as usual. Tests a tool without and a tool
/// with its own event loop.
TEST_F(EveryTool, ALostReleaseIsMadeUpFor)
{
    const QPointF start = At(kPicks[0]), end = At(kPicks[1]);
    for (const TGToolID& tool : {rectangleToolID, fwRectangleToolID}) {
        SCOPED_TRACE(TGPickboard::GetToolByToolID(tool)->ToolName().toStdString());
        std::pair<size_t, bool> outcomes[2];
        for (const bool isLost : {false, true}) {
            Choose(tool);
            const quint64 before = UndoPlace();
            player->Move(start).Press(start).Move(end);
            if (isLost)
                player->Do([this] {
                    const QScopedValueRollback listening(dismissal.isAway, true);
                    QDialog().exec();
                });
            player->Release(end);
            if (isLost)
                player->Do([] { QApplication::activeModalWidget()->close(); });
            player->Move(end + QPointF(1, 0));
            player->Do([&] { outcomes[isLost] = {Objects().size(), InEntry()}; });
            GiveUp();
            Undo();
            ASSERT_EQ(UndoPlace(), before);
        }
        EXPECT_EQ(outcomes[1], outcomes[0]);
    }
}

TEST_F(EveryTool, ASpecialToolDrawsWithTheWeightThatTheSidebarOffers)
{
    constexpr double kWeightThere = 7, kChosen = 3;
    constexpr unsigned kOffersWeight = 1;
    const QStringList withFinerParts{"Section Line", "Scale Bar"};
    for (TGObject& object : db->CurrentList())
        object.SetLineWidth(kWeightThere);
    const quint64 place = UndoPlace();
    int drawing = 0;
    for (const TGPickboardItemRef& tool : BoundTools()) {
        const ToolCard* const card = FindToolCard(tool->ToolID());
        if (!card || card->row == ToolRow::none || !(tool->Capabilities() & kOffersWeight))
            continue;
        SCOPED_TRACE(tool->ToolName().toStdString());
        const TGToolAttr before = tool->ToolAttributes();
        SetCurrentTool(tool);
        db->UnselectAll();
        DoSetLineWeight(db, TGSharedResource<TGPenRecord>(TGPenRecord(kChosen)));
        ClickThroughEntry(0);
        player->Run();
        GiveUp();
        std::set<double> weights;
        for (const TGObject& object : Objects())
            CollectWeights(object, weights);
        weights.erase(kWeightThere);
        drawing += !weights.empty();
        EXPECT_TRUE(weights.empty() || weights.contains(kChosen));
        EXPECT_TRUE(weights.size() < 2 || withFinerParts.contains(tool->ToolName()));
        if (UndoPlace() != place)
            Undo();
        tool->SetToolAttributes(before);
        window->showView({0, 0}, 1);
    }
    EXPECT_GT(drawing, 40);
}

TEST_F(EveryTool, AWeightThatIsAmongTheOptionsIsTheToolsOwn)
{
    const TGPickboardItemRef grid = TGPickboard::GetToolByToolID(fwGridLineToolID);
    const TGToolAttr before = grid->ToolAttributes();
    Choose(fwGridLineToolID);
    const auto tick = [&](bool isKept) {
        dismissal.visit = [=](QDialog& dialog) {
            dialog.findChild<QAbstractButton*>("mHairStyle")->click();
            if (isKept)
                dialog.accept();
        };
        player->Do([this] { CallCurrentToolDialog(db); }).Run();
        EXPECT_EQ(CurrentAttributeInfo().PenSize(), grid->PenSize());
        return grid->PenSize();
    };
    EXPECT_EQ(tick(false), before.Attributes().PenSize());
    EXPECT_LT(tick(true), before.Attributes().PenSize());
    EXPECT_EQ(tick(true), 1);
    grid->SetToolAttributes(before);
}

/// Objects that belong to no group are between the members in the stacking order.
TEST_F(EveryTool, WhatIsMadeOfMembersOfAnOpenGroupIsOneToo)
{
    db->SelectAll();
    db->GroupSelected();
    TGObjectSpec group;
    ASSERT_TRUE(db->FirstSelectedObj(group) && db->EnterGroupEdit(group));
    db->SetUndo();
    TGObjectList list = db->CurrentList();
    for (unsigned long place = list.size(); place > 0; --place)
        SetOpenGroup(*list.Insert(db, place, LineShape({600, 10. * place}, {609, 10. * place})), {});
    const auto countOutside = [&] {
        return std::ranges::count_if(
            list, [](const TGObject& object) { return !object.Deleted() && !OpenGroupOf(object); });
    };
    const auto outside = countOutside();
    const quint64 place = UndoPlace();
    const auto play = [&](const TGPickboardItemRef& tool, bool drags) {
        // After the drag, this tool shows a preview, which must be accepted.
        dismissal.visit = [=](QDialog& dialog) {
            if (drags && tool->ToolID() == fwBlendToolID)
                dialog.accept();
        };
        SetCurrentTool(tool);
        SelectWhatItNeeds(tool);
        for (TGObject& object : list)
            if (!OpenGroupOf(object))
                object.Deselect();
        if (drags)
            player->Move(At(kPicks[3]))
                .Press(At(kPicks[3]))
                .After(0.5)
                .Move(At({300, 200}))
                .Move(At(kPicks[2]))
                .Release(At(kPicks[2]));
        else
            ClickThroughEntry(0), player->Run();
        GiveUp();
        GiveUp();
        EXPECT_LE(countOutside(), outside);
        if (UndoPlace() != place)
            Undo();
        window->showView({0, 0}, 1);
    };
    window->setUpdatesEnabled(false); // saves time
    for (const TGPickboardItemRef& tool : BoundTools()) {
        SCOPED_TRACE(tool->ToolName().toStdString());
        if (tool->ToolID() == advancedTextToolID || tool->ToolID() == leaderTextToolID)
            continue; // they wait for typing, and have their own tests
        play(tool, false);
        play(tool, true);
        ASSERT_EQ(UndoPlace(), place);
    }
}
