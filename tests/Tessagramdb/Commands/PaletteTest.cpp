/*
 * Checks how palettes of tools are loaded and extended, which attributes a tool accepts, and where
 * a chosen attribute goes. With nothing selected, the DoSet functions change the current tool or
 * all tools, depending on the scope in the user defaults and on the Shift key, and the current
 * attributes then follow the current tool. The fixture builds a palette of six tools and makes the
 * selection tool current. The global tool list, the current tool, the scope and the live keys are
 * shared by all tests, so a test that changes the scope or the keys puts them back.
 */
#include "Tessagramdb/Commands/TGPickboard.h"

#include "Platform/Input/InputState.h"
#include "Platform/NotificationCenter.h"
#include "Platform/PropertyList.h"
#include "QuorCommon/LogLines.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/External/TGExternal.h"
#include "Tessagramdb/Lines.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <gmock/gmock.h>

#include <QTemporaryDir>

using testing::ElementsAre;

namespace {

std::shared_ptr<TGExternal> ExternalOf(const TGUUID& vendor, const TGUUID& id = {})
{
    return std::make_shared<TGExternal>(Platform::Bundle(u":/none"_qs), id, vendor, QString(), QString());
}

// The symbol serves as name and symbolic name alike, so a tool can be looked up by either. "thick"
// refers to the attributes that Load writes beside the groups, which give a pen size of 2.
QVariant Entry(const char* symbol)
{
    return QVariantMap{{"toolName", symbol}, {"toolSymbolicName", symbol}, {"attributes", "thick"}};
}

// The folder is deleted on return, which works because the palette reads the file in its
// constructor. An exception for a bad entry passes through to the caller.
std::shared_ptr<TGPickboard> Load(const std::vector<QVariantList>& groups)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("palette.plist");
    Platform::PropertyList::WriteFile(
        path,
        QVariantMap{{"palette", QVariantMap{{"toolGroups", QVariantList(groups.begin(), groups.end())}}},
                    {"attributes", QVariantMap{{"thick", QVariantMap{{"penSize", 2.0}}}}}});
    return std::make_shared<TGPickboard>(path);
}

TGPickboardItemRef NewItem(const TGToolID& id = {})
{
    return std::make_shared<TGPickboardItem>("New", id, TGToolType::drawing, 0, TGToolAttr());
}

// Searches the tools of all palettes, not just the current one, and gives the first with this
// identifier or null.
TGPickboardItemRef Item(const TGToolID& id)
{
    return TGPickboard::GetToolByToolID(id);
}

class Palette : public testing::Test
{
protected:
    Palette()
    {
        // The registered externals outlive a test, so one is added only when there is none yet.
        if (TGExternal::All().empty())
            TGExternal::Add(ExternalOf(TGUUID()));
        // Must come before Load, which enters its tools in this list: tools left from an earlier
        // test would be found first and would shift the indices, which here run from 0 for the
        // selection tool to 5 for the attach tool.
        TGPickboard::GlobalToolList().clear();
        GetTGPickboard() = Load({{Entry("selectionToolID"), Entry("lineToolID")},
                                 {},
                                 {Entry("rectangleToolID"), Entry("chainDimensionToolID"),
                                  Entry("advancedTextToolID"), Entry("attachToolID")}});
        SetCurrentTool(Item(selectionToolID));
    }

    // Notes which tool is current at the moment of the call, which tells a notification sent
    // before a change from one sent after it. info keeps just the last one's contents.
    void Hear(const QString& name)
    {
        observers.push_back(Platform::NotificationCenter::Default().Observe(name, [this](const auto& note) {
            heard += note.name + ' ' + CurrentTool()->ToolName();
            info = note.info;
        }));
    }

    LogLines log;
    TGDB db;
    const TGSharedResource<TGColor> red{TGColor(Platform::Color(1, 0, 0, 1))};
    const std::shared_ptr<TGExternal> stranger = ExternalOf(TGUUID());
    QStringList heard;
    QVariantMap info;
    // Declared last and so destroyed first, while heard and info, which the callbacks write to,
    // still exist.
    std::vector<Platform::NotificationObserver> observers;
};

} // namespace

