import { Keyboard } from '@capacitor/keyboard'
import { onPhone, stopper } from './phone'
import { standIn } from './standIn'

/**
 * Hears how high the keyboard stands, in CSS pixels, each time that changes; 0 once it has gone. The page ends above it
 * by itself.
 */
export const onKeyboardHeight: (handler: (height: number) => void) => () => void = onPhone
  ? onPhoneKeyboard
  : browserKeyboard()

/** A computer's keyboard takes no room: `phone.keyboard.emit('height', 300)` plays a phone's. */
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
