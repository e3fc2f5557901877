/** Removes the focus from the text field, which also closes the phone's keyboard. */
export function closeKeyboard() {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
}