TEST_F(Palette, ADescriptionGivesGroupsOfItemsAndTheFirstOfAnIdentifierIsFound)
{
    const auto& groups = GetTGPickboard()->ToolGroups();
    ASSERT_EQ(groups.size(), 3u);
    EXPECT_TRUE(groups[1].empty());
    EXPECT_EQ(groups[2][0]->ToolIndex(), 2u);
    EXPECT_EQ(groups[2][0]->PenSize(), 2);

    // A second palette goes on counting after the six tools of the first. Its line tool has the
    // same identifier, but the lookup still gives the earlier one.
    const auto second = Load({{Entry("lineToolID")}});
    EXPECT_EQ(second->Tools()[0]->ToolIndex(), 6u);
    EXPECT_EQ(Item(lineToolID), groups[0][1]);
    EXPECT_EQ(TGPickboard::GetToolByToolName("lineToolID"), groups[0][1]);
    EXPECT_FALSE(Item(zoomToolID));
    // A file that is not there gives an empty palette, whereas a bad entry in a readable file
    // throws.
    EXPECT_TRUE(TGPickboard(u"/no/such/file"_qs).Tools().empty());
}

TEST_F(Palette, AnEntryThatNamesNoToolEndsTheLoad)
{
    using testing::ThrowsMessage;
    EXPECT_THAT([] { Load({{Entry("spoon")}}); },
                ThrowsMessage<std::invalid_argument>("Tool 'spoon' has unknown toolSymbolicName 'spoon'."));
    // Without a symbolic name the UUID has to serve, and one that cannot be read counts as
    // missing.
    const QVariant nameless = QVariantMap{{"toolName", "X"}, {"toolUUID", "garbage"}};
    EXPECT_THAT([&] { Load({{nameless}}); },
                ThrowsMessage<std::invalid_argument>("Tool 'X' is missing toolSymbolicName or toolUUID."));
}

TEST_F(Palette, OnlyItsVendorAddsToAPalette)
{
    TGPickboard palette{TGUUID()};
    {
        // Makes the stranger current for this block only. AddGroup is refused as well as AddTool,
        // and the second attempt names a group number directly, so that it does not depend on
        // AddGroup.
        const StExternalState foreign(stranger);
        palette.AddTool(NewItem(), palette.AddGroup());
        EXPECT_TRUE(palette.ToolGroups().empty());
        palette.AddTool(NewItem(), 1);
        EXPECT_TRUE(palette.Tools().empty());
        EXPECT_TRUE(log.lines.contains("Not allowed - vendorID mismatch."));
    }
    // Another external with the same vendor may add tools, so the vendor decides and not the
    // external itself.
    const StExternalState own(ExternalOf(VendorOf(TGExternal::currentExternal())));
    const auto item = NewItem();
    palette.AddTool(item, palette.AddGroup());
    // The palette had no groups before, yet the added one is at index 2, so two others come ahead
    // of it.
    EXPECT_THAT(palette.ToolGroups().at(2), ElementsAre(item));
    EXPECT_EQ(Item(item->ToolID()), item);
}

TEST_F(Palette, ToolsKeepOutWhatTheirObjectsCannotHave)
{
    TGAttributeRec all;
    all.SetPenSize(3);
    all.SetDash(TGSharedResource<TGDashedLine>(TGDashedLine()));
    all.SetFillPattern(kBlackPat());
    all.SetHatch(TGSharedResource<TGHatchRecord>(TGHatchRecord(LineAt(0))));
    all.SetArrowAtEnd(true);
    // Puts the surviving attributes into words, so that one comparison covers all five and a
    // failure shows which is wrong. The pen counts only with the size of 3 set above.
    const auto kept = [](const TGPickboardItem& item) {
        return std::string(item.PenSize() == 3 ? "pen " : "") + (item.Dash() ? "dash " : "") +
               (item.FillPattern() ? "fill " : "") + (item.Hatch() ? "hatch " : "") +
               (item.ArrowAtEnd() ? "arrow " : "");
    };
    // What a shape lacks is dropped: a line has no inside to fill or hatch, an oval no ends for
    // arrows, a point keeps nothing, and text has neither pen nor arrows. A polygon may be open or
    // closed and keeps everything.
    const std::pair<TGToolID, const char*> rows[] = {
        {lineToolID, "pen dash arrow "},      {baseLineToolID, "pen dash fill arrow "},
        {ovalToolID, "pen dash fill hatch "}, {pointToolID, ""},
        {advancedTextToolID, "fill hatch "},  {polygonToolID, "pen dash fill hatch arrow "},
    };
    for (const auto& [id, expected] : rows) {
        const auto atOnce = NewItem(id);
        atOnce->SetAttributes(all);
        EXPECT_EQ(kept(*atOnce), expected);

        // The single setters must filter just as SetAttributes does, or the result would depend on
        // the way an attribute arrives.
        const auto singly = NewItem(id);
        singly->SetLineWidth(3);
        singly->SetDash(all.Dash());
        singly->SetFillPattern(all.FillPattern());
        singly->SetHatch(all.Hatch());
        singly->SetArrowAtEnd(true);
        EXPECT_EQ(kept(*singly), expected);
    }
}

