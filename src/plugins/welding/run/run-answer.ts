/** What a job that is about to run is told. With the welder on, "as taught" is a real weld. */
export const RunAnswer = { cancel: 0, asTaught: 1, fast: 2 } as const
