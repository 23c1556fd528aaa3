// Opens every window that the menus lead to, in the light theme, in the dark theme and with a large font, and
// finds text that is cut off. To save a picture of each window, set TESSAGRAM_WINDOW_PICTURES=FOLDER.

#include "Kitextras/Views.h"
#include "MenuWalk.h"
#include "Onlooker.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Layers/TGSheet.h"
#include "Tessagramdb/Text/CreateTextObject.h"

#include <QMenuBar>

#include <map>

namespace {

TGObject HatchedRoom()
{
    return HatchedShape(PolyShape({{100, 100}, {300, 100}, {300, 300}, {100, 100}}), TGHatchType::vector);
}

TGObject Caption(const QString& words)
{
    TGObject object;
    CreateTextObject(words, 12, false, false, 0, {100, 100}, object);
    return object;
}

struct EveryWindow : ThemedScenario
{
    void SelectOnly(const std::vector<TGObject>& objects)
    {
        db->SelectAll();
        PerformCommand(cmdClear, document);
        Given(objects);
        db->SelectAll();
    }

    /// Performs the enabled commands that should open a window and have not done so yet.
    void OpenEnabledItems(Onlooker& onlooker)
    {
        std::vector<qint64> commands;
        for (const TGMenuItem* const item : ItemsOf(*window->menuBar()))
            commands.push_back(item->Command());
        for (const qint64 command : commands) {
            const int seen = onlooker.Windows();
            if (waiting.contains(command))
                PerformCommand(command, document);
            player->Run();
            if (onlooker.Windows() > seen)
                waiting.erase(command);
        }
    }

    std::map<qint64, QString> waiting;
};

} // namespace

TEST_P(EveryWindow, ThatAnItemPromisesOpensAndShowsAllItsText)
{
    waiting = {{cmdAboutTessagram, u"About"_qs}, {cmdLoader, u"Plug-ins"_qs}, {cmdTessagramHelp, u"Help"_qs}};
    for (const MenuItem& row : MenuItems()) {
        if (const QString title = QString::fromUtf8(row.title);
            title.endsWith(u'…') && FindMenuItemMatchingCommand(AllMenuItems(window->menuBar()), row.command))
            waiting[row.command] = title;
    }
    waiting.erase(cmdEdit);               // edits a text on the canvas
    waiting.erase(cmdFind);               // only works while a text is edited
    waiting.erase(cmdFontShowTablePanel); // like these
    waiting.erase(cmdFontShowLinkPanel);
    waiting.erase(cmdModalMove); // opens a pane
    TGSymbolDataRef symbol;
    symbol.List().Append(db, HatchedRoom());
    db->AddSymbol(symbol);
    db->Sheets().push_back(CreateSheet(db, u"Plan"_qs));

    Onlooker onlooker(theme);
    for (const std::vector<TGObject>& objects :
         std::vector<std::vector<TGObject>>{{HatchedRoom(), Caption(u"Kitchn"_qs)},
                                            {HatchedRoom()},
                                            {LineShape({400, 100}, {500, 200})},
                                            {Caption(u"Hall"_qs)},
                                            {db->SymbolList()[0].Copy()}}) {
        SelectOnly(objects);
        OpenEnabledItems(onlooker);
    }
    for (const auto& [command, title] : waiting)
        ADD_FAILURE() << qPrintable(title) << " opened nothing";
}

TEST_P(EveryWindow, PanesShowAllTheirText)
{
    SelectOnly({HatchedRoom()});
    Onlooker onlooker(theme);
    for (const InspectorKind* const kind : InspectorCatalogue()) {
        const auto pane = kind->controllerWithDB(db);
        pane->view()->setWindowTitle(u"Pane "_qs + kind->name());
        pane->view()->show();
        player->Run();
        onlooker.LookAt(*pane->view());
    }
    onlooker.LookAt(*window);
}

// The large font must come first, since shared windows are created only once.
INSTANTIATE_TEST_SUITE_P(, EveryWindow, testing::Values("large", "light", "dark"));
