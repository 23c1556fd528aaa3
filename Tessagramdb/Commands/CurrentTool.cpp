/*
 * Keeps the program's current tool, the attributes that the controls show, and the routing of text
 * styles to the place where each kind of tool stores them. All state is in one `Choice`, reached
 * through `Current()`. `SetCurrentTool` changes the tool and tells observers, but leaves the shown
 * attributes alone; these change through the two `SetCurrentAttributes...` functions, which
 * overwrite each other's result and post only if something differs. Text styles tie both parts
 * together, since a new font color can change a tool's pen color and thereby the shown attributes.
 */
#include "Tessagramdb/Commands/CurrentTool.h"

#include "Platform/NotificationCenter.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Attributes/Changes/ShownAttributes.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Commands/ToolFamilies.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/External/TGExternal.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

struct Choice
{
    TGPickboardItemRef tool;
    TGPickboardItemRef previousTool;
    TGPickboardItemRef pasteSpecialTool;
    // Goes up even if the tool stays the same, so comparing two readings reveals a repeated
    // choice.
    unsigned timesChosen = 0;

    TGAttributeRec attributes;
    // Tells which of the two setters wrote `attributes` last. Each setter leaves the other's
    // source untouched, so `attributeObject` can still hold an object while a tool's attributes
    // are shown.
    bool attributesReferToTool = false;
    TGPickboardItemRef attributeTool;
    TGObject attributeObject;
};

/// Never destroyed, since the palettes with its items never are.
Choice& Current()
{
    static auto* choice = new Choice;
    return *choice;
}

bool IsNotationTool(const TGPickboardItemRef& item)
{
    return item && item->ToolOwner() && item->ToolOwner()->identifier() == kNotationToolID;
}

/// Returns the tool whose pen color is the text color. For tools that draw no text, that is the Text tool.
TGPickboardItemRef WritingTool(const TGPickboardItemRef& item)
{
    return item && item->ToolID().IsOneOf({advancedTextToolID, leaderTextToolID})
               ? item
               : TGPickboard::GetToolByToolID(advancedTextToolID);
}

// The tool's pen color overrides the font color in the style. With a blue pen and a style stored
// in red, the result is blue; without a pen color it stays red.
TGTextStyleRecord InInkOf(const TGPickboardItemRef& tool, TGTextStyleRecord style)
{
    if (tool && tool->PenColor())
        style.SetFontColor(tool->PenColor());
    return style;
}

void SetWritingStyle(TGPtr<TGDB> db, const TGPickboardItemRef& tool, const TGTextStyleRecord& style)
{
    db->ToolSettings().SetTextInfo(style);
    if (!tool || !style.FontColor() || tool->PenColor() == style.FontColor())
        return;
    // The pen color must follow the font color, because `InInkOf` would otherwise bring back the
    // old color when the style is next read.
    tool->SetPenColor(style.FontColor());
    // Refreshes from the current tool, which need not be the tool whose pen has just changed.
    SetCurrentAttributesForTool(db, CurrentTool());
}

} // namespace

TGPickboardItemRef CurrentTool()
{
    return Current().tool;
}

void SetCurrentTool(TGPickboardItemRef item)
{
    const TGPickboardItemRef old = CurrentTool();
    if (!item || item->Quarantined())
        return;
    // Counted before the comparison, so that choosing the current tool again still counts.
    ++Current().timesChosen;
    if (item == old)
        return;
    Platform::NotificationCenter& center = Platform::NotificationCenter::Default();
    // Set before the first notification, so its observers find the old tool as both the current
    // and the previous one.
    Current().previousTool = old;
    center.Post(kToolWillChangeNotification);
    Current().tool = item;
    SayInStrip({});
    EndRemarkOfScale();
    PostToolDidChangeNotification();
    // The new index is read from `CurrentTool()` again, so it is right even if an observer of the
    // earlier notifications has changed the tool. An old index of 0 is also sent if there was no
    // old tool.
    center.Post(kToolChangedNotification, nullptr,
                {{u"lastToolIndex"_qs, qulonglong(old ? old->ToolIndex() : 0)},
                 {u"newToolIndex"_qs, qulonglong(CurrentTool()->ToolIndex())}});
}

unsigned TimesToolWasChosen()
{
    return Current().timesChosen;
}

void OfferFirstTool(const TGPickboardItemRef& item)
{
    // The first item that isn't null wins; later offers change nothing. This doesn't count as a
    // choice.
    if (!Current().tool)
        Current().tool = item;
}

TGPickboardItemRef PreviousTool()
{
    return Current().previousTool;
}

