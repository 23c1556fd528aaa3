/*
 * A tool button that paints an attribute's picture over its own face and opens a menu of choices.
 * setAttributes stores the value and the kind of display, which paintEvent uses through Picture.
 * The same two fields decide what is checked each time the menu is about to show.
 */
#include "Tessagram/Controls/TGAttributeButton.h"

#include "Tessagram/Controls/AttributeGridMenus.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"

#include <QMenu>
#include <QPainter>

namespace {

constexpr QMargins kAroundThePicture(5, 4, 13, 4); // the style's arrow is on the right
constexpr double kDisabledOpacity = 0.4;

} // namespace

TGAttributeButton::TGAttributeButton(TGAttributeType type, TGMenuChoice choose) : mType(type)
{
    setPopupMode(InstantPopup);
    setFocusPolicy(Qt::TabFocus);
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    setMenu(new QMenu(this));
    connect(menu(), &QMenu::aboutToShow, this, [this, choose = std::move(choose)] {
        // With several values or none that applies, null is passed instead of mAttributes. This
        // has to be set before the menu is filled, because items take their check marks from it.
        const bool hasOneValue = mShows == Shows::attribute || mShows == Shows::none;
        SetCheckedMenuAttributes(hasOneValue ? mAttributes : nullptr, ~quint32(0));
        UpdateAttributeMenu(menu(), mType, choose);
    });
}

void TGAttributeButton::setAttributes(const TGAttributeRec& attributes, Shows shows)
{
    mAttributes = TGSharedResource<TGAttributeRec>(attributes);
    mShows = shows;
    update();
}

QSize TGAttributeButton::sizeHint() const
{
    // The sample text fixes the width, so the button keeps its size whatever it shows. The margins
    // add 18 to the width and 8 to the height.
    return QSize(fontMetrics().horizontalAdvance(u"0.0000 mm"_qs), fontMetrics().height() + 2)
        .grownBy(kAroundThePicture);
}

QImage TGAttributeButton::Picture(const TGRect& rect) const
{
    switch (mShows) {
    case Shows::attribute:
        return CreateImageForPopupButton(rect, mType, *mAttributes);
    case Shows::none:
        return CreateNoneImage(rect);
    case Shows::multiple:
        return CreateMultipleSelectionImage(rect);
    case Shows::notApplicable:
        break;
    }
    return CreateNAImage(rect);
}

void TGAttributeButton::paintEvent(QPaintEvent* event)
{
    QToolButton::paintEvent(event);
    // A button of 80 by 26 leaves 62 by 18 for the picture, which is made with its origin at (0,
    // 0) and then placed.
    const QRect place = rect().marginsRemoved(kAroundThePicture);
    QPainter painter(this);
    painter.setOpacity(isEnabled() ? 1 : kDisabledOpacity);
    painter.drawImage(place.topLeft(),
                      Picture(TGRect(TGPoint(0, 0), TGPoint(place.width(), place.height()))));
}
