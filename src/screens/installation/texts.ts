/*
 * Keeps the wording shared by the installation screens, one row for each key, in the order
 * Chinese, Japanese, Korean, Russian. A row may have a fifth text: `DragDamping` uses it for
 * English wording that differs from its key. The type of the rows is merged into the global
 * `TextFiles`.
 */
import type { Row } from '@/texts/rows'

/**
 * Some keys carry a prefix, such as `menu.TCP` or `configure.Refresh`. It is part of the key, so
 * callers must write it out.
 */
const rows = {
  General: ['一般', '一般', '일반', 'Общие'],
  'The control box did not accept the change.': [
    '控制柜未接受此更改。',
    'コントロールボックスが変更を受け付けませんでした。',
    '컨트롤 박스가 변경을 받아들이지 않았습니다.',
    'Шкаф управления не принял изменение.',
  ],
  Fieldbus: ['现场总线', 'フィールドバス', '필드버스', 'Полевая шина'],
  'I/O Setup': ['I/O 设置', 'I/O設定', 'I/O 설정', 'Настройка I/O'],
  'menu.TCP': ['工具中心点', 'TCP', 'TCP', 'TCP'],
  DragDamping: [
    '拖动阻尼',
    'ハンドガイド抵抗',
    '드래그 댐핑',
    'Сопротивление ведению',
    'Drag Damping',
  ],
  'Pilot Lamp': ['指示灯', '表示灯', '표시등', 'Световой индикатор'],
  'Teach Pendant & Handheld Controller': [
    '示教器与手柄',
    'ティーチペンダントと手持ちコントローラー',
    '티치펜던트 및 핸드헬드 컨트롤러',
    'Пульт обучения и ручной пульт',
  ],
  'Handle Setting': [
    '手柄设置',
    '手持ちコントローラーの設定',
    '핸드헬드 컨트롤러 설정',
    'Настройка ручного пульта',
  ],
  'Background Script': [
    '后台脚本',
    'バックグラウンド\u200Bスクリプト', // a narrow tile breaks it there
    '백그라운드 스크립트',
    'Фоновый скрипт',
  ],
  ICM: ['工业通信模块', '産業用通信モジュール', '산업용 통신 모듈', 'Модуль связи'],
  'Keep current safety data or reset safety data?': [
    '保留当前安全数据还是重置安全数据？',
    '現在の安全データを保持しますか、それともリセットしますか？',
    '현재 안전 데이터를 유지하시겠습니까, 아니면 초기화하시겠습니까?',
    'Оставить текущие данные безопасности или сбросить их?',
  ],
  Keep: ['保留', '保持', '유지', 'Оставить'],
  'Set as default': [
    '设为默认',
    'デフォルトに設定',
    '기본값으로 설정',
    'Использовать по умолчанию',
  ],
  'configure.Refresh': ['刷新', '再読み込み', '새로 고침', 'Обновить'], // what is no list
  'menu.Record': ['轨迹记录', '軌跡の記録', '궤적 기록', 'Запись траекторий'],
} satisfies Record<string, Row>

export default rows
/**
 * The declaration is derived from `rows`, so adding or renaming a key needs no second edit here.
 */
declare global {
  interface TextFiles {
    installation: typeof rows
  }
}