void SetPreviousTool(TGPickboardItemRef item)
{
    Current().previousTool = std::move(item);
}

void PostToolDidChangeNotification()
{
    Platform::NotificationCenter::Default().Post(kToolDidChangeNotification);
}

TGPickboardItemRef TGPlaceToolRef()
{
    return TGPickboard::GetToolByToolID(kPlaceToolID);
}

TGPickboardItemRef TGPasteSpecialToolRef()
{
    // A reference to the stored field, so the item made on the first call is kept and later calls
    // return the same one.
    TGPickboardItemRef& item = Current().pasteSpecialTool;
    if (!item) {
        item = std::make_shared<TGPickboardItem>(TGExternal::applicationBundle().Text(u"Paste Special"_qs),
                                                 kPasteSpecialToolID, TGToolType::worksOnSelection, 0,
                                                 TGToolAttr());
    }
    return item;
}

// The current attributes

TGAttributeRec CurrentAttributeInfo()
{
    return Current().attributes;
}

TGPickboardItemRef CurrentAttributeTool()
{
    return Current().attributeTool;
}

TGObject CurrentAttributeObject()
{
    return Current().attributeObject;
}

void SetCurrentAttributesForTool(TGPtr<TGDB> db, const TGPickboardItemRef& item, bool force)
{
    Choice& current = Current();
    const TGAttributeRec& attributes = item ? item->Attributes() : TGAttributeRec::NullAttributes();
    // Equal attributes are skipped only if a tool's attributes were already shown. After an
    // object, the switch is announced even if the values are the same.
    if (!force && current.attributesReferToTool && attributes == current.attributes)
        return;
    current.attributesReferToTool = true;
    current.attributes = attributes;
    current.attributeTool = current.tool;
    if (db)
        db->PostStateChangeNotification(u"TGToolAttributesChangedNotification"_qs);
}

void SetCurrentAttributesForObject(TGPtr<TGDB> db, const TGObjectSpec& spec, bool force)
{
    Choice& current = Current();
    const TGObject* object = spec;
    const TGAttributeRec attributes = object ? *ShownAttributes(*object) : TGAttributeRec::NullAttributes();
    // Objects are compared by UUID, and no object matches an empty stored one. Going from one
    // object to another with equal attributes is thus still a change, while clearing twice posts
    // once.
    const bool isSameObject =
        object ? object->UUID() == current.attributeObject.UUID() : current.attributeObject.EmptyObject();
    if (!force && !current.attributesReferToTool && isSameObject && attributes == current.attributes)
        return;
    current.attributesReferToTool = false;
    current.attributes = attributes;
    current.attributeObject = object ? *object : TGObject();
    if (db)
        db->PostStateChangeNotification(u"TGObjectAttributesChangedNotification"_qs);
}

// Text styles

TGTextStyleRecord GetToolTextAttributes(TGPtr<TGDB> db, const TGPickboardItemRef& item)
{
    const TGToolID id = item ? item->ToolID() : TGToolID(TGUUID::Zero());
    if (db && IsLengthDimensionTool(id)) {
        TGTextStyleRecord style = db->ToolSettings().DTextInfo();
        // The size is adjusted only for the caller; the drawing keeps the size that was set.
        style.SetFontSize(CapText(style.FontSize()));
        return style;
    }
    if (db && IsAngleDimensionTool(id))
        return db->ToolSettings().AtrcTextInfo();
    if (IsNotationTool(TGPickboard::GetToolByToolID(id)))
        return TGUserDefaults::NotationToolTextStyle(id);
    // Dimension tools also get here if there is no drawing. They then get a default style in the
    // pen color of the Text tool.
    return InInkOf(WritingTool(item), db ? db->ToolSettings().TextInfo() : TGTextStyleRecord());
}

void SetToolTextAttributes(TGPtr<TGDB> db, const TGPickboardItemRef& item, const TGTextStyleRecord& style)
{
    if (!item)
        return;
    TGToolAttr attributes = item->ToolAttributes();
    attributes.SetTextStyle(style);
    // The tool keeps the style itself in every case. What follows also stores it for the tool's
    // whole group, which is where `GetToolTextAttributes` reads it.
    item->SetToolAttributes(attributes);

    const TGToolID& id = item->ToolID();
    if (db && IsLengthDimensionTool(id))
        db->ToolSettings().SetDTextInfo(style);
    else if (db && IsAngleDimensionTool(id))
        db->ToolSettings().SetArcTextInfo(style);
    else if (IsNotationTool(item))
        TGUserDefaults::SetNotationToolTextStyle(id, style);
    else if (db)
        SetWritingStyle(db, WritingTool(item), style);
}
