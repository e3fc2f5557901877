import { Keyboard } from '@capacitor/keyboard'
import { onPhone, stopper } from './phone'
import { standIn } from './standIn'

/** In CSS pixels, and 0 when the keyboard closes. The page's own height already excludes the keyboard. */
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
    // A floating keyboard reports 0, which means closed here.
    stopper(
      Keyboard.addListener(
        'keyboardWillShow',
        ({ keyboardHeight }) => keyboardHeight && handler(keyboardHeight),
      ),
    ),
    stopper(Keyboard.addListener('keyboardWillHide', () => handler(0))),
  ]
  return () => stops.forEach((stop) => stop())
}
