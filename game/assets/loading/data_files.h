#pragma once

#include <boost/function.hpp>
#include <boost/smart_ptr/shared_ptr.hpp>
#include <string>
#include <vector>

#include "game/assets/loading/amf_file_step.h"

class URI;

// The steps after a login that bring the game's files up to date:
//
//     ConfigLoader            the versions of everything
//     OldDataFilesLoader      the list of files as it was at the last login
//     DataFilesLoader         the same list now
//     CompareDataFilesLoader  deletes and downloads what differs

class ConfigLoader : public AmfFileStep {
public:
    ConfigLoader();
    void initLoad() override;

protected:
    void accept(const core::Amf& value) override;
};

class DataFilesLoader : public AmfFileStep {
public:
    using List = boost::shared_ptr<std::vector<std::string>>;

    /// The address is asked for when the step starts; an empty one leaves the list empty.
    DataFilesLoader(const std::string& caption, const boost::function<std::string()>& address,
                    const List& list);
    void initLoad() override;

    /// Of the current list.
    static URI getDataFilesUriFromConfig();

protected:
    void accept(const core::Amf& value) override;

private:
    boost::function<std::string()> address;
    List list;
};

/// The list of the last login. Without it all that isn't there counts as new.
class OldDataFilesLoader : public DataFilesLoader {
public:
    using DataFilesLoader::DataFilesLoader;
    bool hasFailed() const override { return false; }
};

class CompareDataFilesLoader : public LoadItemInterface {
public:
    CompareDataFilesLoader(const DataFilesLoader::List& oldList, const DataFilesLoader::List& newList);
    void initLoad() override;

private:
    DataFilesLoader::List oldList, newList;
};
