#include "online/hosted/FirebaseHelper.h"

void GvOnline::FirebaseHelper::RecurrsivelyRetrieveNestedFirebaseExceptions(
    const AggregateError* aggregateException, List<Hosted::Error>& ref_firebaseExceptions) {
    if (!aggregateException) return;
    for (const std::exception_ptr& inner : aggregateException->innerErrors) {
        try {
            try {
                std::rethrow_exception(inner);
            } catch (const Hosted::Error& error) {
                ref_firebaseExceptions.push_back(error);
            } catch (const std::nested_exception& wrapper) {
                if (wrapper.nested_ptr()) wrapper.rethrow_nested();
            }
        } catch (const AggregateError& nested) {
            RecurrsivelyRetrieveNestedFirebaseExceptions(&nested, ref_firebaseExceptions);
        } catch (const std::exception&) {
            // Not the service's.
        }
    }
}
