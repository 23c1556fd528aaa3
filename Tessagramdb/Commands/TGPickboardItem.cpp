/*
 * Reads tools from palette entries, provides their names and tips, and limits their attributes to
 * what each tool can use. Two kinds of limits apply: the identifier tells what the objects of a
 * tool can have, and the capability bits tell which controls the user gets. Complete sets of
 * attributes pass through RemoveUnnecessaryAttrs(), which applies both, while the checked setters
 * for single values apply only the first. Identifier and capabilities must therefore be set before
 * the attributes; the constructors store theirs unchecked.
 */
#include "Tessagramdb/Commands/TGPickboardItem.h"

#include "Platform/PropertyList.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Commands/TGTool.h"
#include "Tessagramdb/Commands/ToolFamilies.h"
#include "Tessagramdb/External/TGExternal.h"
#include "Tessagramdb/Files/DictionaryAdapter.h"

#include <QRegularExpression>

#include <stdexcept>
#include <unordered_map>

namespace {

// A symbolic name takes precedence: if it is present but unknown, the entry is rejected even if it
// also has a toolUUID.
TGToolID IdentifierOf(const QVariantMap& entry)
{
    const QString name = entry.value(TGPickboardItem::toolNameKey).toString();
    if (const QVariant symbol = entry.value(TGPickboardItem::toolSymbolicNameKey); symbol.isValid()) {
        if (const std::optional<TGToolID> id = ToolIDForSymbolicName(symbol.toString()))
            return *id;
        throw std::invalid_argument(
            u"Tool '%1' has unknown toolSymbolicName '%2'."_qs.arg(name, symbol.toString()).toStdString());
    }
    const TGUUID id(entry.value(TGPickboardItem::toolUUIDKey).toString());
    if (id == TGUUID::Zero())
        throw std::invalid_argument(
            u"Tool '%1' is missing toolSymbolicName or toolUUID."_qs.arg(name).toStdString());
    return id;
}

// The key is the symbolic name, which looks up the translation. The name is the one from the
// description, which shows whether an item was renamed.
struct BuiltInName
{
    QString key;
    QString name;
};

std::unordered_map<TGUUID, BuiltInName> ReadBuiltInNames()
{
    const QVariantMap root = Platform::PropertyList::ReadFile(TGPickboard::BuiltInDescription()).toMap();
    const QVariantMap palette = root.value(TGPickboard::paletteKey).toMap();
    std::unordered_map<TGUUID, BuiltInName> names;
    for (const QVariant& group : palette.value(TGPickboard::toolGroupsKey).toList()) {
        for (const QVariant& tool : group.toList()) {
            const QVariantMap entry = tool.toMap();
            const QString key = entry.value(TGPickboardItem::toolSymbolicNameKey).toString();
            const QVariant name = entry.value(TGPickboardItem::toolNameKey);
            // Unlike IdentifierOf(), this skips entries with an unknown symbolic name instead of
            // throwing. If an identifier occurs twice, the later entry wins.
            if (const std::optional<TGToolID> id = ToolIDForSymbolicName(key); id && name.isValid())
                names[*id] = {key, name.toString()};
        }
    }
    return names;
}

// The attributes that the objects of a tool can have

bool HasStrokeStyle(const TGToolID& tool)
{
    return tool != pointToolID && !IsTextTool(tool);
}

bool HasFill(const TGToolID& tool)
{
    return tool != pointToolID && !IsLineTool(tool);
}

bool HasHatch(const TGToolID& tool)
{
    return tool != pointToolID && HatchableTool(tool);
}

bool HasArrows(const TGToolID& tool)
{
    // Closed shapes have no ends for arrows. Point and text tools already fail the test for a
    // stroke style.
    return HasStrokeStyle(tool) && !ClosedObjToolSelected(tool);
}

} // namespace

TGPickboardItem::TGPickboardItem(DictionaryAdapter* adapter, const QVariant& dictionary)
    : mOwner(TGExternal::currentExternal())
{
    // The default constructor arrives here with a null adapter, so this must return before the
    // adapter is used.
    if (!dictionary.isValid()) {
        TGLog("d: (null)");
        return;
    }
    const QVariantMap entry = dictionary.toMap();
    mID = IdentifierOf(entry);
    mName = entry.value(toolNameKey).toString();
    mType = TGToolType(entry.value(toolTypeKey, int(mType)).toInt());
    mProperties = entry.value(propertiesKey).toUInt();
    mImageName = entry.value(imageNameKey).toString();
    // Without an image name the path stays null, so that SetToolImageURL() can still set it.
    if (!mImageName.isEmpty())
        mImageURL = TGExternal::applicationBundle().File(mImageName);
    SetToolTip(entry.value(helpTipKey).toString());
    mHelpURL = entry.value(helpURLKey).toString();

    // Attributes within the entry take precedence. Otherwise the entry names a record that the
    // adapter looks up, and if that fails too, the tool is kept with default attributes.
    if (GetDictionaryValueIf(adapter, entry.value(toolAttributesKey), mAttributes))
        return;
    if (const auto record = adapter->GetAttributes(entry.value(attributesKey).toString()))
        Attributes() = *record;
    else
        TGLogError("Tool '%s' has no attributes.", qUtf8Printable(mName));
}

