#pragma once

#include "foundation/accessor.h"
