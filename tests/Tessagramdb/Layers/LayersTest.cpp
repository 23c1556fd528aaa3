/*
 * Tests how a drawing keeps its layers: which ones may be purged, deleted, hidden or made current,
 * and what this does to the selection, to groups, to walks over the objects and to the scale. Each
 * test starts from a new drawing, which has one layer named "Layer 1". AddLayer also makes the new
 * layer current, so the order of the calls to AddLayer and DrawLines decides which layer gets the
 * lines.
 */
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lines.h"

#include "Harness/AlertAnswers.h"
#include "Platform/Defaults.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;

namespace {

std::vector<QString> Names(const TGDB& db)
{
    std::vector<QString> names;
    for (const auto& layer : *db.Layers())
        names.push_back(layer->Name());
    return names;
}

std::vector<bool> Shown(const TGDB& db)
{
    std::vector<bool> shown;
    for (const auto& layer : *db.Layers())
        shown.push_back(layer->Visible());
    return shown;
}

} // namespace

TEST(Layers, PurgingKeepsTheCurrentLayerAndHiddenObjects)
{
    TGDB db;
    // The only layer stays although it is empty, and the result says that nothing was purged.
    EXPECT_FALSE(db.PurgeEmptyLayers());
    EXPECT_THAT(Names(db), ElementsAre("Layer 1"));

    DrawLines(db, {10});
    FindLine(db, 10)->SetHidden(true);
    db.AddLayer();
    for (const double height : {20, 30}) {
        db.AddLayer();
        DrawLines(db, {height});
    }
    db.AddLayer();
    EXPECT_TRUE(db.PurgeEmptyLayers());
    // Layer 1 holds just a hidden line, Layers 3 and 4 a line each, and Layer 5 is empty but
    // current. That leaves Layer 2 to go.
    EXPECT_THAT(Names(db), ElementsAre("Layer 1", "Layer 3", "Layer 4", "Layer 5"));
    EXPECT_EQ(db.CurrentLayer()->Name(), "Layer 5");
}

TEST(Layers, DeletingKeepsTheCurrentLayerWhereItCan)
{
    struct Case
    {
        unsigned long current, deleted;
        QString after;
    };
    // With three layers, deleting the current one hands over to the layer above it, or to the one
    // below if it was on top. If another layer goes, the current one stays the same layer even
    // when its index drops, as in the first case from 2 to 1. The index ~0UL stands for the
    // current layer: with layer 1 current it gives the same result as deleting layer 1.
    for (const Case& c : {Case{2, 0, "Layer 3"}, Case{1, 1, "Layer 3"}, Case{0, 2, "Layer 1"},
                          Case{1, ~0UL, "Layer 3"}, Case{2, 2, "Layer 2"}}) {
        TGDB db;
        db.AddLayer();
        db.AddLayer();
        db.ChangeCurrentLayer(c.current);
        db.DeleteLayer(c.deleted, false);
        const auto current = db.CurrentLayer();
        EXPECT_EQ(current ? current->Name() : QString(), c.after) << c.current << " " << c.deleted;
    }
}

TEST(Layers, AVisibleLayerTakesThePlaceOfTheCurrentOne)
{
    const struct
    {
        std::vector<bool> shown;
        QString after;
    } rows[] = {
        {{true, true, false, true}, "Layer 4"},
        {{true, true, false, false}, "Layer 1"},
        {{false, true, false, false}, "Layer 3"},
    };
    // Layer 2 is current and gets deleted. The search for a visible layer goes up first, past the
    // hidden Layer 3 to Layer 4, and then down to Layer 1. If all the others are hidden, the next
    // one above takes over and is made visible.
    for (const auto& [shown, after] : rows) {
        TGDB db;
        while (db.LayerCount() < shown.size())
            db.AddLayer();
        db.ChangeCurrentLayer(1UL);
        for (unsigned long index = 0; index < shown.size(); ++index)
            db.GetLayer(index)->SetVisible(shown[index]);
        db.DeleteLayer(1, false);
        EXPECT_EQ(db.CurrentLayer()->Name(), after);
        EXPECT_TRUE(db.CurrentLayer()->Visible());
    }
}

TEST(Layers, DeletingAsksAndNeverTakesTheLastOne)
{
    TGDB db;
    db.AddLayer(QStringLiteral("Walls"));
    // The answers are used in turn: Cancel leaves both layers, and OK deletes "Walls". The last
    // layer stays even with an OK at hand.
    AlertAnswers answers({"Cancel", "OK", "OK"});
    db.DeleteLayer(1, true);
    EXPECT_EQ(db.LayerCount(), 2);
    db.DeleteLayer(1, true);
    EXPECT_EQ(db.LayerCount(), 1);
    db.DeleteLayer(0, true);
    EXPECT_EQ(db.LayerCount(), 1);
    EXPECT_EQ(answers.Texts().value(0), "Delete layer:  \"Walls\"?");
}

TEST(Layers, ALockedLayerDoesNotBecomeCurrent)
{
    TGDB db;
    db.AddLayer();
    db.GetLayer(0)->SetLocked(true);
    // A refused change returns the layer that stays current. A hidden layer is not refused but
    // shown.
    EXPECT_EQ(db.ChangeCurrentLayer(0UL), db.GetLayer(1));
    EXPECT_EQ(RemarkOfLastPress(), "“Layer 1” is locked. Unlock it first");
    db.GetLayer(0)->SetLocked(false);
    db.GetLayer(0)->SetVisible(false);
    EXPECT_EQ(db.ChangeCurrentLayer(0UL), db.GetLayer(0));
    EXPECT_TRUE(db.GetLayer(0)->Visible());
}

