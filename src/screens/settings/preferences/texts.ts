/*
 * Translates the texts for the controller's name and colour, one row per English key.
 */
import type { Row } from '@/texts/rows'

/**
 * Case and punctuation belong to the key: 'Controller Name:' includes its colon, and `orange`,
 * `blue` and `red` are lower case, unlike `Color`.
 */
const preferencePanels = {
  'Controller Name:': ['控制器名称：', 'コントローラー名:', '컨트롤러 이름:', 'Имя контроллера:'],
  'Please enter the name of the control cabinet': [
    '请输入控制柜名称',
    'コントロールボックスの名前を入力してください',
    '컨트롤 박스 이름을 입력해 주세요',
    'Введите имя шкафа управления',
  ],
  Color: ['颜色', '色', '색상', 'Цвет'],
  'Current color': ['当前颜色', '現在の色', '현재 색상', 'Текущий цвет'],
  'Color selection': ['颜色选择', '色の選択', '색상 선택', 'Выбор цвета'],
  orange: ['橙色', 'オレンジ', '주황색', 'оранжевый'],
  blue: ['蓝色', '青', '파란색', 'синий'],
  red: ['红色', '赤', '빨간색', 'красный'],
} satisfies Record<string, Row>

export default preferencePanels
declare global {
  interface TextFiles {
    preferencePanels: typeof preferencePanels
  }
}
