import { ApiError, INVALID_RESPONSE } from "./api-error";
import { serviceOperations } from "./operations";
import { type CheckedOperation, faultIn, RESPONSE_RULES } from "./response-rules";
import { type ApiClientOptions, createServiceRequest, type ServiceRequests } from "./service-request";

type Operations = ReturnType<typeof serviceOperations>;

/**
 * The one way to the service. Every operation fails with an `ApiError`, or with the abort error of its own signal.
 */
export interface ApiClient extends ServiceRequests, Operations {}

/** A response that its readers can't use counts as a service that failed. */
function checked(operations: Operations): Operations {
  const check = (name: CheckedOperation) => {
    const request = operations[name] as (...args: unknown[]) => Promise<unknown>;
    return async (...args: unknown[]) => {
      const response = await request(...args);
      const fault = faultIn(name, response);
      if (fault) throw new ApiError(502, INVALID_RESPONSE, undefined, { fault });
      return response;
    };
  };
  const names = Object.keys(RESPONSE_RULES) as CheckedOperation[];
  return { ...operations, ...Object.fromEntries(names.map((name) => [name, check(name)])) };
}

export function createApiClient(options: ApiClientOptions): ApiClient {
  const requests = createServiceRequest(options);
  return { ...requests, ...checked(serviceOperations(requests.api)) };
}
