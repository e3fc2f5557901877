import type { Feature } from '../feature.ts'
import { signedIn } from '../routes.ts'

export const volunteers: Feature = {
  routes: {
    // 沈一舟 has yet to register.
    'GET /v1/volunteer/isVolunteer': (call) => signedIn(call).userId !== '13900000000',
  },
  links: { 志愿服务: '/volunteerHome' },
}
