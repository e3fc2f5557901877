/*
 * Keeps a list of steps for each task id within a world. Other modules append through note, and
 * the list route returns the steps in the order they were added, each with its user.
 */
import { findOrAdd } from '../account/people.ts'
import type { Routes } from '../routes.ts'
import { eachInWorld, type World } from '../world.ts'
import { formatTime } from './times.ts'

interface Step {
  userId: string
  title: string
  content: string
  finishTime: string
}

const stepsOf = eachInWorld<Step[]>(() => [])

/**
 * Returns undefined, so a route can return this call directly. The default time is computed anew
 * on each call.
 */
export const note = (
  world: World,
  taskId: string,
  userId: string,
  title: string,
  content = '',
  finishTime = formatTime(new Date()),
) => void stepsOf(world, taskId).push({ userId, title, content, finishTime })

export const taskLogRoutes: Routes = {
  'POST /v2/assetLog/list': ({ world, body }) =>
    stepsOf(world, body.relatedId).map((step, index) => ({
      ...step,
      id: `${body.relatedId}-${index}`,
      relatedId: body.relatedId,
      user: findOrAdd(world, step.userId),
    })),
}