TEST_F(Palette, AToolTakesOfALookWhatItHasAControlFor)
{
    TGAttributeRec ground, look;
    ground.SetFillPattern(kWhitePat());
    look.SetPenColor(red);
    look.SetFillPattern(kBlackPat());
    look.SetHatch(TGSharedResource<TGHatchRecord>(TGHatchRecord(LineAt(0))));
    look.SetLiveArea(TGSharedResource<TGLiveArea>(TGLiveArea()));
    look.SetArrowAtEnd(true);
    const auto wall = NewItem();
    wall->SetAttributes(ground);
    // Attributes() gives direct access and so gets past the filter of the setters, which is how
    // the tool comes to hold a live area here.
    wall->Attributes().SetLiveArea(look.LiveArea()); // older versions took it
    wall->SetCapabilities(kPenColorControl);
    TGAttributeRec redWall = ground;
    redWall.SetPenColor(red);
    TGToolAttr stored = wall->ToolAttributes();
    // Here too the access is direct, so stored holds the whole look and the filtering is left to
    // SetToolAttributes.
    stored.Attributes() = look;
    wall->SetToolAttributes(stored);
    // Of the look only the pen colour is taken. The white fill stays, hatch and arrow are left
    // out, and the live area is gone, since redWall has none.
    EXPECT_EQ(wall->Attributes(), redWall);
    // The pen colour is no longer among the controls, but the pen is red from the step before, so
    // the whole look matches. The live area is accepted with these controls.
    wall->SetCapabilities(kArrowsControl | kFillPatternControl | kHatchControl);
    wall->SetAttributes(look);
    EXPECT_EQ(wall->Attributes(), look);
}

// Both looks have no pen pattern, and one has no fill either. Taken as they are, they would make a
// line invisible, so TakeLook has to decide for each tool whether its own pen stays.
TEST_F(Palette, ToolsThatDrawLinesKeepTheirPenWithTheLookOfAnArea)
{
    TGAttributeRec area;
    area.SetPenSize(9);
    area.SetFillPattern(kBlackPat());
    TGAttributeRec unfilled = area;
    unfilled.SetFillPattern(kNonePat());
    for (TGAttributeRec* const look : {&area, &unfilled})
        look->SetPenPattern(kNonePat());
    // keepsPen applies to the look that has a fill. The line and the dimension keep their pen; the
    // tools that can show the fill give theirs up, even the arc.
    const struct
    {
        TGToolID tool;
        unsigned capabilities;
        bool keepsPen;
    } rows[] = {
        {lineToolID, TGObject::Capabilities(TGObjectType::line), true},
        {surveyDimensionToolID, TGObject::Capabilities(TGObjectType::dimLine), true},
        {parallelLineToolID, kFillPatternControl, false},
        {arcByRadiusToolID, TGPickboardItem::kAllCapabilities, false},
        {rectangleToolID, TGPickboardItem::kAllCapabilities, false},
    };
    for (const auto& row : rows) {
        const auto tool = NewItem(row.tool);
        tool->SetCapabilities(row.capabilities);
        tool->SetPenPattern(kGrayPat());
        tool->TakeLook(unfilled);
        EXPECT_EQ(tool->PenPattern(), kGrayPat()) << "without a fill, nobody would see anything";
        // Pattern and width are set anew, because the look taken before may have changed them.
        tool->SetPenPattern(kGrayPat());
        tool->SetLineWidth(2);
        tool->TakeLook(area);
        EXPECT_EQ(tool->PenPattern() == kGrayPat(), row.keepsPen);
        // A tool that keeps its pen keeps the width of 2 along with the pattern; the others take
        // the 9 of the look.
        EXPECT_EQ(tool->PenSize(), row.keepsPen ? 2 : 9);
    }
}

