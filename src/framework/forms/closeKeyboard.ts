/** Takes the focus from the text field, and with it the phone's keyboard. */
export function closeKeyboard() {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
}
