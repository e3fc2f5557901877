import type { Interceptor } from './httpClient'

export const ApiClientSettings = {
  interceptors: async (): Promise<Interceptor[]> => [],
  feedback: {
    /** Returns a function that ends the indicator. */
    showLoading: () => () => {},
    showToast: (_text: string) => {},
    showErrorToast: (_text: string) => {},
  },
}
