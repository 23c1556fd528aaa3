/*
 * Follows key commands from the key press to the file and back. Events made by hand are turned
 * into shortcuts and matched against the global list gTGkeyCmmds, and that list is saved,
 * reloaded, brought up to date from older versions and replaced by the defaults when the user's
 * file is unusable. The fixture resets the list and removes the user's file before each of its
 * tests, because they change both. The last two tests need no fixture, since they read the
 * flattened text and the older line-based format into lists of their own.
 */
#include "BMUtilities/ApplicationFiles.h"
#include "Platform/PropertyList.h"
#include "Platform/ReplaceFile.h"
#include "Tessagramdb/Commands/KeyCommandList.h"
#include "Tessagramdb/Commands/KeyCommandTexts.h"

#include <QKeyEvent>
#include <QTemporaryDir>

#include <gmock/gmock.h>

#include <sstream>

using testing::ElementsAre;
using Event = Platform::Event;
using Type = TGCommandType;

namespace {

Event Pressed(int key, Qt::KeyboardModifiers modifiers = {})
{
    return Platform::EventFrom(QKeyEvent(QEvent::KeyPress, key, modifiers));
}

/// A key that types something else with Shift.
Event Shifted(const QString& text, const QString& plainText, Event::Modifiers others = {})
{
    return {.type = Event::Type::KeyDown,
            .modifiers = others | Event::Shift,
            .text = text,
            .plainText = plainText};
}

// Keeps the order and any repeats, so a comparison also fails when the right commands come in the
// wrong order.
std::vector<Type> TypesOf(const TGKeyCommandList& list)
{
    std::vector<Type> types;
    for (const TGKeyCommandRef& command : list)
        types.push_back(command->Type());
    return types;
}

// Uses the same map form that goes into the file, so two lists made of different command objects
// can be compared by content.
QVariantList Stored(const TGKeyCommandList& list)
{
    QVariantList entries;
    for (const TGKeyCommandRef& command : list)
        entries.append(QVariantMap(*command));
    return entries;
}

TGKeyCommandRef Bound(const TGKeyCommand& command, TGShortcut shortcut)
{
    command.AddShortcut(shortcut);
    return TGKeyCommandRef(command);
}

struct KeyCommands : testing::Test
{
    // The members below are initialised before this body runs, so usersFile is already set.
    // Without the removal, a test could load what an earlier one saved.
    KeyCommands()
    {
        TGKeyCommand::LoadDefaultKeyCommands();
        QFile::remove(usersFile);
        QFile::remove(usersFile + u".damaged"_qs);
    }

    // Writes to the one file in the temporary folder, so a second call replaces what the first one
    // wrote and returns the same URL.
    QUrl Written(int version, const TGKeyCommandList& list)
    {
        Platform::PropertyList::WriteFile(
            file.toLocalFile(), QVariantMap{{u"version"_qs, version}, {u"commands"_qs, Stored(list)}});
        return file;
    }

    // Must stay ahead of file, whose path is built from it. The folder and its contents go away
    // with the fixture.
    QTemporaryDir folder;
    const QUrl file = QUrl::fromLocalFile(folder.filePath(u"mine.keys"_qs));
    const QString usersFile = FindPrefsFile(u"Key Commands.keys"_qs).toLocalFile();
};

} // namespace

TEST_F(KeyCommands, NoDefaultNamesACharacterThatNeedsShift)
{
    for (const TGKeyCommandRef& command : gTGkeyCmmds) {
        for (const TGShortcut& shortcut : command->Shortcuts()) {
            const QChar character = shortcut.Character();
            // Numeric keypads and many keyboards have a plus key that doesn't need Shift.
            if (character <= u' ' || character > u'~' || character == u'+')
                continue;
            // Qt numbers letter keys by their capitals, so 'g' has to become Key_G. Shift must
            // lead back to the character in the default: one stored as '}' would come back as ']'
            // and fail.
            const Event shifted = Pressed(character.toUpper().unicode(), Qt::ShiftModifier);
            EXPECT_EQ(ShortcutFromEvent(shifted).Character(), shortcut.Character())
                << qPrintable(shortcut.Text());
        }
    }
}

