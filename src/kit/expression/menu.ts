import { nameToken, typedToken, type ExpressionToken } from '@/shared/program/expression'

/** A list behind a key: names to type, or a choice. Make it reactive: it may fill up while it is shown. */
export interface Menu {
  /** Stands on the key. */
  label: string
  title: string
  options: readonly MenuOption[]
  /** Asks for what follows, once the end of the list is in sight. */
  more?: () => void
}

export interface MenuOption {
  text: string
  choose: () => void
}

/** Puts tokens before the caret, and others behind it. */
export type TypeTokens = (
  typed: readonly ExpressionToken[],
  behind?: readonly ExpressionToken[],
) => void

/** The rows of menus of one keyboard, made when it opens. */
export type OpenMenus = (type: TypeTokens) => readonly (readonly Menu[])[]

export const menuName = (word: string) => `< ${word} >`

export const nameOption =
  (type: TypeTokens, tagName: Parameters<typeof nameToken>[0]) =>
  ({ name }: { name: string }): MenuOption => ({
    text: name,
    choose: () => type([nameToken(tagName, name)]),
  })

export const functionOption =
  (type: TypeTokens) =>
  (name: string): MenuOption => ({
    text: `${name}()`,
    choose: () => type([typedToken(name), typedToken('(')], [typedToken(')')]),
  })
