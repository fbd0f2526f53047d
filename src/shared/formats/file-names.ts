/** What belongs to a name: "cell.v2" of "cell.v2.pro", for the ending ".pro". Other dots stay. */
export const cutEnding = (name: string, ending: string) =>
  ending && name.endsWith(ending) ? name.slice(0, -ending.length) : name

/** From the last dot on; a name may have none. */
export const endingOf = (name: string) => /\.[^.]*$/.exec(name)?.[0] ?? ''

/** The folder around a folder: both end with "/". */
export const folderAbove = (folder: string) => folder.replace(/[^/]+\/$/, '')
