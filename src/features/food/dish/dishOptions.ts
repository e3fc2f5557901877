import { FoodItem, FoodSpec } from '../foodRecords'

/** What is to be chosen; a specification without options is none. */
export const specsOf = ({ specGroupVOS }: FoodItem) =>
  specGroupVOS.filter(({ details }) => details.length > 0)

export type FoodOption = FoodSpec['details'][number]

export const namesOf = (options: FoodOption[]) => options.map(({ name }) => name).join('、')

const idsOf = (options: FoodOption[]) => options.map(({ uuid }) => uuid ?? '')

/** Whether two lists hold the same ids, in any order. */
const sameSpecIds = (some: string[], others: string[]) => some.toSorted().join() === others.toSorted().join()

/** What the dish costs with these options; nothing where the shop hasn't said. */
export const priceWith = ({ specPriceVOS }: FoodItem, options: FoodOption[]) =>
  specPriceVOS.findLast(({ indexs }) => sameSpecIds(indexs, idsOf(options)))?.price

/** The line of a cart for the dish with these options. */
export const withOptions = (line: FoodItem, options: FoodOption[], specPrice: FoodItem['specPrice']) =>
  FoodItem.make({
    ...line,
    specPrice,
    spcItemId: idsOf(options),
    specNames: namesOf(options),
    specGroupVOS: line.specGroupVOS.map((spec) =>
      FoodSpec.make({
        ...spec,
        details: spec.details.map((option) => ({ ...option, active: options.includes(option) })),
      }),
    ),
  })
