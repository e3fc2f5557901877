/*
 * Defines the tasks that earn points and remembers per user which steps are done. Other code
 * reports a step through finishStep, and tasksFor shows the progress.
 */
import { isKnown } from '../account/people.ts'
import { addressOf } from '../app/webPages.ts'
import { movePoints } from '../points/points.ts'
import { eachInWorld, type World } from '../world.ts'

export const Step = { post: '1', impressions: '2', union: '3', volunteer: '4', service: '5' }

/**
 * Without a path, appUrl stays an empty string and the step has no page to open.
 */
const step = (id: string, value: number, name: string, linkName: string, path = '') => ({
  id,
  name,
  linkName,
  appUrl: path && addressOf(path),
  rule: 1,
  value,
})

const tasks = [
  {
    id: '1',
    name: '认识邻居',
    taskOptionList: [
      step(Step.post, 5, '发布一条动态', '去发布', '/postsPublish'),
      step(Step.impressions, 20, '参加一次社区活动，并写下你的感受', '去参加', '/course'),
      step(Step.union, 10, '加入一个工会', '去看看', '/unionsList'),
    ],
  },
  {
    id: '2',
    name: '热心公益',
    taskOptionList: [
      step(Step.volunteer, 10, '完成志愿者登记', '去登记', '/volunteerResumeEdit'),
      step(Step.service, 30, '志愿服务满四小时（自动计入）', '自动'),
    ],
  },
]

/**
 * Known users start with three finished steps, for which no points are moved here.
 */
const doneBy = eachInWorld((userId) => new Set(isKnown(userId) ? [Step.post, Step.union, Step.service] : []))

export function finishStep(world: World, userId: string, id: string) {
  const done = doneBy(world, userId)
  // Keeps a step from earning its points twice, however often it is reported.
  if (done.has(id)) return
  done.add(id)
  // The id must belong to one of the tasks above, or reading `name` would throw.
  const { name, value } = tasks
    .flatMap(({ taskOptionList }) => taskOptionList)
    .find((step) => step.id === id)!
  movePoints(world, userId, value, `完成任务：${name}`)
}

/**
 * Finished steps are replaced in a copy, because `tasks` is shared by all users.
 */
export const tasksFor = (world: World, userId: string, ids: string[]) =>
  tasks
    .filter(({ id }) => ids.includes(id))
    .map((task) => ({
      ...task,
      taskOptionList: task.taskOptionList.map((step) =>
        doneBy(world, userId).has(step.id) ? { ...step, linkName: '已完成', appUrl: '' } : step,
      ),
    }))
