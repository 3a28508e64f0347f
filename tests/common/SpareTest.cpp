/*
 * Checks helpers that have little to do with each other: observers, entities, parameter files,
 * ciphers, typed values, random lists, file helpers, stores and guarded settings. Tests that touch
 * files make a Folder first, which points the search and writable paths to a place of their own.
 * The managers and handlers are shared by the process, so the order of steps within a test
 * matters.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "Folder.h"
#include "common/FileOperation.h"
#include "common/spare/Ciphers.h"
#include "common/spare/EntityManager.h"
#include "common/spare/FileHelpers.h"
#include "common/spare/GameDataEncrytion.h"
#include "common/spare/LocalStores.h"
#include "common/spare/LogFile.h"
#include "common/spare/NotificationCenter.h"
#include "common/spare/ParameterFile.h"
#include "common/spare/Randoms.h"
#include "common/spare/Rijndael.h"
#include "common/spare/Values.h"

using namespace Common;

TEST(Spare, ObserversMayEndWhileOthersHear) {
    std::string heard;
    auto second =
        std::make_unique<Observer>("news", [&](MsgType, const std::string&, const void*) { heard += "2"; });
    // Ends the other observer from inside its own callback, which is the case the test is about:
    // the round of calls has to survive it.
    const Observer first("alarm", [&](MsgType type, const std::string&, const void*) {
        heard += type == BROADCAST ? "b" : "1";
        second.reset();
    });
    NotificationCenter::getInstance().notify("news");
    NotificationCenter::getInstance().notify("nothing");
    NotificationCenter::getInstance().broadcast();
    // The "2" comes from "news", nobody listens to "nothing", and "b" comes from the broadcast. A
    // second "2" would mean that an observer was called after its end.
    EXPECT_EQ(heard, "2b");
}

TEST(Spare, EntitiesAreFoundByNumber) {
    // Both have the number 7. The first to register keeps it, and the second doesn't move up when
    // the first is removed.
    BaseGameEntity first(7), other(7);
    auto& manager = EntityManager::instance();
    manager.registerEntity(&first);
    manager.registerEntity(&other);
    EXPECT_EQ(manager.getEntityFromID(7), &first);
    // The next free number follows the highest one used so far.
    EXPECT_EQ(BaseGameEntity::nextValidId(), 8);
    manager.removeEntity(&first);
    EXPECT_EQ(manager.getEntityFromID(7), nullptr);
}

TEST(Spare, ParametersAreRead) {
    const Folder folder;
    folder.add("p.ini", "// all\nSpeed = 10 // fast\n\nCount,3\n1.5, 2.5 3");
    // Two readers of one file, because each keeps its own place: one is read by parameters, the
    // other by words.
    iniFileLoaderBase parameters(folder.path + "p.ini"), words(folder.path + "p.ini");
    EXPECT_EQ(parameters.GetNextParameter(), "10");
    EXPECT_EQ(parameters.GetNextParameter(), "3");
    // The first word of a line counts as the name, so 1.5 is passed over. The 3 behind the value
    // is dropped as well, as the next call shows.
    EXPECT_EQ(parameters.GetNextParameter(), "2.5");
    EXPECT_EQ(parameters.GetNextParameter(), "");
    std::string all;
    // An empty word means the end. Comments, blank lines and the signs between words give no words
    // of their own.
    for (std::string word = words.GetNextToken(); !word.empty(); word = words.GetNextToken())
        all += word + "|";
    EXPECT_EQ(all, "Speed|10|Count|3|1.5|2.5|3|");
}

TEST(Spare, CiphersMatchTheStandards) {
    EXPECT_EQ(base64_encode("ab"), "YWI=");
    EXPECT_EQ(base64_decode("YWI="), "ab");
    // sha1() returns the raw 20 bytes and not hex digits, so they are written in base64 to compare
    // them.
    EXPECT_EQ(base64_encode(sha1("abc")), "qZk+NkcGgWq6PiVxeFDCbJzQ2J0=");
    auto& handler = EncrypHandler::getInstance();
    struct Case {
        EncrypAlgorithmType type;
        std::string key;
    };
    // The key must fit the method: 16 characters for AES, 8 for DES.
    for (const Case& method :
         {Case{EncrypAlgorithmType::AES, "0123456789abcdef"}, Case{EncrypAlgorithmType::DES, "01234567"}}) {
        handler.SetAlgorithm(method.type);
        handler.SetKey(method.key);
        // Covers the edges of the padding: nothing, less than a block, exactly 16 bytes, and more
        // than one block.
        for (const std::string text : {"", "coins", "exactly sixteen.", "a text of more than one block"})
            EXPECT_EQ(handler.DecryptionString(handler.EncryptionString(text)), text);
        // The result starts with the length of the text, 5 for "coins", written with decimals.
        // Both methods give the same size for it.
        EXPECT_EQ(handler.EncryptionString("coins").substr(0, 10), "5.00000000");
        EXPECT_EQ(handler.EncryptionString("coins").size(), 27u);
    }
    handler.SetKey("short");
    // The handler answers a key of the wrong length with an empty text, whereas the cipher used
    // directly below throws.
    EXPECT_EQ(handler.EncryptionString("coins"), "");
    AES cipher;
    // A key of 24 characters is accepted here and refused only when something is encrypted.
    cipher.SetKey("twenty-four letters long");
    EXPECT_THROW(cipher.EncryptionString("coins"), std::runtime_error);

    // Numbers that rise by one, or by two from ten on, as published for each length of block.
    std::string key(32, '\0'), plain32(32, '\0');
    // The key runs 10, 12 and so on up to 72, the text 0, 1 up to 31.
    for (int i = 0; i < 32; ++i) {
        key[static_cast<size_t>(i)] = static_cast<char>(2 * i + 10);
        plain32[static_cast<size_t>(i)] = static_cast<char>(i);
    }
    const std::pair<size_t, const char*> published[] = {
        {24, "380EE49A5DE1DBD4B9CC11AF60B8C8FF669E367AF8948A8A"},
        {32, "45AF6C269326FD935EDD24733CFF74FC1AA358841A6CD80B79F242D983F8FF2E"}};
    for (const auto& [length, encrypted] : published) {
        CRijndael rijndael;
        // The second argument sets the block length by its own length, 24 or 32 bytes here. The
        // key keeps its 32 bytes.
        rijndael.MakeKey(key, std::string(length, '\0'));
        const std::string text = plain32.substr(0, length);
        EXPECT_EQ(CommonHelper::String2Hex(rijndael.Encrypt(text, CRijndael::ECB)), encrypted);
        // The text is doubled to get two blocks, since the chained modes differ from ECB in what
        // one block passes on to the next.
        for (const auto mode : {CRijndael::ECB, CRijndael::CBC, CRijndael::CFB})
            EXPECT_EQ(rijndael.Decrypt(rijndael.Encrypt(text + text, mode), mode), text + text);
    }
    std::string des;
    EXPECT_TRUE(InnerDES::CDesEnter("Now is t", des, "\x01\x23\x45\x67\x89\xab\xcd\xef", false));
    EXPECT_EQ(CommonHelper::String2Hex(des), "3FA40E8A984D4815");

    std::string out, plain, error;
    EXPECT_EQ(encrypt4aes("sixteen letters.", "0123456789abcdef", out, error), 0);
    // Sixteen letters fill a block exactly, and a whole block of padding follows, hence 32 bytes.
    EXPECT_EQ(out.size(), 32u);
    EXPECT_EQ(decrypt4aes(out, "0123456789abcdef", plain, error), 0);
    EXPECT_EQ(plain, "sixteen letters.");
    // The codes differ by cause: -1 for nothing to encrypt, -2 for a key of the wrong length, -3
    // for data that can't be decrypted.
    EXPECT_EQ(encrypt4aes("", "0123456789abcdef", out, error), -1);
    EXPECT_EQ(encrypt4aes("x", "short", out, error), -2);
    EXPECT_EQ(decrypt4aes("damaged", "0123456789abcdef", out, error), -3);
}

TEST(Spare, ValuesAndNumbersKeepTheirKind) {
    // The text is filled up with zeros on the right to 8 characters, while the number stays 1250.
    // Taking the filling away must leave the zero that belongs to the number.
    ValueString value(1250, 8);
    EXPECT_EQ(value.text(), "12500000");
    EXPECT_EQ(value.GetIntData(), 1250);
    // A value is read only as the kind it was made with.
    EXPECT_THROW(value.GetBoolData(), std::runtime_error);
    value.LocalUnAligin();
    EXPECT_EQ(value.text(), "1250");

    IndependentRandom random;
    // With 50 draws from three numbers, both ends turn up almost surely, which shows that both
    // belong to the range.
    const auto numbers = random.GetRandIntList(3, 5, 50);
    EXPECT_EQ(std::ranges::min(numbers), 3);
    EXPECT_EQ(std::ranges::max(numbers), 5);
    EXPECT_EQ(random.GetIndependentRandInt(3, 5), numbers[0]);
    // Bounds that stand crosswise give an empty list here.
    EXPECT_TRUE(random.GetRandFloatList(5, 3, 9).empty());
}

TEST(Spare, FilesAreFoundAndWritten) {
    const Folder folder;
    // The file is in the resource folder only, so it doesn't count as written until copyData() has
    // put it under the writable path.
    folder.add("maps/first", "shipped");
    EXPECT_FALSE(isFileExistInWRDir("maps/first"));
    copyData("first", "maps");
    // A leading slash makes no difference.
    EXPECT_TRUE(isFileExistInWRDir("/maps/first"));
    folder.add("written/saved/game", "");
    // The folder exists only under the writable path, which is searched when the second argument
    // is true.
    EXPECT_FALSE(isDirExist("saved", false));
    EXPECT_TRUE(isDirExist("saved", true));

    MemLogCache::clear();
    Logger::log_info("calm");
    Logger::log_error("trouble");
    const std::string file = MemLogCache::getFileName();
    // The calm line must be filtered out, so the file has to begin with the error.
    printToFile(file, LogFilterType::Error);
    const std::string text = FileOperation::GetStringFromFile(file);
    EXPECT_TRUE(text.starts_with("|error|") && text.ends_with(" trouble \n")) << text;
}

TEST(Spare, StoresKeepValues) {
    const Folder folder;
    {
        // The store lives in a block of its own, so it is closed before the next one opens the
        // same file and has to read the values from it.
        DBStorage store("save.db");
        store.setIntData("level", 12);
        // The quote would end a text that is pasted into the statement. The value must come back
        // unchanged.
        store.setStrData("name", "x'); DROP TABLE data; --");
        store.setStrData("", "nothing");
    }
    DBStorage store("save.db");
    EXPECT_EQ(store.getIntData("level", 1), 12);
    EXPECT_EQ(store.getStrData("name"), "x'); DROP TABLE data; --");
    // The entry exists but holds a text that is no number, so the default is returned.
    EXPECT_EQ(store.getIntData("name", 3), 3);
    store.removeItem("level");
    EXPECT_FLOAT_EQ(store.getFloatData("level", 0.5f), 0.5f);

    SQLiteHandler plainThenSecret;
    ASSERT_TRUE(plainThenSecret.openDB("both.db"));
    EXPECT_TRUE(plainThenSecret.execSQL("CREATE TABLE coins(a)"));
    EXPECT_TRUE(plainThenSecret.encryptionDB("key"));
    EXPECT_TRUE(plainThenSecret.tableIsExist("coins"));
    // A plain database file contains its table names in readable form, so a missing name shows
    // that the file itself was rewritten.
    EXPECT_EQ(FileOperation::GetStringFromFile(folder.path + "written/both.db").find("coins"),
              std::string::npos);
    // A folder with a file in it takes the name "both.db.new", so decryption fails on its way. The
    // encrypted database must still be open and complete after that.
    folder.add("written/both.db.new/x", "in the way");
    EXPECT_FALSE(plainThenSecret.decryptionDB());
    EXPECT_TRUE(plainThenSecret.tableIsExist("coins")) << "it is as it was";
    folder.files.removeFolder(folder.path + "written/both.db.new");
    EXPECT_TRUE(plainThenSecret.decryptionDB());
    // Opened without a key, which works because the file is plain again.
    EXPECT_TRUE(plainThenSecret.openDB("both.db"));

    SQLiteHandler secret;
    ASSERT_TRUE(secret.openDB("secret.db", "key"));
    EXPECT_TRUE(secret.execSQL("CREATE TABLE t(a)"));
    // One value for each question mark, in order, so this adds two rows.
    EXPECT_TRUE(secret.execSQL("INSERT INTO t VALUES (?), (?)", {"1", "2"}));
    EXPECT_EQ(secret.getDataCount("t"), 2);
    // What is no plain table name counts as 0 and isn't run as a statement.
    EXPECT_EQ(secret.getDataCount("t; DROP TABLE t"), 0);
    EXPECT_FALSE(secret.openDB("secret.db", "wrong"));
    // After the failed opening the handler no longer answers from the database it had open before.
    EXPECT_FALSE(secret.tableIsExist("t"));
}

// It is read once in a run.
TEST(Spare, TheGamesConfigurationIsRead) {
    const Folder folder;
    folder.add("game_info_config.json", R"({"GameTag": {"Name": "reels", "ID": "7", "Version": "1.2"},
        "DesignResolution": {"Width": 1920, "Height": 1080}, "Debug": {"DebugMode": false, "DebugInfo": true,
        "DebugPay": false, "PayResult": false, "DeviceID": "here"}})");
    // The file has to be written before this first call. The result then stays for the rest of the
    // run, although the folder goes with the test.
    const GameCommonConfig* config = GameCommonConfig::GetInstance();
    ASSERT_TRUE(config);
    EXPECT_EQ(config->name + config->version + config->deviceId, "reels1.2here");
    EXPECT_EQ(config->designHeight, 1080);
    EXPECT_TRUE(config->debugInfo && !config->debugMode);
}

TEST(Spare, ChangedSettingsAreNoticed) {
    const Folder folder;
    auto& guarded = GameDataEncrytion::getInstance();
    guarded.SaveData("coins", "500");
    EXPECT_EQ(guarded.GetData("coins"), "500");
    guarded.SaveValue("share", 0.25);
    // 0.25 has an exact binary form, so saving a double and reading a float can be compared
    // without a tolerance.
    EXPECT_EQ(guarded.GetValue<float>("share"), 0.25f);
    EXPECT_TRUE(guarded.IsDataFileValid());
    // Writes past the guard, in the same base64 form that it uses for names and values. The entry
    // is well formed, and only the check can tell that it was changed.
    engine::UserDefaults::instance().setString(base64_encode("coins"), base64_encode("900"));
    engine::UserDefaults::instance().flush();
    // A changed value counts as missing: neither 900 nor the old 500 is returned.
    EXPECT_EQ(guarded.GetData("coins"), std::nullopt);
    EXPECT_FALSE(guarded.IsDataFileValid());
}
