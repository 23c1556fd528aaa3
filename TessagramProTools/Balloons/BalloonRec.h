#pragma once

#include "Kitextras/RGBColor.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"
#include "TessagramProTools/Balloons/BalloonNumbering.h"

class TGDB;
class TGObject;
class TGTextStyleRecord;
struct TGTextAttributes;

// Everything that a balloon is built from. The values of the enumerations are stored in files. Sizes are
// points on paper.

enum aBalloonStyle : qint32 {
    kNoBall,
    kCircleBall,
    kEllipseBall,
    kSquareBall,
    kRectangleBall,
    kCapsuleBall,
    kSoftRectangleBall,
    kDiamondBall,
    kWideDiamondBall,
    kTriangleUpBall,
    kTriangleRightBall,
    kTriangleLeftBall,
    kTriangleDownBall,
    kHexagonBall,
};
enum aBallColorStyle : qint32 { kFilledBall, kOutlinedBall, kBallOnFill, kDoubleBall };
enum aBallShadow : qint32 { kNoBallShadow, kHardBallShadow, kSoftBallShadow };
enum aBallShading : qint32 { kFlatShading, kLightShading, kMediumShading, kStrongShading, kRoundShading };
enum aBallColorSet : qint32 { kForBlackText, kForWhiteText };
enum aBallLineStyle : qint32 { kNormalBallLine, kTextBorderBallLine, kOutlineBallLine, kBorderBallLine };
enum aTextClear : qint32 { kNoClearance, kStandardClearance, kLargeClearance, kClearanceInPoints };
enum aLeaderType : qint32 { kStraightLeader, kHorizontalShoulder, kVerticalShoulder, kNoLeader };

constexpr bool HasShoulder(aLeaderType type)
{
    return type == kHorizontalShoulder || type == kVerticalShoulder;
}

/// Two lines in the balloon, each with a number or letter between a prefix and a suffix, and two notes beside
/// it.
struct BaseBallText
{
    QString PrefixStr1, PrefixStr2;
    QString SuffixStr1, SuffixStr2;
    aNumMode NumMode1 = kNumbered;
    short NumIndex1 = 1;
    aNumMode NumMode2 = kNotNumbered;
    short NumIndex2 = 0;
    QString NoteStr1, NoteStr2;

    void Keys(SettingKeys& key);
    bool operator==(const BaseBallText&) const = default;

    // The lines as they are drawn, and as the user types them, with the number between carets.
    QString Line1() const;
    QString Line2() const;
    QString TypedLine1() const { return GetLineStr(PrefixStr1, NumMode1, NumIndex1, SuffixStr1); }
    QString TypedLine2() const { return GetLineStr(PrefixStr2, NumMode2, NumIndex2, SuffixStr2); }
    void TypeLine1(const QString& typed) { ParseStr(typed, PrefixStr1, SuffixStr1, NumMode1, NumIndex1); }
    void TypeLine2(const QString& typed) { ParseStr(typed, PrefixStr2, SuffixStr2, NumMode2, NumIndex2); }

    /// Returns the lines that are not empty, or a space if both are.
    void GetBallStr(QString& text, bool& twoLines) const;
    /// Empty if there is no note.
    QString NoteStr() const;
    /// Advances to the numbers of the next balloon.
    void AdvanceNumbers();
};

/// The look of a balloon.
struct BaseBalloon
{
    static constexpr short kMostClearance = 72;
    static constexpr short kMostCharacters = 5;
    static constexpr double kLargestSize = 7200;

    aBalloonStyle BalloonStyle = kCircleBall;
    aBallColorStyle ColorStyle = kOutlinedBall;
    aBallShadow BallShadow = kNoBallShadow;
    aBallShading BallShading = kFlatShading;
    RGBColor FillColor = kWhiteRGB;
    RGBColor PenColor = kBlackRGB;
    quint8 BlackTextColorChoice = 0;
    quint8 WhiteTextColorChoice = 0;
    aBallColorSet ClrPickerView = kForBlackText;
    bool UseLineStyle = true;
    aBallLineStyle BallLineStyle = kNormalBallLine;
    bool ShapeHasLine = false;
    aTextClear TextClear = kStandardClearance;
    short TextClearPts = 18;
    short BalloonSize = 3; ///< the number of characters that fit into the smallest balloon
    double MinDia = 10 * PointsIn(kSizeInMillimetres);
    double DiaIncrement = 2 * PointsIn(kSizeInMillimetres);
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    aLeaderType LeaderType = kStraightLeader;
    bool SmoothLeader = false;

