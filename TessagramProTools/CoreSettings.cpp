/*
 * Defines the global settings records and lists their fields for the settings code. Each Keys
 * method pairs a field with a text key, and passes bounds for the numeric ones. The date stamp's
 * mode can also be written to and read from a stream by itself, apart from these keys.
 */
#include "TessagramProTools/CoreSettings.h"

#include "BMUtilities/TGStreamBase.h"

aPrimaryToolRec gPrimaryTools;
aOptionalCmdsRec gOptionalCmds;
aSupArrowRec gSupArrowSetting;
aDateStampToolRec gDateStampSet;

void aPrimaryToolRec::Keys(SettingKeys& key)
{
    key("FLineTool", FLineTool);
    key("PenTool", PenTool);
    key("KnifeTool", KnifeTool);
    key("OffLnTool", OffLnTool);
    key("DeleteTl", DeleteTl);
    key("ExtDimTl", ExtDimTl);
    key("ChnDimTl", ChnDimTl);
    key("FilletTl", FilletTl);
    key("LdrTxtTl", LdrTxtTl);
    key("WallTrimTl", WallTrimTl);
}

void aOptionalCmdsRec::Keys(SettingKeys& key)
{
    key("MirrByLine", MirrByLine);
    key("ConvToGroup", ConvToGroup);
    key("ColorizeAll", ColorizeAll);
    key("BlackColor", BlackColor);
    key("RotByLine", RotByLine);
    key("Simplify", Simplify);
}

void aSupArrowRec::Keys(SettingKeys& key)
{
    key("InvadeGrps", InvadeGrps);
    key("OnCurLayer", OnCurLayer);
    key("ActionChoice", ActionChoice, 0, 1);
}

void aDateStampToolRec::Keys(SettingKeys& key)
{
    // The bounds are the first and last DateStampMode of the date stamp tool, so a new mode also
    // needs a higher bound here.
    key("ToolMode", ToolMode, 0, 4);
    key("DoUpdate", DoUpdate);
}

void aDateStampToolRec::PutToolModeOnly(TGStreamBase& stream) const
{
    stream.PutSInt16(ToolMode);
}

void aDateStampToolRec::GetToolModeOnly(TGStreamBase& stream)
{
    // Takes the number as stored. StampAt swaps the two bytes before writing, so a reader of a
    // stamp's data has to swap them back.
    ToolMode = stream.GetSInt16();
}
