// Eight lines that the user can name. Their look is that of their palette items.

#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Lines/LineDraw.h"
#include "TessagramPro/Tools/Needle/LineStyleTools.h"
#include "TessagramPro/Tools/Needle/NeedleDraw.h"
#include "TessagramProTools/PlugIn.h"
#include "TessagramProTools/Styles/AttributeSample.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

constexpr size_t kFavorites = 8;

// Holds only the names. Pen, color and dash stay with the palette items and are not stored here.
struct StylesRec : SettingsRecord<StylesRec>
{
    std::array<QString, kFavorites> names; ///< empty if the user has not named the line

    void Keys(SettingKeys& key)
    {
        // The stored names count from 1 while the array counts from 0: names[0] is kept as
        // Fav1Name and names[7] as Fav8Name.
        for (size_t index = 0; index < kFavorites; ++index)
            key(u"Fav%1Name"_qs.arg(index + 1), names[index]);
    }
};
StylesRec gStylesRec;
const StoredSetting kStored("TheStyles", gStylesRec);

ToolModeRec gFavLineTMode;
const StoredSetting kStoredMode("FavLineTMode", gFavLineTMode, 1);

// The position in this list ties an item to its entry in names and in kFirstNames, so the three
// must keep the same order. The palette items are looked up by these values; a changed value would
// no longer find its item.
const TGToolID kIDs[kFavorites] = {
    TGUUID::Literal("9a1f5c10-62f4-4a39-8d0b-5f1e7f0c2a01"),
    TGUUID::Literal("9a1f5c10-62f4-4a39-8d0b-5f1e7f0c2a02"),
    TGUUID::Literal("9a1f5c10-62f4-4a39-8d0b-5f1e7f0c2a03"),
    TGUUID::Literal("9a1f5c10-62f4-4a39-8d0b-5f1e7f0c2a04"),
    TGUUID::Literal("9a1f5c10-62f4-4a39-8d0b-5f1e7f0c2a05"),
    TGUUID::Literal("9a1f5c10-62f4-4a39-8d0b-5f1e7f0c2a06"),
    TGUUID::Literal("9a1f5c10-62f4-4a39-8d0b-5f1e7f0c2a07"),
    TGUUID::Literal("9a1f5c10-62f4-4a39-8d0b-5f1e7f0c2a08"),
};
constexpr const char* kFirstNames[kFavorites] = {"Favorite Line 1", "Favorite Line 2", "Favorite Line 3",
                                                 "Favorite Line 4", "Favorite Line 5", "Favorite Line 6",
                                                 "Favorite Line 7", "Favorite Line 8"};

// Runs when a tool starts and again after its dialog. The user's own name wins, and an empty one
// brings back the localized first name, so clearing the field is the way to undo a naming. If the
// palette has no such item, nothing happens.
void NameItem(size_t index)
{
    const QString& own = gStylesRec.names[index];
    if (const TGPickboardItemRef item = TGPickboard::GetToolByToolID(kIDs[index]))
        item->SetToolName(own.isEmpty() ? GetLocalizedNSString(QString::fromUtf8(kFirstNames[index])) : own);
}

/// Makes the eight lines easy to tell apart: four colors, each solid and dashed.
void GiveFirstLook(size_t index, TGPickboardItem& item)
{
    const TGSharedResource<TGColor> colors[] = {kBlackColor(), kRedColor(), FernColor(kBlueRGB).ColorRef(),
                                                kGreenColor()};
    // The remainder picks the color and the size of the list decides on the dash: index 1 is solid
    // red, index 5 is red again but dashed. If the hidden line style is not there to lend its
    // dash, the line stays solid.
    item.SetPenColor(colors[index % std::size(colors)]);
    if (index >= std::size(colors) && gHiddenLineToolNum)
        item.Attributes().SetDash(gHiddenLineToolNum->Dash());
}

// The eight tools share this function, and so also the two static records, which last from one
// click to the next.
bool DrawFavoriteLineTool(TGPtr<TGDB> db, TGPoint click)
{
    static NeedleChoiceRec choices;
    static NeedleResults results;
    // Alt must be the only key held. The pickup uses the unsnapped point, because a snapped one
    // could lie on a different object than the pointer.
    if (KeysOfClick() == kOptionOnly)
        return TakeUpLook(db, {choices, results, gFavLineTMode, true}, db->UnsnappedPt());
    return LineDrawToggleFromCenter(db, &gFavLineTMode).ToolDraw(click);
}

void SetFavLineToolCursor()
{
    // Matches the test in DrawFavoriteLineTool, so the eyedropper appears exactly when a click
    // would pick up a look. Change both together.
    if (GetModKeys() == kOptionOnly)
        Platform::SetCursor(Fernworks::eyedropper());
    else
        SetBasicDrawingToolCursor();
}

void RunFavoriteLineDialog(TGPtr<TGDB> db, size_t index)
{
    FWDialog dialog(db, GetLocalizedNSString(u"Favorite Lines"_qs));
    dialog.TextLine("Name:", dialog.Edit(gStylesRec).names[index]);
    dialog.Sample({260, 50}, [index](Platform::GraphicsContext&, const QRectF& bounds) {
        DrawAttributeSample(TGPickboard::GetToolByToolID(kIDs[index])->Attributes(), bounds);
    });
    dialog.Help([db, index] { ShowToolHelp(kIDs[index], db); });
    dialog.RunDialog();
    // The name typed in the dialog reaches the palette only here. The notification comes after it,
    // so that whoever listens finds the new name.
    NameItem(index);
    PostToolDidChangeNotification();
}

// The index is a template argument, so the lambdas below can use it without capturing anything,
// and each tool gets functions of its own.
template <size_t index>
ToolCard FavoriteLine()
{
    return {
        .id = kIDs[index],
        .name = kFirstNames[index],
        .tip = "Drag to draw a line with this look; tap Alt while dragging to draw from the middle. "
               "Alt-click an object to pick up its look.",
        .row = ToolRow::favoriteLines,
        .place = int(index) + 1,
        .icon = DrawLineOfTool,
        .look = [](TGPickboardItem& item) { GiveFirstLook(index, item); },
        .capabilities = kControlsOfALine,
        .start = [] { NameItem(index); },
        .mode = &gFavLineTMode,
        .press = DrawFavoriteLineTool,
        .cursor = SetFavLineToolCursor,
        .dialog = [](TGPtr<TGDB> db) { RunFavoriteLineDialog(db, index); },
        .help =
            {.purpose = "Saves the look of a line: a sewer, a fence, existing walls.",
             .steps =
                 {"Alt-click an object to pick up its look, or choose pen, color and dash in the sidebar.",
                  "Give the line a name in the options.", "Drag, or click both ends."},
             .keys = {"Tap Alt while drawing to start from the middle."}},
    };
}

// One entry for each index below kFavorites. Another favorite needs a line here, an ID and a first
// name besides a larger constant.
const ProceduralTool kTools[] = {
    ProceduralTool(FavoriteLine<0>()), ProceduralTool(FavoriteLine<1>()), ProceduralTool(FavoriteLine<2>()),
    ProceduralTool(FavoriteLine<3>()), ProceduralTool(FavoriteLine<4>()), ProceduralTool(FavoriteLine<5>()),
    ProceduralTool(FavoriteLine<6>()), ProceduralTool(FavoriteLine<7>()),
};

} // namespace
