#include "Harness/EventPlayer.h"
#include "Platform/NotificationCenter.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"

#include <QVBoxLayout>

#include <gtest/gtest.h>

#include <numbers>

namespace {

constexpr double kMillimetre = 72 / 25.4;

struct UnitTextField : testing::Test
{
    UnitTextField()
    {
        QLocale::setDefault(QLocale(u"en_US"_qs));
        auto* const layout = new QVBoxLayout(&window);
        layout->addWidget(field);
        layout->addWidget(other);
        window.show();
        window.activateWindow();
        QCoreApplication::processEvents();
        units.SetScale(1);
    }

    void TypeOver(const QString& text)
    {
        field->setFocus();
        field->selectAll();
        EventPlayer(*field).Type(text).Run();
    }

    QWidget window;
    TGUnitTextField* field = new TGUnitTextField;
    QLineEdit* other = new QLineEdit;
    TGUnitRecord units{kMillimetres, 1};
};

} // namespace

TEST_F(UnitTextField, ReadsWhatIsTypedByItsType)
{
    units.SetZeroPt({10 * kMillimetre, 100 * kMillimetre});
    units.SetYFlipped(true);
    const struct
    {
        TGUnitType type;
        const char* typed;
        double value;
    } cases[] = {
        {kIntegerUnit, "3*4", 12},
        {kRealUnit, "1.5x", 1.5},
        {kLengthUnit, "2cm+5", 25 * kMillimetre},
        {kAngleUnit, "90", std::numbers::pi / 2},
        {kDeltaAngle, "-45", -std::numbers::pi / 4},
        {kXCoordinateUnit, "5", 15 * kMillimetre},
        {kYCoordinateUnit, "-50", 150 * kMillimetre},
    };
    for (const auto& [type, typed, value] : cases) {
        field->setUnitValue(0.123456789, units, type);
        EXPECT_EQ(field->unitValue(), 0.123456789) << "untouched, type " << type;
        TypeOver(QString::fromUtf8(typed));
        EXPECT_NEAR(field->unitValue(), value, 1e-9) << typed;
    }
    field->setUnitValue(150 * kMillimetre);
    EXPECT_TRUE(field->text().startsWith(u"-50")) << qPrintable(field->text());
}

TEST_F(UnitTextField, RefusesATypingErrorAndKeepsItsValue)
{
    int returns = 0;
    QObject::connect(field, &QLineEdit::returnPressed, [&] { ++returns; });
    field->setUnitValue(100, units, kLengthUnit);
    const QString shown = field->text();

    TypeOver(u"12+"_qs);
    EXPECT_FALSE(field->isReadable());
    EXPECT_EQ(field->unitValue(), 100);
    EventPlayer(*field).KeyDown(Qt::Key_Return).KeyUp(Qt::Key_Return).Run();
    EXPECT_EQ(returns, 0);
    EXPECT_EQ(field->text(), shown);

    TypeOver(u"1/0"_qs);
    other->setFocus();
    EXPECT_EQ(field->text(), shown);
    EXPECT_FALSE(field->isEdited());

    TypeOver(u"L"_qs);
    EXPECT_EQ(field->text(), shown);
}

TEST_F(UnitTextField, PinsToItsBoundsBeforeItSaysThatItWasLeft)
{
    field->setUnitValue(5, 1, 10, units, kIntegerUnit);
    QString whenLeft;
    const auto observer = Platform::NotificationCenter::Default().Observe(
        VTFResignFirstResponderNotification, field, [&](const auto&) { whenLeft = field->text(); });
    TypeOver(u"15"_qs);
    EXPECT_EQ(field->unitValue(), 10);
    EXPECT_EQ(field->unclampedUnitValue(), 15);
    other->setFocus();
    EXPECT_EQ(whenLeft, u"10"_qs);
    EXPECT_TRUE(field->isEdited());
}
