// Loads and saves the file with the key commands.

#include "BMUtilities/ApplicationFiles.h"
#include "Platform/PropertyList.h"
#include "Platform/UserFile.h"
#include "Platform/Values.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Commands/KeyCommandList.h"
#include "Tessagramdb/LocalizedText.h"

#include <QDateTime>
#include <QFileInfo>
#include <QUrl>

namespace {

constexpr QLatin1String kNameKey{"name"};
constexpr QLatin1String kVersionKey{"version"};
constexpr QLatin1String kCommandsKey{"commands"};

const QString kFileTitle = u"Tessagram Commands"_qs;
constexpr int kOldestVersion = 1082; // has different keys for the temporary tools
constexpr int kVersion = 1083;
constexpr int kNewestVersion = 1200;

QUrl UsersFile()
{
    const QString commandsFileName = LocalizedText(u"Key Commands.keys"_qs);
    return FindPrefsFile(commandsFileName);
}

/// When the user's file was last modified, as far as this program knows.
QDateTime gStoredAt;

// Has to follow a write to the user's file. Otherwise FollowStoredKeyCommands() would take the
// program's own change for that of another program and read the file again.
void NoteStored()
{
    gStoredAt = QFileInfo(UsersFile().toLocalFile()).lastModified();
}

bool IsLiveTool(const TGKeyCommandRef& command)
{
    return command->Type() >= TGCommandType::livePan && command->Type() <= TGCommandType::liveEyeDropper;
}

// Replaces the live tools of an old file by the defaults, including any shortcuts the user gave
// them. The new ones go to the end of the list, so an earlier command with the same shortcut is
// found first.
void RenewLiveTools()
{
    TGTrace("Removing obsolete commands");
    std::erase_if(gTGkeyCmmds, IsLiveTool);
    TGTrace("Appending new commands");
    for (const TGKeyCommandRef& command : DefaultKeyCommands()) {
        if (IsLiveTool(command))
            AddCommand(command);
    }
}

/// Returns false if a command had to drop its shortcuts.
bool ReadCommands(const QVariantList& entries)
{
    bool allAsStored = true;
    gTGkeyCmmds.clear();
    for (const QVariant& entry : entries) {
        const QVariantMap dictionary = entry.toMap();
        const TGKeyCommandRef command(new TGKeyCommand(dictionary));
        // Compares only whether there are shortcuts at all: two stored and none kept gives false,
        // none stored and none kept gives true.
        allAsStored &= command->Shortcuts().empty() ==
                       dictionary.value(TGKeyCommand::TGKeyCommandBindingsKey).toList().empty();
        gTGkeyCmmds.push_back(command);
    }
    return allAsStored;
}

bool IsOfKnownVersion(const QVariantMap& content)
{
    const qlonglong version = Platform::ToInteger(content.value(kVersionKey));
    // Both ends are included: 1082 and 1200 are accepted, 1201 is not.
    return version >= kOldestVersion && version <= kNewestVersion;
}

void TakeOver(const QVariantMap& content, const QUrl& file)
{
    gMenuCmmd.SetLastMenuCmmd(0);
    const bool allAsStored = ReadCommands(content.value(kCommandsKey).toList());
    if (Platform::ToInteger(content.value(kVersionKey)) == kOldestVersion)
        RenewLiveTools();
    // The file is written again only if shortcuts were dropped. A file of version 1082 that kept
    // them all stays as it is, so its live tools are renewed at each load until the list is saved.
    if (!allAsStored && TGKeyCommand::SaveKeyCmmds(file) && file == UsersFile())
        NoteStored();
}

} // namespace

bool FollowStoredKeyCommands()
{
    const QFileInfo file(UsersFile().toLocalFile());
    // Tests for a different time, not a later one, so that an older file copied back into place is
    // read as well. Without a file, the current list stays.
    if (!file.exists() || file.lastModified() == gStoredAt)
        return false;
    TGKeyCommand::LoadKeyCmmds();
    return true;
}

void TGKeyCommand::LoadKeyCmmds()
{
    const QUrl file = UsersFile();
    // Noted before reading: if another program writes the file in between, its time differs from
    // the noted one and the next FollowStoredKeyCommands() reads it again.
    NoteStored();
    const std::optional<QVariantMap> content = Platform::UserFile::Read(file.toLocalFile());
    if (content && IsOfKnownVersion(*content))
        return TakeOver(*content, file);
    // Must happen before SaveKeyCmmds() below, which writes the defaults to the same path. If
    // nothing could be read, there is no content to judge and the defaults are used directly.
    if (content) {
        TGTrace("Tessagram 10 key commands version is out of date - restoring default values.");
        Platform::UserFile::SetAside(file.toLocalFile(), Platform::UserFile::Unusable::ofAnotherVersion);
    }
    gMenuCmmd.SetLastMenuCmmd(0);
    LoadDefaultKeyCommands();
    SaveKeyCmmds();
}

bool TGKeyCommand::LoadKeyCmmds(const QUrl& file)
{
    if (file == UsersFile()) {
        LoadKeyCmmds();
        return true;
    }
    const QVariantMap content = Platform::PropertyList::ReadFile(file.toLocalFile()).toMap();
    // The version alone is not enough, since other property lists have one, too.
    const bool isOurs = content.contains(kCommandsKey) || content.value(kNameKey) == kFileTitle;
    // Checked before anything is changed, so a rejected file leaves the current commands
    // untouched. The user's own file, in contrast, falls back to the defaults above.
    if (!isOurs || !IsOfKnownVersion(content))
        return false;
    TakeOver(content, file);
    return true;
}

bool TGKeyCommand::SaveKeyCmmds()
{
    const bool isSaved = SaveKeyCmmds(UsersFile());
    NoteStored();
    return isSaved;
}

bool TGKeyCommand::SaveKeyCmmds(const QUrl& file)
{
    QVariantList commands;
    for (const TGKeyCommandRef& command : gTGkeyCmmds)
        commands.append(QVariantMap(*command));
    // The version written is 1083 whatever was loaded, so a list read from a file of version 1150
    // is stored as 1083.
    const QVariantMap content{{kNameKey, kFileTitle}, {kVersionKey, kVersion}, {kCommandsKey, commands}};
    Platform::Error error;
    if (Platform::UserFile::Write(file.toLocalFile(), content, &error))
        return true;
    TGLogError("The key commands were not saved: %s", qUtf8Printable(error.text));
    return false;
}
