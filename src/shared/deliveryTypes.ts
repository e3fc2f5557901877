export const DeliveryType = { pickup: 0, express: 1 } as const
export type DeliveryType = (typeof DeliveryType)[keyof typeof DeliveryType]

const names = ['自提', '快递']

export const deliveryName = (type: number | null) => names[type ?? -1] ?? ''
