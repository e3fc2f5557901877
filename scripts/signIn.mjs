/** The phone knows the app: the privacy consent is given, and no advertisement greets. */
export const skipGreetings = (page) =>
  page.addInitScript(() => {
    if (self !== top) return
    for (const consent of ['device_agree', 'localLocationPermissionStorageKey'])
      localStorage.setItem(`preferences/${consent}`, 'true')
    localStorage.removeItem('preferences/splashAd')
  })

/** Signs the browser in without its pages: the credentials are stored as after a login. */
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
