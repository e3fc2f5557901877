import { Keyboard } from '@capacitor/keyboard'
import { onPhone, stopper } from './phone'
import { standIn } from './standIn'

/**
 * Calls the handler with the keyboard's height in CSS pixels when it opens or changes, and with 0 when it
 * closes. The page's own height already excludes the keyboard.
 */
export const onKeyboardHeight: (handler: (height: number) => void) => () => void = onPhone
  ? onPhoneKeyboard
  : browserKeyboard()

/** `phone.keyboard.emit('height', 300)` simulates a phone's keyboard. */
function browserKeyboard() {
  const { on } = standIn('keyboard', {})
  return (handler: (height: number) => void) => on('height', handler)
}

function onPhoneKeyboard(handler: (height: number) => void) {
  const stops = [
    stopper(Keyboard.addListener('keyboardWillShow', ({ keyboardHeight }) => handler(keyboardHeight))),
    stopper(Keyboard.addListener('keyboardWillHide', () => handler(0))),
  ]
  return () => stops.forEach((stop) => stop())
}