TEST(Layers, EachGetsItsOwnGroupAndTheUserIsTold)
{
    TGDB db;
    // The remark outlives a drawing, so one left by an earlier test has to be cleared before the
    // first pass, which expects none.
    SayUntilNextPress({});
    for (const bool areSeveral : {false, true}) {
        DrawLines(db, {10, 20});
        db.SelectAll();
        db.GroupSelected();
        EXPECT_EQ(RemarkOfLastPress().startsWith("Each layer has its own group"), areSeveral);
        // The second pass draws on this layer, so that the selection then spans two layers and
        // grouping makes a group on each.
        db.AddLayer();
    }
}

TEST(Layers, WhatIsSelectedLiesOnTheLayersThatAreEdited)
{
    TGDB db;
    DrawLines(db, {10});
    db.SelectAll();
    const auto selected = [&db] { return db.GetSelectionInfo()->Count(); };
    EXPECT_EQ(selected(), 1);
    db.AddLayer();
    EXPECT_EQ(selected(), 1);
    db.ToggleLayerVisibilty(0);
    EXPECT_EQ(selected(), 0);
    db.ShowHideAllLayers(true);
    EXPECT_EQ(selected(), 1);
    // From here on just the selection on the current layer counts. The line on the first layer
    // stays selected meanwhile, which is why it counts again as soon as its layer is current.
    const Platform::TemporaryDefault currentOnly("TX10_AllLayers", false);
    db.ChangeCurrentLayer(0UL);
    EXPECT_EQ(selected(), 1);
    db.ChangeCurrentLayer(1UL);
    EXPECT_EQ(selected(), 0);
}

TEST(Layers, HidingTheOthersTwiceBringsThemBack)
{
    TGDB db;
    db.AddLayer();
    db.AddLayer();
    db.GetLayer(0)->SetVisible(false);
    db.ShowHideAllLayers(false);
    EXPECT_THAT(Shown(db), ElementsAre(false, false, true));
    // The second call brings back what the first one hid. Layer 1 was hidden before that and stays
    // hidden until all layers are shown.
    db.ShowHideAllLayers(false);
    EXPECT_THAT(Shown(db), ElementsAre(false, true, true));
    db.ShowHideAllLayers(true);
    EXPECT_THAT(Shown(db), ElementsAre(true, true, true));
}

TEST(Layers, ClearingLeavesOneEmptyLayer)
{
    TGDB db;
    DrawLines(db, {10});
    db.AddLayer();
    db.AddSymbol(TGSymbolDataRef());
    db.Clear();
    EXPECT_THAT(Names(db), ElementsAre("Layer 1"));
    EXPECT_EQ(db.CurrentLayerIndex(), 0);
    EXPECT_EQ(db.CountWindow(), 0);
}

TEST(Layers, CallbacksMayEndTheWalk)
{
    // The callbacks capture nothing, so the list they fill has to be static, and it must be
    // cleared between the two walks.
    static std::vector<double> visited;
    TGDB db;
    DrawLines(db, {10, 20, 30});
    const auto everyLayer = [](TGPtr<TGDB>, std::shared_ptr<TGLayer>, bool&) { return true; };
    // Asking to stop ends the walk after the present object, not before it: the return value still
    // lets the line at 20 be visited.
    const auto stopAtTwenty = [](TGPtr<TGDB>, TGObjectSpec& spec, bool& stop) {
        stop = spec->Line().p1.v == 20;
        return true;
    };
    const auto visit = [](TGPtr<TGDB>, TGObjectSpec& spec, bool&) { visited.push_back(spec->Line().p1.v); };
    db.for_each_object(everyLayer, stopAtTwenty, visit, false);
    EXPECT_THAT(visited, ElementsAre(10, 20));
    visited.clear();
    db.for_each_object_reverse(everyLayer, stopAtTwenty, visit, true);
    EXPECT_THAT(visited, ElementsAre(30, 20));
}

TEST(Layers, WhileObjectsOfOneAreChangedLengthsCountAtItsScale)
{
    TGDB db;
    const std::shared_ptr<TGLayer> detail = db.CurrentLayer();
    detail->SetEffectiveScale(10);
    const std::shared_ptr<TGLayer> plan = db.AddLayer();
    // This sets the scale of the current layer, the plan, and leaves the detail at 10.
    db.SetEffectiveScale(50);
    const auto scales = [&db] { return std::pair(db.EffectiveScale(), db.EffectiveUnits().Scale()); };
    {
        const StLayerOfList outer(&db, detail->LayerList());
        EXPECT_EQ(scales(), std::pair(10., 10.));
        EXPECT_EQ(db.CurrentLayer(), plan);
        {
            const StLayerOfList inner(&db, plan->LayerList());
            // Guide lines belong to no layer, so the scale set by the enclosing object stays in
            // force. Each of these objects puts the former scale back at the end of its block, and
            // the current layer does not change.
            const StLayerOfList ofNoLayer(&db, db.GuideLineList());
            EXPECT_EQ(scales(), std::pair(50., 50.));
        }
        EXPECT_EQ(scales(), std::pair(10., 10.));
    }
    EXPECT_EQ(scales(), std::pair(50., 50.));
}
