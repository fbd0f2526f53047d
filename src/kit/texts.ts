/*
 * Maps each English text to its Chinese, Japanese, Korean and Russian versions, in that order. The
 * table is the default export, and its type joins the global `TextFiles`, through which the type
 * checker can know its keys.
 */
import type { Row } from '@/texts/rows'

/**
 * The English text is itself the key, so changing one letter of it makes another key. `%1` and
 * `%2` hold places for values and have to stay in each translation.
 */
const kit = {
  'No Content': ['暂无内容', '内容がありません', '내용 없음', 'Нет данных'],
  'No more data available': [
    '没有更多数据了',
    'これ以上データはありません',
    '더 이상 데이터가 없습니다',
    'Больше данных нет',
  ],

  // What is wrong with a name
  'Input cannot be empty.': [
    '输入不能为空。',
    '入力してください。',
    '내용을 입력해 주세요.',
    'Поле не должно быть пустым.',
  ],
  'Error: The value is between %1 and %2 in length.': [
    '错误：长度应在 %1 和 %2 之间。',
    'エラー：%1文字以上%2文字以下で入力してください。',
    '오류: 길이는 %1자에서 %2자 사이여야 합니다.',
    'Ошибка: длина должна быть от %1 до %2.',
  ],
  'Error: Variable name already exists.': [
    '错误：变量名已存在。',
    'エラー：この変数名はすでに存在します。',
    '오류: 변수 이름이 이미 있습니다.',
    'Ошибка: переменная с таким именем уже есть.',
  ],
  'Error: The value starts with an underline, natural language, or letter.': [
    '错误：请以下划线、文字或字母开头。',
    'エラー：先頭はアンダースコアまたは文字にしてください。',
    '오류: 밑줄이나 문자로 시작해야 합니다.',
    'Ошибка: первым должен быть символ подчеркивания или буква.',
  ],
  'Contains illegal characters:': [
    '包含非法字符：',
    '使用できない文字が含まれています:',
    '사용할 수 없는 문자가 있습니다:',
    'Недопустимые символы:',
  ],
  'This name is already in use as a script variable and cannot be reused.': [
    '该名称已被脚本变量使用，不能重复使用。',
    'この名前はスクリプト変数で使用されているため、使用できません。',
    '이 이름은 스크립트 변수에서 사용 중이므로 다시 사용할 수 없습니다.',
    'Это имя уже занято переменной скрипта.',
  ],
  'Cannot use reserved keyword: %1': [
    '不能使用保留关键字：%1',
    '予約語は使用できません：%1',
    '예약어는 사용할 수 없습니다: %1',
    'Нельзя использовать зарезервированное слово: %1',
  ],
  'Contains invalid special characters.': [
    '包含无效的特殊字符。',
    '使用できない特殊文字が含まれています。',
    '사용할 수 없는 특수 문자가 있습니다.',
    'Недопустимые специальные символы.',
  ],
  'Existence of the Chinese characters ｛ or ｝,Please try entering again.': [
    '存在中文字符｛或｝，请重新输入。',
    '全角文字の｛または｝が含まれています。入力し直してください。',
    '전각 문자 ｛ 또는 ｝가 있습니다. 다시 입력해 주세요.',
    'Есть полноширинные символы ｛ или ｝. Введите имя снова.',
  ],
} satisfies Record<string, Row>

export default kit
/**
 * The import and the export make this a module, so the interface merges with the global one only
 * from in here.
 */
declare global {
  interface TextFiles {
    /**
     * `satisfies` has kept the exact keys; an annotation as `Record` would have widened them to
     * `string`.
     */
    kit: typeof kit
  }
}
