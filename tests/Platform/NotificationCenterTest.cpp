/*
 * Exercises registration, delivery and the end of observers. The fixture's Observe notes a name in
 * heard for each delivery, so order and absence can both be read from that list. Post calls the
 * handlers before it returns, which is why the tests can look at heard right after it without an
 * event loop.
 */
#include "Platform/NotificationCenter.h"

#include <gmock/gmock.h>

#include <optional>

using Platform::Notification;
using Platform::NotificationCenter;
using Platform::NotificationObserver;
using testing::ElementsAre;

namespace {

struct Center : testing::Test
{
    NotificationObserver Observe(const char* who, const void* sender = nullptr)
    {
        // A null sender means that the observer hears the notification whoever posts it.
        return center.Observe("changed", sender, [this, who](const Notification&) { heard.push_back(who); });
    }

    NotificationCenter center;
    std::vector<std::string> heard;
};

} // namespace

TEST_F(Center, DeliversAtOnceInOrderOfRegistrationToWhoObservesTheSender)
{
    int drawing = 0, other = 0;
    const auto first = Observe("first"), second = Observe("second", &drawing),
               third = Observe("third", &other);
    const auto fourth = Observe("fourth");
    center.Post("changed", &drawing);
    EXPECT_THAT(heard, ElementsAre("first", "second", "fourth"));

    heard.clear();
    // Without a sender, only observers that did not ask for a particular one are called.
    center.Post("changed");
    center.Post("something else", &drawing);
    EXPECT_THAT(heard, ElementsAre("first", "fourth"));
}

TEST_F(Center, CarriesNameSenderAndInfo)
{
    Notification last;
    const auto observer =
        center.Observe("changed", [&](const Notification& notification) { last = notification; });
    center.Post("changed", this, {{"rect", QVariant(7)}});
    EXPECT_EQ(last.name, "changed");
    EXPECT_EQ(last.sender, this);
    EXPECT_EQ(last.info.value("rect"), 7);
}

TEST_F(Center, ObserversMayComeAndGoDuringDelivery)
{
    NotificationObserver self, later, added;
    // The handler uses its captured text after it has stopped itself, so Stop must not destroy a
    // handler that is still running. An observer stopped before its turn is skipped, and one added
    // during delivery is first called at the next Post.
    self =
        center.Observe("changed", [&, text = std::string("a handler that ends itself")](const Notification&) {
            self.Stop();
            later.Stop();
            added = Observe("added");
            heard.push_back(text);
        });
    later = Observe("later");
    const auto last = Observe("last");
    center.Post("changed");
    EXPECT_THAT(heard, ElementsAre("a handler that ends itself", "last"));

    heard.clear();
    center.Post("changed");
    EXPECT_THAT(heard, ElementsAre("last", "added"));
}

TEST_F(Center, AnObserverEndsWithItsHandleAndMayOutliveTheCenter)
{
    {
        const auto observer = Observe("gone");
    }
    NotificationObserver replaced = Observe("old");
    // Assigning a new handle ends the observer that the old one stood for.
    replaced = Observe("new");
    center.Post("changed");
    EXPECT_THAT(heard, ElementsAre("new"));

    std::optional<NotificationCenter> shortLived(std::in_place);
    const auto survivor = shortLived->Observe("changed", [](const Notification&) {});
    // The handle is still alive here, so its destructor must cope with a center that is gone.
    shortLived.reset();
}
