#pragma once

#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <QString>

#include <functional>
#include <utility>

class QMenu;
class TGAttributeRec;

// The menus that offer what the attribute tables hold. They are brought up to date each time before they
// open.

/// What the attribute menus show as chosen: the attributes of the selection or of the tool, and a mask of the
/// attributes that it has.
std::pair<TGSharedResource<TGAttributeRec>, quint32> CheckedMenuAttributes();
void SetCheckedMenuAttributes(const TGSharedResource<TGAttributeRec>& attributes, quint32 capabilities);

/// Gets the number of the command that the user chose.
using TGMenuChoice = std::function<void(qint64 command)>;

void UpdateArrowMenu(QMenu* menu, const TGMenuChoice& choose);
void UpdateDashMenu(QMenu* menu, const TGMenuChoice& choose);
void UpdateLineWeightMenu(QMenu* menu, const TGMenuChoice& choose);

/// What the menu of attribute styles does; the number is an index into the table of styles.
struct TGAttributeStyleActions
{
    using OnStyle = std::function<void(unsigned long index)>;

    std::function<void()> save;
    OnStyle select, edit, remove;
};
void UpdateAttributeStylesMenu(QMenu* menu, const TGAttributeStyleActions& actions);

/// Checks the line caps and joins of the main menu by the selection of the active drawing.
void UpdateLineJoinsAndCapsMenu();

/// What the item at an index of an attribute menu says. The command is the first of its range.
QString GetSpecialMenuItemText(qint64 command, unsigned index);
