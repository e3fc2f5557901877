import type { LabelValueOption } from '@/framework/filters/LabelValueOption'

const scenes = ['聚会派对', '团建年会', '会议工作坊', '讲座沙龙', '拍摄直播', '品牌活动']

export const venueFilters: Record<string, LabelValueOption[]> = {
  scene: [
    { label: '全部', value: 0, groupTitle: '类型' },
    ...scenes.map((label, index) => ({ label, value: index + 1 })),
  ],
  peoples: [
    { label: '全部', value: '', groupTitle: '人数' },
    { label: '20人以内', value: '0,20' },
    { label: '21-50人', value: '21,50' },
    { label: '51-100人', value: '51,100' },
    { label: '101-200人', value: '101,200' },
    { label: '200人以上', value: '200,1000' },
  ],
}
