#include "Tessagram/Documents/Printing/PageBoxes.h"

#include "Tessagramdb/DB/TGPrinting.h"
#include "Tessagramdb/LocalizedText.h"

#include <QComboBox>
#include <QDoubleSpinBox>
#include <QIdentityProxyModel>
#include <QRadioButton>
#include <QRegularExpression>

#include <algorithm>
#include <cmath>

using Platform::PrintInfo;

namespace {

constexpr double kWholePoints = 1; ///< the system rounds paper sizes to whole points
constexpr double kRounding = 0.4;  ///< tolerance after changing the unit: fields may show 0.01 inches
constexpr double kHair = 0.001;

bool AreAlike(const QSizeF& one, const QSizeF& other, double difference)
{
    const QSizeF off = one - other;
    return std::abs(off.width()) < difference && std::abs(off.height()) < difference;
}

bool AreAlike(const QMarginsF& one, const QMarginsF& other)
{
    const QMarginsF off = one - other;
    return std::max({std::abs(off.left()), std::abs(off.top()), std::abs(off.right()),
                     std::abs(off.bottom())}) < kRounding;
}

QSizeF SizeOf(const QVariant& paper)
{
    return paper.value<QPageSize>().size(QPageSize::Point);
}

/// When a name is typed, Qt selects the next item that starts with it, such as "A3 Extra" for "A3". This
/// model returns the exact name first, even if it is one of several in an item, such as "Letter / ANSI A".
class ExactNameFirst : public QIdentityProxyModel
{
public:
    explicit ExactNameFirst(QComboBox& list) : QIdentityProxyModel(&list)
    {
        list.model()->setParent(this); // otherwise the combo box would delete it
        setSourceModel(list.model());
    }

    QModelIndexList match(const QModelIndex& start, int role, const QVariant& value, int hits,
                          Qt::MatchFlags flags) const override
    {
        const auto find = [&](const QVariant& text, Qt::MatchFlags how) {
            return QIdentityProxyModel::match(start, role, text, hits, how);
        };
        const bool isTyped = (flags & Qt::MatchTypeMask) == Qt::MatchStartsWith;
        const QString isAName = u"^%1( / .*)?$"_qs.arg(QRegularExpression::escape(value.toString()));
        const QModelIndexList exact =
            isTyped ? find(isAName, Qt::MatchRegularExpression | Qt::MatchWrap) : QModelIndexList();
        return exact.isEmpty() ? find(value, flags) : exact;
    }
};

void FindExactNames(QComboBox& list)
{
    const QSignalBlocker nothingIsChosen(list);
    const int current = list.currentIndex();
    list.setModel(new ExactNameFirst(list));
    list.setCurrentIndex(current);
}

const QString kSides[] = {u"pageWidth"_qs, u"pageHeight"_qs};

/// Otherwise, Qt formats the value after each key, and adds decimals before the user types them.
void WaitForLastDigit(const QWidget& dialog)
{
    for (const QString& side : kSides)
        if (auto* const box = dialog.findChild<QDoubleSpinBox*>(side))
            box->setKeyboardTracking(false);
}

/// Enters the size in the current orientation.
void TypeSize(const QWidget& dialog, const QSizeF& size)
{
    const auto* const units = dialog.findChild<QComboBox*>(u"unitCombo"_qs);
    if (!units)
        return;
    const auto unit = QPageSize::Unit(units->currentData().value<QPageLayout::Unit>());
    const QSizeF shown = QPageSize(size, QPageSize::Point, {}, QPageSize::ExactMatch).size(unit);
    const double lengths[] = {shown.width(), shown.height()};
    for (int i = 0; i < 2; ++i)
        if (auto* const box = dialog.findChild<QDoubleSpinBox*>(kSides[i]))
            box->setValue(lengths[i]);
}

void ShowPaper(const QWidget& dialog, QComboBox& papers, const Platform::PrintInfo& job)
{
    const QSizeF& size = job.format.paperSize;
    const auto isAt = [&](int place) { return AreAlike(SizeOf(papers.itemData(place)), size, kWholePoints); };
    // Some printers have several papers of one size, such as "A3" and "A3 (Full Bleed)".
    const int named = papers.findText(job.format.paperName);
    if (named >= 0 && isAt(named))
        return papers.setCurrentIndex(named);
    if (isAt(papers.currentIndex()))
        return;
    int place = 0;
    while (place < papers.count() && !isAt(place))
        ++place;
    if (place < papers.count())
        return papers.setCurrentIndex(place);
    // The item "Custom" has no size yet. Some printers only accept their own sizes, and have no such item.
    const int custom = papers.findData(QVariant());
    if (custom >= 0) {
        papers.setCurrentIndex(custom);
        return TypeSize(dialog, job.PaperSize());
    }
    const QPageSize paper(size * 25.4 / 72, QPageSize::Millimeter); // in millimeters, for a clear name
    papers.addItem(paper.name(), QVariant::fromValue(paper));
    papers.setItemText(place, paper.name()); // the model above drops the name of a new item
    papers.setCurrentIndex(place);
}

} // namespace

