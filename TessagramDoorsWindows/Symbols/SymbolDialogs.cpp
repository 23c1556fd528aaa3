/*
 * Keeps a cover flow of signs in step with gHighwaySymbol.RoadSign: running the dialog loads the
 * current sign into it, and an action in the cover flow writes the chosen one back at once.
 */
#include "TessagramDoorsWindows/Symbols/SymbolDialogs.h"

#include "TessagramDoorsWindows/PlugIn.h"
#include "TessagramDoorsWindows/Symbols/AnnotationSettings.h"
#include "TessagramDoorsWindows/Symbols/HighwaySymbolView.h"

HighwaySymbolDialog::HighwaySymbolDialog(TGPtr<TGDB> db)
    : FWDialog(db, GetLocalizedNSString(u"Highway Symbol Tool"_qs)), mSampleBox(new HighwaySymbolView)
{
    constexpr int kLinesOfField = 3;
    setObjectName(u"HighwaySymbolToolWindow"_qs);
    Sample(mSampleBox).Tip(GetLocalizedNSString(u"Drag or scroll to choose the sign"_qs));
    connect(mSampleBox, &FernCoverFlow::action, this, &HighwaySymbolDialog::getRoadTypeFromCoverFlow);
    mSymbText = TextLines({"mSymbText", "Text:"}, gHighwaySymbol.TheStr).Control();
    mSymbText->setFixedHeight(kLinesOfField * mSymbText->fontMetrics().lineSpacing());
}

void HighwaySymbolDialog::DoRunHighwaySymbolDialog()
{
    // Loaded on each run, because gHighwaySymbol may have changed since the dialog was built.
    mSampleBox->setMaxX(HighwaySymbRec::NumberStyles());
    mSampleBox->setX(gHighwaySymbol.RoadSign);
    mSampleBox->setDoDraw(true);
    RunDialog(mSymbText);
}

void HighwaySymbolDialog::getRoadTypeFromCoverFlow()
{
    gHighwaySymbol.RoadSign = mSampleBox->getX();
}

// Undoes the setDoDraw(true) of DoRunHighwaySymbolDialog. OK and Cancel both come here.
void HighwaySymbolDialog::TurnOffDrawing()
{
    mSampleBox->setDoDraw(false);
}
