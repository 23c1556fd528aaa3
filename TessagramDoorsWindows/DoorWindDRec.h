#pragma once

#include "TessagramDoorsWindows/Symbols/AnnotationSettings.h"
#include "TessagramDoorsWindows/Symbols/ArmorCable.h"
#include "TessagramDoorsWindows/Symbols/AutoTurnRec.h"
#include "TessagramDoorsWindows/Symbols/ConstructionSettings.h"
#include "TessagramDoorsWindows/Symbols/ElectricalSettings.h"
#include "TessagramDoorsWindows/Symbols/ProjLineChoices.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"

/// The settings of this plug-in, as stored in the user's file. Keys also covers the settings that the tools
/// declare themselves.
struct DoorWindDRec : SettingsRecord<DoorWindDRec>
{
    // Tags and titles
    ProjLineChoices ProjLnSet;
    aNewWorkRec NewWorkChoices;
    aDemolitRec DemolitChoices;
    aMillworkRec MillworkChoices;
    aEdgeDetRec EdgeDetChoices;
    aFinishRec FinishChoices;
    aToiletRec ToiletChoices;
    aPlanTitleRec PlnTleChoices;
    aRoomRec RmNameChoices;
    aGovtDetRec stdDetRec;
    aElevSettingRec stdElevRec;
    aStdDetTitleRec DetTitle;
    aSlopeRec SlopeSetting;
    HighwaySymbRec HighwaySymbol;

    // Construction
    aPanelRec PanelToolSetting;
    LumberRec Lumber;
    aInsFillRec InFillSetting;
    PartitionRec Partition;
    StairRec Stair;
    FencePostRec TheFencePost;
    AutoTurnRec TheAutoTurn;
    aShingleRec TheShingle;

    // Electrical symbols
    aReceptacleRec ReceptSetting;
    aSwitchRec SwitchSetting;
    aLightFixRec LightFixSetting;
    aJunctionBoxRec JunctionBoxSetting;
    aTelephoneJackRec TeleJackChoices;
    aOccupSensorRec OccupSensorSetting;
    ArmorCableRec ArmorCableSetting;

    // Other values of the symbols
    QString PartitionStr = u"1"_qs;
    bool PartitionReversed = false;
    short PanelTMode = 0;
    short CurveDashStyle = 0;

    // Text styles of the symbols
    TGTextStyleRecord PlanTitleState = Times(10);
    TGTextStyleRecord KeyNoteState;
    TGTextStyleRecord DetailBubState = Times(10);
    TGTextStyleRecord StdElevState = Times(10);
    TGTextStyleRecord DetTitleState = Times(10);
    TGTextStyleRecord GFITextState = Times(9);
    TGTextStyleRecord JunctBxState = Times(9);
    TGTextStyleRecord SmokeDetState = Times(9);
    TGTextStyleRecord OccupSensorTextState = Times(9);

    void Keys(SettingKeys& key);

    /// Settings that are missing in the file, or invalid, stay unchanged.
    void ReadIn();
    void WriteOut() const;

private:
    static TGTextStyleRecord Times(double size);
};
