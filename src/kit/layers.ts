let last = 2000 // --layer-cover

/** What opens later lies over what opened before: dialogs, pop-overs, keyboards. */
export const nextLayer = () => ++last