TEST_F(KeyCommands, KeysOfTheKeyboardFindTheirDefaultsInOrder)
{
    // An empty list means that no command may answer. Where several do, the order counts: Enter on
    // the keypad gives lastTool before invokeEnter. The 1 of the keypad is a different key from
    // the 1 above the letters, while a 1 that needs Shift, as on keyboards where the plain key
    // types '&', still counts as a plain 1.
    const std::pair<Event, std::vector<Type>> cases[] = {
        {Pressed(Qt::Key_Percent, Qt::ShiftModifier), {Type::snapPercent}},
        {Pressed(Qt::Key_G, Qt::ShiftModifier), {Type::snapGrid}},
        {Pressed(Qt::Key_Up), {Type::nudgeUp}},
        {Pressed(Qt::Key_Plus, Qt::ControlModifier), {Type::zoomInNow}},
        {Pressed(Qt::Key_Plus, Qt::ControlModifier | Qt::ShiftModifier), {Type::zoomInNow}},
        {Pressed(Qt::Key_1), {Type::zoomInNow}},
        {Pressed(Qt::Key_1, Qt::KeypadModifier), {Type::selectObjectSidebarItem}},
        {Pressed(Qt::Key_Space), {Type::livePan}},
        {Pressed(Qt::Key_Enter, Qt::KeypadModifier), {Type::lastTool, Type::invokeEnter}},
        {Pressed(Qt::Key_Backtab, Qt::ShiftModifier), {Type::invokeToolOptionsInspector}},
        {Pressed(Qt::Key_Tab, Qt::MetaModifier), {Type::invokeToolOptionsPopover}},
        {Pressed(Qt::Key_Alt, Qt::ControlModifier), {Type::liveZoom}},
        {Shifted(u"1"_qs, u"&"_qs), {Type::zoomInNow}},
        {Shifted(u"3"_qs, u"3"_qs), {Type::previousViewNow}}, // without Shift a letter that X11 doesn't tell
        {Shifted(u"+"_qs, u"1"_qs, Event::Ctrl), {Type::zoomInNow}},
        {Shifted(u"+"_qs, u"="_qs, Event::Ctrl | Event::Keypad), {}},
        {Shifted(u"-"_qs, u"-"_qs, Event::Ctrl), {}}, // with Ctrl, the system doesn't report an underscore
        {Shifted(u"\b"_qs, QChar(char16_t(kBackspaceCharacter))), {}},
        {Shifted(u"f"_qs, u"f"_qs), {}}, // with Caps Lock
        {Pressed(Qt::Key_VolumeUp, Qt::AltModifier), {}},
        {Event(), {}},
    };
    for (const auto& [event, types] : cases)
        EXPECT_EQ(TypesOf(TGKeyCommand::CommandsMatchingEvent(event)), types) << qPrintable(event.plainText);

    // The brace is what Shift makes of the bracket key, so the shortcut found is named by the
    // bracket and keeps Shift as a modifier.
    const Event toFront = Pressed(Qt::Key_BraceRight, Qt::ControlModifier | Qt::ShiftModifier);
    TGKeyCommandRef found;
    ASSERT_TRUE(TGKeyCommand::FindCommand(toFront, found));
    EXPECT_EQ(found->MenuCommand(), cmdBringToFront);
    EXPECT_EQ(KeyTextOf(found), u"Ctrl+Shift+]"_qs);

    // The switch stops lookups by event and by tool, but not the one by shortcuts. It is static
    // state that outlives this test, so it has to be turned on again.
    TGKeyCommand::DisableCommandProcessing();
    EXPECT_TRUE(TGKeyCommand::CommandsMatchingEvent(toFront).empty());
    EXPECT_FALSE(FindKeyCommandsMatchingToolID(zoomToolID));
    EXPECT_THAT(TGKeyCommand::CommandsMatchingShortcuts(found->Shortcuts()), ElementsAre(found));
    TGKeyCommand::EnableCommandProcessing();
    EXPECT_TRUE(FindKeyCommandsMatchingToolID(zoomToolID));
}

