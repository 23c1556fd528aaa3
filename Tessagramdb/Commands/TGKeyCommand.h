#pragma once

#include "BMUtilities/CHashBase.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGShortcut.h"
#include "Tessagramdb/Commands/TGToolID.h"

#include <vector>

class QUrl;
class TGKeyCommand;

using TGKeyCommandRef = TGSharedResource<TGKeyCommand>;
using TGKeyCommandList = std::vector<TGKeyCommandRef>;

/// Binds shortcuts to a tool, a menu command, a command of a plug-in, or an action that is identified by its
/// type. Equal commands share one handle, whatever their shortcuts. The shortcuts and the enabled flag can be
/// changed through a handle, and change for everyone who holds it.
class TGKeyCommand : public CHashBase
{
public:
    static constexpr QLatin1String TGKeyCommandTypeKey{"type"};
    static constexpr QLatin1String TGKeyCommandSymbolicNameKey{"typeName"};
    static constexpr QLatin1String TGKeyCommandMenuCommandKey{"menuCommand"};
    static constexpr QLatin1String TGKeyCommandMenuSymbolicNameKey{"menuCommandName"};
    static constexpr QLatin1String TGKeyCommandItemNameKey{"itemName"};
    static constexpr QLatin1String TGKeyCommandXTNLUUIDKey{"XTNLUUID"};
    static constexpr QLatin1String TGKeyCommandToolUUIDKey{"toolUUID"};
    static constexpr QLatin1String TGKeyCommandToolNameKey{"toolName"};
    static constexpr QLatin1String TGKeyCommandXUserIDKey{"XUserID"};
    static constexpr QLatin1String TGKeyCommandBindingsKey{"bindings"};

    TGKeyCommand() = default;
    /// If the name is null, uses the name of the type.
    explicit TGKeyCommand(TGCommandType type, const QString& name = {});
    /// If the name is null, uses the title of the item in the main menu.
    explicit TGKeyCommand(qint64 menuCommand, const QString& name = {});
    TGKeyCommand(const TGToolID& tool, const QString& name);
    TGKeyCommand(const TGUUID& plugIn, qint64 userValue, const QString& name);
    explicit TGKeyCommand(const QVariantMap& dictionary);
    operator QVariantMap() const;

    TGCommandType Type() const { return mType; }
    const QString& Name() const { return mItemName; }
    qint64 MenuCommand() const { return mMenuCommand; }
    const TGToolID& ToolID() const { return mToolID; }
    const TGUUID& PlugInID() const { return mPlugInID; }
    qint64 UserValue() const { return mUserValue; }
    /// Where the user finds the command: "Tool▸Line", "Edit▸Undo".
    QString ItemPath() const;

    std::vector<TGShortcut> Shortcuts() const { return mShortcuts; }
    void SetShortcuts(std::vector<TGShortcut> shortcuts) const { mShortcuts = std::move(shortcuts); }
    void AddShortcut(const TGShortcut& shortcut) const;
    void AddKey(char16_t character, quint64 modifiers) const { AddShortcut({modifiers, character}); }
    bool Enabled() const { return mEnabled; }
    /// Returns the previous value.
    bool SetEnabled(bool enabled) const;

    bool MatchesEvent(const Platform::Event& event) const;
    bool MatchesMenuItem(qint64 command, const QString& title) const;

    // The numbers of line weights change with the user's table, so these commands are matched by the weight
    // in their name: "0.5 pt", "0,35 mm".
    bool IsLineWeightCommand() const;
    bool LineWeightInPoints(double& weight) const;
    /// If the name contains no valid weight, removes the shortcuts and mentions them in the name.
    bool DeactivateInvalidLineWeightShortcut();

    /// Ignores the menu command number and the shortcuts.
    bool operator==(const TGKeyCommand& other) const;

    // These search the program's list, gTGkeyCmmds, and return results in its order. See also
    // KeyCommandList.h.

    /// Returns nothing while command processing is disabled. Also matches key releases and changes of
    /// modifiers, so callers must check the type of the event.
    static TGKeyCommandList CommandsMatchingEvent(const Platform::Event& event);
    static bool FindCommand(const Platform::Event& event, TGKeyCommandRef& command);
    static TGKeyCommandList CommandsMatchingShortcuts(const std::vector<TGShortcut>& shortcuts);
    static bool FindPaletteCommand(const QString& toolName, TGKeyCommandRef& command);

    /// Disabled while a window records keys to use them as shortcuts.
    static void EnableCommandProcessing();
    static void DisableCommandProcessing();

    /// Loads the user's own file. If it is missing, damaged or from an unknown version, loads the default
    /// commands.
    static void LoadKeyCmmds();
    static bool SaveKeyCmmds();
    /// Returns false and changes nothing if the file does not contain key commands.
    static bool LoadKeyCmmds(const QUrl& file);
    static bool SaveKeyCmmds(const QUrl& file);
    static void LoadDefaultKeyCommands();

protected:
    quint64 SelfHashID() const override;

private:
    bool IsMenuCommand() const;
    void ReadMenuCommand(const QVariantMap& dictionary);

    TGUUID mPlugInID;
    QString mItemName;
    qint64 mMenuCommand = 0;
    TGToolID mToolID;
    mutable std::vector<TGShortcut> mShortcuts;
    TGCommandType mType = TGCommandType::none;
    mutable bool mEnabled = true;
    qint64 mUserValue = 0;
};
