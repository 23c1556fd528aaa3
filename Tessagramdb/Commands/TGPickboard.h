#pragma once

#include "Tessagramdb/Commands/TGPickboardItem.h"

#include <memory>
#include <vector>

/// A palette of tools in groups, and the list of the items of all palettes. Items are never removed from
/// either. Only code of the palette's own vendor may add items.
class TGPickboard
{
public:
    using Items = std::vector<TGPickboardItemRef>;

    static constexpr const char* paletteKey = "palette";
    static constexpr const char* uuidKey = "uuid";
    static constexpr const char* iconSizeKey = "iconSize";
    static constexpr const char* toolGroupsKey = "toolGroups";

    explicit TGPickboard(const TGUUID& id);
    /// Loads a palette description. If the file can't be read, the palette is empty. The first item that the
    /// program loads becomes the current tool. Throws std::invalid_argument if an entry names no tool.
    explicit TGPickboard(const QString& path);

    /// The path of the application's own palette description, or null if it has none.
    static QString BuiltInDescription();

    const TGUUID& UUID() const { return mID; }
    void SetUUID(const TGUUID& id) { mID = id; }
    Items& Tools() { return mTools; }
    std::vector<Items>& ToolGroups() { return mGroups; }

    /// Adds a group if the current vendor may do so. Returns the index of the last group, or the largest
    /// size_t if there is none.
    size_t AddGroup();
    /// Adds groups until the group with this index exists.
    void AddTool(const TGPickboardItemRef& item, size_t group);

    // The items of all palettes. Searches return the first match, or null.

    static Items& GlobalToolList();
    static TGPickboardItemRef GetToolByToolID(const TGToolID& id);
    static TGPickboardItemRef GetToolByToolName(const QString& name);

    /// These store the attributes of all items in the preferences, and read them.
    static void SaveToolSettings();
    static void RestoreToolSettings();
    /// Resets the attributes of each tool to those before RestoreToolSettings() was first called.
    static void ResetToolSettings();

    static Items QuarantinedToolList();
    /// Does nothing for tools of the application's own vendor, which can't be quarantined.
    static void AddToolToQuarantinedToolList(const TGPickboardItemRef& item);

private:
    void Append(const TGPickboardItemRef& item, Items& group);

    TGUUID mID;
    std::shared_ptr<TGExternal> mOwner;
    Items mTools;
    std::vector<Items> mGroups;
};

/// The application's palette. Empty until the application stores it here.
std::shared_ptr<TGPickboard>& GetTGPickboard();
