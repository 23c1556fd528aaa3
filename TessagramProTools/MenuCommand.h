#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// A command in the menu of the plug-ins is a card, like a tool (TessagramPro/Runtime/ProceduralTool.h):
/// whoever defines one has it in the menu.
struct MenuCommandCard
{
    int place = 0; ///< in the menu; keys know the command by it
    const char* title = nullptr;
    void (*run)(TGPtr<TGDB>) = nullptr;
    /// Whether it would do something. None: always.
    bool (*isOfUse)(TGPtr<TGDB>) = nullptr;
    /// The user's setting that offers it. None: always.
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

/// Once, when the plug-in starts.
void InstallMenuCommands();
