import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { fetchRealNameState } from '@/features/wallet/realName'
import { openMerchantAuth } from '@/features/account/routes'

export async function ensureOrganiserCertified(message: string) {
  const isCertified = await fetchRealNameState()
  if (!isCertified) void offerCertification(message)
  return isCertified
}

async function offerCertification(message: string) {
  const goes = await showConfirmDialog(message, { confirmText: '去认证', barrierDismissible: false })
  if (goes) void openMerchantAuth()
}

export const ensureActivityOrganiser = () =>
  ensureOrganiserCertified('您还没有完成主理人认证，认证后才能发布活动')
