import { pages } from '@/framework/navigation/pageStack'
import ConfirmDialog from '@/framework/overlays/ConfirmDialog.vue'
import { reportError } from '@/framework/reportError'
import { shell } from '@/platform/shell'
import { optional } from '../start/optional'
import { hasConsent, storeConsent } from './consent'
import { readDeviceFacts } from './deviceFacts'
import ConsentText from './ConsentText.vue'

export async function askForConsent() {
  if (!hasConsent()) {
    const question = pages.show(ConfirmDialog, {
      title: '温馨提示',
      content: ConsentText,
      cancelText: '不同意并退出APP',
      confirmText: '同意',
      barrierDismissible: false,
    })
    question.isPinned = true
    if (!(await question.result)) await exit()
    await storeConsent()
  }
  await optional(readDeviceFacts)
}

async function exit() {
  await shell.exit().catch(reportError)
  await new Promise(() => {})
}
