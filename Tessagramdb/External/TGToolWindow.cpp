/*
 * Finds the tool window of a drawing that has a canvas.
 */
#include "Tessagramdb/External/TGToolWindow.h"

#include "Tessagramdb/DB/TGDB.h"

#include <QWidget>

TGToolWindow* TGToolWindow::Of(TGPtr<TGDB> db)
{
    return db && db->Canvas() ? dynamic_cast<TGToolWindow*>(db->Window()) : nullptr;
}
