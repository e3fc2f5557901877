import { KeyValueStore } from '@/data/keyValueStore'

type Locale = 'zh_CN' | 'en_US'

const translations: Record<string, Record<Locale, string>> = {
  camera_confirm: { zh_CN: '发送', en_US: 'Send' },
  camera_shooting_tips: { zh_CN: '轻触拍照', en_US: 'Tap to take photo.' },
  camera_shooting_with_recording_tips: {
    zh_CN: '轻触拍照，长按摄像',
    en_US: 'Tap to take photo. Long press to record video.',
  },
  camera_load_failed: { zh_CN: '加载失败', en_US: 'Load failed' },
  camera_action_shoot_hint: { zh_CN: '拍照', en_US: 'take picture' },
  camera_action_stop_recording_hint: { zh_CN: '停止录像', en_US: 'stop recording' },
}

export function chooseFirstLocale() {
  if (!KeyValueStore.getString('lang')) void KeyValueStore.setJson('lang', 'zh_CN')
}

const rootAppLocale = (): Locale => (KeyValueStore.getJson('lang') === 'zh_CN' ? 'zh_CN' : 'en_US')

export const translate = (key: string) => translations[key]?.[rootAppLocale()] ?? key