TEST_F(KeyCommands, LineWeightsGoByTheWeightInTheirName)
{
    // The second value is the weight in points, or -1 where the name must be refused. 0.5 mm is
    // 0.5 / 25.4 * 72 = 1.417 points and 0.25 in is 0.25 * 72 = 18. A number without a unit, a
    // negative one and one too large for a double are refused.
    const std::pair<const char*, double> weights[] = {
        {"0,5 mm", 1.4173228346456694},
        {"0.25 in", 18},
        {" 2pt", 2},
        {"3", -1},
        {"-1 pt", -1},
        {"1e999 pt", -1},
        {"Hairline", -1},
    };
    for (const auto& [name, points] : weights) {
        // Starts at the value expected of the refused names, so those rows also require that a
        // failure leaves no other number behind.
        double weight = -1;
        EXPECT_EQ(TGKeyCommand(1903, QString::fromUtf8(name)).LineWeightInPoints(weight), points >= 0)
            << name;
        EXPECT_DOUBLE_EQ(weight, points) << name;
    }
    const TGKeyCommand half(1903, u"0.5 pt"_qs);
    // The weight decides, not the number of the command: 1907 matches because 0,50 pt is 0.5 pt,
    // and 1903 does not because the weight differs.
    EXPECT_TRUE(half.MatchesMenuItem(1907, u"0,50 pt"_qs));
    EXPECT_FALSE(half.MatchesMenuItem(1903, u"0.75 pt"_qs));

    // A line weight whose name gives no weight stays in the list but loses its shortcut, and the
    // old key is kept as text in its name.
    TGKeyCommand::LoadKeyCmmds(
        Written(1083, {Bound(TGKeyCommand(1903, u"Hairline"_qs), {Event::Alt, u'1'})}));
    EXPECT_EQ(gTGkeyCmmds.at(0)->Name(), u"Inactive line weight 1903: Hairline (previous keys: Alt+1)"_qs);
    EXPECT_TRUE(gTGkeyCmmds[0]->Shortcuts().empty());
    // Loading wrote the converted list back to the file it came from, so the file already holds
    // the new name.
    EXPECT_EQ(Platform::PropertyList::ReadFile(file.toLocalFile()).toMap()[u"commands"_qs],
              Stored(gTGkeyCmmds));
}

TEST_F(KeyCommands, WhatIsSavedIsLoadedAgain)
{
    AddCommand(Bound(TGKeyCommand(TGUUID(), -7, u"Activate Layer"_qs), {Event::Meta, kF1Character}));
    AddCommand(gTGkeyCmmds.front());
    RemoveCommand(FindKeyCommandsMatchingType(Type::redraw));
    FindKeyCommandsMatchingToolID(zoomToolID)->SetShortcuts({{0, u'z'}});
    const QVariantList before = Stored(gTGkeyCmmds);
    // The new command adds one, adding the front command again adds nothing and removing redraw
    // takes one away, which leaves the number of the defaults.
    ASSERT_EQ(before.size(), qsizetype(DefaultKeyCommands().size()));
    ASSERT_TRUE(TGKeyCommand::SaveKeyCmmds());

    // Emptied first, so that what is compared afterwards can only have come from the file.
    gTGkeyCmmds.clear();
    TGKeyCommand::LoadKeyCmmds();
    EXPECT_EQ(Stored(gTGkeyCmmds), before);
    // The path lies below a regular file, where nothing can be created, so saving has to report
    // failure.
    EXPECT_FALSE(TGKeyCommand::SaveKeyCmmds(QUrl::fromLocalFile(usersFile + u"/below"_qs)));
}

TEST_F(KeyCommands, WhatAnotherProgramHasStoredIsTakenOverBeforeKeysAreChanged)
{
    ASSERT_TRUE(TGKeyCommand::SaveKeyCmmds());
    // The stored file is the one just saved here, so there is nothing to take over.
    EXPECT_FALSE(FollowStoredKeyCommands());
    const QUrl theirs = Written(1083, {Bound(TGKeyCommand(Type::layerUp), {0, u'u'})});
    // QFile::copy does not overwrite, so the old file must go first.
    QFile::remove(usersFile);
    ASSERT_TRUE(QFile::copy(theirs.toLocalFile(), usersFile));
    EXPECT_TRUE(FollowStoredKeyCommands());
    EXPECT_THAT(TypesOf(gTGkeyCmmds), ElementsAre(Type::layerUp));
    // Taking the file over also makes it the known state, so a second call finds no change.
    EXPECT_FALSE(FollowStoredKeyCommands());
}

TEST_F(KeyCommands, OlderVersionsAreBroughtUpToDateOrGiveWay)
{
    const TGKeyCommandList own{Bound(TGKeyCommand(Type::livePan), {0, u'h'}),
                               Bound(TGKeyCommand(Type::layerUp), {0, u'u'})};
    // Coming from version 1082, livePan loses its own 'h' for the default Space and moves behind
    // layerUp, and the two other live commands are added after it. layerUp is kept.
    TGKeyCommand::LoadKeyCmmds(Written(1082, own));
    EXPECT_THAT(TypesOf(gTGkeyCmmds),
                ElementsAre(Type::layerUp, Type::livePan, Type::liveZoom, Type::liveEyeDropper));
    EXPECT_EQ(KeyTextOf(gTGkeyCmmds[1]), u"Space"_qs);

    EXPECT_FALSE(TGKeyCommand::LoadKeyCmmds(Written(1201, own)));
    EXPECT_EQ(gTGkeyCmmds.size(), 4u) << "the file of somebody else changes nothing";
    // The same file that was refused by URL now stands in the user's place. There the defaults
    // take over, and the original is kept whole beside it under another name.
    ASSERT_TRUE(QFile::copy(file.toLocalFile(), usersFile));
    TGKeyCommand::LoadKeyCmmds();
    EXPECT_EQ(gTGkeyCmmds.size(), DefaultKeyCommands().size());
    EXPECT_TRUE(QFile::exists(usersFile));
    EXPECT_EQ(QFile(usersFile + u".other-version"_qs).size(), QFile(file.toLocalFile()).size());
}

