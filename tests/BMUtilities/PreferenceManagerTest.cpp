/*
 * Stores values of each supported kind under one key and reads them back, including the case that
 * nothing is stored.
 */
#include "BMUtilities/PreferenceManager.h"

#include "Platform/Color.h"

#include <gtest/gtest.h>

namespace {

const QString kKey = u"TestPreference"_qs;

template <typename T>
void ExpectRoundTrip(const T& stored, const T& missing)
{
    // Starts with the stored value, so that a Get that leaves it alone is noticed when the key is
    // missing.
    T value = stored;
    // The key is shared, so the value of the kind tested before would still be there.
    CPreferenceManager::Remove(kKey);
    EXPECT_FALSE(CPreferenceManager::Get(kKey, value));
    EXPECT_TRUE(value == missing) << "what is missing is set to nothing";
    CPreferenceManager::Set(kKey, stored);
    EXPECT_TRUE(CPreferenceManager::Get(kKey, value));
    EXPECT_TRUE(value == stored);
}

} // namespace

TEST(PreferenceManager, KeepsValuesOfEveryKind)
{
    ExpectRoundTrip(true, false);
    ExpectRoundTrip(-5, 0);
    // Too large for 32 bits. Both arguments must have the same type, hence the suffix of the zero.
    ExpectRoundTrip(5'000'000'000, 0l);
    ExpectRoundTrip(0.1, 0.0);
    ExpectRoundTrip(u"text"_qs, QString());
    ExpectRoundTrip(QVariantList{1, u"b"_qs}, QVariantList());
    ExpectRoundTrip(QVariantMap{{"a", 1}}, QVariantMap());
    ExpectRoundTrip(Platform::Color(0.1, 0.2, 0.3, 0.4), Platform::Color());
    ExpectRoundTrip(TGPoint(1.5, -2), TGPoint());

    // The result tells whether the key was found, not what it holds, so a stored false still
    // returns true.
    CPreferenceManager::Set(kKey, false);
    bool value = true;
    EXPECT_TRUE(CPreferenceManager::Get(kKey, value));
    EXPECT_FALSE(value);
    CPreferenceManager::Set(kKey, 12);
    EXPECT_EQ(CPreferenceManager::GetString(kKey), u"12"_qs);
}