TEST_F(Palette, WithoutAnOutlineForAllToolsLinesStaySeen)
{
    const TGPickboardItemRef line = Item(lineToolID), rectangle = Item(rectangleToolID);
    line->SetCapabilities(TGObject::Capabilities(TGObjectType::line));
    line->SetPenPattern(kBlackPat());
    // With scope 1 a choice goes to all tools, whichever is current. Taking the outline away while
    // the rectangle is current spares the line, which has nothing else to show; chosen with the
    // line current, it is obeyed.
    TGUserDefaults::SetToolAttributesScope(1);
    SetCurrentTool(rectangle);
    DoSetPenPattern(&db, kNonePat());
    EXPECT_FALSE(rectangle->PenPattern());
    EXPECT_TRUE(line->PenPattern());
    SetCurrentTool(line);
    DoSetPenPattern(&db, kNonePat());
    EXPECT_FALSE(line->PenPattern()) << "it was chosen for this tool";
    TGUserDefaults::SetToolAttributesScope(0);
}

TEST_F(Palette, AChangeOfToolIsAnnouncedAndARefusedOneIsNot)
{
    for (const QString& name :
         {kToolWillChangeNotification, kToolDidChangeNotification, kToolChangedNotification})
        Hear(name);
    SetCurrentTool(Item(rectangleToolID));

    const auto foreign = NewItem();
    foreign->SetToolOwner(stranger);
    // The foreign tool is offered twice and listed once. The line tool, which has no foreign
    // owner, is not taken in.
    for (const auto& item : {foreign, foreign, Item(lineToolID)})
        TGPickboard::AddToolToQuarantinedToolList(item);
    EXPECT_THAT(TGPickboard::QuarantinedToolList(), ElementsAre(foreign));
    // None of these may become current or be announced: the first is in quarantine, the second is
    // current already and the third is null.
    for (const auto& item : {foreign, Item(rectangleToolID), TGPickboardItemRef()})
        SetCurrentTool(item);

    // The first notification still sees the old tool, the other two the new one, so the change
    // happens between them. Three entries in all show that the refused tools were silent.
    EXPECT_THAT(heard, ElementsAre("TGToolWillChangeNotification selectionToolID",
                                   "TGToolDidChangeNotification rectangleToolID",
                                   "TGToolChangedNotification rectangleToolID"));
    EXPECT_EQ(info, (QVariantMap{{"lastToolIndex", 0}, {"newToolIndex", 2}}));
    EXPECT_EQ(PreviousTool(), Item(selectionToolID));
}

TEST_F(Palette, TheCurrentAttributesFollowTheSelectionAndTellOnlyOfChanges)
{
    TGObject line = LineAt(0);
    line.SetPenColor(red);
    db.CurrentList().Append(&db, line);
    // Sets a known starting point with an empty object. Hear comes afterwards, so this step is not
    // counted.
    SetCurrentAttributesForObject(&db, TGObjectSpec());
    EXPECT_EQ(CurrentAttributeInfo(), TGAttributeRec::NullAttributes());
    Hear("TGToolAttributesChangedNotification");
    Hear("TGObjectAttributesChangedNotification");

    // The second round changes nothing and must stay silent, so two calls give one entry.
    for (int i = 0; i < 2; ++i)
        SetCurrentAttributesForObject(&db, db.CurrentList().LastObject());
    EXPECT_EQ(CurrentAttributeInfo().PenColor(), red);
    EXPECT_EQ(heard.size(), 1);

    // Nothing is selected, so the attributes come from the current tool, whose pen size is 2.
    // Again just the first of the two calls is announced.
    for (int i = 0; i < 2; ++i)
        db.UpdateSelectionPresentation();
    EXPECT_EQ(CurrentAttributeInfo().PenSize(), 2);
    EXPECT_EQ(heard.size(), 2);
    // The attributes are the same as before, so it is the last argument that forces the third
    // announcement.
    SetCurrentAttributesForTool(&db, CurrentTool(), true);
    EXPECT_EQ(heard.size(), 3);
}

