/*
 * Holds the translations for the expression keyboard and for the messages of checkExpression. A
 * row is found by its English text, which is also the key that t() is called with, so a wording
 * changed in one place must be changed in the other too. The type of the table is added to the
 * global TextFiles, which makes its keys known to the type checker.
 */
import { EN, type Row } from '@/texts/rows'

/**
 * A row lists Chinese, Japanese, Korean and Russian, in this order. "%1" must stay in each
 * translation of a row that has it, since the operator or the character is put there. The two rows
 * that end in "You can enter it again." read alike in three languages, yet both are needed:
 * checkExpression uses one key for a bad prefix, the other checks use the other.
 */
const expression = {
  // Keys
  '?123': [['符号', EN], EN, EN, EN],
  Enter: [['换行', EN], EN, EN, EN],

  // Names to pick
  Pose: ['位姿', '位置姿勢', '포즈', 'Поза'],
  Function: ['函数', '関数', '함수', 'Функция'],
  'Digital IO': ['数字IO', 'デジタルIO', '디지털 IO', 'Цифровые IO'],
  AnalogIO: ['模拟IO', 'アナログIO', '아날로그 IO', 'Аналоговые IO'],

  // What is wrong with an expression
  'Still to confirm': ['仍要确认', 'このまま確定', '그래도 확인', 'Все равно подтвердить'],
  'Boolean types can only be true or false!': [
    '布尔类型只能是 true 或 false！',
    'ブール型はtrueかfalseのみです。',
    '불리언 유형은 true 또는 false만 가능합니다!',
    'Логическое значение — только true или false!',
  ],
  'Enter the whole expression. An I/O is set by calling a function.': [
    '请输入完整的表达式,提示：对IO赋值时需要通过函数方法进行赋值',
    '式を最後まで入力してください。IOへの代入には関数を使います。',
    '전체 수식을 입력하세요. IO 값은 함수로 설정합니다.',
    'Введите выражение полностью. Значение IO задается вызовом функции.',
  ],
  'Logical error in the expression: %1 usually stands in the middle.': [
    '表达式存在逻辑错误，提示：%1 一般放在表达式中间',
    '式に論理エラーがあります。%1は通常、式の途中に置きます。',
    '수식에 논리 오류가 있습니다. %1은(는) 보통 수식 가운데에 둡니다.',
    'Логическая ошибка в выражении: %1 обычно стоит в середине.',
  ],
  'Logical error in the expression: or usually stands between two values.': [
    '表达式存在逻辑错误，提示：or一般放在表达式中间',
    '式に論理エラーがあります。orは通常、式の途中に置きます。',
    '수식에 논리 오류가 있습니다. or는 보통 두 값 사이에 둡니다.',
    'Логическая ошибка в выражении: or обычно стоит в середине.',
  ],
  'Logical error in the expression. You can enter it again.': [
    '表达式存在逻辑错误,您可以重新输入',
    '式に論理エラーがあります。入力し直してください。',
    '수식에 논리 오류가 있습니다. 다시 입력하세요.',
    'Логическая ошибка в выражении. Введите его снова.',
  ],
  'The expression has a logical error. You can enter it again.': [
    '表达式存在逻辑错误，您可以重新输入',
    '式に論理エラーがあります。入力し直してください。',
    '수식에 논리 오류가 있습니다. 다시 입력하세요.',
    'Логическая ошибка в выражении. Введите его снова.',
  ],
  'The expression is incomplete: enter two valid values to compare.': [
    '表达式输入不完整，提示：可以输入两个有效值进行比较',
    '式が完成していません。比較する有効な値を2つ入力してください。',
    '수식이 완성되지 않았습니다. 비교할 유효한 값 두 개를 입력하세요.',
    'Выражение неполное: введите два допустимых значения для сравнения.',
  ],
  'Illegal character "%1". Try to enter the expression again.': [
    '存在非法字符"%1"，您可以尝试重新输入',
    '使用できない文字「%1」があります。入力し直してください。',
    '사용할 수 없는 문자 "%1"이(가) 있습니다. 다시 입력해 보세요.',
    'Недопустимый символ «%1». Попробуйте ввести выражение снова.',
  ],
  'Enter the whole expression. Check whether every bracket is closed.': [
    '请输入完整的表达式,提示：可以检查符号是否存在闭合标签',
    '式を最後まで入力してください。かっこが閉じているか確認してください。',
    '전체 수식을 입력하세요. 괄호가 모두 닫혔는지 확인하세요.',
    'Введите выражение полностью. Проверьте, закрыты ли все скобки.',
  ],
} satisfies Record<string, Row>

export default expression
declare global {
  interface TextFiles {
    /**
     * The table is checked with "satisfies" and not annotated as a Record, so this type keeps the
     * exact keys; an annotation would widen them to string.
     */
    expression: typeof expression
  }
}
