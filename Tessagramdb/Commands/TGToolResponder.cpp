/*
 * Default settings views: both methods return null, so callers must expect that.
 */
#include "Tessagramdb/Commands/TGToolResponder.h"

#include <QWidget>

std::unique_ptr<QWidget> TGToolResponder::toolSettingsViewController()
{
    return nullptr;
}

std::unique_ptr<QWidget> TGToolResponder::toolSettingsPopoverViewController()
{
    return nullptr;
}
