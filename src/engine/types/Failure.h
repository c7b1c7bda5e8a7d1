#pragma once

#include <exception>
#include <stdexcept>
#include <string>

namespace engine {

/// Something that went wrong in a way the caller did not ask about. A failure
/// ends the callback it leaves and nothing else: the frame loop catches it,
/// logs its text and goes on with the next callback.
class Failure : public std::runtime_error {
public:
    explicit Failure(const std::string& message, std::exception_ptr inner = {})
        : std::runtime_error(message),
          inner(std::move(inner))
    {
    }

    /// The failure that caused this one, or none.
    const std::exception_ptr& Inner() const { return inner; }

private:
    std::exception_ptr inner;
};

/// An empty reference, or one whose target is gone, was used.
class NullReference : public Failure {
public:
    using Failure::Failure;
};

/// An argument makes no sense. Carries the argument's name.
class ArgumentFailure : public Failure {
public:
    ArgumentFailure(const std::string& message, std::string argument, std::exception_ptr inner = {})
        : Failure(message, std::move(inner)),
          argument(std::move(argument))
    {
    }

    const std::string& Argument() const { return argument; }

private:
    std::string argument;
};

class ArgumentOutOfRange : public ArgumentFailure {
public:
    using ArgumentFailure::ArgumentFailure;
};

class InvalidOperation : public Failure {
public:
    using Failure::Failure;
};

class KeyNotFound : public Failure {
public:
    using Failure::Failure;
};

/// Text or data that cannot be understood.
class FormatFailure : public Failure {
public:
    using Failure::Failure;
};

class FileFailure : public Failure {
public:
    using Failure::Failure;
};

class FileNotFound : public FileFailure {
public:
    using FileFailure::FileFailure;
};

/// The text of any exception, its inner failures included ("outer: inner").
std::string DescribeFailure(const std::exception_ptr& failure);

} // namespace engine
