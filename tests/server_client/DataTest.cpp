/*
 * Checks that the objects sent between client and server survive the way to bytes and back, and
 * that bytes which are no whole object are refused with BadData. The tests share one sample object
 * that holds a value of each type used here. It is written and read back, cut short, lengthened
 * and nested too deeply, and finally sent through the frame reader with random bytes changed.
 */
#include "server_client/Data.h"

#include <gtest/gtest.h>

#include <random>

#include "server_client/Wire.h"

using namespace Sfs2X;
using Entities::Data::BadData;
using Entities::Data::ByteArray;
using Entities::Data::SFSArray;
using Entities::Data::SFSObject;

namespace {

// Builds a new but equal object on each call. The inner object is put in twice, in the list and
// directly, so nesting is covered in arrays and in objects.
std::shared_ptr<SFSObject> everyType() {
    auto inner = SFSObject::NewInstance();
    inner->PutUtfString("name", "Zoë");
    auto list = SFSArray::NewInstance();
    list->Add(inner);
    list->Add(int32_t{-7});
    auto object = SFSObject::NewInstance();
    object->PutBool("bool", true);
    object->PutShort("short", -2);
    object->PutInt("int", 70000);
    // Too large for 32 bits, so a long that is cut to an int on the way would show.
    object->PutLong("long", -5'000'000'000);
    object->PutFloat("float", 1.5f);
    object->PutDouble("double", 0.1);
    object->PutByteArray("bytes", {0, 255, 3});
    object->PutSFSArray("list", list);
    object->PutSFSObject("inner", inner);
    return object;
}

}  // namespace

TEST(Data, EveryTypeComesBackAsItWas) {
    const auto read = SFSObject::NewFromBinaryData(everyType()->ToBinary());
    EXPECT_TRUE(read->GetBool("bool"));
    EXPECT_EQ(read->GetShort("short"), -2);
    EXPECT_EQ(read->GetInt("int"), 70000);
    EXPECT_EQ(read->GetLong("long"), -5'000'000'000);
    EXPECT_EQ(read->GetFloat("float"), 1.5f);
    EXPECT_EQ(read->GetDouble("double"), 0.1);
    EXPECT_EQ(read->GetByteArray("bytes"), (ByteArray{0, 255, 3}));
    EXPECT_EQ(read->GetSFSArray("list")->GetSFSObject(0)->GetUtfString("name"), "Zoë");
    // Element 1 is the number -7. Asking for it as an object gives null and does not throw.
    EXPECT_EQ(read->GetSFSArray("list")->GetSFSObject(1), nullptr);
    // Writing the read object again must give the same bytes, so the order of the entries has to
    // be stable as well.
    EXPECT_EQ(read->ToBinary(), everyType()->ToBinary());
}

TEST(Data, RefusesWhatIsNoObject) {
    const ByteArray whole = everyType()->ToBinary();
    // Tries every length from nothing at all to one byte short of the whole.
    for (size_t length = 0; length < whole.size(); ++length) {
        EXPECT_THROW(SFSObject::NewFromBinaryData(ByteArray(whole.begin(), whole.begin() + length)), BadData);
    }
    // One byte too many is refused as well; the object must use up its input exactly.
    ByteArray longer = whole;
    longer.push_back(0);
    EXPECT_THROW(SFSObject::NewFromBinaryData(longer), BadData);
    EXPECT_THROW(SFSObject::NewFromBinaryData({0xff, 0xff, 0xff, 0xff}), BadData);

    // Wraps an empty object 100 times, giving 101 levels, which the reader must refuse although
    // the bytes are otherwise well formed.
    auto deep = SFSObject::NewInstance();
    for (int i = 0; i < 100; ++i) {
        auto outer = SFSObject::NewInstance();
        outer->PutSFSObject("in", deep);
        deep = outer;
    }
    EXPECT_THROW(SFSObject::NewFromBinaryData(deep->ToBinary()), BadData);
}

// Random damage may only ever be refused or read as something harmless.
TEST(Data, SurvivesDamagedBytes) {
    // The fixed seed makes each run damage the same bytes, so a failure can be repeated.
    std::mt19937 random(7);
    const ByteArray whole = Wire::encode(Wire::Kind::Extension, *everyType());
    for (int round = 0; round < 20'000; ++round) {
        ByteArray damaged = whole;
        // Hits one to four places. The same place may be hit twice or get its old value back, so
        // some rounds do no damage.
        for (int hits = 1 + random() % 4; hits > 0; --hits)
            damaged[random() % damaged.size()] = random();
        Wire::FrameReader reader;
        reader.add(damaged.data(), damaged.size());
        try {
            // Takes out frames until none is ready. BadData is an accepted end, while any other
            // exception would leave the test and fail it.
            while (reader.next()) {
            }
        } catch (const BadData&) {
        }
    }
}
