/*
 * Translations for the payload form, found by their English key, with each row in the order
 * Chinese, Japanese, Korean, Russian.
 */
import type { Row } from '@/texts/rows'

const setPayloadNode = {
  'Select Payload': ['选择负载', 'ペイロードの選択', '페이로드 선택', 'Выбор нагрузки'],
  'Payload objects are defined in configure.': [
    '负载在配置中定义。',
    'ペイロードは構成で定義します。',
    '페이로드는 구성에서 정의합니다.',
    'Нагрузки задаются в конфигурации.',
  ],
  'Set total payload': ['设置总负载', '総ペイロード', '총 페이로드 설정', 'Общая нагрузка'],
  'Setting successful': ['设置成功', '設定しました', '설정 성공', 'Задано'],
  'Please set the default payload value in the Payload of the Installation module.': [
    '请在配置的“负载”页面中设置默认负载。',
    '構成の「ペイロード」でデフォルトのペイロードを設定してください。',
    '구성의 페이로드에서 기본 페이로드를 설정하세요.',
    'Задайте нагрузку по умолчанию в разделе «Конфигурация > Нагрузка».',
  ],
} satisfies Record<string, Row>

export default setPayloadNode
/**
 * The entry takes its type from the table itself, so a key added or removed above changes the
 * declared keys as well.
 */
declare global {
  interface TextFiles {
    setPayloadNode: typeof setPayloadNode
  }
}
