/*
 * Menu items that show a sample line with an arrow or a dash pattern. The classes are registered
 * by name during static initialization, and createWidget gives a menu a MenuItemView for the item.
 * While painting, the view gets its line from the GetConfiguredObject function it was given and
 * its check mark from SampleItemIsChecked, both from the item's command alone. Commands in the
 * arrow and dash ranges are offsets into the tables, and the remaining ones are handled by name.
 */
#include "Tessagram/Controls/SampleMenuItems.h"

#include "Tessagram/Controls/AttributePictures.h"
#include "Tessagram/Controls/Heuristic.h"
#include "Tessagram/Documents/AttributeCommands.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/Tables/AttributeMenus.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QMenu>
#include <QStyleOptionMenuItem>
#include <QStylePainter>

namespace {

using Sample = TGObject (*)(qint64 command);

/// Null for a command outside the range, or beyond the table.
template <typename T>
TGSharedResource<T> Entry(const SharedResourceTable<T>& table, qint64 command, qint64 first, qint64 last)
{
    // If the range starts at 100 and the table has 5 entries, 102 gives entry 2 and 105 gives
    // null. The lower limit also keeps a negative difference from reaching the cast to size_t.
    const bool exists = command >= first && command <= last && command - first < std::ssize(table);
    return exists ? table[size_t(command - first)] : nullptr;
}

TGSharedResource<TGLineEndType> ArrowOf(qint64 command)
{
    return Entry(*GArrowTable(), command, cmdArrow, cmdLastArrow);
}

TGSharedResource<TGDashedLine> DashOf(qint64 command)
{
    return Entry(*GDashTable(), command, cmdFirstDash, cmdLastDash);
}

/// Only paints the item. The menu handles mouse and keyboard, and the style draws the highlight and the check
/// mark.
class MenuItemView : public QWidget
{
public:
    MenuItemView(QWidget* menu, const TGMenuItem& item, Sample sample, QSizeF size)
        : QWidget(menu), mItem(item), mSample(sample), mSize(size.toSize())
    {
        setAttribute(Qt::WA_TransparentForMouseEvents);
        setAccessibleName(item.Title());
    }

    QSize sizeHint() const override
    {
        // The key text widens the item beyond mSize, while the sample is still measured from
        // mSize, so that the key gets room of its own. The second line lets the item grow with a
        // large menu font.
        return {mSize.width() + fontMetrics().horizontalAdvance(TabAndKey()),
                std::max(mSize.height(), fontMetrics().height() + 6)};
    }

protected:
    void paintEvent(QPaintEvent*) override
    {
        QStyleOptionMenuItem option;
        option.initFrom(this);
        // The highlight follows the menu's active action, not the state of this widget, so it has
        // to be set after initFrom, which fills in the widget's state.
        option.state.setFlag(QStyle::State_Selected, IsHighlighted());
        option.menuItemType = QStyleOptionMenuItem::Normal;
        option.checkType = QStyleOptionMenuItem::NonExclusive;
        option.checked = SampleItemIsChecked(mItem.Command());
        option.font = font();
        QStylePainter painter(this);
        // The option has no text, so the style leaves the space for the key and the sample, which
        // are painted over its background afterwards.
        painter.drawControl(QStyle::CE_MenuItem, option);

        const QColor ink = palette().color(IsHighlighted() ? QPalette::HighlightedText : QPalette::Text);
        const int inset = int(Heuristic::MenuInsetFromEdge());
        painter.setPen(ink);
        painter.drawText(rect().adjusted(0, 0, -inset, 0), Qt::AlignRight | Qt::AlignVCenter,
                         TabAndKey().trimmed());
        const int left = inset + int(Heuristic::MenuIndentForCheckmark());
        painter.drawImage(left, 0, Picture(mSize.width() - left - inset, ink));
    }

private:
    // "Thin\tCtrl+1" gives "\tCtrl+1", and a text without a tab gives an empty string. The tab is
    // kept so that sizeHint counts it as distance; painting trims it.
    QString TabAndKey() const { return mItem.text().section(u'\t', 1, 1, QString::SectionIncludeLeadingSep); }

    bool IsHighlighted() const
    {
        const auto* const menu = qobject_cast<const QMenu*>(parent());
        return menu && menu->activeAction() == &mItem;
    }

