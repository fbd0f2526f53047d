declare const __BUILD_TIMESTAMP__: number

/** When this application was built, in ms since the epoch. */
export const buildTimestamp = __BUILD_TIMESTAMP__ // the build puts it in
