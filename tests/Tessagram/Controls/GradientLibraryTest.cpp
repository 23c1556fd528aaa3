/*
 * Covers gradients from the list in memory, through the file that stores them, to the two views
 * that edit them by mouse. The view tests work in a circle: a drag changes the current gradient,
 * its notification reaches an observer, and that hands the gradient back to the view. Expected
 * values follow from the view's size and the mouse positions.
 */
#include "Tessagram/Controls/Gradients/GradientLibrary.h"

#include "Harness/AlertAnswers.h"
#include "Harness/EventPlayer.h"
#include "Platform/NotificationCenter.h"
#include "Tessagram/Controls/Gradients/GradientFile.h"
#include "Tessagram/Controls/Gradients/TGGradientKnobView.h"
#include "Tessagram/Controls/Gradients/TGGradientView.h"

#include <gtest/gtest.h>

#include <QColorDialog>
#include <QFile>
#include <QTemporaryDir>

#include <numbers>

namespace {

GradientRef Named(const QString& name, double angle = 0)
{
    TGGradientData data;
    data.SetAngle(angle);
    data.Colors() = {{0, 0, 0, 1, 0}, {1, 1, 1, 1, 1}};
    TGGradient gradient(data);
    gradient.SetName(name);
    return GradientRef(gradient);
}

TEST(GradientLibrary, IsSortedAsPeopleSortAndHoldsEachOnce)
{
    for (const GradientRef& each : {Named("b"), Named("a10"), Named("A2"), Named("a10"), Named("b", 1)})
        AddGradient(each);
    // Case is ignored and digits count as a number, so "A2" comes before "a10". The second "a10"
    // is dropped as equal, while the two named "b" differ in angle and both stay.
    EXPECT_EQ(GradientList(), (Gradients{Named("A2"), Named("a10"), Named("b"), Named("b", 1)}));
    DeleteGradient(Named("b"));
    EXPECT_EQ(GradientList(), (Gradients{Named("A2"), Named("a10"), Named("b", 1)}));
}

TEST(GradientLibrary, RepeatedFactoryGradientStaysOnlyAsTheLastOfItsLook)
{
    const Gradients factory{Named("P"), Named("Q")};
    Gradients both = factory, alone{Named("Q")};
    // P and Q look alike, so Q goes where P is also present. In `alone` it is the last of its look
    // and stays.
    RemoveDuplicateFactoryGradients(both, factory);
    RemoveDuplicateFactoryGradients(alone, factory);
    EXPECT_EQ(both, Gradients{Named("P")});
    EXPECT_EQ(alone, Gradients{Named("Q")});
}

TEST(GradientLibrary, WithoutAnyGradientBlackToWhiteIsCurrent)
{
    SetCurrentGradient(nullptr);
    ASSERT_TRUE(CurrentGradient());
    const auto stops = CurrentGradient()->GetGradientData().Colors();
    ASSERT_EQ(stops.size(), 2u);
    EXPECT_EQ(stops.front().Color(), Platform::Colors::Black);
    EXPECT_EQ(stops.back().Color(), Platform::Colors::White);
}

TEST(GradientFile, BeginsWithTheFactorysAndKeepsWhatIsSaved)
{
    const QTemporaryDir folder;
    GradientFile file(folder.filePath("Gradients.plist"));
    const Gradients factory = file.Load();
    ASSERT_GE(factory.size(), 5u);
    for (const GradientRef& each : factory)
        EXPECT_GE(each->GetGradientData().Colors().size(), 2u) << qPrintable(each->Name());

    // The second gradient has no name and comes back from the file as "Gradient 1".
    file.Save({Named("z", 1), Named("", 2)});
    EXPECT_EQ(file.Load(), (Gradients{Named("z", 1), Named("Gradient 1", 2)}));
}

TEST(GradientFile, DamagedOnesAreKeptAndReported)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("Gradients.plist");
    // The second round finds ".damaged" already taken and must move on to ".damaged2". Each file
    // contains its own ending, so the text read back shows that neither replaced the other.
    for (const char* ending : {".damaged", ".damaged2"}) {
        QFile damaged(path), kept(path + ending);
        ASSERT_TRUE(damaged.open(QFile::WriteOnly));
        damaged.write(ending);
        damaged.close();
        const AlertAnswers alerts({"OK"});
        EXPECT_FALSE(GradientFile(path).Load().empty());
        EXPECT_TRUE(alerts.Texts().value(0).contains(kept.fileName()));
        ASSERT_TRUE(kept.open(QFile::ReadOnly));
        EXPECT_EQ(kept.readAll(), ending);
    }
}

