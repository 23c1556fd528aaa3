#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Attributes/Changes/TGToolAttr.h"
#include "Tessagramdb/Commands/TGToolID.h"

#include <QString>
#include <QVariant>

#include <cstdint>
#include <memory>

class TGExternal;
class TGStrokeworks;
class TGTool;

enum class TGToolType : std::int32_t {
    drawing = 1,          ///< each entry begins by deselecting everything
    worksOnSelection = 2, ///< the selection stays
};

/// The bits of TGPickboardItem::ToolProperties.
enum TGToolProperty : unsigned int {
    kToolHasOptions = 1,
    kToolKeepsShiftClicks = 2, ///< a click with Shift does not put the tool down
    kToolIsProcedural = 4,
    kToolIsALook = 8, ///< its attributes are a named line style, which only itself redefines
    kToolDrawsAreas = 128,
};

/// The attribute controls among the bits of TGPickboardItem::Capabilities.
enum TGAttributeControl : unsigned int {
    kLineWeightControl = 0x1,
    kPenColorControl = 0x2,
    kPenPatternControl = 0x4,
    kDashControl = 0x8,
    kArrowsControl = 0x10,
    kFillColorControl = 0x40,
    kFillPatternControl = 0x80,
    kHatchControl = 0x200,
};

/// One tool of a palette: who it is, the attributes that it gives to what it makes, and the object that does
/// its work. Items exist before that object does; it is bound by the application or by a plug-in.
class TGPickboardItem
{
public:
    static constexpr const char* toolNameKey = "toolName";
    static constexpr const char* toolSymbolicNameKey = "toolSymbolicName";
    static constexpr const char* toolUUIDKey = "toolUUID";
    static constexpr const char* toolTypeKey = "toolType";
    static constexpr const char* propertiesKey = "properties";
    static constexpr const char* imageNameKey = "imageName";
    static constexpr const char* helpTipKey = "helpTip";
    static constexpr const char* helpURLKey = "helpURL";
    static constexpr const char* toolAttributesKey = "toolAttributes";
    static constexpr const char* attributesKey = "attributes";

    static constexpr unsigned int kAllCapabilities = 0xFFFFFFFF;

    TGPickboardItem() : TGPickboardItem(nullptr, QVariant()) {}
    /// From an entry of a palette description. Throws std::invalid_argument when it names no tool.
    TGPickboardItem(DictionaryAdapter* adapter, const QVariant& entry);
    TGPickboardItem(const QString& name, const TGToolID& id, TGToolType type, unsigned int properties,
                    const TGToolAttr& attributes);

    // Who it is

    const QString& ToolName() const { return mName; }
    void SetToolName(const QString& name) { mName = name; }
    /// The translated name of a built-in tool; otherwise, and after it was renamed, its own.
    QString ToolDisplayName() const;
    const TGToolID& ToolID() const { return mID; }
    void SetToolID(const TGToolID& id) { mID = id; }
    TGToolType ToolType() const { return mType; }
    void SetToolType(TGToolType type) { mType = type; }
    unsigned int ToolProperties() const { return mProperties; }
    void SetToolProperties(unsigned int properties) { mProperties = properties; }
    /// Which attribute controls it uses, in the bits of TGObject::Capabilities.
    unsigned int Capabilities() const { return mCapabilities; }
    void SetCapabilities(unsigned int mask) { mCapabilities = mask; }
    const std::shared_ptr<TGExternal>& ToolOwner() const { return mOwner; }
    void SetToolOwner(const std::shared_ptr<TGExternal>& owner) { mOwner = owner; }
    /// Its place in the global tool list.
    std::uint64_t ToolIndex() const { return mIndex; }
    void SetToolIndex(std::uint64_t index) { mIndex = index; }
    /// All tools are in one logical group.
    size_t LogicalToolGroup() const { return 0; }
    void SetLogicalToolGroup(size_t group);
    /// Such a tool cannot become the current one.
    bool Quarantined() const;
    QString Description() const;

    /// Null until one is bound.
    const std::shared_ptr<TGTool>& DrawingTool() const { return mTool; }
    /// Tells the tool its identifier. Refused unless the code that runs is of the owner's vendor.
    void SetDrawingTool(std::shared_ptr<TGTool> tool);

    // How the palette shows it

