#include <gtest/gtest.h>

#include "Folder.h"
#include "common/MD5.h"
#include "common/spare/AssetsUpdator.h"
#include "common/spare/Ciphers.h"
#include "common/spare/EntityManager.h"
#include "common/spare/GameDataEncrytion.h"
#include "common/spare/LocalStores.h"
#include "common/spare/NotificationCenter.h"
#include "common/spare/ParameterFile.h"

using namespace Common;

TEST(Spare, ObserversMayEndWhileOthersHear) {
    std::string heard;
    auto second =
        std::make_unique<Observer>("news", [&](MsgType, const std::string&, const void*) { heard += "2"; });
    const Observer first("alarm", [&](MsgType type, const std::string&, const void*) {
        heard += type == BROADCAST ? "b" : "1";
        second.reset();
    });
    NotificationCenter::getInstance().notify("news");
    NotificationCenter::getInstance().notify("nothing");
    NotificationCenter::getInstance().broadcast();
    EXPECT_EQ(heard, "2b");
}

TEST(Spare, EntitiesAreFoundByNumber) {
    BaseGameEntity first(7), other(7);
    auto& manager = EntityManager::instance();
    manager.registerEntity(&first);
    manager.registerEntity(&other);
    EXPECT_EQ(manager.getEntityFromID(7), &first);
    EXPECT_EQ(BaseGameEntity::nextValidId(), 8);
    manager.removeEntity(&first);
    EXPECT_EQ(manager.getEntityFromID(7), nullptr);
}

TEST(Spare, ParametersAreRead) {
    const Folder folder;
    folder.add("p.ini", "// all\nSpeed = 10 // fast\n\nCount,3\n1.5, 2.5 3");
    iniFileLoaderBase parameters(folder.path + "p.ini"), words(folder.path + "p.ini");
    EXPECT_EQ(parameters.GetNextParameter(), "10");
    EXPECT_EQ(parameters.GetNextParameter(), "3");
    EXPECT_EQ(parameters.GetNextParameter(), "2.5");
    EXPECT_EQ(parameters.GetNextParameter(), "");
    std::string all;
    for (std::string word = words.GetNextToken(); !word.empty(); word = words.GetNextToken())
        all += word + "|";
    EXPECT_EQ(all, "Speed|10|Count|3|1.5|2.5|3|");
}

TEST(Spare, CiphersMatchTheStandards) {
    EXPECT_EQ(base64_encode("ab"), "YWI=");
    EXPECT_EQ(base64_decode("YWI="), "ab");
    EXPECT_EQ(base64_encode(sha1("abc")), "qZk+NkcGgWq6PiVxeFDCbJzQ2J0=");
    auto& handler = EncrypHandler::getInstance();
    struct Case {
        EncrypAlgorithmType type;
        std::string key;
    };
    for (const Case& method :
         {Case{EncrypAlgorithmType::AES, "0123456789abcdef"}, Case{EncrypAlgorithmType::DES, "01234567"}}) {
        handler.SetAlgorithm(method.type);
        handler.SetKey(method.key);
        for (const std::string text : {"", "coins", "exactly sixteen.", "a text of more than one block"})
            EXPECT_EQ(handler.DecryptionString(handler.EncryptionString(text)), text);
        EXPECT_EQ(handler.EncryptionString("coins").substr(0, 10), "5.00000000");
        EXPECT_EQ(handler.EncryptionString("coins").size(), 27u);
    }
    handler.SetKey("short");
    EXPECT_EQ(handler.EncryptionString("coins"), "");

    std::string out, plain, error;
    EXPECT_EQ(encrypt4aes("sixteen letters.", "0123456789abcdef", out, error), 0);
    EXPECT_EQ(out.size(), 32u);
    EXPECT_EQ(decrypt4aes(out, "0123456789abcdef", plain, error), 0);
    EXPECT_EQ(plain, "sixteen letters.");
    EXPECT_EQ(encrypt4aes("", "0123456789abcdef", out, error), -1);
    EXPECT_EQ(encrypt4aes("x", "short", out, error), -2);
    EXPECT_EQ(decrypt4aes("damaged", "0123456789abcdef", out, error), -3);
}

TEST(Spare, StoresKeepValues) {
    const Folder folder;
    {
        DBStorage store("save.db");
        store.setIntData("level", 12);
        store.setStrData("name", "x'); DROP TABLE data; --");
        store.setStrData("", "nothing");
    }
    DBStorage store("save.db");
    EXPECT_EQ(store.getIntData("level", 1), 12);
    EXPECT_EQ(store.getStrData("name"), "x'); DROP TABLE data; --");
    EXPECT_EQ(store.getIntData("name", 3), 3);
    store.removeItem("level");
    EXPECT_FLOAT_EQ(store.getFloatData("level", 0.5f), 0.5f);

    SQLiteHandler secret;
    ASSERT_TRUE(secret.openDB("secret.db", "key"));
    EXPECT_TRUE(secret.execSQL("CREATE TABLE t(a)"));
    EXPECT_TRUE(secret.execSQL("INSERT INTO t VALUES (?), (?)", {"1", "2"}));
    EXPECT_EQ(secret.getDataCount("t"), 2);
    EXPECT_EQ(secret.getDataCount("t; DROP TABLE t"), 0);
    secret.openDB("secret.db", "wrong");
    EXPECT_FALSE(secret.tableIsExist("t"));
}

TEST(Spare, ChangedSettingsAreNoticed) {
    const Folder folder;
    auto& guarded = GameDataEncrytion::getInstance();
    guarded.SaveData("coins", "500");
    EXPECT_EQ(guarded.GetData("coins"), "500");
    EXPECT_TRUE(guarded.IsDataFileValid());
    engine::UserDefaults::instance().setString(base64_encode("coins"), base64_encode("900"));
    engine::UserDefaults::instance().flush();
    EXPECT_EQ(guarded.GetData("coins"), std::nullopt);
    EXPECT_FALSE(guarded.IsDataFileValid());
}

TEST(Spare, ManifestsTellWhatToFetch) {
    const Manifest local(R"({"assets": {"a": {"md5": "1"}, "b": {"md5": "2"}, "c": {"md5": "3"}}})");
    const Manifest remote(R"({"url": "http://x/files", "dataversion": 101, "assets": {"a": {"md5": "1"},
        "b": {"md5": "9", "path": "maps/b"}, "d": {"md5": "4"}, "evil": {"path": "../../home"}}})");
    EXPECT_EQ(remote.getPackageUrl(), "http://x/files/");
    EXPECT_EQ(remote.getVersion(), "101");
    const auto diff = local.genDiff(remote);
    ASSERT_EQ(diff.size(), 3u);
    EXPECT_EQ(diff.at("b").type, Manifest::Diff::Modified);
    EXPECT_EQ(diff.at("b").asset.path, "maps/b");
    EXPECT_EQ(diff.at("c").type, Manifest::Diff::Deleted);
    EXPECT_EQ(diff.at("d").type, Manifest::Diff::Added);
    EXPECT_FALSE(Manifest("damaged").isLoaded());
}
