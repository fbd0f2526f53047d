export interface DialogLook<Answer extends string = string> {
  title?: string
  /** Line breaks and plain emphasis show as such, see `readEmphasis`. */
  text?: string
  type?: 'success' | 'warning' | 'error' | 'info' | 'loading'
  /** The answers and the captions of their buttons, from left to right. The last one is the main one. */
  buttons?: Record<Answer, string>
  /** With `false` no button stands out: what is to be done isn't done on the page. */
  hasMain?: boolean
  /** The button that presses itself, and after how many seconds: `{ refuse: 60 }`. */
  countdown?: Partial<Record<NoInfer<Answer>, number>>
  /** The button that works although nobody has pressed it; what `@answer` gives is awaited without this. */
  busy?: NoInfer<Answer>
  /** The main button can't be pressed until then. */
  isReady?: boolean
  /**
   * With `true` a cross closes the dialog without an answer, as does a tap beside it; with `beside` only that tap, with
   * `false` nothing. Not set: the tap closes a drawer, and a question with a choice that doesn't count down.
   */
  canClose?: boolean | 'beside'
  /** With `false` the screen behind it can still be used, and a tap there doesn't close it. */
  isModal?: boolean
  /** Nothing that opens later covers it, not even the mask over a lost link. */
  staysOnTop?: boolean
  /** Not set: as wide as the text wants, within limits. A drawer fills the right half; a tap beside closes it. */
  size?: 'medium' | 'large' | 'drawer'
  /** Counts for `globalPopupVisible`, unless it says no. */
  isPopup?: boolean
}