TEST_F(Palette, WithNothingSelectedAChangeGoesToTheTools)
{
    // changed is the number of tools in the main palette that take the new value: 1 is the current
    // tool alone, 6 is all of them. The selection tool draws nothing, so without Shift and with
    // scope 0 the change reaches no tool and a remark says so.
    const struct
    {
        TGToolID current;
        int scope;
        bool shift;
        long changed;
    } rows[] = {{lineToolID, 0, false, 1},
                {selectionToolID, 0, false, 0},
                {selectionToolID, 0, true, 6},
                {lineToolID, 1, false, 6}};
    TGPickboard other{TGUUID()};
    const TGPickboardItemRef special = NewItem(), style = NewItem();
    // A tool marked as a look keeps its own attributes even when all tools are changed.
    style->SetToolProperties(kToolIsALook);
    other.AddTool(special, 0);
    other.AddTool(style, 0);
    // Halved for each row, giving 0.5, 0.25, 0.125 and 0.0625, so a value left from an earlier row
    // is not counted. Halving is exact in binary, which makes the comparison with == dependable.
    double alpha = 1;
    for (const auto& row : rows) {
        SetCurrentTool(Item(row.current));
        TGUserDefaults::SetToolAttributesScope(row.scope);
        // Key 56 stands for Shift and is reported as held only in the row that asks for it.
        Platform::InputState::SetLiveKeys([&] { return Platform::InputState::KeySet().set(56, row.shift); });
        DoSetPenAlpha(&db, alpha /= 2);
        EXPECT_EQ(ToolRemark().startsWith("Nothing is selected"), row.changed == 0);
        EXPECT_EQ(std::ranges::count(GetTGPickboard()->Tools(), alpha, &TGPickboardItem::PenAlpha),
                  row.changed);
        EXPECT_EQ(special->PenAlpha() == alpha, row.changed == 6) << "of another palette";
        EXPECT_EQ(style->PenAlpha(), 1);
        const TGSharedResource<TGHatchRecord> hatch{TGHatchRecord(LineAt(alpha))};
        DoSetHatch(&db, hatch);
        // A hatch goes to all tools with the selection tool and Shift, but not in the last row:
        // the line tool is current there and cannot have one, although the scope is all tools.
        EXPECT_EQ(special->Hatch() == hatch, row.current == selectionToolID && row.shift);
        EXPECT_EQ(CurrentAttributeInfo(), CurrentTool()->Attributes());
    }
    Platform::InputState::SetLiveKeys({});
    // The scope is still 1 from the last row, so both the current tool, which is outside the main
    // palette, and the palette's own line tool must turn red.
    SetCurrentTool(NewItem()); // a tool of another palette
    DoSetPenColor(&db, red);
    EXPECT_EQ(CurrentTool()->PenColor(), red);
    EXPECT_EQ(Item(lineToolID)->PenColor(), red);
    TGUserDefaults::SetToolAttributesScope(0);
}

TEST_F(Palette, AFillColourAndAHatchShowWithAToolThatCanHaveThem)
{
    const TGSharedResource<TGHatchRecord> hatch{TGHatchRecord(LineAt(0))};
    // A fill colour alone would not show on a tool without a fill pattern, so choosing one also
    // switches on the black pattern, which the hatch then leaves in place. The line tool gets
    // neither.
    for (const TGToolID& id : {rectangleToolID, lineToolID}) {
        SetCurrentTool(Item(id));
        DoSetFillColor(&db, red);
        DoSetHatch(&db, hatch);
        EXPECT_EQ(CurrentAttributeInfo().FillPattern() == kBlackPat(), id == rectangleToolID);
        EXPECT_EQ(CurrentAttributeInfo().Hatch() == hatch, id == rectangleToolID);
    }
}

TEST_F(Palette, AFillColorForAllToolsFillsWhatEnclosesSomething)
{
    TGPickboard other{TGUUID()};
    const TGPickboardItemRef circle = NewItem(ovalByRadiusToolID), arc = NewItem(arcByRadiusToolID),
                             slotEnd = NewItem(slotToolID), road = NewItem(fwParallelPolygonToolID),
                             text = Item(advancedTextToolID);
    text->SetCapabilities(TGObject::Capabilities(TGObjectType::kAdvText));
    for (const TGPickboardItemRef& tool : {circle, arc, slotEnd, road})
        other.AddTool(tool, 0);
    // All begin without a pattern, so one that is there at the end was switched on by the fill
    // colour.
    for (const TGPickboardItemRef& tool : {circle, arc, slotEnd, road, text})
        tool->SetFillPattern(kNonePat());
    SetCurrentTool(Item(rectangleToolID));
    // Shift is held so that the colour goes to all tools while the scope stays as it is. The empty
    // function afterwards takes the simulated keys away again.
    Platform::InputState::SetLiveKeys([] { return Platform::InputState::KeySet().set(56); });
    DoSetFillColor(&db, red);
    Platform::InputState::SetLiveKeys({});
    EXPECT_EQ(circle->FillPattern(), kBlackPat());
    for (const TGPickboardItemRef& tool : {arc, slotEnd, road, text})
        EXPECT_FALSE(tool->FillPattern());
    // The arc gets the colour, though its pattern stays off; the two are decided separately.
    EXPECT_EQ(arc->FillColor(), red);
}

