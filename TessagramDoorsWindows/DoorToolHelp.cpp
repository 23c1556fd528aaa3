/*
 * Builds a dialog of two labels, one for normal and one for hidden doors; the constructor does all
 * the work, and running the dialog is left to the caller.
 */
#include "TessagramDoorsWindows/DoorToolHelp.h"

#include "TessagramDoorsWindows/PlugIn.h"

DoorToolHelp::DoorToolHelp(TGPtr<TGDB> db) : FWDialog(db, GetLocalizedNSString(u"Door Line Styles"_qs))
{
    setObjectName(u"DoorToolHelpWindow"_qs);
    // The dialog only shows text, so there is nothing to cancel.
    WithoutCancel();
    label(FWName("normal",
                 GetLocalizedNSString(u"Normal: the door is drawn with the pen of the Door tool. "
                                      u"To change it, choose another pen while the tool is active."_qs)));
    label(FWName("hidden", GetLocalizedNSString(u"Hidden: the door is drawn in dashed lines, "
                                                u"as for one that is out of sight or is to be removed."_qs)));
}
