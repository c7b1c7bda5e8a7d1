#include "sdk/outside/LocalConsentAgent.h"

#include "engine/app/App.h"
#include "engine/types/Format.h"
#include "sdk/outside/StandIn.h"
#include "sdk/runtime/consent/TalvoConsent.h"

namespace Talvo {

namespace {

constexpr const char* FileName = "consent.json";
constexpr std::size_t Purposes = 11;

} // namespace

void ConsentRecord::Describe(engine::Type<ConsentRecord>& type)
{
    type.Field("purposes", &ConsentRecord::purposes);
    type.Field("isRequired", &ConsentRecord::isRequired);
    type.Field("isSilent", &ConsentRecord::isSilent);
}

IConsentAgent& IConsentAgent::Current()
{
    return LocalConsentAgent::Instance();
}

LocalConsentAgent& LocalConsentAgent::Instance()
{
    return engine::PerRun<LocalConsentAgent>();
}

LocalConsentAgent::LocalConsentAgent() : record(ReadOutside<ConsentRecord>(FileName)) { }

void LocalConsentAgent::RequestGDPR(const std::string&, int, std::function<void(const std::string&)> answer)
{
    whoAsked = std::move(answer);
    if (record.isSilent) {
        return;
    }
    AnswerAfter(0, [this] {
        if (!record.isRequired) {
            Report(TalvoConsent::NOT_REQUIRED);
        } else if (!record.purposes.empty()) {
            Report(TalvoConsent::OBTAINED);
        } else if (dialog.IsAlive()) {
            isAsking = true;
            dialog();
        } else {
            Report(TalvoConsent::NOT_AVAILABLE);
        }
    });
}

void LocalConsentAgent::Answer(bool isAllowed)
{
    record.purposes = std::string(Purposes, isAllowed ? '1' : '0');
    KeepOutside(FileName, record);
    if (std::exchange(isAsking, false)) {
        Report(TalvoConsent::OBTAINED);
    }
}

void LocalConsentAgent::Report(int status) const
{
    whoAsked(engine::Format(R"({{"action":"gdpr","data":{{"status":{},"msg":""}}}})", status));
}

} // namespace Talvo
