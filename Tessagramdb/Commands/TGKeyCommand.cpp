/*
 * Builds key commands from types, menu numbers, tools, plug-ins or stored dictionaries, writes
 * them back, and matches them with events and menu items. The type decides which of the other
 * fields count. Ordinary menu commands are matched by number, items that share a number also by
 * title, and line weights by the weight spelled in the name. Equality and hash use the name but
 * not the menu number or shortcuts, so code that changes the name or the enabled flag also calls
 * SetChanged().
 */
#include "Tessagramdb/Commands/TGKeyCommand.h"

#include "Platform/Values.h"
#include "QuorCommon/Crc64.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/StringTable.h"

#include <QRegularExpression>

#include <algorithm>
#include <cmath>

namespace {

constexpr std::pair<const char*, double> kPointsInUnit[] = {{" mm", 72 / 25.4}, {" in", 72}, {" pt", 1}};

bool IsLineWeightNumber(qint64 command)
{
    return command >= cmdLineWt && command <= cmdLastLineWt;
}

/// In these lists all items share one number, so only their titles distinguish them.
bool IsSharedNumber(qint64 command)
{
    constexpr qint64 kShared[] = {cmdSetFont, cmdSetFontSize, cmdTextLineHeightMultiple, cmdStationeryFile};
    return std::ranges::count(kShared, command) > 0;
}

// Converts a name such as "0,35 mm" to points: the comma becomes a dot, and 0.35 * 72 / 25.4 gives
// about 0.992. Returns nothing for a negative number, an unknown unit or text that doesn't start
// with a number.
std::optional<double> WeightSpelledBy(QString name)
{
    static const QRegularExpression kNumber(uR"(^\s*[+-]?([0-9]+\.?[0-9]*|\.[0-9]+)([eE][+-]?[0-9]+)?)"_qs);
    const QRegularExpressionMatch number = kNumber.match(name.replace(u',', u'.'));
    bool isNumber = false;
    const double value = number.captured().toDouble(&isNumber);
    if (!isNumber || value < 0)
        return {};
    // The comma was replaced in `name` itself, so the match's end position is valid here.
    const QString rest = name.mid(number.capturedEnd()).trimmed();
    for (const auto& [key, points] : kPointsInUnit) {
        const QString unit = QString::fromLatin1(key);
        // Both the English and the translated unit are accepted, so a name stays readable after
        // the language changes. The product can overflow even if the number didn't: "1e308 in" is
        // rejected.
        if ((rest == unit.trimmed() || rest == LocalizedText(unit).trimmed()) &&
            std::isfinite(value * points))
            return value * points;
    }
    return {};
}

/// Keeps the identifier if the text is not a valid one.
void ReadIdentifier(const QVariant& text, TGUUID& identifier)
{
    if (const TGUUID read(text.toString()); read != TGUUID::Zero())
        identifier = read;
}

} // namespace

// Only a null name is replaced; an empty one that isn't null is kept.
TGKeyCommand::TGKeyCommand(TGCommandType type, const QString& name)
    : mItemName(name.isNull() ? TGStringFromECommandType(type) : name), mType(type)
{
}

TGKeyCommand::TGKeyCommand(qint64 menuCommand, const QString& name) : TGKeyCommand(TGCommandType::menu, name)
{
    mMenuCommand = menuCommand;
    // If the menu has no such item, the type's name set by the delegated constructor remains.
    if (const TGMenuItem* const item = name.isNull() ? CommandToMenuItem(menuCommand) : nullptr)
        mItemName = item->Title();
}

TGKeyCommand::TGKeyCommand(const TGToolID& tool, const QString& name)
    : mItemName(name), mToolID(tool), mType(TGCommandType::tool)
{
}

TGKeyCommand::TGKeyCommand(const TGUUID& plugIn, qint64 userValue, const QString& name)
    : mPlugInID(plugIn), mItemName(name), mType(TGCommandType::xtnlMisc), mUserValue(userValue)
{
}

// Files. Names take precedence over numbers, which may differ between versions.