TEST_F(Palette, AColorShowsAlsoWhenItIsTheOneThatIsTicked)
{
    SetCurrentTool(Item(rectangleToolID));
    TGAttributeRec& look = CurrentTool()->Attributes();
    look.SetFillPattern(kNonePat());
    look.SetPenPattern(kNonePat());
    // Passes the colour the tool already has. Nothing about the colour changes, so a shortcut for
    // equal values would leave the pattern off and the colour unseen.
    DoSetFillColor(&db, look.FillColor());
    DoSetPenColor(&db, look.PenColor());
    EXPECT_EQ(CurrentAttributeInfo().FillPattern(), kBlackPat());
    EXPECT_EQ(CurrentAttributeInfo().PenPattern(), kBlackPat());
}

TEST_F(Palette, AFillPatternComesInPlaceOfAToolsGradient)
{
    SetCurrentTool(Item(rectangleToolID));
    CurrentTool()->Attributes().SetGradient(TGSharedResource<TGGradient>(TGGradient()));
    // A colour leaves the gradient alone; it is the pattern that takes its place.
    DoSetFillColor(&db, red);
    EXPECT_TRUE(CurrentTool()->Attributes().Gradient());
    DoSetFillPattern(&db, kGrayPat());
    EXPECT_FALSE(CurrentTool()->Attributes().Gradient());
}

TEST_F(Palette, SettingsComeBackAlthoughPasteSpecialSharesAnIdentifier)
{
    // Stands behind the attach tool in the list with the same identifier. Its black pen must not
    // replace the red one when settings are saved, nor may it receive the red when they are
    // restored.
    TGPickboard::GlobalToolList().push_back(TGPasteSpecialToolRef());
    Item(attachToolID)->SetPenColor(red);
    TGPickboard::SaveToolSettings();
    // Changed after saving, so that the red found below must come from the stored settings.
    Item(attachToolID)->SetPenColor(kBlackColor());
    TGPickboard::RestoreToolSettings();
    EXPECT_EQ(Item(attachToolID)->PenColor(), red);
    EXPECT_EQ(TGPasteSpecialToolRef()->PenColor(), kBlackColor());
}

TEST_F(Palette, EachFamilyOfToolsHasItsTextStyle)
{
    const auto notation = NewItem();
    // The tool itself has no special identifier; the one of its owner makes it a notation tool.
    notation->SetToolOwner(ExternalOf(TGUUID(), kNotationToolID));
    GetTGPickboard()->AddTool(notation, 1);
    const std::pair<TGPickboardItemRef, double> rows[] = {{Item(chainDimensionToolID), 21},
                                                          {NewItem(angularDimension2LineToolID), 22},
                                                          {Item(advancedTextToolID), 23},
                                                          {notation, 24}};
    TGTextStyleRecord style;
    // All four sizes are set before the first is read, so two families sharing one style would
    // show as a wrong size.
    for (const auto& [item, size] : rows) {
        style.SetFontSize(size);
        SetToolTextAttributes(&db, item, style);
    }
    for (const auto& [item, size] : rows) {
        EXPECT_EQ(GetToolTextAttributes(&db, item).FontSize(), size);
        EXPECT_EQ(item->ToolAttributes().GetTextStyle().FontSize(), size);
    }
    // A tool of no particular family shares the style of the text tool, hence 23.
    EXPECT_EQ(GetToolTextAttributes(&db, NewItem()).FontSize(), 23);
    // Without a database the style set before is still found.
    EXPECT_EQ(GetToolTextAttributes(nullptr, notation).FontSize(), 24);

    style.SetFontSize(20000);
    // Goes straight to the settings and past SetToolTextAttributes, so the limit has to hold on
    // this way too: 20000 comes out as 16380.
    db.ToolSettings().SetDTextInfo(style);
    EXPECT_EQ(GetToolTextAttributes(&db, Item(chainDimensionToolID)).FontSize(), 16380);
}
