#pragma once

#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <QString>

#include <functional>
#include <utility>

class QMenu;
class TGAttributeRec;

// The menus that offer the entries of the attribute tables. They are updated each time before they open.

/// What the attribute menus show as checked: the attributes of the selection or of the tool, and a mask of
/// the attributes that it supports.
std::pair<TGSharedResource<TGAttributeRec>, quint32> CheckedMenuAttributes();
void SetCheckedMenuAttributes(const TGSharedResource<TGAttributeRec>& attributes, quint32 capabilities);

/// Called with the number of the command that the user chose.
using TGMenuChoice = std::function<void(qint64 command)>;

void UpdateArrowMenu(QMenu* menu, const TGMenuChoice& choose);
void UpdateDashMenu(QMenu* menu, const TGMenuChoice& choose);
void UpdateLineWeightMenu(QMenu* menu, const TGMenuChoice& choose);

/// The actions of the menu of attribute styles; each index refers to the table of styles.
struct TGAttributeStyleActions
{
    using OnStyle = std::function<void(unsigned long index)>;

    std::function<void()> save;
    OnStyle select, edit, remove;
};
void UpdateAttributeStylesMenu(QMenu* menu, const TGAttributeStyleActions& actions);

/// Checks the line caps and joins of the selection in the main menu.
void UpdateLineJoinsAndCapsMenu();

/// Returns the text of an item in an attribute menu. `command` is the first command of that menu, `index` the
/// item's position.
QString GetSpecialMenuItemText(qint64 command, unsigned index);
