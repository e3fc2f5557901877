export interface LabelValueOption {
  label: string
  /** "" or 0 for all. */
  value: string | number
  /** Replaces the label while the option is selected, such as "类型" for "全部". */
  groupTitle?: string
}

export const chosenText = ({ groupTitle, label }: LabelValueOption) => groupTitle ?? label
