/*
 * Holds the texts of the date panel, each row giving Chinese, Japanese, Korean and Russian in this
 * order.
 */
import type { Row } from '@/texts/rows'

/**
 * `satisfies` checks the rows but keeps the exact keys in the type, which the declaration at the
 * end passes on.
 */
const datePanel = {
  hour: ['小时', '時', '시', 'часы'],
  minute: ['分钟', '分', '분', 'минуты'],
  second: ['秒', '秒', '초', 'секунды'],
  'setting.year': ['年', '年', '년', 'год'],
  'setting.month': ['月', '月', '월', 'месяц'],
  'setting.day': ['日', '日', '일', 'день'],
  '12-Hour Clock': ['12 小时制', '12時間制', '12시간제', '12-часовой формат'],
  '24-Hour Clock': ['24 小时制', '24時間制', '24시간제', '24-часовой формат'],
  'Automatically set time and time zone:': [
    '自动设置时间和时区：',
    '時刻とタイムゾーンを自動設定:',
    '시간 및 시간대 자동 설정:',
    'Задавать время и пояс автоматически:',
  ],
  'Country or Region:': ['国家或地区：', '国または地域:', '국가 또는 지역:', 'Страна или регион:'],
  unknown: ['未知', '不明', '알 수 없음', 'неизвестно'],
  'Timezone:': ['时区：', 'タイムゾーン:', '시간대:', 'Часовой пояс:'],
  'Date Format:': ['日期格式：', '日付の形式:', '날짜 형식:', 'Формат даты:'],
} satisfies Record<string, Row>

export default datePanel
/**
 * Adds this table's type to the global interface under a name of its own; at run time nothing of
 * it is left.
 */
declare global {
  interface TextFiles {
    datePanel: typeof datePanel
  }
}
