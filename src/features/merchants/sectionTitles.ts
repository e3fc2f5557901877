export const sectionTitles = (sections: Record<string, unknown>) =>
  Object.keys(sections).filter((title) => sections[title])
