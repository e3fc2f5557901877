import { FoodItem, FoodSpec } from '../foodRecords'

export const specsOf = ({ specGroupVOS }: FoodItem) =>
  specGroupVOS.filter(({ details }) => details.length > 0)

export type FoodOption = FoodSpec['details'][number]

export const namesOf = (options: FoodOption[]) => options.map(({ name }) => name).join('、')

const idsOf = (options: FoodOption[]) => options.map(({ uuid }) => uuid ?? '')

const sameSpecIds = (some: string[], others: string[]) => some.toSorted().join() === others.toSorted().join()

export const priceWith = ({ specPriceVOS }: FoodItem, options: FoodOption[]) =>
  specPriceVOS.findLast(({ indexs }) => sameSpecIds(indexs, idsOf(options)))?.price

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
