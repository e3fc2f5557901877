import type { ShopAttributeValue, ShopProductAttribute, ShopSku } from '../products'

type Variant = Pick<ShopSku, 'sku'>

const namesOf = (variant: Variant | undefined) => variant?.sku?.split('#').filter(Boolean) ?? []

/** Returns the initially selected values: those of the given variant, or the first of each attribute. */
export function firstValues(attributes: ShopProductAttribute[], variant?: Variant): ShopAttributeValue[] {
  const names = namesOf(variant)
  const isWhole = names.length === attributes.length
  return attributes.flatMap(({ attrValueList: values }, index) => {
    const named = isWhole && values.find(({ valueName }) => valueName === names[index])
    return named || values.slice(0, 1)
  })
}

/** Returns the `sku` of the variant with these values. */
export const keyOf = (values: ShopAttributeValue[]) =>
  values.map(({ valueName }) => `${valueName ?? ''}#`).join('')
