#pragma once

#include <QString>

#include <memory>
#include <vector>

class TGExternal;
class TGKeyCommand;

/// A command of a plug-in that is in no menu: only a key command can give it.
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

/// Runs the command that has this name and value, with its plug-in current. False when there is none, or when
/// its handler says so.
bool PerformXTNLMiscCmmd(const TGKeyCommand& key);
