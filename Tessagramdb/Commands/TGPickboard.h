#pragma once

#include "Tessagramdb/Commands/TGPickboardItem.h"

#include <memory>
#include <vector>

/// A palette of tools in groups, and the list of the items of all palettes. Nothing is ever removed from
/// either. Only code of the vendor who made a palette may add to it.
class TGPickboard
{
public:
    using Items = std::vector<TGPickboardItemRef>;

    static constexpr const char* paletteKey = "palette";
    static constexpr const char* uuidKey = "uuid";
    static constexpr const char* iconSizeKey = "iconSize";
    static constexpr const char* toolGroupsKey = "toolGroups";

    explicit TGPickboard(const TGUUID& id);
    /// From a description; a file that cannot be read gives an empty palette. The first item that is ever
    /// loaded becomes the current tool. Throws std::invalid_argument at an entry that names no tool.
    explicit TGPickboard(const QString& path);

    /// The path of the application's own description; null without one.
    static QString BuiltInDescription();

    const TGUUID& UUID() const { return mID; }
    void SetUUID(const TGUUID& id) { mID = id; }
    Items& Tools() { return mTools; }
    std::vector<Items>& ToolGroups() { return mGroups; }

    /// The index of the last group, whether or not one was added; the largest size_t when there is none.
    size_t AddGroup();
    /// Groups are added until there is one of that index.
    void AddTool(const TGPickboardItemRef& item, size_t group);

    // The items of all palettes. A search gives the first that matches, or null.

    static Items& GlobalToolList();
    static TGPickboardItemRef GetToolByToolID(const TGToolID& id);
    static TGPickboardItemRef GetToolByToolName(const QString& name);

    /// The attributes of all items, in the preferences.
    static void SaveToolSettings();
    static void RestoreToolSettings();
    /// Each tool gets the attributes that it had before the first of these was restored.
    static void ResetToolSettings();

    static Items QuarantinedToolList();
    /// The tools of the application's own vendor are never quarantined.
    static void AddToolToQuarantinedToolList(const TGPickboardItemRef& item);

private:
    void Append(const TGPickboardItemRef& item, Items& group);

    TGUUID mID;
    std::shared_ptr<TGExternal> mOwner;
    Items mTools;
    std::vector<Items> mGroups;
};

/// The application's palette; empty until the application stores it here.
std::shared_ptr<TGPickboard>& GetTGPickboard();
