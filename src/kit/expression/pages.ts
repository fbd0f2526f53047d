export type Page = 'functions' | 'letters' | 'symbols'

/** The pages of the keyboard: which keys are shown, and the way back. */
export class Pages {
  page: Page = 'functions'
  isUpper = false
  /** The chosen one of the two sheets of symbols. */
  sheet = 0
  /** The symbols stay after one was typed. */
  isLocked = false
  private history: Page[] = []

  open(page: Page) {
    if (this.history.at(-1) !== this.page) this.history.push(this.page)
    this.sheet = 0
    this.show(page)
  }

  back() {
    this.show(this.history.pop() ?? 'functions')
  }

  /** Only the letters are a way back; false leads out of the keyboard. */
  escape() {
    const isInside = this.history.pop() === 'letters'
    if (isInside) this.show('letters')
    return isInside
  }

  /** A single symbol was wanted: the letters follow, and the way back stays as it was. */
  typed() {
    if (this.page === 'symbols' && !this.isLocked) this.show('letters')
  }

  private show(page: Page) {
    this.page = page
    this.isUpper = false
  }
}
