#pragma once

#include "Tessagram/Controls/AttributePictures.h"
#include "Tessagramdb/Attributes/Tables/AttributeMenus.h"

#include <QToolButton>

/// A button that shows the picture of one attribute, and pops up the menu of its choices. In a form:
///
///     auto* button = new TGAttributeButton(kDashAttr, [this](qint64 command) {
///         Act([&] { doDashMenu(db(), command); });
///     });
///     custom({"dashButton", "Dash:"}, button, [=] { button->setAttributes(…); });
class TGAttributeButton : public QToolButton
{
public:
    /// What the button shows: the attribute's picture, or a word.
    enum class Shows { attribute, none, multiple, notApplicable };

    /// `choose` is called with the command that the same item has in the main menu.
    TGAttributeButton(TGAttributeType type, TGMenuChoice choose);

    TGAttributeType attributeType() const { return mType; }
    const TGSharedResource<TGAttributeRec>& attributes() const { return mAttributes; }
    /// The menu checks the value of `attributes` if the button shows its picture.
    void setAttributes(const TGAttributeRec& attributes, Shows shows = Shows::attribute);
    Shows Showing() const { return mShows; }

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override { return sizeHint(); }

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QImage Picture(const TGRect& rect) const;

    TGAttributeType mType;
    TGSharedResource<TGAttributeRec> mAttributes;
    Shows mShows = Shows::notApplicable;
};

template <TGAttributeType type>
class TGButtonOfAttribute : public TGAttributeButton
{
public:
    explicit TGButtonOfAttribute(TGMenuChoice choose) : TGAttributeButton(type, std::move(choose)) {}
};

using TGPenColorButton = TGButtonOfAttribute<kPenColorAttr>;
using TGPenPatternButton = TGButtonOfAttribute<kPenPatternAttr>;
using TGLineWeightButton = TGButtonOfAttribute<kLineWeightAttr>;
using TGArrowButton = TGButtonOfAttribute<kArrowsAttr>;
using TGDashButton = TGButtonOfAttribute<kDashAttr>;
using TGFillColorButton = TGButtonOfAttribute<kFillColorAttr>;
using TGFillPatternButton = TGButtonOfAttribute<kFillPatternAttr>;
using TGHatchButton = TGButtonOfAttribute<kHatchAttr>;