    void Keys(SettingKeys& key);

    bool UsesCircleObjRadius() const;
    bool UsesBasicRectObjRect() const
    {
        return BalloonStyle == kEllipseBall || BalloonStyle == kRectangleBall;
    }
    bool UsesRectObjRect() const;
    bool UsesWideDiamondObjRect() const { return BalloonStyle == kWideDiamondBall; }
    bool UsesTriangleObjRadius() const;

    bool HasShape() const { return BalloonStyle != kNoBall; }
    bool HasTwoBalls() const { return ColorStyle == kBallOnFill || ColorStyle == kDoubleBall; }
    bool HasWhiteText() const { return ClrPickerView == kForWhiteText; }
    bool CanDoubleShape() const { return HasShape(); }
    bool CanHaveClearance() const { return HasShape(); }
    bool CanHaveALine() const { return HasShape() && !UsesTriangleObjRadius() && ColorStyle != kFilledBall; }
    bool HasALine() const { return ShapeHasLine && CanHaveALine(); }

    // BalloonAttributes.cpp

    void SetaBallAttr(bool pen, bool hollow, bool thin, TGObject& shape) const;
    void SetBallAttr(TGObject& shape, bool thin) const;
    /// For the outer one of two shapes.
    void SetBall2Attr(TGObject& shape, bool thin) const;
    /// For the line between the two lines of text.
    void SetLineAttr(TGObject& line) const;

    // BalloonSizes.cpp

    /// The space that is reserved for the dividing line.
    short GetTheLeading() const;
    double WithClearance(double size) const;
    /// The distance from the inner shape to the outer one.
    double CalcExtraSize() const;
    TGRect ExtraSizeRect(TGRect rect) const;

    QString BalloonUnitStr() const;
    double DiaToDisplay(double points) const { return points / PointsIn(SizeUnit); }
    void TrimDownStr(QString& number) const;
    /// In the size unit, without its name.
    QString SizeStr(double points) const;
};

struct BalloonRec : BaseBallText, BaseBalloon, SettingsRecord<BalloonRec>
{
    void Keys(SettingKeys& key);

    BaseBallText& Txt() { return *this; }
    BaseBalloon& Ball() { return *this; }

    // BalloonSizes.cpp. `text` is the bounds of the balloon's text.

    /// As many X as fit into the smallest balloon.
    QString XXXStr() const { return QString(BalloonSize, u'X'); }
    QString GetXXXCStr255() const { return XXXStr(); }
    TGTextAttributes GetTextAttributes(TGPtr<TGDB> db) const;
    TGPoint XXXSize(TGPtr<TGDB> db) const;
    /// The diameter that the settings ask for, whatever the font.
    double BaseDia() const { return std::max(MinDia, BalloonSize * DiaIncrement); }
    /// Round balloons grow in steps, so that those in one drawing look alike.
    double DiaStep() const { return 2 * DiaIncrement; }
    double BasicBallDia(TGPtr<TGDB> db, double& textWidth) const;
    double GetBasicRectWidth(TGPtr<TGDB> db) const;
    /// The smallest diameter that holds the text with its clearance.
    double TextDia(TGRect text) const;
    double GetCircleObjRadius(TGPtr<TGDB> db, TGRect text) const;
    /// The radius of the circle inside the triangle.
    double GetTriangleObjRadius(TGRect text) const;
    TGRect GetRectObjRect(TGRect text, bool twoLines, TGPoint centre) const;
    TGRect GetWideDiamondObjRect(TGRect text, bool twoLines, TGPoint centre) const;
};

/// Whether both are the same favorite. Ignores settings that its button doesn't show.
bool SameBalloon(const BaseBalloon& a, const BaseBalloon& b);
inline bool SameBalloonText(const BaseBallText& a, const BaseBallText& b)
{
    return a == b;
}

void SetLeaderAttr(TGObject& leader);

/// What the tool builds next, and the style of its text.
extern BalloonRec gBalloon;
extern TGTextStyleRecord gBallTextState;
