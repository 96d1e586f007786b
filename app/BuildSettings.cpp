#include "app/BuildSettings.h"

#include "admin/AdminScenes.h"
#include "engine/storage/JsonRecord.h"
#include "foundation/configuration/Utils.h"
#include "foundation/content/AddressableURLEvaluation.h"
#include "games/pong/network/rooms/RoomService.h"
#include "home/WebAddresses.h"
#include "pose/networks/MlProcessorUtils.h"

#include <charconv>

static Json ReadValue(const std::string& text) {
    if (text == "true" || text == "false")
        return text == "true";
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error == std::errc() && end == text.data() + text.size())
        return number;
    return text;
}

template <class Record> static bool ChangeField(Record& record, const std::string& name, const Json& value) {
    Json fields = ToJson(record);
    if (!fields.contains(name))
        return false;
    fields[name] = value;
    record = FromJson<Record>(fields);
    return true;
}

template <class Visit> static void ForEachRecord(Visit visit) {
    visit(Utils::build());
    visit(AddressableURLEvaluation::buckets());
    visit(MlProcessorUtils::settings());
    visit(VidirIror::RoomService::Current().settings);
    visit(WebAddresses::Current());
    visit(AdminSettings::Current());
}

static std::string KnownNames() {
    Json fields = Json::object();
    ForEachRecord([&](const auto& record) { fields.update(ToJson(record)); });
    std::string names;
    for (const auto& [name, value] : fields.items())
        names += " " + name;
    return names;
}

void ChangeBuildSetting(const std::string& setting) {
    const std::size_t sign = std::min(setting.find('='), setting.size());
    const std::string name = setting.substr(0, sign);
    const Json value = ReadValue(setting.substr(std::min(sign + 1, setting.size())));
    bool isKnown = false;
    ForEachRecord([&](auto& record) { isKnown |= ChangeField(record, name, value); });
    if (name == "networkThreads" && MlProcessorUtils::settings().networkThreads < 1)
        throw std::runtime_error("networkThreads needs a number from 1, not " + value.dump());
    if (!isKnown)
        throw std::runtime_error("There is no setting \"" + name + "\", but these:" + KnownNames());
}
