#include "devkit/server/Company.h"

void Session::play(Company* company)
{
    if (company_) company_->session_ = nullptr;
    if (company && company->session_) company->session_->play(nullptr);
    company_ = company;
    if (company) company->session_ = this;
}

void Company::send(MessageType id, const Bytes& body)
{
    if (session_) session_->send(id, body);
}
