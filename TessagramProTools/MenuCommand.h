#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// A command in the menu of the plug-ins. As with a tool's card (TessagramPro/Runtime/ProceduralTool.h), it
/// is enough to define a MenuCommand: it adds itself to the menu.
struct MenuCommandCard
{
    int place = 0; ///< position in the menu; also identifies the command for keyboard shortcuts
    const char* title = nullptr;
    void (*run)(TGPtr<TGDB>) = nullptr;
    /// Whether the command would change anything. Null: always enabled.
    bool (*isOfUse)(TGPtr<TGDB>) = nullptr;
    /// The setting that shows the command in the menu. Null: always shown.
    const bool* isOffered = nullptr;
};

class MenuCommand
{
public:
    explicit MenuCommand(const MenuCommandCard& card);
    MenuCommand(const MenuCommand&) = delete;
    MenuCommand& operator=(const MenuCommand&) = delete;

    const MenuCommandCard& Card() const { return mCard; }

private:
    const MenuCommandCard mCard;
};

/// Called once, when the plug-in starts.
void InstallMenuCommands();
