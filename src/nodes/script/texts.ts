/*
 * Translations for the script node's form, looked up by the English text itself or by a short key
 * such as node.Line. Each row holds Chinese, Japanese, Korean and Russian in that order, and only
 * the position tells them apart.
 */
import type { Row } from '@/texts/rows'

const scriptNode = {
  'node.Line': ['单行', '1行', '한 줄', 'Строка'],
  'Please enter the script code to execute.': [
    '请输入要执行的脚本代码。',
    '実行するスクリプトコードを入力してください。',
    '실행할 스크립트 코드를 입력하세요.',
    'Введите код скрипта для выполнения.',
  ],
  'Enter text here. This text will be executed as script code by the Controller.': [
    '在此输入文本，控制器会将其作为脚本代码执行。',
    'ここに入力したテキストは、コントローラーがスクリプトコードとして実行します。',
    '여기에 입력한 텍스트는 컨트롤러가 스크립트 코드로 실행합니다.',
    'Введите текст. Контроллер выполнит его как код скрипта.',
  ],
  'Script code will be included from the selected file:': [
    '将从所选文件引入脚本代码：',
    '選択したファイルからスクリプトコードを取り込みます:',
    '선택한 파일에서 스크립트 코드를 가져옵니다:',
    'Код скрипта берется из выбранного файла:',
  ],
  'Text content:': ['文本内容：', 'テキスト:', '텍스트 내용:', 'Текст:'],
  'The changes are not saved.': [
    '更改尚未保存。',
    '変更は保存されていません。',
    '변경 사항이 저장되지 않았습니다.',
    'Изменения не сохранены.',
  ],
  'Some content has not been saved. Exiting will lose data. Are you sure you want to leave?': [
    '部分内容尚未保存，退出将丢失数据。确定要离开吗？',
    '保存されていない内容があります。移動すると失われます。よろしいですか？',
    '저장되지 않은 내용이 있습니다. 나가면 데이터가 사라집니다. 나가시겠습니까?',
    'Есть несохраненные изменения, при выходе они будут потеряны. Выйти?',
  ],
} satisfies Record<string, Row>

export default scriptNode
/**
 * Merging into the global interface makes these keys known to the type checker; satisfies above
 * keeps them literal instead of widening them to string.
 */
declare global {
  interface TextFiles {
    scriptNode: typeof scriptNode
  }
}
