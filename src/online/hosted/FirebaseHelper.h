#pragma once

#include <exception>

#include "online/hosted/HostedRecords.h"

// The errors of several calls that were made together.
class AggregateError : public GameError {
public:
    explicit AggregateError(List<std::exception_ptr> innerErrors)
        : GameError("several calls failed"), innerErrors(std::move(innerErrors)) {}

    List<std::exception_ptr> innerErrors;
};

namespace GvOnline::FirebaseHelper {

// Appends the hosted service's errors in order, also those of an aggregate that another error has nested in it.
void RecurrsivelyRetrieveNestedFirebaseExceptions(const AggregateError* aggregateException,
                                                  List<Hosted::Error>& ref_firebaseExceptions);

}  // namespace GvOnline::FirebaseHelper
