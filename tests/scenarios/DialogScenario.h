#pragma once

#include "Harness/Controls.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "scenarios/Scenario.h"

/// Plays commands that open a dialog.
struct DialogScenario : Scenario
{
    /// Performs the command, calls `work` with its dialog, then clicks OK or Cancel.
    void Run(qint64 command, const std::function<void(BMDialogBase&)>& work, bool isAccepted = true)
    {
        player->Do([command] { PerformCommand(command); });
        player->Do([&] {
            auto& dialog = OpenDialog<BMDialogBase>();
            work(dialog);
            isAccepted ? dialog.okAction() : dialog.cancelAction();
        });
        player->Run();
    }
    static auto Typing(const QString& text, const char* outlet = nullptr)
    {
        return [=](BMDialogBase& dialog) { Enter(dialog, outlet, text); };
    }
};
