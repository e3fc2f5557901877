import { expect, test } from 'vitest'
import { offeredModes } from './offeredModes'

const both = { mode: 0, isFixed: false, timesOf: 1 }
const delivered = { mode: 1, isFixed: true, timesOf: 1 }
const fetched = { mode: 0, isFixed: true, timesOf: 3 }

test.each([
  ['1,3', both],
  ['3,1', both],
  ['1,2,3', both],
  ['2,1,3', delivered],
  ['1', delivered],
  ['2,1', delivered],
  ['3', fetched],
  ['3,2', fetched],
  ['2', null],
  ['', null],
  [null, null],
])('reads the delivery methods "%s"', (methods, offered) => expect(offeredModes(methods)).toEqual(offered))