    QImage Picture(int width, const QColor& ink) const
    {
        const TGSharedResource<TGColor> color{TGColor(Platform::Color(ink))};
        // Pen and fill both take the ink of the current state, so the sample changes color
        // together with the key text when the item is highlighted.
        TGObject line = mSample(mItem.Command());
        line.SetPenColor(color);
        line.SetFillColor(color);
        const TGRect bounds(TGPoint(0, 0), TGPoint(width, height() | 1)); // odd: centers the line on a pixel
        return CreateSampleImage(bounds, [&](TGStrokeworks* env) { DrawSampleLine(env, bounds, line); });
    }

    const TGMenuItem& mItem; // owns the view
    Sample mSample;
    QSize mSize;
};

// Each call makes a new view with the menu as its parent, which is where IsHighlighted looks for
// the active action.
class TGArrowMenuItem : public TGMenuItem
{
    QWidget* createWidget(QWidget* menu) override
    {
        return new MenuItemView(menu, *this, GetConfiguredObjectWithArrows,
                                {Heuristic::ArrowMenuItemWidth(), Heuristic::ArrowMenuItemHeight()});
    }
};

class TGDashMenuItem : public TGMenuItem
{
    QWidget* createWidget(QWidget* menu) override
    {
        return new MenuItemView(menu, *this, GetConfiguredObjectWithDashes,
                                {Heuristic::DashMenuItemWidth(), Heuristic::DashMenuItemHeight()});
    }
};

// The constant exists for the side effect of its initializer; its value is not read, hence the
// attribute.
[[maybe_unused]] const bool kAreRegistered = [] {
    MenuItemClasses().Register(u"TGArrowMenuItem"_qs, [] { return std::make_unique<TGArrowMenuItem>(); });
    MenuItemClasses().Register(u"TGDashMenuItem"_qs, [] { return std::make_unique<TGDashMenuItem>(); });
    return true;
}();

} // namespace

TGObject GetConfiguredObjectWithArrows(qint64 command)
{
    const auto entry = ArrowOf(command);
    TGObject line(TGObjectType::line);
    // A table entry is shown at both ends. The commands for start, end or both have no entry and
    // use the default arrow, and cmdNoArrow sets neither end, which leaves a plain line.
    line.SetArrowAtStart(entry || command == cmdArrowAtStart || command == cmdArrowAtBoth);
    line.SetArrowAtEnd(entry || command == cmdArrowAtEnd || command == cmdArrowAtBoth);
    line.SetArrow1(entry ? entry : DefaultArrow());
    line.SetArrow2(entry ? entry : DefaultArrow());
    return line;
}

TGObject GetConfiguredObjectWithDashes(qint64 command)
{
    TGObject line(TGObjectType::line);
    line.SetDash(DashOf(command));
    return line;
}

bool SampleItemIsChecked(qint64 command)
{
    constexpr quint32 kTakesArrows = 0x10;
    const auto [checked, capabilities] = CheckedMenuAttributes();
    // Without attributes to compare with, no item gets a check mark, not even cmdNoArrow or
    // cmdRemoveDash.
    if (!checked)
        return false;
    const bool atStart = checked->ArrowAtStart();
    const bool atEnd = checked->ArrowAtEnd();
    // An arrow type can be set while neither end shows it, so the ends are tested as well. The
    // table lookups come before the switch, which handles the commands without an entry.
    if (const auto arrow = ArrowOf(command))
        return (atStart || atEnd) && (capabilities & kTakesArrows) && checked->Arrow1() == arrow;
    if (const auto dash = DashOf(command))
        return checked->Dash() == dash;
    // The four arrow cases cover the four combinations of atStart and atEnd, so exactly one of
    // them matches. It can be checked together with an arrow from the table.
    switch (command) {
    case cmdNoArrow:
        return !atStart && !atEnd;
    case cmdArrowAtStart:
        return atStart && !atEnd;
    case cmdArrowAtEnd:
        return !atStart && atEnd;
    case cmdArrowAtBoth:
        return atStart && atEnd;
    case cmdRemoveDash:
        return !checked->Dashed();
    default:
        return false;
    }
}
