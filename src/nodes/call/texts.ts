/*
 * Holds the wording of the call node, with Chinese, Japanese, Korean and Russian for each English
 * key. The refusal of a file that is already loaded is looked up by its full sentence from the
 * node's actions and from the box, so the three must stay alike.
 */
import type { Row } from '@/texts/rows'

const callNode = {
  'Call Subroutine': [
    '调用子程序',
    'サブプログラムを呼び出す',
    '서브 프로그램 호출',
    'Вызов подпрограммы',
  ],
  'Please select the subprogram to be called.': [
    '请选择要调用的子程序。',
    '呼び出すサブプログラムを選択してください。',
    '호출할 서브 프로그램을 선택하세요.',
    'Выберите подпрограмму для вызова.',
  ],
  'Subroutine name:': [
    '子程序名称：',
    'サブプログラム名:',
    '서브 프로그램 이름:',
    'Имя подпрограммы:',
  ],
  'Open from file': ['从文件打开', 'ファイルから開く', '파일에서 열기', 'Открыть из файла'],
  'This file is already loaded as a subprogram. Do not load again.': [
    '该文件已作为子程序加载，请勿重复加载。',
    'このファイルはすでにサブプログラムとして読み込まれています。',
    '이 파일은 이미 서브 프로그램으로 불러왔습니다. 다시 불러오지 마세요.',
    'Этот файл уже загружен как подпрограмма. Не загружайте его повторно.',
  ],
} satisfies Record<string, Row>

export default callNode
declare global {
  interface TextFiles {
    callNode: typeof callNode
  }
}
