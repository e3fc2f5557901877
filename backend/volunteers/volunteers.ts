import { isKnown } from '../account/people.ts'
import { finishStep, Step } from '../community/tasks.ts'
import type { Feature } from '../feature.ts'
import { Refusal, signedIn, type Call } from '../routes.ts'
import { eachInWorld } from '../world.ts'
import { participationRoutes } from './participations.ts'
import { signRoutes } from './signs.ts'

interface Resume {
  id: string
  name: string
  updateTime: string
}

const resumesOf = eachInWorld(() => ({ own: null as Resume | null }))
const resumeOf = (call: Call) => resumesOf(call.world, signedIn(call).userId)

function write(call: Call, id: string) {
  const resume = call.body as unknown as Resume
  if (!resume.name.trim()) throw new Refusal(500, '请填写姓名')
  resumeOf(call).own = { ...resume, id, updateTime: new Date().toLocaleString('sv') }
}

export const volunteers: Feature = {
  routes: {
    ...signRoutes,
    ...participationRoutes,
    'GET /v1/volunteer/info': (call) => resumeOf(call).own,
    'POST /v1/volunteer/save': (call) => {
      if (resumeOf(call).own) throw new Refusal(500, '简历已存在')
      const { userId } = signedIn(call)
      write(call, `resume-${userId}`)
      finishStep(call.world, userId, Step.volunteer)
    },
    'POST /v1/volunteer/update': (call) => {
      const { own } = resumeOf(call)
      if (!own) throw new Refusal(500, '简历不存在')
      write(call, own.id)
    },
    'GET /v1/volunteer/isVolunteer': (call) => {
      const { userId } = signedIn(call)
      // 沈一舟 hasn't registered yet.
      return resumeOf(call).own !== null || (isKnown(userId) && userId !== '13900000000')
    },
  },
  links: { 志愿服务: '/volunteerHome' },
}
