/*
 * Registers one screen class under two names, accountInputView and accountInput.
 */
#include "features/login/AccountInputView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(accountInputView, AccountInputView)
DEFINE_SCREEN(accountInput, AccountInputView)
