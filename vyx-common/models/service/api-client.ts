import { serviceOperations } from "./operations";
import { type ApiClientOptions, createServiceRequest, type ServiceRequests } from "./service-request";

/**
 * The one way to the service. Every operation fails with an `ApiError`, or with the abort error of its own signal.
 */
export interface ApiClient extends ServiceRequests, ReturnType<typeof serviceOperations> {}

export function createApiClient(options: ApiClientOptions): ApiClient {
  const requests = createServiceRequest(options);
  return { ...requests, ...serviceOperations(requests.api) };
}
