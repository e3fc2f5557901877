/*
 * Types, fills and composes text in a real browser and checks what a field makes of it.
 * `showField` plays the page around the field: it holds the text in a ref, passes it in as the
 * model and stores the updates. A rule therefore has to show both in the visible value and in that
 * ref. The last test does the same for whole rows, found by role, label and placeholder.
 */
import { expect, test, vi } from 'vitest'
import { cdp, page, userEvent } from 'vitest/browser'
import { h, ref } from 'vue'
import { show } from '../views/testViews'
import BorderlessTextField from './BorderlessTextField.vue'
import FormFieldRow from './FormFieldRow.vue'
import { toasts } from '../overlays/testToasts'

/**
 * The rules are spread before `modelValue` and its listener, so they can replace the hint but not
 * the link to `text`. With another hint, the placeholder locator below would find nothing.
 */
function showField(rules: object, start = '') {
  const text = ref(start)
  const field = () =>
    h(BorderlessTextField, {
      hint: '金额',
      ...rules,
      modelValue: text.value,
      'onUpdate:modelValue': (now: string) => (text.value = now),
    })
  show(field)
  return { text, field: page.getByPlaceholder('金额') }
}

test.each([
  { rules: { accept: 'digits', maxLength: 11 }, typed: '138-0013 8000 99', taken: '13800138000' },
  { rules: { accept: 'amount', maxLength: 10 }, typed: '.5', taken: '0.5' },
  { rules: { accept: 'amount', maxLength: 10 }, typed: '1x2.345', taken: '12.34' },
  { rules: { accept: 'amount' }, typed: '1,5', taken: '1.5' },
  { rules: { accept: 'money' }, typed: '1,000', taken: '1,000' },
  { rules: { accept: 'amount', maxLength: 5 }, typed: '1234567', taken: '12345' },
  { rules: { accept: 'amount', max: '89.5' }, typed: '896', taken: '89.5' },
  { rules: { accept: 'digits', max: '120' }, typed: '5x00', taken: '120' },
  { rules: { maxLength: 4 }, typed: '澄川里的人', taken: '澄川里的' },
  { rules: { lines: 2, maxLength: 99 }, typed: '一{Enter}二', taken: '一\n二' },
])('changes "$typed" to "$taken" with $rules', async ({ rules, typed, taken }) => {
  const { text, field } = showField(rules)
  await userEvent.type(field, typed)
  await expect.element(field).toHaveValue(taken)
  // The model is compared too, because a field could show a corrected value and still have sent
  // the raw one. For `1x2.345` the `x` is dropped and the third decimal is cut, which gives 12.34
  // in both.
  expect(text.value).toBe(taken)
})

test('shows the model that its page has changed, even during further typing', async () => {
  const most = ref('')
  show(() =>
    h(BorderlessTextField, {
      hint: '积分',
      modelValue: most.value,
      'onUpdate:modelValue': (now: string) => (most.value = String(Math.min(Math.floor(Number(now)), 1280))),
    }),
  )
  const field = page.getByPlaceholder('积分')
  // After 1280 the next 0 makes 12800, which the page caps to 1280 again. The ref then keeps its
  // value and causes no render, so the field has to drop the extra digit without one.
  await userEvent.type(field, '1280099')
  await expect.element(field).toHaveValue('1280')
  await field.fill('1.57')
  await expect.element(field).toHaveValue('1')
})

test('cuts a long text between two characters and shows a toast', async () => {
  const { text, field } = showField({ maxLength: 3 })
  const word = '最多输入3个字'
  // Three characters but five UTF-16 units, so a limit based on `length` would already cut here.
  await field.fill('猫🐱🐱')
  expect(toasts).toEqual([])
  await field.fill('猫🐱🐱🐱')
  expect([text.value, toasts]).toEqual(['猫🐱🐱', [word]])
})

test.each([
  { maxLength: undefined, taken: '长'.repeat(300) + '新' },
  { maxLength: 100, taken: '长'.repeat(300) },
])('keeps a long initial text when a character is typed (limit: $maxLength)', async (rules) => {
  const { text, field } = showField(rules, '长'.repeat(300))
  // The limit of 100 only refuses the new character. The 300 that were there before stay, so
  // opening and editing an old text doesn't shorten it.
  await userEvent.type(field, '新')
  expect(text.value).toBe(rules.taken)
})

test('changes nothing during a composition', async () => {
  const { text, field } = showField({ maxLength: 3 }, '春天')
  // DevTools input goes to the focused element, so focus must come first.
  field.element().focus()
  const compose = (typed: string) =>
    cdp().send('Input.imeSetComposition', {
      text: typed,
      selectionStart: typed.length,
      selectionEnd: typed.length,
    })
  await compose('lai')
  await compose('laile')
  // Seven characters stand in a field limited to three, because cutting now would disturb the
  // input method. The limit applies once the text is committed: 春天来了 becomes 春天来.
  await expect.element(field).toHaveValue('春天laile')
  await cdp().send('Input.insertText', { text: '来了' })
  expect(text.value).toBe('春天来')
})

test('accepts changes in the middle of an amount', async () => {
  const { text, field } = showField({ accept: 'amount' }, '12.34')
  // Three steps left put the caret between 12 and the point. The 9 comes and goes, then the 5
  // gives 125.34. If the caret jumped to the end after an update, the 5 would land among the
  // decimals.
  await userEvent.type(field, '{ArrowLeft}{ArrowLeft}{ArrowLeft}9{Backspace}5')
  expect(text.value).toBe('125.34')
})

test('submits and closes the keyboard with its action key', async () => {
  const onSubmit = vi.fn()
  const { field } = showField({ onSubmit, enterkeyhint: 'search' })
  await userEvent.type(field, '春天{Enter}')
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith('春天')
  await expect.element(field).not.toHaveFocus()
})

test('renders a row with `onTap` as a button, and others as a labelled field', async () => {
  const onTap = vi.fn()
  show(() => [
    h(FormFieldRow, { label: '生日', hint: '请选择', onTap }),
    h(FormFieldRow, { label: '姓名', modelValue: '林小满' }),
  ])
  await page.getByRole('button', { name: '生日 请选择' }).click()
  expect(onTap).toHaveBeenCalledOnce()
  await page.getByText('姓名').click()
  // No hint was passed to this row, so it is found by its default placeholder. Tapping the label
  // must move the focus into the field.
  await expect.element(page.getByPlaceholder('请输入')).toHaveFocus()
})
