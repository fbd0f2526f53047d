/** What belongs to a name: "cell.v2" of "cell.v2.pro", for the ending ".pro". Other dots stay. */
export const cutEnding = (name: string, ending: string) =>
  ending && name.endsWith(ending) ? name.slice(0, -ending.length) : name

/** From the last dot on; a name may have none. */
export const endingOf = (name: string) => /\.[^.]*$/.exec(name)?.[0] ?? ''

/** The folder around a folder: both end with "/". */
export const folderAbove = (folder: string) => folder.replace(/[^/]+\/$/, '')

const withSlashes = (path: string) => path.replaceAll('\\', '/')

/** A folder may come with or without its last "/". */
export const pathOf = (folder: string, name: string) =>
  `${withSlashes(folder).replace(/\/$/, '')}/${name}`

/** With its last "/". */
export const folderOf = (path: string) => withSlashes(path).replace(/[^/]*$/, '')
export const nameIn = (path: string) => path.slice(folderOf(path).length)

/** Paths from the workspace may come with or without their first "/". */
export const isSamePath = (one = '', other = '') =>
  withSlashes(one).replace(/^\//, '') === withSlashes(other).replace(/^\//, '')

/** Whether a path is another one, or lies under it. */
export const isWithin = (path: string, other: string) => `${path}/`.startsWith(`${other}/`)

/** Whether a name is one name, and no way to another folder. */
export const isFileName = (name: string) => !/^\.{0,2}$|[/\\\p{Cc}]/u.test(name)
