const longParts = [
  /[藏|壮|傣|苗]族.{1,2}族自治州$/g,
  /((.{2}族.{1,2}族)|蒙古)自治州$/g,
  /[回|藏|苗|彝|傣|白]族自治州$/g,
  /(.{2}族)自治州$/g,
  /柯尔克孜自治州|哈萨克自治州$/g,
  /市|地区|特别行政区|自治州$/g,
]

/** Returns 深圳 for 深圳市, and 延边 for 延边朝鲜族自治州. */
export const shortenCityName = (name: string) =>
  longParts.reduce((short, part) => short.replace(part, ''), name)
