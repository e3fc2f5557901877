/** Skips the privacy consent and the splash advertisement. */
export const skipGreetings = (page) =>
  page.addInitScript(() => {
    if (self !== top) return
    for (const consent of ['device_agree', 'localLocationPermissionStorageKey'])
      localStorage.setItem(`preferences/${consent}`, 'true')
    localStorage.removeItem('preferences/splashAd')
  })

/** Signs in without the login page, by storing the credentials. */
export async function signIn(page, app, mobile = '13800000000') {
  await skipGreetings(page)
  const answer = await page.request.post(`${app}/api/v2/user/mobileCode/login`, {
    data: { mobile, code: '123456' },
  })
  const { uToken, refreshToken, userId, imUserId, userSig } = (await answer.json()).data
  await page.addInitScript(
    (values) => {
      for (const [key, value] of Object.entries(values)) {
        localStorage.setItem(`preferences/${key}`, JSON.stringify(value))
      }
    },
    { token: uToken, refreshToken, userId, imUserId, imUserSig: userSig },
  )
}