TGKeyCommand::TGKeyCommand(const QVariantMap& dictionary)
    : mType(TGCommandType(Platform::ToInteger(dictionary.value(TGKeyCommandTypeKey))))
{
    // A type name that is present but unknown gives none, even if the number beside it is valid.
    if (const QVariant typeName = dictionary.value(TGKeyCommandSymbolicNameKey); typeName.isValid())
        mType = CommandTypeDictionary().value(typeName.toString(), TGCommandType::none);
    for (const QVariant& binding : dictionary.value(TGKeyCommandBindingsKey).toList())
        mShortcuts.emplace_back(binding.toMap());

    if (IsMenuCommand()) {
        ReadMenuCommand(dictionary);
    } else if (mType == TGCommandType::tool) {
        mItemName = dictionary.value(TGKeyCommandToolNameKey).toString();
        ReadIdentifier(dictionary.value(TGKeyCommandToolUUIDKey), mToolID);
    } else if (mType == TGCommandType::xtnlMisc) {
        mItemName = dictionary.value(TGKeyCommandItemNameKey).toString();
        ReadIdentifier(dictionary.value(TGKeyCommandXTNLUUIDKey), mPlugInID);
        mUserValue = Platform::ToInteger(dictionary.value(TGKeyCommandXUserIDKey));
    }
    // Must come last, since it needs the type, number, name and shortcuts that were read above.
    DeactivateInvalidLineWeightShortcut();
}

void TGKeyCommand::ReadMenuCommand(const QVariantMap& dictionary)
{
    mItemName = dictionary.value(TGKeyCommandItemNameKey).toString();
    // The stored number is the fallback for a name that the dictionary doesn't contain.
    mMenuCommand = MenuDictionary().value(dictionary.value(TGKeyCommandMenuSymbolicNameKey).toString(),
                                          Platform::ToInteger(dictionary.value(TGKeyCommandMenuCommandKey)));
    // For these commands the stored name is what identifies the item, so the title of whichever
    // item has the number now must not replace it. Other commands take the present title, if the
    // menu has one.
    const bool keepsName = IsLineWeightCommand() || IsSharedNumber(mMenuCommand);
    if (const TGMenuItem* const item = keepsName ? nullptr : CommandToMenuItem(mMenuCommand))
        mItemName = item->Title();
}

TGKeyCommand::operator QVariantMap() const
{
    QVariantList bindings;
    for (const TGShortcut& shortcut : mShortcuts)
        bindings.append(QVariantMap(shortcut));
    QVariantMap dictionary{{TGKeyCommandTypeKey, int(mType)}, {TGKeyCommandBindingsKey, bindings}};
    const auto putText = [&](QLatin1String key, const QString& text) {
        // Null texts are left out, such as the symbolic name of a number that has none. The number
        // written beside it then identifies the command when it is read.
        if (!text.isNull())
            dictionary.insert(key, text);
    };

    putText(TGKeyCommandSymbolicNameKey, CommandTypeDictionary().key(mType));
    if (IsMenuCommand()) {
        putText(TGKeyCommandItemNameKey, mItemName);
        dictionary.insert(TGKeyCommandMenuCommandKey, mMenuCommand);
        putText(TGKeyCommandMenuSymbolicNameKey, MenuDictionary().key(mMenuCommand));
    } else if (mType == TGCommandType::tool) {
        putText(TGKeyCommandToolNameKey, mItemName);
        putText(TGKeyCommandToolUUIDKey, mToolID.UUIDString().toLower());
    } else if (mType == TGCommandType::xtnlMisc) {
        putText(TGKeyCommandItemNameKey, mItemName);
        putText(TGKeyCommandXTNLUUIDKey, mPlugInID.UUIDString().toLower());
        dictionary.insert(TGKeyCommandXUserIDKey, mUserValue);
    }
    return dictionary;
}

bool TGKeyCommand::IsMenuCommand() const
{
    return mType == TGCommandType::menu || mType == TGCommandType::appleHiCommand;
}

QString TGKeyCommand::ItemPath() const
{
    if (mType == TGCommandType::menu)
        if (const QString path = TGMenuItemFullPathMatchingCommand(mMenuCommand); !path.isEmpty())
            return IsSharedNumber(mMenuCommand) ? path.section(u'▸', 0, -2) + u'▸' + mItemName : path;
    const QString name = mItemName.isEmpty() ? TGStringFromECommandType(mType) : mItemName;
    if (mType != TGCommandType::tool)
        return KeyCommandText(name);
    const TGPickboardItemRef tool = TGPickboard::GetToolByToolID(mToolID);
    return u"Tool▸"_qs + (tool ? tool->ToolDisplayName() : name);
}

