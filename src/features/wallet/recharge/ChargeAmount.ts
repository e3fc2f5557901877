/** "12", "12.5" and "12." are valid. */
export const isDecimalAmountText = (text: string) => /^[0-9]\d*\.?\d*$/.test(text)

export class ChargeAmount {
  readonly presets = ['100', '300', '500', '1000', '1500', '2000']
  preset: string | null = this.presets[0]
  typed = ''

  select(preset: string) {
    this.preset = preset
    this.typed = ''
  }

  clearPresets() {
    this.preset = null
  }

  get text() {
    return this.typed || (this.preset ?? '')
  }
}
