#pragma once

#include <QString>

#include <memory>
#include <vector>

class TGExternal;
class TGKeyCommand;

/// A command of a plug-in that is in no menu. Only a key command can run it.
struct XTNLMiscCmmd
{
    using Handler = bool (*)(const QString& name, long value);

    QString name;
    std::shared_ptr<TGExternal> external;
    long value;
    Handler handler;
};

extern std::vector<XTNLMiscCmmd> gXMiscCmmdList;

/// The command belongs to the current external.
void AddXTNLMiscCmmd(const QString& name, long value, XTNLMiscCmmd::Handler handler);

/// Runs the command with this name and value, with its plug-in as the current external. Returns false if
/// there is no such command, or if its handler returns false.
bool PerformXTNLMiscCmmd(const TGKeyCommand& key);
