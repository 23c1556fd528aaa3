#pragma once

#include "Platform/Color.h"
#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <memory>
#include <vector>

class TGStrokeworks;

/// Temporary feedback that a tool shows over the drawing. The canvas stores copies, and draws them with the
/// zoom as `scale`. Line widths and sizes are in pixels on screen.
class TGConstructionItem
{
public:
    explicit TGConstructionItem(const Platform::Color& color = TGUserDefaults::GuidelineColor())
        : mColor(color)
    {
    }
    virtual ~TGConstructionItem() = default;

    virtual void Draw(TGStrokeworks* env, double scale) const = 0;
    /// The area to repaint when the item appears or disappears.
    virtual TGRect Bounds(double scale) const = 0;
    virtual std::shared_ptr<TGConstructionItem> Copy() const = 0;

    const Platform::Color& Color() const { return mColor; }
    void SetColor(const Platform::Color& color) { mColor = color; }

protected:
    TGConstructionItem(const TGConstructionItem&) = default;
    TGConstructionItem& operator=(const TGConstructionItem&) = default;

private:
    Platform::Color mColor;
};

/// Implements Copy() for an item class.
template <typename Item>
class TGCopiedConstructionItem : public TGConstructionItem
{
public:
    using TGConstructionItem::TGConstructionItem;
    std::shared_ptr<TGConstructionItem> Copy() const override
    {
        return std::make_shared<Item>(static_cast<const Item&>(*this));
    }
};

class TGConstructionLine : public TGCopiedConstructionItem<TGConstructionLine>
{
public:
    explicit TGConstructionLine(const TGLine& line, double width = 1,
                                const Platform::Color& color = TGUserDefaults::GuidelineColor())
        : TGCopiedConstructionItem(color), mLine(line), mWidth(width)
    {
    }
    TGConstructionLine(const TGPoint& from, const TGPoint& to, double width = 1,
                       const Platform::Color& color = TGUserDefaults::GuidelineColor())
        : TGConstructionLine(TGLine(from, to), width, color)
    {
    }

    void Draw(TGStrokeworks* env, double scale) const override;
    TGRect Bounds(double scale) const override;

private:
    TGLine mLine;
    double mWidth;
};

/// A red star that marks a center.
class TGConstructionPoint : public TGCopiedConstructionItem<TGConstructionPoint>
{
public:
    explicit TGConstructionPoint(const TGPoint& point)
        : TGCopiedConstructionItem(Platform::Colors::Red), mPoint(point)
    {
    }

    void Draw(TGStrokeworks* env, double scale) const override;
    TGRect Bounds(double scale) const override;

private:
    TGPoint mPoint;
};

/// A horizontal and a vertical line that cross. The size is the length of each arm.
class TGConstructionTick : public TGCopiedConstructionItem<TGConstructionTick>
{
public:
    explicit TGConstructionTick(const TGPoint& point, double size = 5, double width = 1,
                                const Platform::Color& color = TGUserDefaults::GuidelineColor())
        : TGCopiedConstructionItem(color), mPoint(point), mSize(size), mWidth(width)
    {
    }
    TGConstructionTick(const TGPoint& point, double size, double width, const Platform::Color& color,
                       double alpha)
        : TGConstructionTick(point, size, width, color.WithAlpha(alpha))
    {
    }

    void Draw(TGStrokeworks* env, double scale) const override;
    TGRect Bounds(double scale) const override;

private:
    TGPoint mPoint;
    double mSize;
    double mWidth;
};

/// Marks the point to which the pointer snaps.
class TGConstructionSnapMark : public TGCopiedConstructionItem<TGConstructionSnapMark>
{
public:
    explicit TGConstructionSnapMark(const TGPoint& point)
        : TGCopiedConstructionItem(Platform::Colors::Green), mPoint(point)
    {
    }

    void Draw(TGStrokeworks* env, double scale) const override;
    TGRect Bounds(double scale) const override;

private:
    TGPoint mPoint;
};

/// A filled square. The size is the length of its side.
class TGConstructionHandle : public TGCopiedConstructionItem<TGConstructionHandle>
{
public:
    explicit TGConstructionHandle(const TGPoint& point, double size = 5,
                                  const Platform::Color& color = TGUserDefaults::GuidelineColor())
        : TGCopiedConstructionItem(color), mPoint(point), mSize(size)
    {
    }

    void Draw(TGStrokeworks* env, double scale) const override;
    TGRect Bounds(double scale) const override;

private:
    TGPoint mPoint;
    double mSize;
};

/// A copy of an object. It is thick and red, or keeps its look if `raw` is true.
class TGConstructionTGObject : public TGCopiedConstructionItem<TGConstructionTGObject>
{
public:
    explicit TGConstructionTGObject(const TGObject& object, bool raw = false);

    void Draw(TGStrokeworks* env, double scale) const override;
    TGRect Bounds(double scale) const override;

private:
    TGObject mObject;
};

/// Additional feedback and handles that a tool draws while it reshapes an object. All existing instances are
/// listed.
class CustomDrawFO
{
public:
    CustomDrawFO();
    virtual ~CustomDrawFO();
    CustomDrawFO(const CustomDrawFO&) = delete;
    CustomDrawFO& operator=(const CustomDrawFO&) = delete;

    virtual void BufferedCustomDraw(TGStrokeworks*) {}
    virtual void BufferedCustomHandles(TGStrokeworks*) {}
    virtual void CustomDraw(TGStrokeworks*) {}
    virtual void CustomHandles(TGStrokeworks*) {}
};

/// In the order of their creation.
const std::vector<CustomDrawFO*>& GetCustomDrawList();
