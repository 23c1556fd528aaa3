// Every menu number and default key must do something, and every setting that has an effect must have a
// control. The exceptions are listed here.

#include "Harness/ProgramSources.h"
#include "Scenario.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagramdb/Commands/KeyCommandList.h"

#include <QRegularExpression>
#include <QSet>

namespace {

// Compares what the program offers by number, key or setting with what its code responds to. Two
// tests look up the numbers of the menu dictionary and the default keys among the commands and
// submenus; the dictionary may also contain numbers from the ranges listed here, but a default key
// may not. The other two search the text of the sources with regular expressions: a name that is
// used outside its store must also be set outside it, or be listed as fixed. They therefore depend
// on how calls are spelled, and a new way of writing them needs a new pattern.
struct Left
{
    qint64 first;
    // Belongs to the range, so a single number has the same first and last.
    qint64 last;
    // For the reader of the table; the tests do not print it.
    const char* reason;
};

/// Menu numbers without a command. Old files and keyboard shortcuts may contain them.
constexpr Left kLeftOut[] = {
    {0, 0, "no command"},
    {2, 2, "a button of dialogs"},
    {4, 4, "only its name is known"},
    {7, 8, "the desktop's"},
    {12, 13, "a document has one window of its own"},
    {21, 21, "plug-ins are loaded at the start"},
    {26, 36, "the desktop's, and its file panels'"},
    {42, 42, "the desktop's"},
    {50, 50, "in the window of keyboard shortcuts"},
    {102, 104, "only their names are known"},
    {109, 112, "Paste and Paste Options do it"},
    {176, 181, "in the print dialog"},
    {260, 272, "Align and Rotate have a command for each way"},
    {298, 298, "a dividing line"},
    {322, 324, "items of the menu of views"},
    {340, 342, "in the menu of scales"},
    {360, 366, "only their names are known; Drawing Setup has a command for each page"},
    {524, 527, "Group, Create Symbol and Convert Options do it"},
    {538, 538, "a tool"},
    {560, 565, "only their names are known"},
    {650, 652, "in the preferences"},
    {700, 705, "publishing is gone from the desktops that had it"},
    {800, 800, "another number for Previous View"},
    {923, 923, "the sidebar has no tab for it"},
    {994, 994, "only its name is known"},
    {1000, 1007, "there are no such pages"},
    {1040, 1054, "controls of panes"},
    {1087, 1090, "only their names are known"},
    {1250, 1252, "in the window of keyboard shortcuts"},
    {1626, 1626, "only its name is known"},
    {1629, 1640, "held keys, which are no commands"},
    {1646, 1649, "held keys, or only their names are known"},
    {1653, 1670, "items of context menus, or only their names are known"},
    {1698, 1698, "only its name is known"},
    {1800, 1803, "parts of the menu of stationery"},
    {2534, 2534, "only its name is known"},
    {3700, 4001, "in the menu of windows, and in the window of text styles"},
    {5000, 5000, "a grid in a menu"},
    {6000, 6000, "a grid in a menu"},
    {7000, 7000, "a grid in a menu"},
    {8000, 8000, "a grid in a menu"},
    {9000, 9000, "a grid in a menu"},
    {10005, 10005, "lists have a menu"},
    {10007, 10007, "line spacing has a menu"},
    {10101, 10119, "sizes go by their names"},
    {10300, 10358, "the styles are switches"},
    {10421, 10421, "the same as the usual spacing"},
    {10450, 10452, "a switch; there are no other ligatures"},
    {10513, 10513, "only its name is known"},
    {10600, 10600, "in the pane of attributes"},
    {11001, 11005, "in the window of sheets"},
    {11300, 11499, "in the menu of sheets"},
    {23000, 23002, "the desktop's"},
    {23050, 23084, "the desktop's: there are no tabs"},
    {23150, 23282, "each bar has one switch"},
    {23300, 23300, "Fit Selection does it"},
    {23750, 23753, "in the pane for moving"},
    {24100, 27000, "only the beginnings of ranges"},
    {28600, 28900, "in the pane of attributes"},
    {31000, 31001, "only their names are known"},
    {34000, 37000, "in the panes of shadows and labels"},
    {39000, 39152, "in Drawing Setup, and in the window of area labels"},
    {40000, 40100, "for developers of other systems"},
    {40101, 40153, "in the pane of dimensions"},
    {40900, 40903, "in the editor of attribute styles"},
    {41000, 41000, "a grid in a menu"},
    {45000, 47001, "in the window of area labels"},
    {60000, 60100, "only their names are known"},
    {100000, 100642, "menus, which open"},
    {cmdNone, cmdNone, "no command"},
};

// A number that opens a submenu counts as well, although no command belongs to it.
bool IsCarriedOut(qint64 number)
{
    return FindCommand(number) || FindSubmenuOfItem(number);
}

bool IsLeftOut(qint64 number)
{
    // Both ends count: 26, 30 and 36 all fall into the range from 26 to 36. The ranges need no
    // order, since they are tried one after the other.
    return std::ranges::any_of(
        kLeftOut, [&](const Left& range) { return number >= range.first && number <= range.last; });
}

/// Settings that have an effect, but no control.
const QMap<QString, QString> kFixed{
    {u"SnapApertureTempPoints"_qs,
     u"it keeps the points of an entry apart from those that are snapped to"_qs},
    {u"FilletExtend"_qs, u"a fillet always reaches its lines"_qs},
    {u"PasteSpecialPasteAtMouse"_qs, u"Paste at Pointer is a command of its own"_qs},
    {u"PrintColorHandling"_qs, u"only old drawings bring it along"_qs},
    {u"GuideLineList"_qs, u"a part of the drawing, and no setting"_qs},
    {u"WasReadWhole"_qs, u"it tells of the file, and is no setting"_qs},
};

/// Finds all matching names in the source files, except in those that store the settings.
QSet<QString> Found(const char* pattern, const QStringList& storedIn)
{
    // A set, since a name may occur in many places and only its presence matters.
    QSet<QString> names;
    // The sources are read on the first call and kept for the later ones.
    static const QMap<QString, QString> sources = ProgramSources();
    const QRegularExpression expression(QString::fromLatin1(pattern));
    for (const auto& [path, text] : sources.asKeyValueRange()) {
        // Compares the beginnings of paths, so an entry can be a folder, a single file or the
        // common start of several files. Without this, the code that stores a setting would count
        // as its use and as its control.
        if (std::ranges::any_of(storedIn, [&](const QString& own) { return path.startsWith(own); }))
            continue;
        // Takes the first group of the pattern, so each pattern needs exactly the name in it,
        // without any prefix such as Set.
        for (const QRegularExpressionMatch& match : expression.globalMatch(text))
            names << match.captured(1);
    }
    return names;
}

using EverythingIsReached = Scenario;

} // namespace

