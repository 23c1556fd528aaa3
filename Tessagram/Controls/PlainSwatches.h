// Nothing in the program calls this.

#pragma once

#include "Tessagram/Controls/AttributeWrappers.h"

#include <QComboBox>

/// Shows one color like a cell of the color menus.
class TGColorView : public QWidget
{
public:
    explicit TGColorView(const TGSharedResource<TGColor>& color = nullptr) : mColor(color) {}

    const TGSharedResource<TGColor>& attribute() const { return mColor; }
    void setAttribute(const TGSharedResource<TGColor>& color);
    QSize sizeHint() const override { return {40, 20}; }

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    TGSharedResource<TGColor> mColor;
};

/// A pop-up button that shows an orange field instead of the chosen item.
class TGPopupButton : public QComboBox
{
protected:
    void paintEvent(QPaintEvent* event) override;
};
