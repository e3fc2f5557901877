/** Returns the titles of the sections that have content. */
export const sectionTitles = (sections: Record<string, unknown>) =>
  Object.keys(sections).filter((title) => sections[title])