TGPickboardItem::TGPickboardItem(const QString& name, const TGToolID& id, TGToolType type,
                                 unsigned int properties, const TGToolAttr& attributes)
    : mOwner(TGExternal::currentExternal()), mName(name), mID(id), mType(type), mProperties(properties),
      mAttributes(attributes)
{
}

QString TGPickboardItem::ToolDisplayName() const
{
    // The description is read once, at the first call, and not again when a palette is loaded
    // later.
    static const auto builtInNames = ReadBuiltInNames();
    const auto builtIn = builtInNames.find(mID);
    // A name that differs from the description means that the tool was renamed, and a translation
    // would hide the new name.
    if (builtIn != builtInNames.end() && builtIn->second.name != mName)
        return mName;
    // The name identifies a special tool in keys, files and searches, but the string table may have a better
    // one to show.
    const QString key = builtIn == builtInNames.end() ? mID.UUIDString() : builtIn->second.key;
    const QString translated = TGExternal::applicationBundle().Text(key, u"TessagramToolNames"_qs);
    // Getting the key back counts as having no translation.
    return translated == key ? mName : translated;
}

void TGPickboardItem::SetLogicalToolGroup(size_t)
{
    TGUnimplemented();
}

bool TGPickboardItem::Quarantined() const
{
    // Compares identifiers, so an item also counts as quarantined if another item with the same
    // identifier is in the list.
    return std::ranges::any_of(TGPickboard::QuarantinedToolList(),
                               [this](const TGPickboardItemRef& item) { return item->mID == mID; });
}

QString TGPickboardItem::Description() const
{
    return QString::asprintf("<TGPickboardItem: %p> name: %s, index: %llu, id: %s",
                             static_cast<const void*>(this), qUtf8Printable(mName), qulonglong(mIndex),
                             qUtf8Printable(mID.UUIDString()));
}

void TGPickboardItem::SetDrawingTool(std::shared_ptr<TGTool> tool)
{
    if (!CurrentVendorMayChange(mOwner))
        return;
    // A null tool is accepted and removes the current one. The identifier is passed on only here,
    // so a later SetToolID() does not reach the tool.
    mTool = std::move(tool);
    if (mTool)
        mTool->setToolID(mID);
}

void TGPickboardItem::SetToolImageURL(const QString& path)
{
    // The first path that is not null stays, including one that the constructor found for the
    // image name.
    if (mImageURL.isNull())
        mImageURL = path;
}

void TGPickboardItem::SetToolTip(const QString& tip)
{
    // The copy with brackets is kept for TipForStep(), which needs them to find the steps.
    mTipWithSteps = mTip = tip;
    mTip.remove(u'[').remove(u']');
}

QString TGPickboardItem::TipForStep(size_t pointsEntered) const
{
    // Matches from a closing bracket to the next opening one, such as "] and [".
    static const QRegularExpression kBetweenSteps(u"\\][^\\[]*\\["_qs);
    const qsizetype begin = mTipWithSteps.indexOf(u'['), end = mTipWithSteps.lastIndexOf(u']');
    // Covers a tip without brackets, one that lacks either kind, and one whose last closing
    // bracket precedes the first opening one.
    if (begin < 0 || end < begin)
        return mTip;
    // "Click [the center] and [a point]; Shift constrains." gives the steps "the center" and "a
    // point". Splitting returns at least one part, so the index below is never negative.
    const QStringList steps = mTipWithSteps.sliced(begin + 1, end - begin - 1).split(kBetweenSteps);
    // With two steps, 0 points select the first, and 1 or more select the second: 5 points give
    // min(5, 1) = 1.
    const auto due = std::min(qsizetype(pointsEntered), steps.size() - 1);
    return mTipWithSteps.first(begin) + steps[due] + mTipWithSteps.sliced(end + 1);
}

// Attributes

void TGPickboardItem::SetToolAttributes(const TGToolAttr& attributes)
{
    // Must be computed before mAttributes is replaced, since it takes the values to keep from
    // there. The assignment of all attributes then brings in the unfiltered look, which the last
    // line overwrites.
    const TGAttributeRec look = RemoveUnnecessaryAttrs(attributes.Attributes());
    mAttributes = attributes;
    Attributes() = look;
}

void TGPickboardItem::SetAttributes(const TGAttributeRec& attributes)
{
    Attributes() = RemoveUnnecessaryAttrs(attributes);
}