    const QString& ToolImageName() const { return mImageName; }
    void SetToolImageName(const QString& name) { mImageName = name; }
    /// The path of a file or a resource. The first one given stays.
    const QString& ToolImageURL() const { return mImageURL; }
    void SetToolImageURL(const QString& path);
    /// In place of a file: draws the picture into the rectangle, on white and with y upwards. Its black
    /// becomes the color of the desktop's text, and its colors the accent.
    using Painter = void (*)(std::shared_ptr<TGPickboardItem>*, TGStrokeworks*, TGTRect<short>);
    Painter ToolPainter() const { return mPainter; }
    void SetToolPainter(Painter painter) { mPainter = painter; }
    /// The gesture in one sentence.
    const QString& ToolTip() const { return mTip; }
    /// What single clicks give may stand in brackets, which are not shown:
    /// "Click [the center] and [a point on the circle]; Shift holds the angle."
    void SetToolTip(const QString& tip);
    /// The sentence with only the step that is due after so many points: "Click a point on the circle; …".
    QString TipForStep(size_t pointsEntered) const;
    const QString& DetailedTip() const { return mDetailedTip; }
    void SetDetailedTip(const QString& tip) { mDetailedTip = tip; }
    const QString& HelpURL() const { return mHelpURL; }
    void SetHelpURL(const QString& address) { mHelpURL = address; }

    // What it gives to new objects. The setters keep out what makes no sense for a built-in tool: the fill of
    // a line, the arrows of a rectangle. Of a whole look a tool takes its pen, and arrowheads, fill and hatch
    // if it has a control for them: nobody could take off again what it has none for.

    TGToolAttr ToolAttributes() const { return mAttributes; }
    void SetToolAttributes(const TGToolAttr& attributes);
    /// Nothing is kept out of changes that are made through this.
    TGAttributeRec& Attributes() { return mAttributes.Attributes(); }
    const TGAttributeRec& Attributes() const { return mAttributes.Attributes(); }
    void SetAttributes(const TGAttributeRec& attributes);
    TGAttributeRec RemoveUnnecessaryAttrs(TGAttributeRec attributes) const;

    const TGSharedResource<TGColor>& PenColor() const { return Attributes().PenColor(); }
    double PenAlpha() const { return Attributes().PenAlpha(); }
    const TGSharedResource<TGPattern>& PenPattern() const { return Attributes().PenPattern(); }
    const TGSharedResource<TGColor>& FillColor() const { return Attributes().FillColor(); }
    double FillAlpha() const { return Attributes().FillAlpha(); }
    const TGSharedResource<TGPattern>& FillPattern() const { return Attributes().FillPattern(); }
    const TGSharedResource<TGDashedLine>& Dash() const { return Attributes().Dash(); }
    const TGSharedResource<TGHatchRecord>& Hatch() const { return Attributes().Hatch(); }
    double PenSize() const { return Attributes().PenSize(); }
    bool ArrowAtStart() const { return Attributes().ArrowAtStart(); }
    bool ArrowAtEnd() const { return Attributes().ArrowAtEnd(); }
    const TGSharedResource<TGLineEndType>& Arrow1() const { return Attributes().Arrow1(); }
    const TGSharedResource<TGLineEndType>& Arrow2() const { return Attributes().Arrow2(); }

    void SetPenColor(const TGSharedResource<TGColor>& color) { Attributes().SetPenColor(color); }
    void SetPenAlpha(double alpha) { Attributes().SetPenAlpha(alpha); }
    void SetPenPattern(const TGSharedResource<TGPattern>& pattern);
    void SetFillColor(const TGSharedResource<TGColor>& color);
    void SetFillAlpha(double alpha) { Attributes().SetFillAlpha(alpha); }
    void SetFillPattern(const TGSharedResource<TGPattern>& pattern);
    void SetDash(const TGSharedResource<TGDashedLine>& dash);
    void SetHatch(const TGSharedResource<TGHatchRecord>& hatch);
    void SetLineWidth(double size);
    void SetArrowAtStart(bool on);
    void SetArrowAtEnd(bool on);
    void SetArrow1(const TGSharedResource<TGLineEndType>& arrow);
    void SetArrow2(const TGSharedResource<TGLineEndType>& arrow);

private:
    std::shared_ptr<TGExternal> mOwner;
    QString mName;
    TGToolID mID;
    TGToolType mType = TGToolType::drawing;
    unsigned int mProperties = 0;
    TGToolAttr mAttributes;
    std::shared_ptr<TGTool> mTool;
    QString mImageName;
    QString mImageURL;
    Painter mPainter = nullptr;
    QString mTip;
    QString mTipWithSteps;
    QString mDetailedTip;
    QString mHelpURL;
    std::uint64_t mIndex = 0;
    unsigned int mCapabilities = kAllCapabilities;
};

using TGPickboardItemRef = std::shared_ptr<TGPickboardItem>;