TEST_F(EverythingIsReached, EveryMenuNumberHasACommandOrAReason)
{
    // Goes through all numbers even after a failure, so that one run reports each number that is
    // missing.
    for (const auto& [name, number] : MenuDictionary().asKeyValueRange())
        EXPECT_TRUE(IsCarriedOut(number) || IsLeftOut(number)) << number << ' ' << name.toStdString();
}

TEST_F(EverythingIsReached, EveryDefaultKeyDoesSomething)
{
    for (const TGKeyCommandRef& key : DefaultKeyCommands()) {
        SCOPED_TRACE(key->ItemPath().toStdString());
        // The type of a key decides which of its values counts: a menu key holds a command number,
        // a tool key a tool.
        if (key->Type() == TGCommandType::menu)
            EXPECT_TRUE(IsCarriedOut(key->MenuCommand())) << key->MenuCommand();
        else if (key->Type() == TGCommandType::tool)
            EXPECT_TRUE(TGPickboard::GetToolByToolID(key->ToolID()));
        else if (const qint64 command = CommandOfKeyType(key->Type()))
            EXPECT_TRUE(IsCarriedOut(command)) << command;
    }
}

TEST_F(EverythingIsReached, EveryPreferenceThatIsObeyedCanBeSet)
{
    const QStringList store{u"Tessagramdb/Preferences/"_qs};
    // Finds names behind one of three qualifiers, so TGUserDefaults::FilletRadius() yields
    // FilletRadius. A call of a setter yields a name that begins with Set, which does no harm, as
    // only names from the table are looked up.
    const QSet<QString> obeyed = Found(R"(\b(?:TGUserDefaults|Defaults|P)::(\w+)\b)", store);
    // A control shows itself either by PREFERRED(Name or by a call of SetName.
    const QSet<QString> set = Found(R"(\b(?:PREFERRED\(|Set)(\w+)\b)", store);
    // If the pattern or the paths no longer fitted, nothing would be found and each preference
    // would pass as not obeyed.
    ASSERT_GT(obeyed.size(), 100);
// The included table calls this macro once for each preference, so every row becomes an
// expectation of its own. Only the name is used here. A preference passes if it is not obeyed, if
// something sets it, or if it is listed as fixed.
#define PREFERENCE(TYPE, NAME, DEFAULT)                                                                      \
    EXPECT_TRUE(!obeyed.contains(QStringLiteral(#NAME)) || set.contains(QStringLiteral(#NAME)) ||            \
                kFixed.contains(QStringLiteral(#NAME)))                                                      \
        << #NAME;
#include "Tessagramdb/Preferences/PreferenceTable.inc"
#undef PREFERENCE
}

TEST_F(EverythingIsReached, EverySettingOfADrawingThatIsObeyedCanBeSet)
{
    // The header must stay first, because the names of the settings are read from it below.
    const QStringList store{u"Tessagramdb/DB/TGDB.h"_qs, u"Tessagramdb/DB/TGDBSettings"_qs,
                            u"Tessagramdb/Files/"_qs};
    // Matches a member of any object, not just of the drawing. A setting that shares its name with
    // a member of another class therefore counts as obeyed, and then needs a control or an entry
    // in the list.
    const QSet<QString> obeyed = Found(R"((?:->|\.|TGDB::)(\w+)\b)", store);
    const QSet<QString> set = Found(R"(\bSet(\w+)\b)", store);
    const QString header = ProgramSources().value(store.front());
    // The settings are taken from the declared setters: void SetGridSnap( would yield GridSnap.
    const QRegularExpression setter(u"void Set(\\w+)\\("_qs);
    // Without a match the loop would not run at all, and the test would pass without having
    // checked anything.
    ASSERT_TRUE(setter.match(header).hasMatch());
    for (const QRegularExpressionMatch& match : setter.globalMatch(header)) {
        const QString name = match.captured(1);
        EXPECT_TRUE(!obeyed.contains(name) || set.contains(name) || kFixed.contains(name))
            << name.toStdString();
    }
}
