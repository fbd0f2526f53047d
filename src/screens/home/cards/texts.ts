import type { Row } from '@/texts/rows'

const cards = {
  // Where a file comes from
  'Tablet storage files': [
    '平板存储文件',
    'タブレット内のファイル',
    '태블릿 저장소 파일',
    'Файлы планшета',
  ],
  'Local files': ['本地文件', 'ローカルファイル', '로컬 파일', 'Локальные файлы'],
  'Control cabinet files': [
    '控制柜文件',
    'コントロールボックスのファイル',
    '컨트롤 박스 파일',
    'Файлы шкафа управления',
  ],
} satisfies Record<string, Row>

export default cards
declare global {
  interface TextFiles {
    cards: typeof cards
  }
}
