/*
 * Builds a collapsible section: a header strip with a title between two buttons, above a body that
 * holds one replaceable view. The header passes clicks on its own surface to the disclosure
 * button, and the section connects that button to its toggle. Whether the section is closed is
 * read from the hidden flag of the body, so there is no second state to keep in step. The title is
 * also kept as the section's accessible name, from which the names of both buttons are built.
 */
#include "Tessagram/Inspectors/TGDisclosureViewController.h"

#include "Platform/ThemedIcon.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagramdb/StringTable.h"

#include <QBoxLayout>
#include <QLabel>
#include <QMouseEvent>
#include <QPainter>
#include <QToolButton>

namespace {

constexpr QSize kPictureSize(16, 16);
constexpr int kMargin = 2;
constexpr double kShade = 0.06;

constexpr StringTable Text{"TGCollapsibleInspectorView"};

QToolButton* NewHeaderButton(const QString& outlet)
{
    QToolButton* const button = NewBarButton(outlet);
    button->setIconSize(kPictureSize);
    return button;
}

/// Screen readers don't tell which title is beside a button.
void NameWithTitle(QToolButton& button, const QString& title)
{
    button.setAccessibleName(title + u": "_qs + button.toolTip());
}

} // namespace

TGInspectorHeaderView::TGInspectorHeaderView()
    : mDisclosureButton(NewHeaderButton(u"disclosureButton"_qs)),
      mHeaderTitle(NewBarTitle(u"headerTitle"_qs)), mTearOffButton(NewHeaderButton(u"tearOffButton"_qs))
{
    // Ignored lets the title become narrower than its text, so a long title can't widen the
    // inspector.
    mHeaderTitle->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
    mHeaderTitle->setIndent(2 * kMargin);
    mTearOffButton->setIcon(Platform::ThemedIcon(u":/Tessagram/Window/TearOff.svg"_qs));
    Describe(*mTearOffButton, Text(u"Open in a separate window"_qs));

    auto* const line = new QHBoxLayout(this);
    line->setContentsMargins(kMargin, 0, kMargin, 0);
    line->setSpacing(0);
    line->addWidget(mDisclosureButton);
    line->addWidget(mHeaderTitle, 1);
    line->addWidget(mTearOffButton);
    setFixedHeight(std::max(mTearOffButton->sizeHint().height(), fontMetrics().height() + 2 * kMargin));
    // An explicit hide() survives the showing of the parent, so each button stays away until
    // show() is called on it.
    mDisclosureButton->hide();
    mTearOffButton->hide();
}

void TGInspectorHeaderView::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setOpacity(kShade);
    painter.fillRect(rect(), palette().windowText());
    DrawDividingLine(painter, *this, Qt::BottomEdge);
}

void TGInspectorHeaderView::mouseReleaseEvent(QMouseEvent* event)
{
    // Releasing outside the header cancels the click. Without a visible disclosure button, the
    // header doesn't react.
    if (event->button() == Qt::LeftButton && rect().contains(event->pos()) && mDisclosureButton->isVisible())
        mDisclosureButton->click();
}

TGDisclosureViewController::TGDisclosureViewController()
    : mHeaderView(new TGInspectorHeaderView), mBodyView(new QWidget)
{
    QBoxLayout* const column = NewTightLayout(QBoxLayout::TopToBottom, this);
    column->addWidget(mHeaderView);
    column->addWidget(mBodyView, 1);
    NewTightLayout(QBoxLayout::TopToBottom, mBodyView);

    mHeaderView->disclosureButton()->show();
    connect(mHeaderView->disclosureButton(), &QToolButton::clicked, this, [this] { toggleDisclosure(); });
    // Gives the button its first icon and tool tip. The title is still empty here, so setTitle
    // builds the names again.
    setDisclosureIsClosed(false);
}

void TGDisclosureViewController::setTitle(const QString& title)
{
    mHeaderView->headerTitle()->setText(title);
    setAccessibleName(title);
    NameWithTitle(*mHeaderView->disclosureButton(), title);
    NameWithTitle(*mHeaderView->tearOffButton(), title);
}

void TGDisclosureViewController::setDisclosedView(QWidget* view)
{
    // Without this test, setting the same view again would delete the view that is about to be
    // shown.
    if (view == mDisclosedView)
        return;
    // Deleting a widget also takes it out of its layout. The new view is used right after, so it
    // must not be null.
    delete std::exchange(mDisclosedView, view);
    mBodyView->layout()->addWidget(view);
    view->show();
}

bool TGDisclosureViewController::disclosureIsClosed() const
{
    // isVisible() would also be false for an open section whose whole inspector is hidden.
    return mBodyView->isHidden();
}

void TGDisclosureViewController::setDisclosureIsClosed(bool closed)
{
    // Comes before the hiding, because Qt passes the focus of a widget that gets hidden on to
    // another one.
    if (closed)
        TakeKeyboardOutOf(*mBodyView);
    mBodyView->setHidden(closed);
    QToolButton* const button = mHeaderView->disclosureButton();
    button->setIcon(Platform::ThemedIcon(closed ? u":/Tessagram/Window/Closed.svg"_qs
                                                : u":/Tessagram/Window/Open.svg"_qs));
    button->setToolTip(Text(closed ? u"Show"_qs : u"Hide"_qs));
    // Must follow setToolTip, since the name contains the tip: a closed section titled “Layers”
    // gets “Layers: Show”.
    NameWithTitle(*button, accessibleName());
}
