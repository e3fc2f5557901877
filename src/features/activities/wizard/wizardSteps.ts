/** The first step is only shown if the wizard is opened for templates. */
export const wizardSteps = [
  { title: '活动模板选择', nextText: '下一步' },
  { title: '活动宣传海报和图片', nextText: '下一步' },
  { title: '活动标题和描述', nextText: '填好了' },
  { title: '活动地点和时间', nextText: '确定' },
  { title: '活动价格和人数', nextText: '确定' },
]

export const Step = { template: 0, pictures: 1, texts: 2, placeAndTime: 3, priceAndPeople: 4 } as const