void TGPickboardItem::TakeLook(const TGAttributeRec& look)
{
    // A copy, since SetAttributes() overwrites the pen that may have to be put back.
    const TGAttributeRec own = Attributes();
    SetAttributes(look);
    // Lines and dimensions have no control for a hatch. The fill of a dimension is only behind its number.
    const bool drawsAreas = (mCapabilities & kHatchControl) || mID == parallelLineToolID;
    // The new look stays as it is if it has a pen, if the tool had none to put back, or if a fill
    // or hatch keeps the areas visible.
    if (PenPattern() || !own.PenPattern() || (drawsAreas && (FillPattern() || Hatch())))
        return;
    // The whole pen is put back, not just its pattern, so that the old pattern is not mixed with
    // the width, color or dash of the other look.
    for (const short pen : {kChangePenSize, kChangePenColor, kChangePenPattern, kChangePenAlpha, kChangeDash,
                            kChangeEndCaps, kChangeLineJoin})
        ChangeAttribute(pen, own, Attributes());
}

// Works on a copy and leaves the item unchanged. Where a control is missing, the item's own values
// replace the new ones. The identifier tests come afterwards and win: a line tool without a fill
// control first gets its own fill back and then no fill pattern.
TGAttributeRec TGPickboardItem::RemoveUnnecessaryAttrs(TGAttributeRec attributes) const
{
    const TGAttributeRec& own = Attributes();
    if (!(mCapabilities & kArrowsControl)) {
        attributes.SetArrow1(own.Arrow1());
        attributes.SetArrow2(own.Arrow2());
        attributes.SetArrowAtStart(own.ArrowAtStart());
        attributes.SetArrowAtEnd(own.ArrowAtEnd());
    }
    if (!(mCapabilities & kFillPatternControl)) {
        attributes.SetFillColor(own.FillColor());
        attributes.SetFillPattern(own.FillPattern());
        attributes.SetFillAlpha(own.FillAlpha());
        attributes.SetGradient(own.Gradient());
    }
    // The live area is dropped, not taken from the item, unlike the hatch.
    if (!(mCapabilities & kHatchControl)) {
        attributes.SetHatch(own.Hatch());
        attributes.SetLiveArea(nullptr);
    }

    if (!HasStrokeStyle(mID)) {
        attributes.SetPenSize(1);
        attributes.SetPenPattern(kBlackPat());
        attributes.SetDash(nullptr);
    }
    if (!HasFill(mID)) {
        attributes.SetFillColor(kBlackColor());
        attributes.SetFillPattern(kNonePat());
    }
    if (!HasHatch(mID))
        attributes.SetHatch(nullptr);
    // Only the switches are turned off; the arrowhead shapes remain in the attributes.
    if (!HasArrows(mID)) {
        attributes.SetArrowAtStart(false);
        attributes.SetArrowAtEnd(false);
    }
    return attributes;
}

void TGPickboardItem::SetPenPattern(const TGSharedResource<TGPattern>& pattern)
{
    // For a tool without a stroke style the argument is not just skipped: each call writes the
    // neutral value. The setters below work alike.
    Attributes().SetPenPattern(HasStrokeStyle(mID) ? pattern : kBlackPat());
}

void TGPickboardItem::SetFillColor(const TGSharedResource<TGColor>& color)
{
    Attributes().SetFillColor(HasFill(mID) ? color : kBlackColor());
}

void TGPickboardItem::SetFillPattern(const TGSharedResource<TGPattern>& pattern)
{
    Attributes().SetFillPattern(HasFill(mID) ? pattern : kNonePat());
}

void TGPickboardItem::SetDash(const TGSharedResource<TGDashedLine>& dash)
{
    Attributes().SetDash(HasStrokeStyle(mID) ? dash : nullptr);
}

void TGPickboardItem::SetHatch(const TGSharedResource<TGHatchRecord>& hatch)
{
    Attributes().SetHatch(HasHatch(mID) ? hatch : nullptr);
}

void TGPickboardItem::SetLineWidth(double size)
{
    Attributes().SetPenSize(HasStrokeStyle(mID) ? size : 1);
}

void TGPickboardItem::SetArrowAtStart(bool on)
{
    // Turning an arrow off works for every tool; only turning it on depends on the tool.
    Attributes().SetArrowAtStart(on && HasArrows(mID));
}

void TGPickboardItem::SetArrowAtEnd(bool on)
{
    Attributes().SetArrowAtEnd(on && HasArrows(mID));
}

void TGPickboardItem::SetArrow1(const TGSharedResource<TGLineEndType>& arrow)
{
    // Choosing a shape does not turn the arrow on. For a tool without arrows the stored shape
    // stays and the start arrow is turned off.
    if (HasArrows(mID))
        Attributes().SetArrow1(arrow);
    else
        Attributes().SetArrowAtStart(false);
}

void TGPickboardItem::SetArrow2(const TGSharedResource<TGLineEndType>& arrow)
{
    if (HasArrows(mID))
        Attributes().SetArrow2(arrow);
    else
        Attributes().SetArrowAtEnd(false);
}
