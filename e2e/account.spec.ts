import { expect, test } from './app'

const redDot = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABAQMAAAAl21bKAAAAA1BMVEX/AAAZ4gk3AAAACklEQVQI12NgAAAAAgAB4iG8MwAAAABJRU5ErkJggg==',
  'base64',
)

test.beforeEach(({ app }) => app.signIn())

test('keeps feedback that couldn’t be sent, and then sends it once', async ({ app, page }) => {
  const path = '/v1/complaint/save'
  await app.open('/feedback')
  const send = app.top.getByRole('button', { name: '提交' })
  await app.top.getByPlaceholder('请输入您的手机号').fill('138-0013 8000 99')
  await expect(send).toBeDisabled()
  await app.top.getByPlaceholder('请输入', { exact: true }).fill('希望图书角周末也开门。\n谢谢！')

  await app.answer({ path, body: { code: 500, message: '服务器忙' } })
  await send.click()
  await expect(page.getByText('服务器忙')).toBeVisible()
  await page.waitForTimeout(600)
  await app.answer({ path, delay: 300, body: { code: 200 } })
  await send.dblclick()
  await expect(page.getByText('提交成功，感谢您的建议！')).toBeVisible()
  const letter = { content: '希望图书角周末也开门。\n谢谢！', email: null, phone: '13800138000' }
  expect((await app.requests(path)).map(({ body }) => body)).toEqual([letter, letter])
})

test('verifies an organiser with a passport', async ({ app, page }) => {
  await app.open('/merchantAuth')
  const submit = app.top.getByRole('button', { name: '提交' })
  await submit.click()
  await expect(page.getByText('请输入姓名')).toBeVisible()
  await app.top.getByLabel('姓名').fill('林小满')
  await app.top.getByRole('button', { name: '证件类型' }).click()
  await page.getByRole('button', { name: '护照' }).click()
  await app.top.getByLabel('证件号码').fill('E12345678')
  await submit.click()
  await expect(app.top.getByLabel('证件号码')).toHaveCount(0)
  const [{ body }] = await app.requests('/v1/allinpay/setRealName')
  expect(body).toEqual({ name: '林小满', identityType: '3', identityNo: 'E12345678' })
})

test('edits and deletes an address', async ({ app, page }) => {
  await app.open('/addressManage')
  await app.top.getByRole('button', { name: '编辑' }).nth(1).click()
  await expect(app.top.getByText('编辑地址')).toBeVisible()
  const phone = app.top.getByLabel('电话')
  await expect(phone).toHaveValue('13912345678')
  const save = app.top.getByRole('button', { name: '保存' })
  await phone.fill('12345678901')
  await save.click()
  await expect(page.getByText('请输入正确的手机号码')).toBeVisible()
  await phone.fill('13900000000')
  await app.top.getByRole('switch', { name: '设为默认' }).click()
  await page.waitForTimeout(600)
  await app.answer({ path: '/v2/user/address/update', status: 500 })
  await save.click()
  await expect(phone).toHaveValue('13900000000')
  await page.waitForTimeout(600)
  await save.click()
  await expect(app.top.getByText('139****0000')).toBeVisible()
  await expect(app.top.getByText('默认')).toHaveCount(1)

  await app.top.getByRole('button', { name: '编辑' }).nth(1).click()
  await app.top.getByRole('button', { name: '删除' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: '删除' }).click()
  await expect(app.top.getByText('地址管理')).toBeVisible()
  await expect(app.top.getByText('139****0000')).toHaveCount(0)
})

test('names the missing fields of a new address, fills in a place from the map and lists the address', async ({
  app,
  page,
}) => {
  await app.open('/addressManage')
  await app.top.getByRole('button', { name: '新增地址' }).click()
  const save = app.top.getByRole('button', { name: '保存' })
  await app.top.getByLabel('姓名').fill('阿禾')
  await app.top.getByLabel('电话').fill('13700000000')
  await save.click()
  await expect(page.getByText('请选择地址')).toBeVisible()
  await app.top.getByRole('button', { name: '定位' }).click()
  await app.top.getByRole('button', { name: '附近' }).first().click()
  await expect(app.top.getByLabel('详细地址')).toHaveValue(/附近$/)
  await save.click()
  await expect(app.top.getByText('阿禾')).toBeVisible()
  const [{ body }] = await app.requests('/v2/user/address/save')
  expect(body).toMatchObject({ id: null, acquiesce: 0, lat: expect.any(Number), lon: expect.any(Number) })
})

