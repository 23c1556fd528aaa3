/*
 * Supplies the names of the drawing database's notifications as one shared list, for code that has
 * to handle all of these names together.
 */
#include "Tessagramdb/DB/TGDBConstants.h"

// Returns a reference to the one list, so a call copies nothing, and the reference stays valid
// until static objects are destroyed at exit.
const std::vector<QString>& TGDBNotificationList()
{
    // Built on the first call, which C++ makes safe even when threads arrive together. The entries
    // are in alphabetical order, ignoring case. Names are plain strings, so the exact spelling
    // counts: some end in ChangeNotification and others in ChangedNotification, and a single
    // different letter makes a different name.
    static const std::vector<QString> names = {
        QStringLiteral("TGDBBeenSavedChangeNotification"),
        QStringLiteral("TGDBCanvasSizeChangedNotification"),
        QStringLiteral("TGDBChangedNotification"),
        QStringLiteral("TGDBCurrentTextAttributesChangedNotification"),
        QStringLiteral("TGDBDefaultUnitsChangedNotification"),
        QStringLiteral("TGDBDimensionSetupChangedNotification"),
        QStringLiteral("TGDBDrawingSizeNameChangeNotification"),
        QStringLiteral("TGDBGridSnapChangedNotification"),
        QStringLiteral("TGDBGridVisibilityChangedNotification"),
        QStringLiteral("TGDBGuidelineVisibilityChangedNotification"),
        QStringLiteral("TGDBInvalDrawingRectNotification"),
        QStringLiteral("TGDBInvalSelectionRectNotification"),
        QStringLiteral("TGDBLastSaveTimeChangeNotification"),
        QStringLiteral("TGDBLayerStateChangedNotification"),
        QStringLiteral("TGDBLogChangeNotification"),
        QStringLiteral("TGDBMinimumThinLineChangedNotification"),
        QStringLiteral("TGDBNudgeChangedNotification"),
        QStringLiteral("TGDBObjectSnapChangedNotification"),
        QStringLiteral("TGDBPageBreaksVisibilityChangedNotification"),
        QStringLiteral("TGDBPrintMarginsChangedNotification"),
        QStringLiteral("TGDBPrintScaleChangedNotification"),
        QStringLiteral("TGDBRulerVisibilityChangedNotification"),
        QStringLiteral("TGDBScaleStringChangeNotification"),
        QStringLiteral("TGDBShowPositionModeChangedNotification"),
        QStringLiteral("TGDBShowPositionUpdatePositionNotification"),
        QStringLiteral("TGDBShowPositionVisibilityChangedNotification"),
        QStringLiteral("TGDBSizeChangedNotification"),
        QStringLiteral("TGDBSSelectedSymbolChangedNotification"),
        QStringLiteral("TGDBSymbolListChangedNotification"),
        QStringLiteral("TGDBUnitsChangedNotification"),
        QStringLiteral("TGDBUpdateSnapIndicatorNotification"),
        QStringLiteral("TGDBUsePrinterMarginsChangedNotification"),
        QStringLiteral("TGDBUsePrinterPagesChangedNotification"),
        QStringLiteral("TGDBWYSIWYGVisibilityChangedNotification"),
    };
    // The list is const, so a new name has to be added above and cannot be registered at run time.
    return names;
}
