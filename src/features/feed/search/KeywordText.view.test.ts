import { expect, test } from 'vitest'
import { h } from 'vue'
import { show } from '@/framework/views/testViews'
import KeywordText from './KeywordText.vue'

test.each([
  ['Coffee and more coffee', 'coffee', ['Coffee', 'coffee']],
  ['1+1 (一起)', '+1 (', ['+1 (']],
  ['樱花', '', []],
])('highlights in “%s” the keyword “%s”', (text, keyword, hits) => {
  const place = show(() => h(KeywordText, { text, keyword }))
  expect(place.textContent).toBe(text)
  expect([...place.querySelectorAll('.text-accent')].map((hit) => hit.textContent)).toEqual(hits)
})
