// Shows all line styles at once, warns of those that no longer look like their names, and resets them.

#include "TessagramPro/Dialogs/HelpWindow.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Tools/Needle/LineStyleTools.h"
#include "TessagramProTools/MenuCommand.h"
#include "TessagramProTools/PlugIn.h"
#include "TessagramProTools/Styles/AttributeSample.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Commands/CurrentTool.h"

namespace {

// Compares only the number of entries in the dash pattern, not their lengths, so a style with
// longer or shorter dashes still passes. The first test protects solid lines, which have no dash
// to ask.
template <size_t count>
bool HasDashes(const TGAttributeRec& look)
{
    return look.Dash() && look.Dash()->Dashes().size() == count;
}

bool HasTwoArrows(const TGAttributeRec& look)
{
    return look.ArrowAtStart() && look.ArrowAtEnd();
}

/// Only a style with a look of its own can be checked, and reset by itself.
const struct Style
{
    // A reference to the slot, not to the item in it. The table is built before the program has
    // set up its styles, and the slot is read only when the dialog opens.
    const LineStyleSlot& slot;
    // Set together with reset or not at all: AddStyle tests only reset before it uses both.
    bool (*looksRight)(const TGAttributeRec&) = nullptr;
    void (*reset)(bool alternate) = nullptr;
} kStyles[] = {
    {gNormalLineToolNum},
    {gPointStyleToolNum},
    {gHairlineToolNum},
    {gEdgelineToolNum},
    {gOutlineToolNum},
    {gBorderLineToolNum},
    {gCenterLineToolNum, HasDashes<4>, ResetCenterlineStyleAttributes},
    {gPhantomLinToolNum, HasDashes<6>, ResetPhantomlineStyleAttributes},
    {gHiddenLineToolNum, HasDashes<2>, ResetHiddenlineStyleAttributes},
    {gLongDashToolNum, HasDashes<2>, ResetLongDashStyleAttributes},
    {gDimLinStylToolNum, HasTwoArrows, ResetDimensionlineStyleAttributes},
    {gSectionLinToolNum, [](const TGAttributeRec& look) { return HasTwoArrows(look) && HasDashes<6>(look); },
     ResetSectionlineStyleAttributes},
    {gLdrLnStyleToolNum, [](const TGAttributeRec& look) { return look.ArrowAtStart() && !look.ArrowAtEnd(); },
     ResetLeaderlineStyleAttributes},
    {gTextBorderToolNum},
};

// The row works on the attributes of the palette item itself. The sample and the remark read them
// anew each time they are evaluated, so they follow a reset without further work.
void AddStyle(FWDialog& dialog, const Style& style)
{
    const QString name = style.slot->ToolDisplayName();
    const TGAttributeRec& look = dialog.Edit(style.slot->Attributes());
    dialog.line({name, name + u':'}, [&] {
        dialog.Sample({240, 27}, [&look](Platform::GraphicsContext&, const QRectF& bounds) {
            DrawAttributeSample(look, bounds);
        });
        // Styles without a look of their own get just the sample. The remark must stay below this
        // line, as looksRight is null for them.
        if (!style.reset)
            return;
        // Alt is read at the moment of the click, not when the row is built.
        dialog.button({name + u" Reset"_qs, "Reset"}, [&style] { style.reset(OptionKeyIsDown()); })
            .Tip("Alt-click resets it to millimeters");
        // An empty string means no remark. The translated text is fetched once and kept in the
        // lambda, while the check runs again whenever the label asks for its text.
        dialog.label({name + u" Warning"_qs, {}},
                     [&style, &look, text = GetLocalizedNSString(u"Looks like another style"_qs)] {
                         return style.looksRight(look) ? QString() : text;
                     });
    });
}

constexpr ToolHelp kHelp{
    .purpose = "Shows all line styles, and restores their original looks.",
    .steps = {"A remark marks each style that has lost its dashes or arrows.",
              "Click Reset beside a style to reset only that style, or a button at the bottom to reset all."},
    .keys = {"Alt-click Reset for the look in millimeters.",
             "To change a style, choose it in the Line Styles palette, and Alt-click an object."},
};

// Builds one row for each entry of kStyles, in the order of the table. The notification after the
// dialog lets the rest of the program catch up with changed styles.
void StyleToolsDialog(TGPtr<TGDB> db)
{
    const QString title = GetLocalizedNSString(u"Line Styles"_qs);
    FWDialog dialog(db, title);
    for (const Style& style : kStyles)
        AddStyle(dialog, style);
    AddLineStyleOptions(dialog);
    dialog.Help([&] { HelpWindow(db, title, kHelp).RunDialog(); });
    dialog.RunDialog();
    PostToolDidChangeNotification();
}

// Constructing this object is what announces the command, so nothing else in this source refers to
// it.
const MenuCommand kCommand({.place = 20, .title = "Line Styles…", .run = StyleToolsDialog});

} // namespace
