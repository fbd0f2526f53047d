/*
 * Holds the translations of the folder's explanation and of the prompt for its name. Both are
 * keyed by the English sentence, and the prompt's key includes the final colon.
 */
import type { Row } from '@/texts/rows'

const folderNode = {
  'A folder is simply a collection of program lines.': [
    '文件夹只是程序行的集合。',
    'フォルダーはプログラムの行をまとめたものです。',
    '폴더는 프로그램 줄을 모아 놓은 것입니다.',
    'Папка просто объединяет строки программы.',
  ],
  'Please enter text to be displayed in the program tree:': [
    '请输入要在程序树中显示的文本：',
    'プログラムツリーに表示する文字列を入力してください:',
    '프로그램 트리에 표시할 텍스트를 입력하세요:',
    'Введите текст для дерева программы:',
  ],
} satisfies Record<string, Row>

export default folderNode
declare global {
  interface TextFiles {
    folderNode: typeof folderNode
  }
}
