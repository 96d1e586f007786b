#include "app/BuildSettings.h"

#include "engine/storage/JsonRecord.h"
#include "foundation/configuration/Utils.h"
#include "foundation/content/AddressableURLEvaluation.h"
#include "games/pong/network/rooms/RoomService.h"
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

static std::string KnownNames() {
    Json fields = ToJson(Utils::build());
    fields.update(ToJson(AddressableURLEvaluation::buckets()));
    fields.update(ToJson(MlProcessorUtils::settings()));
    fields.update(ToJson(VidirIror::RoomService::Current().settings));
    std::string names;
    for (const auto& [name, value] : fields.items())
        names += " " + name;
    return names;
}

void ChangeBuildSetting(const std::string& setting) {
    const std::size_t sign = std::min(setting.find('='), setting.size());
    const std::string name = setting.substr(0, sign);
    const Json value = ReadValue(setting.substr(std::min(sign + 1, setting.size())));
    if (!ChangeField(Utils::build(), name, value)
        && !ChangeField(AddressableURLEvaluation::buckets(), name, value)
        && !ChangeField(VidirIror::RoomService::Current().settings, name, value)
        && !ChangeField(MlProcessorUtils::settings(), name, value))
        throw std::runtime_error("There is no setting \"" + name + "\", but these:" + KnownNames());
}
