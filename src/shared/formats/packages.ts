/** Bytes: a larger file is uploaded in chunks. */
export const LARGEST_UPLOAD = 300 * 2 ** 20
export const CHUNK_SIZE = 100 * 2 ** 20

/** No other shell script is taken for a patch. */
export const isPatchName = (name: string) => /^(vuro_magic_|magic_file_)/.test(name)

/** "1.2.0" of "controller-1.2.0+b7.run" and of "firmware-1.2.0.firm". */
export const versionInName = (name: string) =>
  name.slice(name.indexOf('-') + 1, name.lastIndexOf(name.includes('+') ? '+' : '.'))

/** Kinds of files on a USB drive that are not simply imported. */
export const UsbKind = { ALL: 0, PATCH: 8, ARCHIVE: 10 } as const
