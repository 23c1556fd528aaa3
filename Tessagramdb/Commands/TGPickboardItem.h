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
    drawing = 1,          ///< each entry first deselects everything
    worksOnSelection = 2, ///< keeps the selection
};

/// The bits of TGPickboardItem::ToolProperties.
enum TGToolProperty : unsigned int {
    kToolHasOptions = 1,
    kToolKeepsShiftClicks = 2, ///< Shift-click does not return to the Selection Tool
    kToolIsProcedural = 4,
    kToolIsALook = 8, ///< its attributes are a named line style, which only the tool itself can change
    kToolDrawsAreas = 128,
};

/// The bits of TGPickboardItem::Capabilities for attribute controls.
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

/// One tool of a palette: its identity, the attributes of the objects it draws, and the object that
/// implements it. An item exists before that object, which the application or a plug-in sets later.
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
    /// Reads an entry of a palette description. Throws std::invalid_argument if the entry names no tool.
    TGPickboardItem(DictionaryAdapter* adapter, const QVariant& entry);
    TGPickboardItem(const QString& name, const TGToolID& id, TGToolType type, unsigned int properties,
                    const TGToolAttr& attributes);

    // Identity

    const QString& ToolName() const { return mName; }
    void SetToolName(const QString& name) { mName = name; }
    /// The translated name for a built-in tool that was not renamed; otherwise its own name.
    QString ToolDisplayName() const;
    const TGToolID& ToolID() const { return mID; }
    void SetToolID(const TGToolID& id) { mID = id; }
    TGToolType ToolType() const { return mType; }
    void SetToolType(TGToolType type) { mType = type; }
    unsigned int ToolProperties() const { return mProperties; }
    void SetToolProperties(unsigned int properties) { mProperties = properties; }
    /// The attribute controls that the tool uses, as bits of TGObject::Capabilities.
    unsigned int Capabilities() const { return mCapabilities; }
    void SetCapabilities(unsigned int mask) { mCapabilities = mask; }
    const std::shared_ptr<TGExternal>& ToolOwner() const { return mOwner; }
    void SetToolOwner(const std::shared_ptr<TGExternal>& owner) { mOwner = owner; }
    /// The index in the global tool list.
    std::uint64_t ToolIndex() const { return mIndex; }
    void SetToolIndex(std::uint64_t index) { mIndex = index; }
    /// Always 0, since all tools are in one logical group.
    size_t LogicalToolGroup() const { return 0; }
    void SetLogicalToolGroup(size_t group);
    /// A quarantined tool can't become the current tool.
    bool Quarantined() const;
    QString Description() const;

    /// Null until the tool is set.
    const std::shared_ptr<TGTool>& DrawingTool() const { return mTool; }
    /// Also sets the identifier of the tool. Does nothing unless the running code belongs to the owner's
    /// vendor.
    void SetDrawingTool(std::shared_ptr<TGTool> tool);

    // Appearance in the palette

    const QString& ToolImageName() const { return mImageName; }
    void SetToolImageName(const QString& name) { mImageName = name; }
    /// The path of a file or a resource. Later calls of the setter are ignored.
    const QString& ToolImageURL() const { return mImageURL; }
    void SetToolImageURL(const QString& path);
    /// Draws the tool's picture, as an alternative to an image file. It draws into the rectangle, on white
    /// and with y pointing up. Black is then replaced by the text color of the desktop, and other colors by
    /// its accent color.
    using Painter = void (*)(std::shared_ptr<TGPickboardItem>*, TGStrokeworks*, TGTRect<short>);
    Painter ToolPainter() const { return mPainter; }
    void SetToolPainter(Painter painter) { mPainter = painter; }
    /// One sentence that explains how to use the tool.
    const QString& ToolTip() const { return mTip; }
    /// Steps that are single clicks can be enclosed in brackets, which are not shown: "Click [the center] and
    /// [a point on the circle]; Shift constrains the angle."
    void SetToolTip(const QString& tip);
    /// Returns the tip with only the next step, after this number of points: "Click a point on the circle;
    /// …".
    QString TipForStep(size_t pointsEntered) const;
    const QString& DetailedTip() const { return mDetailedTip; }
    void SetDetailedTip(const QString& tip) { mDetailedTip = tip; }
    const QString& HelpURL() const { return mHelpURL; }
    void SetHelpURL(const QString& address) { mHelpURL = address; }

    // The attributes of new objects. The setters ignore values that make no sense for a built-in tool, such
    // as the fill of a line or the arrows of a rectangle. When a complete set of attributes is applied,
    // arrowheads, fill and hatch are only taken over if the tool has a control for them, since the user could
    // not remove them otherwise.

    TGToolAttr ToolAttributes() const { return mAttributes; }
    void SetToolAttributes(const TGToolAttr& attributes);
    /// Changes through this reference are not checked.
    TGAttributeRec& Attributes() { return mAttributes.Attributes(); }
    const TGAttributeRec& Attributes() const { return mAttributes.Attributes(); }
    void SetAttributes(const TGAttributeRec& attributes);
    /// Applies the look of an object or of another tool. If that has no pen, the tool keeps its own pen,
    /// since its objects would be invisible. Only a tool that draws filled areas gets none.
    void TakeLook(const TGAttributeRec& look);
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