PageBoxes::PageBoxes(const QWidget& dialog, const PrintInfo& job) : mDialog(dialog)
{
    if (auto* const papers = dialog.findChild<QComboBox*>(u"pageSizeCombo"_qs)) {
        FindExactNames(*papers);
        WaitForLastDigit(dialog);
        ShowPaper(dialog, *papers, job);
    }
    if (auto* const units = dialog.findChild<QComboBox*>(u"unitCombo"_qs))
        units->setAccessibleDescription(LocalizedText(u"Unit"_qs)); // the only one without a label
    mKnown = Page();
}

void PageBoxes::ReadChanges(PrintInfo& job)
{
    const QPageLayout page = Page();
    if (!page.isValid())
        return;
    PrintInfo before, now;
    before.ReadFrom(mKnown);
    const bool isInOtherUnits = page.units() != mKnown.units();
    mKnown = page;
    now.ReadFrom(mKnown);
    const double difference = isInOtherUnits ? kRounding : kHair;
    // The name of a custom size contains its units, so it also changes with them.
    const bool hasOtherName =
        page.pageSize().id() != QPageSize::Custom && before.format.paperName != now.format.paperName;
    if (hasOtherName || !AreAlike(before.format.paperSize, now.format.paperSize, difference)) {
        job.format.paperSize = now.format.paperSize;
        job.format.paperName = now.format.paperName;
    }
    if (before.format.orientation != now.format.orientation)
        job.format.orientation = now.format.orientation;
    if (!AreAlike(before.margins, now.margins)) {
        job.margins = now.margins;
        TGPrinting::SetUsePrinterMargins(job.dictionary, false);
    }
}

QPageLayout PageBoxes::Page() const
{
    const auto* const units = mDialog.findChild<QComboBox*>(u"unitCombo"_qs);
    const auto* const papers = mDialog.findChild<QComboBox*>(u"pageSizeCombo"_qs);
    const auto* const landscape = mDialog.findChild<QRadioButton*>(u"landscape"_qs);
    if (!units || !papers || !landscape)
        return {};
    const auto unit = units->currentData().value<QPageLayout::Unit>();
    const auto length = [this](const QString& field) {
        auto* const box = mDialog.findChild<QDoubleSpinBox*>(field);
        if (!box)
            return 0.0;
        box->interpretText(); // the user may still be typing in it
        return box->value();
    };
    auto paper = papers->currentData().value<QPageSize>();
    if (!paper.isValid()) { // custom: the size was typed in the current orientation
        const QSizeF size(length(kSides[0]), length(kSides[1]));
        paper = QPageSize(landscape->isChecked() ? size.transposed() : size, QPageSize::Unit(unit));
    }
    QPageLayout page(paper, landscape->isChecked() ? QPageLayout::Landscape : QPageLayout::Portrait, {},
                     unit);
    page.setMode(QPageLayout::FullPageMode); // accepts any margins
    page.setMargins({length(u"leftMargin"_qs), length(u"topMargin"_qs), length(u"rightMargin"_qs),
                     length(u"bottomMargin"_qs)});
    return page;
}
