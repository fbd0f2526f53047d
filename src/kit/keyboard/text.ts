/** What a text must be like. */
export interface TextRules {
  /** Gives what is wrong with it. */
  check?: (text: string) => string | undefined
  required?: boolean
  type?: 'text' | 'password'
  /** The password can be read. */
  isRevealed?: boolean
  /** More than one line: Enter then starts a new one. */
  lines?: number
}
