/*
 * Adds rows to the options of a tool, among them a button whose menu is filled anew at each
 * opening. For setups, SetupsMenu() gives PullDown() a function that calls BuildNSSetupMenu(),
 * which asks for the current names and adds an item for each. A chosen item runs its action
 * through Act().
 */
#include "TessagramPro/Dialogs/ToolOptionsPane.h"

#include "TessagramPro/Dialogs/SetupDialogs.h"
#include "TessagramPro/Runtime/ModKeys.h"

#include <QMenu>
#include <QToolButton>

FormRow& ToolOptionsPane::Sample(const FormName& name, FernSampleView* view)
{
    return custom(name, view, [this, view] { view->setDb(db()); });
}

FormRow& ToolOptionsPane::PullDown(const FormName& name, const QString& title,
                                   std::function<void(QMenu&)> fill)
{
    auto* const button = new QToolButton;
    auto* const menu = new QMenu(button);
    connect(menu, &QMenu::aboutToShow, this, [menu, fill] {
        // Without this, the items of the previous opening would remain above the new ones.
        menu->clear();
        fill(*menu);
    });
    button->setText(Text(title));
    button->setMenu(menu);
    button->setPopupMode(QToolButton::InstantPopup);
    button->setFocusPolicy(Qt::TabFocus);
    return custom(name, button);
}

FormRow& ToolOptionsPane::SetupsMenu(const SetupActions& setups)
{
    return PullDown("mSetupsBtn", u"Setups"_qs,
                    [this, setups](QMenu& menu) { BuildNSSetupMenu(menu, setups); })
        .Tip(u"Saved settings. To replace one with the current settings, choose it with Alt held"_qs);
}

void ToolOptionsPane::BuildNSSetupMenu(QMenu& menu, const SetupActions& setups)
{
    // A dialog closes the popover, and with it the menu. An item's action must not use either of them.
    const auto item = [&](QString title, std::function<void()> action) {
        // A single ampersand would mark a shortcut letter, so "Doors & Windows" must be passed as
        // "Doors && Windows".
        return menu.addAction(title.replace(u'&', u"&&"_qs), this,
                              [this, action] { Act(std::function(action)); });
    };
    // Read once, so that the delete dialog and the items below count their indices in the same
    // list.
    const QStringList names = setups.names();

    item(Text(u"Add Setup…"_qs), [setups] {
        if (QString name; GetSetupName(name))
            setups.add(name);
    });
    item(Text(u"Delete Setup…"_qs), [setups, names] {
        short chosen = -1;
        DeleteSetupFW dialog;
        dialog.RunDeleteSetup(names, chosen);
        if (!dialog.Cancelled())
            setups.remove(chosen);
    })->setEnabled(!names.isEmpty());

    menu.addSeparator();
    // Alt is tested when an item is chosen, not when the menu is built.
    for (long index = 0; index < names.size(); ++index)
        item(names[index],
             [setups, index] { (OptionKeyIsDown() ? setups.overwrite : setups.recall)(index); });
}
