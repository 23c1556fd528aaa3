/*
 * Fills the menus for arrows, dashes, line weights and attribute styles from the attribute tables,
 * and sets the check marks for line caps and joins. An item's command is a base number plus its
 * index in the table, and choosing it calls the caller's function with that command or index. The
 * menus for arrows, dashes and styles are rebuilt from empty, while the line weight menu is
 * updated in place. Its check mark comes from the attributes last given to
 * SetCheckedMenuAttributes, so these must be set before the menu is updated.
 */
#include "Tessagramdb/Attributes/Tables/AttributeMenus.h"

#include "BMUtilities/SystemExtensions.h"
#include "Kitextras/Strings.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Attributes/TGAttributeStyle.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/StringTable.h"

#include <QMenu>

#include <cmath>

namespace {

// Shared by all menus and replaced as a pair. While the attributes are null, the line weight menu
// checks a weight of 1.
TGSharedResource<TGAttributeRec> sMenuAttributes;
quint32 sMenuCapabilities = 0;

struct ItemText
{
    qint64 command;
    const char* text;
    bool isNumbered;
};

constexpr ItemText kItemTexts[] = {
    {cmdRemoveDash, "Solid Line", false},
    {cmdNoArrow, "Remove Arrows", false},
    {cmdArrowAtStart, "Arrow at Start", false},
    {cmdArrowAtEnd, "Arrow at End", false},
    {cmdArrowAtBoth, "Arrow at Both", false},
    {cmdFirstDash, "Dash", true},
    {cmdArrow, "Arrow", true},
    {cmdPenColor, "Pen Color", true},
    {cmdPenPattern, "Pen Pattern", true},
    {cmdFillColor, "Fill Color", true},
    {cmdFillPattern, "Fill Pattern", true},
    {cmdHatchPattern, "Hatch Pattern", true},
    {cmdShadowColor, "Shadow Color", true},
    {cmdLiveAreaColor, "Live Area Color", true},
    {cmdHatchColor, "Hatch Color", true},
};

/// The menu takes ownership of the item.
void Insert(QMenu* menu, QAction* before, TGMenuItem* item)
{
    // QMenu::insertAction does not take ownership, so the parent is set here. If `before` is null,
    // the item goes to the end.
    item->setParent(menu);
    menu->insertAction(before, item);
}

void Remove(QMenu* menu, QAction* item)
{
    // The action leaves the list at once, so the positions after it shift down by one even though
    // deletion waits. An item with another parent is only taken out of the menu.
    menu->removeAction(item);
    if (item->parent() == menu)
        item->deleteLater(); // deferred, since this may be the item being triggered
}

/// Creates items with a picture, if the application has registered an item class with this name.
class SampleItems
{
public:
    SampleItems(QMenu* menu, const char* itemClass, const TGMenuChoice& choose)
        : mMenu(menu), mClass(QString::fromLatin1(itemClass)), mChoose(choose)
    {
        // Creating this object empties the menu, so it must come before any other item is added.
        menu->clear();
    }

    void Add(qint64 firstCommand, unsigned index = 0) const
    {
        std::unique_ptr<TGMenuItem> item = MenuItemClasses().Make(mClass);
        if (!item)
            item = std::make_unique<TGMenuItem>();
        // The title is looked up by the base command and the index, while the item sends their
        // sum: index 2 on cmdFirstDash shows "Dash 2" and sends cmdFirstDash + 2.
        const qint64 command = firstCommand + index;
        item->SetTitle(GetSpecialMenuItemText(firstCommand, index));
        item->SetCommand(command);
        // Copies the function, because the item outlives this object and the reference it holds.
        item->SetAction([choose = mChoose, command] { choose(command); });
        Insert(mMenu, nullptr, item.release());
    }

private:
    QMenu* mMenu;
    QString mClass;
    // A reference, so this object must not outlive the function it was given.
    const TGMenuChoice& mChoose;
};

} // namespace

std::pair<TGSharedResource<TGAttributeRec>, quint32> CheckedMenuAttributes()
{
    return {sMenuAttributes, sMenuCapabilities};
}

void SetCheckedMenuAttributes(const TGSharedResource<TGAttributeRec>& attributes, quint32 capabilities)
{
    sMenuAttributes = attributes;
    sMenuCapabilities = capabilities;
}

QString GetSpecialMenuItemText(qint64 command, unsigned index)
{
    const auto numbered = [index](const QString& text) {
        return QStringLiteral("%1 %2").arg(text).arg(index);
    };
    // `command` must be a base from the table, not a base plus an index. The index is ignored for
    // texts that are not numbered; an unknown base is logged and gets a placeholder title.
    for (const ItemText& item : kItemTexts) {
        if (item.command == command)
            return item.isNumbered ? numbered(AttributeText(item.text)) : AttributeText(item.text);
    }
    TGLogError("Not handled. commandBase: %lld.", command);
    return numbered(LocalizedText(QStringLiteral("GetSpecialMenuItemText - Unknown commandBase")));
}

