import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, reactive } from 'vue'
import { pages } from '../navigation/pageStack'
import { showOnPage } from '../views/testViews'
import FilterDropdownPanel from './FilterDropdownPanel.vue'
import type { LabelValueOption } from './LabelValueOption'
import MultiSelectDropdown from './MultiSelectDropdown.vue'

const scenes: LabelValueOption[] = [
  { label: '全部', value: '', groupTitle: '类型' },
  { label: '聚会派对', value: 'party' },
]
const peoples: LabelValueOption[] = [
  { label: '不限', value: 0, groupTitle: '人数' },
  { label: '1-5人', value: 5 },
]
const button = (name: string) => page.getByRole('button', { name, exact: true })

test('keeps one option for each filter and reports changes', async () => {
  const state = reactive({ values: { scene: '', peoples: 0 } as Record<string, string | number> })
  const changes: object[] = []
  showOnPage(() =>
    h(FilterDropdownPanel, {
      filters: { scene: scenes, peoples },
      modelValue: state.values,
      'onUpdate:modelValue': (values) => (state.values = values),
      onChanged: () => changes.push(state.values),
    }),
  )
  await button('类型').click()
  await button('聚会派对').click()
  // While a filter is open, a tap on another one only closes it.
  await button('人数').click()
  await expect.element(button('确定')).not.toBeInTheDocument()
  await expect.element(button('类型')).toBeVisible()
  expect(changes).toEqual([])

  await button('人数').click()
  await button('1-5人').click()
  await button('确定').click()
  await expect.element(button('1-5人')).toBeVisible()
  await button('1-5人').click()
  void pages.back()
  await expect.element(button('确定')).not.toBeInTheDocument()
  await expect.element(button('1-5人')).toBeVisible()
  expect(changes).toEqual([{ scene: '', peoples: 5 }])
})

test('shows only the confirmed option of a menu', async () => {
  const state = reactive({ chosen: [] as LabelValueOption[] })
  showOnPage(() =>
    h(MultiSelectDropdown, {
      placeholder: '等级',
      options: peoples,
      modelValue: state.chosen,
      'onUpdate:modelValue': (chosen) => (state.chosen = chosen),
    }),
  )
  await button('等级').click()
  await button('1-5人').click()
  await button('确定').click()
  await expect.element(button('1-5人')).toHaveClass('text-accent')

  await button('1-5人').click()
  await button('不限').click()
  void pages.back()
  await expect.element(button('1-5人')).toHaveAttribute('aria-expanded', 'false')
  expect(state.chosen).toEqual([peoples[1]])
})
