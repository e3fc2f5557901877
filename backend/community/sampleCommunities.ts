/**
 * Lists the sample communities, which refer to their content by id. Picks need ids that exist,
 * because communities.ts looks them up without a fallback.
 */
interface Community {
  id: string
  name: string
  notices: string[]
  picks: { course?: string; activity?: string }[]
  tasks: string[]
}

const picks = [{ course: '4' }, { course: '2' }, { activity: '3' }]

/** The second has little content, the third almost none. */
export const communities: Community[] = [
  { id: '1', name: '澄川里社区', notices: ['1', '2', '3'], picks, tasks: ['1', '2'] },
  {
    id: '2',
    name: '东城花园',
    notices: ['3'],
    picks: [],
    tasks: ['2'],
  },
  {
    id: '3',
    name: '滨江壹号公馆（二期）社区服务中心',
    notices: [],
    picks: [],
    tasks: [],
  },
]
