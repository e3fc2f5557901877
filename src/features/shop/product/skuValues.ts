/*
 * Converts between a variant's "#"-separated names and the list of attribute values, in both
 * directions.
 */
import type { ShopAttributeValue, ShopProductAttribute, ShopSku } from '../products'

type Variant = Pick<ShopSku, 'sku'>

const namesOf = (variant: Variant | undefined) => variant?.sku?.split('#').filter(Boolean) ?? []

export function initialValues(attributes: ShopProductAttribute[], variant?: Variant): ShopAttributeValue[] {
  const names = namesOf(variant)
  const isWhole = names.length === attributes.length
  return attributes.flatMap(({ attrValueList: values }, index) => {
    // Names match by position: with two attributes, "red#L#" looks for red in the first and L in
    // the second. With a different number of names, each attribute starts with its first value.
    const named = isWhole && values.find(({ valueName }) => valueName === names[index])
    return named || values.slice(0, 1)
  })
}

export const skuOf = (values: ShopAttributeValue[]) =>
  values.map(({ valueName }) => `${valueName ?? ''}#`).join('')
