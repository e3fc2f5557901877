import type { Interceptor } from './httpClient'

export const ApiClientSettings = {
  interceptors: async (): Promise<Interceptor[]> => [],
  feedback: {
    showLoading: () => () => {},
    showToast: (_text: string) => {},
    showErrorToast: (_text: string) => {},
  },
}
