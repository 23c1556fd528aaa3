#pragma once

#include "Harness/Controls.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "scenarios/Scenario.h"

/// A person who gives commands that ask.
struct DialogScenario : Scenario
{
    /// Gives the command, does the work in its dialog, and answers.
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
