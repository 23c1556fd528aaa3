/*
 * Recolors all visible, unlocked objects, either by line width or to black. Both commands hand
 * RecolorAll a function for a single object, and ChangeParts applies it to the members of groups
 * at any depth. That function must report whether it changed anything, because RecolorAll first
 * tries it on copies and then changes only the objects that need it. The menu commands at the end
 * connect the two jobs and the options dialog to their titles.
 */
#include "TessagramProTools/Colorize/Colorize.h"

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/TransformSelection.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Text/TextLooks.h"
#include "TessagramProTools/CoreSettings.h"
#include "TessagramProTools/MenuCommand.h"
#include "TessagramProTools/PlugIn.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

// Defined before kStored, since the variables of a file are initialized in order and kStored
// refers to this one.
BlackColorRec gBlackColorSet;

namespace {

const StoredSetting kStored("BlackColorSet", gBlackColorSet);

/// Changes one object that has no members. Returns false if nothing changed.
using Recolor = std::function<bool(TGObject&)>;

/// Skips symbols, since they are instances of a shared definition.
bool ChangeParts(TGObject& object, const Recolor& recolor)
{
    if (object.ObjectType() == T::user)
        return false;
    if (!HasMembers(object))
        return recolor(object);
    bool changed = false;
    // The |= makes sure that every member is visited. With || the members after the first changed
    // one would be skipped.
    for (TGObject& member : object.GroupList())
        changed |= ChangeParts(member, recolor);
    return changed;
}

bool WouldChange(const TGObject& object, const Recolor& recolor)
{
    // The trial works on a copy, so the recolor function runs twice for an object that changes. It
    // must give the same answer both times and have no other effects.
    TGObject copy = object.Copy();
    return ChangeParts(copy, recolor);
}

bool UnlockedVisibleLayers(TGPtr<TGDB>, const std::shared_ptr<TGLayer>& layer, unsigned long)
{
    return layer->Visible() && !layer->Locked();
}

void RecolorAll(TGPtr<TGDB> db, const Recolor& recolor)
{
    // The objects are collected first, so the drawing isn't changed while the iterator is still
    // going through it.
    std::vector<TGObjectSpec> changing;
    TGObjectIterator objects(db, false, AllVisUnlockedNonRefObjs, UnlockedVisibleLayers);
    while (objects.Next())
        if (WouldChange(*objects.Object(), recolor))
            changing.push_back(objects.Spec());
    // Stays alive until the function ends, so that all changes fall within it.
    const TGGesture step(db);
    ChangeObjects(db, changing, [&](TGObject& object, size_t) { ChangeParts(object, recolor); });
}

bool SetPen(TGObject& object, const TGSharedResource<TGColor>& color)
{
    if (object.PenColor() == color)
        return false;
    object.SetPenColor(color);
    return true;
}

struct WidthColor
{
    double width;
    TGSharedResource<TGColor> color;
};

/// The widths of the basic line styles, with a color for each.
std::vector<WidthColor> ColorsOfWidths()
{
    const std::pair<const LineStyleSlot&, FernColor> colors[] = {
        {gHairlineToolNum, {145, 113, 58}},
        {gNormalLineToolNum, {2, 173, 235}},
        {gOutlineToolNum, kRedRGB},
        {gSectionLinToolNum, {87, 44, 5}},
    };
    std::vector<WidthColor> widths;
    for (const auto& [style, color] : colors)
        if (style)
            widths.push_back({style->PenSize(), color.ColorRef()});
    return widths;
}

bool MakeBlack(TGObject& object)
{
    if (object.ObjectType() == T::point) {
        // Points take their color from the point style. Without that option nothing is set, the
        // attributes compare equal, and the point counts as unchanged.
        const TGSharedResource<TGAttributeRec> before = object.AttributeRef();
        if (gBlackColorSet.Pt2PointStyle)
            GetPointStyle(&object);
        return object.AttributeRef() != before;
    }
    if (!IsATextObj(object))
        return SetPen(object, kBlackColor());
    if (!gBlackColorSet.ColorText)
        return false;
    RGBColor letters;
    // The letter color has to be read before it is overwritten, as the result depends on the old
    // one.
    GetTextObjColor(&object, letters);
    SetTextObjColor(kBlackRGB, object);
    // SetPen stands first so that it always runs. The other way round, text with red letters would
    // keep its old pen color. Text with a black pen but red letters still counts as changed.
    return SetPen(object, kBlackColor()) || letters != kBlackRGB;
}

void SwitchLayerColorsOff(TGPtr<TGDB> db)
{
    bool changed = false;
    for (TGLayerIterator layers(db, false, VisibleLayers); layers.Next();) {
        TGLayer& layer = *layers.Layer();
        if (!layer.LayerHasCustomColor())
            continue;
        // Passes the layer's own color back, so only the switch changes.
        layer.SetLayerColor(false, layer.Color());
        changed = true;
    }
    // If no layer had a custom color, the document isn't marked as changed and nothing is redrawn.
    if (!changed)
        return;
    db->UpdateChangeCount(TGDocumentChange::done);
    db->PostStateChangeNotification(u"TGDBLayerStateChangedNotification"_qs);
    db->InvalWindow();
}

void DoBlackColorDialog(TGPtr<TGDB> db)
{
    FWDialog dialog(db, GetLocalizedNSString(u"Black Color for All"_qs));
    // Only the options are edited here. Recoloring is left to the command without the dots.
    BlackColorRec& set = dialog.Edit(gBlackColorSet);
    dialog.check({"mColorizeTextBtn", "Include text"}, set.ColorText);
    dialog.check({"mPointsToPointStyleBtn", "Use the point style for points"}, set.Pt2PointStyle);
    dialog.RunDialog();
}

const MenuCommand kColorize(
    {.place = 0, .title = "Colorize All", .run = DoColorizeJob, .isOffered = &gOptionalCmds.ColorizeAll});
const MenuCommand kBlack({.place = 1,
                          .title = "Black Color for All",
                          .run = DoDeColorizeJob,
                          .isOffered = &gOptionalCmds.BlackColor});
const MenuCommand kBlackOptions({.place = 2,
                                 .title = "Black Color for All…",
                                 .run = DoBlackColorDialog,
                                 .isOffered = &gOptionalCmds.BlackColor});

} // namespace

void DoColorizeJob(TGPtr<TGDB> db)
{
    // The widths are read once per run and kept in the function, so all objects are compared with
    // the same styles.
    RecolorAll(db, [widths = ColorsOfWidths()](TGObject& object) {
        constexpr double kSameWidth = 0.001;
        if (IsATextObj(object))
            return false;
        const auto found = std::ranges::find_if(widths, [&](const WidthColor& each) {
            // Widths are compared with a tolerance, as calculated values are rarely equal: 0.5004
            // matches a style of 0.5, but 0.502 doesn't.
            return std::abs(each.width - object.PenSize()) < kSameWidth;
        });
        // A width that belongs to none of the styles becomes black, so an earlier color doesn't
        // remain.
        return SetPen(object, found == widths.end() ? kBlackColor() : found->color);
    });
}

void DoDeColorizeJob(TGPtr<TGDB> db)
{
    // Layer colors are switched off first and separately, even if no object needs to change
    // afterwards.
    SwitchLayerColorsOff(db);
    RecolorAll(db, MakeBlack);
}