void TGKeyCommand::AddShortcut(const TGShortcut& shortcut) const
{
    // Shortcuts are mutable and not part of the hash, so unlike SetEnabled() this needs no
    // SetChanged().
    if (std::ranges::count(mShortcuts, shortcut) == 0)
        mShortcuts.push_back(shortcut);
    else
        TGLog("Shortcut exists for this command");
}

bool TGKeyCommand::SetEnabled(bool enabled) const
{
    // The flag is part of SelfHashID(), so the change is announced; the cast is needed because
    // this method is const.
    const_cast<TGKeyCommand*>(this)->SetChanged();
    return std::exchange(mEnabled, enabled);
}

// Matching

bool TGKeyCommand::MatchesEvent(const Platform::Event& event) const
{
    const TGShortcut shortcut = ShortcutFromEvent(event);
    // Without the test for null, an event that yields no shortcut would match a null one in the
    // list.
    return !shortcut.Null() && std::ranges::count(mShortcuts, shortcut) > 0;
}

bool TGKeyCommand::MatchesMenuItem(qint64 command, const QString& title) const
{
    constexpr double kSameWeight = 1e-8;

    if (mType != TGCommandType::menu)
        return false;
    if (IsSharedNumber(command))
        return mMenuCommand == command && mItemName == title;
    // Unless both sides are line weights, the number alone decides.
    if (!IsLineWeightCommand() || !IsLineWeightNumber(command))
        return mMenuCommand == command;
    double own = 0;
    double items = 0;
    // The weights are compared, not the numbers: "1 in" matches "72 pt" whatever their places in
    // the table. The tolerance absorbs rounding from the conversion of units. If either name
    // spells no weight, there is no match.
    return LineWeightInPoints(own) && TGKeyCommand(command, title).LineWeightInPoints(items) &&
           std::abs(own - items) < kSameWeight;
}

// Line weights

bool TGKeyCommand::IsLineWeightCommand() const
{
    return mType == TGCommandType::menu && IsLineWeightNumber(mMenuCommand);
}

bool TGKeyCommand::LineWeightInPoints(double& weight) const
{
    const std::optional<double> spelled = IsLineWeightCommand() ? WeightSpelledBy(mItemName) : std::nullopt;
    // On failure the caller's value is left as it was.
    weight = spelled.value_or(weight);
    return spelled.has_value();
}

// A second call does nothing, because the shortcuts are gone by then and the name is not wrapped
// again.
bool TGKeyCommand::DeactivateInvalidLineWeightShortcut()
{
    if (!IsLineWeightCommand() || mShortcuts.empty() || WeightSpelledBy(mItemName))
        return false;
    QStringList keys;
    for (const TGShortcut& shortcut : std::exchange(mShortcuts, {}))
        keys.append(shortcut.Text());
    // One arg() call with three texts replaces all places in a single pass, so a "%3" inside the
    // old name is left alone.
    mItemName = KeyCommandText(u"Inactive line weight %1: %2 (previous keys: %3)"_qs)
                    .arg(QString::number(mMenuCommand), mItemName, keys.join(u", "));
    SetChanged();
    return true;
}

// Identity

bool TGKeyCommand::operator==(const TGKeyCommand& other) const
{
    // The menu number is left out, so two menu commands with the same name compare equal even if
    // their numbers differ.
    return mEnabled == other.mEnabled && mType == other.mType && mToolID == other.mToolID &&
           mItemName == other.mItemName && mPlugInID == other.mPlugInID && mUserValue == other.mUserValue;
}

quint64 TGKeyCommand::SelfHashID() const
{
    quint64 hash = 0;
    // Hashes the bytes of the value, so pass only plain numbers, flags or enums; strings and
    // identifiers go in as their own hash. The fields must stay the same as in operator==, or
    // equal commands would get different hashes.
    const auto add = [&hash](auto value) { hash = crc64(hash, &value, sizeof value); };
    add(mEnabled);
    add(mType);
    add(mToolID.Hash());
    add(quint64(qHash(mItemName)));
    add(mPlugInID.Hash());
    add(mUserValue);
    return hash;
}
