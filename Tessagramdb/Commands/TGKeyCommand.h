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

/// Binds shortcuts to one thing that the user can ask for: a tool, a menu command, a command of a plug-in, or
/// an action that its type names. Only copies of one command share a handle. Its shortcuts and its enabled
/// flag may be changed through the handle, for all who hold it.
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
    /// Without a name it bears that of its type.
    explicit TGKeyCommand(TGCommandType type, const QString& name = {});
    /// Without a name it bears the title of its item in the main menu.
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
    /// Where a person finds it: "Tool▸Line", "Edit▸Undo".
    QString ItemPath() const;

    std::vector<TGShortcut> Shortcuts() const { return mShortcuts; }
    void SetShortcuts(std::vector<TGShortcut> shortcuts) const { mShortcuts = std::move(shortcuts); }
    void AddShortcut(const TGShortcut& shortcut) const;
    void AddKey(char16_t character, quint64 modifiers) const { AddShortcut({modifiers, character}); }
    bool Enabled() const { return mEnabled; }
    /// Gives the value before.
    bool SetEnabled(bool enabled) const;

    bool MatchesEvent(const Platform::Event& event) const;
    bool MatchesMenuItem(qint64 command, const QString& title) const;

    // The numbers of line weights change with the user's table, so these commands go by the weight in their
    // name: "0.5 pt", "0,35 mm".
    bool IsLineWeightCommand() const;
    bool LineWeightInPoints(double& weight) const;
    /// One whose name spells no weight loses its shortcuts, and tells them in its name.
    bool DeactivateInvalidLineWeightShortcut();

    /// The menu number and the shortcuts do not count.
    bool operator==(const TGKeyCommand& other) const;

    // The program's list, gTGkeyCmmds; answers come in its order. See also KeyCommandList.h.

    /// None while processing is off. Commands match releases of their key and changes of modifiers too:
    /// whoever acts on them looks at the event's type.
    static TGKeyCommandList CommandsMatchingEvent(const Platform::Event& event);
    static bool FindCommand(const Platform::Event& event, TGKeyCommandRef& command);
    static TGKeyCommandList CommandsMatchingShortcuts(const std::vector<TGShortcut>& shortcuts);
    static bool FindPaletteCommand(const QString& toolName, TGKeyCommandRef& command);

    /// Off while a window takes keys in order to bind them.
    static void EnableCommandProcessing();
    static void DisableCommandProcessing();

    /// The user's own file. One that is missing, damaged or of another version gives way to the defaults.
    static void LoadKeyCmmds();
    static bool SaveKeyCmmds();
    /// False, and nothing changes, when it is no file of key commands.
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
