#pragma once

// The settings of the library's own tools. Lengths are in points; a size unit only determines how they are
// shown. The globals with 3D in their names belong to the axonometric versions of the tools.

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"

class TGDB;
class TGObject;
class TGStreamBase;

/// The position of parallels, seen along the path that is drawn.
enum aOffsetType : qint32 { kOffsetLeft = 0, kOffsetRight = 1, kOffsetCentered = 2 };

/// Two mechanical styles of a section line, then three architectural ones.
enum aSectType : qint32 {
    kSectLabelsAtEnds = 0,
    kSectLabelsAtArrows = 1,
    kSectOneLabelBubble = 2,
    kSectTwoLabelBubble = 3,
    kSectThreeLabelBubble = 4,
};

struct aSplineRec : SettingsRecord<aSplineRec>
{
    qint32 SplineType = 1; // 0 skew, 1 standard, 2 simple
    qint32 EndEffect1 = 0;
    qint32 EndEffect2 = 0;
    bool End1Changed = false;
    bool End2Changed = false;
    bool SqzCnrs = false;

    void Keys(SettingKeys& key);
};
extern aSplineRec gSpline;

struct aParaLineRec : SettingsRecord<aParaLineRec>
{
    double TheOffset = 54;
    aOffsetType TheOffType = kOffsetCentered;
    bool Linked = true;
    bool AutoLnCut = false;

    void Keys(SettingKeys& key);
};
extern aParaLineRec g2DParaLnToolSet;
extern aParaLineRec g3DParaLnToolSet;

struct aParaPolyRec : SettingsRecord<aParaPolyRec>
{
    double TheOffset = 54;
    aOffsetType TheOffType = kOffsetCentered;
    qint32 ParaLnOp = 0; // 0 lines, 1 a band, 2 a band filled with the pen
    bool Linked = false;

    void Keys(SettingKeys& key);
};
extern aParaPolyRec g2DParaPolySet;
extern aParaPolyRec g3DParaPolySet;

struct PointSetting : SettingsRecord<PointSetting>
{
    qint32 TheStyle = 1;
    short PixelSize = 6;

    void Keys(SettingKeys& key);
};
extern PointSetting gPointToolSetting;

/// Makes the object a new point, as the point tool does.
void InitAPointObj(TGObject* object);
/// The same, but always a cross.
void InitACrossPointObj(TGObject* object);

struct aExtArcSetting : SettingsRecord<aExtArcSetting>
{
    double TheRadius = 72;
    double OnPaperRad = 72;
    bool ToScale = false;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    bool AppendAsBez = false;

    void Keys(SettingKeys& key);
};
extern aExtArcSetting g2DExtArcSetting;
extern aExtArcSetting g3DExtArcSetting;

/// The rounded corners of the polygon tools.
struct aAuxPolySet : SettingsRecord<aAuxPolySet>
{
    bool mRadiused = false;
    double mRadius = 18;
    double mOnPaperRad = 18;
    aFWSizeUnit mSizeUnit = kSizeInMillimetres;
    bool mToScale = false;
    bool mDoBeziers = false; // one path instead of lines and arcs

    /// Fits an arc into the corner at b. If half a leg is too short for the radius, the arc is smaller. It
    /// touches the legs at t1 and t2. The angles are the plane angles from its center to t1, b and t2.
    /// Returns false if there is no corner.
    bool GetArcAngles(TGPtr<TGDB> db, TGPoint a, TGPoint b, TGPoint c, TGPoint& centre, TGPoint& t1,
                      TGPoint& t2, double& startAngle, double& midAngle, double& endAngle,
                      double& radius) const;
    /// Returns the polygon with rounded corners: a group of lines and arcs, or one Bezier. Other kinds of
    /// objects are copied.
    void FilletThePoly(TGPtr<TGDB> db, const TGObject& polygon, TGObject& result) const;

    void Keys(SettingKeys& key);
};
extern aAuxPolySet g2DAuxPolySet;
extern aAuxPolySet g3DAuxPolySet;

struct aRndRectSet : SettingsRecord<aRndRectSet>
{
    double TheRadius = 18;
    bool DoNormal = true;

    void Keys(SettingKeys& key);
};
extern aRndRectSet g2DRndRectChoices;
extern aRndRectSet g3DRndRectChoices;

struct aMeasureRec : SettingsRecord<aMeasureRec>
{
    bool DoDualDims = false;
    bool PlaceText = false;
    bool ShowRuler = true;
    bool ShowAngle = false;
    qint32 ClickChoice = 0; // 0 a line, 1 along a polygon

    void Keys(SettingKeys& key);
};
extern aMeasureRec gMeasureSet;
extern aMeasureRec g3DMeasureSet;

/// What a measuring ruler shows.
struct aMeasureSpec
{
    aMeasureSpec() = default;
    aMeasureSpec(const aMeasureRec& set)
        : DoDualDims(set.DoDualDims), ShowRuler(set.ShowRuler), ShowAngle(set.ShowAngle)
    {
    }

    bool DoDualDims = false;
    bool ShowRuler = true;
    bool ShowAngle = false;
    bool ShowTickNumbers = false;
};

/// The section line.
struct aStdSectRec : SettingsRecord<aStdSectRec>
{
    QString DetStr = u"1"_qs;
    QString ShtStr = u"A1"_qs;
    QString ShtTakenStr = u"A1"_qs;
    aSectType SectType = kSectTwoLabelBubble;
    qint32 TailType = 2; // 0 plain, 1 dashed start, 2 hook, 3 flag
    qint32 ArrType = 2;  // the bubble's pointer; 0 none
    double B1Dia = 31.5;
    double B2Dia = 31.5;
    double B3Dia = 45;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    double ArchFontSize = 10;
    double MechFontSize = 24;
    bool ArchFontBold = false;
    bool ArchFontItal = false;
    bool MechFontBold = true;
    bool MechFontItal = false;
    bool ReversedText = false;

    void Keys(SettingKeys& key);
    /// Font sizes are stored without decimals.
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    /// Returns the minimum length of a section line with a bubble of that radius.
    double GetMinLength(double radius) const;
};
extern aStdSectRec gStdSectChoices;

struct PenSettingsRec : SettingsRecord<PenSettingsRec>
{
    bool ObjectSnapOn = false;
    bool GridSnapOn = false;
    bool ShowAllHdls = true;
    bool SnapToExist = true;
    bool Spare = false; // in streams only

    void Keys(SettingKeys& key);
    void Put(TGStreamBase& stream) const { Put_(stream); }
    void Put_(TGStreamBase& stream) const;
    void Get_(TGStreamBase& stream);
};
extern PenSettingsRec gPenToolSettings;

struct aJoggleSetting : SettingsRecord<aJoggleSetting>
{
    double Radius1 = 144;
    double OnPaperRad1 = 144;
    double Radius2 = 72;
    double OnPaperRad2 = 72;
    bool ToScale = true;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    bool AppendAsBez = false;

    void Keys(SettingKeys& key);
};
extern aJoggleSetting g2DJoggleSetting;
extern aJoggleSetting g3DJoggleSetting;
