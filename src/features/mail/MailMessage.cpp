/*
 * Routes the server's mail lists to MailController, read through mailLayout.
 */
#include "features/mail/MailMessage.h"

#include "features/mail/MailController.h"

DEFINE_MESSAGES(MailGCMessage) { hear(MessageType::GC_MAIL_DATA_LIST, &MailController::gc_mail_data_list, mailLayout); }
