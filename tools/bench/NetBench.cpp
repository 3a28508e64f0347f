/*
 * Times readRooms on the binary form of a large room list. The answer is put together and
 * serialized once before the loop, so its cost stays out of the measurement. Each round parses the
 * same bytes into a fresh object and reads the rooms from that, and DoNotOptimize keeps the unused
 * result from being dropped.
 */
#include <benchmark/benchmark.h>

#include "common/DataPool.h"
#include "net/RecordReaders.h"

// A large room list, as it comes from the wire.
static void ReadRoomList(benchmark::State& state) {
    Common::createDataPools();
    Common::store("LocalPool/3X5LineMap", std::vector<int>(50));
    auto rooms = Sfs2X::Entities::Data::SFSArray::NewInstance();
    auto cards = Sfs2X::Entities::Data::SFSArray::NewInstance();
    // Cards lie in one flat array beside the rooms and repeat the room_id of their room. Sixty
    // rooms with fifteen symbols each make 900 card objects to read.
    for (int room = 1; room <= 60; ++room) {
        auto entry = NetObject::NewInstance();
        entry->PutInt("room_id", room);
        entry->PutUtfString("room_name", "farm");
        entry->PutShort("axisx", 5);
        entry->PutShort("axisy", 3);
        entry->PutUtfString("betsequence", "10,20,50,100,200,500,1000");
        entry->PutUtfString("linesequence", "1,5,10,20,50");
        rooms->Add(entry);
        for (int symbol = 1; symbol <= 15; ++symbol) {
            auto card = NetObject::NewInstance();
            card->PutInt("room_id", room);
            card->PutInt("symbolindex", symbol);
            card->PutUtfString("game_pic_suf", std::to_string(symbol));
            cards->Add(card);
        }
    }
    NetObject answer;
    answer.PutSFSArray("roominfo", rooms);
    answer.PutSFSArray("roomcardinfo", cards);
    const auto bytes = answer.ToBinary();
    for (auto _ : state)
        benchmark::DoNotOptimize(readRooms(*NetObject::NewFromBinaryData(bytes)));
}
BENCHMARK(ReadRoomList)->Unit(benchmark::kMicrosecond);
