import type { Interceptor } from './httpClient'

/** What start-up decides about the requests. The client asks for it when it sends the first one. */
export const ApiClientSettings = {
  interceptors: async (): Promise<Interceptor[]> => [],
}
