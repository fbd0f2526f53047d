/*
 * Checks a name against an ordered list of rules, each switched on by its own option. The options
 * are laid over the defaults, and the first rule that is both on and broken supplies the
 * translated text. Later rules are then not asked, so the order in the list decides which message
 * the operator sees.
 */
import { t } from '@/texts'

export interface NameValidationOptions {
  /** The names already taken. */
  variableOptions?: readonly { name: string }[]
  /** The name belongs to the item that is being edited: it may be among them. */
  isMe?: boolean
  checkEmpty?: boolean
  checkLength?: boolean
  minLength?: number
  maxLength?: number
  checkDuplicate?: boolean
  checkFormat?: boolean
  checkSpaces?: boolean
  checkReserved?: boolean
  reservedWords?: readonly string[]
  checkKeywords?: boolean
  keywords?: readonly string[]
  checkSpecialChars?: boolean
  checkChineseBrackets?: boolean
}

export interface NameValidationResult {
  isValid: boolean
  /** Empty when the name may be used. */
  errorText: string
}

/**
 * None of the checks is on by default; these values only count once their check is switched on.
 */
const DEFAULTS = {
  variableOptions: [],
  isMe: false,
  minLength: 1,
  maxLength: 15,
  reservedWords: ['__VAR'],
  keywords: (
    'and break do else elseif end false for function if in local nil not or repeat return then true until while ' +
    'goto string number boolean table'
  ).split(' '),
}
/**
 * The options that have a default are required here, so a rule can use them without asking whether
 * they are set.
 */
type Settings = Required<Pick<NameValidationOptions, keyof typeof DEFAULTS>>

// Letters of the languages that names are written in.
const FIRST = /^[A-Za-z_\u4E00-\u9FA5\u3040-\u30FF\uAC00-\uD7AF\u0400-\u052F]/
/**
 * Underline, blank and the full-width brackets aren't in here: the last two have rules of their
 * own.
 */
const SPECIAL = /[~!@#$%^&*()+`={}:;<>?,.|'"[\]/\\-]/

interface Rule {
  isOn: keyof NameValidationOptions
  isBroken(name: string, settings: Settings): boolean
  text(name: string, settings: Settings): string
}

/** The first one that is switched on and broken speaks. */
const RULES: Rule[] = [
  { isOn: 'checkEmpty', isBroken: (name) => !name, text: () => t('Input cannot be empty.') },
  {
    isOn: 'checkLength',
    // Both limits are allowed: with the defaults 15 characters pass and 16 don't. Length is
    // counted in UTF-16 units.
    isBroken: ({ length }, { minLength, maxLength }) => length < minLength || length > maxLength,
    text: (_, { minLength, maxLength }) =>
      t('Error: The value is between %1 and %2 in length.', minLength, maxLength),
  },
  {
    isOn: 'checkDuplicate',
    isBroken: (name, { variableOptions, isMe }) =>
      !isMe && variableOptions.some((taken) => taken.name === name),
    text: () => t('Error: Variable name already exists.'),
  },
  {
    isOn: 'checkFormat',
    // Looks at the first character only. An empty name has none and so breaks this rule too, when
    // `checkEmpty` is off.
    isBroken: (name) => !FIRST.test(name),
    text: () => t('Error: The value starts with an underline, natural language, or letter.'),
  },
  {
    isOn: 'checkSpaces',
    isBroken: (name) => name.includes(' '),
    text: () => `${t('Contains illegal characters:')}'  '。`,
  },
  {
    isOn: 'checkReserved',
    isBroken: (name, { reservedWords }) => reservedWords.includes(name),
    text: () => t('This name is already in use as a script variable and cannot be reused.'),
  },
  {
    isOn: 'checkKeywords',
    isBroken: (name, { keywords }) => keywords.includes(name),
    text: (name) => t('Cannot use reserved keyword: %1', name),
  },
  {
    isOn: 'checkSpecialChars',
    isBroken: (name) => SPECIAL.test(name),
    text: () => t('Contains invalid special characters.'),
  },
  {
    isOn: 'checkChineseBrackets',
    isBroken: (name) => /[｛｝]/.test(name),
    text: () => t('Existence of the Chinese characters ｛ or ｝,Please try entering again.'),
  },
]

/** Whether a name may be used, by the rules that the caller switches on. */
export function validateName(
  name: string | undefined,
  options: NameValidationOptions = {},
): NameValidationResult {
  // A key that is passed as undefined still replaces its default, so leave out what isn't meant.
  // Lists are replaced as a whole, not added to.
  const settings = { ...DEFAULTS, ...options }
  // A missing name counts as an empty one. With `checkEmpty` and `checkLength` both on, it gets
  // the text of the former, which stands first.
  const broken = RULES.find((rule) => settings[rule.isOn] && rule.isBroken(name ?? '', settings))
  return { isValid: !broken, errorText: broken?.text(name ?? '', settings) ?? '' }
}
