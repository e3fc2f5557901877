import type { Interceptor } from './httpClient'

/** Set when the app starts. The client reads it with each request. */
export const ApiClientSettings = {
  interceptors: async (): Promise<Interceptor[]> => [],
  /** Shows the user what becomes of a request. */
  feedback: {
    /** Returns a function that ends the indicator. */
    showLoading: () => () => {},
    /** A message of the server. */
    showToast: (_text: string) => {},
    showErrorToast: (_text: string) => {},
  },
}