TEST_F(KeyCommands, AWrongOrDamagedFileDestroysNothing)
{
    // A list of two is easily told from the defaults, so a failed load that replaced it would
    // show.
    gTGkeyCmmds.resize(2);
    Platform::ReplaceFile(file.toLocalFile(), "Dear diary");
    EXPECT_FALSE(TGKeyCommand::LoadKeyCmmds(file));
    EXPECT_EQ(gTGkeyCmmds.size(), 2u);
    EXPECT_TRUE(QFile::exists(file.toLocalFile()));
    EXPECT_FALSE(QFile::exists(usersFile));

    // The text breaks off inside a tag's content after 7 + 6 + 5 + 3 = 21 bytes, and the copy set
    // aside must have all 21.
    Platform::ReplaceFile(usersFile, "<plist><dict><key>ver");
    TGKeyCommand::LoadKeyCmmds();
    EXPECT_EQ(gTGkeyCmmds.size(), DefaultKeyCommands().size());
    EXPECT_EQ(QFile(usersFile + u".damaged"_qs).size(), 21);
}

TEST(MultipleCommand, StopsAtWhatCannotBeReadWhole)
{
    TGKeyCommandList list;
    // A name follows its length: 6 covers "0.5 pt", and 2 covers é, which takes two bytes in
    // UTF-8, so lengths count bytes. The last entry claims far more than is left; it is dropped
    // and the three before it stay.
    UnflattenMultipleCommand(
        u"*M 1000000000 2 1903 6 0.5 pt 18 47 %1\n5 2 é 1 99999999999 Line"_qs.arg(zoomToolID.UUIDString()),
        list);
    ASSERT_THAT(TypesOf(list), ElementsAre(Type::menu, Type::redraw, Type::xtnlMisc));
    EXPECT_TRUE(list[0]->MatchesMenuItem(1900, u"0.5 pt"_qs));
    EXPECT_EQ(list[2]->PlugInID(), TGUUID(zoomToolID));
    EXPECT_EQ(list[2]->Name(), u"é"_qs);
}

TEST(LegacyKeyCommands, ComeWithTheNumbersAndNamesOfToday)
{
    // An entry is a type, for some types a name, a line of numbers and a line of modifiers, with
    // blank lines between entries allowed. The eighth entry ends after its name, so the list has
    // seven.
    std::istringstream file("\n1000000000\n\n"
                            "Snap, Grid\n71 5\nShift\n"
                            "Menu Command\nCopy\n1668247673 99 8\n\nCommand Option\n"
                            "Apple Command\nPaste Special\xC9\n1 118 9\nControl\n"
                            "Menu Command\nArea\n520 0 0\nNone\n"
                            "Tool\nChamfer Tool\n99 8\nNone\n"
                            "XTNL Misc\nActivate Layer\n3 -4 97 0\nNone\n"
                            "Invoke Edit Window\n9 48\nNone\n"
                            "Menu Command\nCut short\n");
    const TGKeyCommandList list = ReadCommandsFromStream(file);
    ASSERT_THAT(TypesOf(list), ElementsAre(Type::snapGrid, Type::menu, Type::menu, Type::menu, Type::tool,
                                           Type::xtnlMisc, Type::invokeEditWindow));
    // 71 is the code of a capital G; the shortcut holds the small letter and leaves Shift to the
    // modifiers.
    EXPECT_THAT(list[0]->Shortcuts(), ElementsAre(TGShortcut(Event::Shift, u'g')));
    EXPECT_EQ(list[1]->MenuCommand(), cmdCopy);
    EXPECT_EQ(KeyTextOf(list[1]), u"Ctrl+Alt+C"_qs);
    // An entry of type Apple Command becomes an ordinary menu command, and old names and numbers
    // such as Area with 520 are exchanged for the present ones.
    EXPECT_EQ(list[2]->MenuCommand(), cmdPasteOptions);
    EXPECT_EQ(list[3]->MenuCommand(), cmdPlaceArea);
    EXPECT_EQ(list[3]->Name(), u"Place Area"_qs);
    EXPECT_EQ(list[4]->ItemPath(), u"Tool▸Chanfer"_qs);
    EXPECT_EQ(list[5]->UserValue(), -4);
}
