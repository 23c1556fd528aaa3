/*
 * Zooms a graphics view through a pop-up of fixed factors. The pop-up's index is also the index
 * into kFactors and the stored preference, so reordering the factors changes what a stored value
 * means. The constructor and the pop-up both apply their factor through setScaleFactor.
 */
#include "Tessagram/EditTextWindow/ScalingScrollView.h"

#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QComboBox>
#include <QScrollBar>

#include <algorithm>

namespace {

constexpr double kFactors[] = {0.1, 0.25, 0.5, 0.75, 1, 1.25, 1.5, 2, 4, 8, 16};
constexpr int kLastFactor = std::size(kFactors) - 1;

} // namespace

ScalingScrollView::ScalingScrollView(QWidget* parent)
    : QGraphicsView(parent), mScalePopUpButton(new QComboBox)
{
    for (const double factor : kFactors)
        mScalePopUpButton->addItem(LocalizedText(QString::number(100 * factor) + u'%'));
    mScalePopUpButton->setFocusPolicy(Qt::NoFocus);
    addScrollBarWidget(mScalePopUpButton, Qt::AlignRight);
    connect(mScalePopUpButton, &QComboBox::activated, this, [this](int index) {
        TGUserDefaults::SetAdvTextEditZoom(index);
        setScaleFactor(kFactors[index], false);
    });
    const int stored = int(std::clamp<double>(TGUserDefaults::AdvTextEditZoom(), 0, kLastFactor));
    setScaleFactor(kFactors[std::clamp(stored, 0, kLastFactor)], true);
}

void ScalingScrollView::setScaleFactor(double factor, bool adjustPopup)
{
    constexpr double kNearly = 0.99;
    if (adjustPopup) {
        // A factor up to about 1% above an entry still gets that entry: 1.005 searches for 0.995
        // and finds 1, but 1.1 searches for 1.089 and finds 1.25. Above 16, the last entry is
        // used.
        const int index =
            std::min(int(std::ranges::lower_bound(kFactors, factor * kNearly) - kFactors), kLastFactor);
        mScalePopUpButton->setCurrentIndex(index);
        factor = kFactors[index];
    }
    setTransform(QTransform::fromScale(factor, factor));
}

void ScalingScrollView::setDisableScroll(bool disabled)
{
    // The old connection goes first, so repeated calls don't add up. Putting the value back emits
    // valueChanged once more at most, since setting an equal value emits nothing.
    QMetaObject::Connection* lock = mScrollLocks;
    for (QScrollBar* const bar : {horizontalScrollBar(), verticalScrollBar()}) {
        disconnect(*lock);
        if (disabled)
            *lock = connect(bar, &QScrollBar::valueChanged, bar,
                            [bar, place = bar->value()] { bar->setValue(place); });
        ++lock;
    }
}
