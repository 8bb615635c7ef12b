#pragma once
// The stand-in for BasePanel lies with the others, in ../components.h.