void UpdateArrowMenu(QMenu* menu, const TGMenuChoice& choose)
{
    const SampleItems items(menu, "TGArrowMenuItem", choose);
    for (const qint64 command : {cmdNoArrow, cmdArrowAtStart, cmdArrowAtEnd, cmdArrowAtBoth})
        items.Add(command);
    menu->addSeparator();
    for (unsigned i = 0; i < GArrowTable()->size(); ++i)
        items.Add(cmdArrow, i);
}

void UpdateDashMenu(QMenu* menu, const TGMenuChoice& choose)
{
    const SampleItems items(menu, "TGDashMenuItem", choose);
    items.Add(cmdRemoveDash);
    for (unsigned i = 0; i < GDashTable()->size(); ++i)
        items.Add(cmdFirstDash, i);
}

void UpdateLineWeightMenu(QMenu* menu, const TGMenuChoice& choose)
{
    constexpr double kSameSize = 0.001;
    const double checkedSize = sMenuAttributes ? sMenuAttributes->PenSize() : 1;
    const auto table = GPenTable();
    for (qsizetype i = 0; i < qsizetype(table->size()); ++i) {
        const qint64 command = cmdLineWt + i;
        QAction* const present = menu->actions().value(i);
        auto* item = dynamic_cast<TGMenuItem*>(present);
        // After each pass, position i holds the item with command cmdLineWt + i. A matching item
        // is reused; otherwise the action there is replaced, or an item is appended if the menu is
        // too short.
        if (!item || item->Command() != command) {
            if (present)
                Remove(menu, present);
            item = new TGMenuItem(QString(), command);
            Insert(menu, menu->actions().value(i), item);
        }
        const TGPenRecord& pen = *(*table)[i];
        item->SetTitle(pen.PenString());
        item->SetAction([choose, command] { choose(command); });
        item->setCheckable(true);
        // Compares points whatever the pen's unit is: with 1 as the checked size, 1.0005 is
        // checked and 1.002 is not.
        item->setChecked(std::abs(pen.PenSize() - checkedSize) < kSameSize);
    }
    // Drops what is left beyond the table: with 3 weights and 5 actions, positions 3 and 4 go. mid
    // returns a copy, so removing actions does not disturb the loop.
    for (QAction* item : menu->actions().mid(qsizetype(table->size())))
        Remove(menu, item);
}

void UpdateAttributeStylesMenu(QMenu* menu, const TGAttributeStyleActions& actions)
{
    const auto add = [menu](const QString& title, qint64 command, TGMenuItem::Action action) {
        auto* item = new TGMenuItem(title, command, std::move(action));
        Insert(menu, nullptr, item);
        return item;
    };
    menu->clear();
    menu->setToolTipsVisible(true);
    add(AttributeText("Save Style…"), cmdNewAttrStyle, actions.save);
    const auto table = GAttrStylesTable();
    if (table->empty())
        return;
    menu->addSeparator();
    add(AttributeText("Hold Super to edit, Ctrl to delete."), 0, {})->setEnabled(false);
    for (unsigned long i = 0; i < table->size(); ++i) {
        const QString name = (*table)[i]->Name();
        // Binds a copy of the action to the style's index, since the item outlives this call. The
        // index is a position in the table, so the menu must be rebuilt when styles are added,
        // removed or reordered.
        const auto onStyle = [i](const TGAttributeStyleActions::OnStyle& action) {
            return [action, i] { action(i); };
        };
        add(name, cmdFirstAttrStyle + qint64(i), onStyle(actions.select))
            ->setToolTip(LiteralText(AttributeText("Hold Super to edit, Ctrl to remove '%1'.").arg(name)));
        // Each style gives three items with separate command bases; this one and the next are
        // alternates, tied to a modifier key.
        add(AttributeText("Edit \"%1\".").arg(name), cmdFirstAttrStyleEdit + qint64(i), onStyle(actions.edit))
            ->SetAlternate(BMU::kOptionKey);
        add(AttributeText("Delete \"%1\".").arg(name), cmdFirstAttrStyleDelete + qint64(i),
            onStyle(actions.remove))
            ->SetAlternate(BMU::kCommandKey);
    }
}

void UpdateLineJoinsAndCapsMenu()
{
    const TGPtr<TGDB> db = ActiveDrawingWindow();
    if (!db)
        return;
    const TGSelectionInfo* selection = db->GetSelectionInfo();
    // The last selected object decides for the whole selection; with nothing selected, the default
    // attributes do.
    const TGAttributeRec attributes =
        selection && selection->Count() > 0 ? selection->LastObject()->Attributes() : TGAttributeRec();
    const auto check = [](qint64 first, int chosen) {
        // Relies on three consecutive command numbers in the order of the enum values 0 to 2. All
        // three items are set, which also clears the former check mark; an item that is not found
        // is skipped.
        for (int i = 0; i < 3; ++i) {
            if (TGMenuItem* item = FindMenuItemMatchingCommand(first + i)) {
                item->setCheckable(true);
                item->setChecked(i == chosen);
            }
        }
    };
    check(cmdEndCapsButt, int(attributes.EndCaps()));
    check(cmdLineJoinMiter, int(attributes.LineJoin()));
}
