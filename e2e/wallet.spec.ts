import { expect, test } from './app'

test.beforeEach(({ app }) => app.signIn())

test('recharges the card once, and updates its balance', async ({ app }) => {
  await app.open('/wallet')
  await expect(app.top.getByText('¥612.6')).toBeVisible()
  await app.top.getByRole('button', { name: '立即充值' }).click()
  await app.top.getByPlaceholder('请输入金额').fill('88.5')
  await app.top.getByRole('button', { name: '立即充值' }).dblclick()
  await expect(app.top.getByText('￥88.5')).toBeVisible()
  await app.top.getByRole('button', { name: '立即支付' }).dblclick()

  await expect(app.top.getByText('¥701.1')).toBeVisible()
  await expect(app.top.getByText('+88.50')).toBeVisible()
  expect(await app.requests('/v1/card/createChargeOrder')).toHaveLength(1)
  expect(await app.requests('/v2/pay/payment')).toHaveLength(1)

  // The wallet page below is updated as well.
  await app.top.getByRole('button', { name: '返回' }).click()
  await expect(app.top.getByText('请选择金额')).toBeVisible()
  await app.top.getByRole('button', { name: '返回' }).click()
  await expect(app.top.getByText('¥701.1')).toBeVisible()
})

test('requests one new pay code for a burst of taps', async ({ app }) => {
  await app.open('/wallet')
  await expect(app.top.getByLabel('qr code')).toBeVisible()
  const refresh = app.top.getByRole('button', { name: '手动刷新' })
  await refresh.click()
  await expect.poll(async () => (await app.requests('/v2/qrCode/card')).length).toBe(2)
  await refresh.evaluate((button: HTMLElement) => [1, 2, 3, 4, 5].forEach(() => button.click()))
  await expect.poll(async () => (await app.requests('/v2/qrCode/card')).length).toBe(3)
})

test('recharges the user’s own card, whatever the link says', async ({ app }) => {
  await app.open('/chargeView?cardNo=846013900000000')
  await app.top.getByRole('button', { name: '立即充值' }).click()
  await expect(app.top.getByText('￥100.0')).toBeVisible()
  const [{ body }] = await app.requests('/v1/card/createChargeOrder')
  expect(body).toEqual({ chargeAmount: '100', cardNo: '846013800000000' })
})

test('binds a bank card, signs the contract and withdraws money once', async ({ app, page }) => {
  await app.open('/walletNew')
  await expect(app.top.getByText('891.00')).toBeVisible()
  await app.top.getByRole('button', { name: '提现' }).click()
  await expect(app.top.getByRole('button', { name: '提现' })).toBeDisabled()
  await app.top.getByRole('button', { name: '绑定' }).click()

  const bind = app.top.getByRole('button', { name: '下一步' })
  for (const [label, text, missing] of [
    ['卡号', '6222021234567890', '请填写卡号'],
    ['持卡人', '林小满', '请填写持卡人'],
    ['身份证号', '440100199001011234', '请填写身份证号'],
  ]) {
    await bind.click()
    await expect(page.getByText(missing)).toBeVisible()
    await app.top.getByLabel(label).fill(text)
    await page.waitForTimeout(500)
  }
  await bind.click()
  await expect(app.top.getByText('6222 **** **** 7890')).toBeVisible()

  const amount = app.top.getByLabel('提现金额')
  await expect(amount).toHaveValue('891')
  await amount.fill('1500')
  await expect(amount).toHaveValue('891')
  await amount.fill('20')
  const withdraw = app.top.getByRole('button', { name: '提现' })
  await withdraw.click()
  await page.getByRole('button', { name: '去签约' }).click()
  const contract = page.frameLocator('iframe')
  await expect(contract.getByText('同意并签约')).toBeVisible()
  await app.settled()
  await contract.getByText('同意并签约').click()
  await expect(contract.getByText('签约成功')).toBeVisible()
  await app.top.getByRole('button', { name: '返回' }).click()

  await app.answer({ path: '/v2/wallet/transfer', delay: 3000 })
  await app.hammer(withdraw)
  await expect(app.top.getByText('871.00')).toBeVisible()
  await expect(app.top.getByText(/^(提现到|订单退款|活动收款)/).first()).toHaveText('提现到银行卡')
  expect(await app.requests('/v2/wallet/transfer')).toHaveLength(1)
  expect(page.url()).not.toMatch(/6222|4401/)
})
