/*
 * Maps each English text, which is also its key, to a row of four translations: Chinese, Japanese,
 * Korean and Russian, in that order. `satisfies` checks the rows but keeps the exact keys in the
 * type. The marks %1 and %2 stand in every translation of a text that has them.
 */
import type { Row } from '../../texts/rows'

const keyboard = {
  'Clear All': ['清空', 'すべて消去', '모두 지우기', 'Очистить'],
  'input range': ['输入范围', '入力範囲', '입력 범위', 'диапазон ввода'],
  '16-bit binary, range 0~65535': [
    '16 位二进制，范围 0~65535',
    '16ビット2進数、範囲 0~65535',
    '16비트 2진수, 범위 0~65535',
    '16-битное двоичное число, диапазон 0~65535',
  ],
  'Error: The value is between %1 and %2。': [
    '错误：数值范围在 %1 和 %2 之间。',
    'エラー: 値は %1 から %2 の範囲です。',
    '오류: 값은 %1에서 %2 사이여야 합니다.',
    'Ошибка: значение должно быть от %1 до %2.',
  ],
  'Please enter an even number': [
    '请输入偶数',
    '偶数を入力してください',
    '짝수를 입력하세요',
    'Введите чётное число',
  ],
  'Please enter a number': [
    '请输入数字',
    '数値を入力してください',
    '숫자를 입력하세요',
    'Введите число',
  ],
  'No suitable dictionary file was found!': [
    '未找到合适的字典文件！',
    '適切な辞書ファイルが見つかりません。',
    '적합한 사전 파일을 찾을 수 없습니다!',
    'Подходящий файл словаря не найден!',
  ],
} satisfies Record<string, Row>

export default keyboard
declare global {
  interface TextFiles {
    keyboard: typeof keyboard
  }
}