/// A view whose owner returns the current gradient to it, and a player for the mouse.
template <typename View>
struct Owned
{
    explicit Owned(QSize size)
    {
        view.resize(size);
        view.show();
        // `owner` already listens when the constructor's body runs, so this call is what gives the
        // view its first gradient.
        SetCurrentGradient(Named("first"));
        hand.emplace(view);
    }
    const TGGradientData& Data() const { return view.gradient()->GetGradientData(); }

    // Members are destroyed in reverse order, so the player and the observer, which both refer to
    // `view`, are gone before it.
    View view;
    Platform::NotificationObserver owner = Platform::NotificationCenter::Default().Observe(
        TGCurrentGradientChangedNotification, [this](const auto&) { view.setGradient(CurrentGradient()); });
    std::optional<EventPlayer> hand;
};

TEST(GradientKnobView, StopsAreAddedMovedRecolouredAndTakenOut)
{
    using Stops = std::vector<TGGradientColor>;
    const TGGradientColor black(0, 0, 0, 1, 0), white(1, 1, 1, 1, 1);
    Owned<TGGradientKnobView> knobs({216, 44});
    // Stops lie between x = 8 and x = 208, so an offset is (x - 8) / 200: 108 gives 0.5, while 15
    // gives 0.035, too near the stop at 0. The new stop takes the colour that the gradient has
    // there.
    knobs.hand->Click({15, 10}).Click({108, 10}).Run(); // the first click is too close to a stop
    EXPECT_EQ(knobs.Data().Colors(), (Stops{black, {0.5, 0.5, 0.5, 1, 0.5}, white}));

    // Pulled to y = 90, below the view's height of 44, the stop vanishes while the button is still
    // down. Moving back to x = 58 returns it at (58 - 8) / 200 = 0.25.
    knobs.hand->Press({108, 28}).Move({108, 90}).Run();
    EXPECT_EQ(knobs.Data().Colors(), (Stops{black, white}));
    knobs.hand->Move({58, 28}).Release({58, 28}).DoubleClick({58, 28}).Run();
    auto* const panel = knobs.view.findChild<QColorDialog*>();
    ASSERT_TRUE(panel);
    panel->setCurrentColor(Qt::red);
    panel->close();
    EXPECT_EQ(knobs.Data().Colors(), (Stops{black, {1, 0, 0, 1, 0.25}, white}));

    // The stop at 0.25 is taken out for good, but the one at x = 8 is an end of the gradient and
    // survives the same drag.
    for (const QPointF knob : {QPointF(58, 28), QPointF(8, 28)})
        knobs.hand->Press(knob).Move({100, 90}).Release({100, 90}).Run();
    EXPECT_EQ(knobs.Data().Colors(), (Stops{black, white}));
}

TEST(GradientView, DragSetsTheAngleOrTheOrigin)
{
    Owned<TGGradientView> preview({100, 100});
    // The drag ends straight above the centre (50, 50), which is a quarter turn, counted with y
    // upwards.
    preview.hand->Press({60, 50}).Move({50, 10}).Release({50, 10}).Run();
    EXPECT_DOUBLE_EQ(preview.Data().Angle(), std::numbers::pi / 2);

    TGGradientData radial = preview.Data();
    radial.SetType(kRadialGradient);
    SetCurrentGradient(NamelessGradient(radial));
    // The origin is a fraction of the view: 150 / 100 and 25 / 100. It may lie outside, and the
    // end point moves along with it.
    preview.hand->Press({60, 50}).Move({150, 25}).Release({150, 25}).Run();
    EXPECT_EQ(preview.Data().Start(), TGPoint(1.5, 0.25));
    EXPECT_EQ(preview.Data().End(), TGPoint(1.5, 0.25));
}

} // namespace
