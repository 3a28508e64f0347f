/*
 * Finds and changes the shared entries behind a path. DataPathFinder has resolve split the path,
 * asks DataCenter for the pool and the pool for the entry; store, read, peek and edit in the
 * header all go this way. createDataPools has to run before the first store, since a value for an
 * unknown pool is dropped without a word.
 */
#include "common/DataPool.h"

#include <algorithm>

#include "common/Logger.h"

namespace Common {

int DataPool::addData(std::shared_ptr<ST_Data> data) {
    const std::string name = data->name();
    // An entry that has the name already stays as it is; replacing a value is the work of
    // updateDataByPath.
    return entries_.emplace(name, std::move(data)).second ? 1 : 0;
}

std::shared_ptr<ST_Data> DataPool::getDataByName(const std::string& name) const {
    const auto found = entries_.find(name);
    return found == entries_.end() ? nullptr : found->second;
}

int DataPool::removeDataByName(const std::string& name) { return static_cast<int>(entries_.erase(name)); }

int DataCenter::addDataPool(std::shared_ptr<DataPool> pool) {
    if (!pool || getDataPoolByName(pool->name())) return 0;
    pools_.push_back(std::move(pool));
    return 1;
}

std::shared_ptr<DataPool> DataCenter::getDataPoolByName(std::string_view name) const {
    const auto found =
        std::find_if(pools_.begin(), pools_.end(), [&](const auto& pool) { return pool->name() == name; });
    return found == pools_.end() ? nullptr : *found;
}

int DataCenter::removeDataPoolByName(std::string_view name) {
    return static_cast<int>(std::erase_if(pools_, [name](const auto& pool) { return pool->name() == name; }));
}

namespace {

// The pool and the entry that a path names; the pool is null when there is none.
struct Place {
    std::shared_ptr<DataPool> pool;
    std::string entry;
};

Place resolve(std::string_view path) {
    const size_t first = path.find('/');
    const size_t last = path.rfind('/');
    // A path without a slash names pool and entry alike. It has to be dealt with first, because
    // first + 1 would wrap round to 0 below.
    if (first == std::string_view::npos)
        return {DataCenter::getInstance().getDataPoolByName(path), std::string(path)};
    const size_t second = path.find('/', first + 1);
    // In "A/x/B" the second slash is also the last, which gives pool A and entry B; in "A/x/y/B"
    // it isn't, and nothing is named.
    if (second != std::string_view::npos && second != last) return {};
    return {DataCenter::getInstance().getDataPoolByName(path.substr(0, first)),
            std::string(path.substr(last + 1))};
}

}  // namespace

std::shared_ptr<ST_Data> DataPathFinder::getDataByPath(std::string_view path) const {
    const Place place = resolve(path);
    const auto data = place.pool ? place.pool->getDataByName(place.entry) : nullptr;
    // An entry without a value counts as missing, so callers see null for both.
    return data && data->isValid() ? data : nullptr;
}

void DataPathFinder::updateDataByPath(std::shared_ptr<ST_Data> data, std::string_view path) const {
    const Place place = resolve(path);
    if (!place.pool) return;
    // Asks the pool itself, not getDataByPath: an entry that exists without a value must be filled
    // here, as addData would refuse its name.
    if (const auto stored = place.pool->getDataByName(place.entry)) {
        // The entry object stays and only its value changes, so holders of its shared_ptr see the
        // new value, while pointers from edit or peek to the old one end here.
        stored->updateData(*data);
    } else {
        place.pool->addData(std::move(data));
    }
}

// A second call changes nothing, because addDataPool refuses a name that is taken.
void createDataPools() {
    auto& center = DataCenter::getInstance();
    center.addDataPool(std::make_shared<DataPool>("LocalPool"));
    center.addDataPool(std::make_shared<DataPool>("NetPool"));
}

void logDataError(std::string_view operation, std::string_view path, bool missing) {
    // Without a slash rfind gives npos, and npos + 1 is 0: the whole path is the name.
    const std::string name(path.substr(path.rfind('/') + 1));
    const std::string what = missing ? name + " ST_DATA null" : "DATA_CONVERT_SIGN::UNVALID";
    Logger::log_error("%s data error :%s", std::string(operation).c_str(), what.c_str());
}

}  // namespace Common
