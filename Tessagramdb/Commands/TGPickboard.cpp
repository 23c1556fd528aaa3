/*
 * Fills palettes with tools and keeps one process-wide list of the items of all palettes, which
 * the searches and the stored settings work on. An item from a description file and one from
 * AddTool() both end in Append(), which enters it in its group, its palette and the shared list.
 * RestoreToolSettings() notes the attributes of the items before it applies stored ones, and
 * ResetToolSettings() brings back only what was noted there.
 */
#include "Tessagramdb/Commands/TGPickboard.h"

#include "Platform/PropertyList.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/External/TGExternal.h"
#include "Tessagramdb/Files/DictionaryAdapter.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <limits>
#include <map>

namespace {

// Equals the result of AddGroup() for a palette without groups, where 0 - 1 wraps to the largest
// size_t.
constexpr size_t kNoGroup = std::numeric_limits<size_t>::max();

struct Palettes
{
    TGPickboard::Items tools;
    TGPickboard::Items quarantined;
    std::shared_ptr<TGPickboard> ofApplication;
    // The key is the item and not its identifier, so items that share an identifier each get their
    // own first attributes back.
    std::map<const TGPickboardItem*, TGToolAttr> firstSettings{};
};

/// Never destroyed, since tools own widgets and plug-in objects, which no longer exist when the process ends.
Palettes& All()
{
    static auto* palettes = new Palettes;
    return *palettes;
}

template <typename Value, typename Field>
TGPickboardItemRef FirstItemWith(const Value& value, Field field)
{
    const auto found = std::ranges::find(All().tools, value, field);
    return found == All().tools.end() ? nullptr : *found;
}

/// Settings are stored by identifier. If several items share one, only the first item stores its settings.
bool OwnsSettings(const TGPickboardItemRef& item)
{
    // Compares pointers: if A and B share an identifier and A was added first, the search returns
    // A, so the result is false for B.
    return TGPickboard::GetToolByToolID(item->ToolID()) == item;
}

} // namespace

TGPickboard::TGPickboard(const TGUUID& id) : mID(id), mOwner(TGExternal::currentExternal()) {}

TGPickboard::TGPickboard(const QString& path) : TGPickboard(TGUUID())
{
    const QVariantMap root = Platform::PropertyList::ReadFile(path).toMap();
    DictionaryAdapter adapter(root);
    const QVariantMap palette = root.value(paletteKey).toMap();
    // A zero identifier counts as absent and leaves the one from the delegated constructor.
    if (const TGUUID id(palette.value(uuidKey).toString()); id != TGUUID::Zero())
        mID = id;
    for (const QVariant& entries : palette.value(toolGroupsKey).toList()) {
        Items& group = mGroups.emplace_back();
        for (const QVariant& entry : entries.toList()) {
            Append(std::make_shared<TGPickboardItem>(&adapter, entry), group);
            OfferFirstTool(group.back());
        }
    }
}

QString TGPickboard::BuiltInDescription()
{
    return TGExternal::applicationBundle().File(u"Tessagram palette.plist"_qs);
}

size_t TGPickboard::AddGroup()
{
    if (CurrentVendorMayChange(mOwner))
        mGroups.emplace_back();
    return mGroups.size() - 1;
}

void TGPickboard::AddTool(const TGPickboardItemRef& item, size_t group)
{
    // The largest index must stop here, since group + 1 would wrap to 0 and the resize would
    // remove all groups.
    if (!item || group == kNoGroup) {
        TGLogError("A tool was not added: there is no tool, or no group for it.");
        return;
    }
    // With two groups and index 4, this adds the groups 2, 3 and 4.
    if (group >= mGroups.size())
        mGroups.resize(group + 1);
    if (CurrentVendorMayChange(mOwner))
        Append(item, mGroups[group]);
}

void TGPickboard::Append(const TGPickboardItemRef& item, Items& group)
{
    // Must come before the item enters the shared list, whose size is still the position that the
    // item will get.
    item->SetToolIndex(All().tools.size());
    group.push_back(item);
    mTools.push_back(item);
    All().tools.push_back(item);
}

TGPickboard::Items& TGPickboard::GlobalToolList()
{
    return All().tools;
}

TGPickboardItemRef TGPickboard::GetToolByToolID(const TGToolID& id)
{
    const TGPickboardItemRef item = FirstItemWith(id, &TGPickboardItem::ToolID);
    if (!item)
        TGTrace("Can't find tool: %s", qUtf8Printable(id.UUIDString()));
    return item;
}

TGPickboardItemRef TGPickboard::GetToolByToolName(const QString& name)
{
    const TGPickboardItemRef item = FirstItemWith(name, &TGPickboardItem::ToolName);
    if (!item)
        TGTrace("Can't find tool: %s", qUtf8Printable(name));
    return item;
}

void TGPickboard::SaveToolSettings()
{
    for (const TGPickboardItemRef& item : All().tools) {
        if (OwnsSettings(item))
            TGUserDefaults::SetToolSettings(item->ToolID(), item->ToolAttributes());
    }
}

void TGPickboard::RestoreToolSettings()
{
    for (const TGPickboardItemRef& item : All().tools) {
        // An existing entry is kept, so a second call does not replace the first attributes with
        // restored ones.
        All().firstSettings.try_emplace(item.get(), item->ToolAttributes());
        if (TGToolAttr stored; OwnsSettings(item) && TGUserDefaults::GetToolSettings(item->ToolID(), stored))
            item->SetToolAttributes(stored);
    }
}

void TGPickboard::ResetToolSettings()
{
    for (const TGPickboardItemRef& item : All().tools) {
        // Items added since the last restore have no entry and keep their attributes.
        if (const auto first = All().firstSettings.find(item.get()); first != All().firstSettings.end())
            item->SetToolAttributes(first->second);
    }
    // Must follow the loop, otherwise the next restore would bring the old settings back.
    SaveToolSettings();
    SetCurrentAttributesForTool(ActiveDrawingWindow(), CurrentTool(), true);
}

TGPickboard::Items TGPickboard::QuarantinedToolList()
{
    return All().quarantined;
}

void TGPickboard::AddToolToQuarantinedToolList(const TGPickboardItemRef& item)
{
    // The owner of the advanced text tool stands for the application's vendor. Until that tool is
    // loaded, nothing is quarantined.
    const TGPickboardItemRef builtIn = GetToolByToolID(advancedTextToolID);
    if (!item || !builtIn || VendorOf(item->ToolOwner()) == VendorOf(builtIn->ToolOwner()))
        return;
    if (Items& quarantined = All().quarantined; std::ranges::count(quarantined, item) == 0)
        quarantined.push_back(item);
}

std::shared_ptr<TGPickboard>& GetTGPickboard()
{
    return All().ofApplication;
}
