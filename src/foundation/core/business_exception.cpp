#include "foundation/business_exception.h"

#include "streams/observable.h"

namespace Vandrel {

BusinessException::BusinessException(std::string placement, std::exception_ptr innerException)
    : std::runtime_error(innerException ? TextOf(innerException) : ""), Placement(std::move(placement)), InnerException(std::move(innerException)) {}

}  // namespace Vandrel
