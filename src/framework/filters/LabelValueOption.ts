/** One choice of a filter. */
export interface LabelValueOption {
  label: string
  /** What the query carries; "" or 0 for all. */
  value: string | number
  /** Shown in place of the label while the option is chosen, as "类型" for "全部". */
  groupTitle?: string
}

export const chosenText = ({ groupTitle, label }: LabelValueOption) => groupTitle ?? label
