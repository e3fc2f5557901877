import type { ShopAttributeValue, ShopProductAttribute, ShopSku } from '../products'

type Kind = Pick<ShopSku, 'sku'>

const namesOf = (kind: Kind | undefined) => kind?.sku?.split('#').filter(Boolean) ?? []

/** The values that a choice begins with: those of the given kind, where they can be told apart, or the first ones. */
export function firstValues(attributes: ShopProductAttribute[], kind?: Kind): ShopAttributeValue[] {
  const names = namesOf(kind)
  const isWhole = names.length === attributes.length
  return attributes.flatMap(({ attrValueList: values }, index) => {
    const named = isWhole && values.find(({ valueName }) => valueName === names[index])
    return named || values.slice(0, 1)
  })
}

/** The name under which the kind with these values is known. */
export const keyOf = (values: ShopAttributeValue[]) =>
  values.map(({ valueName }) => `${valueName ?? ''}#`).join('')
