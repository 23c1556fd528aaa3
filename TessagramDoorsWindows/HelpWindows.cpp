/*
 * Builds small windows that explain a tool in a few paragraphs. Each derived constructor only
 * passes an object name, a title and its texts to HelpWindow, which looks up the translations and
 * adds one label per paragraph.
 */
#include "TessagramDoorsWindows/HelpWindows.h"

#include "TessagramDoorsWindows/PlugIn.h"

// Title and paragraphs are localized here, so derived classes pass the untranslated text. The
// window name is used as it is.
HelpWindow::HelpWindow(const QString& windowName, const QString& title, const QStringList& paragraphs)
    : FWDialog(nullptr, GetLocalizedNSString(title))
{
    setObjectName(windowName);
    WithoutCancel();
    for (const QString& paragraph : paragraphs)
        label({"explanation", GetLocalizedNSString(paragraph)});
}

// Adjacent literals join into one paragraph, and a comma begins the next. Each joined paragraph is
// looked up as one string, so its translation must cover the whole of it.
DoorToolHelp::DoorToolHelp()
    : HelpWindow(u"DoorToolHelpWindow"_qs, u"Door Line Styles"_qs,
                 {u"Normal: the door is drawn with the pen of the Door tool. "
                  u"To change it, choose another pen while the tool is active."_qs,
                  u"Hidden: the door is drawn in dashed lines, "
                  u"for doors that are out of sight or will be removed."_qs})
{
}

InsulationFillToolHelp::InsulationFillToolHelp()
    : HelpWindow(
          u"InsulationFillToolHelpWindow"_qs, u"Insulation Fill"_qs,
          {u"Insulation is shown as a line that loops from one face of a cavity to the other."_qs,
           u"The loops are as high as the cavity is thick, and follow each other along its length."_qs})
{
}

ProjectionLineToolHelp::ProjectionLineToolHelp()
    : HelpWindow(u"ProjectionLineToolHelpWindow"_qs, u"Projection Lines"_qs,
                 {u"Projection lines carry points from one view to another. A reference line runs across the "
                  u"whole drawing, and each point is projected onto it at a right angle."_qs,
                  u"The projected point is marked by a short line across the reference line, by a line "
                  u"all the way from the point, or by a cross."_qs})
{
}

// A rise of 7 and a run of 10½ inches meet the three rules in the text: 24½, 73½ and 17½.
StairToolHelp::StairToolHelp()
    : HelpWindow(
          u"StairToolHelpWindow"_qs, u"Stairs"_qs,
          {u"The rise is the height of one step, and the run is its depth without the nosing. Each has "
           u"a minimum and a maximum."_qs,
           u"Three rules tell whether a stair is easy to walk. Two rises and a run usually make 24 to "
           u"25 inches, rise times run 70 to 75 square inches, and a rise and a run 17 to 17½ inches. "
           u"Your building code may ask for other limits."_qs})
{
}