test('checks for updates, and changes the phone number with a code', async ({ app, page }) => {
  await app.open('/setting')
  await app.top.getByRole('button', { name: '版本更新' }).click()
  await expect(page.getByText('无更新内容')).toBeVisible()
  await app.top.getByRole('button', { name: '手机号' }).click()
  await app.top.getByLabel('手机').fill('13811112222')
  await app.top.getByLabel('验证码').fill('123456')
  await app.top.getByRole('button', { name: '确认更换' }).click()
  await expect(app.top.getByRole('button', { name: '手机号 13811112222' })).toBeVisible()
})

test('edits each field of the profile, and keeps a text that couldn’t be saved', async ({ app, page }) => {
  const path = '/v2/user/updateUserInfo'
  await app.open('/setting')
  await app.top.getByRole('button', { name: '修改昵称' }).click()
  const dialog = page.getByRole('dialog')
  const confirm = dialog.getByRole('button', { name: '确认' })
  await dialog.getByRole('textbox').fill('  ')
  await confirm.click()
  await expect(page.getByText('请输入昵称')).toBeVisible()
  await dialog.getByRole('textbox').fill('住在三号楼的林小满和猫')
  await app.answer({ path, status: 500 })
  await confirm.click()
  await expect.poll(async () => (await app.requests(path)).length).toBe(1)
  await expect(confirm).toBeEnabled()
  await confirm.click()
  await expect(dialog).toHaveCount(0)
  await expect(app.top.getByText('住在三号楼的林小满和猫')).toBeVisible()

  // Saved values are shown even if the account can't be loaded afterwards.
  await app.answer({ path: '/v2/user/userInfo', times: 5, status: 500 })
  await app.top.getByRole('button', { name: '性别' }).click()
  await page.getByRole('button', { name: '女' }).click()
  await expect(app.top.getByRole('button', { name: '性别 女' })).toBeVisible()

  for (const name of ['更换头像', '背景']) {
    const row = app.top.getByRole('button', { name })
    await row.click()
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: '相册' }).click()
    await (await chooser).setFiles({ name: '猫.png', mimeType: 'image/png', buffer: redDot })
    await expect(row.locator('img')).toHaveJSProperty('complete', true)
    await expect(row.locator('.loaded')).toBeVisible()
  }
})

test('cancels the upload of a picture when the user leaves the page', async ({ app, page }) => {
  await app.open('/setting')
  await app.answer({ path: '/qiniu/', delay: 3000 })
  await app.top.getByRole('button', { name: '更换头像' }).click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '相册' }).click()
  await (await chooser).setFiles({ name: '猫.png', mimeType: 'image/png', buffer: redDot })
  await expect(page.getByText('上传中')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('上传中')).toHaveCount(0)
  await page.waitForTimeout(3500)
  await expect(page.getByText(/^上传/)).toHaveCount(0)
  expect(await app.requests('/v2/user/updateUserInfo')).toEqual([])
})

test('shows nothing of the user after a logout or a closed account', async ({ app, page }) => {
  for (const [way, answer] of [
    ['退出', '退出'],
    ['注销', '注销'],
  ]) {
    await app.open('/setting')
    await expect(app.top.getByText('13800000000')).toBeVisible()
    await app.top.getByRole('button', { name: way }).click()
    await page.getByRole('alertdialog').getByRole('button', { name: answer }).click()
    await expect(app.top.getByText('设置')).toHaveCount(0)
    await expect(page.getByText('13800000000')).toHaveCount(0)
    await app.phone(`phone.links.emit('link', 'vorneluser://page/setting')`)
    await expect(app.top.getByPlaceholder('请输入手机号')).toBeVisible()
  }
})
