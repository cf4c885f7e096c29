#pragma once

namespace Vandrel {

// An error that analytics records, with the place of the game where it happened and what caused it.
class BusinessException : public std::runtime_error {
public:
    BusinessException(std::string placement, std::exception_ptr innerException);
    virtual std::string GetEventKey() const = 0;

    std::string Placement;
    std::exception_ptr InnerException;
};

// A step of the start failed.
class InitializationException : public BusinessException {
public:
    using BusinessException::BusinessException;
    std::string GetEventKey() const override { return "initialization"; }
};

class InAppException : public BusinessException {
public:
    using BusinessException::BusinessException;
    std::string GetEventKey() const override { return "in_app"; }
};

}  // namespace Vandrel
